/*
 * Shows the dialogs that Java asks for and reports the chosen button's number back to a Java
 * object.
 */
#include <jni.h>

#include <memory>

#include "engine/input/DialogLayer.h"
#include "engine/jni/Jvm.h"

extern "C" {

JNIEXPORT void Java_com_orv_quova_reelsharbor_Dialogs_showMessage(JNIEnv* env, jclass, jstring title, jstring text) {
    engine::DialogLayer::getInstance().showMessage(engine::Jvm::toString(env, title), engine::Jvm::toString(env, text));
}

JNIEXPORT void Java_com_orv_quova_reelsharbor_Dialogs_showChoice(JNIEnv* env, jclass, jstring title, jstring text,
                                                                 jobjectArray choices, jobject answer) {
    using engine::Jvm;
    std::vector<std::string> buttons;
    for (jsize i = 0; i < env->GetArrayLength(choices); ++i) {
        buttons.push_back(Jvm::toString(env, static_cast<jstring>(env->GetObjectArrayElement(choices, i))));
    }
    const jmethodID accept = env->GetMethodID(env->GetObjectClass(answer), "accept", "(I)V");
    // The local reference ends when this function returns, but the answer comes later, so a global
    // one is held until the last copy of the callback is gone. A JNIEnv belongs to one thread,
    // hence the fresh one here and in the callback.
    const std::shared_ptr<_jobject> kept(env->NewGlobalRef(answer),
                                         [](jobject object) { Jvm::getEnv()->DeleteGlobalRef(object); });
    const auto tell = [kept, accept](int choice) {
        JNIEnv* mainEnv = Jvm::getEnv();
        mainEnv->CallVoidMethod(kept.get(), accept, choice);
        // ExceptionDescribe also clears the exception; with one pending, most further JNI calls
        // aren't allowed.
        if (mainEnv->ExceptionCheck()) mainEnv->ExceptionDescribe();
    };
    engine::DialogLayer::getInstance().showChoice(Jvm::toString(env, title), Jvm::toString(env, text),
                                                  std::move(buttons), tell);
}
}

/*
 * Lets Java drive the engine through JNI. On a device, Java reports the drawing surface and the
 * changes between background and foreground. On the desktop it calls openView first, then
 * drawFrame again and again while that returns true, and closeView at the end. The work itself is
 * done by the shared instances of the director, the view and the dialog layer.
 */
#include <jni.h>

#include "app/CreateApplication.h"
#include "CrashReport.h"
#include "engine/files/FileSystem.h"
#include "engine/graphics/View.h"
#include "engine/input/DialogLayer.h"
#include "engine/input/WindowEvents.h"
#include "engine/jni/Jvm.h"
#include "engine/scene/Director.h"
#include "platform/Config.h"

extern "C" {

// Java runs this while it loads the library. The classes are looked up now because FindClass, on a
// thread attached from native code, uses the system class loader and wouldn't find those of the
// application.
JNIEXPORT jint JNI_OnLoad(JavaVM* vm, void*) {
    engine::Jvm::setVm(vm);
    for (const char* path : {"com/orv/quova/reelsharbor/msgs/MsgMgr", "com/orv/quova/reelsharbor/HandlerMisc",
                             "com/orv/quova/reelsharbor/CrashReporter"}) {
        engine::Jvm::keepClass(path);
    }
    return JNI_VERSION_1_4;
}

// Each time that the drawing surface is made.
JNIEXPORT void Java_com_orv_quova_reelsharbor_Renderer_surfaceCreated(JNIEnv*, jclass, jint width, jint height) {
    // A static initialiser runs once in the process, however often the surface is made anew, and
    // here it comes before the director is told of the surface.
    static const bool installed = [] {
        installMinidump();
        InitCrashReport();
        return true;
    }();
    static_cast<void>(installed);
    engine::View::getInstance().setFrameSize(width, height);
    engine::Director::getInstance().surfaceCreated([] { return createApplication(); });
}

JNIEXPORT void Java_com_orv_quova_reelsharbor_Renderer_pause(JNIEnv*, jclass) {
    engine::Director::getInstance().enterBackground();
}

JNIEXPORT void Java_com_orv_quova_reelsharbor_Renderer_resume(JNIEnv*, jclass) {
    engine::Director::getInstance().enterForeground();
}

// The desktop's drawing surface: a window, or nothing visible at all.
JNIEXPORT jboolean Java_com_orv_quova_reelsharbor_Desktop_openView(JNIEnv* env, jclass, jint width, jint height,
                                                                   jboolean visible, jstring resourceFolder,
                                                                   jstring externalFolder, jstring privateFolder) {
    auto& files = engine::FileSystem::getInstance();
    files.setResourceFolder(engine::Jvm::toString(env, resourceFolder));
    files.setExternalFolder(engine::Jvm::toString(env, externalFolder));
    files.setPrivateFolder(engine::Jvm::toString(env, privateFolder));
    const auto kind = visible ? engine::View::Kind::Window : engine::View::Kind::Offscreen;
    engine::DialogLayer::getInstance().start();
    return engine::View::getInstance().open(width, height, kind, "ReelHarbor");
}

JNIEXPORT void Java_com_orv_quova_reelsharbor_Desktop_switchBillingOff(JNIEnv*, jclass) {
    // isInAppPurchaseSupported compares with exactly this text at each call, so the change takes
    // effect at once.
    Config::change().inAppBilling = "0";
}

JNIEXPORT jstring Java_com_orv_quova_reelsharbor_Desktop_getPaymentService(JNIEnv* env, jclass) {
    return env->NewStringUTF(Config::get().paymentServiceHost.c_str());
}

JNIEXPORT jboolean Java_com_orv_quova_reelsharbor_Desktop_isMinimised(JNIEnv*, jclass) {
    return engine::isWindowMinimised();
}

// False when the player closed the window or the game ended.
JNIEXPORT jboolean Java_com_orv_quova_reelsharbor_Desktop_drawFrame(JNIEnv*, jclass) {
    auto& director = engine::Director::getInstance();
    if (!engine::pollWindowEvents()) return false;
    // Returns true without a step or a swap, so the caller's loop goes on while the game stands
    // still.
    if (engine::isWindowMinimised()) return true;
    director.step();
    engine::View::getInstance().swapBuffers();
    // Asked only after the swap, so the frame in which the game ends is still shown.
    return !director.isEnding();
}

JNIEXPORT void Java_com_orv_quova_reelsharbor_Desktop_closeView(JNIEnv*, jclass) {
    engine::DialogLayer::getInstance().stop();
    // Comes before the view is closed, so that whatever the director releases can still reach the
    // drawing context.
    engine::Director::getInstance().shutDown();
    engine::View::getInstance().close();
}
}

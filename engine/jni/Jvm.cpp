/*
 * Calls static Java methods without a result from any native thread and converts strings and byte
 * arrays between the two sides. Each call gets the thread's JNIEnv from getEnv(), which attaches
 * the thread if necessary, takes the class from a cache of global references, and clears any Java
 * exception before returning. setVm() has to come first; until then the calls just return false.
 */
#include "engine/jni/Jvm.h"

#include <map>
#include <mutex>

#include "engine/base/Log.h"

namespace engine {
namespace {

JavaVM* javaVm = nullptr;

// Lets Java forget a thread that it only met through the library, when that thread ends.
struct Attachment {
    // Set only for threads attached by getEnv(), so threads that Java itself started are never
    // detached here.
    bool attached = false;
    ~Attachment() {
        if (attached) javaVm->DetachCurrentThread();
    }
};

struct KeptClasses {
    std::mutex mutex;
    std::map<std::string, jclass> byPath;
};
KeptClasses& keptClasses() {
    static auto* classes = new KeptClasses;
    return *classes;
}

// An exception left pending would break the next call into Java.
bool clearException(JNIEnv* env) {
    if (!env->ExceptionCheck()) return false;
    env->ExceptionDescribe();
    env->ExceptionClear();
    return true;
}

// Returns a global reference, valid on every thread and after the native call ends. On Android,
// FindClass() from a natively started thread does not see the app's classes, so keepClass() should
// look those up earlier on a Java thread. A failed lookup is not remembered and is tried again.
jclass findClass(JNIEnv* env, const std::string& path) {
    auto& kept = keptClasses();
    const std::lock_guard lock(kept.mutex);
    const auto found = kept.byPath.find(path);
    if (found != kept.byPath.end()) return found->second;

    jclass local = env->FindClass(path.c_str());
    if (clearException(env) || !local) return nullptr;
    auto* global = static_cast<jclass>(env->NewGlobalRef(local));
    // A thread attached from native code has no return to Java that would free its local
    // references, so they are deleted by hand here and below.
    env->DeleteLocalRef(local);
    kept.byPath.emplace(path, global);
    return global;
}

// The signature must describe exactly the arguments passed, as JNI does not check them, and the
// method must be static and return void.
template <class... Arguments>
bool call(const std::string& classPath, const std::string& method, const char* signature, Arguments... arguments) {
    JNIEnv* env = Jvm::getEnv();
    if (!env) return false;
    jclass type = findClass(env, classPath);
    jmethodID id = type ? env->GetStaticMethodID(type, method.c_str(), signature) : nullptr;
    // The exception test stands first so that it runs even when id is null: a failed lookup leaves
    // a NoSuchMethodError pending.
    if (clearException(env) || !id) {
        logError("the host has no %s.%s%s", classPath.c_str(), method.c_str(), signature);
        return false;
    }
    env->CallStaticVoidMethod(type, id, arguments...);
    // False also when the Java method ran but threw.
    return !clearException(env);
}

// Java reads a modified UTF-8 in which a character beyond 16 bits, or a broken one, would be misread.
jstring makeString(JNIEnv* env, const std::string& text) {
    // Passes plain UTF-8 as bytes and lets Java's String constructor decode it.
    jbyteArray bytes = env->NewByteArray(static_cast<jsize>(text.size()));
    if (!bytes) return nullptr;
    env->SetByteArrayRegion(bytes, 0, static_cast<jsize>(text.size()), reinterpret_cast<const jbyte*>(text.data()));
    jclass type = env->FindClass("java/lang/String");
    jstring charset = env->NewStringUTF("UTF-8");
    auto* made = static_cast<jstring>(
        env->NewObject(type, env->GetMethodID(type, "<init>", "([BLjava/lang/String;)V"), bytes, charset));
    env->DeleteLocalRef(charset);
    env->DeleteLocalRef(type);
    env->DeleteLocalRef(bytes);
    return made;
}

}  // namespace

void Jvm::setVm(JavaVM* vm) { javaVm = vm; }

JNIEnv* Jvm::getEnv() {
    if (!javaVm) return nullptr;
    void* env = nullptr;
    // Succeeds for threads Java already knows. Others are attached as daemons, so the VM does not
    // wait for them when it shuts down.
    if (javaVm->GetEnv(&env, JNI_VERSION_1_4) == JNI_OK) return static_cast<JNIEnv*>(env);
    if (javaVm->AttachCurrentThreadAsDaemon(&env, nullptr) != JNI_OK) return nullptr;
    // Created only on threads that get this far; its destructor runs as the thread ends.
    static thread_local Attachment attachment;
    attachment.attached = true;
    return static_cast<JNIEnv*>(env);
}

bool Jvm::keepClass(const std::string& path) {
    JNIEnv* env = getEnv();
    return env && findClass(env, path);
}

bool Jvm::callStatic(const std::string& classPath, const std::string& method) { return call(classPath, method, "()V"); }

bool Jvm::callStatic(const std::string& classPath, const std::string& method, const std::string& text) {
    JNIEnv* env = getEnv();
    jstring argument = env ? makeString(env, text) : nullptr;
    if (!argument) return false;
    const bool called = call(classPath, method, "(Ljava/lang/String;)V", argument);
    env->DeleteLocalRef(argument);
    return called;
}

bool Jvm::callStatic(const std::string& classPath, const std::string& method, const void* bytes, int size) {
    JNIEnv* env = getEnv();
    jbyteArray argument = env ? env->NewByteArray(size) : nullptr;
    if (!argument) return false;
    // Java gets a copy, so the caller's bytes need to last only for this call.
    env->SetByteArrayRegion(argument, 0, size, static_cast<const jbyte*>(bytes));
    const bool called = call(classPath, method, "([B)V", argument);
    env->DeleteLocalRef(argument);
    return called;
}

std::string Jvm::toString(JNIEnv* env, jstring text) {
    if (!text) return "";
    jclass type = env->GetObjectClass(text);
    jstring charset = env->NewStringUTF("UTF-8");
    auto* bytes = static_cast<jbyteArray>(
        env->CallObjectMethod(text, env->GetMethodID(type, "getBytes", "(Ljava/lang/String;)[B"), charset));
    // If getBytes() threw, its result is null, which toBytes() turns into an empty vector and so
    // into an empty string.
    clearException(env);
    const std::vector<uint8_t> utf8 = toBytes(env, bytes);
    env->DeleteLocalRef(bytes);
    env->DeleteLocalRef(charset);
    env->DeleteLocalRef(type);
    return {utf8.begin(), utf8.end()};
}

std::vector<uint8_t> Jvm::toBytes(JNIEnv* env, jbyteArray bytes) {
    std::vector<uint8_t> copy(bytes ? static_cast<size_t>(env->GetArrayLength(bytes)) : 0);
    if (!copy.empty()) {
        env->GetByteArrayRegion(bytes, 0, static_cast<jsize>(copy.size()), reinterpret_cast<jbyte*>(copy.data()));
    }
    return copy;
}

}  // namespace engine

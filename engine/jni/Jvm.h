#pragma once

#include <jni.h>

#include <string>
#include <vector>

namespace engine {

// The Java machine that loaded the library. Without one every call does nothing, so the game also runs in plain C++.
class Jvm {
  public:
    static void setVm(JavaVM* vm);  // from JNI_OnLoad
    static JNIEnv* getEnv();        // of this thread, attached when Java never saw it; null without a machine

    // Looks classes up at load time, where the application's class loader is at hand, and keeps them.
    static bool keepClass(const std::string& path);

    // Static methods without a result. False when there is no machine, class or method, or when it threw.
    static bool callStatic(const std::string& classPath, const std::string& method);
    static bool callStatic(const std::string& classPath, const std::string& method, const std::string& text);
    static bool callStatic(const std::string& classPath, const std::string& method, const void* bytes, int size);

    static std::string toString(JNIEnv* env, jstring text);
    static std::vector<uint8_t> toBytes(JNIEnv* env, jbyteArray bytes);
};

}  // namespace engine

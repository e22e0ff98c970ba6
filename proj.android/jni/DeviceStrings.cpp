/*
 * Keeps ten strings about the device and the app, which the Java side sets and the native code
 * reads. Values come in through the JNI setters or, for six of them at once, through setDevice;
 * both end in the same set, which cuts and stores the text. The getters return copies. One lock
 * guards all the values, so setting and reading may happen on different threads. Both directions
 * write to the debug log, where identifiers appear only by their last four characters.
 */
#include "DeviceStrings.h"

#include <jni.h>
#include <sys/stat.h>

#include <mutex>

#include "engine/jni/Jvm.h"
#include "platform/LogUtil.h"

namespace {

struct DeviceString {
    // Used only as the label in the log.
    const char* name;
    bool isIdentifier = false;
    // The most bytes that are kept. The default, npos, keeps the whole text.
    size_t maxLength = std::string::npos;
    std::string value{};
};

std::mutex lock;
DeviceString deviceId{"g_szDeviceId", true, 63};
DeviceString deviceModel{"g_szDeviceModel", false, 127};
DeviceString versionName{"g_szVersionName", false, 63};
DeviceString packageName{"g_szPackageName", false, 127};
DeviceString dumpFilePath{"g_strDumpFilePath"};
DeviceString cpuType{"g_strCPUType"};
DeviceString androidId{"g_strAndroidId", true};
DeviceString localMacAddress{"g_strLocalMacAddr", true};
DeviceString googleAdvertisingId{"g_GoogleAdvertisingID", true};
DeviceString uuid{"g_strUUID", true};

// Copies the value under the lock and logs after releasing it, so that a slow log doesn't hold up
// other threads.
std::string get(const DeviceString& string) {
    std::string value;
    {
        const std::lock_guard guard(lock);
        value = string.value;
    }
    LogUtil::getInstance()->debug("jni get %s=%s", string.name,
                                  (string.isIdentifier ? endOfIdentifier(value) : value).c_str());
    return value;
}

// Cuts the text before storing it: a device id of 70 bytes keeps its first 63. Only identifiers
// are logged here; the other strings show up in the log when they are read.
void set(DeviceString& string, const std::string& text) {
    const std::string value = text.substr(0, string.maxLength);
    {
        const std::lock_guard guard(lock);
        string.value = value;
    }
    if (string.isIdentifier) {
        LogUtil::getInstance()->debug("jni set %s=%s", string.name, endOfIdentifier(value).c_str());
    }
}

void set(DeviceString& string, JNIEnv* env, jstring text) {
    // A null from Java leaves the earlier value in place and doesn't clear it.
    if (text) set(string, engine::Jvm::toString(env, text));
}

}  // namespace

void setDevice(const DeviceIdentity& device) {
    set(deviceId, device.deviceId);
    set(versionName, device.versionName);
    set(androidId, device.androidId);
    set(localMacAddress, device.macAddress);
    set(googleAdvertisingId, device.advertisingId);
    set(uuid, device.uuid);
}

std::string endOfIdentifier(const std::string& identifier) {
    // Four characters or fewer give an empty string, because the end of such a short identifier
    // would be all of it. "a1b2c3d4" gives "c3d4", and "abcd" gives "".
    return identifier.size() > 4 ? identifier.substr(identifier.size() - 4) : "";
}

extern "C" {

// C linkage keeps the plain names for the linker, but the getters return std::string and so can be
// called only from C++.
std::string getDeviceIdString() { return get(deviceId); }
std::string getDeviceModelString() { return get(deviceModel); }
std::string getVersionNameString() { return get(versionName); }
std::string getPackageNameString() { return get(packageName); }
std::string getDumpFilePathString() { return get(dumpFilePath); }
std::string getCPUTypeString() { return get(cpuType); }
std::string getAndroidIdString() { return get(androidId); }
std::string getLocalMacAddressString() { return get(localMacAddress); }
std::string getGoogleAdvertisingIDString() { return get(googleAdvertisingId); }
std::string getUUIDString() { return get(uuid); }

// Java finds these setters by name, made up of the package, the class and the method. If either
// side is renamed alone, the code still compiles and the call fails at run time.
JNIEXPORT void Java_com_orv_quova_reelsharbor_DataLayer_setDeviceId(JNIEnv* env, jclass, jstring text) {
    set(deviceId, env, text);
}
JNIEXPORT void Java_com_orv_quova_reelsharbor_DataLayer_setDeviceModel(JNIEnv* env, jclass, jstring text) {
    set(deviceModel, env, text);
}
JNIEXPORT void Java_com_orv_quova_reelsharbor_DataLayer_setVersionName(JNIEnv* env, jclass, jstring text) {
    set(versionName, env, text);
}
JNIEXPORT void Java_com_orv_quova_reelsharbor_DataLayer_setPackageName(JNIEnv* env, jclass, jstring text) {
    set(packageName, env, text);
}
JNIEXPORT void Java_com_orv_quova_reelsharbor_DataLayer_setDumpFilePath(JNIEnv* env, jclass, jstring text) {
    set(dumpFilePath, env, text);
    // Runs after the path is stored and reads it back, so it works on the kept value. 0770 gives
    // the owner and the group full access and others none.
    chmod(getDumpFilePathString().c_str(), 0770);
}
// The spelling CUP is part of the name that Java looks up, so it can be changed only together with
// the Java method.
JNIEXPORT void Java_com_orv_quova_reelsharbor_DataLayer_setCUPType(JNIEnv* env, jclass, jstring text) {
    set(cpuType, env, text);
}
JNIEXPORT void Java_com_orv_quova_reelsharbor_DataLayer_setAndroidId(JNIEnv* env, jclass, jstring text) {
    set(androidId, env, text);
}
JNIEXPORT void Java_com_orv_quova_reelsharbor_DataLayer_setLocalMacAddress(JNIEnv* env, jclass, jstring text) {
    set(localMacAddress, env, text);
}
JNIEXPORT void Java_com_orv_quova_reelsharbor_DataLayer_setGoogleAdvertisingID(JNIEnv* env, jclass, jstring text) {
    set(googleAdvertisingId, env, text);
}
JNIEXPORT void Java_com_orv_quova_reelsharbor_DataLayer_setUUID(JNIEnv* env, jclass, jstring text) {
    set(uuid, env, text);
}
}

/*
 * Answers the game's questions about the device and passes its messages to the host. The
 * identifiers come from copies of what the host told, the memory figures are read anew from /proc
 * at each call, and files are handled with POSIX calls. A message is put into a frame here and
 * leaves through sendDataToJava.
 */
#include "SystemUtil_Impl_Android.h"

#include <sys/stat.h>
#include <unistd.h>

#include <fstream>
#include <limits>

#include "DeviceStrings.h"
#include "engine/files/FileSystem.h"
#include "engine/scene/Director.h"
#include "HostChannel.h"
#include "MemoryFigures.h"
#include "net/IMsg.h"
#include "platform/Config.h"
#include "platform/LogUtil.h"

namespace {

void logIdentifier(const char* name, const std::string& value) {
    LogUtil::getInstance()->debug("SystemUtil_Impl_Android %s = %s", name, endOfIdentifier(value).c_str());
}

int readMeminfo(std::initializer_list<std::string_view> keys) {
    std::ifstream file("/proc/meminfo");
    // Only logged: a stream that didn't open yields no text, and sumOfMeminfo then returns -1.
    if (!file) LogUtil::getInstance()->debug("Unable to open /proc/meminfo");
    return sumOfMeminfo(file, keys);
}

std::ifstream openOwn(const char* name) { return std::ifstream("/proc/" + std::to_string(getpid()) + "/" + name); }

}  // namespace

ISystemUtil* ISystemUtil::getInstance() {
    // Made at the first call and never deleted, so it can still be used while the program shuts
    // down.
    static auto* instance = new SystemUtil_Impl_Android;
    return instance;
}

SystemUtil_Impl_Android::SystemUtil_Impl_Android() {
    LogUtil::getInstance()->debug("SystemUtil_Impl_Android");
    // What the host tells after this moment isn't seen until updateJniValue is called.
    copyJniValues();
}

void SystemUtil_Impl_Android::updateJniValue() {
    LogUtil::getInstance()->debug("SystemUtil_Impl_Android update jni value");
    copyJniValues();
}

void SystemUtil_Impl_Android::copyJniValues() {
    m_strDeviceId = getDeviceIdString();
    m_strDeviceModel = getDeviceModelString();
    m_strPackageName = getPackageNameString();
    m_strVersionName = getVersionNameString();
    m_strCPUType = getCPUTypeString();
    m_strAndroidId = getAndroidIdString();
    m_strLocalMacAddress = getLocalMacAddressString();
    m_strGoogleAdvertisingId = getGoogleAdvertisingIDString();
    m_strUUId = getUUIDString();
}

std::string SystemUtil_Impl_Android::getAndroidId() {
    logIdentifier("m_strAndroidId", m_strAndroidId);
    return m_strAndroidId;
}

std::string SystemUtil_Impl_Android::getLocalMacAddress() {
    logIdentifier("m_strLocalMacAddress", m_strLocalMacAddress);
    return m_strLocalMacAddress;
}

std::string SystemUtil_Impl_Android::getMacIdfa() {
    logIdentifier("m_strMacIdfa", m_strMacIdfa);
    return m_strMacIdfa;
}

std::string SystemUtil_Impl_Android::getGoogleAdvertisingId() {
    logIdentifier("m_strGoogleAdvertisingId", m_strGoogleAdvertisingId);
    return m_strGoogleAdvertisingId;
}

std::string SystemUtil_Impl_Android::getUUId() {
    logIdentifier("m_strUUId", m_strUUId);
    return m_strUUId;
}

void SystemUtil_Impl_Android::setGameId(const std::string& gameId) { sendGameIdToJava(gameId); }

bool SystemUtil_Impl_Android::sendLocalMessage(IMsg* message) {
    const char* name = message->getRtti()->getClsName().c_str();
    const uint16_t id = message->getMsgId();
    StreamWriter content;
    content.write(&id, sizeof id);
    const bool written = message->toStream(&content);
    // The length covers itself, the id and the body. A body of 10 bytes makes 12 of content and a
    // length of 14. The largest body that fits is 65531 bytes; beyond that the cast to 16 bits
    // would wrap, so the message is refused.
    const size_t size = sizeof(uint16_t) + static_cast<size_t>(content.getBufferSize());
    if (!written || size > std::numeric_limits<uint16_t>::max()) {
        LogUtil::getInstance()->debug("sendPlatformMessage %s::toStream failed", name);
        return false;
    }
    const auto length = static_cast<uint16_t>(size);
    // A second writer is needed because the length stands first but is known only once the body is
    // written.
    StreamWriter frame;
    frame.write(&length, sizeof length);
    frame.write(content.getBuffer(), content.getBufferSize());
    sendDataToJava(frame.getBufferSize(), frame.getBuffer());
    LogUtil::getInstance()->debug("sendLocalMessage %s", name);
    return true;
}

std::string SystemUtil_Impl_Android::getExternalFileDir() {
    return engine::FileSystem::getInstance().getExternalFolder();
}

bool SystemUtil_Impl_Android::makeDir(const std::string& path) {
    if (path.empty() || path == "/") return false;
    // The search starts at 1 to skip the root's slash. For "/a/b/c" the loop makes "/a" and
    // "/a/b", and the call behind it makes "/a/b/c". Results are ignored because mkdir also fails
    // for a folder that exists; the check at the end decides.
    for (size_t slash = path.find('/', 1); slash != std::string::npos; slash = path.find('/', slash + 1)) {
        mkdir(path.substr(0, slash).c_str(), 0770);
    }
    mkdir(path.c_str(), 0770);
    return checkFileExist(path);
}

// True for folders as well as files, which makeDir relies on.
bool SystemUtil_Impl_Android::checkFileExist(const std::string& path) {
    struct stat status = {};
    return stat(path.c_str(), &status) == 0;
}

// unlink doesn't remove folders.
bool SystemUtil_Impl_Android::removeFile(const std::string& path) { return unlink(path.c_str()) == 0; }

int SystemUtil_Impl_Android::getTotalPhysicsMemory() { return readMeminfo({"MemTotal:"}); }

// The page cache is counted as free, since the kernel can reclaim most of it when programs need
// memory.
int SystemUtil_Impl_Android::getFreePhysicsMemory() { return readMeminfo({"MemFree:", "Cached:"}); }

// This is the memory in use by the process, not what is left to it.
int SystemUtil_Impl_Android::getProcessAvaMemory() {
    std::ifstream file = openOwn("smaps");
    return sumOfSmaps(file);
}

uint32_t SystemUtil_Impl_Android::getProcessMemoryHWM() {
    std::ifstream file = openOwn("status");
    return highWaterMark(file);
}

void SystemUtil_Impl_Android::endGame() { engine::Director::getInstance().end(); }

bool SystemUtil_Impl_Android::isInAppPurchaseSupported() { return Config::get().inAppBilling != "0"; }

/*
 * The abstract way to the device and the host: identifiers, files, memory figures and what the
 * host is able to do. Callers reach the implementation through getInstance(). Pure methods must be
 * supplied by each implementation, while those with a body give an answer that suits a host
 * without anything special to say.
 */
#pragma once

#include <cstdint>
#include <string>

class IMsg;

// What the game asks of the device and of the host application.
class ISystemUtil {
  public:
    static constexpr const char* DEFAULT_CJK_FONT = "Arial";

    static ISystemUtil* getInstance();
    virtual ~ISystemUtil() = default;

    virtual std::string getDeviceId() = 0;
    virtual std::string getDeviceModel() = 0;
    virtual int getDevicePlatform() = 0;
    virtual std::string getAppleGameCenterId() = 0;
    virtual void setGameId(const std::string& gameId) = 0;
    virtual std::string getPackageName() = 0;
    virtual std::string getVersionName() = 0;
    virtual bool sendLocalMessage(IMsg* message) = 0;
    virtual std::string getExternalFileDir() = 0;  // ends in "/"
    virtual bool makeDir(const std::string& path) = 0;
    virtual bool checkFileExist(const std::string& path) = 0;
    virtual bool removeFile(const std::string& path) = 0;
    virtual std::string getCPUType() = 0;
    virtual std::string getAndroidId() = 0;
    virtual std::string getLocalMacAddress() = 0;
    virtual std::string getMacIdfa() = 0;
    virtual std::string getGoogleAdvertisingId() = 0;
    virtual std::string getUUId() = 0;
    virtual void updateJniValue() = 0;
    // For both startup platforms, 0 is the answer of a host that doesn't override them.
    virtual int getStartupLoginPlatform() { return 0; }
    virtual int getStartupBindPlatform() { return 0; }
    // In kB; -1 when it can't be read.
    virtual int getTotalPhysicsMemory() = 0;
    virtual int getFreePhysicsMemory() = 0;
    virtual int getProcessAvaMemory() = 0;
    // Unsigned, so unlike the total it can't answer -1; a -1 returned here would arrive as
    // 4294967295.
    virtual uint32_t getProcessMemoryHWM() = 0;
    // The default unpacks nothing and says so with false.
    virtual bool extractFilesFromZip(const std::string& zip, const std::string& folder) { return false; }
    // Promotion, sound patches and purchases count as supported unless the host denies it; the
    // HTTPS loader counts as absent until a host claims it.
    virtual bool isPromotionSupported() { return true; }
    virtual bool isSoundPatchSupported() { return true; }
    virtual bool isInAppPurchaseSupported() { return true; }
    virtual bool isHttpsLoaderSupported() { return false; }
    virtual std::string getDefaultCJKFont() { return DEFAULT_CJK_FONT; }
    virtual void endGame() = 0;
};

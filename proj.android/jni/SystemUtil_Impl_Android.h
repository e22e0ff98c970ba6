/*
 * Declares the ISystemUtil of Android, which answers questions about the device from stored
 * strings and leaves memory, files and messages to its source file.
 */
#pragma once

#include "platform/ISystemUtil.h"

// Keeps copies of what the host told of the device, taken when it is made and whenever the host has news.
class SystemUtil_Impl_Android : public ISystemUtil {
  public:
    SystemUtil_Impl_Android();

    // The strings are returned by value, so a later update doesn't change what a caller already
    // holds.
    std::string getDeviceId() override { return m_strDeviceId; }
    std::string getDeviceModel() override { return m_strDeviceModel; }
    int getDevicePlatform() override { return 2; }
    bool isInAppPurchaseSupported() override;
    std::string getAppleGameCenterId() override { return ""; }
    void setGameId(const std::string& gameId) override;
    std::string getPackageName() override { return m_strPackageName; }
    std::string getVersionName() override { return m_strVersionName; }
    // The message is only read and stays the caller's. False means that it couldn't be written or
    // that its frame would exceed 65535 bytes.
    bool sendLocalMessage(IMsg* message) override;
    std::string getExternalFileDir() override;
    bool makeDir(const std::string& path) override;
    bool checkFileExist(const std::string& path) override;
    bool removeFile(const std::string& path) override;
    std::string getCPUType() override { return m_strCPUType; }
    std::string getAndroidId() override;
    std::string getLocalMacAddress() override;
    std::string getMacIdfa() override;
    std::string getGoogleAdvertisingId() override;
    std::string getUUId() override;
    // Has to be called after the host has changed its strings, as nothing here notices that by
    // itself.
    void updateJniValue() override;
    int getTotalPhysicsMemory() override;
    int getFreePhysicsMemory() override;
    int getProcessAvaMemory() override;
    uint32_t getProcessMemoryHWM() override;
    void endGame() override;

  private:
    // Shared by the constructor and updateJniValue, so a new string from the host needs its line
    // only there.
    void copyJniValues();

    std::string m_strDeviceId;
    std::string m_strDeviceModel;
    std::string m_strPackageName;
    std::string m_strVersionName;
    std::string m_strCPUType;
    std::string m_strAndroidId;
    std::string m_strLocalMacAddress;
    std::string m_strMacIdfa;  // stays empty: only another platform has one
    std::string m_strGoogleAdvertisingId;
    std::string m_strUUId;
};

#pragma once

#include <string>

// What the host told of the device before it started the renderer. The host may do so from any thread and again later.
extern "C" {
std::string getDeviceIdString();
std::string getDeviceModelString();
std::string getVersionNameString();
std::string getPackageNameString();
std::string getDumpFilePathString();
std::string getCPUTypeString();
std::string getAndroidIdString();
std::string getLocalMacAddressString();
std::string getGoogleAdvertisingIDString();
std::string getUUIDString();
}

// A guest logs in with the identifiers of the device, so the log shows only how they end.
std::string endOfIdentifier(const std::string& identifier);

// Tells all of it in a program without a Java host.
struct DeviceIdentity {
    std::string advertisingId;
    std::string deviceId;
    std::string macAddress;
    std::string androidId;
    std::string uuid;
    std::string versionName;
};
void setDevice(const DeviceIdentity& device);

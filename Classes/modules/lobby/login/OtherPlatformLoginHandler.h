#pragma once

#include "modules/lobby/login/IPlatformLoginHandler.h"

struct MsgPlatformLoginResponse;

// Google, MSN, Twitter and Yahoo: the host's key for the player is the access token as well.
class OtherPlatformLoginHandler : public IPlatformLoginHandler {
  public:
    bool initialize() override;
    bool reset() override;
    static bool isVendor(LOGIN_PLATFORM platform);
    bool canHandler(LOGIN_PLATFORM platform) override { return isVendor(platform); }
    bool startLogin(LOGIN_PLATFORM platform, uint32_t loginFlags) override;

  private:
    void onOtherPlatformLoginResponse(const MsgPlatformLoginResponse& message);
    void onAccountResult(LoadDataEvent& event);

    LOGIN_PLATFORM m_loginPlatform = LOGIN_PLATFORM_UNKNOWN;
    std::string m_hostKey;
};

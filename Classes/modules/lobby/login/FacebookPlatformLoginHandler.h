#pragma once

#include "modules/lobby/login/IPlatformLoginHandler.h"

struct MsgPlatformLoginResponse;

// The host logs in on Facebook, and the account service finds the account that belongs to the player there.
class FacebookPlatformLoginHandler : public IPlatformLoginHandler {
  public:
    bool initialize() override;
    bool reset() override;
    bool canHandler(LOGIN_PLATFORM platform) override { return platform == LOGIN_PLATFORM_FACEBOOK; }
    bool startLogin(LOGIN_PLATFORM platform, uint32_t loginFlags) override;

  private:
    void onFacebookLoginResponse(const MsgPlatformLoginResponse& message);
    void requestAccount();
    void onAccountResult(LoadDataEvent& event);

    std::string m_name;
    std::string m_picUrl;
    std::string m_platformUserId;
    std::string m_platformKey;
    bool m_hasHostFailed = false;  // its next login must not go on with what it has kept
    int m_retryCount = 0;
};

#pragma once

#include <string>

#include "modules/lobby/login/AccountRequest.h"
#include "modules/lobby/login/HandlerPlatformLogin.h"
#include "modules/mise/HostRequest.h"

struct MsgPlatformLoginResponse;

// Logs in on one kind of platform, and ends every login by raising one PLATFORM_LOGIN_RESULT on itself.
class IPlatformLoginHandler : public IMsgHandler {
  public:
    bool initialize() override { return true; }
    void terminate() override {}
    bool reset() override;
    virtual bool canHandler(LOGIN_PLATFORM platform) = 0;
    virtual bool startLogin(LOGIN_PLATFORM platform, uint32_t loginFlags) = 0;

    void setLastLoginFlag(uint32_t loginFlags) { m_lastLoginFlag = loginFlags; }
    // The player has picked another login: whatever this one still waits for is not heard any more.
    void giveUp();

  protected:
    bool checkSessionValid(LOGIN_PLATFORM platform, uint32_t loginFlags) const;
    void clearLoginSession();
    void showLoading(bool show);
    bool askHost(LOGIN_PLATFORM platform, uint32_t loginFlags);
    // Whether this login has asked for it. The game may have started over meanwhile, with another account.
    bool takeHostAnswer(const MsgPlatformLoginResponse& message);
    // True when the service says yes. Otherwise the login has ended, unless report is false.
    bool parseJson(LOGIN_PLATFORM platform, const AccountAnswer& answer, bool report = true);
    // False when there is no kept login that counts.
    bool loginWithCache(LOGIN_PLATFORM platform, uint32_t loginFlags);
    // The last step of most logins: the account's name and picture.
    void finishWithUserInfo(LOGIN_PLATFORM platform, const std::string& orvId, const std::string& accessToken);
    // Keeps the login. Without an account or its key there is none, whatever the service said.
    void dispatchLoginSuccessEvent(LOGIN_PLATFORM platform, const std::string& orvId, const std::string& accessToken,
                                   const std::string& name, const std::string& picUrl);
    void dispatchFailure(LOGIN_PLATFORM platform, int result, int errorCode = 0, const std::string& errorText = "");

    uint32_t m_lastLoginFlag = 0;

  private:
    void onGetUserInfoResult(LoadDataEvent& event);

    HostRequest m_hostLogin;
    LOGIN_PLATFORM m_askedPlatform = LOGIN_PLATFORM_UNKNOWN;  // that the host is logging in on
    LOGIN_PLATFORM m_platform = LOGIN_PLATFORM_UNKNOWN;
    std::string m_orvId;
    std::string m_accessToken;
};

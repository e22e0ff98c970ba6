#pragma once

#include "modules/lobby/account/IBindHandler.h"
#include "modules/mise/HostRequest.h"

class LoadDataEvent;
class MsgBoxEvent;
struct HandlerPlatformLoginEvent;
struct MsgPlatformBindResponse;

// Gives the guest's own account an e-mail address and a password.
class OrvBindHandler : public IBindHandler {
  public:
    bool canHandler(LOGIN_PLATFORM platform) override { return platform == LOGIN_PLATFORM_ORV; }
    bool startBind(LOGIN_PLATFORM platform, BIND_FROM from, bool mayReuse) override;

  private:
    void onInputBox(MsgBoxEvent& event);
    void onAccountCreated(LoadDataEvent& event);
};

// Finds the account by logging in on its platform, without keeping that login.
class LoginBindHandler : public IBindHandler {
  public:
    bool reset() override;

  protected:
    bool logIn(LOGIN_PLATFORM platform, BIND_FROM from, uint32_t loginFlags);
    virtual void onLoggedIn() = 0;
    void finish(int result);

    HandlerBindEvent m_target;
    HostRequest m_hostBind;

  private:
    void onPlatformLogin(HandlerPlatformLoginEvent& event);
};

class FacebookBindHandler : public LoginBindHandler {
  public:
    bool canHandler(LOGIN_PLATFORM platform) override { return platform == LOGIN_PLATFORM_FACEBOOK; }
    bool startBind(LOGIN_PLATFORM platform, BIND_FROM from, bool mayReuse) override;

  private:
    void onLoggedIn() override { finish(HandlerBindEvent::GO_ON); }
};

// Google, MSN, Twitter and Yahoo, which the host binds as well.
class VendorBindHandler : public LoginBindHandler {
  public:
    bool initialize() override;
    bool canHandler(LOGIN_PLATFORM platform) override;
    bool startBind(LOGIN_PLATFORM platform, BIND_FROM from, bool mayReuse) override;

  private:
    void onLoggedIn() override { onVendorLoginResult(); }
    void onVendorLoginResult();
    void onVendorBindResponse(const MsgPlatformBindResponse& message);
};

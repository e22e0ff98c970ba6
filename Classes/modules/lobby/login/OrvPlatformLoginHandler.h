/*
 * Declares the login for LOGIN_PLATFORM_ORV alone: startLogin opens it, and the two private
 * methods are its callbacks, run in the order they stand.
 */
#pragma once

#include "modules/lobby/login/IPlatformLoginHandler.h"

class MsgBoxEvent;

// An account of the maker, with a password.
class OrvPlatformLoginHandler : public IPlatformLoginHandler {
  public:
    bool canHandler(LOGIN_PLATFORM platform) override { return platform == LOGIN_PLATFORM_ORV; }
    bool startLogin(LOGIN_PLATFORM platform, uint32_t loginFlags) override;

  private:
    void onInputBox(MsgBoxEvent& event);
    void onLoginResult(LoadDataEvent& event);
};

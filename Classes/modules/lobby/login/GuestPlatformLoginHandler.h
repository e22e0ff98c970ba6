#pragma once

#include "modules/lobby/login/IPlatformLoginHandler.h"
#include "utils/TimerDispatcher.h"

// The device itself is the account: whoever plays on it is the same guest.
class GuestPlatformLoginHandler : public IPlatformLoginHandler {
  public:
    bool reset() override;
    bool canHandler(LOGIN_PLATFORM platform) override { return platform == LOGIN_PLATFORM_GUEST; }
    bool startLogin(LOGIN_PLATFORM platform, uint32_t loginFlags) override;

  private:
    void onWaitTimer(const TimerDispatcher::TIMER_INFO* info);
    void stopWaiting();
    void loginOper(uint32_t loginFlags);
    static std::string makeGuestId();
    void onGuestLoginResult(LoadDataEvent& event);

    int m_waitTimer = 0;
    int m_waitCount = 0;
    uint32_t m_waitLoginFlags = 0;
};

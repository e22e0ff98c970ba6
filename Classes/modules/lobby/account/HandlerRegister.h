#pragma once

#include "net/IMsgHandler.h"
#include "utils/PlatformUtil.h"

struct HandlerRegisterEvent : IEvent {
    inline static const std::string REGISTER_RESULT = "REGISTER_RESULT";
    HandlerRegisterEvent() : IEvent(REGISTER_RESULT) {}

    LOGIN_PLATFORM platform = LOGIN_PLATFORM_ORV;
    int result = 0;  // 1 success, 2 cancelled, anything else failed
    int64_t orvId = 0;
    std::string accessToken;
    std::string name;
    std::string picUrl;
    int errorCode = 0;
    std::string errorText;
};

class LoadDataEvent;
class MsgBoxEvent;
struct AccountAnswer;

// Signs up a new account on the account service.
class HandlerRegister : public IMsgHandler {
  public:
    static HandlerRegister* getInstance();
    bool initialize() override;
    void terminate() override {}
    bool reset() override;

    // The listener gets the HandlerRegisterEvent. Only for LOGIN_PLATFORM_ORV, otherwise false.
    template <class Listener, class Owner, class Event>
    bool startRegister(LOGIN_PLATFORM platform, Listener* listener, void (Owner::*method)(Event&)) {
        if (platform != LOGIN_PLATFORM_ORV) return false;
        registerEvent(HandlerRegisterEvent::REGISTER_RESULT, listener, method);
        return showInputBox();
    }

  private:
    bool showInputBox();
    void onInputBox(MsgBoxEvent& event);
    void onRegisterResult(LoadDataEvent& event);
    void onGetUserInfoResult(LoadDataEvent& event);
    // Whoever waits is told once.
    void finish(HandlerRegisterEvent& event);
    bool failed(const AccountAnswer& answer);

    std::string m_orvId;
    std::string m_accessToken;
};

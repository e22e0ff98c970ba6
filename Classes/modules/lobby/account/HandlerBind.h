#pragma once

#include "modules/lobby/account/IBindHandler.h"

struct HandlerBindEvent : IEvent {
    inline static const std::string PLATFORM_BIND_RESULT = "PLATFORM_BIND_RESULT";
    enum RESULT {
        BOUND = 1,
        CANCELLED = 2,
        GO_ON = 3,    // from a bind handler: the server decides
        REFUSED = 4,  // by the account service, with errorCode and errorText
        REQUEST_FAILED = 5,
        UNREADABLE = 6,
        LINKED_1 = 7,  // 7 to 9: the server's refusals; the platform account belongs to another game account
        LINKED_2 = 8,
        LINKED_3 = 9,
    };
    HandlerBindEvent() : IEvent(PLATFORM_BIND_RESULT) {}

    LOGIN_PLATFORM platform = LOGIN_PLATFORM_UNKNOWN;
    int result = 0;
    int64_t orvId = 0;  // the platform's account
    std::string name;
    std::string picUrl;
    int errorCode = 0;
    std::string errorText;
    uint32_t linkedLevel = 0;   // of the other game account
    uint32_t linkedThemes = 0;  // how many it has unlocked
};

// Binds a guest's game account to the account of a platform.
class HandlerBind : public IMsgHandler {
  public:
    static HandlerBind* getInstance();
    bool initialize() override;
    void terminate() override {}
    bool reset() override;

    // False: there is no platform yet that could be asked.
    bool startBind(LOGIN_PLATFORM /*platform*/, IBindHandler::BIND_FROM /*from*/, bool /*flag*/) { return false; }
    void requestServerBind(int64_t targetOrvId, LOGIN_PLATFORM platform);

  private:
    LOGIN_PLATFORM m_platform = LOGIN_PLATFORM_UNKNOWN;
    IBindHandler::BIND_FROM m_from = IBindHandler::FROM_NONE;
    std::string m_name;
    std::string m_picUrl;
};

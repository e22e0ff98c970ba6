#pragma once

#include "net/IMsgHandler.h"
#include "utils/PlatformUtil.h"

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
    explicit HandlerBindEvent(LOGIN_PLATFORM platform = LOGIN_PLATFORM_UNKNOWN, int result = 0)
        : IEvent(PLATFORM_BIND_RESULT), platform(platform), result(result) {}

    LOGIN_PLATFORM platform;
    int result;
    int64_t orvId = 0;  // the platform's account
    std::string name;
    std::string picUrl;
    int errorCode = 0;
    std::string errorText;
    uint32_t linkedLevel = 0;   // of the other game account
    uint32_t linkedThemes = 0;  // how many it has unlocked
};

// Finds the platform account that the game account is to be bound to; one for each kind of platform. Raises
// HandlerBindEvent::PLATFORM_BIND_RESULT on itself.
class IBindHandler : public IMsgHandler {
  public:
    enum BIND_FROM { FROM_NONE = 0, FROM_SOCIETY_BAR = 1, FROM_LOGIN_BOX = 2, FROM_UNLOCK_BOX = 3, FROM_STARTUP = 4 };

    bool initialize() override { return true; }
    void terminate() override {}
    bool reset() override {
        m_from = FROM_NONE;
        return true;
    }
    virtual bool canHandler(LOGIN_PLATFORM platform) = 0;
    // With mayReuse a login that the host still has will do.
    virtual bool startBind(LOGIN_PLATFORM platform, BIND_FROM from, bool mayReuse) = 0;

  protected:
    BIND_FROM m_from = FROM_NONE;
};

#pragma once

#include <memory>
#include <vector>

#include "events/EventCallback.h"
#include "net/IMsgHandler.h"
#include "utils/PlatformUtil.h"

struct HandlerPlatformLoginEvent : IEvent {
    inline static const std::string PLATFORM_LOGIN_RESULT = "PLATFORM_LOGIN_RESULT";
    enum RESULT {
        SUCCESS = 1,
        CANCELLED = 2,
        REFUSED = 3,  // by the account service, with errorCode and errorText
        REQUEST_FAILED = 4,
        UNREADABLE = 5,
    };
    HandlerPlatformLoginEvent() : IEvent(PLATFORM_LOGIN_RESULT) {}

    LOGIN_PLATFORM platform = LOGIN_PLATFORM_UNKNOWN;
    int result = 0;
    int64_t orvId = 0;
    std::string accessToken;
    std::string name;
    std::string picUrl;
    uint32_t loginFlags = 0;
    int errorCode = 0;
    std::string errorText;
};

class IPlatformLoginHandler;
class SystemEvent;

// Turns a login platform into an account id and an access token of the account service.
class HandlerPlatformLogin : public IMsgHandler {
  public:
    enum LOGIN_FLAG : uint32_t {
        FORCE = 1,       // a kept login doesn't count
        NO_LOADING = 2,  // no loading indicator
        NOT_KEPT = 4,
        HOST_CLEAR_CACHE = 8,  // for the host
        HOST_BIND = 16,        // for the host
    };

    HandlerPlatformLogin();
    ~HandlerPlatformLogin() override;
    static HandlerPlatformLogin* getInstance();
    bool initialize() override;
    void terminate() override {}
    bool reset() override;

    // The listener gets the HandlerPlatformLoginEvent in the frame after the login has ended.
    template <class Listener, class Owner, class Event>
    bool startLogin(LOGIN_PLATFORM platform, Listener* listener, void (Owner::*method)(Event&), uint32_t loginFlags) {
        return startLogin(platform, EventCallback(listener, method), loginFlags);
    }
    // The kept login, which the next start goes on with.
    void keepLogin(LOGIN_PLATFORM platform, int64_t orvId, const std::string& accessToken, const std::string& name,
                   const std::string& picUrl);
    void clearLoginSession();

  private:
    bool startLogin(LOGIN_PLATFORM platform, EventCallback callback, uint32_t loginFlags);

    void onPlatformLoginResult(HandlerPlatformLoginEvent& event);
    void deliver(SystemEvent& event);

    std::vector<std::unique_ptr<IPlatformLoginHandler>> m_handlers;
    EventCallback m_callback;
    EventCallback m_delivered;  // hears m_result in the next frame
    HandlerPlatformLoginEvent m_result;
};

#pragma once

#include <string>

#include "loader/LoaderMgr.h"
#include "utils/Json.h"

// A call of the account service:
//
//     AccountRequest("/public/getUserInfoById").add("m_id", id).send(this, &HandlerStar::onUserInfo);
class AccountRequest {
  public:
    static constexpr const char* KEEP_TIME = "2592000";  // asks for a key that is good for 30 days

    explicit AccountRequest(const std::string& path);

    AccountRequest& add(const std::string& key, const std::string& value);

    template <class Listener, class Owner>
    void send(Listener* listener, void (Owner::*method)(LoadDataEvent&)) const {
        send(m_url, listener, method);
    }
    // The key tells requests apart: while one with it is under way, nobody sends another.
    template <class Listener, class Owner>
    void send(const std::string& key, Listener* listener, void (Owner::*method)(LoadDataEvent&)) const {
        LoaderMgr::getInstance()->loadData(key, m_url, listener, method, 0, ATTEMPTS, ATTEMPTS);
    }

  private:
    static constexpr int ATTEMPTS = 5;

    std::string m_url;
};

// What the account service says.
struct AccountAnswer {
    enum STATE { GOOD, REQUEST_FAILED, UNREADABLE, REFUSED };

    explicit AccountAnswer(const LoadDataEvent& event);

    STATE state = UNREADABLE;
    int errorCode = 0;
    std::string errorText;
    JsonValue result;
};

#pragma once

#include "net/IMsgHandler.h"

class HandlerLoginEvent : public IEvent {
  public:
    inline static const std::string CONNECTION_STATUS_UPDATE = "CONNECTION_STATUS_UPDATE";

    using IEvent::IEvent;
};

// Takes the player from the loading screen to the lobby, and answers for the connection while he plays.
class HandlerLogin : public IMsgHandler {
  public:
    enum LOGIN_STATE { LS_IDLE = 0, LS_CONNECTED_TO_GAME_SERVER = 9 };

    static HandlerLogin* getInstance();

    bool initialize() override { return true; }
    void terminate() override {}
    bool reset() override { return true; }

    LOGIN_STATE getLoginState() const { return m_state; }
    void setLoginState(LOGIN_STATE state) { m_state = state; }

    // The connection is of no more use. Forced: it was found dead and closed from here.
    void onConnectionBreak(bool forced);

  private:
    LOGIN_STATE m_state = LS_IDLE;
};

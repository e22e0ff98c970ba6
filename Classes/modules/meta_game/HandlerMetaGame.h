#pragma once

#include "net/IMsgHandler.h"

struct HandlerMetaGameEvent : IEvent {
    explicit HandlerMetaGameEvent(const std::string& id, int value = 0, int64_t coins = 0)
        : IEvent(id), value(value), coins(coins) {}
    int value;      // a result code
    int64_t coins;  // with RECEIVE_METAGAME_AWARD_SUCC

    inline static const std::string INIT_METAGAME_BASE_INFO = "INIT_METAGAME_BASE_INFO";
    inline static const std::string UPDATE_METAGAME_BASE_INFO = "UPDATE_METAGAME_BASE_INFO";
    inline static const std::string METAGAME_COIN_NUM_CHANGED = "METAGAME_COIN_NUM_CHANGED";
    inline static const std::string RECEIVE_METAGAME_AWARD_SUCC = "RECEIVE_METAGAME_AWARD_SUCC";
};

// The tokens of the meta game. There are none, and no game follows from them.
class HandlerMetaGame : public IMsgHandler {
  public:
    static HandlerMetaGame* getInstance();
    bool initialize() override { return true; }
    void terminate() override {}
    bool reset() override { return true; }

    bool isAboutMetagame() const { return m_isAboutMetagame; }             // the theme has a meta game
    bool isAllowPlayMetagame() const { return m_isCaseFull; }              // three tokens are there
    bool metagameCoinNumChanged() const { return m_isTokenCountChanged; }  // by the last spin

  private:
    bool m_isAboutMetagame = false;
    bool m_isCaseFull = false;
    bool m_isTokenCountChanged = false;
};

#pragma once

#include "events/IEventDispatcher.h"

// Brings the player into a bonus game and back. None can be entered.
class MiniGameMgr : public IEventDispatcher {
  public:
    static MiniGameMgr* getInstance();
    bool initialize() { return true; }
    void terminate() {}
    void reset() { m_isInMiniGame = false; }

    bool startEnterMiniGame() { return false; }
    bool isInMiniGame() const { return m_isInMiniGame; }

  private:
    bool m_isInMiniGame = false;
};

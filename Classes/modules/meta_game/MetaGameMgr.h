#pragma once

#include "events/IEventDispatcher.h"

// Both ids are the same, so that a listener of either is called for both.
struct MetaGameMgrEvent : IEvent {
    using IEvent::IEvent;
    inline static const std::string ADD_COIN_END = "";
    inline static const std::string META_GAME_END = "";
};

// Tells the game loop when the meta game is over.
class MetaGameMgr : public IEventDispatcher {
  public:
    static MetaGameMgr* getInstance();
    bool initialize() { return true; }
    void terminate() {}
    void reset() {}
};

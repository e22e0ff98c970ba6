#pragma once

#include "events/IEventDispatcher.h"
#include "modules/meta_game/Sequences.h"

// Both ids are the same, so that a listener of either is called for both.
struct MetaGameMgrEvent : IEvent {
    using IEvent::IEvent;
    inline static const std::string ADD_COIN_END = "";
    inline static const std::string META_GAME_END = "";
};

// Takes the player from the room to the board and back, and tells the game loop when the meta game is over.
class MetaGameMgr : public IEventDispatcher {
  public:
    static MetaGameMgr* getInstance();
    bool initialize() { return true; }
    void terminate() {}
    void reset() { m_cutScenes.stopAll(); }

    void enterMetagame();
    void leaveMetaGame();

  private:
    void enterMetaGameAct();
    void leaveMetaGameAct();

    Sequences m_cutScenes;
};

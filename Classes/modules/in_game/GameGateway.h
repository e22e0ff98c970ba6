#pragma once

#include "events/IEventDispatcher.h"

// Starts the game loop and the reels of the room that the player enters, and ends them when the player leaves.
class GameGateway : public IEventDispatcher {
  public:
    static GameGateway* getInstance();
    bool initialize();
    void terminate();
    void reset();

    void onEnterScreen();  // of a game scene; goes on to the running loop
    void onExitScreen();
    void requestLeaveGame();
    void endGame();
};

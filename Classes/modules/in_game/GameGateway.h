#pragma once

#include <memory>
#include <string>
#include <vector>

#include "events/IEventDispatcher.h"

class GameProxy;
class GameReel;
class Reel;
struct HandlerVikingEvent;
class SlotsProxy;

// Starts the game loop and the reels of the room that the player enters, and ends them when the player leaves.
class GameGateway : public IEventDispatcher {
  public:
    static GameGateway* getInstance();
    bool initialize();
    void terminate() { endGame(); }
    void reset() { endGame(); }

    void onEnterScreen();  // of a game scene; goes on to the running loop
    void onExitScreen();
    void requestLeaveGame();
    void endGame();

  private:
    // A stay in a room. The loop belongs to the root timeline, the reels to the stay.
    struct Game {
        ~Game();
        GameProxy* loop = nullptr;
        std::unique_ptr<Reel> reel;
        std::unique_ptr<GameReel> vikingReel;
    };

    void prepareRoom(const char* logLine, int sceneId);
    void startGame(std::unique_ptr<Game> game);
    void retire();

    void onEnterTheTheme(IEvent& event);
    void onEnterVikingRoom(IEvent& event);
    void onLeaveVikingRoom(HandlerVikingEvent& event);
    void onEnterPvpRoom();
    void onEnterPvpRoomFailed(IEvent& event);
    void onEnterDailyPvpRoom();
    void onEnterDailyPvpRoomFailed(IEvent& event);
    void onLeaveDailyPvpRoom(IEvent& event);
    void startInStandardRoom(SlotsProxy* loop, int rollingType);
    void onEnterAgeOfSteamRoom();
    void onEnterNewMeowingRoom();
    void onEnterZeusRoom();
    template <class Loop, class ThemeReel, class Room>
    void enterSpecialRoom(const char* logLine, int sceneId);
    void onEnterFailed(IEvent& event);
    void onLeave(IEvent& event);
    void onSceneChanged(IEvent& event);
    void onGameEnded(IEvent& event);
    void onNextFrame(IEvent& event) { m_endedGames.clear(); }

    std::unique_ptr<Game> m_game;
    // Whoever made the player leave may be in the middle of the loop: it goes in the next frame.
    std::vector<std::unique_ptr<Game>> m_endedGames;
};

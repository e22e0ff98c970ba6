#pragma once

#include <deque>
#include <functional>
#include <random>
#include <set>
#include <string>
#include <vector>

#include "player/DailyEntry.h"
#include "tests/support/GameRun.h"
#include "ui/IWindow.h"

// A player who taps whatever he sees, and who finds his way when he has to. His seed decides all he does.
class RandomPlayer : public GameRun {
  public:
    // Beside the themes' ids.
    enum Place { LOBBY = 0, SHOP = -1, PVP = -2, DAILY_TOURNAMENT = -3, TIMED_TOURNAMENT = -4 };

    explicit RandomPlayer(uint32_t seed);

    uint32_t below(size_t limit) { return static_cast<uint32_t>(m_random() % limit); }
    bool oneIn(size_t times) { return below(times) == 0; }
    // A login may take a frame more or less. What that shifts must not shift all that follows.
    void takeNextDice();

    // It has answered what was asked before, so that its thread's speed decides nothing.
    SampleServer& server();

    // The last of it is told when the test fails.
    void note(const std::string& action);
    void tellWhatHeMet() const;
    void tellWhatHeDid();

    // --- The finger

    void tapAnything();
    bool tryTap(const std::string& path);
    bool tryAny(const std::vector<std::string>& paths);
    void dragAnywhere();
    void pressBack();  // unless it would end the game

    // --- What a sensible player does

    bool trySpin();
    // False when nothing stands in his way.
    bool getOn();
    bool carryOnUntil(const std::function<bool()>& isThere, const std::function<void()>& makeForIt);
    void makeForLobby();
    bool reachLobby();
    void knockAt(int place);
    bool enter(int place);
    void turnRoundAtOnce();  // as soon as he is there
    // Until something is going on, or for a while.
    void playSensibly();

    static bool isInLobby();
    static bool isInRoom();
    static bool isIn(int place);

  private:
    Point anywhere();
    void touch(const std::string& what, const Point& from, const Point& to, float seconds = 0);
    void getPastBox();
    bool tapFavouriteMatch();

    const uint32_t m_seed;
    std::mt19937 m_random{m_seed};
    uint32_t m_diceTaken = 0;
    std::deque<std::string> m_lastActions;
    std::set<std::string> m_met;
    DailyEntry m_daily;
};

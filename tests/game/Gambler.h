#pragma once

#include <gtest/gtest.h>

#include <optional>

#include "player/DailyEntry.h"
#include "tests/support/GameRun.h"

// The whole game with a player to whom every door is open, and who finds his way past whatever comes between.
class Gambler : public GameRun {
  public:
    using Condition = std::function<bool()>;
    // Beside the themes' ids.
    enum PLACE { LOBBY = 0, PVP_MATCH = 1000, DAILY_TOURNAMENT };
    static constexpr int VIKING = 43;
    static constexpr int LEVEL = 10;

    explicit Gambler(uint32_t extras);
    static void makeRich(Account& account);

    bool tryTap(const std::string& path);
    bool takeWayOn();  // false when nothing asks for a tap
    bool trySpin();
    // False when it isn't so within so many seconds of the game's time.
    bool carryOnUntil(const Condition& isSo, float seconds = 240);
    bool spinUntil(const Condition& isSo, float seconds = 600);
    bool insist(const std::string& path, float seconds = 60);

    bool reachLobby();  // and nothing pops up any more
    bool askToEnter(int place);
    bool enter(int place);  // until he can spin
    bool reachSpinButton();
    bool leaveRoom();
    // As after a lost line, also when the game has ended.
    bool startOver();

    void buyPack(const std::string& packId);  // as if the host had been paid; it is delivered three seconds later
    void withPlayer(const std::function<void(Player&)>& call) { server().forEachPlayer(call); }
    testing::AssertionResult showsTheServersAmounts();

    static bool canSpin();

  private:
    bool carryOnUntilCalm(const Condition& isSo, float calmSeconds);

    std::optional<DailyEntry> m_dailyEntry{std::in_place};
    int m_orders = 0;
    int m_cards = 0;
};

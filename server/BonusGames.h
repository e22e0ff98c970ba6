#pragma once

#include <functional>
#include <memory>

#include "messages/MiniGameMessages.h"
#include "server/Player.h"

// A bonus game as the spin has won it.
struct WonBonusGame {
    int32_t themeId = 0;
    int32_t lines = 0;
    int64_t bet = 0;  // of a line
};

// One bonus game, from the request to enter it until it is left. All kinds share those two requests and the one for a
// step in between.
class BonusGame {
  public:
    virtual ~BonusGame() = default;

    virtual int64_t getBet() const = 0;        // which the game's rates multiply
    virtual void begin(Player& /*player*/) {}  // he has been told that he is in
    virtual void play(Player& player, const MsgMiniGameStageRequest& request) = 0;
    // He leaves it, or has gone: what he has won in it and has not been paid.
    virtual int64_t settle(Account& /*account*/) { return 0; }
};

// Which game a theme's bonus symbols lead to.
struct BonusGameKind {
    uint8_t type = 1;  // as the client knows it
    std::function<std::unique_ptr<BonusGame>(Player&, const WonBonusGame&)> create = {};
};
void addBonusGame(SampleServer& server, int32_t themeId, BonusGameKind kind);

// It waits until he enters it. The spin's own messages tell him, by the count.
void awardBonusGame(Account& account, const WonBonusGame& game);
uint8_t countBonusGames(const Account& account, int32_t themeId);
// Among free spins it is part of their sum, and the client is told so.
void payBonusWin(Player& player, int64_t coins);

// In a match he plays the games of its theme without being in that theme's room, and they win a score instead of coins.
// What he hasn't played when it ends is lost.
void beginBonusContest(Account& account, int32_t themeId, std::function<void(Player&, int64_t)> addScore);
void endBonusContest(Account& account);

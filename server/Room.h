#pragma once

#include <cstdint>
#include <functional>

struct Account;
struct MsgStartSpin;
struct Player;

// A theme as the lobby shows it, and the way to its machine.
struct Room {
    int32_t themeId = 0;
    int32_t resId = 0;
    int32_t miniGameId = 0;
    int32_t levelLimit = 1;
    int32_t gemPrice = 0;  // opens it before its level; 0: nothing does
    uint8_t badge = 0;
    bool hasIntroduction = false;
    int32_t gamePlay = 0;
    std::function<int64_t(int32_t level)> getMaxBet = {};   // of all lines
    std::function<void(Player&)> describe = {};             // he has been let in: strips, pays and the answer
    std::function<void(Player&, MsgStartSpin&)> spin = {};  // none for a theme with a protocol of its own

    bool isOpenFor(const Account& account) const;
};

// Notes where the player is. False for a theme that isn't there or isn't open to him.
bool letIn(Player& player, int32_t themeId);
void letOut(Player& player);

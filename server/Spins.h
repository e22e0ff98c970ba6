/*
 * Gives machines with pay lines one way to take a spin: a machine supplies a DrawSpin, and
 * refusals, payment, free spins and messages are the same for all.
 */
#pragma once

#include <functional>

#include "messages/SpinMessages.h"
#include "messages/ThemeMessages.h"
#include "server/machines/SlotTheme.h"
#include "server/Player.h"

// What all machines with pay lines say alike.
enum SPIN_REFUSAL : uint8_t { SPIN_NOT_POSSIBLE = 1, SPIN_OUT_OF_COINS = 3 };
void refuseSpin(Player& player, uint8_t result, int64_t missingCoins = 0);
void tellOutOfCoins(Player& player, int64_t missingCoins);  // after a refusal
std::vector<IconCell> describe(const SlotTheme::Grid& grid);
// The bet is that of one line, not the whole bet.
MsgSpinRewardLineReturn describe(const SlotTheme::LineWin& win, int64_t bet);

MsgEnterThemeReturn describeEntry(const SlotTheme& theme, const Account& account);
void sendStrips(Player& player, const SlotTheme& theme, int8_t reelType = 1);

using DrawSpin = std::function<SlotTheme::Spin(int lines, int64_t bet, bool isFree)>;
// drawSpin is called at most once, and not at all when the spin is refused or a prepared one is
// waiting. It only chooses the result; charging and paying happen afterwards.
void spinMachine(Player& player, const SlotTheme& theme, const MsgStartSpin& request, const DrawSpin& drawSpin);
void spinStandardMachine(Player& player, const SlotTheme& theme, const MsgStartSpin& request);
void awardScatterGame(Player& player, const SlotTheme& theme, int spins, int64_t bet);

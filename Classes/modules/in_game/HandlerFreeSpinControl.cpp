/*
 * Tracks whether the spin being played is free and adds up what a run of free spins wins. Spin
 * wins come in through addFreeSpinCoins, rewards of mini and meta games through addRewardCoins,
 * which also tells the listeners. The total stays here until setResultDisplayCoins or
 * breakOffFreeSpins hands it on, and leaving a theme clears it.
 */
#include "modules/in_game/HandlerFreeSpinControl.h"

#include "messages/SpinMessages.h"
#include "modules/in_game/HandlerTheme.h"
#include "modules/in_game/timeline/HeldCoins.h"
#include "modules/meta_game/HandlerMetaGame.h"
#include "modules/mini_game/HandlerMiniGame.h"
#include "modules/role/HandlerRole.h"
#include "utils/OnlyOne.h"
#include "utils/Saturated.h"

HandlerFreeSpinControl* HandlerFreeSpinControl::getInstance() { return onlyOne<HandlerFreeSpinControl>(); }

bool HandlerFreeSpinControl::initialize() {
    subscribe(&HandlerFreeSpinControl::onReceivedFreeSpinStatus);
    for (const std::string& left : {HandlerThemeEvent::LEAVE_THE_THEME, HandlerThemeEvent::LEAVE_THE_AGEOFSTEAM,
                                    HandlerThemeEvent::LEAVE_THE_NEWMEOWING, HandlerThemeEvent::LEAVE_THE_ZEUS}) {
        HandlerTheme::getInstance()->registerEvent(left, this, &HandlerFreeSpinControl::resetFreeSpinState);
    }
    HandlerMiniGame::getInstance()->registerEvent(HandlerMiniGameEvent::NOTICE_MINIGAME_REWARD_COINS, this,
                                                  &HandlerFreeSpinControl::onMiniGameReward);
    HandlerMetaGame::getInstance()->registerEvent(HandlerMetaGameEvent::RECEIVE_METAGAME_AWARD_SUCC, this,
                                                  &HandlerFreeSpinControl::onMetaGameReward);
    return true;
}

bool HandlerFreeSpinControl::reset() {
    resetFreeSpinState();
    return true;
}

void HandlerFreeSpinControl::initFreeSpinState(int freeCount) {
    m_totalCoins = m_addCoinsBase = 0;  // a run may have been left in the middle
    m_freeCount = freeCount;
    m_notFreeSpinning = freeCount <= 0;
}

void HandlerFreeSpinControl::updateFreeSpinState(int freeCount) {
    // The flag must be taken from the old count before the new one is stored. With 1 left, an
    // update to 0 still leaves this spin free, and the next update ends the run. With 0 left, an
    // update to 10 leaves the winning spin a paid one.
    m_notFreeSpinning = m_freeCount <= 0;
    m_freeCount = freeCount;
}

void HandlerFreeSpinControl::resetFreeSpinState() {
    m_notFreeSpinning = true;
    m_freeCount = 0;
    m_totalCoins = m_addCoinsBase = 0;
    m_bigWinMultiple = 0;
}

void HandlerFreeSpinControl::breakOffFreeSpins() {
    // Credit first: the reset sets the total to 0.
    creditCoins(m_totalCoins);
    resetFreeSpinState();
}

void HandlerFreeSpinControl::addFreeSpinCoins(int64_t coins) {
    // With a total of 500, a win of 200 gives base 500 and total 700, so the last addition can be
    // told apart.
    m_addCoinsBase = m_totalCoins;
    m_totalCoins = saturatedSum(m_totalCoins, coins);
}

void HandlerFreeSpinControl::setResultDisplayCoins() {
    HandlerRole::getInstance()->setAddCoinsForDisplay(m_totalCoins);
}

void HandlerFreeSpinControl::creditOtherCoins(int64_t coins) const {
    if (isFreeSpining()) creditCoins(coins);
}

void HandlerFreeSpinControl::onReceivedFreeSpinStatus(const MsgFreeSpinStatus& message) {
    m_bigWinMultiple = message.bigWinMultiple;
}

void HandlerFreeSpinControl::onMiniGameReward(HandlerMiniGameEvent& event) { addRewardCoins(event.coins); }

void HandlerFreeSpinControl::onMetaGameReward(HandlerMetaGameEvent& event) { addRewardCoins(event.coins); }

// What other games pay in the middle of free spins is shown as part of their win.
void HandlerFreeSpinControl::addRewardCoins(int64_t coins) {
    if (!isFreeSpining()) return;
    addFreeSpinCoins(coins);
    // Sent after the addition, so a listener that reads the total finds these coins in it.
    dispatchEvent(FreeSpinControlEvent(coins));
}

// The base stays as it was, so the difference between total and base covers the spin's win and its
// jackpot together.
void HandlerFreeSpinControl::addJackpotCoins(int64_t coins) { m_totalCoins = saturatedSum(m_totalCoins, coins); }

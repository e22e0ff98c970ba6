/*
 * Runs the spins of a special theme's main game on top of NSlotsProxy, from the request through
 * the stop of the reels to the bonus game. The bonus cells are stored by collectPostSpinInfo(),
 * read by collectWinBonusATLInfo() and emptied by onPreSpin(), so they belong to one spin. A theme
 * with nothing but a bonus game also opens its own pay table and chooses the timeline that follows
 * a spin.
 */
#include "modules/in_game/special/SpecialProxy.h"

#include "modules/boost/PanelBoostMainNew.h"
#include "modules/double_special_a/ButtonDsa.h"
#include "modules/in_game/special/SpecialPayTable.h"
#include "modules/in_game/windows/PanelAutoSpinSetting.h"
#include "modules/msg_box/NotificationMgr.h"
#include "ui/ifPresent.h"

bool SpecialProxy::requestSpin(bool freeSpin, bool autoSpin, bool quickSpin) {
    if (!SpecialLoop::requestSpin(freeSpin, autoSpin, quickSpin)) return false;
    // A free spin leaves the win label and its title as they are.
    if (freeSpin) return true;
    setTextIfPresent(PanelSpinBar::getInstance()->getLblWin(), "GOOD LUCK!");
    showIfPresent(PanelSpinBar::getInstance()->getLabWinTitle(), false);
    return true;
}

void SpecialProxy::initSpinBar() {
    if (auto* boost = PanelBoostMainNew::getInstance()) boost->stopUseBoost();
    NSlotsProxy::initSpinBar();
}

void SpecialProxy::updateSpinBarEnableState() {
    NSlotsProxy::updateSpinBarEnableState();
    // Comes after the base, which might enable the panel again.
    enableIfPresent(PanelSpinBar::getInstance()->getPanelBoostMainNew(), false);
}

void SpecialProxy::onPreSpin() {
    addSubTimeLine(createLineATL(0, m_maxLines, false, true));
    PanelAutoSpinSetting::getInstance()->closePanel();
    if (auto* boost = PanelBoostMainNew::getInstance()) boost->closeBoostPanel();
    stopEnterThemeSfx();
    m_bonusCells.clear();
}

void SpecialProxy::collectPostSpinInfo() {
    NSlotsProxy::collectPostSpinInfo();
    m_bonusCells = HandlerNewRolling::getInstance()->getBonusIconDetails();
}

void SpecialProxy::stopReels() {
    const auto* strips = HandlerNewRolling::getInstance();
    // A feature counts as won when its number has grown: free spins going from 2 to 7 set
    // winsFreeSpins, from 2 to 1 they don't. Both m_preSpin and m_postSpin must therefore be
    // filled before the reels stop.
    getRolling()->setResultIcon({.icons = strips->getResultIcons(),
                                 .freeSpinNearWin = strips->isNearWin1(),
                                 .bonusNearWin = strips->isNearWin2(),
                                 .freeSpinOutlineHost = getGameRoom().getWindows().m_PanelNWinFreeSpinParticle,
                                 .bonusOutlineHost = getGameRoom().getWindows().m_PanelNWinMinigameParticle,
                                 .winsFreeSpins = m_postSpin.freeCount > m_preSpin.freeCount,
                                 .winsBonusGame = m_postSpin.bonusGameCount > m_preSpin.bonusGameCount});
}

// They count wherever they stand, not on a line.
void SpecialProxy::collectWinBonusATLInfo(WinBonusATL::INFO_tag& info) {
    NSlotsProxy::collectWinBonusATLInfo(info);
    // After the base, so that the cells replace the lines it may have put there.
    info.winIconLines = m_bonusCells;
}

TimeLine* SpecialProxy::createBonusGameATL() {
    const auto& bet = PanelSpinBar::getInstance()->getBetInfo();
    TimeLine* game = createThemeBonusATL(
        {.themeId = m_themeId, .bet = bet.bet, .totalBet = bet.totalBet, .maxLines = m_maxLines, .lines = bet.lines});
    // The bonus room may take over the icon points, and onBonusGameEnd() gives them back to this
    // room. createThemeBonusATL() must return a timeline, as the event is registered on it at
    // once.
    game->registerEvent(TimeLineEvent::TIME_LINE_STOP, this, &SpecialProxy::onBonusGameEnd);
    return game;
}

// --- With nothing but a bonus game

void BonusOnlyProxy::registerEvents() {
    BettingProxy::registerEvents();
    PanelSpinBar::getInstance()->registerEvent(PanelSpinBarEvent::PAYTABLE_BTN_CLICKED, this,
                                               &BonusOnlyProxy::onSpinBarPayTableClicked);
}

void BonusOnlyProxy::onSpinBarPayTableClicked() { getPayTable().show(); }

void BonusOnlyProxy::updateSpinBarEnableState() {
    SpecialProxy::updateSpinBarEnableState();
    showIfPresent(PanelSpinBar::getInstance()->getBtnDoubleSpecialA(), false);
}

void BonusOnlyProxy::onSpinResultReturn(IEvent& event) {
    // A result that arrives during the bonus game is not passed on, so the main reels don't take
    // it for their own.
    if (getSequence() != SEQUENCE_BONUS_GAME) SpecialProxy::onSpinResultReturn(event);
}

TimeLine* BonusOnlyProxy::createNextRollingATL(float& /*delay*/) {
    // The order is the priority: leaving stops the chain, then a due bonus game goes before a
    // notification, and the auto spin comes last.
    if (isLeaving()) return nullptr;
    if (isBonusGameDue()) return createNextBonusGameATL();
    if (NotificationMgr::getInstance()->hasInGamePendingNotification()) return createNotificationATL();
    return createNextAutoSpinATL();
}

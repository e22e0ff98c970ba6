/*
 * Runs the spins of a match between players, with scores from HandlerPvp in place of coins. The
 * match supplies the theme, the one bet, the free spins and the results; collectPreSpinInfo() and
 * collectPostSpinInfo() put its scores where BettingProxy expects coins. The displayed score is
 * brought up to date step by step as the reels, the result and the follow-up end. The loop changes
 * windows it shares with other rooms, so restoreRoom() has to undo that. m_matchEnded and
 * m_outOfCoinsShown decide what may still be opened.
 */
#include "modules/in_game/loops/PSlotsProxy.h"

#include <numeric>
#include <utility>

#include "modules/boost/PanelBoostMainNew.h"
#include "modules/game_setting/GameSettingMgr.h"
#include "modules/in_game/timeline/BonusGameATL.h"
#include "modules/in_game/windows/PanelAutoSpinSetting.h"
#include "modules/lobby/themes/HandlerLobby.h"
#include "modules/msg_box/MsgBoxCommon.h"
#include "modules/msg_box/pvp/MsgBoxPvpIntroduction.h"
#include "modules/msg_box/pvp/MsgBoxPvpOutOfCoins.h"
#include "modules/pvp/room/PanelPvp.h"
#include "ui/controls/Button.h"
#include "ui/ifPresent.h"
#include "utils/Localization.h"
#include "utils/Saturated.h"

namespace {
HandlerPvp* match() { return HandlerPvp::getInstance(); }
}  // namespace

// --- The room

void PSlotsProxy::collectThemeInfo() {
    m_themeId = match()->getCurrThemeId();
    // Looked up by the theme just read from the match, so the order of these lines matters.
    m_resId = HandlerLobby::getInstance()->getThemeResId(m_themeId);
    m_maxLines = match()->getMaxLines();
}

void PSlotsProxy::initInGameUi() {
    BettingProxy::initInGameUi();
    showIfPresent(m_room.freeSpinBetPanel, false);
    // This window is shared with other rooms; restoreRoom() shows it again.
    PanelAutoSpinSetting::getInstance()->setVisible(false);
}

void PSlotsProxy::initSpinBar() {
    // The base sets up the bar first, and what follows overrides it: the match has its own spin
    // button, and neither lines nor bet can be changed.
    BettingProxy::initSpinBar();
    auto* bar = PanelSpinBar::getInstance();
    for (IWindow* window : std::initializer_list<IWindow*>{bar->getPanelBoostMainNew(), bar->getBtnPayTable(),
                                                           bar->getBtnMaxLine(), bar->getBtnSpinStart()}) {
        showIfPresent(window, false);
    }
    showIfPresent(bar->getBtnPvpMaxBet(), true);
    showIfPresent(bar->getPanelPvpSign(), true);
    enableIfPresent(bar->getBtnLine(), false);
    enableIfPresent(bar->getBtnBet(), false);
    bar->romoveBetLightningMc();
}

void PSlotsProxy::restoreRoom() {
    BettingProxy::restoreRoom();
    PanelAutoSpinSetting::getInstance()->setVisible(true);
    showIfPresent(PanelSpinBar::getInstance()->getPanelPvpSign(), false);
    // An open question would otherwise outlive the room it asks about.
    closeForfeitQuestion();
}

void PSlotsProxy::initIcons() {
    // All icons from 1 up to and including ICON_BONUS: if that were 4, the list would be 1, 2, 3,
    // 4.
    std::vector<int> icons(GameDefine::ICON_BONUS);
    std::iota(icons.begin(), icons.end(), 1);
    if (m_reel) m_reel->initIcons(m_themeId, icons, icons);
}

// BettingProxy::registerEvents() isn't called, so an event the base hooks up there needs a line of
// its own here.
void PSlotsProxy::registerEvents() {
    auto* bar = PanelSpinBar::getInstance();
    bar->registerEvent(PanelSpinBarEvent::REQUEST_PVP_SPIN, this, &PSlotsProxy::onSpinBarRequestPvpSpin);
    bar->registerEvent(PanelSpinBarEvent::REQUEST_STOP, this, &PSlotsProxy::onSpinBarRequestStop);
    match()->registerEvent(HandlerPvpEvent::PVP_SPIN_RESULT, this, &PSlotsProxy::onSpinResultReturn);
    match()->registerEvent(HandlerPvpEvent::PVP_END, this, &PSlotsProxy::onMatchEnd);
}

void PSlotsProxy::stopListeningToHandlers() { match()->unregisterEvent(this); }

void PSlotsProxy::updateSpinBarEnableState() {
    auto* bar = PanelSpinBar::getInstance();
    // The base isn't called here either. During the opening the whole bar is off and its buttons
    // stay as they are.
    bar->setEnable(!m_gameBegin);
    if (m_gameBegin) return;
    // Once the coins are gone, the button for a new game takes the place of the normal controls.
    showIfPresent(bar->getPanelFunction(), !m_outOfCoinsShown);
    showIfPresent(bar->getBtnStartNewGame(), m_outOfCoinsShown);
    showIfPresent(bar->getBtnPvpMaxBet(), !m_rolling);
    enableIfPresent(bar->getBtnPvpMaxBet(), areControlsFree());
    // Spin and stop swap places: one is shown while the reels run, the other while they don't.
    showIfPresent(bar->getBtnSpinStop(), static_cast<bool>(m_rolling));
    enableIfPresent(bar->getBtnSpinStop(), isStoppable());
}

// --- The opening: what fire and ice are

TimeLine* PSlotsProxy::createOnGameBeginATL() {
    const bool isWanted = match()->needToShowPvpBuffIntrodution();
    // Read first and then cleared, whatever the checks below say, so a player who fails them now
    // isn't asked again on the strength of the same request.
    match()->setNeedToShowPvpBuffIntrodution(false);
    if (!isWanted || !match()->isInPvpRoom() || match()->isReturning() ||
        !GameSettingMgr::getInstance()->getBool(GameSettingMgrEvent::SETTING_SHOW_PVP_BUFF_INTRODUCTION)) {
        return nullptr;
    }
    return new ProxyTimeLine("PSlotsProxy:IntroductionATL", this, &PSlotsProxy::onIntroductionStart, false, 0,
                             &PSlotsProxy::onIntroductionUpdate, nullptr, &PSlotsProxy::onIntroductionAbort);
}

void PSlotsProxy::onIntroductionStart(TimeLineEvent& /*event*/) {
    // The match may end between the planning of this part and its start. Then no box opens, and
    // onIntroductionUpdate() finds nothing shown and ends the part.
    if (!m_matchEnded) MsgBoxPvpBuffIntroduction::getInstance()->show(this, &PSlotsProxy::onIntroductionClosed);
}

bool PSlotsProxy::onIntroductionUpdate(float /*dt*/) { return MsgBoxPvpBuffIntroduction::getInstance()->isShown(); }

// If the part is cut short, the box has to go with it, as nothing else here would close it.
void PSlotsProxy::onIntroductionAbort(TimeLineEvent& /*event*/) { MsgBoxPvpBuffIntroduction::getInstance()->close(); }

void PSlotsProxy::onIntroductionClosed(MsgBoxEvent& /*event*/) {
    if (auto* titleBar = PanelPvp::getInstance()->getTitleBar()) titleBar->showGuideDes();
}

// --- A spin

bool PSlotsProxy::isSpinHandlerIdle() { return match()->getState() == HandlerPvp::IN_ROOM; }
int PSlotsProxy::getSpinResultCode() { return match()->getSpinResult(); }
// The index has no effect: the match has one bet.
int64_t PSlotsProxy::getBetCoins(int /*index*/) { return match()->getBetCoins(); }
int PSlotsProxy::getFreeCount() { return match()->getFreeSpinCount(); }
int PSlotsProxy::getBonusGameCount() { return match()->getBonusGameCount(); }

void PSlotsProxy::onSpinBarRequestPvpSpin() {
    if (!isIdle() || !isPreparedToSpin()) return;
    // Being out of coins stops a paid spin only; with 2 free spins left the request goes through.
    if (match()->outOfCoins() && getFreeCount() <= 0) return showOutOfCoins();
    requestOwnSpin();
}

// No boost has a part in it.
int PSlotsProxy::sendSpinRequestToServer() {
    if (!isPreparedToSpin()) return 0;
    // Has to come before the request, so that m_preSpin holds the score from before the spin.
    collectPreSpinInfo();
    return sendSpin(PanelSpinBar::getInstance()->getBetInfo());
}

int PSlotsProxy::sendSpin(const PanelSpinBar::BET_INFO_tag& /*bet*/) {
    // 0 says that no spin was sent; otherwise the number identifies the request.
    return match()->requestSpin() ? match()->getSpinOpId() : 0;
}

void PSlotsProxy::collectPreSpinInfo() {
    BettingProxy::collectPreSpinInfo();
    // After the base, which fills in its own value first.
    m_preSpin.coins = match()->getScores();
}

void PSlotsProxy::collectPostSpinInfo() {
    // Emptied first, so nothing from the spin before remains in fields not set below.
    m_postSpin = {};
    m_postSpin.bonusGameCount = getBonusGameCount();
    m_postSpin.freeCount = getFreeCount();
    m_postSpin.coins = match()->getScores();
    m_postSpin.winCoins = match()->getAddScores();
    m_postSpin.flyCoins = RollResultATL::WIN_COINS;
    m_postSpin.resultLayout.setIcons(match()->getIconInfoList());
    // Without boosts nothing changes the icons after the result, so all three layouts are the
    // same.
    m_postSpin.displayLayout = m_postSpin.boostedLayout = m_postSpin.resultLayout;
    m_postSpin.resultLayout.getWinIconLines(m_postSpin.winIconLines, match()->getWinInfoList());
    IconLayout::getWinLines(m_postSpin.winLines, match()->getWinInfoList());
}

// No coins are won, so none are seen; but the score counts up as they land.
void PSlotsProxy::collectFlyCoinsATLInfo(FlyCoinsATL::INFO_tag& info) {
    BettingProxy::collectFlyCoinsATLInfo(info);
    info.visible = false;
    info.tournament = true;
}

void PSlotsProxy::onRollingATLSkipOrEnd(TimeLineEvent& event) {
    BettingProxy::onRollingATLSkipOrEnd(event);
    // The reels have stopped but the win is still to be shown, so the points of this spin are
    // passed along: 200 from the spin and 50 from the buff make 250. When the result has been
    // shown, the next method makes the same call without them.
    match()->updateDiaplayValueToLatest(saturatedSum(match()->getAddScores(), match()->getBuffAddScores()));
    match()->updateBuffDisplayValueToLatest();
}

void PSlotsProxy::onRollResultATLSkipOrEnd(TimeLineEvent& event) {
    BettingProxy::onRollResultATLSkipOrEnd(event);
    match()->updateDiaplayValueToLatest();
}

void PSlotsProxy::onNextRollingATLSkipOrEnd(TimeLineEvent& event) {
    BettingProxy::onNextRollingATLSkipOrEnd(event);
    // If the follow-up has started another spin, the display is left to the end of that one.
    if (!m_rolling) match()->updateDiaplayValueToLatest();
}

// --- What follows

int PSlotsProxy::getNidOf(SEQUENCE sequence) const {
    if (sequence == SEQUENCE_BONUS_GAME) return NID_BONUS_GAME;
    // -1 stands for a follow-up without a number of its own; the notice about coins gets its
    // number where it is made.
    return sequence == SEQUENCE_FREE_SPIN ? NID_FREE_SPIN : -1;
}

TimeLine* PSlotsProxy::createNextRollingATL(float& /*delay*/) {
    if (isLeaving()) return nullptr;
    if (isBonusGameDue()) return createNextBonusGameATL();
    if (isFreeSpinDue()) return createNextFreeSpinATL();
    // The notice is planned only if it hasn't been shown, the coins are gone and no free spin is
    // left to play.
    if (m_outOfCoinsShown || !match()->outOfCoins() || getFreeCount() > 0) return nullptr;
    auto* notice = new ProxyTimeLine("PSlotsProxy:OutOfCoinsATL", this, &PSlotsProxy::onOutOfCoinsATLStart);
    notice->setNid(NID_OUT_OF_COINS);
    return notice;
}

TimeLine* PSlotsProxy::createBonusGameATL() {
    return BonusGameATL::createATL({.inPvpRoom = true}, "PSlotsProxy:BonusGameATL");
}

void PSlotsProxy::showOutOfCoins() {
    // The notice may have waited its turn while the match ended, and then it has no point any
    // more.
    if (m_matchEnded) return;
    // Switches the spin bar to the button for a new game at its next update, and keeps
    // createNextRollingATL() from planning the notice again.
    m_outOfCoinsShown = true;
    match()->updateDiaplayValueToLatest();
    PanelPvp::getInstance()->setPvpOutOfCoinsView();
    MsgBoxPvpOutOfCoins::getInstance()->setupUi();
    MsgBoxPvpOutOfCoins::getInstance()->show();
}

// --- The way out

void PSlotsProxy::onMatchEnd() {
    m_matchEnded = true;
    closeForfeitQuestion();
    // A follow-up that is already running may finish; one that still waits is dropped, as there is
    // no match left for it.
    if (m_nextSequence && !m_nextSequence->isRunning()) removePart(m_nextSequence);
}

bool PSlotsProxy::requestLeave() { return match()->leavePvpRoom(false); }

void PSlotsProxy::requestExitGame() {
    // A bonus game isn't left halfway: the request is ignored and has to be made again afterwards.
    if (getSequence() == SEQUENCE_BONUS_GAME) return;
    // With nothing to lose he goes at once. With 0 points but 1 free spin left he is asked, as he
    // is with any points.
    if (match()->getPoints() <= 0 && getFreeCount() <= 0) {
        m_exitRequested = requestLeave();
        return;
    }
    auto* box = MsgBoxCommon::getInstance();
    box->setupUi(
        locateGetTranslation("Leaving room will make you forfeit this round! Are you sure you want to do that?"),
        locateGetTranslation("Proceed?"), MsgBoxCommon::FLAG_YES_NO_CLOSE, locateGetTranslation("Not Now"),
        MsgBoxCommon::STR_OK, locateGetTranslation("Leave"));
    box->show(this, &PSlotsProxy::onForfeitAnswered);
    m_isAskedToForfeit = true;
}

void PSlotsProxy::onForfeitAnswered(MsgBoxEvent& event) {
    m_isAskedToForfeit = false;
    // BUTTON_NO is the answer that leaves; after any other the round goes on.
    if (event.getButtonType() != MsgBoxEvent::BUTTON_NO) return;
    match()->resetUnusualLoginRoomId();
    match()->leavePvpRoom(true);  // also while a spin is out: he has been asked
}

void PSlotsProxy::closeForfeitQuestion() {
    // The box is shared with the rest of the game, so it is closed only while it holds this
    // question. The flag is cleared in the same step, and a second call does nothing.
    if (std::exchange(m_isAskedToForfeit, false)) MsgBoxCommon::getInstance()->close();
}

/*
 * Connects the game loop of a slots room with the spin bar, the auto spin panel and the handlers
 * that talk to the server. A click or a following sequence leads to a request; the state before it
 * goes into m_preSpin, and the handler's result into m_postSpin, after which the reels stop or the
 * roll is aborted. After a spin, sequences for free spins and auto spin may ask for the next one.
 * Spins that were refused are marked in PutOff, which keeps them from being asked for over and
 * over. Lines and bet live on the spin bar, and changes to them go through setBetInfo().
 */
#include "modules/in_game/loops/BettingProxy.h"

#include <algorithm>
#include <utility>

#include "modules/boost/PanelBoostMainNew.h"
#include "modules/double_special_a/ButtonDsa.h"
#include "modules/in_game/HandlerFreeSpinControl.h"
#include "modules/in_game/HandlerScatterGame.h"
#include "modules/in_game/HandlerTheme.h"
#include "modules/in_game/PutOff.h"
#include "modules/in_game/reels/PanelLines.h"
#include "modules/in_game/windows/PanelAutoSpinSetting.h"
#include "modules/jackpot/HandlerJackpot.h"
#include "modules/lobby/themes/HandlerLobby.h"
#include "modules/meta_game/HandlerMetaGame.h"
#include "modules/role/HandlerRole.h"
#include "modules/sound/SoundMgr.h"
#include "ui/controls/Button.h"
#include "ui/ifPresent.h"
#include "utils/Saturated.h"

static constexpr float MAX_BET_SPIN_DELAY = 0.5f;  // so that the player sees what is bet

// The spin bar and its neighbours.

void BettingProxy::initInGameUi() {
    showIfPresent(m_room.freeSpinPanel, false);
    showIfPresent(m_room.autoSpinPanel, false);
    PanelAutoSpinSetting::getInstance()->closePanel();
    if (auto* boost = PanelBoostMainNew::getInstance()) boost->closeBoostPanel();
}

// Sets the bar to its state on entering: some controls shown, others hidden, and a bet chosen.
void BettingProxy::initSpinBar() {
    auto* bar = PanelSpinBar::getInstance();
    for (IWindow* window : std::initializer_list<IWindow*>{
             bar->getPanelFunction(), bar->getPanelBoostMainNew(), bar->getBtnPayTable(), bar->getBtnMaxLine(),
             bar->getBtnLine(), bar->getBtnSpinStart(), bar->getLblLine()}) {
        showIfPresent(window, true);
    }
    for (IWindow* window : std::initializer_list<IWindow*>{
             bar->getBtnStartNewGame(), bar->getPicLineDes(), bar->getBtnPvpMaxBet(), bar->getBtnHelp(),
             bar->getBtnSpinStop(), bar->getLabWinTitle(), bar->getBtnDoubleSpecialA()}) {
        showIfPresent(window, false);
    }
    if (bar->getLblWin()) bar->getLblWin()->setText("GOOD LUCK!");

    // With free spins left even a room with a fixed bet starts with the default one, because free
    // spins are played with it.
    if (isFixedMaxBet() && getFreeCount() <= 0) {
        betTheMost();
    } else {
        betTheDefault();
    }
    if (auto* boost = PanelBoostMainNew::getInstance()) boost->spinReset();
}

void BettingProxy::registerEvents() {
    auto* bar = PanelSpinBar::getInstance();
    bar->registerEvent(PanelSpinBarEvent::REQUEST_SPIN, this, &BettingProxy::onSpinBarRequestSpin);
    bar->registerEvent(PanelSpinBarEvent::REQUEST_STOP, this, &BettingProxy::onSpinBarRequestStop);
    bar->registerEvent(PanelSpinBarEvent::REQUEST_MAX_SPIN, this, &BettingProxy::onSpinBarRequestMaxSpin);
    bar->registerEvent(PanelSpinBarEvent::LINE_BTN_CLICK, this, &BettingProxy::onSpinBarBtnLineClick);
    bar->registerEvent(PanelSpinBarEvent::BET_BTN_CLICK, this, &BettingProxy::onSpinBarBtnBetClick);

    auto* autoSpin = PanelAutoSpinSetting::getInstance();
    autoSpin->registerEvent(PanelAutoSpinSetingEvent::BTN_AUTO_SPIN_CLICKED, this, &BettingProxy::onBtnAutoSpinClicked);
    autoSpin->registerEvent(PanelAutoSpinSetingEvent::PANEL_POST_TOUCH_END, this, &BettingProxy::onBtnAutoSpinClicked);
    autoSpin->registerEvent(PanelAutoSpinSetingEvent::BTN_QUICK_SPIN_CHECKED, this, &BettingProxy::onQuickSpinChecked);
    autoSpin->registerEvent(PanelAutoSpinSetingEvent::MENU_AUTO_SPIN_SELECTED, this,
                            &BettingProxy::onAutoSpinMenuSelected);

    // A room may lack either panel of lines.
    for (auto* lines : {m_room.leftLines, m_room.rightLines}) {
        if (lines) lines->registerEvent(PanelLinesEvent::LINE_SELECTED, this, &BettingProxy::onLineSelected);
    }
    listenToHandlers();
}

void BettingProxy::listenToHandlers() {
    HandlerGame::getInstance()->registerEvent(HandlerGameEvent::SPIN_RESULT, this, &BettingProxy::onSpinResultReturn);
    auto* theme = HandlerTheme::getInstance();
    theme->registerEvent(HandlerThemeEvent::LEVLUP_UPDATE_BET_INFO, this, &BettingProxy::onLevelUpdateBetInfo);
    // A refusal may come under several names, and all four end in the same handler.
    for (const std::string& refusal :
         {HandlerThemeEvent::LEAVE_THE_THEME_FAILED, HandlerThemeEvent::LEAVE_THE_AGEOFSTEAM_FAILED,
          HandlerThemeEvent::LEAVE_THE_NEWMEOWING_FAILED, HandlerThemeEvent::LEAVE_THE_ZEUS_FAILED}) {
        theme->registerEvent(refusal, this, &BettingProxy::onLeaveFailed);
    }
    HandlerFreeSpinControl::getInstance()->registerEvent(FreeSpinControlEvent::FREESPIN_STATE_SPINBAR_SCROLL_COINS,
                                                         this, &BettingProxy::onFreeSpinStateSpinBarScrollCoins);
}

// Has to cover whatever registerEvents() has registered, or an event could still call this object
// later.
void BettingProxy::unregisterEvents() {
    PanelSpinBar::getInstance()->unregisterEvent(this);
    PanelAutoSpinSetting::getInstance()->unregisterEvent(this);
    for (auto* lines : {m_room.leftLines, m_room.rightLines}) {
        if (lines) lines->unregisterEvent(this);
    }
    stopListeningToHandlers();
}

void BettingProxy::stopListeningToHandlers() {
    HandlerGame::getInstance()->unregisterEvent(this);
    HandlerTheme::getInstance()->unregisterEvent(this);
    HandlerFreeSpinControl::getInstance()->unregisterEvent(this);
}

// The base class goes first, so the controls show the state that this frame has led to.
bool BettingProxy::onPostUpdate(float dt) {
    SlotsProxy::onPostUpdate(dt);
    updateFreeSpinEffect();
    updateSpinBarEnableState();
    return true;
}

// The lines that still shine go after the loop.
void BettingProxy::onEnd() {
    SlotsProxy::onEnd();
    // It goes to the root, as this loop has ended and wouldn't play a part of its own any more.
    if (auto* lines = createLineATL(0, m_maxLines, false, true)) RootTimeLine::getInstance()->addSubTimeLine(lines);
}

// What a click would cut short.
bool BettingProxy::isShowRunning() const {
    return m_rollResult && (m_rollResult->isWildSpecialRunning() || m_rollResult->isBigWinRunning() ||
                            m_rollResult->isItemBoostRunning());
}

// Runs in every frame, so enabling one of these buttons elsewhere lasts only until the next
// update.
void BettingProxy::updateSpinBarEnableState() {
    auto* bar = PanelSpinBar::getInstance();
    const bool isBarOpen = !m_gameBegin && !isLeaving();
    const bool free = areControlsFree();
    bar->setEnable(isBarOpen);
    PanelAutoSpinSetting::getInstance()->setAutoSpinEnable(isBarOpen && free);
    // While m_gameBegin is set, the bar as a whole is disabled and the single buttons stay as they
    // were.
    if (m_gameBegin) return;

    // In a room with a fixed bet, lines and bet can't be changed even when the other controls are
    // free.
    const bool isBetFree = free && !isFixedMaxBet();
    enableIfPresent(bar->getPanelBoostMainNew(), free);
    enableIfPresent(bar->getBtnPayTable(), free);
    enableIfPresent(bar->getBtnMaxLine(), free);
    enableIfPresent(bar->getBtnSpinStart(), free);
    enableIfPresent(bar->getBtnLine(), isBetFree);
    enableIfPresent(bar->getBtnBet(), isBetFree);
    // Start and stop take turns: one of them is shown, depending on whether the reels are rolling.
    showIfPresent(bar->getBtnSpinStart(), !m_rolling);
    showIfPresent(bar->getBtnSpinStop(), static_cast<bool>(m_rolling));
    enableIfPresent(bar->getBtnSpinStop(), isStoppable());
}

void BettingProxy::updateFreeSpinEffect() {
    if (m_gameBegin || !m_freeSpinEffect) return;
    m_freeSpinEffect->updateFreeSpinInfo({m_autoSpin, getFreeCountForDisplay()});
}

// Chooses between three counts, so that the number shown doesn't run ahead of the reels. With 5
// free spins before a spin, 5 stays while the reels roll, even if the result has already brought
// 4; afterwards the 4 from the result is shown.
int BettingProxy::getFreeCountForDisplay() {
    if (m_rolling) return std::max(m_preSpin.freeCount, 0);
    // An id of 0 means that no spin was requested, so two zeros must not count as a match.
    if (m_requestedSpinId != 0 && m_resultSpinId == m_requestedSpinId) return m_postSpin.freeCount;
    return getFreeCount();
}

// The handlers of the lobby's themes.

bool BettingProxy::isSpinHandlerIdle() { return HandlerGame::getInstance()->getState() == HandlerGame::IDLE; }
int BettingProxy::getSpinResultCode() { return HandlerGame::getInstance()->getSpinResult(); }
int BettingProxy::getDefaultLines() { return HandlerTheme::getInstance()->getDefaultLines(); }
int BettingProxy::getDefaultBetIndex() { return HandlerTheme::getInstance()->getDefaultBetIndex(); }
int BettingProxy::getFreeCount() { return HandlerTheme::getInstance()->getFreeCount(); }
int BettingProxy::getBonusGameCount() { return HandlerTheme::getInstance()->getBonusGameCount(); }
bool BettingProxy::isLeaveRequested() { return HandlerTheme::getInstance()->isLeavingGame(); }

bool BettingProxy::requestLeave() {
    return HandlerTheme::getInstance()->requestLeaveTheme(m_themeId, HandlerTheme::LEAVE_TO_LOBBY);
}

bool BettingProxy::isQuickSpin() { return PanelAutoSpinSetting::getInstance()->isQuickSpin(); }

// Returns the id of the request, or 0 when the handler didn't take it.
int BettingProxy::sendSpin(const PanelSpinBar::BET_INFO_tag& bet) {
    auto* handler = HandlerGame::getInstance();
    return handler->requestSpin(bet.lines, bet.bet) ? handler->getSpinOperateId() : 0;
}

// A spin.

bool BettingProxy::isFreeSpinDue() { return getFreeCount() > 0 && !PutOff::getInstance()->has(PutOff::FREE_SPINS); }
bool BettingProxy::isBonusGameDue() {
    return getBonusGameCount() > 0 && !PutOff::getInstance()->has(PutOff::BONUS_GAME);
}

bool BettingProxy::isPreparedToSpin() { return isSpinHandlerIdle() && !isLeaving(); }

// Returns 0 when no request went out. If the handler was busy or the room is being left, auto spin
// stays on; if the handler refused the request, spinning by itself stops.
int BettingProxy::sendSpinRequestToServer() {
    if (!isPreparedToSpin()) return 0;
    // Has to come before the request, as m_preSpin holds counts and coins from before the spin.
    collectPreSpinInfo();
    const int spinId = sendSpin(PanelSpinBar::getInstance()->getBetInfo());
    auto* boost = PanelBoostMainNew::getInstance();
    if (boost && spinId != 0) boost->notifySpinBegin();
    if (spinId == 0) stopSpinningByItself();
    return spinId;
}

// With free spins left it is one of them: the last one was refused.
void BettingProxy::requestOwnSpin() {
    // Comes before isFreeSpinDue(), which asks PutOff whether the free spins are held back.
    PutOff::getInstance()->onPlayersSpin();
    if (isFreeSpinDue()) return requestFreeSpin();
    requestSpin(false, m_autoSpin, isQuickSpin());
}

// Or a spin that can't be had would be asked for again in every frame.
void BettingProxy::stopSpinningByItself() {
    m_autoSpin = false;
    // The mark makes isFreeSpinDue() false, so no sequence asks for the refused free spin again
    // until it is lifted.
    if (getFreeCount() > 0) PutOff::getInstance()->add(PutOff::FREE_SPINS);
}

void BettingProxy::onPreSpin() {
    // Hides the lines but doesn't remove them, unlike onEnd().
    addSubTimeLine(createLineATL(0, m_maxLines, false, false));
    PanelAutoSpinSetting::getInstance()->closePanel();
    if (auto* boost = PanelBoostMainNew::getInstance()) boost->closeBoostPanel();
    stopEnterThemeSfx();
}

void BettingProxy::collectThemeInfo() {
    auto* theme = HandlerTheme::getInstance();
    m_themeId = theme->getCurrThemeId();
    m_resId = HandlerLobby::getInstance()->getThemeResId(m_themeId);
    m_maxLines = theme->getMaxLines();
}

// Coins, counts and bet as they are before the request; getFreeCountForDisplay() relies on the
// free count from here.
void BettingProxy::collectPreSpinInfo() {
    const auto& bet = PanelSpinBar::getInstance()->getBetInfo();
    m_preSpin.bonusGameCount = getBonusGameCount();
    m_preSpin.freeCount = getFreeCount();
    m_preSpin.coins = HandlerRole::getInstance()->getCoins();
    m_preSpin.bet = bet.bet;
    m_preSpin.totalBet = bet.totalBet;
    m_preSpin.lines = bet.lines;
}

// Copies the result out of several handlers into m_postSpin, so that the presentation works on one
// fixed state while the handlers may move on.
void BettingProxy::collectPostSpinInfo() {
    auto* theme = HandlerTheme::getInstance();
    auto* spin = HandlerGame::getInstance();
    auto* jackpot = HandlerJackpot::getInstance();
    auto* freeSpin = HandlerFreeSpinControl::getInstance();

    // Some fields below are set only under a condition, and would otherwise keep the values of the
    // last spin.
    m_postSpin = {};
    m_postSpin.bonusGameCount = theme->getBonusGameCount();
    m_postSpin.freeCount = theme->getFreeCount();
    m_postSpin.coins = HandlerRole::getInstance()->getCoins();
    // The sum stops at the limit of the type instead of overflowing.
    m_postSpin.winCoins = saturatedSum(spin->getAddCoins(), jackpot->getJackpotRewardCoins());
    m_postSpin.jackpotCoins = jackpot->isOpenJackpotNewRule() ? m_postSpin.winCoins : spin->getAddCoins();
    m_postSpin.bigWinCoins = spin->getBigWinCoins();
    m_postSpin.jackpotWin = spin->isJackpotWin();
    m_postSpin.wildSpeci = spin->isWildSpeci();
    if (auto* boost = PanelBoostMainNew::getInstance()) {
        m_postSpin.spinAssId = boost->getSelectedItem();
        m_postSpin.numSpinAssItems = boost->getNumSpinAssItemsBeingUsed(m_postSpin.spinAssId);
    }
    m_postSpin.metaGameCoinsChanged = HandlerMetaGame::getInstance()->metagameCoinNumChanged();
    m_postSpin.scatterGameAvailable = HandlerScatterGame::getInstance()->isAvailableIn(m_themeId);
    m_postSpin.flyCoins = RollResultATL::WIN_COINS;
    m_postSpin.freeSpinning = freeSpin->isFreeSpining();
    if (m_postSpin.freeSpinning) m_postSpin.freeSpinAddCoinsBase = freeSpin->getFreeSpinAddCoinsBase();

    m_postSpin.resultLayout.setIcons(spin->getIconInfoList());
    // Three layouts build on each other: the result as it came, the same with one icon replaced,
    // and that one with the wild icons on top. Each starts as a copy of the one before, so the
    // order matters.
    m_postSpin.boostedLayout = m_postSpin.resultLayout;
    if (spin->isItemSpeci()) {
        // The item is stored first, and the reference points to the stored copy.
        const auto& item = m_postSpin.itemReplacement = spin->getItemSpeciIconInfo();
        m_postSpin.itemSpeci = m_postSpin.boostedLayout.setIcon(
            item.row, item.column, {item.replacementCell.iconId, item.replacementCell.extra});
    }
    m_postSpin.displayLayout = m_postSpin.boostedLayout;
    if (m_postSpin.wildSpeci) m_postSpin.displayLayout.setIcons(spin->getWildSpecialIconInfos());
    // Taken from the result as it came, not from the boosted or displayed layout.
    m_postSpin.resultLayout.getWinIconLines(m_postSpin.winIconLines, spin->getWinInfoList());
    IconLayout::getWinLines(m_postSpin.winLines, spin->getWinInfoList());
}

void BettingProxy::onSpinResultReturn(IEvent& /*event*/) {
    collectPostSpinInfo();
    // Marks the result as belonging to the latest request, which getFreeCountForDisplay() checks.
    m_resultSpinId = m_requestedSpinId;
    // Any code but 0 is a refusal: auto spin ends, free spins are put off, and the roll is
    // aborted. With 0 the roll begins and the reels are told to stop. If nothing is rolling any
    // more, only the collected data remains.
    if (getSpinResultCode() != 0) {
        stopSpinningByItself();
        onSpinRefused();
    } else if (m_rolling) {
        m_rolling->begin();
        stopReels();
    }
}

void BettingProxy::onSpinRefused() {
    if (m_rolling) m_rolling->reqestAbortSpin();
}

// A game, a box or a summary that has been won is seen first. A refused request changes nothing: the player may ask
// again.
void BettingProxy::requestExitGame() {
    const SEQUENCE sequence = getSequence();
    // Relies on the order of the enum: whatever stands between these two also blocks leaving.
    if (sequence >= SEQUENCE_BONUS_GAME && sequence <= SEQUENCE_NOTIFICATION) return;
    if (requestLeave()) m_exitRequested = true;
}

void BettingProxy::onLeaveFailed(IEvent& /*event*/) {
    // Clears the flag and reads it in one step, so a refusal is passed on once, and only if this
    // loop had asked to leave.
    if (std::exchange(m_exitRequested, false)) onExitRefused();
}

void BettingProxy::onSpinBarRequestSpin(PanelSpinBarEvent& /*event*/) {
    // The button may be clicked between two updates of its state, so the conditions are checked
    // again here.
    if (!isIdle() || !isPreparedToSpin()) return;
    PanelAutoSpinSetting::getInstance()->closePanel();
    requestOwnSpin();
}

void BettingProxy::onSpinBarRequestStop(PanelSpinBarEvent& /*event*/) {
    // A click on stop also ends auto spin, or the next spin would follow at once.
    m_autoSpin = false;
    requestStop();
}

void BettingProxy::onBtnAutoSpinClicked(IEvent& /*event*/) {
    // A waiting auto spin doesn't block the menu, so the player can still reach it between two
    // spins. Any other sequence does.
    if (m_rolling || isShowRunning() || (m_nextSequence && getSequence() != SEQUENCE_AUTO_SPIN)) return;
    SoundMgr::getInstance()->playSfx(SoundConfig::SFX_BTN_AUTO_SPIN);
    PanelAutoSpinSetting::getInstance()->togglePanel();
}

void BettingProxy::onAutoSpinMenuSelected(IEvent& /*event*/) {
    if (!areControlsFree() || isLeaving()) return;
    SoundMgr::getInstance()->playSfx(SoundConfig::SFX_MENU_AUTO_SPIN);
    PanelAutoSpinSetting::getInstance()->togglePanel();
    // Set before the request, because requestOwnSpin() passes it on.
    m_autoSpin = true;
    requestOwnSpin();
}

// Lines and bets.

int BettingProxy::getNumBetIndex() { return HandlerTheme::getInstance()->getNumBetIndex(); }
int64_t BettingProxy::getBetCoins(int index) { return HandlerTheme::getInstance()->getBetCoins(index); }
bool BettingProxy::isFixedMaxBet() { return HandlerTheme::getInstance()->isFixedMaxBet(); }

void BettingProxy::calculateBetInfo(PanelSpinBar::BET_INFO_tag& info) {
    // An index past the end starts again at 0: with 5 steps, a click after step 4 leads to step 0.
    // A negative index becomes 0 too.
    if (info.betIndex < 0 || info.betIndex >= getNumBetIndex()) info.betIndex = 0;
    info.bet = getBetCoins(info.betIndex);
    // The bet is for one line: 100 on 20 lines costs 2000.
    info.totalBet = info.bet * info.lines;
}

// Puts lines and step on the spin bar, with what they cost.
void BettingProxy::setBetInfo(PanelSpinBar::BET_INFO_tag info) {
    calculateBetInfo(info);
    PanelSpinBar::getInstance()->setBetInfo(info);
}

TimeLine* BettingProxy::createLineATL(int first, int count, bool show, bool remove) {
    WinLineATL::INFO_tag info;
    for (int line = first; line < first + count; ++line) info.lines.push_back(line);
    info.maxLines = m_maxLines;
    info.show = show;
    info.outlineLayer = m_room.outlineLayer;
    info.removeAtEnd = remove;
    return WinLineATL::createATL(info, "WinLinATL");
}

// Takes a number of lines, not an index, and shows exactly those lines. It does nothing in a room
// with a fixed bet.
void BettingProxy::selectLine(int lines) {
    if (isFixedMaxBet()) return;
    removeResult();
    auto bet = PanelSpinBar::getInstance()->getBetInfo();
    const int former = bet.lines;
    // One more than the maximum starts again at 1, which lets the line button go round.
    bet.lines = lines > m_maxLines ? 1 : lines;
    // All lines are hidden first, then the chosen ones shown, so that none of a former larger
    // choice remains.
    addSubTimeLine(createLineATL(0, m_maxLines, false, false));
    addSubTimeLine(createLineATL(0, bet.lines, true, false));
    setBetInfo(bet);
    for (auto* panel : {m_room.leftLines, m_room.rightLines}) {
        // From 5 to 6 lines the buttons 4 and 5 move. When the number falls, say from 20 to 1, the
        // loop doesn't run.
        for (int line = former - 1; panel && line < bet.lines; ++line) panel->animateButton(line);
    }
}

void BettingProxy::selectBet(int index) {
    auto bet = PanelSpinBar::getInstance()->getBetInfo();
    // The number of lines stays as it is; only the step changes, and setBetInfo() works out the
    // costs.
    bet.betIndex = index;
    setBetInfo(bet);
}

// Both set lines and step together and don't ask whether the bet is fixed, so they also work where
// selectLine() would do nothing.
void BettingProxy::betTheMost() { setBetInfo({.lines = m_maxLines, .betIndex = getNumBetIndex() - 1}); }
void BettingProxy::betTheDefault() { setBetInfo({.lines = getDefaultLines(), .betIndex = getDefaultBetIndex()}); }

void BettingProxy::selectMaxBet() {
    selectLine(m_maxLines);
    selectBet(getNumBetIndex() - 1);
}

void BettingProxy::onSpinBarBtnLineClick(PanelSpinBarEvent& /*event*/) {
    // selectLine() takes care of going past the maximum.
    selectLine(PanelSpinBar::getInstance()->getBetInfo().lines + 1);
}

void BettingProxy::onSpinBarBtnBetClick(PanelSpinBarEvent& /*event*/) {
    // Going past the last step is caught in calculateBetInfo().
    if (!isFixedMaxBet()) selectBet(PanelSpinBar::getInstance()->getBetInfo().betIndex + 1);
}

// While the result is presented, only during its big win.
void BettingProxy::onLineSelected(PanelLinesEvent& event) {
    if (!isIdle() || (m_rollResult && !m_rollResult->isBigWinRunning())) return;
    // The event carries an index from 0, while selectLine() wants a number: index 4 selects 5
    // lines.
    selectLine(event.getLineIndex() + 1);
}

// The steps are others now. Nobody stakes more than he has chosen, as long as a step allows it.
void BettingProxy::onLevelUpdateBetInfo(IEvent& /*event*/) {
    if (isFixedMaxBet()) return betTheMost();
    const int64_t bet = PanelSpinBar::getInstance()->getBetInfo().bet;
    // Goes down from the highest step to the first that costs no more than the current bet. With
    // steps of 100, 200, 500 and a bet of 300 it stops at 200. If all steps cost more, it ends at
    // the lowest.
    int index = getNumBetIndex() - 1;
    while (index > 0 && getBetCoins(index) > bet) --index;
    selectBet(index);
}

// Two steps in a row: choose the highest bet, then spin after a short delay. The sequence occupies
// m_nextSequence like one that follows a spin.
void BettingProxy::onSpinBarRequestMaxSpin(PanelSpinBarEvent& /*event*/) {
    if (!isIdle() || !isPreparedToSpin()) return;
    auto* sequence = new TimeLine(getName() + ":MaxBetATL");
    sequence->addSubTimeLine(
        new ProxyTimeLine(getName() + ":SelectBetAndLines", this, &BettingProxy::onSelectBetAndLines));
    sequence->addSubTimeLine(
        new ProxyTimeLine(getName() + ":MaxBetRequestSpin", this, &BettingProxy::onMaxBetRequestSpin), nullptr,
        MAX_BET_SPIN_DELAY);
    addPart(m_nextSequence, sequence, &BettingProxy::onNextRollingATLSkipOrEnd);
}

void BettingProxy::onSelectBetAndLines(TimeLineEvent& /*event*/) {
    // With free spins left the bet isn't touched.
    if (getFreeCount() <= 0) selectMaxBet();
}

// What may follow a spin.

BettingProxy::SEQUENCE BettingProxy::getSequence() const {
    if (!m_nextSequence) return SEQUENCE_NONE;
    // Compares the running sequence with each known kind by its nid. What matches none of them is
    // SEQUENCE_OTHER, so a new kind has to stand between the two limits of the enum.
    for (int number = SEQUENCE_FREE_SPIN; number < SEQUENCE_OTHER; ++number) {
        if (getNidOf(SEQUENCE(number)) == m_nextSequence->getNid()) return SEQUENCE(number);
    }
    return SEQUENCE_OTHER;
}

TimeLine* BettingProxy::createNextFreeSpinATL() {
    return tag(new ProxyTimeLine(getName() + ":NextFreeSpinATL", this, &BettingProxy::onNextFreeSpinATLStart),
               SEQUENCE_FREE_SPIN);
}

void BettingProxy::onNextFreeSpinATLStart(TimeLineEvent& /*event*/) {
    // Checked again at the start, because the player may have asked to leave since the sequence
    // was created.
    if (isFreeSpinDue() && !isLeaving()) requestFreeSpin();
}

// With the default bet.
void BettingProxy::requestFreeSpin() {
    betTheDefault();
    requestSpin(HandlerFreeSpinControl::getInstance()->isFreeSpining(), false, isQuickSpin());
}

void BettingProxy::onNextRollingATLSkipOrEnd(TimeLineEvent& event) {
    // Read before the base class handles the end, as the answer depends on m_nextSequence.
    const SEQUENCE sequence = getSequence();
    // However it ended, the server doesn't count it as played.
    if (sequence == SEQUENCE_BONUS_GAME && getBonusGameCount() >= m_bonusGamesBefore) {
        // With 2 games before and still 2 now, the game is put off, and isBonusGameDue() no longer
        // offers it. With 1 left it has been counted, and the next one may follow.
        PutOff::getInstance()->add(PutOff::BONUS_GAME);
    }
    // The bet of free spins may have become lower than what a room with a fixed one asks for.
    if (sequence == SEQUENCE_NOTIFICATION && isFixedMaxBet() && getFreeCount() <= 0) betTheMost();
    SlotsProxy::onNextRollingATLSkipOrEnd(event);
}

TimeLine* BettingProxy::createNextAutoSpinATL() {
    // Ends auto spin for good, not only for this turn; the player has to choose it again.
    if (PutOff::getInstance()->isRefusedAgain()) m_autoSpin = false;
    // Null means that no auto spin follows.
    if (!m_autoSpin) return nullptr;
    return tag(new ProxyTimeLine(getName() + ":NextAutoSpinATL", this, &BettingProxy::onNextAutoSpinATLStart),
               SEQUENCE_AUTO_SPIN);
}

void BettingProxy::onNextAutoSpinATLStart(TimeLineEvent& /*event*/) {
    // A click on stop may have cleared the flag while this sequence was waiting.
    if (m_autoSpin && isPreparedToSpin()) requestOwnSpin();
}

/*
 * Plays a series of bonus spins as a loop and presents what each has won. createNextRollingATL
 * decides from a few flags whether the rules, another spin or the award comes next. A spin leaves
 * through sendSpinRequestToServer, and onSpinResultReturn copies the answer from HandlerMiniGame
 * into m_postSpin. The collect methods turn that into the info from which BonusRollResultATL
 * builds its parts. A refusal and a lack of spins both lead to the award, and once that has been
 * shown the loop ends.
 */
#include "modules/in_game/minigame/BonusSpinsATL.h"

#include "modules/in_game/HandlerTheme.h"
#include "modules/in_game/minigame/MiniGameSpinBar.h"
#include "modules/jackpot/HandlerJackpot.h"
#include "modules/lobby/themes/HandlerLobby.h"
#include "modules/mini_game/HandlerMiniGame.h"
#include "modules/role/HandlerRole.h"
#include "modules/scene/roomCovered.h"
#include "ui/ifPresent.h"
#include "utils/Saturated.h"

// --- A result

void BonusRollResultATL::createSubTimeLines() {
    constexpr float END_DELAY = 0.7f;
    // May be null when there is no big win, which the steps below test for. The pointer is also
    // kept in m_bigWin for onPostUpdate.
    BigWinATL* bigWin = BigWinATL::createATL(m_info.bigWin, "BigWinATL");
    m_bigWin = bigWin;

    // The coins, lines, counters and big win are all attached to this part, so they wait until the
    // reels show their final icons.
    TimeLine* reelsAreDone = addPart(createReelChangesATL(), nullptr);
    addPart(AddCoinsATL::createATL(m_info.addCoins, "AddCoinsATL"), reelsAreDone);
    addPart(WinLineATL::createATL(m_info.winLine, "WinLinATL"), reelsAreDone);
    addPart(createTotalWinATL(bigWin), reelsAreDone);
    TimeLine* counter = addPart(createScrollWinNumATL(bigWin, nullptr), reelsAreDone);
    // The outline is left out beside a big win, and without any win.
    if (!bigWin && m_info.hasWinCoins) addPart(OutlineATL::createATL(m_info.outline, "OutlineATL"), reelsAreDone);
    addPart(bigWin, reelsAreDone);
    // The end hangs on the big win if there is one, otherwise on the counter of the win, with
    // END_DELAY on top.
    addSubTimeLine(createStepATL("ShowResultEndATL", this, [this] { showHeldWin(); }), bigWin ? bigWin : counter,
                   END_DELAY);
    registerSkipOrEndEvents();
}

// A screen that lies over the room hides the layer where the words of a big win play. Over the shop they stay hidden.
bool BonusRollResultATL::onPostUpdate(float /*dt*/) {
    if (m_bigWin && m_bigWin->isRunning()) showIfPresent(m_info.bigWin.textLayer, !isPlayerShopping());
    return true;
}

TimeLine* BonusRollResultATL::createTotalWinATL(const BigWinATL* bigWin) const {
    // Null means no counter for the total; addPart is handed it just like a missing big win.
    if (!m_info.hasWinCoins) return nullptr;
    // Counts on from what the earlier spins won: with 500 before and 200 now, it gets 200 coins on
    // a base of 500. It takes as long as the big win's own count, or 2 without one.
    return ScrollWinNumATL::createATL({.winLabel = MiniGameSpinBar::getInstance()->getLbTotalWin(),
                                       .coins = m_info.scrollWinNum.coins,
                                       .base = m_wonBefore,
                                       .duration = bigWin ? bigWin->getNumIncDuration() : 2},
                                      "ScrollWinNumATL");
}

// --- The loop

BonusSpinsATL::BonusSpinsATL(const PLACE_tag& place, GAME_tag game, const INFO_tag& info, const std::string& name)
    : SpecialLoop(place, name), m_game(std::move(game)), m_info(info) {}

bool BonusSpinsATL::onInternalUpdate(float /*dt*/) {
    // Whatever still runs is dropped before false ends the loop.
    if (m_isAwardShown) removeAllSubTimeLines();
    return !m_isAwardShown;
}

bool BonusSpinsATL::onPostUpdate(float dt) {
    SpecialLoop::onPostUpdate(dt);
    // Derived from m_rolling at each update, so the stop button follows the reels without being
    // switched elsewhere.
    MiniGameSpinBar::getInstance()->setStopEnable(static_cast<bool>(m_rolling));
    return true;
}

void BonusSpinsATL::collectThemeInfo() {
    m_themeId = m_info.themeId;
    // Looked up by m_themeId, which must be set first.
    m_resId = HandlerLobby::getInstance()->getThemeResId(m_themeId);
    m_maxLines = m_info.maxLines;
}

void BonusSpinsATL::initInGameUi() { showIfPresent(m_room.freeSpinPanel, false); }

void BonusSpinsATL::initSpinBar() {
    MiniGameSpinBar::getInstance()->beginGame(getSpinsLeft(), m_info.lines, m_info.bet, m_info.totalBet);
}

void BonusSpinsATL::registerEvents() {
    HandlerMiniGame::getInstance()->registerEvent(HandlerMiniGameEvent::MINIGAME_SPIN_RETURN, this,
                                                  &BonusSpinsATL::onSpinResultReturn);
    MiniGameSpinBar::getInstance()->registerEvent(MiniGameSpinBarEvent::STOP_BTN_CLICKED, this,
                                                  &BonusSpinsATL::onStopClicked);
}

void BonusSpinsATL::unregisterEvents() {
    HandlerMiniGame::getInstance()->unregisterEvent(this);
    MiniGameSpinBar::getInstance()->unregisterEvent(this);
}

TimeLine* BonusSpinsATL::createEnterRoomATL(const std::string& /*name*/) {
    std::string name = getName();
    // Puts the word before the last "ATL", so "FooATL" becomes "FooEnterRoomATL". The loop's name
    // must contain "ATL": otherwise rfind returns npos and insert throws.
    return SpecialLoop::createEnterRoomATL(name.insert(name.rfind("ATL"), "EnterRoom"));
}

void BonusSpinsATL::requestExitGame() {
    // Once the next spin is queued, recognised by its nid, a wish to leave is ignored.
    if (m_nextSequence && m_nextSequence->getNid() == m_game.nextSpinNid) return;
    // With |= the request is made each time, but a later refusal can't take back a leave already
    // granted.
    m_exitRequested |= HandlerTheme::getInstance()->requestLeaveTheme(m_themeId, HandlerTheme::LEAVE_TO_LOBBY);
}

// --- What follows

TimeLine* BonusSpinsATL::createNextRollingATL(float& /*delay*/) {
    if (m_exitRequested || m_isAwardShown) return nullptr;
    // onHowToPlayShown sets the flag when the box ends, so the next call moves on to the spins.
    if (!m_isHowToPlayShown) {
        return watch(ShowHowToPlayBonusGameATL::createATL(m_game.howToPlay, "ShowHowToPlayBonusGameATL"),
                     &BonusSpinsATL::onHowToPlayShown);
    }
    // A refusal counts like having no spins left: the player still gets the award for what was won
    // so far.
    if (m_isRefused || getSpinsLeft() <= 0) {
        const int64_t won = HandlerMiniGame::getInstance()->getTotalWinCoins();
        return watch(NewMiniGameShowAwardATL::createATL({won}, "NewMiniGameShowAwardATL"),
                     &BonusSpinsATL::onAwardShown);
    }
    auto* spin =
        new ProxyTimeLine(getName() + ":NextMiniGameSpinATL", this, &BonusSpinsATL::onNextMiniGameSpinATLStart);
    // Marks the step for requestExitGame.
    spin->setNid(m_game.nextSpinNid);
    return spin;
}

TimeLine* BonusSpinsATL::watch(TimeLine* box, void (BonusSpinsATL::*onShown)()) {
    box->registerEvent(TimeLineEvent::TIME_LINE_END, this, onShown);
    return box;
}

void BonusSpinsATL::onNextMiniGameSpinATLStart(TimeLineEvent& /*event*/) {
    // Tested again because the step starts later than it was created.
    if (getSpinsLeft() > 0 && !m_exitRequested) requestSpin(false, false, false);
}

// --- A spin

bool BonusSpinsATL::requestSpin(bool freeSpin, bool autoSpin, bool quickSpin) {
    // If the base class turns the request down, the spin bar must stay as it is.
    if (!SpecialLoop::requestSpin(freeSpin, autoSpin, quickSpin)) return false;
    MiniGameSpinBar::getInstance()->wishLuck();
    addSubTimeLine(MiniGameSpinBar::getInstance()->createSpinNumATL(std::max(getSpinsLeft(), 0) - 1));
    return true;
}

int BonusSpinsATL::sendSpinRequestToServer() {
    // Being busy is no refusal: 0 is returned but m_isRefused keeps its value, so the game isn't
    // ended by it.
    if (HandlerGame::getInstance()->getState() != HandlerGame::IDLE) return 0;
    // Has to precede sendSpin, so that the snapshot shows the state before the spin.
    collectPreSpinInfo();
    m_isRefused = !sendSpin();
    return m_isRefused ? 0 : HandlerMiniGame::getInstance()->getSpinOperateId();
}

void BonusSpinsATL::onPreSpin() {
    WinLineATL::INFO_tag lines{
        .lines = {}, .maxLines = m_maxLines, .outlineLayer = m_room.outlineLayer, .removeAtEnd = true};
    // Shows every line the theme has, not just the chosen ones: for m_maxLines of 3 it lists 0, 1
    // and 2.
    for (int line = 0; line < m_maxLines; ++line) lines.lines.push_back(line);
    addSubTimeLine(WinLineATL::createATL(lines, "WinLinATL"));
    stopEnterThemeSfx();
}

void BonusSpinsATL::collectPreSpinInfo() {
    m_preSpin = {.bonusGameCount = HandlerTheme::getInstance()->getBonusGameCount(),
                 .freeCount = HandlerTheme::getInstance()->getFreeCount(),
                 .coins = HandlerRole::getInstance()->getCoins(),
                 .bet = m_info.bet,
                 .totalBet = m_info.totalBet,
                 .lines = m_info.lines};
}

void BonusSpinsATL::collectPostSpinInfo() {
    const auto* spin = HandlerMiniGame::getInstance();
    // Clears the last spin's result, as not every field is filled below.
    m_postSpin = {};
    m_postSpin.coins = HandlerRole::getInstance()->getCoins();
    m_postSpin.winCoins = saturatedSum(spin->getAddCoins(), spin->getJackpotCoins());
    m_postSpin.jackpotCoins =
        HandlerJackpot::getInstance()->isOpenJackpotNewRule() ? m_postSpin.winCoins : spin->getAddCoins();
    m_postSpin.bigWinCoins = spin->getBigWinCoins();
    m_postSpin.jackpotWin = spin->isJackpotWin();
    m_postSpin.resultLayout.setIcons(spin->getIconInfoList());
    // Nothing transforms the icons in these spins, so all three layouts are equal. The copy must
    // follow setIcons.
    m_postSpin.displayLayout = m_postSpin.boostedLayout = m_postSpin.resultLayout;
    m_postSpin.resultLayout.getWinIconLines(m_postSpin.winIconLines, spin->getWinInfoList());
    IconLayout::getWinLines(m_postSpin.winLines, spin->getWinInfoList());
}

int64_t BonusSpinsATL::getWonBefore() const {
    // The handler's total already includes this spin, so its win is taken off: 700 in total with
    // 200 now gives 500. The result never drops below 0. m_postSpin must already hold this spin.
    return std::max<int64_t>(
        saturatedDifference(HandlerMiniGame::getInstance()->getTotalWinCoins(), m_postSpin.winCoins), 0);
}

// An answer without icons is a refusal, and ends the game: asking again would never end.
void BonusSpinsATL::onSpinResultReturn() {
    // Ignores an answer when no reels are rolling, and a second answer to the same spin.
    if (!m_rolling || m_resultSpinId == m_requestedSpinId) return;
    collectPostSpinInfo();
    m_resultSpinId = m_requestedSpinId;
    m_isRefused = HandlerMiniGame::getInstance()->getIconInfoList().empty();
    // Takes the reels away without a result; createNextRollingATL then finds m_isRefused and
    // brings the award.
    if (m_isRefused) return removePart(m_rolling);
    m_rolling->begin();
    getRolling()->setResultIcon({.icons = HandlerNewRolling::getInstance()->getResultIcons()});
}

// Fills only what BonusRollResultATL uses; the fields for boosts and flying coins stay as passed
// in.
void BonusSpinsATL::collectRollResultATLInfo(RollResultATL::INFO_tag& info) {
    collectBigWinATLInfo(info.bigWin);
    collectWinLineATLInfo(info.winLine);
    collectAddCoinsATLInfo(info.addCoins);
    collectOutLineATLInfo(info.outline);
    collectScrollWinTipATLInfo(info.scrollWinNum);
    info.hasWinCoins = m_postSpin.winCoins > 0;
}

void BonusSpinsATL::collectAddCoinsATLInfo(AddCoinsATL::INFO_tag& info) {
    info.winLabel = MiniGameSpinBar::getInstance()->getLbWin();
    info.winTitle = MiniGameSpinBar::getInstance()->getLabWinTitle();
    info.coins = m_postSpin.winCoins;
}

void BonusSpinsATL::collectScrollWinTipATLInfo(RollResultATL::SCROLL_WIN_NUM_INFO_tag& info) {
    info.winTipLabel = m_room.winTipLabel;
    info.winTipPanel = m_room.winTipPanel;
    info.winLabel = MiniGameSpinBar::getInstance()->getLbWin();
    info.winTitle = MiniGameSpinBar::getInstance()->getLabWinTitle();
    info.coins = m_postSpin.winCoins;
}

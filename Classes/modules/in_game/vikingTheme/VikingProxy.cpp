/*
 * Runs a player's stay in the Viking room, from loading through spins, free spins, bonus games and
 * gambles to leaving. Each activity is a timeline kept in its own slot, and an empty slot means
 * that nothing of that kind is going on. Clicks and server answers mostly change flags and slots,
 * and onPostUpdate looks at these each frame to present a new result or start what is due. Three
 * spin ids, for the requested, answered and handled spin, tell whether a result still has to be
 * shown.
 */
#include "modules/in_game/vikingTheme/VikingProxy.h"

#include <algorithm>
#include <utility>

#include "modules/double_special_a/DsaATL.h"
#include "modules/double_special_a/HandlerDoubleSpecialA.h"
#include "modules/in_game/PutOff.h"
#include "modules/in_game/timeline/HeldCoins.h"
#include "modules/in_game/vikingTheme/bonus/VikingBonusGameATL.h"
#include "modules/in_game/vikingTheme/freeSpins/PanelVikingFreeSpinAward.h"
#include "modules/in_game/vikingTheme/freeSpins/PanelVikingFreeSpinChoice.h"
#include "modules/in_game/vikingTheme/freeSpins/VikingFreeSpinATL.h"
#include "modules/in_game/vikingTheme/reels/VikingParticleMgr.h"
#include "modules/in_game/vikingTheme/ui/PanelVikingGameRoom.h"
#include "modules/in_game/vikingTheme/ui/PanelVikingJackpot.h"
#include "modules/in_game/vikingTheme/ui/PanelVikingSpinBar.h"
#include "modules/in_game/vikingTheme/ui/VikingTreasureChests.h"
#include "modules/loading/LoadingMgr.h"
#include "modules/msg_box/NotificationMgr.h"
#include "modules/sound/SoundMgr.h"
#include "modules/top_bar/PanelTopPalette.h"
#include "platform/LogUtil.h"
#include "ui/ifPresent.h"
#include "ui/UiSystem.h"
#include "utils/Localization.h"

// Null passes through untouched, so the result of a creator can be wrapped without a check. The id
// lets other methods tell by getNextNid what is waiting or running.
static TimeLine* withNid(TimeLine* sequence, VikingProxy::NID nid) {
    if (sequence) sequence->setNid(nid);
    return sequence;
}

VikingProxy::VikingProxy(const std::string& name)
    : GameProxy(name), m_room(PanelVikingGameRoom::getInstance()), m_spinBar(m_room->getVikingSpinBar()) {}

// --- The stay

void VikingProxy::onBegin() {
    // The theme id comes first because the icons are set up with it, and a bet is chosen before
    // the spin bar's clicks are listened to.
    m_themeId = HandlerViking::getInstance()->getThemeId();
    initGameRes();
    initIcons();
    registerEvents();
    add(m_loading, createLoadingATL());
    // Entering waits for loading to finish. Until this slot is empty, onPostUpdate presents
    // nothing and starts nothing.
    add(m_enterRoom, createEnterRoomATL(), m_loading.get());
}

void VikingProxy::initGameRes() {
    VikingParticleMgr::getInstance()->preCreate();
    wishLuck();
    selectBet(HandlerViking::getInstance()->getDefaultBetIndex());
    updateGameRoomUI();
}

void VikingProxy::initIcons() {
    const auto* handler = HandlerViking::getInstance();
    m_reel->initIcons(m_themeId, handler->getRollerIconTemplates(), handler->getReplaceIcons());
    m_hasIcons = true;
}

void VikingProxy::registerEvents() {
    m_spinBar->registerEvent(VikingSpinBarEvent::VIKING_BET_BTN_CLICKED, this, &VikingProxy::onBetClicked);
    m_spinBar->registerEvent(VikingSpinBarEvent::VIKING_MAXBET_BET_CLICKED, this, &VikingProxy::onMaxBetClicked);
    m_spinBar->registerEvent(VikingSpinBarEvent::VIKING_AUTOSPIN_BTN_CLICKED, this, &VikingProxy::onAutoSpinClicked);
    m_spinBar->registerEvent(VikingSpinBarEvent::VIKING_GAMBLE_BTN_CLICKED, this, &VikingProxy::onGambleClicked);
    m_spinBar->registerEvent(VikingSpinBarEvent::VIKING_SPIN_BTN_CLICKED, this, &VikingProxy::onSpinClicked);
    m_spinBar->registerEvent(VikingSpinBarEvent::VIKING_STOP_BTN_CLICKED, this, &VikingProxy::onStopClicked);
    auto* handler = HandlerViking::getInstance();
    handler->registerEvent(HandlerVikingEvent::SPIN_RESULT, this, &VikingProxy::onSpinResult);
    handler->registerEvent(HandlerVikingEvent::SELECT_FREESPIN_SCHEME_SUCC, this, &VikingProxy::onSchemeAccepted);
    handler->registerEvent(HandlerVikingEvent::SELECT_FREESPIN_SCHEME_FAIL, this, &VikingProxy::onSchemeRefused);
    handler->registerEvent(HandlerVikingEvent::LEAVE_VIKING_GAME_FAIL, this, &VikingProxy::onExitRefused);
}

TimeLine* VikingProxy::createLoadingATL() {
    auto* loading = new TimeLine("VikingProxy:LoadingATL");
    // The big win effect is created while the loading screen still covers the room, and only if
    // there is none yet.
    auto* bigWin = addAfter(loading, nullptr, createStep("VikingProxy:LoadingBigWinATL", [this] {
                                if (!m_bigWin) m_bigWin = BigWinParticle::create();
                                LoadingMgr::getInstance()->setLoadingPercent(0.1f, "");
                            }));
    auto* end = addAfter(loading, bigWin, new Watched<ProxyTimeLine>("VikingProxy:EndLoadingATL"));
    end->setTimeLimit(true, 0.1f);
    // Starts after the step above, so the percentage goes from 0.1 to 1 before the loading screen
    // is told to end.
    end->whenStarted = [] {
        LoadingMgr::getInstance()->setLoadingPercent(1, locateGetTranslation("entering the theme..."));
        LoadingMgr::getInstance()->endLoading(SceneMgr::SCENE_VIKING, SceneLoading::LOADING_PANEL_THEME);
    };
    return loading;
}

TimeLine* VikingProxy::createEnterRoomATL() {
    auto* enter = new Watched<ProxyTimeLine>("VikingProxy:EnterRoomATL", this);
    // The timeline lasts as long as this function returns true, so the entry sound plays when the
    // scene has really changed and not when loading ends.
    enter->setOnInternalUpdateFun(&VikingProxy::isRoomStillHidden);
    enter->whenStopped = [this] { m_enterSfx = SoundMgr::getInstance()->playSfx(SoundConfig::SFX_ENTER_GAME); };
    return enter;
}

bool VikingProxy::isRoomStillHidden(float /*dt*/) {
    return SceneMgr::getInstance()->getCurrSceneId() != SceneMgr::SCENE_VIKING;
}

void VikingProxy::onEnterScreen() {
    // onBegin has already set up the icons for the first visit. They are needed again only after
    // onExitScreen has reset the reels.
    if (!m_hasIcons) initIcons();
    resume();
}

void VikingProxy::onExitScreen() {
    m_reel->resetRoller();
    m_hasIcons = false;
    pause();
}

// A game, a box or a summary that has been won is seen first.
void VikingProxy::requestExitGame() {
    if (getNextNid() == NID_BONUS_GAME || getNextNid() == NID_NOTIFICATION) return;
    HandlerViking::getInstance()->requestLeaveTheme(m_themeId, HandlerViking::LEAVE_TO_LOBBY);
}

void VikingProxy::onPreEnd() {
    // Both senders hold callbacks to this object, so they must let go of it before the stay ends.
    m_spinBar->unregisterEvent(this);
    HandlerViking::getInstance()->unregisterEvent(this);
}

void VikingProxy::onEnd() {
    // A negative value means that there is no sound to stop.
    if (m_enterSfx >= 0) SoundMgr::getInstance()->stopSfx(m_enterSfx);
    VikingParticleMgr::getInstance()->clear();
    m_bigWin = nullptr;
}

void VikingProxy::restoreRoom() {
    m_reel->resetRoller();
    PanelVikingFreeSpinChoice::getInstance()->close();
    m_room->resetTreasureChest();
}

bool VikingProxy::onInternalUpdate(float /*dt*/) {
    // Removing the music part also drops its delayed step, which would otherwise bring the default
    // music back in the middle of a win, a bonus game or a gamble.
    const bool hasOwnMusic = (m_rollResult && m_rollResult->isWinShown()) || getNextNid() == NID_BONUS_GAME ||
                             getNextNid() == NID_CARD_GAMBLE;
    if (hasOwnMusic) removePart(m_music);
    return true;
}

// Each frame: a result that has arrived is presented, and a room where nothing happens goes on with what is due.
bool VikingProxy::onPostUpdate(float /*dt*/) {
    if (m_enterRoom) return true;
    // With spin 7 answered and 6 handled, the result is presented once and 7 becomes the handled
    // id. After spin 8 is requested, the answered id is still 7, so nothing is presented until its
    // answer comes.
    if (m_resultSpinId == m_requestedSpinId && m_resultSpinId != m_handledSpinId) {
        presentResult();
    } else if (isIdle() && !m_rollResult) {
        addNext(m_nextSequence, createNextRollingATL(), &VikingProxy::onPartSkipOrEnd, nullptr);
    }
    updateFreeSpinInfo();
    updateGameRoomUI();
    return true;
}

void VikingProxy::onPartSkipOrEnd(TimeLineEvent& event) {
    // One handler serves all these slots. The rest of the class reads an empty slot as finished,
    // so a part that ended without emptying its slot would hold up whatever waits for it.
    emptySlot(m_loading, event);
    emptySlot(m_enterRoom, event);
    emptySlot(m_rolling, event);
    emptySlot(m_rollResult, event);
    emptySlot(m_nextSequence, event);
    emptySlot(m_postWin, event);
    emptySlot(m_music, event);
}

// --- A spin

bool VikingProxy::isPreparedToSpin() const {
    const auto* handler = HandlerViking::getInstance();
    return handler->getSpinState() == HandlerViking::SPIN_READY && !handler->isLeaving();
}

// He has won them, and they may have to be chosen first.
bool VikingProxy::areFreeSpinsWaiting() {
    const auto* handler = HandlerViking::getInstance();
    return handler->getFreeSpinInfo().left > 0 || (handler->isSchemeToChoose() && !handler->getSchemes().empty());
}

bool VikingProxy::requestSpin(bool freeSpin, bool autoSpin, bool quickSpin) {
    wishLuck();
    if (!isPreparedToSpin()) return false;
    if (!freeSpin) PutOff::getInstance()->onPlayersSpin();
    if (!freeSpin && areFreeSpinsWaiting()) return false;  // they come now, by themselves
    auto* handler = HandlerViking::getInstance();
    // The bet is kept for the whole spin, because the presentation of the result needs it later,
    // when the spin bar may show another one.
    m_bet = m_spinBar->getBetInfo().bet;
    // A free spin may go out with a bet of 0, a paid one may not.
    if ((!freeSpin && m_bet <= 0) || !handler->requestSpin(m_themeId, m_bet)) {
        // Without this, automatic or free spins would be requested again as soon as the room is
        // idle.
        stopSpinningByItself();
        return false;
    }
    // The old result is cleared away only now that the request has gone out. A spin that was
    // turned down above leaves it on the screen.
    removePart(m_rollResult);
    removePart(m_postWin);
    wishLuck();  // a result that is cut short leaves its win there
    // From here the requested id differs from the answered one, which marks the spin as open until
    // onSpinResult makes them equal.
    m_requestedSpinId = handler->getSpinOperateId();
    m_spinBar->enableStopBtn();
    add(m_rolling, m_reel->createRollingATL({m_themeId, freeSpin, autoSpin, quickSpin, handler->getReplaceIcons()}));
    return true;
}

void VikingProxy::stopSpinningByItself() {
    m_autoSpin = false;
    PutOff::getInstance()->add(PutOff::FREE_SPINS);
}

void VikingProxy::onSpinResult(HandlerVikingEvent& event) {
    const auto* handler = HandlerViking::getInstance();
    m_resultSpinId = m_requestedSpinId;
    if (event.spinResult != 0) {
        // Marking the spin as handled keeps onPostUpdate from presenting m_result, which still
        // belongs to an earlier spin.
        m_handledSpinId = m_resultSpinId;  // there is nothing to present
        removePart(m_rolling);
        m_reel->settle();
        return stopSpinningByItself();
    }
    m_result = handler->getSpinInfo();
    m_freeSpin = handler->getFreeSpinInfo();
    m_isBigWin = handler->isBigWin();
    // The reels may have been taken away before the answer came, and then there is nothing to hand
    // the icons to.
    if (!m_rolling) return showHeldCoins();
    // The reels are already turning. This tells them which icons to stop at and which effects to
    // play on the way.
    m_rolling->setResultIcon({.values = m_result.values,
                              .icons = m_result.icons,
                              .isNearWin = isNearWin(),
                              .particleLayer = m_room->getPanelParticle(),
                              .nearWinNode = m_room->getNearWinEffectNode(),
                              .chests = m_room->getTreasureChests(),
                              .betIndex = m_spinBar->getBetInfo().betIndex,
                              .areFreeSpinsWon = m_result.areFreeSpinsWon});
}

// Free spins hang on the last column.
bool VikingProxy::isNearWin() const {
    // The last column is left out of the check. A BN icon in each of columns 0 to 3 makes a near
    // win whatever column 4 shows, and one of them without it is enough to make it false.
    return std::ranges::all_of(m_result.icons, [](const auto& column) {
        return column.first >= VikingGameDefine::COLUMNS - 1 ||
               std::ranges::count(column.second, VikingGameDefine::ICON_BN) > 0;
    });
}

void VikingProxy::presentResult() {
    removePart(m_rollResult);
    // The presentation waits for the reels to stop, even though it is created as soon as the
    // answer is in.
    add(m_rollResult, VikingRollResultATL::createATL(collectRollResultATLInfo(), "VikingRollResultATL"),
        m_rolling.get());
    m_handledSpinId = m_resultSpinId;
    // What comes next is decided before the win has been shown, and it is queued behind the
    // presentation. The winning icons go on being shown afterwards only when nothing follows.
    if (auto* next = createNextRollingATL()) {
        addNext(m_nextSequence, next, &VikingProxy::onPartSkipOrEnd, m_rollResult.get());
    } else {
        add(m_postWin, VikingPostWinATL::createPostWinATL(collectWinningIcons(), "VikingPostWinATL"),
            m_rollResult.get());
    }
}

VikingWinSchemeATL::INFO_tag VikingProxy::collectWinningIcons() const {
    return {m_reel, m_room->getReelMask(), m_result.winningIcons};
}

VikingRollResultATL::INFO_tag VikingProxy::collectRollResultATLInfo() const {
    constexpr float BIG_WIN_TIME = 6;
    IWindow* effectLayer = UiSystem::getInstance()->getParticleLayer();
    VikingRollResultATL::INFO_tag info;
    info.bigIcons = {m_room->getReelMask(), !m_result.bigIcons.empty(), m_result.bigIcons, m_reel->getColumns()};
    info.award = collectWinningIcons();
    info.scrollWinNum = {m_spinBar->getLbWinValue(), m_result.win, 0};
    info.bet = m_bet;

    // A single flag from the server's answer switches on both the big win and its coins.
    info.bigWin.isBigWin = info.bigWin.hasCoins = m_isBigWin;
    info.bigWin.bigDuration = info.bigWin.totalDuration = BIG_WIN_TIME;
    info.bigWin.coins = m_result.win;
    info.bigWin.textLayer = effectLayer;
    info.bigWin.bigLayer = m_room->getPanelParticle();
    info.bigWin.scene = SceneMgr::getInstance()->getScene(SceneMgr::SCENE_VIKING);
    info.bigWin.bigWin = m_bigWin;

    // A spin without a win sends no coins to the top bar.
    info.flyCoins.enabled = m_result.win > 0;
    info.flyCoins.from = m_spinBar->getLbWinScreenPos();
    info.flyCoins.to = PanelTopPalette::getInstance()->getPicCoinCenterPos();
    info.flyCoins.layer = effectLayer;
    info.flyCoins.coins = m_result.win;
    info.flyCoins.playSound = info.flyCoins.visible = true;
    return info;
}

// --- What follows: the first that applies

TimeLine* VikingProxy::createNextRollingATL() {
    // The order of these checks is the order of precedence. Calling this has effects of its own,
    // as it can lock further steps, reset the end of a series or remove the fire, so a caller has
    // to queue what it returns.
    auto* handler = HandlerViking::getInstance();
    if (handler->isLeaving() || !m_isNextAllowed) return nullptr;
    const auto* putOff = PutOff::getInstance();
    if (handler->hasPendingMiniGame() && !putOff->has(PutOff::BONUS_GAME)) {
        return withNid(new VikingBonusGameATL(handler->getPendingMiniGame(), m_themeId, m_room), NID_BONUS_GAME);
    }
    if (NotificationMgr::getInstance()->hasInGamePendingNotification()) {
        return withNid(createPopUpATL(), NID_NOTIFICATION);
    }
    // Without a scheme nothing could close the chooser.
    const bool areFreeSpinsPutOff = putOff->has(PutOff::FREE_SPINS);
    if (handler->isSchemeToChoose() && !handler->getSchemes().empty() && !areFreeSpinsPutOff) {
        // Nothing else may follow until the choice has been answered. onSchemeAccepted,
        // onSchemeRefused and the end of the free spin fire lift the lock again.
        m_isNextAllowed = false;
        return VikingFreeSpinATL::createATL({1, PanelVikingFreeSpinChoice::getInstance(), true, m_themeId},
                                            "VikingFreeSpinATL");
    }
    // Spins that are left come before the summary, so a series is summed up only when it has been
    // played to its end.
    if (handler->getFreeSpinInfo().left > 0 && !areFreeSpinsPutOff) return createNextFreeSpinATL();
    if (handler->isFreeSpinJustEnded()) return createFreeSpinSummaryATL();
    removeFreeSpinFire();  // of a series that has broken off: it would keep the buttons locked
    if (putOff->isRefusedAgain()) m_autoSpin = false;
    return m_autoSpin ? createNextAutoSpinATL() : nullptr;
}

TimeLine* VikingProxy::createNextAutoSpinATL() {
    auto* next = createStep("VikingProxy:NextAutoSpinATL", [this] {
        LogUtil::getInstance()->debug("VikingProxy::onNextAutoSpinATLStart");
        // The step may run well after it was created, for example behind a long win, and the
        // player can have switched automatic spins off by then.
        if (!m_autoSpin || !isPreparedToSpin()) return;
        startMusic();
        requestSpin(false, true, false);
    });
    return withNid(next, NID_AUTO_SPIN);
}

// --- Free spins

void VikingProxy::onSchemeAccepted() {
    m_isNextAllowed = true;
    m_isSchemeRefused = false;
    startFreeSpinFire();
}

// The chooser comes again at once, but not for ever: it lies over the way out.
void VikingProxy::onSchemeRefused() {
    m_isNextAllowed = true;
    // The first refusal only sets the flag, and the chooser returns. At the second one in a row
    // the flag is already set, so free spins are put off. An accepted scheme clears it.
    if (std::exchange(m_isSchemeRefused, true)) stopSpinningByItself();
}

TimeLine* VikingProxy::createNextFreeSpinATL() {
    // The fire may be missing although spins are left, as when a series goes on without a new
    // choice of scheme. The counter and the locked buttons depend on it.
    if (!m_freeSpinFire) startFreeSpinFire();
    auto* next = createStep("VikingProxy:NextFreeSpinATL", [this] {
        // The number is checked again because it may have changed between queueing and starting.
        if (HandlerViking::getInstance()->getFreeSpinInfo().left <= 0) return;
        SoundMgr::getInstance()->playSpecialBgm(SoundConfig::BGM_VIKING_FREE_SPIN);
        requestSpin(true, false, false);
    });
    return withNid(next, NID_FREE_SPIN);
}

TimeLine* VikingProxy::createFreeSpinSummaryATL() {
    auto* handler = HandlerViking::getInstance();
    // The total win has to be read before the end state is reset two lines further down.
    TimeLine* summary =
        VikingFreeSpinSummaryATL::createATL({handler->getFreeSpinTotalWin()}, "VikingProxy:VikingFreeSpinSummaryATL");
    handler->resetFreeSpinEndState();
    // Even without a summary to show, the fire must go, since the spin bar stays locked while it
    // burns.
    if (!summary) return createStep("RemoveFreeSpinFireATL", [this] { removeFreeSpinFire(); });
    summary->registerEvent(TimeLineEvent::TIME_LINE_START, this, &VikingProxy::removeFreeSpinFire);
    return withNid(summary, NID_NOTIFICATION);
}

void VikingProxy::startFreeSpinFire() {
    const auto* handler = HandlerViking::getInstance();
    // The old fire's end handler turns the default music on, so it has to be gone before the
    // special music starts.
    removeFreeSpinFire();
    removePart(m_music);
    SoundMgr::getInstance()->playSpecialBgm(SoundConfig::BGM_VIKING_FREE_SPIN);
    m_freeSpin = handler->getFreeSpinInfo();
    const VikingFreespinFireATL::INFO_tag info{
        .fireWindow = m_room->getFreeSpinBetFireNode(),
        .betFireWindow = m_room->getBlowUpFireNode(),
        .multipleLabel = m_room->getLbFreeSpinBet(),
        .multiple = m_freeSpin.multiple,
        .left = m_freeSpin.left,
        .total = m_freeSpin.total,
        .counterLabel = m_room->getLbLastTime(),
        .schemeIndex = handler->getCurSelectedFSpinSchemeIndex(m_freeSpin.schemeSpins),
        .multipleIndex = handler->getCurFreeSpinMutipliterIndex(m_freeSpin.schemeSpins, m_freeSpin.multiple)};
    addPart(m_freeSpinFire, VikingFreespinFireATL::createATL(info, "VikingFreeSpinFireATL"),
            &VikingProxy::onFreeSpinFireSkipOrEnd);
}

void VikingProxy::onFreeSpinFireSkipOrEnd(TimeLineEvent& event) {
    // Runs for a series that is cut short as well as for one that ends, so the room gets its music
    // back and may go on in both cases.
    emptySlot(m_freeSpinFire, event);
    SoundMgr::getInstance()->playDefaultBgm();
    m_isNextAllowed = true;
}

// Free spins that a spin has added are counted when its reels have stopped.
void VikingProxy::updateFreeSpinInfo() {
    // While the reels turn, added spins are held back from the counter. With 12 left, 5 of them
    // just added, it shows 7 until the reels stop and 12 from then on.
    if (!m_rolling) m_freeSpin.addedLeft = m_freeSpin.addedTotal = 0;
    if (!m_freeSpinFire || m_freeSpin.multiple <= 0) return;
    const auto* handler = HandlerViking::getInstance();
    m_freeSpinFire->updateFreeSpinInfo(
        m_freeSpin.multiple, m_freeSpin.left - m_freeSpin.addedLeft, m_freeSpin.total - m_freeSpin.addedTotal,
        handler->getCurSelectedFSpinSchemeIndex(m_freeSpin.schemeSpins),
        handler->getCurFreeSpinMutipliterIndex(m_freeSpin.schemeSpins, m_freeSpin.multiple));
}

// --- The spin bar

void VikingProxy::onSpinClicked() {
    // A click during the presentation cuts it short, and the same click can then start the next
    // spin.
    if (m_rollResult && m_rollResult->isRunning()) removePart(m_rollResult);
    if (!isIdle() || !isPreparedToSpin()) return;
    if (requestSpin(false, false, false)) m_room->updateNormalSpinBtn(false);
    startMusic();
}

void VikingProxy::onStopClicked() {
    if (!m_rolling) return;
    // The stop may be refused by the reels, and the button is then made usable again.
    if (!m_rolling->addImmediatelyStopRollingATL()) return m_spinBar->enableStopBtn();  // he may try again
    m_room->updateNormalSpinBtn(true);
}

void VikingProxy::onAutoSpinClicked() {
    if (m_autoSpin) {
        // Only the flag changes, so a spin that is under way still runs to its end.
        m_autoSpin = false;
    } else if (isIdle()) {
        SoundMgr::getInstance()->playSfx(SoundConfig::SFX_MENU_AUTO_SPIN);
        m_autoSpin = true;
        startMusic();
        requestSpin(false, true, false);
    }
}

// Past the highest bet it starts over. With 5 bets, index 4 leads to 5, which selectBet turns into
// 0.
void VikingProxy::onBetClicked() { selectBet(m_spinBar->getBetInfo().betIndex + 1); }

void VikingProxy::onMaxBetClicked() {
    constexpr float BEFORE_SPIN = 0.5f;  // so that the player sees what is bet
    if (!isIdle() || !isPreparedToSpin()) return;
    auto* sequence = new TimeLine("VikingProxy:MaxBetATL");
    // The bet is selected in a step of its own, before the spin, because requestSpin reads it from
    // the spin bar.
    auto* select = addAfter(sequence, nullptr, createStep("VikingProxy:SelectBetAndLines", [this] {
                                selectBet(HandlerViking::getInstance()->getNumBetIndex() - 1);
                            }));
    addAfter(sequence, select,
             createStep("VikingProxy:MaxBetRequestSpin",
                        [this] {
                            startMusic();
                            requestSpin(false, false, false);
                        }),
             BEFORE_SPIN);
    add(m_nextSequence, sequence);
}

// The gamble may take the place of an automatic spin that has not begun.
void VikingProxy::onGambleClicked() {
    // Turning reels block the gamble, and so does any queued sequence except an automatic spin
    // that is still waiting.
    if (m_rolling || (m_nextSequence && (getNextNid() != NID_AUTO_SPIN || m_nextSequence->isRunning()))) return;
    const auto* offer = HandlerDoubleSpecialA::getInstance();
    DsaATL::INFO_tag info;
    info.gameId = offer->getGameId();
    info.baseCoins = offer->getBaseCoins();
    info.winLabel = m_spinBar->getLbWinValue();
    // The win display, the waiting spin and the winning icons all make room, so that the gamble is
    // the only thing going on.
    removePart(m_rollResult);
    removePart(m_nextSequence);
    removePart(m_postWin);
    add(m_nextSequence, withNid(DsaATL::createATL(info, "DsaATL"), NID_CARD_GAMBLE));
}

void VikingProxy::selectBet(int index) {
    const auto* handler = HandlerViking::getInstance();
    if (index < 0 || index >= handler->getNumBetIndex()) index = 0;
    m_spinBar->setBetInfo({index, handler->getBetCoins(index), handler->getBetCoins(index)});
}

void VikingProxy::wishLuck() { m_spinBar->setWinLableValue(locateGetTranslation("GOOD LUCK!")); }

void VikingProxy::updateGameRoomUI() {
    // The fire stands for the whole series of free spins. While it burns, the free spin counter
    // takes the place of the jackpot and the chests.
    const bool isSeries = static_cast<bool>(m_freeSpinFire);
    const bool isSchemeOnItsWay = !m_isNextAllowed && !m_nextSequence;  // chosen, but not answered
    m_room->getPaneFreeSpinTime()->setVisible(isSeries);
    m_room->getVikingJackpot()->setVisible(!isSeries);
    showIfPresent(m_room->getTreasureChests(), !isSeries);
    // In these two states everything on the bar is locked, because the next step comes by itself.
    if (isSeries || isSchemeOnItsWay) {
        m_room->setSpinBarBtnState(false, false, false, false, false, false);
    } else if (m_rolling) {
        // During a spin only the last state can stay on, and only while automatic spins run, so
        // that the player can end them.
        m_room->setSpinBarBtnState(false, false, false, false, false, m_autoSpin);
    } else {
        // Free spins are played with the bet that has won them.
        const bool isBetFree = !m_autoSpin && !m_nextSequence && !areFreeSpinsWaiting();
        // A win can be staked once, and only when the server offers it.
        const bool canGamble = m_isBigWin && HandlerDoubleSpecialA::getInstance()->isAvailable();
        m_room->setSpinBarBtnState(isBetFree, true, isBetFree, canGamble, !m_autoSpin, true);
    }
    m_room->updateNormalSpinBtn(isSeries || !m_rolling || m_autoSpin);
    m_room->updateAutoSpinBtn(m_autoSpin);
}

// It plays for as long as the player keeps spinning.
void VikingProxy::startMusic() {
    constexpr float AFTER_LAST_SPIN = 19;
    SoundMgr::getInstance()->playSpecialBgm(SoundConfig::BGM_INGAME_BASE);
    removePart(m_music);
    auto* stop = createStep("VikingProxy::StopBgmATL", [] { SoundMgr::getInstance()->playDefaultBgm(); });
    // Each start replaces the waiting stop, so the 19 seconds count from the latest one. With
    // starts at 0 and 12 seconds, the music ends at 31.
    add(m_music, withNid(stop, NID_MUSIC), nullptr, AFTER_LAST_SPIN);
}

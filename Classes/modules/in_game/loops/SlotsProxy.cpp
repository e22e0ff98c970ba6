/*
 * Runs a room with reels as a chain of timeline parts: loading, the wait for the scene, the
 * opening, and then spin after spin. requestSpin() notes the id of what it asked for, and
 * onPostUpdate() compares three ids each frame to see whether a result is due; presentResult()
 * then queues the win and what follows it behind the roll. Each running part sits in a slot that
 * its own end handler empties, and these slots decide what may start next. Subclasses fill in the
 * info structs and may replace the parts.
 */
#include "modules/in_game/loops/SlotsProxy.h"

#include <algorithm>

#include "modules/in_game/reels/PanelLines.h"
#include "modules/in_game/windows/PanelBg.h"
#include "modules/in_game/windows/PanelFrontBg.h"
#include "modules/in_game/windows/PanelGameRoom.h"
#include "modules/in_game/windows/PanelInGameMask.h"
#include "modules/in_game/windows/PanelThemeIntroduction.h"
#include "modules/loading/LoadingMgr.h"
#include "modules/scene/SceneMgr.h"
#include "modules/sound/SoundMgr.h"
#include "ui/controls/Label.h"
#include "utils/Localization.h"

namespace {
constexpr float LINE_LOADING_DELAY = 0.5f;
constexpr float LINE_LOADING_TIME = 0.01f;
constexpr int LINES_WITHOUT_BUTTONS = 99;  // there is no room for so many

// Moves the bar alone: the present state is read and passed back unchanged.
void showProgress(float percent) {
    auto* loading = LoadingMgr::getInstance();
    loading->setLoadingPercent(percent, loading->getLoadingState());
}
}  // namespace

SlotsProxy::SlotsProxy(const std::string& name) : GameProxy(name) {}

void SlotsProxy::onBegin() {
    // Comes first, because initGameRes() needs the theme id and the number of lines to build the
    // room.
    collectThemeInfo();
    initGameRes();
    initIcons();
    // Taken after initGameRes() has filled m_room and before a part can shake the room, so that
    // restoreRoom() can put it back.
    if (m_room.room) m_roomPosition = m_room.room->getPosition();
    registerEvents();

    addPart(m_loading, createLoadingATL(), &SlotsProxy::onLoadinATLSkipOrEnd);
    // Each part is queued behind the one before it, so the opening cannot start until the room is
    // on show.
    addPart(m_enterRoom, createEnterRoomATL("SlotsProxy:EnterRoomATL"), &SlotsProxy::onEnterRoomATLSkipOrEnd,
            m_loading.get());
    addPart(m_gameBegin, createOnGameBeginATL(), &SlotsProxy::onBeginATLSkipOrEnd, m_enterRoom.get());
}

void SlotsProxy::onPreEnd() { unregisterEvents(); }

void SlotsProxy::onEnd() {
    disposeGameRes();
    stopEnterThemeSfx();
}

void SlotsProxy::restoreRoom() {
    // The reels come to rest and the room returns to its noted place, in case a roll or a shake
    // was cut short.
    if (m_reel) m_reel->comeToRest();
    if (m_room.room) m_room.room->setPosition(m_roomPosition);
}

// Each frame: a result that has arrived is presented, and a room where nothing happens goes on with what is due.
bool SlotsProxy::onPostUpdate(float /*dt*/) {
    // No result is presented before the opening is over. m_loading needs no check of its own,
    // because m_enterRoom is filled together with it and waits for it.
    if (m_enterRoom || m_gameBegin) return true;
    // With 7 requested, 7 arrived and 6 handled, the result is due; once 7 is handled it is not
    // taken again. A late result for 6 does not match the requested 7 and is left alone.
    if (m_resultSpinId == m_requestedSpinId && m_resultSpinId != m_handledSpinId) {
        presentResult();
    } else if (isIdle() && !m_rollResult) {
        // Even with no new result, a subclass may have a sequence due. It is asked each frame
        // while the room is idle, so its createNextRollingATL() has to return null when nothing is
        // to start.
        float delay = 0;
        if (auto* next = createNextRollingATL(delay)) {
            addNext(m_nextSequence, next, &SlotsProxy::onNextRollingATLSkipOrEnd, nullptr, delay);
        }
    }
    return true;
}

void SlotsProxy::presentResult() {
    removeResult();
    // The result may arrive while the reels still roll; what is shown next then waits behind that
    // roll.
    TimeLine* after = m_rolling.get();
    // The high rate icons are passed on only when neither an item nor a wild is going to change
    // icons in this result.
    if (m_rolling && !m_postSpin.itemSpeci && !m_postSpin.wildSpeci) {
        RollingATL::HIGH_RATE_ICON_INFO_tag info;
        collectHighRateIconATLInfo(info);
        m_rolling->updateHighRateIconInfo(info);
    }

    RollResultATL::INFO_tag info;
    collectRollResultATLInfo(info);
    if (auto* result = createRollResultATL(info)) {
        addPart(m_rollResult, result, &SlotsProxy::onRollResultATLSkipOrEnd, after);
        after = result;
    }
    // Noted even if no result part was made; otherwise onPostUpdate() would present the same spin
    // again in the next frame.
    m_handledSpinId = m_resultSpinId;
    if (m_reel) m_reel->noteResult(m_postSpin.resultLayout);

    float delay = 0;
    if (auto* next = createNextRollingATL(delay)) {
        addNext(m_nextSequence, next, &SlotsProxy::onNextRollingATLSkipOrEnd, after, delay);
        // A following sequence takes the place of the post-win part, so the two are never queued
        // for the same result.
        return;
    }
    PostWinATL::INFO_tag postWin;
    collectPostWinATLInfo(postWin);
    addPart(m_postWin, createPostWinATL(postWin), &SlotsProxy::onPostWinATLSkipOrEnd, after);
}

void SlotsProxy::removeResult() {
    removePart(m_rollResult);
    removePart(m_postWin);
}

// An id of 0 means that no spin was sent: the last result stays on show and nothing changes.
// Otherwise the old result is cleared and onPreSpin() runs before the new id is stored and the
// reels roll.
bool SlotsProxy::requestSpin(bool freeSpin, bool autoSpin, bool quickSpin) {
    const int spinId = sendSpinRequestToServer();
    if (spinId == 0) return false;
    removeResult();
    onPreSpin();
    m_requestedSpinId = spinId;
    auto* rolling = createRollingATL({m_themeId, freeSpin, autoSpin, quickSpin});
    if (!rolling) return false;
    addPart(m_rolling, rolling, &SlotsProxy::onRollingATLSkipOrEnd);
    return true;
}

void SlotsProxy::requestStop() {
    // Between spins the slot is empty and a request to stop has no effect.
    if (m_rolling) m_rolling->requestStopSpin();
}

void SlotsProxy::stopEnterThemeSfx() {
    // A negative handle means that no sound is held, so a second call does nothing.
    if (m_enterSfx < 0) return;
    SoundMgr::getInstance()->stopSfx(m_enterSfx);
    m_enterSfx = -1;
}

// The room.

void SlotsProxy::initGameRes() {
    loadThemeRes();
    // Starts from an empty struct, since collectRoom() appends the splitters and would otherwise
    // double them when the room is set up again.
    m_room = {};
    collectRoom(m_room);
    initInGameUi();
    initSpinBar();
}

void SlotsProxy::collectRoom(ROOM_tag& room) {
    auto* panel = PanelGameRoom::getInstance();
    room.sceneId = SceneMgr::SCENE_GAME;
    room.room = panel;
    room.outlineLayer = panel->getPanelOutline();
    room.mask = panel->getPanelMask();
    room.particlePanel = panel->getPanelParticle();
    room.winTipPanel = panel->getPanelWinTip();
    room.winTipLabel = panel->getLbWinTipCoins();
    room.freeSpinPanel = panel->getPanelFreeSpin();
    room.freeSpinLabel = panel->getLblNumFreeSpin();
    room.autoSpinPanel = panel->getPanelAutoSpin();
    room.freeSpinBetPanel = panel->getPanelFreespinBet();
    room.freeSpinBetLabel = panel->getLbFreespinBet();
    room.leftLines = panel->getPanelLineLeft();
    room.rightLines = panel->getPanelLineRight();
    room.reelMask = panel->getReelMask();
    room.subFloatLayer = panel->getPanelSubFloatLayer();
    room.subFloatMask = panel->getPanelSubFloatMask();
    room.floatIconLayer = panel->getFloatIconLayer();
    panel->getLightPos(room.lightPositions);

    std::vector<Point> lower;
    std::vector<Point> upper;
    panel->collectSplitterPos(lower, upper);
    // Runs to the end of the shorter list, so each splitter has both ends: 5 lower and 4 upper
    // points give 4.
    for (size_t i = 0; i < lower.size() && i < upper.size(); ++i) {
        room.splitters.push_back({room.outlineLayer, lower[i], upper[i]});
    }
}

void SlotsProxy::loadThemeRes() {
    auto* room = PanelGameRoom::getInstance();
    PanelBg background;
    background.initTheme(m_themeId);
    auto* front = background.getFrontBgTemplate();
    auto* back = background.getBackBgTemplate();
    if (front && back) {
        // The outline layer outlives the background that it stands in.
        auto* outline = room->getPanelOutline();
        if (outline && outline->getParent()) outline->getParent()->removeChild(outline, false);
        front->replaceParticleTrack(outline);
        room->replaceBg(front, back);
    }
    // This loop owns the panel from here on; disposeThemeRes() closes and deletes it.
    m_introduction = background.getThemeIntroductionPanel();
    room->updateIconPoints();
    resetLineButtons(room->getPanelLineLeft(), room->getPanelLineRight());
}

void SlotsProxy::resetLineButtons(PanelLines* left, PanelLines* right) {
    // 98 lines still have buttons, 99 have none. Both sides are reset even when hidden, so they
    // carry the data of the new theme.
    const bool hasButtons = m_maxLines < LINES_WITHOUT_BUTTONS;
    for (auto* lines : {left, right}) {
        if (!lines) continue;
        lines->setVisible(hasButtons);
        lines->reset(m_themeId, m_maxLines, lines == left, GameDefine::getScale());
    }
}

void SlotsProxy::disposeGameRes() {
    disposeParticles();
    disposeThemeRes();
}

void SlotsProxy::disposeThemeRes() {
    // Null before loading and again after disposal, so a repeated call is harmless.
    if (!m_introduction) return;
    m_introduction->close(false);
    delete m_introduction;
    m_introduction = nullptr;
}

void SlotsProxy::disposeParticles() {
    // Gives up this loop's references only; a show lives on while another holder, such as the
    // scatter game's info, keeps it.
    m_bigWin = nullptr;
    m_superBigWin = nullptr;
    m_megaBigWin = nullptr;
    for (auto& light : m_lights) light = nullptr;
}

// Loading.

TimeLine* SlotsProxy::createLoadingATL() {
    auto* loading = new TimeLine("SlotsProxy:LoadingATL");
    TimeLine* last = nullptr;
    // Chains the steps: each is added behind the last one and then becomes the last itself. The
    // step is returned so that the caller can adjust it. A step with a time of 0 gets false as its
    // flag.
    const auto addStep = [&](const char* name, void (SlotsProxy::*onStart)(TimeLineEvent&), float time, float delay) {
        auto* step = new ProxyTimeLine(name, this, onStart, time > 0, time);
        loading->addSubTimeLine(step, last, delay);
        last = step;
        return step;
    };
    addStep("SlotsProxy:LoadingBigWinATL", &SlotsProxy::onStartLoadingBigWinATLStart, 0, 0);
    addStep("SlotsProxy:LoadingSuperBigWinATL", &SlotsProxy::onStartLoadingSuperBigWinATLStart, 0, 0);
    addStep("SlotsProxy:LoadingMegaBigWinATL", &SlotsProxy::onStartLoadingMegaBigWinATLStart, 0, 0);
    addStep("SlotsProxy:LoadingBubbleATL", &SlotsProxy::onStartLoadingBubbleATLStart, 0, 0);
    // Reset here, since the line step counts on from it and a room may be loaded more than once.
    m_loadedLines = 0;
    addStep("SlotsProxy:LoadingLineATL", &SlotsProxy::onStartLoadingLinesATLStart, LINE_LOADING_TIME,
            LINE_LOADING_DELAY)
        ->setTotalLoop(std::max(m_maxLines, 1));
    addStep("SlotsProxy:EndLoadingATL", &SlotsProxy::onEndLoadingATLStart, 0.1f, 0);
    return loading;
}

void SlotsProxy::onStartLoadingBigWinATLStart(TimeLineEvent& /*event*/) {
    // A show that is already held is kept. The progress moves on even when preloading is off, so
    // the bar does not depend on m_preloadBigWin.
    if (m_preloadBigWin && !m_bigWin) m_bigWin = BigWinParticle::create();
    showProgress(0.1f);
}

void SlotsProxy::onStartLoadingSuperBigWinATLStart(TimeLineEvent& /*event*/) {
    if (m_preloadBigWin && !m_superBigWin) m_superBigWin = SuperBigWinParticle::create();
    showProgress(0.2f);
}

void SlotsProxy::onStartLoadingMegaBigWinATLStart(TimeLineEvent& /*event*/) {
    if (m_preloadBigWin && !m_megaBigWin) m_megaBigWin = MegaBigWinParticle::create();
    showProgress(0.3f);
}

void SlotsProxy::onStartLoadingBubbleATLStart(TimeLineEvent& /*event*/) {
    for (auto& light : m_lights) {
        if (!light) light = MovieClipParticle::create("movie_clips/win_sfx_3.xml");
    }
    addPart(m_freeSpinEffect, createFreeSpinEffectATL(), &SlotsProxy::onFreeSpinATLSkipOrEnd);
    showProgress(0.5f);
}

// Once for each line, so that a win has nothing to make.
void SlotsProxy::onStartLoadingLinesATLStart(TimeLineEvent& /*event*/) {
    if (m_loadedLines >= m_maxLines) return;
    auto* linker = WinLineATL::getLineLinker(m_loadedLines, m_maxLines, m_room.outlineLayer);
    // A linker that is hidden is played and stopped once, so that its effect has been set up
    // before the first win.
    if (linker && !linker->isVisible()) {
        linker->blendIn();
        linker->playParticle();
        linker->hideParticle();
        linker->stopParticle();
    }
    if (linker) linker->setVisible(false);  // of a room that was left in the middle of a win, too
    ++m_loadedLines;
    // With 20 lines, 3 loaded give 0.5 + 3 / 10 = 0.8 and 5 give 1; from there the minimum holds
    // the bar at 1. The check above has already ruled out a division by zero.
    showProgress(std::min(1.0f, 0.5f + static_cast<float>(m_loadedLines) / (static_cast<float>(m_maxLines) * 0.5f)));
}

// What is on show already has no loading to end: who has left a match before its room was loaded would be taken back
// into it, and a bonus game over its room would take the room's place.
void SlotsProxy::onEndLoadingATLStart(TimeLineEvent& /*event*/) {
    auto* loading = LoadingMgr::getInstance();
    if (!loading->isLoading()) return;
    loading->setLoadingPercent(1, locateGetTranslation("entering the theme..."));
    loading->endLoading(m_room.sceneId, SceneLoading::LOADING_PANEL_THEME);
}

TimeLine* SlotsProxy::createEnterRoomATL(const std::string& name) {
    return new ProxyTimeLine(name, this, nullptr, false, 0, &SlotsProxy::onEnterRoomInternalUpdate,
                             &SlotsProxy::onEnterRoomInternalStop);
}

bool SlotsProxy::onEnterRoomInternalUpdate(float /*dt*/) {
    // The part has no fixed length and lasts until the room's scene is the current one. Its stop
    // handler then plays the entering sound.
    return SceneMgr::getInstance()->getCurrSceneId() != m_room.sceneId;
}

void SlotsProxy::onEnterRoomInternalStop(TimeLineEvent& /*event*/) {
    // The handle is kept so that stopEnterThemeSfx() can cut the sound off, which onEnd() does
    // too.
    m_enterSfx = SoundMgr::getInstance()->playSfx(SoundConfig::SFX_ENTER_GAME);
}

// The parts.

RollingATL* SlotsProxy::createRollingATL(const RollingATL::PRE_SPIN_INFO_tag& info) {
    return m_reel ? m_reel->createRollingATL(info) : nullptr;
}

// By default nothing follows a spin, so presentResult() goes on to the post-win part. An override
// may set the delay before its sequence.
TimeLine* SlotsProxy::createNextRollingATL(float& /*delay*/) { return nullptr; }

TimeLine* SlotsProxy::createPostWinATL(const PostWinATL::INFO_tag& info) {
    return PostWinATL::createPostWinATL(info, "PostWinATL");
}

FreeSpinEffectATL* SlotsProxy::createFreeSpinEffectATL() {
    FreeSpinEffectATL::INFO_tag info;
    collectFreeSpinEffectATLInfo(info);
    return FreeSpinEffectATL::createATL(info, "FreeSpinATL");
}

RollResultATL* SlotsProxy::createRollResultATL(const RollResultATL::INFO_tag& info) {
    return RollResultATL::createATL(info, "RollResultATL");
}

// The handlers below share one duty: to empty the slot of the part that has ended. m_enterRoom and
// m_gameBegin hold back onPostUpdate(), and m_rolling and m_nextSequence decide isIdle(), so an
// override has to keep this step.
void SlotsProxy::onLoadinATLSkipOrEnd(TimeLineEvent& event) { emptySlot(m_loading, event); }
void SlotsProxy::onEnterRoomATLSkipOrEnd(TimeLineEvent& event) { emptySlot(m_enterRoom, event); }
void SlotsProxy::onBeginATLSkipOrEnd(TimeLineEvent& event) { emptySlot(m_gameBegin, event); }
void SlotsProxy::onRollingATLSkipOrEnd(TimeLineEvent& event) { emptySlot(m_rolling, event); }
void SlotsProxy::onRollResultATLSkipOrEnd(TimeLineEvent& event) { emptySlot(m_rollResult, event); }
void SlotsProxy::onNextRollingATLSkipOrEnd(TimeLineEvent& event) { emptySlot(m_nextSequence, event); }
void SlotsProxy::onPostWinATLSkipOrEnd(TimeLineEvent& event) { emptySlot(m_postWin, event); }
void SlotsProxy::onFreeSpinATLSkipOrEnd(TimeLineEvent& event) { emptySlot(m_freeSpinEffect, event); }

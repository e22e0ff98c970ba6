/*
 * Takes the player from the room into a bonus game and back. Entering plays a cut scene, then has
 * the game's packages checked and fetched, behind a loading screen if they are out of date, and
 * ends in the mini game scene or, for games with a screen of their own, in the room.
 * startMiniGame() then builds the panel and runs the game's script. The leave answer plays a
 * second cut scene before the room returns. Steps are chained by callbacks and one-off updates, so
 * m_isInMiniGame and m_isWaitingForPackages tell late or repeated calls whether they still count.
 */
#include "modules/mini_game/MiniGameMgr.h"

#include "app/ReelHarbor.h"
#include "loader/PatchFileMgr.h"
#include "modules/in_game/effects/CutSceneParticle.h"
#include "modules/loading/LoadingMgr.h"
#include "modules/loading/ThemePackages.h"
#include "modules/loading/ThemeResMgr.h"
#include "modules/lobby/themes/HandlerLobby.h"
#include "modules/mini_game/HandlerMiniGame.h"
#include "modules/mini_game/ScriptMgr.h"
#include "modules/msg_box/MsgBoxError.h"
#include "modules/scene/roomCovered.h"
#include "modules/sound/SoundConfig.h"
#include "modules/sound/SoundMgr.h"
#include "platform/LogUtil.h"
#include "ui/Actions.h"
#include "ui/CoordinateUtil.h"
#include "ui/UiSystem.h"
#include "utils/Localization.h"
#include "utils/OnlyOne.h"
#include "utils/Tick.h"

namespace {

constexpr float LEAVE_CUT_SCENE_SECONDS = 0.7f;
// Entering and leaving share this id, so reset() stops either sequence with one call. It is drawn
// during static initialisation, which means ActionMgr::getInstance() has to work that early.
const uint32_t ACTID_CUT_SCENE = ActionMgr::getInstance()->genId();

// Decides where onDownloadSuccess() leads: these three don't go to SCENE_MINI_GAME.
bool hasScreenOfItsOwn(int miniGameId) {
    return miniGameId == GameDefine::THEME_AGE_OF_STEAM || miniGameId == GameDefine::THEME_NEW_MEOWING ||
           miniGameId == GameDefine::THEME_ZEUS;
}

// The seconds that it took to make it.
double showCurtain(const char* movement) {
    // The time is read before the sound starts, so it covers the creation of the particles alone.
    const Tick tick;
    CutSceneParticle::create(UiSystem::getInstance()->getParticleLayer(), movement);
    const double seconds = tick.getPassedSeconds();
    SoundMgr::getInstance()->playSfx(SoundConfig::SFX_CUT_SCENE, false);
    return seconds;
}

}  // namespace

bool PanelMiniGame::postAttachedFromXml() {
    CoordinateUtil::centerWindow(this);
    return true;
}

MiniGameMgr* MiniGameMgr::getInstance() { return onlyOne<MiniGameMgr>(); }

// Only the plain leave event leads back from here; the leave events of Age of Steam and the
// rolling-icon themes have ids of their own and don't reach this class.
bool MiniGameMgr::initialize() {
    HandlerMiniGame::getInstance()->registerEvent(HandlerMiniGameEvent::LEAVE_MINI_GAME_RESPONSE, this,
                                                  &MiniGameMgr::onLeaveMiniGameResponse);
    return true;
}

void MiniGameMgr::reset() {
    // Dropping the waiting flag also disarms a download error box that is still open:
    // onDownloadFailedBox() then ignores its answer.
    m_isInMiniGame = m_isWaitingForPackages = false;
    m_miniGameId = m_roomSceneId = 0;
    // Everything that could still call back is cancelled, or a cut scene or download from before
    // the reset would go on to change the scene afterwards.
    ActionMgr::getInstance()->removeActionById(ACTID_CUT_SCENE);
    UiSystem::getInstance()->unscheduleUpdate(this, &MiniGameMgr::onTimeToFetch);
    UiSystem::getInstance()->unscheduleUpdate(this, &MiniGameMgr::onTimeToReturn);
    ThemeResMgr::getInstance()->unregisterEvent(this);
    if (m_panel || ScriptMgr::getInstance()->getScriptEngine()) endMiniGame();
}

// --- In and out

void MiniGameMgr::playCutScene(void (MiniGameMgr::*begin)(ActionEvent&), float seconds,
                               void (MiniGameMgr::*end)(ActionEvent&)) {
    auto* sequence = new ActionSequeue(ACTID_CUT_SCENE);
    sequence->addAction(createRoomCoveredAction());
    sequence->addAction(new ActionCallback(this, begin));
    sequence->addAction(new ActionDelay(seconds));
    sequence->addAction(createRoomCoveredAction());  // he may have opened the shop in the last moment
    sequence->addAction(new ActionCallback(this, end));
    ActionMgr::getInstance()->runAction(sequence, true);
}

void MiniGameMgr::startEnterMiniGame() {
    // Tests and sets the flag in one step. It stays set until onTimeToReturn() or reset(), so a
    // repeated call is dropped even while the first cut scene is playing.
    if (std::exchange(m_isInMiniGame, true)) return;  // the server may repeat a result
    playCutScene(&MiniGameMgr::onEnterCutSceneBegin, CutSceneParticle::DURATION, &MiniGameMgr::onEnterCutSceneEnd);
}

void MiniGameMgr::onEnterCutSceneBegin(ActionEvent& /*event*/) {
    // showCurtain() is called inside the log's argument list, so removing this line would remove
    // the curtain and its sound as well.
    LogUtil::getInstance()->info("tick:minigame cutsceneparticle play creation duration %lf", showCurtain("play"));
}

// The scene changes once this frame's actions are through.
void MiniGameMgr::onEnterCutSceneEnd(ActionEvent& /*event*/) {
    UiSystem::getInstance()->scheduleUpdateOnce(0, this, &MiniGameMgr::onTimeToFetch);
}

void MiniGameMgr::onTimeToFetch(SystemEvent& /*event*/) {
    requestEnterMiniGame(HandlerLobby::getInstance()->getMiniGameId(HandlerMiniGame::getInstance()->getCurrThemeId()));
}

void MiniGameMgr::onLeaveMiniGameResponse() {
    if (!m_isInMiniGame) return;
    playCutScene(&MiniGameMgr::onLeaveCutSceneBegin, LEAVE_CUT_SCENE_SECONDS, &MiniGameMgr::onLeaveCutSceneEnd);
}

void MiniGameMgr::onLeaveCutSceneBegin(ActionEvent& /*event*/) {
    LogUtil::getInstance()->info("tick:minigame cutsceneparticle leave creation duration %lf", showCurtain("over"));
}

void MiniGameMgr::onLeaveCutSceneEnd(ActionEvent& /*event*/) {
    // Put off to an update for the same reason as on the way in: the scene must not change while
    // the sequence is still running.
    UiSystem::getInstance()->scheduleUpdateOnce(0, this, &MiniGameMgr::onTimeToReturn);
}

void MiniGameMgr::onTimeToReturn(SystemEvent& /*event*/) {
    SceneMgr::getInstance()->switchSceneTo(SceneMgr::SCENE_GAME);
    // From here on startEnterMiniGame() accepts the next bonus game.
    m_isInMiniGame = false;
}

// --- The packages

void MiniGameMgr::requestEnterMiniGame(int miniGameId) {
    m_miniGameId = miniGameId;
    auto* loading = LoadingMgr::getInstance();
    // A non-zero m_roomSceneId means that the loading screen was put up here and says where to
    // return. If loading is already running, the value is kept: it is the room from an earlier
    // call, or 0 if somebody else started the loading.
    if (!loading->isLoading()) m_roomSceneId = 0;
    // Comes before the check, so that the check judges what is left after the discard.
    ThemeResMgr::discardDamagedMiniGame(miniGameId);
    if (!ThemeResMgr::checkMiniGameUpToDate(miniGameId)) {
        // Has to be read before startLoading(), which moves on to the loading scene.
        if (!loading->isLoading()) m_roomSceneId = SceneMgr::getInstance()->getCurrSceneId();
        loading->setLoadingPercent(0, locateGetTranslation("downloading the mini game resources..."));
        loading->startLoading(SceneMgr::SCENE_LOADING, SceneLoading::LOADING_PANEL_THEME);
    }
    // Called for up-to-date packages too, so that both cases continue through onDownloadSuccess().
    startLoadingMiniGameRes(miniGameId);
}

void MiniGameMgr::startLoadingMiniGameRes(int miniGameId) {
    HandlerMiniGame::getInstance()->logEnterStep(HandlerMiniGame::STEP_PACKAGES_REQUESTED, miniGameId);
    m_isWaitingForPackages = true;
    auto* packages = ThemeResMgr::getInstance();
    // A download of another game is dropped, while one of the same game is left to go on.
    if (packages->isDownloadingMiniGame() && packages->getCurrDownloadingMiniGameId() != miniGameId) {
        packages->resetMiniGameDownloadingState();
    }
    // The listeners are in place before the download is asked for, so an answer raised within that
    // call isn't missed. Success and failure both unregister them, so a retry doesn't register
    // them twice.
    packages->registerEvent(ThemeResMgrEvent::MINIGAME_RES_DOWNLOAD_SUCCESS, this, &MiniGameMgr::onDownloadSuccess);
    packages->registerEvent(ThemeResMgrEvent::MINIGAME_RES_DOWNLOAD_FAILED, this, &MiniGameMgr::onDownloadFailed);
    packages->registerEvent(ThemeResMgrEvent::MINIGAME_RES_DOWNLOAD_PROGRESS, this, &MiniGameMgr::onDownloadProgress);
    packages->downloadMiniGameRes(miniGameId);
}

bool MiniGameMgr::isFetchingPackages() const {
    // The second half covers the time after the packages are ready, while the loading screen put
    // up by requestEnterMiniGame() is still showing.
    return m_isWaitingForPackages || (m_roomSceneId != 0 && LoadingMgr::getInstance()->isLoading());
}

void MiniGameMgr::onDownloadProgress(ThemeResMgrEvent& event) {
    constexpr float SHARE_OF_THE_BAR = 0.9f;
    // A percent of 50 shows as 45; the last tenth of the bar is left for what follows the
    // download.
    LoadingMgr::getInstance()->setLoadingPercent(SHARE_OF_THE_BAR * event.percent,
                                                 locateGetTranslation("downloading theme res"));
}

void MiniGameMgr::onDownloadSuccess(ThemeResMgrEvent& event) {
    ThemeResMgr::getInstance()->unregisterEvent(this);
    // Must be cleared before isFetchingPackages() is asked below. Otherwise a game that needed no
    // loading screen would have endLoading() called with scene 0.
    m_isWaitingForPackages = false;
    HandlerMiniGame::getInstance()->logEnterStep(HandlerMiniGame::STEP_PACKAGES_READY, event.miniGameId);
    if (!hasScreenOfItsOwn(event.miniGameId)) return switchToMiniGameScene();
    auto* loading = LoadingMgr::getInstance();
    if (isFetchingPackages()) loading->endLoading(m_roomSceneId, loading->getCurrLoadingPanel());
}

void MiniGameMgr::onDownloadFailed(ThemeResMgrEvent& event) {
    // m_isWaitingForPackages stays set here, as the box's answer counts only while it is.
    ThemeResMgr::getInstance()->unregisterEvent(this);
    HandlerMiniGame::getInstance()->logEnterStep(HandlerMiniGame::STEP_PACKAGES_FAILED, event.miniGameId);
    auto* box = MsgBoxError::getInstance();
    box->setupUi(locateGetTranslation("Download Failed"), formatTranslated("Error ID #%d", event.failedCode),
                 locateGetTranslation(
                     "Uh oh, the bonus game couldn't be downloaded. Please tap [Try Again] to download it again."),
                 locateGetTranslation("Try Again"));
    box->show(this, &MiniGameMgr::onDownloadFailedBox);
}

void MiniGameMgr::onDownloadFailedBox(MsgBoxEvent& event) {
    if (!m_isWaitingForPackages) return;
    if (event.getButtonType() != MsgBoxEvent::BUTTON_OK) return ReelHarbor::endGame();
    // Starts at the download and not at requestEnterMiniGame(), so the loading screen and the
    // remembered room stay as they are.
    startLoadingMiniGameRes(m_miniGameId);
}

void MiniGameMgr::switchToMiniGameScene() {
    auto* loading = LoadingMgr::getInstance();
    // A running loading screen has to be ended through LoadingMgr, which is told the target scene;
    // without one the scene is switched directly.
    if (loading->isLoading()) {
        loading->endLoading(SceneMgr::SCENE_MINI_GAME, loading->getCurrLoadingPanel());
    } else {
        SceneMgr::getInstance()->switchSceneTo(SceneMgr::SCENE_MINI_GAME);
    }
}

// --- The script

bool MiniGameMgr::startMiniGame(IScreen* screen) {
    // Script and panel of an earlier game go first. The new panel exists before the script runs,
    // and also when the result is false; it then stays until endMiniGame(), reset() or the next
    // start.
    endMiniGame();
    createPanelMiniGame(screen);
    const int themeId = HandlerMiniGame::getInstance()->getCurrThemeId();
    const auto* theme = themeId > 0 ? HandlerLobby::getInstance()->findThemeInfo(themeId, true) : nullptr;
    if (!theme) return false;
    // The id is padded to two digits: 7 gives theme07_minigame and theme07_script, 123 gives
    // theme123_minigame.
    m_rootDir = formatText("theme%02d_minigame", theme->miniGameId);
    m_scriptRootDir = formatText("theme%02d_script", theme->miniGameId);
    SoundMgr::getInstance()->stopBgm();
    // Code is run only as the server has listed it, and another package may hold a script of the same name.
    return PatchFileMgr::getInstance()->openAsListed(getScriptPackage(theme->miniGameId)) &&
           ScriptMgr::getInstance()->runScriptFile(m_scriptRootDir + "/main_script.lua");
}

void MiniGameMgr::endMiniGame() {
    UiSystem::getInstance()->unscheduleUpdate(this, &MiniGameMgr::onTimeToAbandon);
    // The script is cleared while the panel still exists, so it can't run on against a panel that
    // has been destroyed.
    ScriptMgr::getInstance()->clearScriptFile();
    destroyPanelMiniGame();
    m_rootDir.clear();
}

// Unscheduling first leaves one pending update however often this is called. The delay also lets a
// caller finish before its script is cleared.
void MiniGameMgr::abandonMiniGame() {
    UiSystem::getInstance()->unscheduleUpdate(this, &MiniGameMgr::onTimeToAbandon);
    UiSystem::getInstance()->scheduleUpdateOnce(0, this, &MiniGameMgr::onTimeToAbandon);
}

void MiniGameMgr::onTimeToAbandon(SystemEvent& /*event*/) {
    auto* handler = HandlerMiniGame::getInstance();
    // Leaving can be requested only in MGS_IN_GAME. While another answer is pending the attempt is
    // repeated with the next update; when idle or already leaving, nothing is left to do.
    if (handler->getState() == HandlerMiniGame::MGS_IN_GAME) {
        handler->requestLeaveMiniGame();
        ScriptMgr::getInstance()->clearScriptFile();  // it would play on until the room is back
    } else if (handler->isInMiniGame() && handler->getState() != HandlerMiniGame::MGS_REQUESTING_LEAVE) {
        abandonMiniGame();
    }
}

void MiniGameMgr::createPanelMiniGame(IScreen* screen) {
    destroyPanelMiniGame();
    m_panel = new PanelMiniGame(screen);
}

void MiniGameMgr::destroyPanelMiniGame() {
    PanelMiniGame* panel = m_panel.get();
    // The member is emptied before the panel is destroyed, so code that runs during the
    // destruction no longer finds it there. A panel with a parent is handed to removeChild(), and
    // only one without is deleted here, which avoids freeing it twice.
    m_panel = nullptr;
    if (!panel) return;
    if (IWindow* parent = panel->getParent()) {
        parent->removeChild(panel, true);
    } else {
        delete panel;
    }
}

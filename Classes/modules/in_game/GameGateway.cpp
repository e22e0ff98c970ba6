/*
 * Turns the enter and leave events of the theme and pvp handlers into one running game, a loop
 * with its reel, held in m_game. On entry prepareRoom starts the loading screen and ends the
 * former game, then a Game is put together and startGame hands its loop to the root time line. A
 * game ends from outside through endGame or by itself through onGameEnded. Both go through retire,
 * which empties m_game but keeps the ended game alive for the calls that follow.
 */
#include "modules/in_game/GameGateway.h"

#include "modules/daily_pvp/HandlerDailyPvp.h"
#include "modules/daily_pvp/rank/PanelDailyPvpRank.h"
#include "modules/in_game/ageOfSteam/AgeOfSteamGameRoom.h"
#include "modules/in_game/ageOfSteam/AgeOfSteamProxy.h"
#include "modules/in_game/ageOfSteam/AgeOfSteamReel.h"
#include "modules/in_game/ageOfSteam/HandlerAgeOfSteam.h"
#include "modules/in_game/HandlerTheme.h"
#include "modules/in_game/loops/DPSlotsProxy.h"
#include "modules/in_game/loops/NSlotsProxy.h"
#include "modules/in_game/loops/PSlotsProxy.h"
#include "modules/in_game/newMeowing/HandlerNewMeowing.h"
#include "modules/in_game/newMeowing/NewMeowingGameRoom.h"
#include "modules/in_game/newMeowing/NewMeowingProxy.h"
#include "modules/in_game/newMeowing/NewMeowingReel.h"
#include "modules/in_game/PutOff.h"
#include "modules/in_game/reels/NReel.h"
#include "modules/in_game/vikingTheme/ui/PanelVikingGameRoom.h"
#include "modules/in_game/vikingTheme/VikingProxy.h"
#include "modules/in_game/windows/PanelGameRoom.h"
#include "modules/in_game/zeus/ZeusGameRoom.h"
#include "modules/in_game/zeus/ZeusProxy.h"
#include "modules/in_game/zeus/ZeusReel.h"
#include "modules/loading/LoadingMgr.h"
#include "modules/newTournaments/room/PanelTournmentsIngameUI.h"
#include "modules/pvp/HandlerPvp.h"
#include "modules/scene/SceneMgr.h"
#include "platform/LogUtil.h"
#include "ui/UiSystem.h"
#include "utils/OnlyOne.h"

// Gives back the reference that startGame took with retain. This body runs before the members are
// destroyed, so the reel still exists while the loop is released.
GameGateway::Game::~Game() {
    if (loop) loop->release();
}

GameGateway* GameGateway::getInstance() { return onlyOne<GameGateway>(); }

// Themes, pvp, Age of Steam, New Meowing and Zeus share onLeave. Viking and daily pvp have leave
// handlers of their own, as Viking must look at the reason and daily pvp writes a log line first.
bool GameGateway::initialize() {
    auto* theme = HandlerTheme::getInstance();
    theme->registerEvent(HandlerThemeEvent::ENTER_THE_THEME, this, &GameGateway::onEnterTheTheme);
    theme->registerEvent(HandlerThemeEvent::ENTER_THE_THEME_FAILED, this, &GameGateway::onEnterFailed);
    theme->registerEvent(HandlerThemeEvent::LEAVE_THE_THEME, this, &GameGateway::onLeave);
    auto* viking = HandlerViking::getInstance();
    viking->registerEvent(HandlerVikingEvent::ENTER_VIKING_GAME, this, &GameGateway::onEnterVikingRoom);
    viking->registerEvent(HandlerVikingEvent::LEAVE_VIKING_GAME, this, &GameGateway::onLeaveVikingRoom);
    auto* pvp = HandlerPvp::getInstance();
    pvp->registerEvent(HandlerPvpEvent::PVP_ENTER_ROOM_RETURN, this, &GameGateway::onEnterPvpRoom);
    pvp->registerEvent(HandlerPvpEvent::PVP_ENTER_ROOM_FAIL, this, &GameGateway::onEnterPvpRoomFailed);
    pvp->registerEvent(HandlerPvpEvent::PVP_LEAVE_ROOM, this, &GameGateway::onLeave);
    SceneMgr::getInstance()->registerEvent(SceneMgrEvent::SCENE_TRANSITION_END, this, &GameGateway::onSceneChanged);
    auto* daily = HandlerDailyPvp::getInstance();
    daily->registerEvent(HandlerDailyPvpEvent::DAILY_PVP_ENTER_ROOM_RETURN, this, &GameGateway::onEnterDailyPvpRoom);
    daily->registerEvent(HandlerDailyPvpEvent::DAILY_PVP_ENTER_ROOM_FAIL, this,
                         &GameGateway::onEnterDailyPvpRoomFailed);
    daily->registerEvent(HandlerDailyPvpEvent::DAILY_PVP_LEAVE_ROOM, this, &GameGateway::onLeaveDailyPvpRoom);

    // The theme handler ends the loading screen of an entry that is refused.
    auto* steam = HandlerAgeOfSteam::getInstance();
    steam->registerEvent(HandlerAgeOfSteamEvent::ENTER_AGEOFSTEAM_GAME, this, &GameGateway::onEnterAgeOfSteamRoom);
    steam->registerEvent(HandlerAgeOfSteamEvent::LEAVE_AGEOFSTEAM_GAME, this, &GameGateway::onLeave);
    auto* meowing = HandlerNewMeowing::getInstance();
    meowing->registerEvent(HandlerNewMeowingEvent::ENTER_NEWMEOWING_GAME, this, &GameGateway::onEnterNewMeowingRoom);
    meowing->registerEvent(HandlerNewMeowingEvent::LEAVE_NEWMEOWING_GAME, this, &GameGateway::onLeave);
    auto* zeus = HandlerZeus::getInstance();
    zeus->registerEvent(HandlerZeusEvent::ENTER_ZEUS_GAME, this, &GameGateway::onEnterZeusRoom);
    zeus->registerEvent(HandlerZeusEvent::LEAVE_ZEUS_GAME, this, &GameGateway::onLeave);
    return true;
}

void GameGateway::onEnterScreen() {
    if (m_game) m_game->loop->onEnterScreen();
}

void GameGateway::onExitScreen() {
    if (m_game) m_game->loop->onExitScreen();
}

// This just passes the wish on to the loop; m_game is not touched here.
void GameGateway::requestLeaveGame() {
    if (m_game) m_game->loop->requestExitGame();
}

void GameGateway::endGame() {
    if (!m_game) return;
    // The pointer is taken before retire moves m_game away. The retired Game still holds its
    // reference, so the loop stays valid for the calls below.
    auto* loop = m_game->loop;
    // This comes before end, so that an end event raised there does not come back to onGameEnded.
    loop->unregisterEvent(this);
    retire();
    loop->end();
    loop->endStay();
    RootTimeLine::getInstance()->removeSubTimeLine(loop);
}

// The loop may be in the middle of its own call, as when it reports its end, so the Game is parked
// and not destroyed here. The move leaves m_game empty, and a nested endGame returns at once.
void GameGateway::retire() {
    m_endedGames.push_back(std::move(m_game));
    UiSystem::getInstance()->scheduleUpdateOnce(0, this, &GameGateway::onNextFrame);
}

// Here the loop itself reports its end or a skip, so unlike endGame this neither calls end nor
// takes it off the root time line. If a second event follows while m_game is empty, nothing
// happens.
void GameGateway::onGameEnded(IEvent& /*event*/) {
    if (!m_game) return;
    auto* loop = m_game->loop;
    retire();
    loop->endStay();
}

// The loading screen comes first: the change of scenes pauses whatever loop there is.
void GameGateway::prepareRoom(const char* logLine, int sceneId) {
    LogUtil::getInstance()->info("%s", logLine);
    SceneMgr::getInstance()->getScene(sceneId);
    PanelTournmentsIngameUI::getInstance()->initialize();
    LoadingMgr::getInstance()->startLoading(sceneId, SceneLoading::LOADING_PANEL_THEME);
    // The former game must be out of m_game before the caller builds the next one and passes it to
    // startGame.
    endGame();
}

void GameGateway::startGame(std::unique_ptr<Game> game) {
    PutOff::getInstance()->onRoomEntered();
    // The pointer is read out first, because game is empty after the move below.
    auto* loop = game->loop;
    loop->retain();
    m_game = std::move(game);
    // The listeners are in place before begin, so an end raised during begin is not missed.
    loop->registerEvent(TimeLineEvent::TIME_LINE_END, this, &GameGateway::onGameEnded);
    loop->registerEvent(TimeLineEvent::TIME_LINE_SKIP_BEGIN, this, &GameGateway::onGameEnded);
    loop->begin();
    RootTimeLine::getInstance()->addSubTimeLine(loop);
}

void GameGateway::onEnterTheTheme(IEvent& /*event*/) {
    prepareRoom("GameGateway::onEnterTheTheme", SceneMgr::SCENE_GAME);
    startInStandardRoom(new NSlotsProxy, NReel::ROLLING_STANDARD);
}

void GameGateway::onEnterPvpRoom() {
    prepareRoom("GameGateway::onEnterPvpRoom", SceneMgr::SCENE_GAME);
    startInStandardRoom(new PSlotsProxy, NReel::ROLLING_PVP);
}

void GameGateway::onEnterPvpRoomFailed(IEvent& event) {
    // The loading screen is ended first, and then the pvp handler deals with the result of the
    // entry.
    onEnterFailed(event);
    HandlerPvp::getInstance()->handlerEnterRoomErr(HandlerPvp::getInstance()->getEnterRoomResult());
}

void GameGateway::onEnterDailyPvpRoom() {
    prepareRoom("GameGateway::onEnterDailyPvpRoom", SceneMgr::SCENE_GAME);
    // The rank panel is made ready after the scene has been prepared and before the loop begins.
    PanelDailyPvpRank::getInstance()->initialize();
    startInStandardRoom(new DPSlotsProxy, NReel::ROLLING_STANDARD);
}

void GameGateway::onEnterDailyPvpRoomFailed(IEvent& event) {
    LogUtil::getInstance()->info("GameGateway::onEnterDailyPvpRoomFailed");
    onEnterFailed(event);
}

void GameGateway::onLeaveDailyPvpRoom(IEvent& event) {
    LogUtil::getInstance()->info("GameGateway::onLeaveDailyPvpRoom");
    onLeave(event);
}

// Theme, pvp and daily pvp rooms use the same panel and differ in loop and rolling type.
// prepareRoom has to come first, so that the former game has ended before the rollers get a new
// reel.
void GameGateway::startInStandardRoom(SlotsProxy* loop, int rollingType) {
    auto* room = PanelGameRoom::getInstance();
    room->resetRollersBg();

    auto game = std::make_unique<Game>();
    game->loop = loop;
    game->reel = std::make_unique<NReel>(room->getRollers(), GameDefine::ROWS, rollingType);
    // The loop gets a plain pointer, while the Game owns the reel and keeps it for as long as it
    // holds the loop.
    loop->setReel(game->reel.get());
    startGame(std::move(game));
}

void GameGateway::onEnterVikingRoom(IEvent& event) {
    // This is tested before prepareRoom, so without the scene the loading screen ends towards the
    // lobby and no game is touched.
    if (!SceneMgr::getInstance()->getScene(SceneMgr::SCENE_VIKING)) return onEnterFailed(event);
    prepareRoom("GameGateway::onEnterVikingRoom", SceneMgr::SCENE_VIKING);

    auto game = std::make_unique<Game>();
    auto reel = std::make_unique<VikingReel>(PanelVikingGameRoom::getInstance()->getRollers());
    auto* loop = new VikingProxy("VikingProxy");
    // The reel is handed over through the typed local before it moves into the Game. Moving the
    // unique_ptr does not move the object, so the loop's pointer stays valid.
    loop->setReel(reel.get());
    game->loop = loop;
    game->vikingReel = std::move(reel);
    startGame(std::move(game));
}

// On the way to another theme the loading screen stays.
void GameGateway::onLeaveVikingRoom(HandlerVikingEvent& event) {
    // A way to the lobby includes the change of scenes in onLeave; for other reasons just the game
    // ends.
    if (event.leaveReason == HandlerViking::LEAVE_TO_LOBBY) return onLeave(event);
    endGame();
}

// A change of themes that the server refuses ends in the lobby, without a word from the room's handler.
void GameGateway::onSceneChanged(IEvent& /*event*/) {
    // After onLeave the game has already ended when the lobby arrives, and endGame then finds
    // nothing to do.
    if (SceneMgr::getInstance()->getCurrSceneId() == SceneMgr::SCENE_LOBBY) endGame();
}

// A package without the room leads back to the lobby.
template <class Loop, class ThemeReel, class Room>
void GameGateway::enterSpecialRoom(const char* logLine, int sceneId) {
    if (!SceneMgr::getInstance()->getScene(sceneId)) {
        // prepareRoom would end the former game, but it is not reached on this path. The theme
        // handler is then asked to leave the current theme, where onEnterVikingRoom merely ends
        // the loading screen.
        endGame();
        auto* theme = HandlerTheme::getInstance();
        theme->requestLeaveTheme(theme->getCurrThemeId(), HandlerTheme::LEAVE_TO_LOBBY);
        return;
    }
    prepareRoom(logLine, sceneId);
    auto game = std::make_unique<Game>();
    auto* loop = new Loop;
    game->loop = loop;
    game->reel = std::make_unique<ThemeReel>(Room::getInstance()->getRollers(), GameDefine::ROWS);
    loop->setReel(game->reel.get());
    startGame(std::move(game));
}

void GameGateway::onEnterAgeOfSteamRoom() {
    enterSpecialRoom<AgeOfSteamProxy, AgeOfSteamReel, AgeOfSteamGameRoom>("GameGateway::onEnterAgeOfSteamRoom",
                                                                          SceneMgr::SCENE_AGE_OF_STEAM);
}

void GameGateway::onEnterNewMeowingRoom() {
    enterSpecialRoom<NewMeowingProxy, NewMeowingReel, NewMeowingGameRoom>("GameGateway::onEnterNewMeowingRoom",
                                                                          SceneMgr::SCENE_NEW_MEOWING);
}

void GameGateway::onEnterZeusRoom() {
    enterSpecialRoom<ZeusProxy, ZeusReel, ZeusGameRoom>("GameGateway::onEnterZeusRoom", SceneMgr::SCENE_ZEUS);
}

// A game that is still in m_game is not ended here; onSceneChanged does that once the lobby is the
// current scene.
void GameGateway::onEnterFailed(IEvent& /*event*/) {
    LoadingMgr::getInstance()->endLoading(SceneMgr::SCENE_LOBBY, SceneLoading::LOADING_PANEL_THEME);
}

void GameGateway::onLeave(IEvent& /*event*/) {
    // The game ends before the change of scenes is asked for, so its loop is no longer in m_game
    // when the transition starts.
    endGame();
    SceneMgr::getInstance()->switchSceneTo(SceneMgr::SCENE_LOBBY);
}

/*
 * Moves windows that exist once from scene to scene, choosing them by the kind of room and the
 * scene id. Events of the room handlers only set m_mode; the end of a scene transition then takes
 * down what was placed before and runs the steps of the first table row that fits. Steps hand
 * their windows to place(), which notes them in m_placed for the next removal. A room's event
 * therefore has to arrive before the transition it belongs to, or the row is chosen by the old
 * mode.
 */
#include "modules/scene/CrossSceneMgr.h"

#include <algorithm>
#include <utility>

#include "custom_controls/PanelMaskParticle.h"
#include "modules/daily_pvp/HandlerDailyPvp.h"
#include "modules/daily_pvp/rank/PanelDailyPvpRank.h"
#include "modules/in_game/ageOfSteam/HandlerAgeOfSteam.h"
#include "modules/in_game/HandlerTheme.h"
#include "modules/in_game/newMeowing/HandlerNewMeowing.h"
#include "modules/in_game/vikingTheme/HandlerViking.h"
#include "modules/in_game/windows/PanelGameRoom.h"
#include "modules/in_game/zeus/HandlerZeus.h"
#include "modules/jackpot/PanelJackpot.h"
#include "modules/lobby/PanelLobby.h"
#include "modules/lobby/themes/HandlerLobby.h"
#include "modules/meta_game/HandlerMetaGame.h"
#include "modules/meta_game/PanelMetagameInfo.h"
#include "modules/newTournaments/HandlerNewTournaments.h"
#include "modules/newTournaments/room/PanelTournmentsIngameUI.h"
#include "modules/pvp/HandlerPvp.h"
#include "modules/pvp/room/PanelPvp.h"
#include "modules/scene/SceneMgr.h"
#include "modules/top_bar/PanelInsurance.h"
#include "modules/top_bar/PanelLevelInfo.h"
#include "modules/top_bar/PanelTopPalette.h"
#include "platform/LogUtil.h"
#include "ui/CoordinateUtil.h"
#include "utils/OnlyOne.h"

// The first row that fits counts. What slides out from under the top bar comes before it.
const std::vector<CrossSceneMgr::Row>& CrossSceneMgr::getTable() {
    using Mgr = CrossSceneMgr;
    using Scene = SceneMgr;
    constexpr Step level = &Mgr::addLevelInfo;
    constexpr Step insurance = &Mgr::addInsurance;
    constexpr Step board = &Mgr::addJackpotBoard;
    constexpr Step mask = &Mgr::addParticleMask;
    constexpr Step tournament = &Mgr::addTournamentPanels;
    // The flags stand for lobby, setting, gold lines, events and news, and mall, in that order.
    // The lobby's bar asks for all but the first, bareBar for none.
    constexpr Step lobbyBar = &Mgr::addTopBar<false, true, true, true, true>;
    constexpr Step roomBar = &Mgr::addTopBar<true, true, false, false, true>;
    constexpr Step settingsBar = &Mgr::addTopBar<false, true, false, false, false>;
    constexpr Step bareBar = &Mgr::addTopBar<false, false, false, false, false>;
    // Copied into two rows of the table, so it has to be initialized before the table.
    static const std::vector<Step> specialRoom = {level, insurance, board, roomBar, &Mgr::addJackpot, mask, tournament};
    // clang-format off
    static const std::vector<Row> table = {
        {{MODE_STANDARD}, {Scene::SCENE_GAME},
         {level, insurance, board, roomBar, &Mgr::addThemeJackpot, &Mgr::addMetaGame, mask, tournament}},
        {{MODE_STANDARD}, {Scene::SCENE_MINI_GAME}, {level, bareBar, insurance}},

        {{MODE_PVP}, {Scene::SCENE_GAME}, {&Mgr::addPvpTitleBar<true>, &Mgr::addPvpRoomParts, mask}},
        {{MODE_PVP}, {Scene::SCENE_MINI_GAME}, {&Mgr::addPvpTitleBar<false>}},

        {{MODE_DAILY_PVP}, {Scene::SCENE_GAME}, {level, insurance, board, roomBar, mask, &Mgr::addDailyPvpPanels}},
        {{MODE_DAILY_PVP}, {Scene::SCENE_DAILY_PVP_BONUS}, {level, bareBar, insurance}},

        {{MODE_VIKING}, {Scene::SCENE_VIKING}, {level, insurance, roomBar, tournament}},
        {{MODE_VIKING}, {Scene::SCENE_FORT_KNOX, Scene::SCENE_MLP_BONUS}, {settingsBar}},

        {{MODE_AGE_OF_STEAM}, {Scene::SCENE_AGE_OF_STEAM},
         {level, insurance, board, roomBar, &Mgr::addJackpot, &Mgr::addMetaGame, mask, tournament}},
        {{MODE_AGE_OF_STEAM}, {Scene::SCENE_AGE_OF_STEAM_MINI_GAME}, {level, bareBar, insurance}},
        {{MODE_NEW_MEOWING}, {Scene::SCENE_NEW_MEOWING}, specialRoom},
        {{MODE_NEW_MEOWING}, {Scene::SCENE_NEW_MEOWING_MINI_GAME}, {level, bareBar, mask}},
        {{MODE_ZEUS}, {Scene::SCENE_ZEUS}, specialRoom},
        {{MODE_ZEUS}, {Scene::SCENE_ZEUS_MINI_GAME}, {level, bareBar, mask}},

        {{MODE_PVP}, {Scene::SCENE_LOBBY}, {level, lobbyBar, insurance, &Mgr::offerPvpSeat}},
        {{}, {Scene::SCENE_LOBBY}, {level, insurance, lobbyBar, &Mgr::offerPvpSeat}},
    };
    // clang-format on
    return table;
}

CrossSceneMgr* CrossSceneMgr::getInstance() { return onlyOne<CrossSceneMgr>(); }

bool CrossSceneMgr::initialize() {
    using Mgr = CrossSceneMgr;
    SceneMgr::getInstance()->registerEvent(SceneMgrEvent::SCENE_TRANSITION_END, this, &Mgr::onSceneTransitionEnd);
    // Entering sets the room's mode, leaving falls back to MODE_STANDARD. For Zeus, entering sets
    // 6, so scene 16 finds its row; under mode 0 no row holds scene 16, and it would get no
    // windows.
    const auto follow = [this](IEventDispatcher* room, const std::string& entered, const std::string& left, Step set) {
        room->registerEvent(entered, this, set);
        room->registerEvent(left, this, &Mgr::onRoomChanged<MODE_STANDARD>);
    };
    follow(HandlerTheme::getInstance(), HandlerThemeEvent::ENTER_THE_THEME, HandlerThemeEvent::LEAVE_THE_THEME,
           &Mgr::onRoomChanged<MODE_STANDARD>);
    follow(HandlerPvp::getInstance(), HandlerPvpEvent::PVP_ENTER_ROOM_RETURN, HandlerPvpEvent::PVP_LEAVE_ROOM,
           &Mgr::onRoomChanged<MODE_PVP>);
    follow(HandlerDailyPvp::getInstance(), HandlerDailyPvpEvent::DAILY_PVP_ENTER_ROOM_RETURN,
           HandlerDailyPvpEvent::DAILY_PVP_LEAVE_ROOM, &Mgr::onRoomChanged<MODE_DAILY_PVP>);
    follow(HandlerViking::getInstance(), HandlerVikingEvent::ENTER_VIKING_GAME, HandlerVikingEvent::LEAVE_VIKING_GAME,
           &Mgr::onRoomChanged<MODE_VIKING>);
    follow(HandlerAgeOfSteam::getInstance(), HandlerAgeOfSteamEvent::ENTER_AGEOFSTEAM_GAME,
           HandlerAgeOfSteamEvent::LEAVE_AGEOFSTEAM_GAME, &Mgr::onRoomChanged<MODE_AGE_OF_STEAM>);
    follow(HandlerNewMeowing::getInstance(), HandlerNewMeowingEvent::ENTER_NEWMEOWING_GAME,
           HandlerNewMeowingEvent::LEAVE_NEWMEOWING_GAME, &Mgr::onRoomChanged<MODE_NEW_MEOWING>);
    follow(HandlerZeus::getInstance(), HandlerZeusEvent::ENTER_ZEUS_GAME, HandlerZeusEvent::LEAVE_ZEUS_GAME,
           &Mgr::onRoomChanged<MODE_ZEUS>);
    HandlerNewTournaments::getInstance()->registerEvent(HandlerNewTournamentsEvent::ENTER_THEME_RECEIVE_ROUND_ID, this,
                                                        &Mgr::onRoundId);
    return true;
}

void CrossSceneMgr::terminate() {
    reset();
    // The others went with their scene.
    auto* bar = PanelTopPalette::getInstance();
    // After a scene that gives it no place, the bar has no parent and is deleted here. A bar that
    // still has a parent is left alone.
    if (!bar->getParent()) delete bar;
}

bool CrossSceneMgr::reset() {
    // m_root and m_placed stay as they are, so the next transition can still take down what is
    // placed now.
    m_mode = MODE_STANDARD;
    m_sceneId = 0;
    return true;
}

void CrossSceneMgr::onSceneTransitionEnd(SceneMgrEvent& event) {
    LogUtil::getInstance()->debug("CrossSceneMgr::SCENE_TRANSITION_END");
    // Kept up to date even when the screen is the same and the windows stay, because onRoundId()
    // reads it.
    m_sceneId = event.sceneId;
    if (m_root == event.screen) return;
    if (m_root) takeWindows();
    // place() adds to m_root, so it has to name the new screen before addWindows() runs.
    m_root = event.screen;
    if (m_root) addWindows();
    settleTopBar();
}

// The round may be told when the room is on the screen already.
void CrossSceneMgr::onRoundId() {
    for (const Row& row : getTable()) {
        // A row without modes doesn't count here, unlike in addWindows(). In mode 0 and scene 3
        // the first row passes and has the tournament step; in the mini game, scene 4, the fitting
        // row lacks it and nothing happens.
        if (!m_root || !std::ranges::count(row.modes, m_mode) || !std::ranges::count(row.sceneIds, m_sceneId)) continue;
        if (std::ranges::count(row.steps, &CrossSceneMgr::addTournamentPanels)) addTournamentPanels();
    }
}

void CrossSceneMgr::takeWindows() {
    // The exchange leaves m_placed empty for the next scene. A window may be gone by now or have
    // been taken out elsewhere, so both are checked first.
    for (const auto& window : std::exchange(m_placed, {})) {
        if (window && window->getParent()) window->getParent()->removeChild(window.get(), false);
    }
    if (auto* tokens = PanelTopPalette::getInstance()->getMetaGameInfoPanel()) tokens->reset();
    // Reset whether or not they were placed; addDailyPvpPanels() and addTournamentPanels() set
    // them up again.
    PanelDailyPvpRank::getInstance()->reset();
    PanelTournmentsIngameUI::getInstance()->reset();
}

void CrossSceneMgr::addWindows() {
    // The order of the table decides. In the lobby, MODE_PVP gets the row made for it, while mode
    // 6 passes that one by and takes the last row, whose empty modes fit any mode.
    const auto row = std::ranges::find_if(getTable(), [this](const Row& row) {
        return (row.modes.empty() || std::ranges::count(row.modes, m_mode)) &&
               std::ranges::count(row.sceneIds, m_sceneId);
    });
    // SCENE_LOADING and SCENE_MALL, for example, have no row: the old windows are taken down and
    // none come in.
    if (row == getTable().end()) return;
    for (const Step step : row->steps) (this->*step)();
}

void CrossSceneMgr::settleTopBar() {
    auto* bar = PanelTopPalette::getInstance();
    if (!bar->isInited()) return;
    bar->closeLevelInfo(true);
    // The last scene is the main scene before this one. On the way from the lobby to a game, it is
    // SCENE_LOBBY when the loading screen appears, so the insurance panel closes; when the game
    // appears it is SCENE_LOADING, and the panel is left alone.
    if (SceneMgr::getInstance()->getLastSceneId() != SceneMgr::SCENE_LOADING) {
        if (auto* insurance = bar->getInsurancePanel()) insurance->close();
        bar->detectionGrowingCoinsState();
    }
    if (auto* jackpot = bar->getJackPotPanel()) jackpot->switchedJackpotShowState(m_sceneId);
}

void CrossSceneMgr::place(IWindow* window, IWindow* parent, uint32_t index) {
    // Only a window that was really added is noted for removal. With no parent given, m_root must
    // be set; onSceneTransitionEnd() and onRoundId() check that before they run a step.
    if ((parent ? parent : m_root.get())->addChild(window, index)) m_placed.emplace_back(window);
}

// --- The steps. The parts of the top bar are null while it isn't built.

template <bool LOBBY, bool SETTING, bool GOLD_LINES, bool EVENTS_AND_NEWS, bool MALL>
void CrossSceneMgr::addTopBar() {
    auto* bar = PanelTopPalette::getInstance();
    if (!bar->isInited()) return;
    place(bar);
    bar->showComponents(LOBBY, SETTING, GOLD_LINES, EVENTS_AND_NEWS, MALL);
}

void CrossSceneMgr::addLevelInfo() { place(PanelTopPalette::getInstance()->getLevelInfoPanel()); }
void CrossSceneMgr::addInsurance() { place(PanelTopPalette::getInstance()->getInsurancePanel()); }
void CrossSceneMgr::addJackpotBoard() { place(PanelTopPalette::getInstance()->getJackpotBBSPanel()); }
void CrossSceneMgr::addJackpot() { place(PanelTopPalette::getInstance()->getJackPotPanel()); }

void CrossSceneMgr::addThemeJackpot() {
    const int themeId = HandlerTheme::getInstance()->getCurrThemeId();
    if (!HandlerLobby::getInstance()->isFeature(themeId, MsgThemeFeatureInfo::TF_NO_JACKPOT)) addJackpot();
}

void CrossSceneMgr::addMetaGame() {
    auto* tokens = PanelTopPalette::getInstance()->getMetaGameInfoPanel();
    if (!tokens || !HandlerMetaGame::getInstance()->isAboutMetagame()) return;
    place(tokens);
    tokens->updateInfo();
    auto* container = PanelChildOperContainer::getCurrent();
    // The tokens stay placed when there is no container.
    if (!container) return;
    place(container);
    CoordinateUtil::centerWindow(container);
    container->resetNormalContainer();
}

template <bool BUTTONS>
void CrossSceneMgr::addPvpTitleBar() {
    auto* bar = PanelPvp::getInstance()->getTitleBar();
    if (!bar) return;
    place(bar);
    // BUTTONS switches the first two components together: on in the room, off in its mini game.
    bar->showComponents(BUTTONS, BUTTONS, false);
}

void CrossSceneMgr::addPvpRoomParts() {
    auto* pvp = PanelPvp::getInstance();
    auto* room = PanelGameRoom::getInstance();
    // These go into the game room's panel, which is asked for the index again for each part. They
    // are noted in m_placed all the same, so the next change of scene takes them out.
    for (IWindow* part : pvp->getRoomParts()) place(part, room, room->getPvpChildIndex());
    pvp->setPvpMaskVisible(false);
    pvp->resetPlayListPos();
    pvp->resetBuffPos();
}

void CrossSceneMgr::addDailyPvpPanels() {
    auto* ranks = PanelDailyPvpRank::getInstance();
    if (!ranks->isInited()) return;
    // Placed from back to front, so the main menu ends up foremost. The positions are reset once
    // all five are in.
    place(ranks->getDPMyHistory());
    place(ranks->getDPRankTop3());
    place(ranks->getDPAllPrizes());
    place(ranks->getDPRankChildMenu());
    place(ranks->getDPRankMainMenu());
    ranks->resetMyHisBasePos();
    ranks->resetTop3BasePos();
    ranks->resetAllPrizesBasePos();
    ranks->resetMenu2BasePos();
    ranks->resetMenu1BasePos();
    ranks->initDainlyPvpPanel();
}

void CrossSceneMgr::offerPvpSeat() {
    // This step places nothing. It stands last in both lobby rows, after the bar, and waits for a
    // bar that is built.
    if (PanelTopPalette::getInstance()->isInited()) HandlerPvp::getInstance()->checkUpPvpRepeatEnter();
}

void CrossSceneMgr::addParticleMask() {
    auto* lobby = PanelLobby::getInstance();
    auto* mask = lobby->getPanelMaskParticle();
    if (!mask) return;
    place(mask);
    lobby->setParticleMaskViewState(false);
    CoordinateUtil::centerWindow(mask);
}

void CrossSceneMgr::addTournamentPanels() {
    auto* tournament = PanelTournmentsIngameUI::getInstance();
    // Without a current round, what the last one left is reset and nothing is placed. If the id
    // comes later, onRoundId() runs this step again.
    if (HandlerNewTournaments::getInstance()->getCurRoundId() <= 0) return tournament->reset();  // of the last one
    if (!tournament->isInited()) return;
    for (IWindow* panel : tournament->getPanels()) place(panel);
    tournament->resetRankingPanelBasePos();
    tournament->resetNotStartPanelBasePos();
    tournament->resetThreeMenuBasePos();
    tournament->resetSecondMenuBasePos();
    tournament->resetMainMenuBasePos();
    tournament->initTournmentsIngameUiPanel();
}

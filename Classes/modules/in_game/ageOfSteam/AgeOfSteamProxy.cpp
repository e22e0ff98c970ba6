/*
 * Runs a stay in the Age of Steam room on top of SpecialProxy. Leaving the screen stores the icons
 * on the reels and resets the rollers, and coming back puts the icons on again. Free spins get a
 * looping fire behind their bet panel, which the first request creates and the start of the
 * summary removes. The bonus game is created by the common factory under this theme's id.
 */
#include "modules/in_game/ageOfSteam/AgeOfSteamProxy.h"

#include "modules/in_game/ageOfSteam/AgeOfSteamGameRoom.h"
#include "modules/in_game/minigame/MiniGameFactory.h"
#include "modules/scene/SceneMgr.h"

AgeOfSteamProxy::AgeOfSteamProxy()
    : SpecialProxy({AgeOfSteamGameRoom::getInstance(), SceneMgr::SCENE_AGE_OF_STEAM, "AgeOfSteamBgAnimationParetn"},
                   "AgeOfSteamProxy", FIRST_NID) {}

void AgeOfSteamProxy::onExitScreen() {
    // The result must be read before resetRoller. If the screen is left twice without a return,
    // the first result stays, as the reels have been reset since.
    if (!m_shownIcons) m_shownIcons = getSpecialReel().getResult();
    getSpecialReel().resetRoller();
    SpecialProxy::onExitScreen();
}

// Back from a download, the player finds the reels as he left them.
void AgeOfSteamProxy::onEnterScreen() {
    // The exchange empties the store, so that the next exit saves a fresh result. On the first
    // entry there is nothing to restore.
    if (const auto icons = std::exchange(m_shownIcons, std::nullopt)) {
        initIcons();
        getSpecialReel().showResult(*icons);
    }
    SpecialProxy::onEnterScreen();
}

TimeLine* AgeOfSteamProxy::createThemeBonusATL(const IMiniGameATL::MINIGAME_BASEINFO_tag& info) {
    IMiniGameATL::MINIGAME_BASEINFO_tag game = info;
    game.miniGameId = GameDefine::THEME_AGE_OF_STEAM;
    return MiniGameFactory::getInstance()->createMiniGameATL(game);
}

void AgeOfSteamProxy::requestFreeSpin() {
    playFreeSpinBet();
    BettingProxy::requestFreeSpin();
}

void AgeOfSteamProxy::playFreeSpinBet() {
    constexpr uint32_t BEHIND_THE_FIGURE =
        IWindow::NODE_LAYER_FLAG_BACK | IWindow::NODE_LAYER_UPDATE_POSITION | IWindow::NODE_LAYER_LISTEN_UPDATE;
    hideFreeSpinBet();
    // Each free spin comes through here, but a fire that still burns is kept, so fires don't pile
    // up.
    if (!m_freeSpinFire) {
        m_freeSpinFire = new MovieClipATL({.clipName = "movie_clips/free_spin_02.xml",
                                           .window = m_room.freeSpinBetPanel,
                                           .loops = 99999,
                                           .position = {0, 23},
                                           .flags = BEHIND_THE_FIGURE},
                                          "FreeSpinFireATL");
        addSubTimeLine(m_freeSpinFire.get());
    }
    showFreeSpinBet();
}

void AgeOfSteamProxy::onFreeSpinSummaryATLStart(TimeLineEvent& event) {
    SpecialProxy::onFreeSpinSummaryATLStart(event);
    removePart(m_freeSpinFire);
}

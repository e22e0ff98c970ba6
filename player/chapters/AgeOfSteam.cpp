// Age of Steam: both near wins, free spins with their bet fire, the pick bonus, the scatter game, and the jackpot.
#include "modules/in_game/HandlerFreeSpinControl.h"
#include "modules/in_game/HandlerNewRolling.h"
#include "modules/in_game/HandlerScatterGame.h"
#include "modules/in_game/HandlerTheme.h"
#include "modules/scene/SceneMgr.h"
#include "player/Tour.h"

namespace {

constexpr int STEAM = GameDefine::THEME_AGE_OF_STEAM;

// Gives the path of the first target from 1 to 10 that can be pressed, or an empty string when the
// panel isn't there or no target is left. If targets 1 and 2 can't be pressed but 3 can, the
// answer is "m_PicMain/m_Button3".
std::string chooseTarget() {
    if (!Finger::find("m_PanelPickACard")) return {};
    for (int target = 1; target <= 10; ++target) {
        const std::string button = "m_PicMain/m_Button" + std::to_string(target);
        if (Finger::canPress(button)) return button;
    }
    return {};
}

Story playPickBonus(Tour& tour) {
    co_await tour.spinUntil([] { return Finger::find("MsgBoxBonusGameStart") != nullptr; }, "the pick bonus");
    co_await tour.look("rules");
    co_await tour.tap("MsgBoxBonusGameStart/m_BtnStart");
    co_await tour.look("pick_a_target");
    // These three targets are named so that the pictures show the same choices in each run. The
    // panel is awaited again before each tap, and the pause gives one target time to finish before
    // the next.
    for (const char* target : {"m_Button3", "m_Button7", "m_Button5"}) {
        co_await tour.untilWindow("m_PanelPickACard");
        co_await tour.tap(target);
        co_await tour.watch("target", 2, 0.7F);
        co_await tour.pause(2.2F);
    }
    co_await tour.look("all_targets", 0);
    co_await tour.untilWindow("MsgBoxBonusGameAward");
    co_await tour.look("award");
    co_await tour.tap("MsgBoxBonusGameAward/m_BtnOk");
}

Story playAgeOfSteam(Tour& tour) {
    co_await tour.reachLobby();
    co_await tour.enterTheme(STEAM);
    tour.savePicture("room");
    co_await tour.insist("m_BtnPayTable");
    co_await tour.look("pay_table");
    co_await tour.pressBack();
    co_await tour.insist("m_BtnSpinStart");
    co_await tour.look("win", 7.6F);

    const auto* reels = HandlerNewRolling::getInstance();
    // Both flags must be true at the same moment, so a spin with only one near win doesn't end the
    // search. The two looks that follow are timed to the same spin, one after the other.
    co_await tour.spinUntil([reels] { return reels->isNearWin1() && reels->isNearWin2(); }, "both near wins");
    co_await tour.look("near_win_of_free_spins", 3.2F);
    co_await tour.look("near_win_of_the_bonus", 3.8F);
    co_await tour.carryOnUntil([] { return Finger::find("m_PanelFreespinBet") != nullptr; }, 60, "the bet fire");
    co_await tour.watch("bet_fire", 2, 0.4F);

    // Begins by spinning, so it needs the room to be open, and it ends with the award box
    // confirmed.
    co_await playPickBonus(tour);

    co_await tour.spinUntil([] { return HandlerScatterGame::getInstance()->isAvailableIn(STEAM); }, "the scatter game");
    co_await tour.look("scatter_game", 17);
    // The jackpots are opened only now, after the other games have been seen, and just before the
    // spins that look for one.
    tour.openFeature(FEATURE_JACKPOTS);
    co_await tour.spinUntil([] { return HandlerGame::getInstance()->isJackpotWin(); }, "the jackpot");
    co_await tour.look("jackpot", 6);
    co_await tour.leaveRoom();
}

// The target chooser is added as a way on only if the chapter was registered.
const bool registered = Tour::addChapter("AgeOfSteam", playAgeOfSteam) && Tour::addWayOn(chooseTarget);

}  // namespace

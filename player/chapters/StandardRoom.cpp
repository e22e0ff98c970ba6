// What the standard machines have: big wins, free spins, auto spin, the pay table; special wilds and the scatter game.
#include "modules/in_game/HandlerGame.h"
#include "modules/in_game/HandlerScatterGame.h"
#include "modules/in_game/HandlerTheme.h"
#include "modules/lobby/themes/HandlerLobby.h"
#include "modules/role/HandlerRole.h"
#include "modules/scene/SceneMgr.h"
#include "player/Tour.h"

namespace {

constexpr const char* SUMMARY = "MsgBoxFreeSpinsAward";
// The button of the box that introduces a theme. It is awaited in playGoldenAnchor and also
// registered as a way on at the end of the file.
constexpr const char* INTRODUCTION = "m_PanelIntroduction/m_BtnOk";

Story playLighthouseBay(Tour& tour) {
    co_await tour.enterTheme(1);
    co_await tour.insist("m_BtnPayTable");
    // The table opens on m_PanelAwardInfo, with a page on either side. Dragging by -300 brings
    // m_PanelLineInfo, 300 leads back, and another 300 goes on to the jackpot's rule. Each drag
    // must name the panel that is showing at that moment.
    co_await tour.drag("m_PanelAwardInfo", -300, 0);
    co_await tour.look("pay_lines", 1);
    co_await tour.drag("m_PanelLineInfo", 300, 0);
    co_await tour.look("pays", 1);
    co_await tour.drag("m_PanelAwardInfo", 300, 0);
    co_await tour.look("jackpot_rule", 1);
    co_await tour.pressBack();

    co_await tour.spinUntil([] { return HandlerGame::getInstance()->getBigWinCoins() > 0; }, "a big win");
    const auto* role = HandlerRole::getInstance();
    // Taken right after the win, while its coins are still held back from the display. A lower
    // figure means that they are being released.
    const int64_t held = role->getAddCoinsForDisplay();
    co_await tour.carryOnUntil([=] { return role->getAddCoinsForDisplay() < held; }, 30, "its coins");
    co_await tour.look("big_win", 1.5F);
    co_await tour.spinUntil([] { return HandlerTheme::getInstance()->getFreeCount() > 0; }, "free spins");
    co_await tour.look("free_spins_won", 4.5F);
    // The count goes down as free spins are used, so this waits until five or fewer are left. From
    // ten, for example, five have to be played; a win of fewer than six would pass at once.
    co_await tour.carryOnUntil([] { return HandlerTheme::getInstance()->getFreeCount() < 6; }, 200, "a few free spins");
    co_await tour.look("free_spins", 1);
    co_await tour.carryOnUntil([] { return Finger::find(SUMMARY); }, 400, "the end of the free spins");
    co_await tour.look("free_spin_summary");

    co_await tour.untilSpinIsPossible();
    co_await tour.insist("m_BtnMaxLine");
    // Auto spin is there from level 2 on, so the button is pressed only after this level is
    // reached. The pause and the second wait let the room become ready for a press again.
    co_await tour.spinUntil([=] { return role->getLevel() >= 2; }, "the level that has auto spin");
    co_await tour.pause(1);
    co_await tour.untilSpinIsPossible();
    co_await tour.insist("m_BtnAutoSpins");
    co_await tour.look("auto_spin_menu");
    co_await tour.tap("m_BtnLimitlessSpin");
    co_await tour.look("auto_spin", 0.5F);
    co_await tour.insist("m_BtnSpinStop");
    co_await tour.spinUntil([] { return HandlerGame::getInstance()->getBonusChangeSpeedIndex() > 0; }, "anticipation");
    co_await tour.pause(3.8F);
    co_await tour.watch("anticipation", 2, 0.25F);
    co_await tour.leaveRoom();
}

Story playGoldenAnchor(Tour& tour) {
    // The theme has to be ready before it is pressed. That may take a while, hence the limit of
    // 120.
    co_await tour.carryOnUntil([] { return Tour::isThemeReady(2); }, 120, "the second theme");
    co_await tour.insist("theme2");
    co_await tour.look("loading", 1);
    co_await tour.untilWindow(INTRODUCTION, 30);
    co_await tour.look("introduction");
    co_await tour.insist("m_BtnBet");
    co_await tour.insist("m_BtnBet");
    co_await tour.spinUntil([] { return HandlerGame::getInstance()->isWildSpeci(); }, "special wilds");
    co_await tour.look("special_wilds", 4);
    const auto* scatterGame = HandlerScatterGame::getInstance();
    // The layouts are empty for a spin without a scatter game, so the first result that has some
    // marks its start.
    co_await tour.spinUntil([=] { return !scatterGame->getSpinResult().layouts.empty(); }, "the scatter game");
    co_await tour.look("scatter_game", 8);
    co_await tour.carryOnUntil([] { return Finger::find(SUMMARY); }, 100, "the end of the scatter game");
    co_await tour.look("scatter_game_summary");
    co_await tour.leaveRoom();
}

Story playPearlDiver(Tour& tour) {
    // Asked before the press, because going through the boxes unlocks the theme and would change
    // the answer. Only a locked theme brings the question and then the confirmation; with an open
    // one, waiting for these buttons would be in vain.
    const bool isLocked = !HandlerLobby::getInstance()->isUnlocked(3);
    co_await tour.insist("theme3");
    if (isLocked) {
        co_await tour.tap("MsgBoxCommon/m_BtnYes");
        co_await tour.tap("MsgBoxCommon/m_BtnOk");
    }
    co_await tour.untilSpinIsPossible();
    tour.savePicture("pearl_diver");
}

Story play(Tour& tour) {
    co_await tour.reachLobby();
    co_await playLighthouseBay(tour);
    co_await playGoldenAnchor(tour);
    co_await playPearlDiver(tour);
}

// The && adds the way on only if the chapter was added. Registering the button lets a tour get
// past the introduction wherever it comes up.
const bool registered = Tour::addChapter("StandardRoom", play) && Tour::addWayOn(INTRODUCTION);

}  // namespace

/*
 * Drives a logged-in player through the lobby into a room and plays the server's part in a spin.
 * The constructor passes the terms box and ends in the lobby; enterTheme then waits for the
 * package, the scene and a spin button that can be pressed. Once a test has taken the spins over,
 * pressSpin returns when the request has arrived, and answer or refuse sends the reply. Waiting
 * steps the game, so nothing moves on between these calls by itself.
 */
#include "tests/support/SlotRun.h"

#include <gtest/gtest.h>

#include "modules/in_game/HandlerTheme.h"
#include "modules/in_game/reels/PanelRoller.h"
#include "modules/in_game/reels/RollIcon.h"
#include "modules/in_game/windows/PanelGameRoom.h"
#include "modules/in_game/windows/PanelSpinBar.h"
#include "modules/loading/ThemeResMgr.h"
#include "modules/lobby/account/MsgBoxTermsOfServices.h"
#include "modules/lobby/PanelLobby.h"
#include "modules/lobby/themes/HandlerLobby.h"
#include "modules/scene/SceneMgr.h"
#include "ui/controls/Button.h"

namespace {

// Row by row from the first: the cell at row 1, column 0 becomes number 5.
std::vector<IconCell> toCells(const SlotRun::Grid& icons) {
    std::vector<IconCell> cells;
    for (const auto& row : icons) {
        for (const int icon : row) cells.push_back({0, static_cast<uint8_t>(icon)});
    }
    return cells;
}

}  // namespace

const SlotRun::Line SlotRun::MIDDLE_LINE{1, 50'000, {{1, 0}, {1, 1}, {1, 2}, {1, 3}, {1, 4}}};

// Sets the server whatever the caller chose, before GameRun is constructed with the options.
static GameRun::Options addServer(GameRun::Options options) {
    options.withServer = true;
    return options;
}

// A new player agrees to the terms first.
SlotRun::SlotRun(Options options) : GameRun(addServer(std::move(options))) {
    EXPECT_TRUE(waitFor([] { return MsgBoxTermsOfServices::getInstance()->isShown(); }, 120));
    run(1);
    tap("m_BtnOk");
    EXPECT_TRUE(waitForScene(SceneMgr::SCENE_LOBBY, 10));
}

// Stops at the first step that fails, so a missing package doesn't cost the scene's 20 seconds
// too.
bool SlotRun::enterTheme(int themeId, int sceneId) {
    return requestTheme(themeId) && waitForScene(sceneId, 20) && waitForIdle(5);
}

// True means that the package was ready and the request was made, not that the room is open.
bool SlotRun::requestTheme(int themeId) {
    const int resId = HandlerLobby::getInstance()->getThemeResId(themeId);
    if (!waitFor([resId] { return ThemeResMgr::checkThemeResUpToDate(resId); }, 60)) return false;
    PanelLobby::getInstance()->requestEnterTheme(themeId);
    return true;
}

bool SlotRun::waitForIdle(float seconds) {
    return waitFor(
        [] {
            // Looked up anew at each step, and the button may still be null while the bar is being
            // built.
            auto* bar = PanelSpinBar::getInstance();
            return bar->isEnable() && bar->getBtnSpinStart() && bar->getBtnSpinStart()->isVisible() &&
                   bar->getBtnSpinStart()->isEnable();
        },
        seconds);
}

bool SlotRun::waitForRequest(size_t count) {
    return waitFor([&] { return server().received<MsgStartSpin>().size() >= count; }, 20);
}

bool SlotRun::pressSpin() {
    // Counted before the tap, so that older requests don't pass for this one: with 2 received, it
    // waits for the third.
    const size_t count = server().received<MsgStartSpin>().size();
    tap("m_BtnSpinStart");
    return waitForRequest(count + 1);
}

// The order matters to the game: theme counts, result, big win, special wilds, boost, end of free
// spins, reward lines, closing mark. Optional parts are left out when the spin has none.
void SlotRun::answer(const Spin& spin) {
    setThemeInfo(spin.freeCount, spin.bonusGameCount);
    MsgStartSpinReturn result;
    result.rows = 3;
    result.columns = 5;
    result.icons = toCells(spin.icons);
    // The total is the sum of the lines alone: with MIDDLE_LINE it is 50,000, and bigWinCoins
    // isn't added.
    for (const auto& line : spin.lines) result.winCoins += line.coins;
    server().send(std::move(result));
    if (spin.bigWinCoins > 0) {
        MsgBigWin bigWin;
        bigWin.bigWinCoins = spin.bigWinCoins;
        server().send(std::move(bigWin));
    }
    if (spin.specialWilds) {
        MsgSpeciThemeIconInfo wilds;
        wilds.rows = 3;
        wilds.columns = 5;
        wilds.cells = toCells(*spin.specialWilds);
        server().send(std::move(wilds));
    }
    if (spin.boost) server().send(MsgItemSpeciIconInfo(*spin.boost));
    if (spin.freeSpinsPlayed > 0) {
        MsgFreeSpinEnd end;
        end.freeSpinsPlayed = static_cast<uint16_t>(spin.freeSpinsPlayed);
        server().send(std::move(end));
    }
    for (const auto& line : spin.lines) {
        MsgSpinRewardLineReturn reward;
        reward.lineId = static_cast<uint8_t>(line.line);
        reward.lineCoins = line.coins;
        reward.cells = line.cells;
        server().send(std::move(reward));
    }
    // Sent even when no line wins, as the mark that no more rewards follow.
    MsgSpinRewardLineReturn end;
    end.isLast = true;
    server().send(std::move(end));
}

// Just the result code goes out, without icons, rewards or a closing mark.
void SlotRun::refuse(int result) {
    MsgStartSpinReturn refusal;
    refusal.result = static_cast<uint8_t>(result);
    server().send(std::move(refusal));
}

// A column whose roller is missing keeps its zeros.
SlotRun::Grid SlotRun::getShownIcons() const {
    Grid icons{};
    for (int column = 0; column < 5; ++column) {
        auto* roller = PanelGameRoom::getInstance()->getRollerFromIndex(column);
        for (int row = 0; roller && row < 3; ++row)
            icons[row][column] = roller->getRollIconFromRowIndex(row)->getIconId();
    }
    return icons;
}

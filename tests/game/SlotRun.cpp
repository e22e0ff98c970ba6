/*
 * Drives the game from the lobby into a slot room and plays the server's part in a spin. The
 * constructor gets past the terms, enterTheme() opens a room, and waitForRequest() tells when a
 * spin has been asked for. answer() or refuse() then sends the reply, and waitForIdle() tells when
 * the next spin can start. The waits return false when their time runs out, so callers must check
 * them.
 */
#include "tests/game/SlotRun.h"

#include <gtest/gtest.h>

#include "custom_controls/PanelRoller.h"
#include "custom_controls/RollIcon.h"
#include "modules/in_game/HandlerTheme.h"
#include "modules/in_game/windows/PanelGameRoom.h"
#include "modules/in_game/windows/PanelSpinBar.h"
#include "modules/loading/ThemeResMgr.h"
#include "modules/lobby/HandlerLobby.h"
#include "modules/lobby/MsgBoxTermsOfServices.h"
#include "modules/lobby/PanelLobby.h"
#include "modules/scene/SceneMgr.h"
#include "ui/controls/Button.h"

// A new player agrees to the terms first.
SlotRun::SlotRun() : GameRun({.withServer = true}) {
    EXPECT_TRUE(waitFor([] { return MsgBoxTermsOfServices::getInstance()->isShown(); }, 120));
    run(1);
    tap("m_BtnOk");
    EXPECT_TRUE(waitForScene(SceneMgr::SCENE_LOBBY, 10));
}

bool SlotRun::enterTheme(int themeId) {
    const int resId = HandlerLobby::getInstance()->getThemeResId(themeId);
    // The resources must be up to date before entry is requested; this may take up to 60 seconds.
    if (!waitFor([resId] { return ThemeResMgr::checkThemeResUpToDate(resId); }, 60)) return false;
    PanelLobby::getInstance()->requestEnterTheme(themeId);
    // The scene alone is not enough: the spin button must be usable too before a caller may tap
    // it.
    return waitForScene(SceneMgr::SCENE_GAME, 20) && waitForIdle(5);
}

bool SlotRun::waitForIdle(float seconds) {
    return waitFor(
        [] {
            auto* bar = PanelSpinBar::getInstance();
            // The button is checked for null first, as the bar may be there without it.
            return bar->isEnable() && bar->getBtnSpinStart() && bar->getBtnSpinStart()->isVisible() &&
                   bar->getBtnSpinStart()->isEnable();
        },
        seconds);
}

bool SlotRun::waitForRequest(size_t count) {
    // Counts what the server has on record, not what is new. After two earlier spins, the third is
    // awaited with 3.
    return waitFor([&] { return server().received<MsgStartSpin>().size() >= count; }, 20);
}

void SlotRun::setThemeInfo(int freeCount, int bonusGameCount) {
    MsgSyncThemeInfo theme;
    theme.themeId = HandlerTheme::getInstance()->getCurrThemeId();
    // These match the bet that the tests expect: 25 lines at 100 make 2500 a spin.
    theme.defaultLines = 25;
    theme.defaultBet = 100;
    theme.freeCount = freeCount;
    theme.bonusGameCount = static_cast<uint8_t>(bonusGameCount);
    server().send(std::move(theme));
}

void SlotRun::answer(const Spin& spin) {
    // The counts go first, so the room knows of free spins or a bonus game before the result
    // arrives.
    setThemeInfo(spin.freeCount, spin.bonusGameCount);
    MsgStartSpinReturn result;
    result.rows = 3;
    result.columns = 5;
    for (const auto& row : spin.icons) {
        // The icons go row by row, so row 1, column 2 becomes entry 7 of 15.
        for (const int icon : row) result.icons.push_back({0, static_cast<uint8_t>(icon)});
    }
    // The total is derived from the lines, so the two cannot disagree. Two lines of 50'000 give
    // 100'000.
    for (const auto& line : spin.lines) result.winCoins += line.coins;
    server().send(std::move(result));
    if (spin.bigWinCoins > 0) {
        MsgBigWin bigWin;
        bigWin.bigWinCoins = spin.bigWinCoins;
        server().send(std::move(bigWin));
    }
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
    // The closing message is sent even without winning lines, so an empty Spin still makes a
    // complete answer.
    MsgSpinRewardLineReturn end;
    end.isLast = true;
    server().send(std::move(end));
}

void SlotRun::refuse(int result) {
    // A refusal is this one message: no counts and no reward lines follow it.
    MsgStartSpinReturn refusal;
    refusal.result = static_cast<uint8_t>(result);
    server().send(std::move(refusal));
}

SlotRun::Grid SlotRun::getShownIcons() const {
    // Zeroed, so a column without a roller reads as three zeros.
    Grid icons{};
    for (int column = 0; column < 5; ++column) {
        auto* roller = PanelGameRoom::getInstance()->getRollerFromIndex(column);
        for (int row = 0; roller && row < 3; ++row)
            icons[row][column] = roller->getRollIconFromRowIndex(row)->getIconId();
    }
    return icons;
}

/*
 * Brings a guest into the lobby of a running game with the sample server before each test, and
 * offers the moves that tests make from there. Tests that lose the connection call reachLobby
 * again.
 */
#pragma once

#include <gtest/gtest.h>

#include "modules/game_setting/GameSettingMgr.h"
#include "modules/loading/ThemeResMgr.h"
#include "modules/role/HandlerRole.h"
#include "modules/scene/SceneMgr.h"
#include "tests/support/GameRun.h"

// A guest whom the sample server has let into the lobby.
struct GuestInLobby : testing::Test {
    void SetUp() override { reachLobby(); }

    void reachLobby() {
        // With this set, the start goes on to the lobby instead of waiting at the box with the
        // terms.
        GameSettingMgr::getInstance()->setBool(GameSettingMgrEvent::SETTING_SHOW_TERMS_OF_SERVICES, true);
        ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_LOBBY, 150));
        game.pass(1);
    }
    void enterFirstTheme() {
        ASSERT_TRUE(game.waitFor([] { return ThemeResMgr::checkThemeResUpToDate(1); }, 60));
        game.tap("theme1");
    }
    void drag(const std::string& path, float dx, float dy) {
        // The steps between press, move and release give the game a frame for each, so it sees a
        // drag and not a tap.
        Finger finger;
        ASSERT_TRUE(finger.press(path)) << finger.getProblem();
        game.step();
        finger.move(dx, dy);
        game.step();
        finger.release();
        game.pass(0.5f);
    }

    GameRun game{{.withServer = true}};
    HandlerRole* role = HandlerRole::getInstance();
};

// On a narrow screen the room is enlarged, and little is left beside it.
#include <gtest/gtest.h>

#include "modules/game_setting/GameSettingMgr.h"
#include "modules/in_game/reels/PanelLines.h"
#include "modules/in_game/windows/PanelGameRoom.h"
#include "modules/lobby/PanelLobby.h"
#include "server/Levels.h"
#include "tests/support/SlotRun.h"

TEST(NarrowScreen, LeavesTheLineButtonsFreeAndAtTheEndsOfTheirLines) {
    SlotRun game({.width = 1024, .height = 768, .server = {.extras = EXTRA_TOURNAMENTS | EXTRA_META_GAME}});
    {
        const auto lock = game.server().lock();
        game.server().forEachPlayer([](Player& player) {
            openEarly(FEATURE_JACKPOTS, player);
            openEarly(FEATURE_PVP, player);
        });
    }
    ASSERT_TRUE(game.enterTheme(1));
    const IWindow* left = PanelGameRoom::getInstance()->getPanelLineLeft();
    const IWindow* right = PanelGameRoom::getInstance()->getPanelLineRight();
    const auto rightEdge = [](const IWindow* window) {
        return window->getScreenPosition().x + window->getSize().width;
    };
    const auto expectBeside = [&](const std::string& path) {
        ASSERT_TRUE(game.waitForWindow(path, 10)) << path;
        const IWindow* window = game.find(path);
        EXPECT_TRUE(rightEdge(window) <= left->getScreenPosition().x ||
                    window->getScreenPosition().x >= rightEdge(right))
            << path;
    };
    EXPECT_NEAR(GameDefine::getBeginLinePoint(0, 25, GameDefine::getScale()).x, left->getScreenPosition().x + 10, 2);
    EXPECT_NEAR(GameDefine::getEndLinePoint(0, 25, GameDefine::getScale()).x, rightEdge(right) - 10, 2);
    for (const char* path : {"m_PanelJockpot", "m_PanelMetGame", "m_PicMainMenu", "m_BtnAutoSpins"}) expectBeside(path);

    game.tap("m_BtnLobby");
    ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_LOBBY, 10));
    for (const int setting : {GameSettingMgrEvent::SETTING_SHOW_PVP_INTRODUCTION,
                              GameSettingMgrEvent::SETTING_SHOW_PVP_BUFF_INTRODUCTION}) {
        GameSettingMgr::getInstance()->setBool(setting, false);
    }
    PanelLobby::getInstance()->quickPvpEntrance();
    for (const char* button : {"m_Scr_Themes/m_Btn_Template", "MsgBoxEnterPvpTheme/m_Btn_PlayNow"}) {
        game.run(1);
        game.tap(button);
    }
    for (const char* path : {"m_Panel_Player0", "m_Pic_Demiter"}) expectBeside(path);
}

/*
 * Plays a slot room in a window of 1024 by 768 and checks that the enlarged reels, the buttons of
 * their lines and the touch areas agree with one another. The same game then spins while another
 * scene lies on top of it, and is finally left for a mini game and resumed. Each stage starts from
 * the state the one before has left, so their order matters.
 */
#include <gtest/gtest.h>

#include "engine/input/Input.h"
#include "modules/in_game/GameDefine.h"
#include "modules/in_game/reels/PanelLines.h"
#include "modules/in_game/reels/PanelRoller.h"
#include "modules/in_game/windows/PanelGameRoom.h"
#include "modules/scene/SceneMgr.h"
#include "tests/support/SlotRun.h"
#include "ui/controls/Button.h"
#include "ui/CoordinateUtil.h"
#include "ui/UiSystem.h"

// The size of the room is chosen once in a process, so that this screen has one of its own.

namespace {

struct EmptyScreen : IScreen {
    bool initialize() override { return true; }
    void terminate() override {}
};

// Finds the window under a point of the UI by a touch in pixels, whose y runs the other way: at a
// scale of 0.5 in a window 768 high, y 100 becomes 768 - 50 = 718. The touched window has to be
// read before the cancel, which ends the touch without a regular release.
IWindow* touch(const Point& point) {
    const auto* system = UiSystem::getInstance();
    auto& input = engine::Input::getInstance();
    const Point pixel{point.x * system->getScale(), system->getWindowSize().height - point.y * system->getScale()};
    input.touchBegan(0, pixel);
    IWindow* touched = system->getTouchedWindow();
    input.touchCancelled(0, pixel);
    return touched;
}

TEST(NarrowScreen, ShowsLargerReelsWithTheirLines) {
    SlotRun game(1024, 768);
    game.takeOverSpins();
    ASSERT_TRUE(game.enterTheme(1));
    EXPECT_EQ(GameDefine::getScale(), 1.25f);
    game.savePicture("narrow_room");

    const auto* room = PanelGameRoom::getInstance();
    for (int line = 0; line < 25; ++line) {
        for (auto* side : {room->getPanelLineLeft(), room->getPanelLineRight()}) {
            const Button* button = side->getButton(line);
            if (!button->isVisible()) continue;
            const Point end = CoordinateUtil::scenePosition2UiPosition(
                side == room->getPanelLineLeft() ? GameDefine::getBeginLinePoint(line, 25, 1.25f)
                                                 : GameDefine::getEndLinePoint(line, 25, 1.25f));
            EXPECT_NEAR(button->getScreenPositionCenter().y, end.y, 1) << line;
            EXPECT_EQ(touch(button->getScreenPositionCenter()), button) << "line " << line + 1;
        }
    }

    // The shop is a scene above the room, which plays on beneath it.
    SceneMgr::getInstance()->setSceneFactory([](int) { return new EmptyScreen; });
    // Spin is pressed before the shop covers the room, so that the answer arrives while the room
    // lies beneath.
    ASSERT_TRUE(game.pressSpin());
    SceneMgr::getInstance()->pushSubScene(SceneMgr::SCENE_MALL);
    SlotRun::Spin result;
    result.icons[1] = {3, 3, 3, 3, 3};
    result.lines = {SlotRun::MIDDLE_LINE};
    game.answer(result);
    game.run(6);
    EXPECT_EQ(game.getShownIcons(), result.icons);
    SceneMgr::getInstance()->popSubScene();
    game.run(2);
    game.savePicture("narrow_line_win");

    // A bonus game takes its place: it waits, and then goes on with what is due.
    SceneMgr::getInstance()->switchSceneTo(SceneMgr::SCENE_MINI_GAME);
    game.setThemeInfo(1, 0);
    game.run(5);
    // Still the request of the spin pressed above; the second one comes only after the switch
    // back.
    EXPECT_EQ(game.server().received<MsgStartSpin>().size(), 1u);
    SceneMgr::getInstance()->switchSceneTo(SceneMgr::SCENE_GAME);
    EXPECT_TRUE(game.waitForRequest(2));
}

}  // namespace

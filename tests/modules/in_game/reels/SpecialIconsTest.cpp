/*
 * Plays whole spins in a game room and checks the icons that turn into others after the reels
 * rest. Each spin is answered by the test, which waits until the special icons lie on the mask,
 * lets them run, and then looks at the icons shown and at the room left behind. The last round
 * leaves the room in the middle of the animation and comes back.
 */
#include <gtest/gtest.h>

#include "modules/in_game/reels/PanelRoller.h"
#include "modules/in_game/reels/RollIcon.h"
#include "modules/in_game/reels/RollSpecialIcon.h"
#include "modules/in_game/windows/PanelGameRoom.h"
#include "modules/in_game/windows/PanelInGameMask.h"
#include "modules/scene/SceneMgr.h"
#include "tests/support/SlotRun.h"

namespace {

// Icons that turn into others once the reels rest: on the mask, over the darkened room.
struct SpecialIconsTest : testing::Test {
    void SetUp() override {
        game.takeOverSpins();
        ASSERT_TRUE(game.enterTheme(1));
        mask = PanelGameRoom::getInstance()->getPanelMask();
    }
    // Until the special icons are there.
    void spinUntilTheyTurn(const SlotRun::Spin& result) {
        ASSERT_TRUE(game.pressSpin());
        game.answer(result);
        ASSERT_TRUE(game.waitFor([&] { return mask->getNumChildren() > 0; }, 10));
    }
    void expectCleanRoom() const {
        EXPECT_FALSE(mask->isVisible());
        EXPECT_EQ(mask->getNumChildren(), 0u);
        for (PanelRoller* roller : PanelGameRoom::getInstance()->getRollers()) {
            for (int row = 0; row < 3; ++row) EXPECT_TRUE(roller->getRollIconFromRowIndex(row)->isVisible());
        }
    }
    SlotRun game;
    IWindow* mask = nullptr;
};

TEST_F(SpecialIconsTest, TurnAndLeaveNothingBehind) {
    SlotRun::Spin boosted;
    // The grid holds the end state: cell (1, 2) finishes as 11, while the reel first lands on the
    // replacement, 5.
    boosted.icons[1][2] = 11;
    boosted.boost.emplace();
    boosted.boost->row = 1;
    boosted.boost->column = 2;
    boosted.boost->replacementCell.iconId = 5;
    boosted.boost->secondCell.iconId = 11;
    spinUntilTheyTurn(boosted);
    EXPECT_EQ(game.getShownIcons()[1][2], 5);  // what the reel has landed on
    game.run(0.4f);
    game.savePicture("boost_beam");
    game.run(1);
    game.savePicture("boost_turned");
    ASSERT_TRUE(game.waitForIdle(10));
    EXPECT_EQ(game.getShownIcons(), boosted.icons);
    expectCleanRoom();

    // One wild fills its column.
    SlotRun::Spin wild;
    // Copied before the column is filled below, so this grid has the single wild at the top and
    // icons has three.
    wild.specialWilds = wild.icons;
    (*wild.specialWilds)[0][2] = 11;
    for (auto& row : wild.icons) row[2] = 11;
    spinUntilTheyTurn(wild);
    game.run(0.65f);
    game.savePicture("special_wild");
    // One special icon for each row of the column, and nothing else on the mask.
    EXPECT_EQ(mask->getNumChildren(), 3u);
    for (uint32_t i = 0; i < mask->getNumChildren(); ++i) {
        EXPECT_TRUE(dynamic_cast<RollSpecialIcon*>(mask->getChild(i)));  // no lightning to other columns
    }
    ASSERT_TRUE(game.waitForIdle(10));
    EXPECT_EQ(game.getShownIcons(), wild.icons);
    expectCleanRoom();

    for (const auto& result : {boosted, wild}) {  // the player doesn't wait for it
        spinUntilTheyTurn(result);
        // Short enough that the animation is still on when the player leaves.
        game.run(0.3f);
        game.pressBack();
        ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_LOBBY, 5));
        game.run(1);
        ASSERT_TRUE(game.enterTheme(1));
        expectCleanRoom();
    }
}

}  // namespace

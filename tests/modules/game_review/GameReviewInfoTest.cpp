/*
 * Opens a hidden information page by tapping often enough within a minute and reads its text back.
 * The details are handed to the page while it is closed and must appear once it opens. The page is
 * a singleton, so its taps and details carry over from one step to the next.
 */
#include "modules/game_review/GameReviewInfo.h"

#include <gmock/gmock.h>

#include "tests/support/DeviceFixture.h"
#include "ui/controls/Label.h"

namespace {

class GameReviewInfoTest : public DeviceFixture {
  protected:
    static void tapTimes(int times) {
        for (int i = 0; i < times; ++i) GameReviewInfo::getInstance()->recordClickedNum();
    }
    // The page object exists whether open or not; having a parent is what makes it count as shown.
    static bool isShown() { return GameReviewInfo::getInstance()->getParent() != nullptr; }
    static std::string shownText() {
        auto* info = GameReviewInfo::getInstance()->findChildById("m_Info");
        return dynamic_cast<Label*>(info->findChildById("m_Lbl_Content"))->getText();
    }
};

}  // namespace

TEST_F(GameReviewInfoTest, OpensAfterManyTapsInAMinute) {
    tapTimes(29);
    EXPECT_FALSE(isShown());
    // 61 seconds push the first 29 taps out of the minute. If they still counted, the next tap
    // would be the 30th and open the page.
    step(61);
    step(0);
    tapTimes(29);
    EXPECT_FALSE(isShown()) << "the first ones are forgotten";

    auto* page = GameReviewInfo::getInstance();
    page->gameReviewUpdateInfo(0, "1.2", "1.0", "1.1");
    page->gameReviewInfoLS("10.20.30.40", 7000, 123);
    page->gameReviewInfoGS("game.example", 7001);
    // 5000000000 does not fit into 32 bits, so a narrowed coin count would show up in the text.
    page->gameReviewInfoRoleInfo(12, 5000000000, 30, 99);
    tapTimes(1);
    ASSERT_TRUE(isShown());
    const std::string text = shownText();
    for (const char* line : {"G_ID: 1704\n", "versionLast = 1.2, versionForce = 1.0, versionPrompt = 1.1\n",
                             "LS: 20 - 30 - 40 - 7000 | 123\n", "GS: game.example - 7001\n",
                             "PATCH: PatchList_1704.xml\n", "ROLE: lv:12, coins:5000000000, cash:30, exp:99\n"}) {
        EXPECT_THAT(text, testing::HasSubstr(line));
    }

    // The point (1075, 75) lies 15 units inside the top right corner of a 900 by 600 box centred
    // on (640, 360).
    tap({640 + 450 - 15, 360 - 300 + 15});
    EXPECT_FALSE(isShown());
    // A numeric address loses its first number in the text, while the host name above was shown
    // whole.
    page->gameReviewInfoGS("1.2.3.4", 9);
    tapTimes(30);
    EXPECT_THAT(shownText(), testing::HasSubstr("GS: 2 - 3 - 4 - 9\n"));
    // Leaves the shared page closed for whichever test runs next.
    UiSystem::getInstance()->closeAllModalWindows();
}

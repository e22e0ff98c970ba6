/*
 * Follows the notice bar inside a running game: queued texts scroll through one at a time, the bar
 * gives way to the title of an open box, and a reset empties the queue. Notices come in as
 * delivered messages, and the tests then let game time pass and compare positions with the
 * scrolling speed.
 */
#include <gtest/gtest.h>

#include "app/ReelHarbor.h"
#include "messages/NoticeMessages.h"
#include "modules/earn_coins/MsgBoxMixedBonus.h"
#include "modules/system_notice/Marquee.h"
#include "modules/system_notice/PanelSystemNotice.h"
#include "tests/support/Deliver.h"
#include "tests/support/GameRun.h"

namespace {

class SystemNotice : public testing::Test {
  protected:
    static void tell(const std::string& text) {
        deliver<MsgNotice>([&](auto& notice) { notice.text = text; });
    }
    Marquee* getMarquee() const { return dynamic_cast<Marquee*>(bar->findChildById("m_Marquee")); }

    GameRun game;
    PanelSystemNotice* bar = PanelSystemNotice::getInstance();
};

TEST_F(SystemNotice, EachRunsAllTheWayBeforeTheNext) {
    // The first text has 40 characters and takes two labels, the 120 characters of the last take
    // three. The same short text comes twice because a repeat must run again and not be dropped.
    const struct {
        std::string text;
        uint32_t labels;
    } notices[] = {{std::string(34, 'm') + " boats", 2}, {"Short", 1}, {"Short", 1}, {std::string(120, 'i'), 3}};
    for (const auto& notice : notices) tell(notice.text);
    game.step();
    const Marquee* marquee = getMarquee();
    const float width = marquee->getSize().width;
    for (const auto& notice : notices) {
        // The scroll position starts near minus the width and grows, so this catches the text
        // within its first 10 units.
        ASSERT_TRUE(game.waitFor([&] { return marquee->getTextScrollPosX() < -width + 10; }, 0.2F));
        EXPECT_EQ(marquee->getText(), notice.text);
        EXPECT_EQ(marquee->getNumChildren(), notice.labels);
        // At 80 units per second a text needs (width + length) / 80 seconds. Stopping 0.2 seconds
        // early leaves 0.2 * 80 = 16 units to go, which is the 16 below.
        game.pass((width + marquee->getTextLength()) / 80 - 0.2F);
        EXPECT_TRUE(bar->isVisible());
        EXPECT_FALSE(marquee->isVisible());  // over the loading screen
        EXPECT_NEAR(marquee->getTextScrollPosX(), marquee->getTextLength() - 16, 12);
        game.run(0.15F);
    }
    game.run(0.3F);
    EXPECT_FALSE(bar->isVisible());
    tell("Again");
    game.run(0.1F);
    EXPECT_TRUE(bar->isVisible());
}

TEST_F(SystemNotice, MakesWayForTheTitleOfABox) {
    tell("News");
    auto* box = MsgBoxMixedBonus::getInstance();
    box->show();
    game.run(0.1F);
    const IWindow* title = game.find("m_PanelCommon/m_LblTitle");
    // The two must not overlap in height while the box is open; closing it brings the bar back to
    // 65.
    EXPECT_LE(getMarquee()->getScreenPositionCenter().y + getMarquee()->getSize().height / 2,
              title->getScreenPositionCenter().y - title->getSize().height / 2);
    box->close();
    game.run(0.1F);
    EXPECT_EQ(bar->getPosition().y, 65);
}

TEST_F(SystemNotice, NoneSurvivesAReset) {
    tell("First");
    tell("Second");
    game.run(1);
    // Comes while one notice is running and another waits. If either survived, it would be shown
    // ahead of "Third".
    ReelHarbor::resetGame();
    game.run(0.1F);
    EXPECT_FALSE(bar->isVisible());
    tell("Third");
    game.run(0.1F);
    EXPECT_EQ(getMarquee()->getText(), "Third");
}

}  // namespace

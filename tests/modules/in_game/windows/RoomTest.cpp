/*
 * Tests the standard room and the pieces around it: the layers of a theme, the buttons of the
 * lines, the introduction panel, the shaking and the arithmetic of a roller's strip. Most tests
 * take the room from RoomFixture, and those that need a background install the theme themselves.
 * Movement is advanced by hand with step() or update(), and the tests then read positions, parents
 * and events. The strip test uses a small roller of its own, whose numbers can be worked out on
 * paper.
 */
#include "engine/graphics/GLState.h"
#include "modules/in_game/reels/IRoller.h"
#include "modules/in_game/reels/PanelLines.h"
#include "modules/in_game/reels/PanelRoller.h"
#include "modules/in_game/timeline/HighRateIconATL.h"
#include "modules/in_game/windows/PanelThemeIntroduction.h"
#include "tests/modules/in_game/windows/RoomFixture.h"
#include "ui/controls/Button.h"
#include "ui/controls/Picture.h"
#include "ui/CoordinateUtil.h"
#include "ui/UiParser.h"

namespace {

using RoomTest = RoomFixture;

TEST_F(RoomTest, HoldsTheThemeAndTheLayersOfItsEffects) {
    EXPECT_EQ(room->getRollers().size(), 5u);
    EXPECT_EQ(room->getRollerFromIndex(5), nullptr);
    EXPECT_GT(room->getPvpChildIndex(), 0);
    // The outline exists without a parent until a theme is installed, and then belongs to that
    // theme's foreground.
    EXPECT_EQ(room->getPanelOutline()->getParent(), nullptr);
    std::vector<Point> lower, upper;
    room->collectSplitterPos(lower, upper);
    EXPECT_TRUE(lower.empty());  // no theme yet

    installTheme(THEME);
    EXPECT_EQ(room->getPanelOutline()->getParent(), room->getPanelFrontBg());
    room->collectSplitterPos(lower, upper);
    // Five rollers have four gaps between them.
    ASSERT_EQ(lower.size(), 4u);
    EXPECT_EQ(lower[0].x, 403);
    EXPECT_EQ(lower[0].y - upper[0].y, 474);

    // The next theme takes the layer out of the old foreground before that goes.
    room->getPanelFrontBg()->removeChild(room->getPanelOutline(), false);
    installTheme(THEME);
    EXPECT_EQ(room->getPanelOutline()->getParent(), room->getPanelFrontBg());
    // Nine points go in and five come back, so the call sets the size of the list itself. The
    // third of the five lies at x 640, the middle of the screen, and at y 720 - 334 + 110 = 496.
    std::vector<Point> lights(9);
    room->getLightPos(lights);
    ASSERT_EQ(lights.size(), 5u);
    EXPECT_EQ(lights[2], (Point{640, 720 - 334 + 110}));
}

TEST_F(RoomTest, DrawsARollingRoomInFewCalls) {
    installTheme(THEME);
    room->getPanelLineLeft()->reset(THEME, 25, true, 1);
    room->getPanelLineRight()->reset(THEME, 25, false, 1);
    for (PanelRoller* roller : room->getRollers()) {
        roller->initIcons(THEME, 13, nullptr, nullptr);
        roller->startRolling();
    }
    // One frame passes first, so what is drawn is a room with 25 lines and all its rollers already
    // turning.
    step();
    draw();
    EXPECT_LT(engine::GLState::getDrawCalls(), 10);
}

TEST_F(RoomTest, PutsEveryLinesButtonAtItsEnd) {
    for (int lines : {20, 25}) {
        // Collects the visible buttons of both sides. Either panel has a button for each line but
        // hides some, and the visible ones together must come to the number of lines.
        std::vector<Rect> shown;
        for (bool left : {true, false}) {
            PanelLines* panel = left ? room->getPanelLineLeft() : room->getPanelLineRight();
            panel->reset(THEME, lines, left, 1);
            ASSERT_EQ(panel->getNumChildren(), static_cast<uint32_t>(lines));
            for (int line = 0; line < lines; ++line) {
                const Button* button = panel->getButton(line);
                if (!button->isVisible()) continue;
                const Point corner = button->getScreenPosition();
                const Rect place{corner.x, corner.y, button->getSize().width, button->getSize().height};
                const Point end =
                    left ? GameDefine::getBeginLinePoint(line, lines, 1) : GameDefine::getEndLinePoint(line, lines, 1);
                // The end of a line is given in scene coordinates and the button's place in those
                // of the UI, so the point is converted before the two are compared.
                EXPECT_TRUE(place.contains(CoordinateUtil::scenePosition2UiPosition(end))) << lines << ": " << line;
                for (const Rect& other : shown) {
                    // Buttons in the same column must be at least one height apart. With a height
                    // of 30, tops at 100 and 130 pass and tops at 100 and 129 fail. A different x
                    // counts as apart without a look at y.
                    const bool apart = other.x != place.x || std::abs(other.y - place.y) >= place.height;
                    EXPECT_TRUE(apart) << lines << ": " << line << " covers another";
                }
                shown.push_back(place);
            }
        }
        EXPECT_EQ(shown.size(), static_cast<size_t>(lines));
    }
}

TEST_F(RoomTest, StaggersTheButtonsOfManyLines) {
    std::string offsets = "<x>";
    for (const char* lines : {"30", "31"}) {
        offsets += std::string("<LineOffsets max_lines='") + lines + "'>";
        for (int i = 0; i < 31; ++i) offsets += i == 4 ? "<Offset/>" : "<Offset left_button='1'/>";
        offsets += "</LineOffsets>";
    }
    ASSERT_TRUE(GameDefine::parseLineOffset((offsets + "</x>").c_str()));
    PanelLines* panel = room->getPanelLineLeft();
    // Going from 31 down to 30 leaves one button over, and the test looks at that one afterwards.
    for (int lines : {31, 30}) {
        panel->reset(THEME, lines, true, 1);
        int outside = 0;
        for (int i = 0; i < lines; ++i) outside += panel->getButton(i)->getPosition().x == -17;
        EXPECT_EQ(outside, lines == 31 ? 15 : 0);
        EXPECT_FALSE(panel->getButton(4)->isVisible());
    }
    EXPECT_EQ(panel->getButton(30)->getParent(), nullptr);
    // Button 30 has no parent now and 31 lies past the largest count used. Both calls and the next
    // frame just have to pass without harm.
    panel->animateButton(30);
    panel->animateButton(31);
    step();

    int clicked = -1;
    struct Listener : IEventDispatcher {
        void onSelected(PanelLinesEvent& event) { *line = event.getLineIndex(); }
        // A local struct cannot use the variables of the function around it, so it gets the
        // address of clicked.
        int* line;
    } listener;
    listener.line = &clicked;
    panel->registerEvent(PanelLinesEvent::LINE_SELECTED, &listener, &Listener::onSelected);
    panel->getButton(7)->dispatchEvent(ButtonEvent(ButtonEvent::BUTTON_CLICKED));
    EXPECT_EQ(clicked, 7);
}

TEST_F(RoomTest, SlidesTheIntroductionOverTheRoom) {
    auto* panel = dynamic_cast<PanelThemeIntroduction*>(UiParser::getInstance()->loadFromXml(
        R"(<PanelThemeIntroduction width="1280" height="720"><Panel id="m_PanelContent" x="5" y="70" width="9" height="90">
           <Picture id="m_PicBg"/><Button id="m_BtnOk"/></Panel></PanelThemeIntroduction>)",
        nullptr));
    struct Listener : IEventDispatcher {
        void onEvent(PanelThemeIntroductionEvent& event) { events += event.getId() == "THEME_INTRO_OPEN" ? "o" : "c"; }
        std::string events;
    } listener;
    for (const char* id : {"THEME_INTRO_OPEN", "THEME_INTRO_CLOSE"}) {
        panel->registerEvent(id, &listener, &Listener::onEvent);
    }
    const auto run = [](float seconds) {
        for (float time = 0; time < seconds; time += 0.03f) step(0.03f);
    };
    panel->close(true);
    run(0.6f);
    EXPECT_EQ(listener.events, "");  // it was not shown
    panel->open(screen.get(), {0, 0}, room);
    // With the room as third argument the panel goes before it among the screen's children.
    EXPECT_LT(screen->getChildIndex(panel), screen->getChildIndex(room));
    run(0.2f);
    // The content comes down from above: after 0.2 seconds its y is still negative, and it ends at
    // the 70 of the layout.
    EXPECT_LT(panel->findChildById("m_PanelContent")->getPosition().y, 0);
    panel->close(false);
    // Closing without the animation reports at once. There is no "o" before it, because the
    // opening was cut short before its end.
    EXPECT_EQ(listener.events, "c");
    panel->open(screen.get(), {0, 0}, nullptr);
    run(0.6f);
    EXPECT_EQ(panel->findChildById("m_PanelContent")->getPosition(), (Point{5, 70}));
    panel->close(true);
    run(0.6f);
    // The second opening ran to its end and added the "o", the animated closing the last "c".
    EXPECT_EQ(listener.events, "coc");
    EXPECT_EQ(panel->getParent(), nullptr);
    // The panel was loaded without a parent and closing has detached it, so the test has to delete
    // it.
    delete panel;
}

TEST_F(RoomTest, ShakesForSomeFramesAndComesToRest) {
    for (bool reset : {false, true}) {
        ShakeWndATL::INFO_tag info{room, 14, 5, 5, {0, 0}, reset};
        auto* shake = ShakeWndATL::createATL(info, "shake");
        // Holds a reference of its own, so the animation can still be asked whether it is running
        // after it has finished.
        shake->retain();
        shake->begin();
        int moves = 0;
        Point last;
        while (shake->isRunning()) {
            shake->update(1 / 60.0f);
            // Counts the frames in which the room's position differs from the frame before. All 14
            // frames must move it, and no more than 5 sideways from its origin.
            moves += room->getPosition() != last;
            last = room->getPosition();
            EXPECT_LE(std::abs(last.x), 5);
        }
        EXPECT_EQ(moves, 14);
        // With reset the room ends at its origin, without it wherever the last frame left it.
        EXPECT_EQ(last == Point{}, reset);
        shake->release();
    }
}

// A strip of ten icons, each 100 high.
struct Strip : IRoller {
    explicit Strip(int count) {
        m_stripCount = count;
        // One offset more than there are icons; the last equals the length of the strip, 1000 for
        // ten icons.
        for (int i = 0; i <= count; ++i) m_iconOffsets.push_back(static_cast<float>(100 * i));
        m_stripLength = static_cast<float>(100 * count);
        m_icons.resize(4);
        m_iconSize = {80, 100};
        m_currentIndex = 2;
    }
    void setIconsOffset(float offset) override { m_offset = offset; }
    void resetRoller() override {}
};

TEST_F(RoomTest, FindsWhereAStripStops) {
    Strip strip(10);
    // Steps count back from the current index 2, around the eleven positions 0 to 10. Two steps
    // reach 0, three give -1 and so 10, and fourteen give -12, which two rounds of eleven bring to
    // 10 as well.
    const struct { int steps, index; } cases[] = {{2, 0}, {3, 10}, {4, 9}, {14, 10}};
    for (auto& c : cases) EXPECT_EQ(strip.getShowTargetIconIndex(c.steps), c.index) << c.steps;
    strip.setIconsOffset(800);
    EXPECT_EQ(strip.getTargetIconOffset(2, 0), 800);  // it is at the top
    // A full round adds the strip's length, 800 + 1000. In the next case the stop at 700 is
    // already behind the current 800, so the answer lies a round further, at 1700.
    EXPECT_EQ(strip.getTargetIconOffset(2, 1), 1800);
    EXPECT_EQ(strip.getTargetIconOffset(3, 0), 1700);

    // A strip without icons has length 0 and answers 0 whatever the steps or rounds.
    Strip empty(0);
    EXPECT_EQ(empty.getShowTargetIconIndex(7), 0);
    EXPECT_EQ(empty.getTargetIconOffset(0, 1), 0);
    strip.setPosition(10, 20);
    // Half an icon's width gives x 10 + 40 = 50; one icon above and half of this one give y 20 +
    // 100 + 50 = 170. The strip shows four icons, so indices 4 and -1 fall back to its own
    // position.
    EXPECT_EQ(strip.getIconScreenCenterPosition(1), (Point{50, 170}));
    EXPECT_EQ(strip.getIconScreenCenterPosition(4), (Point{10, 20}));
    EXPECT_EQ(strip.getIconScreenPosition(-1), (Point{10, 20}));
}

}  // namespace

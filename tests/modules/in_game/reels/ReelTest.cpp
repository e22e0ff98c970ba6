/*
 * Rolls reel columns frame by frame and checks when they stop, what they show and how icons move
 * after a win. The timing tests drive a whole spin, from its start through the arrival of the
 * result to rest; the others call a single column or the reel directly. Results go in as a grid or
 * as three ids and are compared with the icons that the columns hold once they rest.
 */
#include <cmath>

#include "tests/modules/in_game/reels/ReelFixture.h"

namespace {

constexpr float FRAME = 1 / 60.0f;

struct ReelTest : ReelFixture {
    // Frames until all columns rest; when each of them began to slow down and when it rested is noted.
    void runToRest() {
        restTimes.assign(columns.size(), 0);
        for (int frame = 0; frame < 1000; ++frame) {
            bool rolling = false;
            for (size_t i = 0; i < columns.size(); ++i) {
                if (!columns[i]->isRolling()) continue;
                rolling = true;
                // Written again on each frame that still rolls, so what stays is the time of the
                // last such frame, which can fall a frame short of the true rest.
                restTimes[i] = columns[i]->getElapsedTime();
            }
            if (!rolling) return;
            step(FRAME);
        }
        ADD_FAILURE() << "the columns roll for ever";
    }
    void run(float seconds) {
        // Rounded, since a float quotient a hair under 30 would otherwise lose a frame.
        const int frames = static_cast<int>(std::lround(seconds / FRAME));
        for (int i = 0; i < frames; ++i) step(FRAME);
    }

    std::vector<float> restTimes;
};

// The stopping way: up to a whole turn of the strip, and half an icon that it rolls back.
constexpr float SHORTEST_STOP = 350 / 2000.0f + 50 / 625.0f;
// With the first part at 2000 units a second and the second at 625, this is 0.225 + 0.08 s and
// four frames, about 0.37 s; the shortest is 0.255 s.
constexpr float LONGEST_STOP = 450 / 2000.0f + 50 / 625.0f + 4 * FRAME;

TEST_F(ReelTest, StopsOnScheduleAndOnTheResult) {
    using Effect = VolatileRollingATL::EFFECT_INFO_tag;
    struct {
        const char* name;
        float answer;  // when the result arrives
        // When each column starts to stop, before its stopping way is added. A column whose turn
        // has passed when the answer comes stops at once: with an answer at 2.0 the turns 1.5 and
        // 1.8 both become 2.0, while 2.1 stays.
        std::vector<float> stops;
        bool quick = false;
        float stopPressed = -1;
        // A flag and a column for the scatter, then the same for the bonus. With the scatter at
        // column 1, each column after it stops 2 s after the one before: 1.8, 3.8, 5.8, 7.8.
        Effect effect = {};
    } cases[] = {
        {"ordinary", 0.5f, {1.5f, 1.8f, 2.1f, 2.4f, 2.7f}},
        {"late answer", 2.0f, {2.0f, 2.0f, 2.1f, 2.4f, 2.7f}},
        {"quick", 0.4f, {0.4f, 0.55f, 0.7f, 0.85f, 1.0f}, true},
        {"quick, late answer", 1.0f, {1.0f, 1.0f, 1.05f, 1.2f, 1.35f}, true},
        {"stopped before the answer", 3.0f, {3.0f, 3.05f, 3.1f, 3.15f, 3.2f}, false, 1.0f},
        {"stopped after it", 0.5f, {1.0f, 1.02f, 1.04f, 1.06f, 1.08f}, false, 1.0f},
        {"bonus nearly won", 0.5f, {1.5f, 1.8f, 2.4f, 4.4f, 6.4f}, false, -1, {false, 0, true, 2}},
        {"scatter first", 0.5f, {1.5f, 1.8f, 3.8f, 5.8f, 7.8f}, false, -1, {true, 1, true, 3}},
        {"bonus first", 0.5f, {1.5f, 1.8f, 3.8f, 5.8f, 7.8f}, false, -1, {true, 3, true, 1}},
    };
    const IconLayout result = makeResult();
    for (auto& c : cases) {
        SCOPED_TRACE(c.name);
        RollingATL::PRE_SPIN_INFO_tag info;
        info.quickSpin = c.quick;
        auto* spin = new VolatileRollingATL(info, columns, "spin");
        spin->retain();
        spin->setEffectInfo(c.effect);
        // Whichever comes first, the answer or the press; min returns one of the two unchanged, so
        // the exact comparison below tells which.
        const float first = c.stopPressed < 0 ? c.answer : std::min(c.answer, c.stopPressed);
        run(first);
        if (first == c.stopPressed) spin->requestStopSpin();
        run(c.answer - first);
        spin->onGetSpinResult({result});
        if (c.stopPressed > c.answer) {
            run(c.stopPressed - c.answer);
            spin->requestStopSpin();
            // A second press must not change the schedule.
            spin->requestStopSpin();
        }
        spin->onGetSpinResult({IconLayout()});  // the first one holds
        runToRest();

        // Only a quick spin or a press after the answer shortens the stopping way; a press before
        // the answer leaves it at normal speed.
        const float speed = c.quick || c.stopPressed > c.answer ? 1.5f : 1;
        for (size_t i = 0; i < columns.size(); ++i) {
            EXPECT_GT(restTimes[i], c.stops[i] + SHORTEST_STOP / speed - FRAME) << "column " << i;
            EXPECT_LT(restTimes[i], c.stops[i] + LONGEST_STOP / speed) << "column " << i;
        }
        const IconLayout shown = getShown();
        for (int row = 0; row < 3; ++row) {
            for (int column = 0; column < 5; ++column) {
                EXPECT_EQ(shown.getIconInfo(row, column)->iconId, result.getIconInfo(row, column)->iconId);
                EXPECT_EQ(columns[column]->getRollIconFromRowIndex(row)->getPosition(), (Point{5, row * ICON_HEIGHT}));
            }
        }
        spin->release();
    }
}

// Who listens hears of every column, and the spin lasts until the last light on the icons that won has been seen.
TEST_F(ReelTest, LastsUntilEveryColumnRests) {
    struct Listener : IEventDispatcher {
        void onRollEnd(RollingATLEvent& event) { columns.push_back(event.column); }
        std::vector<int> columns;
    };
    const auto roll = [&](const IconLayout::IconLines& wins) {
        Listener listener;
        auto* spin = new NRollingATL({}, columns, "spin");
        spin->retain();
        spin->registerEvent(RollingATLEvent::ROLLINGATL_EVENT_ROLL_END, &listener, &Listener::onRollEnd);
        spin->begin();
        EXPECT_TRUE(spin->isStoppable());
        spin->onGetSpinResult({makeResult()});
        Panel shaken, layer;
        NReel reel(columns, 3, NReel::ROLLING_PVP);
        // {3, 4} is where the shaken panel has to end up, whatever the shakes did to it.
        spin->updateHighRateIconInfo({wins, &reel, &shaken, &layer, std::vector<Point>(5), makeResult(), {3, 4}});
        std::vector<TimeLine*> lights, shakes;
        spin->getSubTimeLinesByName(lights, "HighRateIconATL");
        spin->getSubTimeLinesByName(shakes, "ShakeWndATL");
        EXPECT_EQ(lights.size(), wins.empty() ? 0 : wins[0].size());
        EXPECT_EQ(shakes.size(), lights.size());
        float time = 0;
        for (; spin->isRunning() && time < 10; time += FRAME) {
            step(FRAME);
            spin->update(FRAME);
        }
        EXPECT_EQ(listener.columns, (std::vector{0, 1, 2, 3, 4}));
        EXPECT_EQ(shaken.getPosition(), wins.empty() ? Point{} : (Point{3, 4}));
        spin->release();
        return time;
    };
    const float plain = roll({});
    // Each entry is id, extra value, row and column, so this line has one icon in each column.
    const IconLayout::IconDetails wild{{11, 0, 1, 0}, {6, 0, 0, 1}, {11, 0, 1, 2}, {6, 0, 1, 3}, {6, 0, 1, 4}};
    EXPECT_NEAR(roll({wild}), plain + 0.8f, 0.1f);
    EXPECT_NEAR(roll({{wild.begin(), wild.begin() + 2}}), plain, 0.1f);  // over before the last column rests
}

// What leaves at the bottom comes back at the top in the order of the result, so that nothing changes as it stops.
TEST_F(ReelTest, ShowsTheResultWhileItRollsIn) {
    PanelRoller& column = *columns[0];
    column.initIcons(1, 10, nullptr, nullptr);
    // Very short, ordinary and long frames: the order of the icons must not depend on how far one
    // step moves them.
    for (float frame : {0.001f, FRAME, 0.03f}) {
        ASSERT_TRUE(column.startRolling());
        ASSERT_TRUE(column.stopRolling(11, 12, 13, 0.3f));
        std::vector<int> seen;
        for (int i = 0; i < 5000 && column.isRolling(); ++i) {
            step(frame);
            // The lowest icon that can be seen whole, as it rolls back.
            for (int row = -1; row < 3; ++row) {
                const RollIcon* icon = column.getRollIconFromRowIndex(row);
                // The bottom row rests at y 200 and the strip overshoots it by up to 50, so the
                // last icon found below 205 is the bottom one on its way back.
                if (icon->getPosition().y > 205) seen.push_back(icon->getIconId());
            }
        }
        ASSERT_FALSE(seen.empty());
        EXPECT_EQ(seen.back(), 13);
        EXPECT_EQ(column.getRollIconFromRowIndex(0)->getIconId(), 11);
        EXPECT_EQ(column.getRollIconFromRowIndex(1)->getIconId(), 12);
    }
}

TEST_F(ReelTest, RollsOnlyFromRestAndStopsOnlyWhileItRolls) {
    PanelRoller& column = *columns[0];
    EXPECT_FALSE(column.stopRolling(1, 2, 3, 5));
    EXPECT_TRUE(column.startRolling());
    EXPECT_FALSE(column.startRolling());
    EXPECT_TRUE(column.stopRolling(1, 2, 3, 0));
    EXPECT_FALSE(column.stopRolling(4, 5, 6, 0.1f));  // keeps the icons, takes the time
    column.reset();
    EXPECT_FALSE(column.isRolling());
    // Row -1 is the icon above the three visible rows, so it can be set; row 3 does not exist.
    EXPECT_FALSE(column.setSpecialIcon(3, 5));
    EXPECT_TRUE(column.setSpecialIcon(-1, 5));
    EXPECT_EQ(column.getRollIconFromRowIndex(3), nullptr);
}

TEST_F(ReelTest, DrawsItsIconsFromTheStrip) {
    PanelRoller& column = *columns[0];
    // A strip of one fills all four places, and an empty one gives id 0 rather than failing.
    const struct {
        std::vector<int> strip;
        int shown;
    } cases[] = {{{7}, 7}, {{}, 0}, {{4, 9}, 4}};  // the last one never rolls
    for (auto& c : cases) {
        column.initIcons(1, 0, &c.strip, nullptr);
        column.startRolling();
        run(0.5f);
        for (int row = -1; row < 3; ++row) EXPECT_EQ(column.getRollIconFromRowIndex(row)->getIconId(), c.shown);
        column.reset();
    }
}

TEST_F(ReelTest, MovesWinningIconsAndPutsThemBack) {
    PanelRoller& column = *columns[0];
    column.initIcons(1, 10, nullptr, nullptr);
    column.setSpecialIcon(1, 8);  // this theme has no clip for it
    const struct {
        void (PanelRoller::*run)(int row);
        void (PanelRoller::*remove)();
    } wins[] = {{&PanelRoller::runLowWinIconAnimation, &PanelRoller::removeLowWinIconAction},
                {&PanelRoller::runHighWinIconAnimation, &PanelRoller::removeHighWinIconAction},
                {&PanelRoller::runWildIconAnimation, &PanelRoller::removeWildAction}};
    RollIcon* icon = column.getRollIconFromRowIndex(1);
    for (auto& win : wins) {
        for (int row : {-1, 1, 2, 3}) (column.*win.run)(row);
        run(0.5f);
        EXPECT_TRUE(icon->getScale() != (Point{1, 1}) || icon->getRotation() != 0);
        (column.*win.remove)();
        // Time goes on after the removal, so an animation still running would show up as a changed
        // icon.
        run(0.5f);
        EXPECT_EQ(icon->getScale(), (Point{1, 1}));
        EXPECT_EQ(icon->getRotation(), 0);
        EXPECT_EQ(icon->getPosition(), (Point{5, ICON_HEIGHT}));
    }
}

TEST_F(ReelTest, TakesAWholeGridOfItsSize) {
    NReel reel(columns, 3, NReel::ROLLING_STANDARD);
    EXPECT_TRUE(reel.setIconLayout(makeResult()));
    EXPECT_EQ(getShown().getIconInfo(2, 4)->iconId, makeResult().getIconInfo(2, 4)->iconId);
    // One column short, so the whole grid is refused and the earlier one stays.
    EXPECT_FALSE(reel.setIconLayout(IconLayout(3, 4)));
    EXPECT_EQ(reel.getIconLayout().getIconInfo(2, 4)->iconId, makeResult().getIconInfo(2, 4)->iconId);

    Point point;
    EXPECT_TRUE(reel.getIconCenterScreenPos(1, 2, point));
    // Column 2 begins at x 220 and its icon 5 further in, plus half of 100 makes 275; down it is
    // 50 + 100 + 50 = 200.
    EXPECT_EQ(point, (Point{275, 200}));
    EXPECT_FALSE(reel.getIconScreenPos(0, 5, point));
    EXPECT_FALSE(reel.getIconScreenPos(3, 0, point));
    // A kind of 2 yields null instead of a timeline, so callers have to check.
    EXPECT_EQ(NReel(columns, 3, 2).createRollingATL({}), nullptr);
}

}  // namespace

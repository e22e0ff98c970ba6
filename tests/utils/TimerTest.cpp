/*
 * Checks the timers that a dispatcher runs once a frame and the clocks that count real time.
 * Dispatcher tests pass in the frame length themselves and compare which timers fired, so they do
 * not wait. The real-time tests put the process-wide engine clock under manual control, advance it
 * in steps and have to hand it back to the system at the end.
 */
#include <gmock/gmock.h>

#include "engine/base/Clock.h"
#include "utils/MyTimer.h"
#include "utils/SecondsLeft.h"
#include "utils/Tick.h"
#include "utils/TimerDispatcher.h"
#include "utils/TimeUtil.h"

using testing::ElementsAre;

namespace {

// Owns a dispatcher and is also the target of its timers, recording which of them fire. The
// callback can run a function of the test, which may cancel or schedule timers while the
// dispatcher is still in its run.
class Target : public IEventDispatcher {
  public:
    void onTimer(const TimerDispatcher::TIMER_INFO* info) {
        // The subtraction gives 0, 1, 2 only because ids are handed out one after another.
        fired.push_back(info->id - firstId);
        if (then) then(info);
    }
    int schedule(float period, int count = TimerDispatcher::UNTIL_CANCELLED) {
        const int id = timers.scheduleTimerFunction(this, &Target::onTimer, period, count, this);
        if (firstId == 0) firstId = id;
        return id;
    }
    std::vector<int> run(float dt) {
        timers.run(dt);
        // Empties the list as it returns it, so each call reports its own frame only.
        return std::exchange(fired, {});
    }

    TimerDispatcher timers;
    int firstId = 0;
    std::vector<int> fired;  // from 0, in the order of scheduling
    std::function<void(const TimerDispatcher::TIMER_INFO*)> then;
};

}  // namespace

TEST(TimerDispatcher, FiresInOrderAndOnceAFrame) {
    Target target;
    target.schedule(1);
    target.schedule(0.5F);
    EXPECT_THAT(target.run(0.5F), ElementsAre(1));
    EXPECT_THAT(target.run(0.5F), ElementsAre(0, 1));
    // Five seconds hold several periods of both timers, yet each fires once.
    EXPECT_THAT(target.run(5), ElementsAre(0, 1));
    EXPECT_THAT(target.run(0.4F), ElementsAre());

    Target tenths;
    tenths.schedule(0.3F);
    EXPECT_THAT(tenths.run(0.1F), ElementsAre());
    EXPECT_THAT(tenths.run(0.1F), ElementsAre());
    // Three steps of 0.1F have to reach 0.3F although none of these numbers is exact in binary.
    EXPECT_THAT(tenths.run(0.1F), ElementsAre(0));
}

TEST(TimerDispatcher, EndsWithItsCountOrWhenCancelled) {
    Target target;
    // Counts of 0 and -1 fire once, just as 1 does, so only the first timer is left for the second
    // run.
    for (const int count : {2, 1, 0, -1}) target.schedule(1, count);
    EXPECT_THAT(target.run(1), ElementsAre(0, 1, 2, 3));
    target.then = [&](const auto* info) {
        EXPECT_EQ(info->firedCount, 2);
        EXPECT_EQ(info->userData, &target);
    };
    EXPECT_THAT(target.run(1), ElementsAre(0));
    EXPECT_THAT(target.run(1), ElementsAre());

    target.then = [&](const auto* info) { target.timers.unScheduleTimerFunction(info->id); };
    target.schedule(1);
    EXPECT_THAT(target.run(1), ElementsAre(4));
    EXPECT_THAT(target.run(1), ElementsAre());
}

TEST(TimerDispatcher, ForgetsTimersWhoseTargetIsGone) {
    Target target;
    auto other = std::make_unique<Target>();
    // The timer belongs to an object that is destroyed before it is due, while the dispatcher
    // lives on.
    target.timers.scheduleTimerFunction(other.get(), &Target::onTimer, 1);
    other.reset();
    EXPECT_THAT(target.run(1), ElementsAre());
}

TEST(TimerDispatcher, ATimerThatRenewsItselfDoesNotHoldUpTheFrame) {
    Target target;
    target.then = [&](const auto*) { target.schedule(0, 1); };
    target.schedule(0, 1);
    // Timer 0 schedules 1, which still fires in this frame. Timer 2, scheduled by 1, waits for the
    // next one.
    EXPECT_THAT(target.run(0), ElementsAre(0, 1));
    EXPECT_THAT(target.run(0), ElementsAre(2, 3));
}

TEST(TimerDispatcher, KeepsTimeForAWeek) {
    Target target;
    // At 604800 seconds neighbouring floats are 1/16 apart, so a total kept as a float would lose
    // steps of 1/60.
    for (int day = 0; day < 7; ++day) target.timers.run(86400);
    target.schedule(1);
    int fired = 0;
    for (int frame = 0; frame < 600; ++frame) fired += static_cast<int>(target.run(1.0F / 60).size());
    EXPECT_EQ(fired, 10);
}

TEST(RealTime, CountsDownAndUp) {
    engine::Clock::setManual(1000000000);
    MyTimer timer;
    EXPECT_FALSE(timer.isTimeOver());
    timer.startup(2);
    const Tick tick;
    engine::Clock::advance(1.5);
    // Moving the clock back an hour must not touch running timers: 2 - 1.5 still leaves 0.5.
    engine::Clock::setForward(-3600);
    EXPECT_DOUBLE_EQ(timer.getRemain(), 0.5);
    EXPECT_DOUBLE_EQ(tick.getPassedSeconds(), 1.5);
    // 1.5 seconds are left and rounded up to 2; the next line shows that the result does not go
    // below 0.
    EXPECT_EQ(getSecondsLeft(3, tick), 2);
    EXPECT_EQ(getSecondsLeft(0, tick), 0);
    EXPECT_FALSE(timer.toNextTime());
    engine::Clock::advance(1);
    EXPECT_TRUE(timer.isTimeOver());
    EXPECT_TRUE(timer.toNextTime());
    // The new period begins at the call, so the half second of delay is not taken off it.
    EXPECT_DOUBLE_EQ(timer.getRemain(), 2);
    timer.clear();
    EXPECT_EQ(timer.getRemain(), 0);
    EXPECT_FALSE(timer.isTimeOver());

    // Manual time is in microseconds, and the seconds in this one no longer fit 32 bits.
    engine::Clock::setManual(int64_t{5000000000} * 1000000);  // in 2128
    EXPECT_EQ(TimeUtil::secondsSinceEpoch(), 5000000000);
    engine::Clock::setSystem();
}

TEST(TimeUtil, SplitsSeconds) {
    struct {
        int total, minimumDays, days, hours, minutes, seconds;
    } cases[] = {{90000, 1, 1, 1, 0, 0}, {90000, 2, 0, 25, 0, 0}, {3723, 1, 0, 1, 2, 3}};
    // 90000 seconds are a day and an hour. With a minimum of two days they stay hours, 25 of them.
    for (auto& c : cases) {
        int days = 0;
        int hours = 0;
        int minutes = 0;
        int seconds = 0;
        TimeUtil::getTimeInfo(days, hours, minutes, seconds, c.total, c.minimumDays);
        EXPECT_THAT((std::array{days, hours, minutes, seconds}), ElementsAre(c.days, c.hours, c.minutes, c.seconds));
    }
}

/*
 * Feeds a scheduler made-up frame lengths and checks which callbacks ran, in what order and with
 * how much time. Callbacks append names to a list in the fixture, so one comparison covers count
 * and order. They run inside update, which lets a test cancel calls or drop a target from within
 * one.
 */
#include "engine/base/Scheduler.h"

#include <gmock/gmock.h>

using engine::Ref;
using engine::RefPtr;
using engine::Scheduler;
using testing::ElementsAre;

namespace {

constexpr float FRAME = 1 / 60.0f;

struct Target : Ref {
    explicit Target(Scheduler& scheduler) : scheduler(scheduler) {}
    // Uses the scheduler while dying, so the scheduler has to outlive the target; here it is a
    // fixture member and the targets are locals.
    ~Target() override { scheduler.unscheduleAll(this); }
    Scheduler& scheduler;
    std::string name = "alive";
};

struct SchedulerTest : testing::Test {
    Scheduler scheduler;
    std::vector<std::string> calls;

    std::function<void(float)> note(const std::string& name) {
        return [this, name](float) { calls.push_back(name); };
    }
};

}  // namespace

TEST_F(SchedulerTest, CallsInTheOrderOfSchedulingFromTheNextFrameOn) {
    scheduler.schedule(
        nullptr,
        [&](float) {
            calls.push_back("first");
            scheduler.scheduleOnce(nullptr, note("from inside"), 0);
        },
        0, 1);
    scheduler.scheduleOnce(nullptr, note("second"), -1);
    scheduler.update(FRAME);
    EXPECT_THAT(calls, ElementsAre("first", "second"));
    scheduler.update(FRAME);
    scheduler.update(FRAME);
    EXPECT_THAT(calls, ElementsAre("first", "second", "from inside"));
}

TEST_F(SchedulerTest, KeepsAnIntervalAtMostOnceAFrame) {
    float passed = 0;
    int count = 0;
    scheduler.schedule(
        nullptr, [&](float dt) { passed = dt, ++count; }, 0.2f);
    // 600 frames of 1/60 s make 10 s, and 10 / 0.2 gives 50 calls.
    for (int i = 0; i < 600; ++i) scheduler.update(FRAME);
    EXPECT_EQ(count, 50);
    EXPECT_NEAR(passed, 0.2f, 1e-4);
    // Fifteen intervals fit into 3 s, yet a single call gets the whole time and the next frame has
    // nothing to catch up.
    scheduler.update(3);
    EXPECT_EQ(count, 51);
    EXPECT_NEAR(passed, 3, 1e-4);
    scheduler.update(FRAME);
    EXPECT_EQ(count, 51);
}

TEST_F(SchedulerTest, LetsACallCancelItselfAndOthers) {
    Scheduler::Id self = 0;
    Scheduler::Id later = 0;
    // The ids are captured by reference because they are known only once schedule has returned.
    self = scheduler.schedule(
        nullptr,
        [&](float) {
            calls.push_back("self");
            scheduler.unschedule(self);
            scheduler.unschedule(later);
        },
        0);
    later = scheduler.schedule(nullptr, note("later"), 0);
    scheduler.schedule(nullptr, note("other"), 0, 2);
    for (int i = 0; i < 4; ++i) scheduler.update(FRAME);
    EXPECT_THAT(calls, ElementsAre("self", "other", "other"));
}

TEST_F(SchedulerTest, KeepsATargetAliveUntilItsCallReturns) {
    auto target = engine::make<Target>(scheduler);
    Target* raw = target.get();
    scheduler.schedule(
        raw,
        [&, raw](float) {
            // Drops the last reference outside the scheduler. The name can still be read because
            // the scheduler holds the target during the call; its destructor then cancels the
            // second callback.
            target = nullptr;
            calls.push_back(raw->name);
        },
        0);
    scheduler.schedule(raw, note("after its death"), 0);
    scheduler.update(FRAME);
    scheduler.update(FRAME);
    EXPECT_THAT(calls, ElementsAre("alive"));
}

TEST_F(SchedulerTest, PausesTheCallsOfATargetWithTheirTime) {
    const auto target = engine::make<Target>(scheduler);
    scheduler.scheduleOnce(target.get(), note("once"), 1, true);
    // Scheduled as paused, so these 5 s don't count; the two resumed halves of a second make up
    // the delay of 1.
    scheduler.update(5);
    scheduler.resume(target.get());
    scheduler.update(0.5f);
    scheduler.pause(target.get());
    scheduler.update(5);
    scheduler.resume(target.get());
    EXPECT_THAT(calls, ElementsAre());
    scheduler.update(0.5f);
    EXPECT_THAT(calls, ElementsAre("once"));
}

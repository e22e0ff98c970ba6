/*
 * Checks the layers of the UI system, its one-time callbacks and its fitting to different screen
 * shapes. Boxes count the touches and keys that get to them, which shows which layer had the
 * input. Sleepers note the frame in which a callback woke them, with the frame number set by the
 * test just before the step. The last test builds its own fixture for each shape and compares
 * positions as well as drawn pixels.
 */
#include <gmock/gmock.h>

#include "tests/support/UiFixture.h"
#include "ui/UiResMgr.h"

using testing::ElementsAre;

namespace {

struct Box : Panel {
    Box() { setSize(200, 100); }
    void onTouchBegin(const Point&) override { ++touches; }
    // Counts the key and takes it, as the count is above zero from the first call on. Whatever
    // lies below therefore never sees it.
    bool onKeyPressed(int) override { return ++keys > 0; }
    int touches = 0;
    int keys = 0;
};

struct Sleeper : IEventDispatcher {
    void wake(SystemEvent& event) {
        EXPECT_EQ(event.getEventDispatcher(), UiSystem::getInstance());
        woken.push_back(frame);
        if (then) then();
    }
    // Stands for callbacks that must not come: being called at all fails the test.
    void other(SystemEvent&) { ADD_FAILURE(); }
    std::vector<int> woken;
    int frame = 0;
    std::function<void()> then;
};

class Layers : public UiFixture {
  protected:
    UiSystem* system = UiSystem::getInstance();
};

class OneShots : public UiFixture {
  protected:
    void run(int frames, float dt) {
        for (int i = 0; i < frames; ++i) {
            // Raised before the step, so a callback that comes in the first step notes frame 1.
            ++first.frame;
            ++second.frame;
            step(dt);
        }
    }
    UiSystem* system = UiSystem::getInstance();
    Sleeper first, second;
};

}  // namespace

TEST_F(Layers, TheStickyOneGetsTheInputBeforeTheModalOneBeforeTheScreen) {
    Box modal, modal2, sticky;
    auto* below = new Box;
    below->setSize(1280, 720);
    screen->addChild(below);
    EXPECT_TRUE(system->showModalWindow(&modal));
    EXPECT_FALSE(system->showModalWindow(&modal));
    // Centred by its size of 200 by 100: (1280 - 200) / 2 = 540 and (720 - 100) / 2 = 310.
    EXPECT_EQ(modal.getPosition(), (Point{540, 310}));
    EXPECT_TRUE(system->showModalWindow(&modal2));
    EXPECT_TRUE(system->showStickyModalWindow(&sticky));
    const auto touchAndBack = [&] {
        tap({640, 360});
        tap({10, 10});  // beside every box: nobody's
        system->systemKeyPressed(UiSystem::KEY_CODE_BACK);
        // The counts are never set back, so each later expectation contains the earlier ones.
        return std::vector{sticky.touches, modal2.touches, modal.touches, below->touches,
                           sticky.keys,    modal2.keys,    modal.keys,    below->keys};
    };
    EXPECT_THAT(touchAndBack(), ElementsAre(1, 0, 0, 0, 1, 0, 0, 0));
    EXPECT_TRUE(system->closeStickyModalWindow(&sticky));
    EXPECT_FALSE(system->closeStickyModalWindow(&sticky));
    EXPECT_THAT(touchAndBack(), ElementsAre(1, 1, 0, 0, 1, 1, 0, 0));
    EXPECT_TRUE(system->closeModalWindow(&modal2));
    EXPECT_THAT(touchAndBack(), ElementsAre(1, 1, 1, 0, 1, 1, 1, 0));
    EXPECT_TRUE(system->closeAllModalWindows());
    EXPECT_FALSE(system->closeAllModalWindows());
    // With the layers empty the window below gets both taps, since it fills the whole screen, and
    // the key as well.
    EXPECT_THAT(touchAndBack(), ElementsAre(1, 1, 1, 2, 1, 1, 1, 1));
}

TEST_F(Layers, ATouchWithNowhereToGoIsToldToNobody) {
    struct Counter : IEventDispatcher {
        void onTouch() { ++touches; }
        int touches = 0;
    } counter;
    for (const auto& id : {TouchEvent::TOUCH_EVENT_BEGIN, TouchEvent::TOUCH_EVENT_END}) {
        system->registerEvent(id, &counter, &Counter::onTouch);
    }
    tap({10, 10});
    EXPECT_EQ(counter.touches, 2);
    // Without a current screen the touch has no target, so not even the system's own listeners are
    // told.
    system->setCurrentScreen(nullptr);
    tap({10, 10});
    EXPECT_EQ(counter.touches, 2);
}

TEST_F(Layers, ResetEmptiesThemWithoutDestroyingTheirWindows) {
    Box modal, sticky;
    system->showModalWindow(&modal);
    system->showStickyModalWindow(&sticky);
    // The boxes live on the stack, so reset may only detach them; deleting them would destroy them
    // twice.
    system->reset();
    EXPECT_EQ(modal.getParent(), nullptr);
    EXPECT_EQ(sticky.getParent(), nullptr);
    EXPECT_FALSE(system->getModalLayer()->isVisible());
    EXPECT_TRUE(system->getParticleLayer()->isVisible());
}

TEST_F(OneShots, ComeOnceWhenTheirFramesHavePassed) {
    // Frames of 0.03 seconds reach 0.5 in the 17th: 16 make 0.48, 17 make 0.51.
    system->scheduleUpdateOnce(0.5f, &first, &Sleeper::wake);
    system->scheduleUpdateOnce(0, &second, &Sleeper::wake);
    // Scheduling the same callback twice isn't merged; both calls come in the first frame.
    system->scheduleUpdateOnce(0, &second, &Sleeper::wake);
    system->scheduleUpdateOnce(0.1f, &second, &Sleeper::other);
    system->unscheduleUpdate(&second, &Sleeper::other);
    run(20, 0.03f);
    EXPECT_THAT(first.woken, ElementsAre(17));
    EXPECT_THAT(second.woken, ElementsAre(1, 1));
}

TEST_F(OneShots, ThatScheduleThemselvesAgainWaitForTheNextFrame) {
    // Scheduled from inside its own callback, the next call has to wait for the next step. If it
    // came in the same one, a delay of 0 would never let the frame end.
    first.then = [&] { system->scheduleUpdateOnce(0, &first, &Sleeper::wake); };
    second.then = [&] { system->scheduleUpdateOnce(0, &second, &Sleeper::wake); };
    first.then();
    second.then();
    run(3, 0.03f);
    EXPECT_THAT(first.woken, ElementsAre(1, 2, 3));
    EXPECT_THAT(second.woken, ElementsAre(1, 2, 3));
    // The last wake has scheduled one more call for both, which is taken back here.
    system->unscheduleUpdate(&first, &Sleeper::wake);
    system->unscheduleUpdate(&second, &Sleeper::wake);
}

TEST_F(OneShots, OfTheDeadAndTheCancelledNeverCome) {
    auto doomed = std::make_unique<Sleeper>();
    system->scheduleUpdateOnce(0, &first, &Sleeper::wake);
    system->scheduleUpdateOnce(0, doomed.get(), &Sleeper::other);
    system->scheduleUpdateOnce(0, &second, &Sleeper::other);
    // All three are due in the same frame. The first one destroys the second target and cancels
    // the third call, so the system has to check again before it makes the calls that remain.
    first.then = [&] {
        doomed.reset();
        system->unscheduleUpdate(&second, &Sleeper::other);
    };
    run(2, 0.03f);
    EXPECT_THAT(first.woken, ElementsAre(1));
}

struct Shape {
    int width, height;
    Point bottomLeft;
};

class ScreenShape : public testing::TestWithParam<Shape> {};

TEST_P(ScreenShape, HangsFromTheTopEdge) {
    const auto& shape = GetParam();
    // Built inside the test because the window size comes from the parameter. The empty body only
    // makes the class complete enough to create.
    struct Fixture : UiFixture {
        using UiFixture::UiFixture;
        void TestBody() override {}
    } fixture(shape.width, shape.height);
    auto* system = UiSystem::getInstance();
    // The width is always 1280 units and the height follows the shape: 1200 * 1280 / 1920 = 800,
    // and 1080 * 1280 / 2400 = 576. Raw touches count up from the bottom, so their origin is the
    // lowest point of the screen.
    EXPECT_EQ(system->convertTouchPos({0, 0}), shape.bottomLeft);
    EXPECT_EQ(fixture.screen->getSize(), (Size{1280, shape.bottomLeft.y}));

    EXPECT_EQ(system->getDesignScreenSize(), (Size{1280, 720}));
    UiResMgr::getInstance()->parseColorStyleFromXml(
        R"(<Styles><ColorStyle id="t_red"><normal value="0xFF0000"/></ColorStyle></Styles>)");
    auto* square = new Panel(fixture.screen.get());
    square->setSize(10, 10);
    square->setBgStyle("t_red");
    const auto image = UiFixture::draw();
    // Rows of the picture count from the bottom, so the top row is height - 1. Ten units are 15
    // pixels at a width of 1920 and 18.75 at 2400: pixel 14 is inside the square for all shapes
    // and pixel 20 outside.
    GraphicsFixture::expectColor(image, 0, shape.height - 1, {255, 0, 0});
    GraphicsFixture::expectColor(image, 14, shape.height - 14, {255, 0, 0});
    GraphicsFixture::expectColor(image, 20, shape.height - 20, {0, 0, 0});

    Box box;
    system->showModalWindow(&box);
    // Centred in the real height, not in the design height of 720: for 576 units this gives (576 -
    // 100) / 2 = 238.
    EXPECT_EQ(box.getPosition(), (Point{540, (shape.bottomLeft.y - 100) / 2}));
}

INSTANTIATE_TEST_SUITE_P(Windows, ScreenShape,
                         testing::Values(Shape{1920, 1080, {0, 720}}, Shape{1920, 1200, {0, 800}},
                                         Shape{2400, 1080, {0, 576}}));

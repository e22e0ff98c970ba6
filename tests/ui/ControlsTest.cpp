/*
 * Plays touches on lists, tabs, buttons and edit boxes and checks where they end up and which
 * events they send. add() builds a control under the screen or a given parent and lets one Ear
 * listen to it, so the events of a list and of the button in it land in the same record, in the
 * order they came. A list goes on moving after the finger is lifted, so tests call step() before
 * they look at where it rests.
 */
#include <gmock/gmock.h>

#include "engine/input/Dialogs.h"
#include "engine/scene/Director.h"
#include "tests/support/UiFixture.h"
#include "ui/ActionMgr.h"
#include "ui/controls/EditBox.h"
#include "ui/controls/ProgressBarH.h"
#include "ui/controls/ScrollContainer.h"
#include "ui/controls/TabBar.h"
#include "ui/controls/ToggleButton.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct Ear : IEventDispatcher {
    void hear(IEvent& event) { heard.push_back(event.getId()); }
    std::vector<std::string> heard;
};

class Controls : public UiFixture {
  protected:
    template <class Window>
    Window* add(const Rect& rect, IWindow* parent = nullptr) {
        auto* window = new Window(parent ? parent : screen.get());
        window->setPosition(rect.x, rect.y);
        window->setSize(rect.width, rect.height);
        // The same set for whatever kind of window it is; an id that a kind does not send just
        // stays silent.
        for (const auto& id : {ButtonEvent::BUTTON_CLICKED, ButtonEvent::BUTTON_CHECKED, TabBarEvent::TAB_CHANGED,
                               ScrollEvent::SCROLL_ACTION_START, ScrollEvent::SCROLL_ACTION_STOP}) {
            window->registerEvent(id, &ear, &Ear::hear);
        }
        return window;
    }
    void drag(const Point& from, const Point& to) {
        touchBegin(from);
        touchMove(to);
        touchEnd(to);
    }
    Ear ear;
};

// A list of 1000 × 200 in a view of 400, with a button on it.
class Lists : public Controls {
  protected:
    Lists() {
        list = add<ScrollContainer>({100, 100, 400, 200});
        list->setScrollState(ScrollContainer::SCROLL_STATE_PAGING, false);
        button = add<Button>({0, 0, 1000, 200}, list);
        // Comes after the button, whose size it has to take in. With 1000 of content in a view of
        // 400 the scroll position goes from 0 to 600.
        list->updateContainer();
    }
    ScrollContainer* list;
    Button* button;
};

}  // namespace

TEST_F(Lists, LeaveAShortTouchToTheChildAndTakeALongOne) {
    // 15 is still a click and 25 already a scroll, so the limit lies between them. Once it is
    // passed, the full 25 count and not just the part beyond the limit.
    drag({400, 150}, {385, 150});
    EXPECT_THAT(ear.heard, ElementsAre("BUTTON_CLICKED"));
    EXPECT_EQ(list->getScrollPosition(), Point());
    drag({400, 150}, {375, 150});
    EXPECT_THAT(ear.heard, ElementsAre("BUTTON_CLICKED"));
    EXPECT_EQ(list->getScrollPosition(), (Point{25, 0}));
    // Once taken, the finger may leave the list.
    touchBegin({400, 150});
    touchMove({370, 150});
    EXPECT_TRUE(list->isScrolling());
    touchMove({50, 600});
    // The 25 from before and 400 − 50 = 350 from this touch. The way down does not count.
    EXPECT_EQ(list->getScrollPosition().x, 375);
    touchCancelled({50, 600});
    EXPECT_FALSE(list->isScrolling());
    step(1);
    tap({200, 150});
    // The short touch at the beginning and this tap; the cancelled one has not clicked.
    EXPECT_EQ(std::count(ear.heard.begin(), ear.heard.end(), "BUTTON_CLICKED"), 2);
}

TEST_F(Lists, BounceBackFromBothEnds) {
    struct {
        float start, drag, end;
    } cases[] = {{0, 30, 0}, {600, -30, 600}, {580, -70, 600}};
    for (auto& c : cases) {
        SCOPED_TRACE(c.start);
        ear.heard.clear();
        list->setScrollPosition(c.start, 0);
        drag({300, 150}, {300 + c.drag, 150});
        // The finger may pull the list beyond its ends: 580 + 70 = 650 in the last case, from
        // where it goes back to 600.
        EXPECT_EQ(list->getScrollPosition().x, c.start - c.drag);
        EXPECT_THAT(ear.heard, ElementsAre("SCROLL_ACTION_START"));
        step(0.1f);
        EXPECT_NEAR(list->getScrollPosition().x, c.end, 2) << "it slows down towards the end";
        // Makes 0.21 s since the finger was lifted. By now the list is exactly at its end and has
        // said so.
        step(0.11f);
        EXPECT_EQ(list->getScrollPosition().x, c.end);
        EXPECT_THAT(ear.heard, ElementsAre("SCROLL_ACTION_START", "SCROLL_ACTION_STOP"));
    }
}

TEST_F(Lists, StopAtTheirEndsWhenTheyAreLimited) {
    list->setScrollState(ScrollContainer::SCROLL_STATE_LIMITED, true);
    drag({300, 150}, {400, 150});
    EXPECT_EQ(list->getScrollPosition().x, 0);
    list->setScrollPosition(590, 0);
    // 590 + 100 = 690 is held at 600.
    drag({300, 150}, {200, 150});
    EXPECT_EQ(list->getScrollPosition().x, 600);
    // Less content than there is room for stays where it is.
    list->setContentSize(300, 200);
    list->setScrollPosition(0, 0);
    drag({300, 150}, {400, 150});
    step(1);
    EXPECT_EQ(list->getScrollPosition().x, 0);
}

TEST_F(Lists, ComeToRestAtAPage) {
    list->setScrollState(ScrollContainer::SCROLL_STATE_PAGING, true);
    list->setPageSize(400, 200);
    list->setContentSize(1600, 200);
    EXPECT_EQ(list->getNumPagesX(), 4);
    // The direction of the drag decides and not the nearest page. 400 and 30 forward make 430 and
    // go on to 800, while 460 and 30 back make 430 as well and go to 400. In the last case 1200 is
    // the end, 1600 − 400.
    struct {
        float start, drag, page;
    } cases[] = {{400, -30, 800}, {460, 30, 400}, {1200, 40, 800}, {1190, -30, 1200}};
    for (auto& c : cases) {
        list->setScrollPosition(c.start, 0);
        drag({300, 150}, {300 + c.drag, 150});
        step(0.3f);
        EXPECT_EQ(list->getScrollPosition().x, c.page) << c.start;
    }
    // A page before the first is taken as the first.
    list->scrollToPageX(-3);
    step(0.3f);
    EXPECT_EQ(list->getPageIndexX(), 0);
}

TEST_F(Lists, MayGoWhileTheyScroll) {
    touchBegin({300, 150});
    touchMove({400, 150});
    touchEnd({400, 150});
    // It is on its way back to 0 here. The step below must not move it any more, so no
    // SCROLL_ACTION_STOP follows.
    delete list;
    step(0.3f);
    EXPECT_THAT(ear.heard, ElementsAre("SCROLL_ACTION_START"));
}

TEST_F(Lists, MayBeDestroyedByWhoHearsThemSettle) {
    struct Destroyer : IEventDispatcher {
        // Deletes the list from within its own dispatch, while the drag is still being handled.
        void destroy(IEvent& event) { delete event.getEventDispatcher(); }
    } destroyer;
    list->registerEvent(ScrollEvent::SCROLL_ACTION_START, &destroyer, &Destroyer::destroy);
    drag({300, 150}, {400, 150});
    EXPECT_EQ(screen->getNumChildren(), 0u);
}

TEST_F(Lists, StayWhereTheyAreForAFingerThatSlidesIn) {
    drag({450, 150}, {150, 150});
    // Begins below the list, which reaches down to 300. Sliding in moves nothing; after that the
    // way from 120 to 170 takes 50 off the 300.
    touchBegin({120, 400});
    touchMove({120, 290});
    EXPECT_EQ(list->getScrollPosition(), (Point{300, 0}));
    touchMove({170, 290});
    EXPECT_EQ(list->getScrollPosition(), (Point{250, 0}));
}

TEST_F(Lists, SettleAndLetGoWhateverInterruptsTheDrag) {
    Panel box;
    const std::function<void()> interruptions[] = {
        [&] { list->setEnable(false); },
        [&] { UiSystem::getInstance()->showModalWindow(&box); },
    };
    add<Button>({800, 100, 100, 100});
    for (const auto& interrupt : interruptions) {
        touchBegin({200, 150});
        // Pulls the list 200 beyond its start, so that it has a way to go back when it is
        // interrupted.
        touchMove({400, 150});
        interrupt();
        touchEnd({400, 150});
        list->setEnable(true);
        // The modal window has to go before the tap below, as it would keep it from the button. It
        // must also not stay open beyond this test, where box ends.
        UiSystem::getInstance()->closeAllModalWindows();
        step(0.3f);
        EXPECT_FALSE(list->isScrolling());
        EXPECT_EQ(list->getScrollPosition(), Point());
        ear.heard.clear();
        // This button lies outside the list, and it gets the tap only if the list no longer holds
        // on to the touches.
        tap({850, 150});
        EXPECT_THAT(ear.heard, ElementsAre("BUTTON_CLICKED"));
    }
}

TEST_F(Controls, ATabBarGoesOnWithoutATabThatWasDestroyed) {
    auto* bar = add<TabBar>({0, 0, 600, 50});
    bar->setPageCount(3);
    bar->removeChild(bar->getChild(0), true);
    // Three tabs share 600, so 300 lies in the second, whose index stays 1 without the first.
    tap({300, 20});
    EXPECT_EQ(bar->getSelectedIndex(), 1);
}

TEST_F(Controls, ATabBarTellsOfEveryTap) {
    auto* bar = add<TabBar>({0, 0, 600, 50});
    bar->setPageCount(3);
    tap({100, 20});
    tap({300, 20});
    EXPECT_THAT(ear.heard, ElementsAre("TAB_CHANGED", "TAB_CHANGED"));
    EXPECT_EQ(bar->getSelectedIndex(), 1);
    // 3 is one past the last tab and is refused. Choosing 2 from code moves the check mark but
    // sends no event, so the count stays at two.
    EXPECT_FALSE(bar->setShowPageFromIndex(3));
    EXPECT_TRUE(bar->setShowPageFromIndex(2));
    EXPECT_TRUE(static_cast<TabButton*>(bar->getChild(2))->getCheckState());
    EXPECT_FALSE(static_cast<TabButton*>(bar->getChild(1))->getCheckState());
    EXPECT_EQ(ear.heard.size(), 2);
}

TEST_F(Controls, AToggleButtonFlips) {
    auto* toggle = add<ToggleButton>({0, 0, 50, 50});
    tap({20, 20});
    EXPECT_TRUE(toggle->isChecked());
    tap({20, 20});
    EXPECT_FALSE(toggle->isChecked());
    EXPECT_THAT(ear.heard, ElementsAre("BUTTON_CHECKED", "BUTTON_CHECKED"));
    // False as the second argument changes the state without an event.
    EXPECT_TRUE(toggle->setChecked(true, false));
    EXPECT_EQ(ear.heard.size(), 2);
}

TEST_F(Controls, AProgressBarStaysBetweenEmptyAndFull) {
    // Values outside the range are held at 0 and 1, and a maximum of 0 gives 0 rather than a
    // division by it. The last case shows that the largest numbers do not overflow on the way.
    struct {
        int64_t value, maximum;
        float percent;
    } cases[] = {{25, 100, 0.25f}, {150, 100, 1}, {0, 100, 0}, {-5, 100, 0}, {5, 0, 0}, {INT64_MAX, INT64_MAX, 1}};
    ProgressBarH bar;
    for (auto& c : cases) {
        bar.setProgress(c.value, c.maximum);
        EXPECT_EQ(bar.getProgressPercent(), c.percent) << c.value << " of " << c.maximum;
    }
}

TEST_F(Controls, AnEditBoxShowsAndHidesWhatItHolds) {
    EditBox box;
    // What is on display, read from the base class. getText() of the box itself gives what it
    // holds, even when stars are shown.
    const auto shown = [&] { return box.Label::getText(); };
    box.setTips("Name");
    EXPECT_EQ(shown(), "Name");
    box.setText("abc");
    EXPECT_EQ(shown(), "abc");
    box.setEditBoxState(EditBox::EDIT_BOX_STATE_PASSWORD, true);
    EXPECT_EQ(shown(), "***");
    box.onChar("\b");
    EXPECT_EQ(shown(), "**");
    EXPECT_EQ(box.getText(), "ab");
    // Two bytes in UTF-8, yet one backspace has to take both, or half a character would be left
    // behind "ab".
    box.onChar("ü");
    box.onChar("\b");
    EXPECT_EQ(box.getText(), "ab");
    // One more than there are characters. The third finds the box empty and must do no harm, and
    // the tips come back without being turned into stars.
    for (int i = 0; i < 3; ++i) box.onChar("\b");
    EXPECT_EQ(shown(), "Name");
}

TEST_F(Controls, AnEditBoxAsksTheHostAndTakesItsAnswer) {
    std::vector<engine::TextInputRequest> requests;
    engine::Dialogs::Answer answer;
    // Keeps the request for the checks and the callback for later, so the test decides when the
    // answer comes. It refers to locals of this test and is therefore taken out again at the end.
    engine::Dialogs::getInstance().setPresenter({{}, [&](const auto& request, auto callback) {
                                                     requests.push_back(request);
                                                     answer = callback;
                                                 }});
    auto* box = add<EditBox>({0, 0, 200, 50});
    box->setTips("Code");
    box->setText("12");
    box->setEditBoxState(EditBox::EDIT_BOX_STATE_NUMERIC | EditBox::EDIT_BOX_STATE_PASSWORD, true);
    tap({20, 20});
    EXPECT_EQ(UiSystem::getInstance()->getFocusedWindow(), box);
    ASSERT_EQ(requests.size(), 1);
    EXPECT_EQ(requests[0].title, "Code");
    // The host gets the text itself and not the stars, with the tips as its title.
    EXPECT_EQ(requests[0].text, "12");
    EXPECT_EQ(requests[0].mode, 2);
    EXPECT_TRUE(requests[0].password);
    EXPECT_EQ(requests[0].maxLength, 128);
    auto& scheduler = engine::Director::getInstance().getScheduler();
    // Emptied as it is used, so that the next answer has to come from a new request. The scheduler
    // gets a turn before the text is read.
    std::exchange(answer, nullptr)("345");
    scheduler.update(0);
    EXPECT_EQ(box->getText(), "345");
    tap({20, 20});
    // The second request is still open when its box goes, and the late answer must not reach for
    // it.
    delete box;
    std::exchange(answer, nullptr)("nobody is there to read this");
    scheduler.update(0);
    engine::Dialogs::getInstance().setPresenter({});
}

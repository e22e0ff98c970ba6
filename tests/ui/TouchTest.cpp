/*
 * Drives touches, keys and typed text through the UI system and checks which windows hear of them,
 * in what order and in whose coordinates. Probe windows append to one shared list, which the tests
 * compare with the expected sequence, while buttons report to a click counter whose optional hook
 * changes the window tree from inside the handler. Those hooks show or close modal boxes and
 * delete windows while an event is still on its way. The list is emptied when a fixture is built,
 * and again by tests that check a later stage separately.
 */
#include <gmock/gmock.h>

#include "tests/support/UiFixture.h"
#include "ui/controls/Button.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// The casts cut fractions off, so the entries hold whole numbers and compare as plain text.
std::string at(const Point& point) {
    return " " + std::to_string(static_cast<int>(point.x)) + "," + std::to_string(static_cast<int>(point.y));
}

// Shared by the probes, so that entries from different windows stand in the order in which they
// came.
std::vector<std::string> heard;

// Writes down what reaches it.
struct Probe : Panel {
    // With a null parent the probe stands alone until it is shown as a modal window or added
    // somewhere.
    Probe(const std::string& id, const Rect& rect, IWindow* parent) : Panel(parent) {
        setId(id);
        setPosition(rect.x, rect.y);
        setSize(rect.width, rect.height);
    }
    // False keeps the touch here: the windows inside are passed over and this one gets the begin
    // itself.
    bool onPreTouchBegin(const Point&) override { return !keepsTouches; }
    void onTouchBegin(const Point& point) override { heard.push_back(getId() + " begin" + at(point)); }
    void onTouchEnd(const Point& point) override { heard.push_back(getId() + " end" + at(point)); }
    void onTouchCancelled(const Point& point) override { heard.push_back(getId() + " cancelled" + at(point)); }
    // Told on the way up from the touched window, in this window's own coordinates. The pointer is
    // null when the touched window has died in the meantime, which is written as "nobody".
    void onPostTouchBegin(const Point& point, IWindow* touched) override {
        heard.push_back(getId() + " after " + (touched ? touched->getId() : "nobody") + at(point));
    }
    void onPostTouchEnd(const Point& point, IWindow* touched) override {
        heard.push_back(getId() + " after " + (touched ? touched->getId() : "nobody") + at(point));
    }
    bool onKeyPressed(int key) override {
        heard.push_back(getId() + " key");
        return takesKeys;
    }
    void onChar(const std::string& text) override { heard.push_back(getId() + " " + text); }
    bool keepsTouches = false;
    bool takesKeys = false;
};

// Counts first and runs the hook afterwards, so the click is on record even if the hook deletes
// the button that sent it.
struct Clicks : IEventDispatcher {
    void onClick(IEvent&) {
        ++count;
        if (then) then();
    }
    int count = 0;
    std::function<void()> then;
};

class Touches : public UiFixture {
  protected:
    Touches() { heard.clear(); }
    // The button gets no id, so it shows up in the entries as an empty name unless a test sets
    // one.
    Button* addButton(const Rect& rect, IWindow* parent) {
        auto* button = new Button(parent);
        button->setPosition(rect.x, rect.y);
        button->setSize(rect.width, rect.height);
        button->registerEvent(ButtonEvent::BUTTON_CLICKED, &clicks, &Clicks::onClick);
        return button;
    }
    Clicks clicks;
    UiSystem* system = UiSystem::getInstance();
};

}  // namespace

TEST_F(Touches, GoDownAScrolledTreeAndAreToldOnTheWayUp) {
    Probe list("list", {100, 100, 400, 300}, screen.get());
    list.setScrollPosition(300, 0);
    auto* item = new Probe("item", {320, 20, 100, 100}, &list);  // on the screen at 120, 120
    new Probe("hidden", {320, 20, 100, 100}, &list);
    list.getChild(1)->setVisible(false);
    touchBegin({130, 125});
    // In the item the touch is at 130 - 120 = 10 and 125 - 120 = 5. The list adds its scroll: 130
    // - 100 + 300 = 330 across and 125 - 100 = 25 down. The invisible probe at the same place lies
    // above the item, yet gets nothing.
    EXPECT_THAT(heard, ElementsAre("item begin 10,5", "item after item 10,5", "list after item 330,25"));
    EXPECT_EQ(system->getTouchedWindow(), item);
    EXPECT_TRUE(item->checkWindowState(IWindow::WINDOW_STATE_TOUCHED));
    heard.clear();
    touchCancelled({130, 125});
    // A cancelled touch reaches the touched window alone; the list gets no entry on the way up.
    EXPECT_THAT(heard, ElementsAre("item cancelled 10,5"));
    EXPECT_FALSE(item->checkWindowState(IWindow::WINDOW_STATE_TOUCHED));
    EXPECT_EQ(system->getTouchedWindow(), nullptr);

    heard.clear();
    list.keepsTouches = true;
    touchBegin({130, 125});
    EXPECT_THAT(heard, ElementsAre("list begin 330,25", "list after list 330,25"));
}

TEST_F(Touches, DisabledWindowsKeepThemSilently) {
    Probe panel("panel", {0, 0, 400, 300}, screen.get());
    new Probe("child", {0, 0, 100, 100}, &panel);
    panel.setEnable(false);
    touchBegin({10, 10});
    // The disabled panel stops the touch, so the child below the finger gets nothing. It is named
    // as the touched window on the way up, but has no begin and isn't kept as the system's touched
    // window.
    EXPECT_THAT(heard, ElementsAre("panel after panel 10,10"));
    EXPECT_EQ(system->getTouchedWindow(), nullptr);
    heard.clear();
    // This state lets touches through to the children while the panel itself stays disabled.
    panel.setWindowState(IWindow::WINDOW_STATE_TOUCH_CHILDREN, true);
    touchBegin({10, 10});
    EXPECT_THAT(heard, ElementsAre("child begin 10,10", "child after child 10,10", "panel after child 10,10"));
}

TEST_F(Touches, ClickAButtonWhereverTheyBegan) {
    auto* button = addButton({100, 100, 100, 50}, screen.get());
    touchBegin({110, 110});
    touchMove({300, 110});
    EXPECT_FALSE(button->checkWindowState(IWindow::WINDOW_STATE_TOUCHED));
    touchEnd({300, 110});
    EXPECT_EQ(clicks.count, 0);
    // The place where the finger lifts decides: a touch begun beside the button and moved onto it
    // clicks, while the one above, begun on it and moved off, did not.
    touchBegin({300, 110});
    touchMove({110, 110});
    touchEnd({110, 110});
    EXPECT_EQ(clicks.count, 1);
}

// The button's handler destroys the box it stands in, with everything that waits to be called there.
TEST_F(Touches, ABoxMayBeDestroyedByItsOwnButton) {
    Probe below("below", {0, 0, 1280, 720}, screen.get());
    auto* frame = new Probe("frame", {400, 200, 400, 300}, nullptr);
    auto* box = new Probe("box", {0, 0, 400, 300}, frame);
    auto* button = addButton({10, 10, 100, 50}, box);
    button->setId("button");
    system->showModalWindow(frame);
    system->setFocusedWindow(box);
    system->captureMouseEvent(button);
    // Capture and focus are handed to the button just before it dies with the box, so the system
    // holds both at the moment of deletion and has to drop them.
    clicks.then = [&] {
        system->closeModalWindow(frame);
        system->captureMouseEvent(button);
        system->setFocusedWindow(button);
        delete box;
    };
    tap(frame->getPosition() + Point{20, 20});
    EXPECT_EQ(clicks.count, 1);
    // The first two entries come from the begin. During the end the handler deletes box and
    // button, so only the frame is left to be told, and the touched window is null by then.
    EXPECT_THAT(heard, ElementsAre("box after button 20,20", "frame after button 20,20", "frame after nobody 20,20"));
    EXPECT_EQ(system->getTouchedWindow(), nullptr);
    EXPECT_EQ(system->getFocusedWindow(), nullptr);
    heard.clear();
    // The frame is closed and nothing captures any more, so the touch gets through to the window
    // that lay below the box.
    tap({500, 300});
    EXPECT_THAT(heard, ElementsAre("below begin 500,300", "below after below 500,300", "below end 500,300",
                                   "below after below 500,300"));
    // Closing took the frame off the modal layer without destroying it, so it is still the test's
    // to delete.
    delete frame;
}

TEST_F(Touches, ACapturingWindowGetsThemAllInItsOwnPlace) {
    Probe list("list", {100, 100, 400, 300}, screen.get());
    list.setScrollPosition(300, 0);
    auto* item = new Probe("item", {320, 20, 100, 100}, &list);
    Probe other("other", {600, 0, 100, 100}, screen.get());
    EXPECT_TRUE(system->captureMouseEvent(item));
    // Capturing again is fine for the window that already has it, while another one can neither
    // take it nor release it.
    EXPECT_TRUE(system->captureMouseEvent(item));
    EXPECT_FALSE(system->captureMouseEvent(&other));
    EXPECT_FALSE(system->releaseMouseEvent(&other));
    touchBegin({130, 125});
    touchEnd({650, 50});
    // The end at 650, 50 lies over the other window but still goes to the item, in the item's
    // coordinates: 650 - 120 = 530 and 50 - 120 = -70. The list gets 650 - 100 + 300 = 850 and 50
    // - 100 = -50.
    EXPECT_THAT(heard, ElementsAre("item begin 10,5", "item after item 10,5", "list after item 330,25",
                                   "item end 530,-70", "item after item 530,-70", "list after item 850,-50"));
    // Deleting the capturing window ends the capture, so the next touch goes by position again.
    delete item;
    heard.clear();
    touchBegin({650, 50});
    EXPECT_THAT(heard, ElementsAre("other begin 50,50", "other after other 50,50"));
}

TEST_F(Touches, KeysGoToTheUppermostWindowThatWantsThem) {
    Probe panel("panel", {0, 0, 400, 300}, screen.get());
    auto* first = new Probe("first", {0, 0, 100, 100}, &panel);
    auto* second = new Probe("second", {0, 0, 100, 100}, &panel);
    new Probe("faded", {0, 0, 100, 100}, &panel);
    // Fully transparent, so it isn't asked for keys although it lies on top.
    panel.getChild(2)->setAlpha(0);
    first->takesKeys = true;
    EXPECT_TRUE(system->systemKeyPressed(UiSystem::KEY_CODE_BACK));
    // The panel is asked before its children, and the later child before the earlier one. The
    // search goes on until a window returns true; if none does, the caller gets false.
    EXPECT_THAT(heard, ElementsAre("panel key", "second key", "first key"));
    first->takesKeys = false;
    EXPECT_FALSE(system->systemKeyPressed(UiSystem::KEY_CODE_BACK));

    heard.clear();
    system->systemChar("a");
    system->setFocusedWindow(second);
    system->systemChar("b");
    second->setEnable(false);
    system->systemChar("c");
    // Text goes to the focused window only: "a" comes before there is a focus and "c" after the
    // focused window was disabled, so both are lost.
    EXPECT_THAT(heard, ElementsAre("second b"));
}

TEST_F(Touches, ReachTheScreenAgainWhenTheLastBoxIsGoneWithoutBeingClosed) {
    addButton({0, 0, 100, 50}, screen.get());
    // The box leaves the modal layer by deletion or by moving to another parent, never through the
    // close call. The layer must notice both, or it would go on keeping touches from the screen.
    const std::function<void(IWindow*)> ends[] = {
        [](IWindow* box) { delete box; },
        [&](IWindow* box) { screen->addChild(box); },
    };
    for (const auto& end : ends) {
        auto* box = new Probe("box", {400, 200, 400, 300}, nullptr);
        system->showModalWindow(box);
        end(box);
        clicks.count = 0;
        tap({20, 20});
        EXPECT_EQ(clicks.count, 1);
    }
}

TEST_F(Touches, ClickNothingThatComesUnderTheFingerMeanwhile) {
    addButton({500, 300, 100, 50}, screen.get());
    Panel box;
    box.setSize(400, 300);
    // The box is centred at 440, 210, so its button lands at 500, 300, exactly over the one on the
    // screen.
    addButton({60, 90, 100, 50}, &box);  // just above the other
    const std::function<void()> moments[] = {[&] { system->showModalWindow(&box); },
                                             [&] { system->closeModalWindow(&box); }};
    for (const auto& change : moments) {
        // In the first round the finger goes down on the screen's button and lifts over the box's;
        // in the second it is the other way round. Neither may click, as the button under the
        // lifting finger only appeared there during the touch.
        touchBegin({510, 310});
        change();
        touchMove({512, 310});
        touchEnd({512, 310});
        EXPECT_EQ(clicks.count, 0);
        tap({510, 310});
        // Reads the count and sets it back to zero for the next round.
        EXPECT_EQ(std::exchange(clicks.count, 0), 1);
    }
}

TEST_F(Touches, AreCancelledWhenABoxComesUnlessTheyBroughtIt) {
    Probe panel("panel", {0, 0, 400, 300}, screen.get());
    new Probe("child", {0, 0, 100, 50}, &panel);
    Panel box;
    touchBegin({10, 10});
    heard.clear();
    system->showModalWindow(&box);
    touchEnd({10, 10});
    // The box's arrival cancels the touch at once, and the end that follows is heard by nobody.
    EXPECT_THAT(heard, ElementsAre("child cancelled 10,10"));
    system->closeModalWindow(&box);

    addButton({0, 0, 100, 50}, &panel);
    clicks.then = [&] { system->showModalWindow(&box); };
    heard.clear();
    tap({10, 10});
    // Here the touch's own click brings the box, so nothing is cancelled and the panel is told of
    // both begin and end. The gap of two spaces is the button's empty id.
    EXPECT_THAT(heard, ElementsAre("panel after  10,10", "panel after  10,10"));
}

TEST_F(Touches, EndForAllWhenABoxComesWithTheirBegin) {
    Probe panel("panel", {0, 0, 400, 300}, screen.get());
    auto* child = new Probe("child", {0, 0, 100, 50}, &panel);
    Panel box;
    clicks.then = [&] { system->showModalWindow(&box); };
    child->registerEvent(TouchEvent::TOUCH_EVENT_BEGIN, &clicks, &Clicks::onClick);
    touchBegin({10, 10});
    touchEnd({10, 10});
    // The box comes up during the begin event, before the child has written its begin. The child
    // is told of the cancellation only, and neither the begin nor the later end reaches the panel.
    EXPECT_THAT(heard, ElementsAre("child cancelled 10,10"));
}

TEST_F(Touches, AWindowThatDiesMayTakeItsParentAlong) {
    const std::function<void(IWindow*)> ends[] = {
        [](IWindow* child) { delete child; },
        [](IWindow* child) { child->getParent()->removeAllChildren(true); },
    };
    for (const auto& end : ends) {
        auto* parent = new Panel(screen.get());
        auto* child = new Panel(parent);
        const LivePtr<IWindow> watched(child);
        clicks.then = [&] {
            // The live pointer must already be empty when the destruction event arrives, so
            // handlers can't reach the dying child through it.
            EXPECT_FALSE(watched);
            delete parent;
        };
        child->registerEvent(WindowEvent::WINDOW_DESTROYED, &clicks, &Clicks::onClick);
        end(child);
        EXPECT_EQ(screen->getNumChildren(), 0u);
    }
}

/*
 * Checks the window tree: who is whose child, how nodes attached to a window are updated and let
 * go, how events climb to the root, and how positions are converted between scrolled parents. Most
 * windows are made with new and handed to a parent, and several tests then delete or move them by
 * another way to see that the parent keeps up. Screen positions count down from the top, while
 * those of attached nodes count up from the bottom.
 */
#include <gmock/gmock.h>

#include "engine/input/Dialogs.h"
#include "engine/scene/Node.h"
#include "tests/support/UiFixture.h"
#include "ui/controls/Button.h"
#include "ui/CoordinateUtil.h"

using testing::ElementsAre;

namespace {

class Windows : public UiFixture {
  protected:
    template <class Window = Panel>
    Window* add(const std::string& id, const Rect& rect, IWindow* parent = nullptr) {
        // Without a parent the window goes straight onto the fixture's screen.
        auto* window = new Window(parent ? parent : screen.get());
        window->setId(id);
        window->setPosition(rect.x, rect.y);
        window->setSize(rect.width, rect.height);
        return window;
    }
};

struct Effect : engine::Node {
    void update(float dt) override {
        // The time is noted before the hook runs, because the hook may destroy the window that is
        // updating this node.
        times.push_back(dt);
        if (onUpdate) onUpdate();
    }
    std::vector<float> times;
    std::function<void()> onUpdate;
};

}  // namespace

TEST_F(Windows, AChildHasOneParentAndOnePlace) {
    auto* first = add("first", {0, 0, 100, 100});
    auto* second = add("second", {0, 0, 100, 100});
    auto* child = add("child", {0, 0, 10, 10}, first);
    EXPECT_FALSE(first->addChild(child));
    EXPECT_FALSE(first->addChild(nullptr));
    EXPECT_FALSE(child->addChild(first));  // no window is above itself
    // Adding to a new parent takes the child off the old one, so it never stands in two lists.
    EXPECT_TRUE(second->addChild(child, 0));
    EXPECT_EQ(first->getNumChildren(), 0u);
    EXPECT_EQ(child->getParent(), second);
    // Only direct children are searched, and this one is now a grandchild of the screen.
    EXPECT_EQ(screen->findChildById("child"), nullptr);
    EXPECT_EQ(second->findChildById("child"), child);
    std::string shown;
    engine::Dialogs::getInstance().setPresenter(
        {.showMessage = [&](const std::string& title, const std::string&) { shown = title; }, .showTextInput = {}});
    // With true as the second argument a miss is also reported in a message box, which the
    // presenter above catches.
    EXPECT_EQ(screen->findChildById("child", true), nullptr);
    EXPECT_EQ(shown, "Assert error");
    // The presenter refers to a local string, so it has to be gone before the test returns.
    engine::Dialogs::getInstance().setPresenter({});

    auto* before = new Panel;
    EXPECT_TRUE(second->addChild(before, 0));
    EXPECT_TRUE(second->swapChidren(before, child));
    // Both windows must be children of the one asked; here the other one is a child of the screen.
    EXPECT_FALSE(second->swapChidren(before, first));
    EXPECT_EQ(second->getChild(0), child);
    EXPECT_EQ(second->getChild(2), nullptr);
    delete child;  // by its owner, past its parent
    EXPECT_EQ(second->getNumChildren(), 1u);
    EXPECT_TRUE(second->removeAllChildren(true));
    // Returns false when there was nothing to remove.
    EXPECT_FALSE(second->removeAllChildren(true));
}

TEST_F(Windows, AttachedNodesAreUpdatedAndToldOnceThatTheyLeave) {
    auto window = std::make_unique<Panel>();
    window->setSize(100, 100);
    auto every = engine::make<Effect>(), frozen = engine::make<Effect>(), idle = engine::make<Effect>();
    std::vector<engine::Node*> removed;
    const auto attach = [&](Effect* effect, uint32_t flags, uint32_t tag) {
        EXPECT_TRUE(window->addNode(effect, flags, tag));
        EXPECT_FALSE(window->addNode(effect, flags, tag));
        window->setNodeRemoveCb(effect, [&](engine::Node* node, IWindow* from) {
            removed.push_back(node);
            // The node is already off the window when the callback comes, so removing it again
            // finds nothing.
            EXPECT_FALSE(from->removeNode(node));
        });
    };
    attach(every.get(), IWindow::NODE_LAYER_LISTEN_UPDATE | IWindow::NODE_LAYER_UPDATE_POSITION, 1);
    attach(frozen.get(), IWindow::NODE_LAYER_LISTEN_UPDATE | IWindow::NODE_LAYER_ZERO_DT, 2);
    attach(idle.get(), IWindow::NODE_LAYER_FLAG_FRONT, 2);
    window->setPosition(10, 10);
    step(0.25f);
    EXPECT_THAT(every->times, ElementsAre(0.25f));
    // This flag keeps the updates coming but with a time of zero, while the idle node didn't ask
    // for updates and gets none.
    EXPECT_THAT(frozen->times, ElementsAre(0.0f));
    EXPECT_THAT(idle->times, ElementsAre());
    // The node follows the window's centre: 10 + 50 = 60 across, and 720 - 60 = 660 counted from
    // the bottom.
    EXPECT_EQ(every->getPosition(), (Point{60, 660}));

    // Removes the other two nodes while the window is still going through its nodes. The frozen
    // one must not be updated in this frame any more, so it keeps its single entry.
    every->onUpdate = [&] { window->removeAllNodesWithTag(2); };
    step();
    EXPECT_THAT(frozen->times, ElementsAre(0.0f));
    EXPECT_THAT(removed, ElementsAre(frozen.get(), idle.get()));

    // The window dies inside the update of its own node. The second step shows that nothing calls
    // the node afterwards: it stays at three updates.
    every->onUpdate = [&] { window.reset(); };
    step();
    step();
    EXPECT_EQ(removed.size(), 3u);
    EXPECT_EQ(every->times.size(), 3u);
    // Only the test's own reference is left, so the window gave its one back.
    EXPECT_EQ(every->getRetainCount(), 1);
}

TEST_F(Windows, EventsBubbleUpToTheRoot) {
    struct Ear : IEventDispatcher {
        // The event names the window that is passing it on at the moment, not the one where it
        // began.
        void hear(IEvent& event) { heard.push_back(static_cast<IWindow*>(event.getEventDispatcher())->getId()); }
        std::vector<std::string> heard;
    } ear;
    auto* outer = add("outer", {0, 0, 100, 100});
    auto* inner = add("inner", {0, 0, 100, 100}, outer);
    screen->setId("screen");
    // The inner window's parent is the outer one, so the outer one is registered twice with the
    // same listener, and still is heard only once.
    for (IWindow* window : {static_cast<IWindow*>(screen.get()), static_cast<IWindow*>(outer), inner->getParent(),
                            static_cast<IWindow*>(inner)}) {
        window->registerEvent("NEWS", &ear, &Ear::hear);
    }
    IEvent news("NEWS");
    inner->dispatchBubblingEvent(news);
    EXPECT_THAT(ear.heard, ElementsAre("inner", "outer", "screen"));
}

TEST_F(Windows, PlacesOnTheScreenFollowScrolledParents) {
    auto* list = add("list", {100, 50, 400, 300});
    auto* item = add("item", {300, 20, 100, 40}, list);
    list->setScrollPosition(250, 0);
    // The scroll is taken off: 100 + 300 - 250 = 150 across, 50 + 20 = 70 down.
    EXPECT_EQ(item->getScreenPosition(), (Point{150, 70}));
    EXPECT_EQ(item->getScreenPositionCenter(), (Point{200, 90}));

    auto* other = add("other", {10, 10, 500, 500});
    CoordinateUtil::shiftLayer(item, other);
    EXPECT_EQ(item->getParent(), other);
    // Moved to another parent without moving on the screen: 150 - 10 = 140 and 70 - 10 = 60.
    EXPECT_EQ(item->getPosition(), (Point{140, 60}));
    CoordinateUtil::shiftLayer(item, list);
    EXPECT_EQ(item->getPosition(), (Point{300, 20}));

    auto* badge = add("badge", {0, 0, 20, 20}, list);
    CoordinateUtil::alignCenterPoint(badge, item);
    EXPECT_EQ(badge->getScreenPositionCenter(), item->getScreenPositionCenter());
    CoordinateUtil::centerWindow(badge);
    // Centred in the parent's size without its scroll: (400 - 20) / 2 = 190 and (300 - 20) / 2 =
    // 140.
    EXPECT_EQ(badge->getPosition(), (Point{190, 140}));
    // On the screen the badge is at 100 + 190 - 250 = 40 and 50 + 140 = 190. Adding 5, 5 and
    // taking off the other window's 10, 10 gives 35, 185.
    EXPECT_EQ(CoordinateUtil::getLocalPosByOtherWndLocalPos(other, badge, {5, 5}), (Point{35, 185}));
}

TEST_F(Windows, OneWindowTakesThePlaceOfAnother) {
    add("below", {0, 0, 10, 10});
    auto* old = add("old", {10, 20, 30, 40});
    add("above", {0, 0, 10, 10});
    auto* replacement = new Panel;
    EXPECT_FALSE(CoordinateUtil::replaceWindow(old, old, true, true, true));
    // The window to be replaced has no parent yet, so there is no place to take over.
    EXPECT_FALSE(CoordinateUtil::replaceWindow(replacement, old, true, true, true));
    EXPECT_TRUE(CoordinateUtil::replaceWindow(old, replacement, true, true, true));
    EXPECT_EQ(screen->getNumChildren(), 3u);
    // The same index as before, so the drawing order between the neighbours is kept.
    EXPECT_EQ(screen->getChild(1), replacement);
    EXPECT_EQ(replacement->getPosition(), (Point{10, 20}));
    EXPECT_EQ(replacement->getSize(), (Size{30, 40}));
}

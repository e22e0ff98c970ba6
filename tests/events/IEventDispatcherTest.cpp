/*
 * Checks who hears an event, and in which order, while handlers change the list or destroy objects
 * in the middle of a dispatch. Listeners write their names into heard and then run an optional
 * action. The fixture registers three of them for one event, so what the first does shows in
 * whether the others are still called.
 */
#include "events/IEventDispatcher.h"

#include <gmock/gmock.h>

#include <memory>
#include <string>

using testing::ElementsAre;

namespace {

std::vector<std::string> heard;

struct Listener : IEventDispatcher {
    explicit Listener(std::string name) : name(std::move(name)) {}
    void onEvent(IEvent&) {
        heard.push_back(name);
        // Runs after the name is noted, so a listener is on record even if the action destroys the
        // dispatcher.
        if (then) then();
    }
    void onOther(IEvent&) { heard.push_back(name + " other"); }

    std::string name;
    std::function<void()> then;
};

class Dispatch : public testing::Test {
  protected:
    void SetUp() override {
        heard.clear();
        for (auto* listener : {first.get(), second.get(), third.get()}) {
            sender->registerEvent("CLICK", listener, &Listener::onEvent);
        }
    }
    bool raise() { return sender->dispatchEvent(IEvent("CLICK")); }

    std::unique_ptr<IEventDispatcher> sender = std::make_unique<IEventDispatcher>();
    std::unique_ptr<Listener> first = std::make_unique<Listener>("first");
    std::unique_ptr<Listener> second = std::make_unique<Listener>("second");
    std::unique_ptr<Listener> third = std::make_unique<Listener>("third");
};

}  // namespace

TEST_F(Dispatch, CallsEachHandlerOnceInTheOrderOfRegistration) {
    // This pair is already registered, so it keeps its place and is not called twice. Another
    // method of the same object counts as a handler of its own.
    sender->registerEvent("CLICK", first.get(), &Listener::onEvent);
    sender->registerEvent("CLICK", first.get(), &Listener::onOther);
    EXPECT_TRUE(raise());
    EXPECT_THAT(heard, ElementsAre("first", "second", "third", "first other"));
    EXPECT_FALSE(sender->dispatchEvent(IEvent("NOBODY")));
}

TEST_F(Dispatch, SkipsWhoWasUnregisteredOrDestroyedMeanwhile) {
    first->then = [&] {
        sender->unregisterEvent("CLICK", second.get(), &Listener::onEvent);
        third.reset();
    };
    EXPECT_TRUE(raise());
    EXPECT_THAT(heard, ElementsAre("first"));
}

TEST_F(Dispatch, AHandlerThatWasTakenOffAndPutBackCountsAsNew) {
    first->then = [&] {
        sender->unregisterEvent("CLICK", second.get(), &Listener::onEvent);
        sender->registerEvent("CLICK", second.get(), &Listener::onEvent);
    };
    raise();
    // The second was put back during the dispatch, so it waits for the next one and then comes
    // last.
    EXPECT_THAT(heard, ElementsAre("first", "third"));
    heard.clear();
    first->then = nullptr;
    raise();
    EXPECT_THAT(heard, ElementsAre("first", "third", "second"));
}

TEST_F(Dispatch, EndsWhenAHandlerDestroysTheDispatcher) {
    first->then = [&] { sender.reset(); };
    // The result must not be read from the dispatcher, which is gone by then.
    EXPECT_TRUE(raise());
    EXPECT_THAT(heard, ElementsAre("first"));
    second.reset();  // holds no link to the dead
}

TEST_F(Dispatch, ADispatcherMayListenToItself) {
    first->registerEvent("OWN", first.get(), &Listener::onEvent);
    first->dispatchEvent(IEvent("OWN"));
    EXPECT_THAT(heard, ElementsAre("first"));
    // Here the object is both ends of the link, so its destructor has to undo both without
    // touching what is already gone.
    first.reset();
}

TEST_F(Dispatch, LivePointersKnowTheDead) {
    LivePtr<Listener> live(second.get());
    EXPECT_EQ(live.get(), second.get());
    second.reset();
    EXPECT_EQ(live.get(), nullptr);
}

TEST(Handlers, AVirtualMethodIsOneUnderEitherName) {
    struct Base : IEventDispatcher {
        virtual void onEvent(IEvent&) {}
    };
    struct Derived : Base {
        void onEvent(IEvent&) override { ++calls; }
        int calls = 0;
    } listener;
    IEventDispatcher sender;
    sender.registerEvent("CLICK", &listener, &Base::onEvent);
    sender.registerEvent("CLICK", &listener, &Derived::onEvent);
    sender.dispatchEvent(IEvent("CLICK"));
    sender.unregisterEvent("CLICK", &listener, &Derived::onEvent);
    sender.dispatchEvent(IEvent("CLICK"));
    // Taken as two handlers, the method would run twice in the first dispatch and once more after
    // one was removed, which makes 3.
    EXPECT_EQ(listener.calls, 1);
}

/*
 * Checks how the message manager creates, queues and delivers messages, with a listener that notes
 * its calls in a list shared with the test. A ping goes into the queue and reaches the subscribers
 * once the queue is dispatched, either by hand or by the scheduler. The manager is one instance
 * for all these tests, so what a test leaves in it would meet the next one.
 */
#include "net/IMsgMgr.h"

#include <gmock/gmock.h>

#include <functional>
#include <memory>

#include "engine/scene/Director.h"
#include "tests/net/TestMessages.h"
#include "tests/support/LogLines.h"

using testing::ElementsAre;

namespace {

// Writes down which pings and coins it gets, and then does what the test wants of it.
class Listener : public IMsgHandler {
  public:
    Listener(std::string name, std::vector<std::string>& calls) : m_name(std::move(name)), m_calls(calls) {
        // Pings are subscribed to on construction, so listeners are called in the order they were
        // made; coins need initialize() as well.
        subscribe(&Listener::onPing);
    }
    bool initialize() override { return subscribe(&Listener::onCoins); }
    void terminate() override {}
    bool reset() override { return true; }

    std::function<void()> then = [] {};

  private:
    bool onPing(MsgTestPing* ping) {
        m_calls.push_back(m_name);
        const auto call = then;  // it may replace itself
        call();
        return false;
    }
    void onCoins(const MsgTestCoins& coins) { m_calls.push_back(m_name + std::to_string(coins.coins)); }

    std::string m_name;
    std::vector<std::string>& m_calls;
};

struct MsgMgrTest : testing::Test {
    void deliverPing() {
        manager->addDispatchMessage(new MsgTestPing);
        manager->dispatchMessageQueue();
    }

    IMsgMgr* manager = IMsgMgr::getInstance();
    std::vector<std::string> calls;
};

}  // namespace

TEST_F(MsgMgrTest, KeepsTheFirstFactoryOfAnId) {
    LogLines log;
    EXPECT_FALSE(manager->addMsgFuncCreator(MsgTestPing::ID, [] { return static_cast<IMsg*>(new MsgTestCoins); }));
    EXPECT_TRUE(log.has("duplicate add message func creator 9002"));
    const std::unique_ptr<IMsg> ping(manager->createMessage(MsgTestPing::ID));
    ASSERT_TRUE(ping);
    EXPECT_EQ(ping->getRtti()->getClsName(), "MsgTestPing");
    EXPECT_EQ(manager->createMessage(1012), nullptr);
}

TEST_F(MsgMgrTest, CallsSubscribersInTheirOrderOnceEach) {
    Listener first("first", calls);
    Listener second("second", calls);
    // The constructor has subscribed this handler already, so a second subscription to the same id
    // is refused.
    EXPECT_FALSE(manager->subscribeMessage(MsgTestPing::ID, &first, [](IMsg*) {}));
    deliverPing();
    EXPECT_THAT(calls, ElementsAre("first", "second"));

    EXPECT_TRUE(manager->unsubscribeMessage(MsgTestPing::ID, &first));
    EXPECT_FALSE(manager->unsubscribeMessage(MsgTestPing::ID, &first));
    deliverPing();
    EXPECT_THAT(calls, ElementsAre("first", "second", "second"));
}

TEST_F(MsgMgrTest, CountsNewSubscriptionsFromTheNextMessageAndSkipsTheDead) {
    Listener first("first", calls);
    auto second = std::make_unique<Listener>("second", calls);
    std::unique_ptr<Listener> third;
    // During the first ping, second dies before its turn and third joins too late for it; the next
    // ping finds first and third.
    first.then = [&] {
        second.reset();
        if (!third) third = std::make_unique<Listener>("third", calls);
    };
    deliverPing();
    EXPECT_THAT(calls, ElementsAre("first"));
    deliverPing();
    EXPECT_THAT(calls, ElementsAre("first", "first", "third"));
}

TEST_F(MsgMgrTest, DeliversWhatAHandlerQueuesInTheSameCall) {
    Listener listener("ping", calls);
    listener.initialize();
    listener.then = [&] {
        // Replaced first, since the nested ping would otherwise run this same function again
        // without end.
        listener.then = [] {};
        auto* coins = new MsgTestCoins;
        coins->coins = 5;
        manager->addDispatchMessage(coins);
        // The nested dispatch delivers the coins and then the ping, and only after that does the
        // outer handler note "back".
        deliverPing();  // from inside a delivery
        calls.push_back("back");
    };
    deliverPing();
    EXPECT_THAT(calls, ElementsAre("ping", "ping5", "ping", "back"));
}

TEST_F(MsgMgrTest, ForgetsEverythingOfTheOldGameWhenAHandlerResetsIt) {
    Listener first("first", calls);
    Listener second("second", calls);
    first.then = [&] { manager->reset(); };
    // With the one from deliverPing() two pings are queued; the reset drops the second along with
    // the turn of the other listener, but keeps the subscriptions.
    manager->addDispatchMessage(new MsgTestPing);
    deliverPing();
    EXPECT_THAT(calls, ElementsAre("first"));

    first.then = [] {};
    deliverPing();
    EXPECT_THAT(calls, ElementsAre("first", "first", "second"));
}

TEST_F(MsgMgrTest, DispatchesEveryFifthOfASecondWhileFramesPass) {
    Listener listener("ping", calls);
    auto& scheduler = engine::Director::getInstance().getScheduler();
    manager->initialize();
    manager->addDispatchMessage(new MsgTestPing);
    // 0.15 s stays short of the 0.2 s interval; another 0.1 makes 0.25 and passes it.
    scheduler.update(0.15f);
    EXPECT_THAT(calls, testing::IsEmpty());
    scheduler.update(0.1f);
    EXPECT_THAT(calls, ElementsAre("ping"));

    manager->terminate();
    manager->addDispatchMessage(new MsgTestPing);
    scheduler.update(1);
    EXPECT_THAT(calls, ElementsAre("ping"));
    // Takes the ping that terminate() left undelivered out of the shared queue.
    manager->dispatchMessageQueue();
}

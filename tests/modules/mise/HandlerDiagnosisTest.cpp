/*
 * Runs the connection handler against a manual clock and a local message server. It checks the
 * pings sent while logged in, the server time and delay taken from pongs, and the moment a silent
 * connection should be closed. Time has two halves here, the clock and the timers, and a test
 * moves them together or moves the clock alone. The handlers outlive a test, so the fixture resets
 * them before and after.
 */
#include "modules/mise/HandlerDiagnosis.h"

#include <gtest/gtest.h>

#include "engine/base/Clock.h"
#include "messages/HeartbeatMessages.h"
#include "messages/LoginMessages.h"
#include "modules/lobby/login/HandlerLogin.h"
#include "net/IMsgMgr.h"
#include "server/MessageServer.h"
#include "tests/support/Deliver.h"
#include "tests/support/WaitUntil.h"
#include "utils/TimeUtil.h"

namespace {

constexpr int64_t START = 1'700'000'000'250'000;  // microseconds

struct HandlerDiagnosisTest : testing::Test {
    HandlerDiagnosisTest() {
        // The manual clock comes first, so whatever the handlers read while they initialize is
        // already START.
        engine::Clock::setManual(START);
        manager->initialize();
        diagnosis->initialize();
        diagnosis->reset();
    }
    ~HandlerDiagnosisTest() override {
        diagnosis->reset();
        login->setLoginState(HandlerLogin::LS_IDLE);
        manager->terminate();
        engine::Clock::setSystem();
    }

    void logIn() {
        ASSERT_TRUE(manager->connectToServer("127.0.0.1", server.listen()));
        ASSERT_TRUE(waitUntil([&] { return manager->isConnected(); }));
        // Setting the state is followed by the event on purpose: a listener learns of the login
        // from the event and then finds the new state.
        login->setLoginState(HandlerLogin::LS_CONNECTED_TO_GAME_SERVER);
        raiseConnectionStatus();
    }
    void raiseConnectionStatus() {
        HandlerLoginEvent event(HandlerLoginEvent::CONNECTION_STATUS_UPDATE);
        login->dispatchEvent(event);
    }
    void passSeconds(double seconds) {
        // The clock moves before the timers run, so a timer callback already reads the later time.
        engine::Clock::advance(seconds);
        TimerDispatcher::getInstance()->run(static_cast<float>(seconds));
    }
    void pong(int sequence, double secondsAgo, uint32_t serverTime) {
        // The send time is counted back from now and split in two. At START with 0.2 seconds it is
        // 1'700'000'000 seconds and 50'000 microseconds.
        const int64_t sent = engine::Clock::nowMicroseconds() - static_cast<int64_t>(secondsAgo * 1000000);
        MsgPong message;
        message.seq = sequence;
        message.sendSeconds = static_cast<int32_t>(sent / 1000000);
        message.sendMicroseconds = static_cast<int32_t>(sent % 1000000);
        message.serverTime = static_cast<int32_t>(serverTime);
        deliver(message);
    }
    bool wantsClose() {
        IMsgMgrEvent event(IMsgMgrEvent::NET_CHECK);
        netCheck(event);
        return event.checkMask(1);
    }
    // What the network thread raises while it waits.
    void netCheck(IMsgMgrEvent& event) {
        // A derived struct may republish the inherited method with a using declaration. The
        // pointer taken through it still belongs to IMsgMgr, so it can be called on the manager,
        // which is no Access.
        struct Access : IMsgMgr {
            using IMsgMgr::raiseNetEvent;
        };
        (manager->*(&Access::raiseNetEvent))(event);
    }

    MessageServer server;
    IMsgMgr* manager = IMsgMgr::getInstance();
    HandlerDiagnosis* diagnosis = HandlerDiagnosis::getInstance();
    HandlerLogin* login = HandlerLogin::getInstance();
};

}  // namespace

TEST_F(HandlerDiagnosisTest, PingsEveryFiveSecondsWhileLoggedIn) {
    logIn();
    for (int i = 0; i < 3; ++i) passSeconds(5);
    ASSERT_TRUE(server.waitFor<MsgPing>(3));
    const auto pings = server.received<MsgPing>();
    EXPECT_EQ(pings[0].seq, 1);
    EXPECT_EQ(pings[2].seq, 3);
    // Fifteen seconds after START; the quarter second START began with stays in the microseconds.
    EXPECT_EQ(pings[2].sendSeconds, 1'700'000'015);
    EXPECT_EQ(pings[2].sendMicroseconds, 250'000);

    login->setLoginState(HandlerLogin::LS_IDLE);
    raiseConnectionStatus();
    passSeconds(5);
    manager->sendMessage(MsgLog());  // comes after whatever was sent before it
    ASSERT_TRUE(server.waitFor<MsgLog>(1));
    EXPECT_EQ(server.received<MsgPing>().size(), 3u);
}

TEST_F(HandlerDiagnosisTest, KeepsTheServersClock) {
    EXPECT_EQ(diagnosis->getServerTime(), 0u);
    pong(1, 0.2, 5000);
    EXPECT_EQ(diagnosis->getServerTime(), 5000u);
    engine::Clock::advance(2.5);
    // 5000 plus 2.5 seconds, cut to whole seconds.
    EXPECT_EQ(diagnosis->getServerTime(), 5002u);

    // The rows build on each other. Shown 5002, a told 5004 is ignored and 5006 is taken; from
    // there 5003 is ignored and 5002 is taken. So 2 or 3 seconds of difference are left alone and
    // 4 are corrected, forwards or backwards.
    struct {
        uint32_t told, shown;
    } cases[] = {{5004, 5002}, {5006, 5006}, {5003, 5006}, {5002, 5002}};
    for (const auto& c : cases) {
        pong(1, 0.1, c.told);
        EXPECT_EQ(diagnosis->getServerTime(), c.shown) << c.told;
    }
    MsgServerTime time;
    // More than a signed 32-bit number can hold, so the time has to be read back as unsigned.
    time.serverTime = 3'000'000'000;
    deliver(time);
    EXPECT_EQ(diagnosis->getServerTime(), 3'000'000'000u);

    MsgSyncServerTime formatted;
    formatted.serverTimeValue = 20261226;
    deliver(formatted);
    diagnosis->reset();
    EXPECT_EQ(diagnosis->getServerTime(), 0u);
    EXPECT_FALSE(diagnosis->isTimeSynchronized());
    // The formatted time survives a reset, unlike the counted server time.
    EXPECT_EQ(diagnosis->getFormattedServerTime(), 20261226);
}

TEST_F(HandlerDiagnosisTest, MeasuresHalfTheWayThereAndBack) {
    pong(1, 0.2, 5000);
    EXPECT_DOUBLE_EQ(diagnosis->getLastDelay(), 100);
    pong(2, 0.1, 5000);
    EXPECT_DOUBLE_EQ(diagnosis->getLastDelay(), 50);
    // The mean of both halves: (100 + 50) / 2.
    EXPECT_DOUBLE_EQ(diagnosis->getAverageDelay(), 75);
}

TEST_F(HandlerDiagnosisTest, DoesNotHeedADeviceWhoseClockIsSet) {
    logIn();
    passSeconds(5);
    pong(1, 0.1, 5000);
    // An hour ahead would exceed the half hour of silence that closes a connection, if the shift
    // were counted as time passed.
    for (const double hours : {1, -24}) {
        engine::Clock::setForward(hours * 3600);
        EXPECT_FALSE(wantsClose()) << hours;
        EXPECT_EQ(diagnosis->getServerTime(), 5000u) << hours;
    }
}

TEST_F(HandlerDiagnosisTest, ClosesAConnectionThatSleptHalfAnHour) {
    EXPECT_FALSE(wantsClose());
    logIn();
    passSeconds(5);
    // Only the clock moves, no timer runs, as on a device that sleeps. Exactly 1800 seconds are
    // still tolerated; the next second is too much.
    engine::Clock::advance(1800);
    EXPECT_FALSE(wantsClose());
    engine::Clock::advance(1);
    EXPECT_TRUE(wantsClose());
}

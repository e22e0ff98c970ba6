/*
 * Runs the real message manager against a message server on the loopback address and checks what
 * arrives, which connection states are reported and what a disconnect or reset discards. Messages
 * and states wait in the manager's queue until it is dispatched, and the client then records them
 * in order; several tests rely on this gap between arrival and delivery. The fixture starts the
 * manager before each test, and resets and terminates it afterwards, because the instance is
 * shared.
 */
#include <arpa/inet.h>
#include <gmock/gmock.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <atomic>
#include <cerrno>
#include <chrono>
#include <functional>
#include <thread>
#include <utility>

#include "net/IMsgMgr.h"
#include "net/MsgConnectionState.h"
#include "net/MsgMgr_Impl_Android.h"
#include "server/MessageServer.h"
#include "tests/net/TestMessages.h"
#include "tests/support/LogLines.h"
#include "tests/support/WaitUntil.h"

using namespace std::chrono_literals;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr uint32_t CONNECTING = MsgConnectionState::CS_CONNECTING;
constexpr uint32_t CONNECTED = MsgConnectionState::CS_CONNECTED;
constexpr uint32_t FAILED = MsgConnectionState::CS_CONNECT_FAILED;
constexpr uint32_t LOST = MsgConnectionState::CS_CONNECTION_LOST;
constexpr uint32_t FORCED_CLOSE = MsgConnectionState::CS_FORCED_CLOSE;

class Client : public IMsgHandler {
  public:
    Client() { initialize(); }
    bool initialize() override {
        return subscribe(&Client::onState) && subscribe(&Client::onText) && subscribe(&Client::onPing);
    }
    void terminate() override {}
    bool reset() override { return true; }

    void onNetCheck(IEvent& event) {
        ++netChecks;
        // Setting mask 1 asks for the line to be closed, which then ends with CS_FORCED_CLOSE.
        if (wantsClose) static_cast<IMsgMgrEvent&>(event).setMask(1, true);
    }

    std::vector<uint32_t> states;
    std::vector<std::string> texts;
    int pings = 0;
    std::function<void()> onFirstPing;
    std::function<void()> onFirstText;
    std::atomic<int> netChecks{0};
    std::atomic<bool> wantsClose{false};

  private:
    void onState(const MsgConnectionState& message) { states.push_back(message.getState()); }
    void onText(const MsgTestText& message) {
        texts.push_back(message.text);
        if (onFirstText && texts.size() == 1) onFirstText();
    }
    void onPing(const MsgTestPing& message) {
        if (++pings == 1 && onFirstPing) onFirstPing();
    }
};

struct TransportTest : testing::Test {
    TransportTest() {
        manager->initialize();
        manager->registerNetEvent(IMsgMgrEvent::NET_CHECK, &client, &Client::onNetCheck);
    }
    ~TransportTest() override {
        manager->reset();  // nothing of this test waits for the next one
        manager->terminate();
    }

    // A true result of the manager's call means only that the attempt has begun, so the connection
    // itself is waited for.
    bool connectToServer() {
        return manager->connectToServer("127.0.0.1", port) && waitUntil([&] { return manager->isConnected(); });
    }
    static MsgTestText text(const std::string& text) {
        MsgTestText message;
        message.text = text;
        return message;
    }

    // The order of these members matters: port comes from server.listen(), so the server has to be
    // constructed before it.
    MessageServer server;
    const uint16_t port = server.listen();
    IMsgMgr* manager = IMsgMgr::getInstance();
    Client client;
};

}  // namespace

TEST_F(TransportTest, CarriesMessagesBothWays) {
    server.answer<MsgTestText>([](Connection& connection, MsgTestText& message) {
        message.text += " yourself";
        connection.send(message);
    });
    ASSERT_TRUE(connectToServer());
    EXPECT_TRUE(manager->sendMessage(MsgTestPing()));
    // With " yourself" the answer has 60009 characters, still under the 65535 that the two length
    // bytes of a frame can express.
    const std::string longText(60000, 'x');
    EXPECT_TRUE(manager->sendMessage(text("hello")));
    EXPECT_TRUE(manager->sendMessage(text(longText)));
    ASSERT_TRUE(waitUntil([&] { return client.texts.size() == 2; }));
    EXPECT_THAT(client.texts, ElementsAre("hello yourself", longText + " yourself"));
    EXPECT_THAT(client.states, ElementsAre(CONNECTING, CONNECTED));
    // The ping is a bare header of length 4 and id 0x232A, which is 9002. The explicit size keeps
    // the zero byte from ending the string.
    EXPECT_EQ(server.receivedFrames().front(), std::string("\x04\0\x2A\x23", 4));
}

TEST_F(TransportTest, SendsNothingOfAMessageThatFitsNoFrame) {
    ASSERT_TRUE(connectToServer());
    EXPECT_FALSE(manager->sendMessage(text(std::string(65536, 'x'))));
    MsgTestText longList;
    // 256 entries are one more than a uint8_t can count.
    longList.bytes.resize(256);
    EXPECT_FALSE(manager->sendMessage(&longList));
    // The ping arriving as the only frame proves that no part of the refused messages went out.
    EXPECT_TRUE(manager->sendMessage(MsgTestPing()));
    ASSERT_TRUE(server.waitFor<MsgTestPing>());
    EXPECT_EQ(server.receivedFrames().size(), 1u);
}

TEST_F(TransportTest, ReportsHowAConnectionEnds) {
    // The 100 zero bytes read as a length of 0, less than a header, so here the client has to give
    // up the line itself.
    struct {
        const char* what;
        std::function<void(Connection&)> act;
    } cases[] = {
        {"closed", [](Connection& connection) { connection.close(); }},
        {"cut", [](Connection& connection) { connection.cut(); }},
        {"impossible length", [](Connection& connection) { connection.sendBytes(std::string(100, '\0')); }},
    };
    std::atomic<bool> accepted{false};
    server.onConnect([&](Connection&) { accepted = true; });
    for (const auto& c : cases) {
        client.states.clear();
        ASSERT_TRUE(connectToServer());
        // The client can be connected before the server has accepted it, and withClient() acts on
        // the accepted connection; the flag is cleared for the next round.
        ASSERT_TRUE(waitUntil([&] { return accepted.load(); }));
        accepted = false;
        server.withClient(c.act);
        EXPECT_TRUE(waitUntil([&] { return client.states.size() == 3; })) << c.what;
        EXPECT_THAT(client.states, ElementsAre(CONNECTING, CONNECTED, LOST)) << c.what;
        EXPECT_FALSE(manager->isConnected()) << c.what;
        EXPECT_FALSE(manager->sendMessage(MsgTestPing())) << c.what;
    }
}

TEST_F(TransportTest, ReportsAServerThatIsNotThere) {
    LogLines log;
    uint16_t closedPort = 0;
    {
        // Listening yields a free port, and leaving the block destroys the server, so that nobody
        // answers there.
        MessageServer gone;
        closedPort = gone.listen();
    }
    ASSERT_TRUE(manager->connectToServer("127.0.0.1", closedPort));
    EXPECT_TRUE(manager->isConnecting());
    ASSERT_TRUE(waitUntil([&] { return client.states.size() == 2; }));
    EXPECT_THAT(client.states, ElementsAre(CONNECTING, FAILED));
    EXPECT_FALSE(manager->isConnecting());
    EXPECT_EQ(manager->getLastError(), ECONNREFUSED);
    EXPECT_TRUE(log.has("connect to server 127.0.0.1:" + std::to_string(closedPort) + " failed"));
}

TEST_F(TransportTest, GivesUpAServerThatNeverAnswersAndLeavesItAtOnce) {
    // A listener whose queue is full lets further clients wait.
    const int listener = socket(AF_INET, SOCK_STREAM, 0);
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof address;
    ASSERT_EQ(bind(listener, reinterpret_cast<sockaddr*>(&address), size), 0);
    ASSERT_EQ(listen(listener, 0), 0);
    // Port 0 in the cleared address let the system choose one, which is read back here.
    ASSERT_EQ(getsockname(listener, reinterpret_cast<sockaddr*>(&address), &size), 0);
    std::vector<int> queue(4);
    for (int& waiting : queue) {
        // Non-blocking, because these connects may never finish; they only fill the queue, and
        // their results do not matter.
        waiting = socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK, 0);
        connect(waiting, reinterpret_cast<sockaddr*>(&address), size);
    }

    ASSERT_TRUE(manager->connectToServer("127.0.0.1", ntohs(address.sin_port)));
    std::this_thread::sleep_for(50ms);
    EXPECT_TRUE(manager->isConnecting());
    const auto begin = std::chrono::steady_clock::now();
    manager->disconnect();
    EXPECT_LT(std::chrono::steady_clock::now() - begin, 20s);  // the system tries for minutes
    manager->dispatchMessageQueue();
    // Nothing of the abandoned attempt is delivered, not even its CONNECTING.
    EXPECT_THAT(client.states, IsEmpty());

    // With no seconds to connect, the attempt times out soon. The setting is static, so the old
    // value is put back below for later tests.
    const int patience = std::exchange(MsgMgr_Impl_Android::secondsToConnect, 0);
    ASSERT_TRUE(manager->connectToServer("127.0.0.1", ntohs(address.sin_port)));
    EXPECT_TRUE(waitUntil([&] { return client.states.size() == 2; }));
    EXPECT_THAT(client.states, ElementsAre(CONNECTING, FAILED));
    EXPECT_EQ(manager->getLastError(), ETIMEDOUT);
    MsgMgr_Impl_Android::secondsToConnect = patience;

    for (const int waiting : queue) close(waiting);
    close(listener);
}

TEST_F(TransportTest, AsksWhileItWaitsWhetherToCloseTheLine) {
    ASSERT_TRUE(connectToServer());
    const auto begin = std::chrono::steady_clock::now();
    ASSERT_TRUE(waitUntil([&] { return client.netChecks >= 3; }));
    // Three checks take more than 150 ms, so the manager pauses between them rather than asking
    // without rest.
    EXPECT_GT(std::chrono::steady_clock::now() - begin, 150ms);
    client.wantsClose = true;
    ASSERT_TRUE(waitUntil([&] { return client.states.size() == 3; }));
    EXPECT_THAT(client.states, ElementsAre(CONNECTING, CONNECTED, FORCED_CLOSE));
    EXPECT_FALSE(manager->sendMessage(MsgTestPing()));
}

// A login server names the game server and hangs up; its farewell must not end the connection that follows.
TEST_F(TransportTest, ForgetsTheStatesOfAConnectionItLeft) {
    const LogLines log;
    const uint16_t gamePort = server.listen();
    server.onConnect([this](Connection& connection) {
        // Both ports share this handler; only the first one sends the farewell.
        if (connection.getPort() != port) return;
        connection.send(MsgTestPing());
        connection.send(text("kept"));
        connection.close();
    });
    // Runs during delivery, with "kept" and the end of the first connection still queued behind
    // the ping.
    client.onFirstPing = [&] { manager->connectToServer("127.0.0.1", gamePort); };
    ASSERT_TRUE(manager->connectToServer("127.0.0.1", port));
    // All of it waits in the queue, the end of the connection included.
    while (!log.has("connection close by peer")) std::this_thread::yield();
    ASSERT_TRUE(waitUntil([&] { return client.states.size() >= 4; }));
    // The LOST of the first connection is dropped, while its text, queued before that, still
    // arrives.
    EXPECT_THAT(client.states, ElementsAre(CONNECTING, CONNECTED, CONNECTING, CONNECTED));
    EXPECT_THAT(client.texts, ElementsAre("kept"));
    EXPECT_TRUE(manager->isConnected());
}

TEST_F(TransportTest, LeavesNothingBehindWhenItIsResetUnderLoad) {
    server.onConnect([](Connection& connection) {
        for (int i = 0; i < 200; ++i) connection.send(text("old"));
    });
    for (int i = 0; i < 20; ++i) {
        const bool fromInside = i % 2 == 0;  // a handler restarts the game
        // Even rounds reset from within the delivery of the first text, odd rounds from the test
        // itself.
        client.onFirstText = fromInside ? [this] { manager->reset(); } : std::function<void()>();
        ASSERT_TRUE(manager->connectToServer("127.0.0.1", port));
        ASSERT_TRUE(waitUntil([&] { return !client.texts.empty(); }));
        if (fromInside) {
            // 200 texts were sent, but the reset leaves none of the rest to be delivered after the
            // first.
            EXPECT_EQ(client.texts.size(), 1u);
        } else {
            manager->reset();
        }
        EXPECT_FALSE(manager->isConnected());
        client.texts.clear();
        client.states.clear();
        manager->dispatchMessageQueue();
        ASSERT_THAT(client.texts, IsEmpty());
        ASSERT_THAT(client.states, IsEmpty());
    }
    // The subscriptions outlive all the resets, so a fresh ping still reaches the client, and just
    // once.
    manager->addDispatchMessage(new MsgTestPing);
    manager->dispatchMessageQueue();
    EXPECT_EQ(client.pings, 1);
}

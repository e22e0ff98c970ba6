/*
 * Lets a test play as a client of a sample server in the same process, by messages alone. The
 * fixture starts the server, subscribes a Receiver to the messages it may send, and offers steps
 * that send a request and wait for its answer. A session goes from the login port, which gives a
 * ticket, to the game port, then into a theme and on to spins. The Receiver queues what arrives by
 * kind, so a message that was not asked for stays and is the first one that a later wait finds.
 */
#pragma once

#include <gmock/gmock.h>

#include <deque>

#include "messages/HeartbeatMessages.h"
#include "messages/LoginMessages.h"
#include "messages/RoleMessages.h"
#include "messages/ScatterGameMessages.h"
#include "messages/SpinMessages.h"
#include "messages/ThemeMessages.h"
#include "net/IMsgMgr.h"
#include "server/SampleServer.h"
#include "tests/support/WaitUntil.h"

// Keeps what the server sends until the test asks for it.
class Receiver : public IMsgHandler {
  public:
    // Subscribes to each listed kind in turn. A kind that is missing from the list is never
    // queued, and await for it can only run out of time.
    template <class... Messages>
    void listenTo() {
        (IMsgMgr::getInstance()->subscribeMessage(Messages::ID, this,
                                                  [this](IMsg* message) {
                                                      order.push_back(Messages::ID);
                                                      // Keeps a copy in its full type, so it does not
                                                      // matter what becomes of the message after the
                                                      // callback.
                                                      m_messages[Messages::ID].push_back(
                                                          std::make_unique<Messages>(*static_cast<Messages*>(message)));
                                                  }),
         ...);
    }
    bool initialize() override { return true; }
    void terminate() override {}
    bool reset() override { return true; }

    // The next message of this kind; waits for it.
    template <class Msg>
    Msg await() {
        // Takes the oldest one, which may have come long before this call. A test that skips an
        // answer will get it at the next wait for that kind.
        auto& messages = m_messages[Msg::ID];
        if (!waitUntil([&] { return !messages.empty(); })) {
            // The failure is not fatal: the test goes on with a default message, so further checks
            // may fail after this one.
            ADD_FAILURE() << Msg::__RttiData()->getClsName() << " never came";
            return Msg();
        }
        const Msg message = *static_cast<Msg*>(messages.front().get());
        messages.pop_front();
        return message;
    }

    // Ids in the order of arrival, over all kinds. Waiting does not shorten it; a test clears it
    // where its own part begins.
    std::vector<int> order;

  private:
    std::map<uint16_t, std::deque<std::unique_ptr<IMsg>>> m_messages;
};

// A player at the sample server, by messages alone.
struct SampleServerTest : testing::Test {
    static constexpr int64_t ORV_ID = 1001;

    // The fixed seed makes the spins of the server the same in each run.
    explicit SampleServerTest(const SampleServer::Options& options = {.seed = 5}) : server(options) {
        manager->initialize();
        client.listenTo<MsgLoginServerValidate, MsgGameServerLoginResp, MsgServerTime, MsgRecommendThemeInfo,
                        MsgThemeAppendInfo, MsgInitPlayerInfo, MsgThemeList, MsgSyncServerTime, MsgThemSpcialIconInfo,
                        MsgEnterThemeReturn, MsgLeaveThemeReturn, MsgUpdatePlayerInfo, MsgStartSpinReturn,
                        MsgSpinRewardLineReturn, MsgBrokeProtect, MsgPong, MsgSyncThemeInfo, MsgBigWin, MsgFreeSpinEnd,
                        MsgSpeciThemeIconInfo, MsgItemSpeciIconInfo, MsgFreeSpinStatus, MsgLevelUpUpdateBetInfo,
                        MsgCashUnlockThemeRet, MsgUnlockTheme, MsgScatterGameInfo, MsgScatterGameIconInfoRet,
                        MsgScatterGameRewardLineInfo, MsgScatterGameRewardSummary, MsgScatterGameClaimRewardRet>();
    }
    ~SampleServerTest() override {
        // The subscriptions point to the client, which is destroyed right after this body, so they
        // must end here.
        manager->reset();  // nothing of this test waits for the next one
        manager->terminate();
    }

    // A failed ASSERT leaves only this function; the caller goes on without a connection.
    void connect(uint16_t port) {
        ASSERT_TRUE(manager->connectToServer("127.0.0.1", port));
        ASSERT_TRUE(waitUntil([&] { return manager->isConnected(); }));
    }
    // Asks the login server for a ticket and returns it ready to send but unsent, so a test can
    // send it late or twice.
    MsgClientLoginToG getTicket() {
        connect(server.getLoginPort());
        MsgClientLoginToL login;
        login.orvId = ORV_ID;
        manager->sendMessage(&login);
        const auto answer = client.await<MsgLoginServerValidate>();
        EXPECT_EQ(answer.serverIp, "127.0.0.1");
        EXPECT_EQ(answer.serverPort, server.getGamePort());
        MsgClientLoginToG next;
        next.userId = answer.userId;
        next.checkoutText = answer.checkoutText;
        return next;
    }
    // Waits only for the theme list; other messages of the login stay in their queues.
    void logIn() {
        MsgClientLoginToG login = getTicket();
        connect(server.getGamePort());
        manager->sendMessage(&login);
        client.await<MsgThemeList>();
    }
    MsgEnterThemeReturn enter(int themeId) {
        MsgEnterTheme request;
        request.themeId = themeId;
        manager->sendMessage(&request);
        return client.await<MsgEnterThemeReturn>();
    }
    MsgStartSpinReturn spin(int themeId, int16_t lines, int64_t bet) {
        MsgStartSpin request;
        request.themeId = themeId;
        request.lines = lines;
        request.bet = bet;
        manager->sendMessage(&request);
        return client.await<MsgStartSpinReturn>();
    }
    // To the closing line; what the lines won.
    int64_t awaitLines() {
        int64_t won = 0;
        // The closing line only marks the end, and its own coins are not added. Each spin has to
        // be read to this line, or the next count would begin with what is left of this one.
        for (auto line = client.await<MsgSpinRewardLineReturn>(); !line.isLast;
             line = client.await<MsgSpinRewardLineReturn>()) {
            won += line.lineCoins;
        }
        return won;
    }
    int64_t countCoins() {
        // The server works on the accounts too, so they are read under its lock.
        const auto guard = server.lock();
        return server.accountOf(ORV_ID).coins;
    }

    SampleServer server;
    IMsgMgr* manager = IMsgMgr::getInstance();
    Receiver client;
};

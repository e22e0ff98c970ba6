#include "server/SampleServer.h"

#include <gmock/gmock.h>

#include <chrono>
#include <deque>
#include <thread>

#include "messages/HeartbeatMessages.h"
#include "messages/LoginMessages.h"
#include "messages/RoleMessages.h"
#include "messages/SpinMessages.h"
#include "messages/ThemeMessages.h"
#include "net/IMsgMgr.h"
#include "net/MsgConnectionState.h"
#include "server/SlotTheme.h"

using testing::ElementsAre;

namespace {

// Keeps what the server sends until the test asks for it.
class Receiver : public IMsgHandler {
  public:
    template <class... Messages>
    void listenTo() {
        (IMsgMgr::getInstance()->subscribeMessage(Messages::ID, this,
                                                  [this](IMsg* message) {
                                                      order.push_back(Messages::ID);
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
        auto& messages = m_messages[Msg::ID];
        const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(10);
        while (messages.empty() && std::chrono::steady_clock::now() < end) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            IMsgMgr::getInstance()->dispatchMessageQueue();
        }
        if (messages.empty()) {
            ADD_FAILURE() << Msg::__RttiData()->getClsName() << " never came";
            return Msg();
        }
        const Msg message = *static_cast<Msg*>(messages.front().get());
        messages.pop_front();
        return message;
    }

    std::vector<int> order;

  private:
    std::map<uint16_t, std::deque<std::unique_ptr<IMsg>>> m_messages;
};

struct SampleServerTest : testing::Test {
    static constexpr int64_t ORV_ID = 1001;

    SampleServerTest() {
        manager->initialize();
        client.listenTo<MsgLoginServerValidate, MsgGameServerLoginResp, MsgServerTime, MsgRecommendThemeInfo,
                        MsgThemeAppendInfo, MsgInitPlayerInfo, MsgThemeList, MsgSyncServerTime, MsgThemSpcialIconInfo,
                        MsgEnterThemeReturn, MsgLeaveThemeReturn, MsgUpdatePlayerInfo, MsgStartSpinReturn,
                        MsgSpinRewardLineReturn, MsgBrokeProtect, MsgPong>();
    }
    ~SampleServerTest() override { manager->terminate(); }

    void connect(uint16_t port) {
        ASSERT_TRUE(manager->connectToServer("127.0.0.1", port));
        for (int i = 0; i < 5000 && !manager->isConnected(); ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        ASSERT_TRUE(manager->isConnected());
    }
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

    SampleServer server;
    IMsgMgr* manager = IMsgMgr::getInstance();
    Receiver client;
};

}  // namespace

TEST_F(SampleServerTest, RefusesAnAccountKeyThatNobodyGave) {
    server.isAccountKey = [](int64_t, const std::string& key) { return key == "given"; };
    MsgClientLoginToG login = getTicket();
    connect(server.getGamePort());
    manager->sendMessage(&login);
    EXPECT_EQ(client.await<MsgGameServerLoginResp>().result, 6);
}

TEST_F(SampleServerTest, LeadsFromTheLoginServerToTheThemeList) {
    MsgClientLoginToG login = getTicket();
    EXPECT_NE(login.userId, ORV_ID);
    connect(server.getGamePort());
    client.order.clear();
    manager->sendMessage(&login);
    const auto role = client.await<MsgInitPlayerInfo>();
    EXPECT_EQ(role.orvId, ORV_ID);
    EXPECT_EQ(role.userId, login.userId);
    EXPECT_EQ(client.await<MsgThemeList>().themes.size(), 2u);
    EXPECT_GT(client.await<MsgSyncServerTime>().serverTimeValue, 20260101000000);
    EXPECT_THAT(client.order, ElementsAre(1096, 1134, 1141, 1007, 1022, 1226));

    // A ticket is good for one login, and only with the user it was made for.
    connect(server.getGamePort());
    manager->sendMessage(&login);
    EXPECT_EQ(client.await<MsgGameServerLoginResp>().result, 6);
}

TEST_F(SampleServerTest, PlaysAThemeAndKeepsTheCoins) {
    logIn();
    EXPECT_EQ(enter(99).result, 1);
    const auto theme = enter(1);
    EXPECT_EQ(theme.result, 0);
    EXPECT_EQ(theme.maxLines, 25);
    EXPECT_THAT(theme.bets, ElementsAre(100, 200, 500));

    int64_t coins = 5'000'000;
    int linesWon = 0;
    for (int i = 0; i < 50; ++i) {
        const auto result = spin(1, 25, 200);
        ASSERT_EQ(result.result, 0);
        ASSERT_EQ(result.icons.size(), 15u);
        coins -= 25 * 200;
        EXPECT_EQ(client.await<MsgUpdatePlayerInfo>().coins, coins);
        int64_t won = 0;
        for (auto line = client.await<MsgSpinRewardLineReturn>(); !line.isLast;
             line = client.await<MsgSpinRewardLineReturn>()) {
            won += line.lineCoins;
            ++linesWon;
            EXPECT_GE(line.cells.size(), 2u);
        }
        EXPECT_EQ(won, result.winCoins);
        coins += won;
    }
    EXPECT_GT(linesWon, 0);
    {
        const auto guard = server.lock();
        EXPECT_EQ(server.accountOf(ORV_ID).coins, coins);
    }

    MsgLeaveTheme leave;
    leave.themeId = 1;
    manager->sendMessage(&leave);
    EXPECT_EQ(client.await<MsgLeaveThemeReturn>().result, 0);
    EXPECT_NE(spin(1, 25, 200).result, 0);
}

TEST_F(SampleServerTest, RefusesSpinsThatCannotBe) {
    logIn();
    enter(1);
    struct {
        int16_t lines;
        int64_t bet;
    } cases[] = {{0, 100}, {26, 100}, {-1, 100}, {25, 0}, {25, -100}, {25, 101}};
    for (const auto& c : cases) EXPECT_EQ(spin(1, c.lines, c.bet).result, 1) << c.lines << " x " << c.bet;
    EXPECT_EQ(spin(2, 25, 100).result, 1);
    {
        const auto guard = server.lock();
        server.accountOf(ORV_ID).coins = 2499;
    }
    EXPECT_EQ(spin(1, 25, 100).result, 3);
    EXPECT_EQ(client.await<MsgBrokeProtect>().noticeType, 2);
}

TEST_F(SampleServerTest, SaysWhatATestTellsItTo) {
    connect(server.getGamePort());
    EXPECT_TRUE(manager->sendMessage(MsgEnterTheme()));  // from nobody: no answer
    ASSERT_TRUE(server.waitFor<MsgEnterTheme>());

    server.answer<MsgEnterTheme>([](Connection& connection, MsgEnterTheme& enter) {
        MsgEnterThemeReturn answer;
        answer.themeId = enter.themeId;
        answer.result = 9;
        connection.send(answer);
    });
    EXPECT_EQ(enter(43).result, 9);

    server.ignore<MsgEnterTheme>();
    MsgEnterTheme unheard;
    unheard.themeId = 44;
    manager->sendMessage(&unheard);
    ASSERT_TRUE(server.waitFor<MsgEnterTheme>(3));
    EXPECT_EQ(server.received<MsgEnterTheme>()[2].themeId, 44);

    manager->sendMessage(MsgPing());
    client.await<MsgPong>();
    EXPECT_THAT(client.order, ElementsAre(1018, 1005));
}

TEST(SlotTheme, PaysEqualIconsFromTheLeft) {
    const SlotTheme& theme = *SlotTheme::find(1);
    const SlotTheme::Grid grid = {{{5, 11, 5, 5, 1}, {11, 11, 11, 3, 3}, {1, 2, 3, 4, 5}}};
    // The middle row pays as three wilds, which is more than five of icon 3; the top row as four of icon 5.
    const auto wins = theme.evaluate(grid, 2);
    ASSERT_EQ(wins.size(), 2u);
    EXPECT_EQ(wins[0].rate, 250);
    EXPECT_EQ(wins[0].count, 3);
    EXPECT_EQ(wins[1].rate, 60);
    EXPECT_EQ(wins[1].count, 4);
    EXPECT_TRUE(theme.evaluate({{{1, 4, 1, 1, 1}, {2, 5, 2, 2, 2}, {3, 6, 3, 3, 3}}}, 25).empty());
}

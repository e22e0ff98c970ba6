/*
 * Checks the sample server from the client's side, with the fixture sending requests and
 * collecting answers, and the slot machine's rules by direct calls. The server tests follow a
 * session: ticket, login, theme, spins, and the refusals at each step. Two more look at the pay
 * rules without a server. Where the absence of an answer matters, a ping follows, since its reply
 * shows that the earlier message has been dealt with.
 */
#include "server/SampleServer.h"

#include "server/machines/SlotTheme.h"
#include "tests/server/SampleServerFixture.h"

using testing::ElementsAre;

TEST_F(SampleServerTest, RefusesAnAccountKeyThatNobodyGave) {
    // The server asks this function about the key that comes with a login. The ticket request
    // carries no key, so it must be refused with result 6.
    server.isAccountKey = [](int64_t, const std::string& key) { return key == "given"; };
    MsgClientLoginToG login = getTicket();
    connect(server.getGamePort());
    manager->sendMessage(&login);
    EXPECT_EQ(client.await<MsgGameServerLoginResp>().result, 6);
}

TEST_F(SampleServerTest, LeadsFromTheLoginServerToTheThemeList) {
    MsgClientLoginToG login = getTicket();
    // The user id is given out by the login server and differs from the account's own id; the game
    // server must lead it back to the account.
    EXPECT_NE(login.userId, ORV_ID);
    connect(server.getGamePort());
    // Drops what came from the login server, so that the order below holds only the game server's
    // messages.
    client.order.clear();
    manager->sendMessage(&login);
    const auto role = client.await<MsgInitPlayerInfo>();
    EXPECT_EQ(role.orvId, ORV_ID);
    EXPECT_EQ(role.userId, login.userId);
    EXPECT_EQ(client.await<MsgThemeList>().themes.size(), server.getRooms().size());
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
    int64_t wonAtAll = 0;
    int freeSpins = 0;
    for (int i = 0; i < 50; ++i) {
        const auto result = spin(1, 25, 200);
        ASSERT_EQ(result.result, 0);
        ASSERT_EQ(result.icons.size(), 15u);
        // A spin is paid for only if the spin before it left no free ones, so the count is read
        // after each spin for the next round.
        if (freeSpins == 0) coins -= 25 * 200;
        // The balance is sent with the stake taken off but the win not yet added, so the win is
        // added to the local count only after this check.
        EXPECT_EQ(client.await<MsgUpdatePlayerInfo>().coins, coins);
        freeSpins = client.await<MsgSyncThemeInfo>().freeCount;
        const int64_t won = awaitLines();
        EXPECT_EQ(won, result.winCoins);
        coins += won;
        wonAtAll += won;
    }
    EXPECT_GT(wonAtAll, 0);
    EXPECT_EQ(countCoins(), coins);

    MsgLeaveTheme leave;
    leave.themeId = 1;
    manager->sendMessage(&leave);
    EXPECT_EQ(client.await<MsgLeaveThemeReturn>().result, 0);
    // The theme has been left, so a spin in it is refused.
    EXPECT_NE(spin(1, 25, 200).result, 0);
}

TEST_F(SampleServerTest, RefusesSpinsThatCannotBe) {
    logIn();
    enter(1);
    // Theme 1 has 25 lines and bets of 100, 200 and 500, so each case breaks just one of the two:
    // too few or too many lines, or a bet that is not offered.
    struct {
        int16_t lines;
        int64_t bet;
    } cases[] = {{0, 100}, {26, 100}, {-1, 100}, {25, 0}, {25, -100}, {25, 101}};
    for (const auto& c : cases) EXPECT_EQ(spin(1, c.lines, c.bet).result, 1) << c.lines << " x " << c.bet;
    // Lines and bet are fine here, but the player is in theme 1, not 2.
    EXPECT_EQ(spin(2, 25, 100).result, 1);
    {
        const auto guard = server.lock();
        // One coin less than the 25 times 100 that the next spin costs.
        server.accountOf(ORV_ID).coins = 2499;
    }
    EXPECT_EQ(spin(1, 25, 100).result, 3);
    EXPECT_EQ(client.await<MsgBrokeProtect>().noticeType, 2);
}

TEST_F(SampleServerTest, SaysWhatATestTellsItTo) {
    connect(server.getGamePort());
    EXPECT_TRUE(manager->sendMessage(MsgEnterTheme()));  // from nobody: no answer
    ASSERT_TRUE(server.waitFor<MsgEnterTheme>());

    // Replaces the server's own reply. Result 9 can then come only from this function, which shows
    // that it was used.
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
    // The third one received: the first from nobody, then theme 43, then theme 44. It is recorded
    // although nothing answers it.
    ASSERT_TRUE(server.waitFor<MsgEnterTheme>(3));
    EXPECT_EQ(server.received<MsgEnterTheme>()[2].themeId, 44);

    manager->sendMessage(MsgPing());
    client.await<MsgPong>();
    // Only the scripted answer and the pong arrived. The request from nobody and the ignored one
    // left nothing, and the pong proves that the server had got past them.
    EXPECT_THAT(client.order, ElementsAre(1018, 1005));
}

TEST(SlotTheme, PaysEqualIconsFromTheLeft) {
    const SlotTheme& theme = *SlotTheme::find(1);
    // Icon 11 stands in for others. The top row 5, 11, 5, 5, 1 is four of icon 5 and pays 60. The
    // middle row 11, 11, 11, 3, 4 could be four of icon 3, but three of icon 11 pay more, 120, and
    // only the better reading counts.
    const SlotTheme::Grid grid = {{{5, 11, 5, 5, 1}, {11, 11, 11, 3, 4}, {1, 2, 3, 4, 5}}};
    // The middle row pays as three of the best icon, which is more than four of icon 3; the top row as four of icon 5.
    const auto wins = theme.evaluate(grid, 2);
    ASSERT_EQ(wins.size(), 2u);
    EXPECT_EQ(wins[0].rate, 120);
    EXPECT_EQ(wins[0].count, 3);
    EXPECT_EQ(wins[1].rate, 60);
    EXPECT_EQ(wins[1].count, 4);
    // The first column holds 1, 2, 3 and the second 4, 5, 6, so no line can start with two equal
    // icons, whichever way it runs.
    EXPECT_TRUE(theme.evaluate({{{1, 4, 1, 1, 1}, {2, 5, 2, 2, 2}, {3, 6, 3, 3, 3}}}, 25).empty());
}

// The pay table has ten places, and shows the icons in their order.
TEST(SlotTheme, HasNoPayThatItsPayTableCannotShow) {
    for (const int themeId : {1, 2, 3, 44}) {
        const auto& pays = SlotTheme::find(themeId)->pays;
        ASSERT_EQ(pays.size(), 10u) << themeId;
        for (size_t count = 0; count < SlotTheme::COLUMNS; ++count) {
            // For each number of equal icons the rates must not fall from one icon to the next;
            // equal neighbours are allowed.
            EXPECT_TRUE(std::ranges::is_sorted(pays, {}, [&](const auto& pay) { return pay.rates[count]; }))
                << themeId << ", " << count + 1 << " icons";
        }
    }
}

TEST_F(SampleServerTest, OpensAThemeForGems) {
    logIn();
    // Sends the wish to buy a theme and gives back the result: 0 when it is opened, 3 when there
    // is nothing to buy.
    const auto buy = [&](int32_t themeId) {
        MsgCashUnlockTheme wish;
        wish.themeId = themeId;
        manager->sendMessage(&wish);
        return client.await<MsgCashUnlockThemeRet>().result;
    };
    // A theme that is still locked is refused with the same result as one that does not exist.
    EXPECT_EQ(enter(3).result, 1);
    EXPECT_EQ(buy(3), 0);
    EXPECT_EQ(client.await<MsgUpdatePlayerInfo>().gems, 50);
    EXPECT_EQ(client.await<MsgUnlockTheme>().themeId, 3);
    EXPECT_EQ(enter(3).result, 0);
    EXPECT_EQ(buy(3), 3) << "it is open";
    EXPECT_EQ(buy(4), 3) << "there is no price";
}

/*
 * Orders spins from the sample server and compares the messages and coins that come back with what
 * was ordered. The SpinsTest cases set an outcome with nextSpin(), then spin theme 1 with 25 lines
 * at 100, a bet of 2,500 coins. What a spin wins, such as free spins or a scatter game, stays with
 * the player, so the steps within a test depend on those before. The SlotTheme tests do without a
 * server and roll the reels themselves from a fixed seed, which gives the same numbers in every
 * run.
 */
#include "messages/JackpotMessages.h"
#include "server/Levels.h"
#include "server/machines/SlotTheme.h"
#include "tests/server/SampleServerFixture.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct SpinsTest : SampleServerTest {
    void SetUp() override {
        logIn();
        enter(1);
    }
    // The ids of all that a spin brings.
    std::vector<int> spinAs(const NextSpin& next) {
        server.nextSpin(next);
        client.order.clear();
        const auto result = spin(1, 25, 100);
        if (result.result == 0) {
            EXPECT_EQ(awaitLines(), result.winCoins);
        } else {
            // A refused spin brings no lines to wait for. Its last message is awaited instead, so
            // that the order is complete when it is returned.
            client.await<MsgBrokeProtect>();
        }
        return client.order;
    }
    MsgScatterGameClaimRewardRet claim() {
        MsgScatterGameClaimReward request;
        request.themeId = 1;
        manager->sendMessage(&request);
        return client.await<MsgScatterGameClaimRewardRet>();
    }
    void playScatterGame() {
        MsgScatterGameRequestSpin request;
        request.themeId = 1;
        manager->sendMessage(&request);
    }
};

// With fixed luck and the same number of spins before and after, only the opened feature can
// explain a jackpot.
struct JackpotLevelTest : SampleServerTest {
    JackpotLevelTest() : SampleServerTest({.extras = EXTRA_JACKPOTS | EXTRA_LEVEL_REWARDS, .hasFixedLuck = true}) {
        client.listenTo<MsgJackpotReward>();
    }
    bool winsAJackpot(int spins) {
        client.order.clear();
        for (int i = 0; i < spins; ++i) {
            spin(1, 25, 100);
            awaitLines();
        }
        return std::ranges::count(client.order, MsgJackpotReward::ID) > 0;
    }
};

constexpr SlotTheme::Grid ALL_WILD = {{{11, 11, 11, 11, 11}, {11, 11, 11, 11, 11}, {11, 11, 11, 11, 11}}};

}  // namespace

// The room reads what has come by the closing line, and the free spins left before the result.
TEST_F(SpinsTest, TellsEverythingInItsOrder) {
    // The cases share one session and their sequence counts: "a free spin" leaves one over, which
    // "the last free spin" uses up. 1016 comes once as the closing line and once more for a win.
    // 1023 joins in from five times the bet, so 4 and 5 stand on either side of that limit.
    struct {
        const char* what;
        NextSpin next;
        std::vector<int> order;
    } cases[] = {
        {"nothing won", {}, {1021, 1010, 1015, 1016}},
        {"a win", {.winTimesBet = 4}, {1021, 1010, 1015, 1016, 1016}},
        {"a big win", {.winTimesBet = 5}, {1021, 1010, 1015, 1023, 1016, 1016}},
        {"special wilds", {.firstGrid = ALL_WILD}, {1021, 1010, 1015, 1146, 1016}},
        {"a boost", {.boost = SlotTheme::Boost{1, 2, 5, 11}}, {1021, 1010, 1015, 1147, 1016}},
        {"a scatter game", {.scatterSpins = 3}, {1021, 1010, 1015, 1160, 1016}},
        {"a free spin", {.freeSpins = 1}, {1233, 1021, 1010, 1015, 1016}},
        {"the last free spin", {.winTimesBet = 30}, {1233, 1021, 1010, 1015, 1023, 1025, 1016, 1016}},
        {"too few coins", {.refusal = 3}, {1015, 1039}},
    };
    for (auto& c : cases) EXPECT_EQ(spinAs(c.next), c.order) << c.what;

    spinAs({.bonusGames = 1});
    MsgSyncThemeInfo last;
    // Eight of the nine cases above were accepted and left one of these unread each, so the ninth
    // belongs to the bonus spin.
    for (int i = 0; i < 9; ++i) last = client.await<MsgSyncThemeInfo>();
    EXPECT_EQ(last.bonusGameCount, 1);
}

TEST_F(SpinsTest, PlaysFreeSpinsOnTheBetThatWonThem) {
    spinAs({.freeSpins = 2});
    EXPECT_EQ(client.await<MsgSyncThemeInfo>().freeCount, 2);
    // Counted after the spin that was paid for, so the sum at the end also shows that the free
    // spins cost nothing.
    const int64_t coins = countCoins();
    server.nextSpin({.winTimesBet = 2});
    // 25 lines at the old bet of 100 make 2,500. At the 500 asked for, the win would be 2 *
    // 12,500.
    EXPECT_EQ(spin(1, 25, 500).winCoins, 2 * 2500);  // whatever the player asks for
    EXPECT_EQ(client.await<MsgSyncThemeInfo>().freeCount, 1);

    // They wait for a player who leaves.
    MsgLeaveTheme leave;
    leave.themeId = 1;
    manager->sendMessage(&leave);
    client.await<MsgLeaveThemeReturn>();
    const auto theme = enter(1);
    EXPECT_EQ(theme.freeCount, 1);
    EXPECT_EQ(theme.defaultBet, 100);
    server.nextSpin({.winTimesBet = 3});
    // One line is asked for, yet the win is still reckoned on all 25.
    spin(1, 1, 100);
    const auto end = client.await<MsgFreeSpinEnd>();
    EXPECT_EQ(end.freeSpinsPlayed, 2);
    // The total spans the visit before leaving and the one after: 2 + 3 times the bet.
    EXPECT_EQ(end.freeSpinTotalWin, 5 * 2500);
    EXPECT_EQ(countCoins(), coins + 5 * 2500);
}

TEST_F(SpinsTest, PaysAScatterGameOnce) {
    playScatterGame();
    EXPECT_NE(client.await<MsgScatterGameIconInfoRet>().result, 0);  // none was won
    spinAs({.scatterSpins = 3});
    const int64_t coins = countCoins();
    EXPECT_NE(claim().result, 0);  // nothing was played

    playScatterGame();
    for (int left = 3; left > 0; --left) {
        const auto grid = client.await<MsgScatterGameIconInfoRet>();
        EXPECT_EQ(grid.result, 0);
        // Of the three grids only the third, with left at 1, may call itself the last.
        EXPECT_EQ(grid.isLastGrid, left == 1);
    }
    int64_t won = 0;
    // The line that ends the list is not added, so the summary must match the lines before it
    // alone.
    for (auto line = client.await<MsgScatterGameRewardLineInfo>(); line.isEnd != 1;
         line = client.await<MsgScatterGameRewardLineInfo>()) {
        won += line.lineWin;
    }
    EXPECT_EQ(client.await<MsgScatterGameRewardSummary>().totalWin, won);
    // Playing pays nothing yet; the coins move with the claim, and a second claim is refused and
    // leaves them alone.
    EXPECT_EQ(countCoins(), coins);
    const auto paid = claim();
    EXPECT_EQ(paid.result, 0);
    EXPECT_EQ(paid.coins, won);
    EXPECT_NE(claim().result, 0);
    EXPECT_EQ(countCoins(), coins + won);
}

TEST_F(SpinsTest, OffersHigherBetsWithEveryLevel) {
    {
        // The account is shared with the running server, so it is changed under the lock. The
        // block releases it before the spin.
        const auto guard = server.lock();
        server.accountOf(ORV_ID).exp = 99'000;
    }
    spinAs({});
    EXPECT_THAT(client.await<MsgLevelUpUpdateBetInfo>().bets, ElementsAre(100, 200, 500, 1000));
    // 1,000 is the highest bet in the new list, and must be accepted as well as offered.
    EXPECT_EQ(spin(1, 25, 1000).result, 0);
    EXPECT_EQ(spin(1, 25, 1000).result, 0);
}

TEST_F(JackpotLevelTest, NobodyWinsAJackpotBeforeItsLevel) {
    logIn();
    enter(1);
    EXPECT_FALSE(winsAJackpot(40));
    {
        const auto guard = server.lock();
        server.forEachPlayer([](Player& player) { openEarly(FEATURE_JACKPOTS, player); });
    }
    EXPECT_TRUE(winsAJackpot(40));
}

// Loosely, with few spins; slot_returns measures it.
TEST(SlotTheme, GivesBackMostOfWhatIsBet) {
    // One generator serves all themes in turn, so another theme or bet shifts the numbers of those
    // after it.
    std::mt19937 random(1);
    for (const SlotTheme& theme : SlotTheme::all()) {
        for (const int64_t bet : {theme.bets.front(), theme.bets.back()}) {
            const double part = theme.measureReturn(random, 50'000, bet);
            EXPECT_GT(part, 0.8) << theme.id;
            EXPECT_LT(part, 1.1) << theme.id;
        }
    }
}

TEST(SlotTheme, StartsABonusGameOnlyFromAnActiveLine) {
    constexpr int SPINS = 10'000;
    for (const int lines : {1, 9, SlotTheme::MAX_LINES}) {
        std::mt19937 random(1);
        int games = 0;
        for (int i = 0; i < SPINS; ++i) {
            const SlotTheme::Spin spin = SlotTheme::find(1)->spin(random, lines, 100);
            if (spin.bonusGames == 0) continue;
            ++games;
            // Relies on the bonus win being the last in the list; a win added behind it would have
            // the wrong line checked.
            const int line = spin.wins.back().line;
            int symbols = 0;
            for (int column = 0; column < SlotTheme::COLUMNS; ++column) {
                symbols += spin.grid[SlotTheme::rowOfLine(line, column)][column] == SlotTheme::BONUS;
            }
            ASSERT_LT(line, lines);
            ASSERT_GE(symbols, 3) << lines;
        }
        // Without this the checks above could pass by never meeting a game: 10,000 / 150 is 66, so
        // at least 67 are needed.
        EXPECT_GT(games, SPINS / 150) << lines;
    }
}

TEST(SlotTheme, KeepsTheWildsOfAScatterGame) {
    std::mt19937 random(1);
    const auto spins = SlotTheme::find(2)->playScatterGame(random, 20);
    int wilds = 0;
    for (int row = 0; row < SlotTheme::ROWS; ++row) {
        for (int column = 0; column < SlotTheme::COLUMNS; ++column) {
            bool isThere = false;
            for (const auto& spin : spins) {
                // Compared before isThere is updated, as a wild is marked 1 in the spin that
                // brings it and 2 in each one after. A wild that lands in the third spin gives 0,
                // 0, 1, 2, 2.
                EXPECT_EQ(spin.marks[row][column] == 2, isThere);
                isThere |= spin.marks[row][column] == 1;
                EXPECT_TRUE(!isThere || spin.grid[row][column] == SlotTheme::WILD);
            }
            wilds += isThere;
        }
    }
    EXPECT_GT(wilds, 0);
}

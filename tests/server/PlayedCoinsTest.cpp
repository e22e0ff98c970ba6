/*
 * Plays the game's own message handlers against a sample server and compares the player's coins on
 * both sides after the spins. SetUp makes the handlers ready and logs in; a test then enters a
 * theme, spins and leaves it. The handlers are singletons that outlive a test, so they are reset
 * before and after. Coins won in free spins stay in a total of their own for a while, so that
 * total belongs to the client's side of the sum.
 */
#include "modules/game_setting/GameSettingMgr.h"
#include "modules/in_game/HandlerFreeSpinControl.h"
#include "modules/in_game/HandlerGame.h"
#include "modules/in_game/HandlerScatterGame.h"
#include "modules/in_game/HandlerTheme.h"
#include "modules/role/HandlerRole.h"
#include "tests/server/SampleServerFixture.h"

namespace {

// The game's own handlers at the sample server. What the room does with their coins is done here without it.
struct PlayedCoinsTest : SampleServerTest {
    void SetUp() override {
        GameSettingMgr::getInstance()->initialize();
        for (auto* handler : handlers) {
            handler->initialize();
            handler->reset();
        }
        logIn();
        // The log in returns with the theme list, which does not say that the role handler has its
        // coins yet.
        ASSERT_TRUE(waitUntil([&] { return role->getCoins() > 0; }));
    }
    // Runs before the destructor of the base, so the handlers are reset while the message manager
    // still works.
    ~PlayedCoinsTest() override {
        for (auto* handler : handlers) handler->reset();
    }

    void enterTheme(int themeId) {
        ASSERT_TRUE(theme->requestEnterTheme(themeId));
        ASSERT_TRUE(waitUntil([&] { return theme->getState() == HandlerTheme::IN_THEME; }));
    }
    void leaveTheme() {
        ASSERT_TRUE(theme->requestLeaveTheme(theme->getCurrThemeId(), HandlerTheme::LEAVE_TO_LOBBY));
        client.await<MsgLeaveThemeReturn>();
        manager->sendMessage(MsgPing());  // whatever follows the answer is here before the next one
        client.await<MsgPong>();
    }
    void playSpin() {
        ASSERT_TRUE(game->requestSpin(25, theme->getCurMaxBetCoins()));
        ASSERT_TRUE(waitUntil([&] { return game->getState() == HandlerGame::IDLE; }));
        ASSERT_EQ(game->getSpinResult(), 0);
        // At the end of the free spins their total has to reach the player's coins before the
        // state is reset, or it would be missing from both parts of the sum in expectSameCoins.
        if (theme->isFreeSpinJustEnded()) {
            theme->resetFreeSpinEndState();
            freeSpins->setResultDisplayCoins();
            freeSpins->resetFreeSpinState();
        }
        // Returns false when there is no scatter game to play, and then the spin is done.
        if (!scatter->requestSpin()) return;
        ASSERT_TRUE(waitUntil([&] { return scatter->getNetState() == HandlerScatterGame::NS_IDLE; }));
        ASSERT_TRUE(scatter->requestClaimReward());
        ASSERT_TRUE(waitUntil([&] { return scatter->isClaimed(); }));
        role->setAddCoinsForDisplay(scatter->getSpinResult().totalWin);
    }
    // The server books a free spin's win at once, while the client holds it in the total until the
    // free spins end.
    void expectSameCoins() { EXPECT_EQ(role->getCoins() + freeSpins->getFreeSpinTotalCoins(), countCoins()); }

    HandlerRole* role = HandlerRole::getInstance();
    HandlerTheme* theme = HandlerTheme::getInstance();
    HandlerGame* game = HandlerGame::getInstance();
    HandlerScatterGame* scatter = HandlerScatterGame::getInstance();
    HandlerFreeSpinControl* freeSpins = HandlerFreeSpinControl::getInstance();
    IMsgHandler* handlers[5] = {role, theme, game, scatter, freeSpins};
};

}  // namespace

TEST_F(PlayedCoinsTest, AreTheSameOnBothSides) {
    {
        const auto guard = server.lock();
        // Enough for all the spins: at the top bet of 500 in theme 1, 300 spins on 25 lines cost
        // 3,750,000.
        server.accountOf(ORV_ID).coins = 1'000'000'000;
    }
    for (const int themeId : {1, 2}) {
        enterTheme(themeId);
        int features = 0;
        // An ASSERT inside playSpin leaves only playSpin, so the loop has to ask for failures
        // itself.
        for (int spins = 0; spins < 300 && !HasFatalFailure(); ++spins) {
            playSpin();
            expectSameCoins();
            features += theme->getFreeCount() > 0 || scatter->isClaimed();
        }
        // If no free spins or scatter game had come up, only plain spins would have been compared.
        EXPECT_GT(features, 0) << themeId;
        while (theme->getFreeCount() > 0 && !HasFatalFailure()) playSpin();
        leaveTheme();
        expectSameCoins();
    }
}

TEST_F(PlayedCoinsTest, AreThereAfterFreeSpinsThatWereLeft) {
    enterTheme(1);
    // The planned spins are used up in order: a paid one that gives two free spins, a free one
    // that wins 20 times the bet, and after coming back the last free one and a paid one.
    server.nextSpin({.freeSpins = 2});
    server.nextSpin({.winTimesBet = 20});
    server.nextSpin({.winTimesBet = 3});
    server.nextSpin({.winTimesBet = 4});
    playSpin();
    playSpin();
    // The stake is 25 lines at 500, or 12,500, and 20 times that is 250,000.
    EXPECT_EQ(freeSpins->getFreeSpinTotalCoins(), 20 * 25 * 500);
    leaveTheme();
    expectSameCoins();
    enterTheme(1);
    for (int spins = 0; spins < 2; ++spins) {
        playSpin();
        expectSameCoins();
    }
}

/*
 * Checks a card game in which a spin's win is staked and doubled with each right guess. Two plain
 * tests cover the card drawing and the count-up step; the others play whole visits through
 * CardGambleTest. sitDown spins until the game is on offer and enters it, guess plays one card,
 * and the visit ends by taking the win, losing it or buying the lost guess back with gems. The
 * coins are compared after the return to the room.
 */
#include "modules/double_special_a/CardDeck.h"
#include "modules/double_special_a/DsaATL.h"
#include "modules/double_special_a/HandlerDoubleSpecialA.h"
#include "tests/support/RefuseWith.h"
#include "tests/support/SideGameRun.h"

namespace {

constexpr int64_t STAKE = 10'000;
constexpr const char* TAKE = "PanelDsa/m_Button1";
constexpr const char* ODD = "m_Panel2/m_Button1";

struct CardGambleTest : testing::Test {
    // The coins that he has, with the stake.
    int64_t sitDown() {
        // Spins at most twice to get the game offered, and not at all if it already is.
        for (int spin = 0; spin < 2 && !HandlerDoubleSpecialA::getInstance()->isAvailable(); ++spin) {
            game.spinFor({.winTimesBet = 4});
            game.pass(1);
        }
        game.press("m_BtnDoubleSpecialA");
        // The pictures are numbered on from 8, one for each card. Starting again here lets a test
        // sit down several times.
        card = 8;
        EXPECT_TRUE(game.waitForWindow("PanelDsa/m_Picture8", 10));
        game.pass(0.3F);
        return HandlerRole::getInstance()->getCoins();
    }
    // Waits for the picture of the current card before choosing, so a guess can't land on the card
    // before it. It must follow sitDown, which sets the number.
    void guess() {
        ASSERT_TRUE(game.waitForWindow("PanelDsa/m_Picture" + std::to_string(card++), 10));
        game.press(ODD, 0.3F);
        game.tap(ODD);
    }

    SideGameRun game{EXTRA_GAMBLE};  // its guesses win, lose, win, win, and so on
    int card = 0;
};

}  // namespace

TEST(CardDeck, FindsAFreshCardThatAgreesWithTheServer) {
    for (int guess = 0; guess < CardDeck::NUM_GUESSES; ++guess) {
        for (const bool won : {true, false}) {
            CardDeck deck;
            std::set<std::pair<int, int>> seen;
            for (size_t draws = 1; draws <= 45; ++draws) {  // more than there are
                const CardData card = deck.drawFor(guess, won);
                // Guess 0 stands for odd, 1 for even, and the later ones for a suit, guess 2 being
                // suit 1. The drawn card must fit the guess exactly when the server says it won.
                EXPECT_EQ(guess < 2 ? card.getValue() % 2 != guess : card.getSuit() == guess - 1, won);
                seen.emplace(card.getSuit(), card.getValue());
                // The deck has 40 cards: 20 are odd, 20 even, 10 of one suit and 30 of the others.
                // No card repeats until those that fit are used up; after that, draws repeat but
                // still fit.
                EXPECT_EQ(seen.size(), std::min<size_t>(draws, guess < 2 ? 20 : won ? 10 : 30));
            }
        }
    }
}

TEST(DsaATL, CountsUpInWholeCoins) {
    // The steps fit a hundredth of the growth, rounded up to a multiple of 100: 12,345 gives
    // 123.45 and so 200. Growth below zero still gives the smallest step, 100.
    const std::pair<int64_t, int64_t> cases[] = {{12'345, 200}, {5'000, 100}, {20'050, 300}, {-1, 100}};
    for (const auto& [growth, step] : cases) EXPECT_EQ(DsaATL::getCountUpStep(growth), step);
}

TEST_F(CardGambleTest, AWinIsTakenLostOrPlayedToTheFifthCard) {
    int64_t coins = sitDown();
    game.tap(TAKE);
    EXPECT_EQ(game.comeBackToRoom(), coins);
    EXPECT_FALSE(game.find("m_BtnDoubleSpecialA"));

    coins = sitDown();
    guess();
    guess();
    game.press("PanelDsaLose/m_Button1");
    EXPECT_EQ(game.comeBackToRoom(), coins - STAKE);
    // The one claim is from the first visit; a lost stake isn't claimed.
    EXPECT_EQ(game.count<MsgClaimDoubleSpecialA>(), 1U);
    EXPECT_EQ(game.getText("m_LblWin"), "0");

    coins = sitDown();
    for (int i = 0; i < 4; ++i) guess();
    game.press("PanelDsaLose/m_Button2");
    guess();
    game.press("PanelDsaWon5/m_Button1");
    // Three wins, a loss that is bought back and one more win double the stake four times, to 16
    // stakes. The coins already included one, so 15 are added; 160,000 shows as 1,600.
    EXPECT_EQ(game.comeBackToRoom(), coins + 15 * STAKE);
    EXPECT_EQ(game.getText("m_LblWin"), "1,600");
    EXPECT_EQ(game.count<MsgStartDoubleSpecialA>(), 7U);
    EXPECT_EQ(HandlerRole::getInstance()->getCash(), 80U);
}

TEST_F(CardGambleTest, RefusalsLeadBackToTheRoom) {
    int64_t coins = sitDown();
    // Without gems the attempt to continue opens a box, and No leads back to the lost card, where
    // it can be tried again.
    game.changeAccount([](Account& account) { account.gems = 0; });
    guess();
    guess();
    game.press("PanelDsaLose/m_Button2");
    game.press("MsgBoxCommon/m_BtnNo");
    game.pass(0.3F);
    game.server().answer<MsgRetryDoubleSpecialA>(refuseWith<MsgRetryDoubleSpecialARet>());
    game.press("PanelDsaLose/m_Button2");
    ASSERT_TRUE(game.waitForWindow("MsgBoxCommon", 5));
    EXPECT_EQ(game.getText("m_LblMessage"), "Failed to continue!");
    game.pressBack();
    EXPECT_EQ(game.comeBackToRoom(), coins - STAKE);

    coins = sitDown();
    guess();
    ASSERT_TRUE(game.waitForWindow("m_PanelToast", 10));
    // The first guess has won when the next is refused, so he leaves with two stakes: one more
    // than he brought, shown as 200.
    game.server().answer<MsgStartDoubleSpecialA>(refuseWith<MsgStartDoubleSpecialARet>());
    guess();
    game.press("MsgBoxCommon/m_BtnOk");
    EXPECT_EQ(game.comeBackToRoom(), coins + STAKE);
    EXPECT_EQ(game.getText("m_LblWin"), "200");

    coins = sitDown();
    game.server().answer<MsgClaimDoubleSpecialA>(refuseWith<MsgClaimDoubleSpecialARet>());
    game.tap(TAKE);
    game.press("MsgBoxCommon/m_BtnOk");
    game.comeBackToRoom();
    // A refused claim shows no win, but the room must still accept the next spin.
    EXPECT_EQ(game.getText("m_LblWin"), "0");
    EXPECT_TRUE(game.pressSpin());
}

TEST_F(CardGambleTest, GemsFromTheShopBuyALostGuessBack) {
    const int64_t coins = sitDown();
    game.changeAccount([](Account& account) { account.gems = 0; });
    guess();
    guess();
    game.press("PanelDsaLose/m_Button2");
    game.press("MsgBoxCommon/m_BtnYes");
    game.changeAccount([](Account& account) { account.gems = 50; });
    game.leaveGemShopFor(SceneMgr::SCENE_DSA);
    game.press("PanelDsaLose/m_Button2");
    // Buying back moves on to the third card without doubling, so the one right guess leaves two
    // stakes. The price takes the gems from 50 to 40.
    ASSERT_TRUE(game.waitForWindow("PanelDsa/m_Picture10", 10));
    game.press(TAKE, 0.3F);
    game.press("PanelDsaWon5/m_Button1");
    EXPECT_EQ(game.comeBackToRoom(), coins + STAKE);
    EXPECT_EQ(HandlerRole::getInstance()->getCash(), 40U);
}

TEST_F(CardGambleTest, ARestartAtTheTableKeepsWhatWasWon) {
    const int64_t coins = sitDown();
    guess();
    game.pass(1);
    game.restartAndReachLobby();
    // The win was not taken before the restart, yet both stakes must be in the account after
    // login.
    EXPECT_EQ(HandlerRole::getInstance()->getCoinsForDisplay(), coins + STAKE);
    ASSERT_TRUE(game.enterTheme(1));
    sitDown();
}

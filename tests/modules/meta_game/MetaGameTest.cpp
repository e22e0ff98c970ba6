/*
 * Plays the bonus board from its first token to the award, with the server's answers delivered by
 * hand. The builder functions make a token case, a board and a stop of the light. The fixture
 * silences the server for four requests, so a test waits for a request and then sends the reply
 * itself. The usual order is case, choice of bet, board, stop, then reset or end. Later tests
 * disturb that order with refusals, the shop, theme changes and restarts, and check where the
 * player ends up.
 */
#include <gmock/gmock.h>

#include "modules/game_setting/GameSettingMgr.h"
#include "modules/in_game/GameDefine.h"
#include "modules/in_game/HandlerTheme.h"
#include "modules/loading/ThemeResMgr.h"
#include "modules/meta_game/board/PanelMetaGame.h"
#include "modules/meta_game/board/PanelMetaGameCard.h"
#include "modules/meta_game/PanelMetagameOperationIngame.h"
#include "modules/newTournaments/HandlerNewTournaments.h"
#include "modules/newTournaments/TournamentThemeIcon.h"
#include "tests/support/Deliver.h"
#include "tests/support/RefuseWith.h"
#include "tests/support/SideGameRun.h"

using testing::ElementsAre;

namespace {

MsgRewardMetaGameInfo caseWith(std::vector<int64_t> bets) {
    MsgRewardMetaGameInfo info;
    // The size has to be read before the move below, which may leave bets empty. Three tokens make
    // a case playable; one or two leave it unfinished.
    info.allowPlay = bets.size() == 3;
    info.tokenBets = std::move(bets);
    return info;
}

MsgSelectBetRet boardFor(int64_t bet) {
    MsgSelectBetRet board;
    board.usedBet = bet;
    board.resetCash = board.beforeCash = 500;
    // Ids -1 and 18 lie just outside the cards 0 to 17 that the light visits, so every board
    // carries two entries that belong to no card. Card 10 alone starts with 0, which makes it a
    // bomb.
    for (int id = -1; id <= 18; ++id) board.cards.push_back({id, id == 10 ? 0 : 2, 1});
    return board;
}

MsgPlayerMetaGameRet stopAt(int8_t card, int multiplier, int continueCount) {
    MsgPlayerMetaGameRet run;
    run.pickedDataId = card;
    run.score = {.multiplier = multiplier, .collectMultiplier = multiplier, .continueCount = continueCount};
    // Card 10 was 0 on the board already, card 11 turns from 2 to 0, and 40 is off the board. Only
    // 11 is therefore a new bomb on the first stop, whichever card was picked.
    run.cards = {{10, 0, 1}, {11, 0, 1}, {40, 0, 1}};
    return run;
}

// The test answers in the server's place.
struct MetaGameTest : testing::Test {
    MetaGameTest() {
        game.server().ignore<MsgSelectBet>();
        game.server().ignore<MsgPlayerMetaGame>();
        game.server().ignore<MsgResetMetaGame>();
        game.server().ignore<MsgEndMetaGame>();
        GameSettingMgr::getInstance()->setBool(GameSettingMgrEvent::SETTING_SHOW_METAGAME_INTRODUCTION, false);
    }
    // The request number counts from 1 and runs on through the test, so the third stop is 3. The
    // extra 0.3 seconds give a doubled request time to show in the count. A failed wait leaves
    // only this helper: nothing is delivered and the calling test runs on.
    template <class Request, class Answer>
    void answer(size_t request, Answer message) {
        ASSERT_TRUE(game.waitFor([&] { return game.count<Request>() >= request; }, 30));
        game.pass(0.3F);
        EXPECT_EQ(game.count<Request>(), request);
        deliver(std::move(message));
    }
    void openBoard() {
        // Counted before the delivery, because equal bets make the client ask without a choice.
        // Counting afresh also lets a test open the board more than once.
        const size_t requests = game.count<MsgSelectBet>();
        deliver(caseWith({500, 500, 500}));
        answer<MsgSelectBet>(requests + 1, boardFor(500));
    }
    void stopLight() {
        // The window is looked for first, so board() is asked only when there is one. Of the two
        // taps that follow only one may send a request, which answer() checks by its exact count.
        ASSERT_TRUE(game.waitFor([&] { return game.find("PanelMetaGame") && board()->isStopAllowed(); }, 30));
        game.tap("m_PicPress");
        game.tap("m_PicPress");
    }
    static PanelMetaGame* board() { return PanelMetaGame::getInstance(); }

    SideGameRun game{EXTRA_META_GAME};
};

}  // namespace

TEST(HandlerMetaGame, KnowsWhatTheTokensAndARunMean) {
    const GameRun game;
    auto* handler = HandlerMetaGame::getInstance();
    // Equal bets leave nothing to choose. {500, 0, 500} needs a choice because 0 differs from 500,
    // while a 0 in the first place, as in {0, 500, 500}, does not.
    const std::pair<std::vector<int64_t>, bool> cases[] = {
        {{500, 500, 500}, false}, {{0, 500, 500}, false}, {{500, 0, 500}, true}, {{500, 1000, 500}, true}};
    for (const auto& [bets, hasChoice] : cases) {
        deliver(caseWith(bets));
        EXPECT_EQ(handler->isNeedSelectBet(), hasChoice);
        EXPECT_FALSE(handler->metagameCoinNumChanged());
    }
    deliver(boardFor(500));
    // The last case held 500, 1000 and 500, and the board used one 500. The calls hand out the
    // rest, 500 and then 1000, and give 0 once nothing remains.
    for (const int64_t other : {500, 1000, 0}) EXPECT_EQ(handler->randGetNotSelectedBet(), other);
    EXPECT_EQ(handler->getMetagameIconFromDataId(18), nullptr);

    deliver(stopAt(11, 2, 1));
    EXPECT_FALSE(handler->isSelectedBomb());  // it becomes one only now
    EXPECT_THAT(handler->getNewBombViewIndex(), ElementsAre(11));
    // The stop sends only 0 and 1 for card 11, so this 2 must come from the board before it.
    EXPECT_EQ(handler->getMetagameIconInfoFromViewIndex(11, false)->value, 2);
    deliver(stopAt(11, 1, 1));
    EXPECT_TRUE(handler->isSelectedBomb());
    // The 2 of the first stop is kept when the second one brings 1.
    EXPECT_EQ(handler->getMetagameResultInfo().previousMultiplier, 2);
}

TEST_F(MetaGameTest, ATokenIsPickedAndTheLightRestsOnTheServersCard) {
    deliver(caseWith({500, 1000, 500}));
    ASSERT_TRUE(game.waitForWindow("m_PicPickAtoken", 20));
    game.tap("m_PicIcon0");
    // This second choice must have no effect, since a single MsgSelectBet is accepted below.
    game.tap("m_PicIcon2");
    answer<MsgSelectBet>(1, boardFor(500));
    game.pass(1.9F);
    EXPECT_EQ(game.getText("m_PicIcon0/m_LbValue"), "5");
    // The tokens that were not picked show the remaining bets in the order they are handed out,
    // not by place. The third one shows 1000, as 10, although its bet in the case was 500.
    EXPECT_EQ(game.getText("m_PicIcon2/m_LbValue"), "10");

    stopLight();
    answer<MsgPlayerMetaGame>(1, stopAt(3, 2, 0));
    std::vector<int> lit;
    std::array<float, 18> alphas{};
    // The condition runs at each step of the wait and notes a card whenever its light is brighter
    // than at the last look. The exchange stores the new alpha for the next comparison. The mask
    // ends the watch.
    game.waitFor(
        [&] {
            for (int card = 0; card < 18; ++card) {
                const float alpha = board()->getCard(card)->findChildById("m_PicLight")->getAlpha();
                if (alpha > std::exchange(alphas[card], alpha)) lit.push_back(card);
            }
            return game.find("m_Panel_Mask") != nullptr;
        },
        10);
    // With fewer than eight entries, lit.end() - 8 below would point before the start of the
    // vector.
    ASSERT_GE(lit.size(), 8U);
    EXPECT_THAT(std::vector(lit.end() - 8, lit.end()), ElementsAre(14, 15, 16, 17, 0, 1, 2, 3));

    MsgEndMetaGameRet award;
    award.awardCoins = 50'000;
    award.bonusValue = 2;
    // A continueCount of 0 ends the run by itself, so this request comes without a press on the
    // collect button.
    answer<MsgEndMetaGame>(1, award);
    // The award of 50,000 is shown divided by 100, as 500, and doubled by the bonus value to
    // 1,000.
    EXPECT_EQ(game.getText("m_LbFormulas"), "2 X 500 = 1,000");
    game.press("MsgboxMetagameAward/m_BtnOk", 1.2F);
    game.comeBackToRoom();
}

TEST_F(MetaGameTest, NoRefusalLocksThePlayerIn) {
    deliver(caseWith({500, 500, 500}));
    answer<MsgSelectBet>(1, refusal<MsgSelectBetRet>());
    game.comeBackToRoom();
    // Time for a repeated request to appear: the case is still full, but the room must not ask
    // again by itself.
    game.pass(2);
    EXPECT_EQ(game.count<MsgSelectBet>(), 1U);

    game.spinFor({});
    openBoard();  // full, without a new token
    stopLight();
    answer<MsgPlayerMetaGame>(1, refusal<MsgPlayerMetaGameRet>());
    stopLight();
    // Card 18 is not on the board, yet the player must still be able to stop the light a third
    // time.
    answer<MsgPlayerMetaGame>(2, stopAt(18, 2, 1));
    stopLight();
    answer<MsgPlayerMetaGame>(3, stopAt(10, 1, 1));

    game.press("m_PicResetLastSpin", 0.6F);
    game.tap("m_BtnCollect");  // not while the reset is under way
    // Code 1 opens the box about missing gems, code 2 below the message that no reset is left.
    // After either one the panel has to take presses again.
    answer<MsgResetMetaGame>(1, refusal<MsgResetMetaGameRet>(1));
    EXPECT_EQ(game.count<MsgEndMetaGame>(), 0U);
    game.press("MsgBoxOutOfGems/m_BtnClose");
    game.press("m_PicResetLastSpin");
    answer<MsgResetMetaGame>(2, refusal<MsgResetMetaGameRet>(2));
    EXPECT_EQ(game.getText("m_LblMessage"), "Reset failed, already max reset time");
    game.press("MsgBoxCommon/m_BtnOk");

    game.press("m_BtnCollect");
    // The doubled press may send only one MsgEndMetaGame.
    game.tap("m_BtnCollect");
    answer<MsgEndMetaGame>(1, refusal<MsgEndMetaGameRet>());
    game.press("MsgBoxCommon/m_BtnOk");
    game.comeBackToRoom();
    game.pressBack();
    EXPECT_TRUE(game.waitForScene(SceneMgr::SCENE_LOBBY, 5));
}

TEST_F(MetaGameTest, TokensStayInTheRoomWhileHeShopsAndTheBoardLeadsToTheShop) {
    game.press("m_BtnMall");
    ASSERT_TRUE(game.waitForWindow("PanelMall", 5));
    deliver(caseWith({500, 1000, 500}));
    EXPECT_FALSE(game.waitForWindow("PanelMetagameOperationIngame", 6));
    game.pressBack();
    ASSERT_TRUE(game.waitForWindow("m_PicPickAtoken", 20));
    game.press("m_PicIcon0");
    answer<MsgSelectBet>(1, boardFor(500));
    // Once the choice is gone and before the board appears there is a short gap, and the shop is
    // opened in it.
    ASSERT_TRUE(game.waitFor([&] { return !game.find("PanelMetagameOperationIngame"); }, 10));
    game.tap("m_BtnMall");  // while the curtain closes
    ASSERT_TRUE(game.waitForWindow("PanelMall", 1));
    EXPECT_FALSE(game.waitForWindow("PanelMetaGame", 3));
    game.pressBack();

    stopLight();
    answer<MsgPlayerMetaGame>(1, stopAt(10, 1, 1));
    game.press("m_PicResetLastSpin", 0.6F);
    answer<MsgResetMetaGame>(1, refusal<MsgResetMetaGameRet>(1));
    game.press("MsgBoxOutOfGems/m_BtnBuy");
    // The gem shop has to lead back to the board with the reset still on offer. The second reset
    // is granted, and the light can be stopped again.
    game.leaveGemShopFor(SceneMgr::SCENE_META_GAME);
    game.press("m_PicResetLastSpin");
    answer<MsgResetMetaGame>(2, MsgResetMetaGameRet());
    stopLight();
}

TEST_F(MetaGameTest, ABoardWithoutAChoiceWaitsWhileThePlayerIsInTheShop) {
    game.press("m_BtnMall");
    deliver(caseWith({500, 500, 500}));
    // Without a choice to make the client sends this request unasked, so its absence shows that
    // the case is held back until the shop closes.
    EXPECT_FALSE(game.waitFor([&] { return game.count<MsgSelectBet>() > 0; }, 8));
    EXPECT_TRUE(game.find("PanelMall"));
    game.pressBack();
    answer<MsgSelectBet>(1, boardFor(500));
    stopLight();
}

TEST(MetaGame, ACaseThatIsFullOnEntryIsPlayedOrPutOff) {
    SlotRun game;
    {
        // The lock covers only the change to the hooks and is released before enterTheme(), during
        // which the server calls them.
        const auto guard = game.server().lock();
        game.server().hooks.entered.add([](Player& player, int32_t) { player.send(caseWith({500, 500, 500})); });
    }
    game.enterTheme(1);
    ASSERT_TRUE(game.waitFor([&] { return !game.server().received<MsgSelectBet>().empty(); }, 10));
    ASSERT_TRUE(game.waitForIdle(10));  // the server knows of no tokens, and has refused
    game.pressBack();
    EXPECT_TRUE(game.waitForScene(SceneMgr::SCENE_LOBBY, 5));
}

TEST(MetaGame, TokensDoNotFollowThePlayerIntoASpecialTheme) {
    SlotRun game;
    {
        const auto guard = game.server().lock();
        game.server().hooks.loggingIn.add([](Account& account) { account.level = 99; });
    }
    ASSERT_TRUE(game.enterTheme(1));
    // Two tokens do not make a playable case, so no board gets in the way of leaving theme 1.
    deliver(caseWith({500, 500}));
    ASSERT_TRUE(game.waitFor([] { return ThemeResMgr::checkThemeResUpToDate(GameDefine::THEME_AGE_OF_STEAM); }, 60));
    // The target must be set before the leave request, which names only the theme being left.
    HandlerNewTournaments::getInstance()->setNextEnterThemeId(GameDefine::THEME_AGE_OF_STEAM);
    ASSERT_TRUE(HandlerTheme::getInstance()->requestLeaveTheme(1, HandlerTheme::LEAVE_TO_TOURNAMENT));
    ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_AGE_OF_STEAM, 20) && game.waitForIdle(5));
    EXPECT_FALSE(game.find("m_PanelMetGame"));

    deliver(caseWith({500}));  // what he has left there before, and no token that he has just won
    EXPECT_FALSE(game.waitForWindow("PanelMetagameOperationIngame", 2));

    // A full case would keep a level-up from leading out of the Viking theme.
    ASSERT_TRUE(game.waitFor([] { return ThemeResMgr::checkThemeResUpToDate(GameDefine::THEME_VIKING); }, 60));
    deliver(caseWith({500, 1000, 500}));
    HandlerNewTournaments::getInstance()->setNextEnterThemeId(GameDefine::THEME_VIKING);
    ASSERT_TRUE(HandlerTheme::getInstance()->requestLeaveTheme(GameDefine::THEME_AGE_OF_STEAM,
                                                               HandlerTheme::LEAVE_TO_TOURNAMENT));
    ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_VIKING, 20));
    EXPECT_FALSE(HandlerMetaGame::getInstance()->isAllowPlayMetagame());
}

TEST_F(MetaGameTest, TheBoardIsPlayedInTheThemeOfItsTokens) {
    // Theme 2 must be on the device first; otherwise a missing download alone could keep the
    // switch from happening.
    ASSERT_TRUE(game.waitFor([] { return ThemeResMgr::checkThemeResUpToDate(2); }, 60));
    openBoard();
    game.pass(0.5F);  // the curtain is closing
    TournamentThemeIcon icon;
    icon.setIconData(2);
    icon.switchToTheme();
    ASSERT_TRUE(game.waitForWindow("PanelMetaGame", 3));
    EXPECT_EQ(SceneMgr::getInstance()->getCurrSceneId(), SceneMgr::SCENE_GAME);
    // The switch asked for behind the curtain has no effect, and theme 1 stays current under the
    // board.
    EXPECT_EQ(HandlerTheme::getInstance()->getCurrThemeId(), 1);
}

TEST_F(MetaGameTest, ARestartLeavesNothingBehind) {
    for (const float seconds : {0.3F, 12.0F}) {  // behind the curtain, and under the running light
        openBoard();
        game.pass(seconds);
        game.restartAndReachLobby();
        ASSERT_TRUE(game.enterTheme(1));
    }
    deliver(caseWith({500, 1000, 500}));
    ASSERT_TRUE(game.waitForWindow("m_PicPickAtoken", 20));
    game.restartAndReachLobby();
    ASSERT_TRUE(game.enterTheme(1));
    // A spin that starts shows that the unfinished choice did not outlive the restart and block
    // the room.
    EXPECT_TRUE(game.pressSpin());
}

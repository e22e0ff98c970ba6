/*
 * Plays the bonus games of the Viking theme through the real windows, against a test server whose
 * account and answers the tests prepare. A run puts a bonus into the account while the player is
 * outside, enters the theme, taps through the game and ends with the award or an error box. After
 * that the room has to be playable again. Refusals, absurd answers and restarts in the middle of a
 * game are part of it, and the last test compares the memory in use after two equal visits.
 */
#include "app/ReelHarbor.h"
#include "modules/in_game/vikingTheme/fortKnox/ScoreLevelMark.h"
#include "modules/mall/PanelMall.h"
#include "tests/modules/in_game/vikingTheme/VikingRun.h"
#include "tests/support/Deliver.h"
#include "tests/support/GameMemory.h"
#include "tests/support/RefuseWith.h"
#include "ui/controls/Label.h"
#include "ui/UiSystem.h"

using testing::HasSubstr;

namespace {

constexpr const char* AWARD = "PanelVikingMiniGameAward/m_BtnOk";
constexpr const char* BOX_OK = "MsgBoxCommon/m_BtnOk";

// The back of a card is pressed by its path below the holder, since the same child names occur in
// each holder.
std::string card(int index) { return "m_PicIconHolder" + std::to_string(index) + "/m_BtnBack"; }
std::string token(int index) { return "m_TokenHolder" + std::to_string(index) + "/m_Front"; }

struct BonusRun : VikingRun {
    // It waits on the server when the player comes in.
    void enterWith(VikingGame::Bonus bonus) {
        // The account is changed only while the player is outside, so that the server finds the
        // bonus there when he enters. Tokens and chests are set anew too, or an earlier round in
        // the same test would show through.
        if (handler().isInVikingTheme()) {
            ASSERT_TRUE(leave());
        }
        withAccount([&](Account& account) {
            auto& game = account.part<VikingGame>();
            game.bonus = bonus;
            game.tokens = {2, 2, 2};
            game.chests = {};
        });
        ASSERT_TRUE(enter());
    }
    void choose(const std::string& game) {
        ASSERT_TRUE(waitUntilPressable(game));
        pass(0.3f);
        tap(game);
    }
    void expectBox(const std::string& text, const std::string& button = BOX_OK) {
        ASSERT_TRUE(waitForWindow(button, 20));
        pass(0.5f);
        EXPECT_THAT(getBoxText(), HasSubstr(text));
        tap(button);
        pass(0.5f);
    }
    std::string getBoxText() {
        std::string text;
        // A std::function, because the lambda calls itself for the children. The texts are joined
        // without a separator, so a search should stay within one label.
        const std::function<void(IWindow*)> collect = [&](IWindow* window) {
            if (auto* label = dynamic_cast<Label*>(window)) text += label->getText();
            for (uint32_t i = 0; i < window->getNumChildren(); ++i) collect(window->getChild(i));
        };
        collect(find("MsgBoxCommon"));
        return text;
    }
    // He is in the shop when the game ends, and the award waits until he is back.
    void shopAndCollect(int level) {
        tap("m_BtnRecharge");
        // Long enough for the game to end behind the shop, which has to be still open afterwards.
        pass(15);
        EXPECT_TRUE(find("PanelMall"));
        pressBack();
        collect(level);
    }
    void collect(int level) {
        ASSERT_TRUE(waitUntilPressable(AWARD, 30));
        pass(0.4f);
        // Levels count from 1 and the pictures from 0: level 2 shows m_PicJackpot1 and none of the
        // other three.
        for (int i = 0; i < 4; ++i) EXPECT_EQ(find("m_PicJackpot" + std::to_string(i)) != nullptr, i == level - 1);
        tap(AWARD);
    }
};

}  // namespace

TEST(VikingBonus, KeepsOfferingTheChoiceUntilVuvuVuruIsPaidFor) {
    BonusRun game;
    game.enterWith(VikingGame::BONUS_TO_CHOOSE);
    // Back must not lead out of the theme while the choice is open; the check for MsgLeaveTheme
    // comes after the next tap, when a request would have arrived.
    game.pressBack();
    game.choose("m_BtnFortKnox");
    EXPECT_THAT(game.server().received<MsgLeaveTheme>(), testing::IsEmpty());
    game.expectBox("You need 50 gems", "MsgBoxCommon/m_BtnNo");

    // Result 2 is the refusal that brings up the box about too few gems. Declining there leads
    // back to the choice, and accepting leads to the cash page of the shop.
    game.server().answerOnce<MsgUnlockForkKnox>(refuseWith<MsgUnlockForkKnoxRet>(2));
    game.choose("m_BtnFortKnox");
    game.expectBox("You need 50 gems", "MsgBoxCommon/m_BtnYes");
    game.expectBox("not have enough gems", "MsgBoxCommon/m_BtnNo");

    game.server().answerOnce<MsgUnlockForkKnox>(refuseWith<MsgUnlockForkKnoxRet>(2));
    game.choose("m_BtnFortKnox");
    game.expectBox("You need 50 gems", "MsgBoxCommon/m_BtnYes");
    game.expectBox("not have enough gems", "MsgBoxCommon/m_BtnYes");
    EXPECT_EQ(SceneMgr::getInstance()->getCurrentSubSceneId(), SceneMgr::SCENE_MALL);
    EXPECT_EQ(PanelMall::getInstance()->getCurrentPage(), PanelMall::PAGE_CASH);
    game.savePicture("viking_more_gems");
    game.pressBack();

    // For a reason that the game doesn't know: the choice begins anew.
    game.server().answerOnce<MsgUnlockForkKnox>(refuseWith<MsgUnlockForkKnoxRet>(7));
    game.choose("m_BtnFortKnox");
    game.expectBox("You need 50 gems", "MsgBoxCommon/m_BtnYes");
    EXPECT_FALSE(game.find("m_BtnFortKnox"));

    // This time unlocking succeeds and only entering is refused. So the lock is gone and the gems
    // are paid when the error box appears.
    game.server().answerOnce<MsgEnterForkKnox>(refuseWith<MsgEnterForkKnoxRet>(5));
    ASSERT_TRUE(game.waitForWindow("m_PicLocked", 10));
    game.choose("m_BtnFortKnox");
    game.expectBox("You need 50 gems", "MsgBoxCommon/m_BtnYes");
    EXPECT_FALSE(game.find("m_PicLocked"));
    EXPECT_EQ(HandlerRole::getInstance()->getCash(), 50U);
    game.expectBox("err Id=5");
    game.expectRest();

    game.server().answerOnce<MsgEnterMlp>(refuseWith<MsgEnterMlpRet>());
    game.enterWith(VikingGame::BONUS_TO_CHOOSE);
    // Delivered straight to the client after entering, so it replaces the lock state that the
    // choice was opened with. The other game can still be chosen after the notice.
    deliver<MsgSpeciThemeBounsInfo>([](auto& info) { info.lockState = MsgSpeciThemeBounsInfo::LS_NOT_OPEN; });
    game.choose("m_BtnFortKnox");
    game.savePicture("viking_not_open");
    game.expectBox("not opened yet");
    EXPECT_FALSE(game.find("m_PicLocked"));
    game.choose("m_BtnMlp");
    game.expectBox("when entering Mlp Bonus game");
    game.expectRest();

    MsgEnterForkKnoxRet over;
    // The server says at once that the game is over, so there is nothing to pick and the room has
    // to come back after the box.
    over.ended = 1;
    game.answerOnce<MsgEnterForkKnox>(over);
    game.enterWith(VikingGame::BONUS_TO_CHOOSE);
    game.choose("m_BtnFortKnox");
    game.expectBox("on leaving Vuvu Vuru");
    game.expectPlayable();
}

TEST(VikingBonus, PlaysVuvuVuruUpTheStack) {
    BonusRun game;
    // Scripts the answer to one pair of cards and then picks cards 3 and 8. A next goal of 0
    // stands for the end of the game. Once two cards are chosen, the others must not react.
    const auto pick = [&](int first, int second, int total, int level, int nextGoal) {
        MsgSelForkKnoxRet answer;
        answer.ended = nextGoal == 0;
        answer.firstPickValue = first, answer.secondPickValue = second, answer.totalScore = total;
        answer.reachedLevel = level, answer.nextGoal = nextGoal;
        game.answerOnce<MsgSelForkKnox>(answer);
        ASSERT_TRUE(game.press(card(3), 20));
        game.tap(card(3));  // counts once
        game.tap(card(8));
        EXPECT_FALSE(Finger::canPress(card(0)));
    };
    const auto isLit = [&](int mark) {
        return game.find<ScoreLevelMark>("m_PanelScoreLvlMark" + std::to_string(mark))->isPlayAnimation();
    };
    game.enterWith(VikingGame::CHEST_GAME);
    pick(1500, 750, 2250, 2, 2800);
    ASSERT_TRUE(game.waitForWindow("m_PicIconHolder0/m_LblScore", 10));
    // The ten cards that weren't picked, out of twelve, show what they would have given. Their
    // order on the table doesn't matter, as the multiset sorts them.
    std::multiset<int> missed;
    game.pass(0.6f);
    for (int i = 0; i < 12; ++i) {
        const std::string amount = game.getText("m_PicIconHolder" + std::to_string(i) + "/m_LblScore");
        // std::stoi stops at a comma, so finding 1000 among the amounts also shows that these
        // labels are written without one, unlike the total below.
        if (!amount.empty()) missed.insert(std::stoi(amount));
    }
    EXPECT_THAT(missed, testing::ElementsAre(100, 150, 200, 250, 300, 350, 400, 500, 600, 1000));

    ASSERT_TRUE(game.waitUntilPressable(card(3)));
    EXPECT_EQ(game.getText("m_LblTotalPoint"), "2,250");
    EXPECT_EQ(game.getText("m_LblGoalPoint"), "2,800");
    EXPECT_EQ(game.getText("m_LbPickTime"), "2");
    // A coin is worth 150 points, as 2,100 / 14 shows. 2,250 points are therefore 15 coins,
    // numbered 0 to 14.
    EXPECT_TRUE(game.find("m_PicCoin14") && !game.find("m_PicCoin15"));
    // Only the mark of the level that was reached is lit: level 2 is mark 1.
    EXPECT_TRUE(!isLit(0) && isLit(1) && !isLit(2));
    // At the height of its goal: 2,100 of 7,800 are 14 coins.
    EXPECT_EQ(game.find("m_PanelScoreLvlMark1")->getScreenPositionCenter().y,
              game.find("m_PicCoin13")->getScreenPosition().y);

    // The largest values an answer can hold, and a level that has no picture. The award has to
    // show level 1 all the same.
    pick(INT32_MAX, INT32_MAX, INT32_MAX, 99, 0);
    game.shopAndCollect(1);  // as the server counts
    game.expectPlayable();

    game.server().answerOnce<MsgSelForkKnox>(refuseWith<MsgSelForkKnoxRet>(4));
    game.enterWith(VikingGame::CHEST_GAME);
    ASSERT_TRUE(game.press(card(3)));
    // Nothing of the game before may be left on the stack when a new one begins.
    EXPECT_FALSE(isLit(1) || game.find("m_PicCoin0"));
    game.tap(card(8));
    game.expectBox("ErrorId=4");
    game.collect(1);
    game.expectPlayable();
}

TEST(VikingBonus, EndsTheTokenGameWhateverItsTapsAre) {
    BonusRun game;
    const auto enterWithTaps = [&](const std::vector<int8_t>& picks) {
        MsgEnterMlpRet answer;
        answer.result = 0;
        // Includes a level that needs no tokens and one that needs 200, so the boards can't rely
        // on sensible numbers.
        answer.levels = {{1, 1}, {2, 3}, {3, 3}, {4, 0}, {5, 200}};
        answer.picks = picks;
        game.answerOnce<MsgEnterMlp>(answer);
        game.enterWith(VikingGame::TOKEN_GAME);
        ASSERT_TRUE(game.waitForWindow("PanelMlpBonus", 5));
    };
    enterWithTaps({2, 1, 3});
    // The answer holds three picks, so three taps are taken, whichever tokens they hit; the fourth
    // finds its token locked.
    for (const int index : {7, 0, 4}) game.tap(token(index));
    EXPECT_FALSE(Finger::canPress(token(5)));
    ASSERT_TRUE(game.waitForWindow("m_PanelMask/m_Token", 5));
    EXPECT_TRUE(game.find(token(0)) && !game.find(token(7)) && !game.find(token(4)));
    EXPECT_TRUE(game.find("m_MlpJackpotBoard2/m_BulbHolder1/m_Bulb"));
    EXPECT_FALSE(game.find("m_MlpJackpotBoard2/m_BulbHolder2/m_Bulb"));
    // The end is reported between 1.1 and 1.35 seconds after the token appears over the mask, and
    // only once.
    game.run(1.1f);
    EXPECT_THAT(game.server().received<MsgEndMlp>(), testing::IsEmpty());
    game.run(0.25f);
    EXPECT_THAT(game.server().received<MsgEndMlp>(), testing::SizeIs(1));
    game.shopAndCollect(2);
    game.expectPlayable();

    // More taps than tokens, more of a kind than bulbs, and levels that there aren't.
    enterWithTaps({1, 1, 1, 1, 4, 5, 9, 2, 2, 2, 2, 5, 1, 1});
    // Fourteen picks meet twelve tokens. The award is level 2 as before, although the picks are
    // different.
    for (int index = 0; index < 12; ++index) game.tap(token(index));
    game.collect(2);
    game.expectPlayable();

    game.server().answerOnce<MsgEndMlp>(refuseWith<MsgEndMlpRet>(3));
    // Without picks there is nothing to tap, so the game has to end by itself and run into the
    // refusal.
    enterWithTaps({});
    game.expectBox("errorId 3");
    game.expectPlayable();
}

TEST(VikingBonus, GoesOnAfterARestartAtAnyMoment) {
    BonusRun game;
    const auto restart = [&] {
        ReelHarbor::restartGame(0, false);
        ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_LOADING, 5));
        ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_LOBBY, 60));
        // Leftovers of the interrupted game would show here: flying particles, an open box, or
        // coins on display that differ from the server's.
        EXPECT_EQ(UiSystem::getInstance()->getParticleLayer()->getNumChildren(), 0U);
        EXPECT_FALSE(Finger::isBoxOpen());
        EXPECT_EQ(HandlerRole::getInstance()->getCoinsForDisplay(), game.getServersCoins());
        ASSERT_TRUE(game.enter());
    };
    // With the chest game unlocked, the choice leads straight to the cards and no box asks for
    // gems.
    game.withAccount([](Account& account) { account.part<VikingGame>().isChestGameUnlocked = true; });
    game.enterWith(VikingGame::BONUS_TO_CHOOSE);
    game.pass(0.2f);  // the chest is in the air
    restart();
    game.choose("m_BtnFortKnox");
    ASSERT_TRUE(game.press(card(0)));
    game.server().holdAnswers(true);
    game.tap(card(1));
    game.pass(1);
    game.server().holdAnswers(false);
    ASSERT_TRUE(game.waitForWindow("m_PanelMask/m_LblScore", 5));
    // The new total must come from the server after the restart. The goal is 6,800 points above
    // it, so that the next pair ends the game.
    game.withAccount([](Account& account) { account.part<VikingGame>().chests = {.total = 2200, .nextGoal = 9000}; });
    restart();
    ASSERT_TRUE(game.press(card(0)));
    EXPECT_EQ(game.getText("m_LblTotalPoint"), "2,200");
    game.tap(card(1));
    ASSERT_TRUE(game.waitForWindow(AWARD, 20));
    // The award is on the screen but not collected; after the restart the bonus must not be
    // offered again.
    restart();
    game.expectPlayable();

    game.enterWith(VikingGame::TOKEN_GAME);
    for (int round = 0; round < 2; ++round) {
        for (const int index : {0, 1, 2}) ASSERT_TRUE(game.press(token(index)));
        ASSERT_TRUE(game.waitForWindow("m_PanelMask/m_Token", 5));
        // The first round is broken off after its last tap, and the same three tokens have to be
        // there for the second.
        if (round == 0) restart();
    }
    game.collect(2);
    game.expectPlayable();
}

TEST(VikingBonus, LeavesNoMoreMemoryInUseAfterAnotherVisit) {
    BonusRun game;
    const auto visit = [&] {
        game.enterWith(VikingGame::BONUS_TO_CHOOSE);
        game.server().answerOnce<MsgEnterMlp>(refuseWith<MsgEnterMlpRet>());
        game.choose("m_BtnMlp");
        game.draw();
        game.expectBox("Mlp");
        game.enterWith(VikingGame::TOKEN_GAME);
        for (const int index : {0, 1, 2}) EXPECT_TRUE(game.press(token(index)));
        game.draw();
        game.collect(2);
        game.expectPlayable();
        game.enterWith(VikingGame::CHEST_GAME);
        EXPECT_TRUE(game.waitUntilPressable(card(0)));  // the server has let him in
        // Set behind the client's back once the cards are open: the server now refuses the picks,
        // which takes the visit through the error box to the award.
        game.withAccount([](Account& account) { account.part<VikingGame>().chests.hasEnded = true; });
        for (const int index : {0, 1}) EXPECT_TRUE(game.press(card(index)));
        game.draw();
        game.expectBox("ErrorId");
        game.collect(1);
        game.expectPlayable();
        EXPECT_TRUE(game.spin(VikingRun::BIG_ICONS));
        game.pass(12);
        game.draw();
        EXPECT_TRUE(game.leave());
        game.pass(2);
        return countMemoryAtRest(game);
    };
    // The first visit also loads what stays in memory for good, so it is the measure for the
    // second and isn't checked itself.
    const size_t first = visit();
    EXPECT_LT(visit(), first + MEMORY_SWING);
}

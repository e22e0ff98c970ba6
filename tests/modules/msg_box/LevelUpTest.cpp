/*
 * Checks the level-up box: the marks on its ruler, the moment it appears, and where its button
 * leads. The first test fills the box by hand. The others play in a room against a test server,
 * where a spin or a delivered reward message queues the box until the room is free to show it. The
 * button to a new theme depends on where the player rose and where he is now, and using it must
 * not take him out of a bonus or scatter game.
 */
#include <gmock/gmock.h>

#include "messages/ScatterGameMessages.h"
#include "modules/in_game/HandlerTheme.h"
#include "modules/lobby/themes/HandlerLobby.h"
#include "modules/mini_game/HandlerMiniGame.h"
#include "modules/msg_box/level_up/MsgBoxLevelUp.h"
#include "modules/msg_box/NotificationMgr.h"
#include "modules/role/HandlerRole.h"
#include "modules/scene/SceneMgr.h"
#include "player/Tour.h"
#include "tests/support/Deliver.h"
#include "tests/support/SlotRun.h"

namespace {

void setLevels(int level, int nextThemeLevel) {
    deliver<MsgInitPlayerInfo>([&](auto& role) { role.level = level; });
    deliver<MsgThemeList>([&](auto& list) {
        // Theme 1 is open and theme 2 is not, so the level limit of theme 2 is the goal the ruler
        // leads to.
        list.themes = {{.themeId = 1, .stateBits = HandlerLobby::UNLOCKED, .resId = 1},
                       {.themeId = 2, .resId = 2, .levelLimit = nextThemeLevel}};
    });
}

TEST(LevelUp, MarksTheLevelsOnTheWayToTheNextTheme) {
    // A mark stands at its share of the way: from 10 to 14, level 11 is at 1/4. Both ends go
    // unmarked, so a goal one level ahead has no marks, nor has one already passed. The long way
    // from 100 to 140 is marked every 5 levels, with 105 at 5/40 = 0.125.
    const struct {
        int level, nextThemeLevel;
        std::map<std::string, float> nodes;  // as parts of the ruler
    } cases[] = {
        {10, 14, {{"Lv 11", 0.25F}, {"Lv 12", 0.5F}, {"Lv 13", 0.75F}}},
        {10, 11, {}},
        {10, 3, {}},
        {100,
         140,
         {{"Lv 105", 0.125F},
          {"Lv 110", 0.25F},
          {"Lv 115", 0.375F},
          {"Lv 120", 0.5F},
          {"Lv 125", 0.625F},
          {"Lv 130", 0.75F},
          {"Lv 135", 0.875F}}},
    };
    GameRun game;
    auto* box = MsgBoxLevelUp::getInstance();
    for (const auto& c : cases) {
        setLevels(c.level, c.nextThemeLevel);
        box->setupUi(0, 500, -1, {});
        box->show();
        const IWindow* ruler = game.find("m_PanelRule");
        ASSERT_TRUE(ruler);
        std::map<std::string, float> nodes;
        for (uint32_t i = 0; i < ruler->getNumChildren(); ++i) {
            if (const auto* label = dynamic_cast<Label*>(ruler->getChild(i))) {
                // Measures the middle of the label, since its left edge would depend on how wide
                // the text is.
                nodes[label->getText()] =
                    (label->getPosition().x + label->getSize().width / 2) / ruler->getSize().width;
            }
        }
        EXPECT_EQ(nodes, c.nodes);
        EXPECT_EQ(game.getText("m_LbUnlockLv"), "LEVEL " + std::to_string(c.nextThemeLevel));
    }
    EXPECT_EQ(game.getText("m_PicAward2/m_LbValue"), "5");
    // Awards with nothing to give have no card at all, rather than a card with a zero.
    for (const char* card : {"m_PicAward0", "m_PicAward1", "m_PicAward3"}) EXPECT_FALSE(game.find(card)) << card;
    game.savePicture("box_level_up_long_way");
}

class LevelUpInARoom : public testing::Test {
  protected:
    void standJustBelow(int level) {
        // The account belongs to the server, which may be answering at the same time, so it is
        // changed under the server's lock.
        const auto lock = game.server().lock();
        account().level = level - 1;
        // One point short of the level, so the experience of a single spin is enough to rise. For
        // level 3 the account stands at level 2 with one point less than level 3 needs.
        account().exp = getExpOfLevel(level) - 1;
    }
    Account& account() { return game.server().accountOf(HandlerRole::getInstance()->getOrvId()); }
    void spin(const NextSpin& result) {
        // The result is laid down before the tap, because the server uses it for the request the
        // tap sends.
        game.server().nextSpin(result);
        game.tap("m_BtnSpinStart");
    }

    SlotRun game{{.server = {.extras = EXTRA_LEVEL_REWARDS}}};
};

TEST_F(LevelUpInARoom, ComesAfterTheSpinAndAfterTheFeatureItOpens) {
    ASSERT_TRUE(game.enterTheme(1));
    standJustBelow(3);
    spin({.winTimesBet = 30});
    ASSERT_TRUE(game.waitFor([] { return NotificationMgr::getInstance()->hasInGamePendingNotification(); }, 5));
    // The notification is already pending here, but the win is still being played, so no box may
    // open yet.
    game.run(0.5F);
    EXPECT_FALSE(Finger::isBoxOpen());
    ASSERT_TRUE(game.waitForWindow("MsgBoxNewFeatureUnlock/m_PicJackpot", 20));
    EXPECT_FALSE(game.find("MsgBoxLevelUp"));
    // The level-up box waits behind the one for the new feature and comes within a second of its
    // closing.
    game.pressBack();
    ASSERT_TRUE(game.waitForWindow("MsgBoxLevelUp", 1));
    EXPECT_EQ(game.getText("m_LbCurLv"), "3");
    EXPECT_EQ(game.getText("m_PicAward0/m_LbValue"), "750");
    EXPECT_TRUE(game.find("m_PicAward1")) << "the higher bet";
    game.tap("m_BtnContinue");
    ASSERT_TRUE(game.waitForIdle(5));
    EXPECT_FALSE(Finger::isBoxOpen());
    // Once all boxes are gone, the coins on display have caught up with the server's, win and
    // reward included.
    EXPECT_EQ(HandlerRole::getInstance()->getCoinsForDisplay(), account().coins);

    // A reward that names theme 99 queues no notification, where theme 2 in the same field does so
    // in the tests below.
    deliver<MsgLevelupRewardInfo>([](auto& reward) { reward.unlockThemeId = 99; });
    EXPECT_FALSE(NotificationMgr::getInstance()->hasInGamePendingNotification());
}

TEST_F(LevelUpInARoom, LeadsIntoItsThemeFromWhereverItIsShown) {
    ASSERT_TRUE(game.enterTheme(1));
    standJustBelow(game.server().findRoom(3)->levelLimit);
    // Holds the answer back until the player has asked to leave, so the news of the level reaches
    // him on the way out of the room.
    game.server().holdAnswers(true);
    spin({});
    game.run(0.5F);
    game.pressBack();
    game.run(0.5F);
    game.server().holdAnswers(false);
    ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_LOBBY, 10));
    game.run(1);
    EXPECT_FALSE(Finger::isBoxOpen());
    // Read before theme 43 is unlocked. The box must lead to the theme that came with the level
    // and not to the latest one opened.
    const int newTheme = HandlerLobby::getInstance()->getLastUnlockThemeId();
    deliver<MsgUnlockTheme>([](auto& bought) { bought.themeId = 43; });

    // Any room will do to show the waiting box, not just the one where the level was reached.
    game.enterTheme(2);
    while (game.waitForWindow("MsgBoxNewFeatureUnlock", 0.5F)) game.pressBack();
    ASSERT_TRUE(game.waitForWindow("m_BtnEnterNewGame", 5));
    game.tap("m_BtnEnterNewGame");
    // The theme id alone is not enough; the spin button must be usable, which shows that the new
    // room has really opened.
    ASSERT_TRUE(game.waitFor(
        [=] { return HandlerTheme::getInstance()->getCurrThemeId() == newTheme && Finger::canPress("m_BtnSpinStart"); },
        60));
    EXPECT_EQ(account().themeId, newTheme);
}

TEST_F(LevelUpInARoom, LeadsIntoItsThemeThoughTheServerOpensThatLater) {
    ASSERT_TRUE(game.waitFor([] { return Tour::isThemeReady(2); }, 60));
    ASSERT_TRUE(game.enterTheme(1));
    // The reward comes first and the unlock after it, so at this moment theme 2 is still closed.
    // The box must offer the button all the same.
    deliver<MsgLevelupRewardInfo>([](auto& reward) { reward.unlockThemeId = 2; });
    deliver<MsgUnlockTheme>([](auto& unlock) { unlock.themeId = 2; });
    ASSERT_TRUE(game.waitForWindow("m_BtnEnterNewGame", 5));
    game.savePicture("box_level_up_theme_told_later");
    game.tap("m_BtnEnterNewGame");
    EXPECT_TRUE(game.waitFor([] { return HandlerTheme::getInstance()->getCurrThemeId() == 2; }, 30));
}

TEST_F(LevelUpInARoom, LeadsNobodyIntoTheThemeThatHeHasFoundHimself) {
    ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_LOBBY, 20));
    deliver<MsgUnlockTheme>([](auto& unlock) { unlock.themeId = 2; });
    // The reward counts as earned in the theme that is current when it arrives. Setting 1 for that
    // moment and 0 afterwards imitates a rise in theme 1 followed by a return to the lobby.
    HandlerTheme::getInstance()->setCurrThemeId(1);  // where he rose
    deliver<MsgLevelupRewardInfo>([](auto& reward) { reward.unlockThemeId = 2; });
    HandlerTheme::getInstance()->setCurrThemeId(0);
    game.enterTheme(2);
    // He is already in the theme the box would lead to, so it only offers the way back to the
    // game.
    ASSERT_TRUE(game.waitForWindow("m_BtnBackToGame", 5));
    EXPECT_FALSE(game.find("m_BtnEnterNewGame"));
}

TEST_F(LevelUpInARoom, OffersNoDeadButtonToWhoRoseInTheLobby) {
    ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_LOBBY, 20));
    // Arrives with no current theme. The box is shown later in room 1, without the button to the
    // new theme.
    deliver<MsgLevelupRewardInfo>([](auto& reward) { reward.unlockThemeId = 2; });
    ASSERT_TRUE(game.requestTheme(1));
    ASSERT_TRUE(game.waitForWindow("m_BtnBackToGame", 30));
    EXPECT_FALSE(game.find("m_BtnEnterNewGame"));
}

TEST_F(LevelUpInARoom, LeadsNobodyAwayFromHisBonusGame) {
    ASSERT_TRUE(game.enterTheme(1));
    deliver<MsgLevelupRewardInfo>([](auto& reward) { reward.unlockThemeId = 2; });
    ASSERT_TRUE(game.waitForWindow("m_BtnEnterNewGame", 5));
    // With answers held, the request for the bonus game is still open when the button is tapped.
    // The tap closes the box but must not leave the room.
    game.server().holdAnswers(true);
    ASSERT_TRUE(HandlerMiniGame::getInstance()->requestEnterMiniGame());
    game.tap("m_BtnEnterNewGame");
    game.run(0.5F);
    EXPECT_FALSE(Finger::isBoxOpen());
    EXPECT_TRUE(game.server().received<MsgLeaveTheme>().empty());
    EXPECT_EQ(SceneMgr::getInstance()->getCurrSceneId(), SceneMgr::SCENE_GAME);
}

TEST_F(LevelUpInARoom, LeadsNobodyAwayFromHisScatterGame) {
    ASSERT_TRUE(game.enterTheme(1));
    deliver<MsgLevelupRewardInfo>([](auto& reward) { reward.unlockThemeId = 2; });
    ASSERT_TRUE(game.waitForWindow("m_BtnEnterNewGame", 5));
    // The scatter game arrives after the box has opened with its button, so the check has to be
    // made at the tap and not only when the box is filled.
    deliver<MsgScatterGameInfo>([](auto& info) {
        info.themeId = 1;
        info.available = 1;
        info.spinCount = 2;
        info.bet = 100;
    });
    game.tap("m_BtnEnterNewGame");
    game.run(0.5F);
    EXPECT_TRUE(game.server().received<MsgLeaveTheme>().empty());
    EXPECT_EQ(SceneMgr::getInstance()->getCurrSceneId(), SceneMgr::SCENE_GAME);
}

TEST_F(LevelUpInARoom, IsNotHeldUpByAScatterGameLeftInAnotherTheme) {
    ASSERT_TRUE(game.enterTheme(1));
    // Names theme 3 while the player is in theme 1. Only a scatter game of the current theme may
    // keep him there.
    deliver<MsgScatterGameInfo>([](auto& info) { info.themeId = 3; });
    deliver<MsgLevelupRewardInfo>([](auto& reward) { reward.unlockThemeId = 2; });
    ASSERT_TRUE(game.waitForWindow("m_BtnEnterNewGame", 5));
    game.tap("m_BtnEnterNewGame");
    EXPECT_TRUE(game.waitFor([&] { return !game.server().received<MsgLeaveTheme>().empty(); }, 5));
}

}  // namespace

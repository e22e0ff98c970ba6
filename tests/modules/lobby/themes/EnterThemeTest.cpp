/*
 * Drives the lobby through the ways into a theme: refused, loading, bought with gems, or kept for
 * those who log in with Facebook. A test first feeds the game messages about themes, prices or
 * recommendations, then calls enterLobby, taps cards and boxes, and lets game time pass. The
 * outcome is read from the text of the common message box, from LoadingMgr and from SceneMgr. The
 * later tests reuse the fixture for the queue of pop-ups and for the question before the game
 * ends.
 */
#include "loader/PatchFileMgr.h"
#include "messages/HostLoginMessages.h"
#include "modules/lobby/PanelLobby.h"
#include "modules/mall/PanelMall.h"
#include "modules/mise/HandlerMise.h"
#include "modules/msg_box/MsgBoxCommon.h"
#include "modules/msg_box/NotificationMgr.h"
#include "modules/msg_box/promotions/MsgBoxAds.h"
#include "platform/ISystemUtil.h"
#include "tests/modules/lobby/LobbyFixture.h"
#include "ui/UiSystem.h"
#include "utils/PlatformUtil.h"

namespace {

struct EnterTheme : LobbyFixture {
    bool waitForLobby() {
        return game.waitFor([] { return SceneMgr::getInstance()->getCurrSceneId() == SceneMgr::SCENE_LOBBY; }, 5);
    }
    // The tests take an empty text to mean that no such box is open, so comparing with "" checks
    // that nothing popped up.
    std::string message() const { return game.getText("MsgBoxCommon/m_LblMessage"); }
    void tellGemPrice(int themeId, int gems) {
        MsgUnlockCashInfo prices;
        prices.themes = {{themeId, gems}};
        tell(prices);
    }
};

TEST_F(EnterTheme, ExplainsWhatCannotBeEntered) {
    tellThemes({theme(1), theme(2, false, 12)});
    enterLobby();
    const struct {
        int themeId;
        const char* message;
    } cases[] = {{2, "This theme hasn't been unlocked."}, {99, "Invalid theme id."}, {0, ""}};
    // Theme 2 is known but locked, 99 isn't in the list, and 0 is dropped without a word. Only the
    // first two open a box, so only they need the tap on OK. A second later nothing may be
    // loading.
    for (auto& c : cases) {
        PanelLobby::getInstance()->requestEnterTheme(c.themeId);
        game.run(0.1f);
        EXPECT_EQ(message(), c.message);
        if (*c.message) game.tap("MsgBoxCommon/m_BtnOk");
        game.run(1);
        EXPECT_FALSE(LoadingMgr::getInstance()->isLoading());
    }
}

// Nobody answers here. Kinds of games that this version doesn't know are as bad.
TEST_F(EnterTheme, EndsInTheLobbyWhenNobodyLetsThePlayerIn) {
    MsgThemeAppendInfo appends;
    appends.appends[2] = {2, 0, 0, 2};
    appends.appends[43] = {43, 0, 0, 7};
    tell(appends);
    tellThemes({theme(1), theme(2), theme(43), theme(45)});
    enterLobby();
    for (const char* card : {"theme1", "theme2", "theme43", "theme45"}) {
        game.tap(card);
        // Loading has to be seen first. The lobby is also the scene before the tap, so
        // waitForLobby alone could succeed at once without the card having done anything.
        EXPECT_TRUE(game.waitFor([] { return LoadingMgr::getInstance()->isLoading(); }, 1)) << card;
        EXPECT_TRUE(waitForLobby()) << card;
    }
}

TEST_F(EnterTheme, OfAnOldSessionLetsTheNextOneEnter) {
    tellThemes({theme(1)});
    enterLobby();
    auto* lobby = PanelLobby::getInstance();
    // No game time passes between the three calls, so the refusal of 99 is still pending when the
    // reset comes. Theme 1 must then load, and the box for 99 must not turn up.
    lobby->requestEnterTheme(99);
    HandlerMise::getInstance()->reset();
    lobby->requestEnterTheme(1);
    EXPECT_TRUE(game.waitFor([] { return LoadingMgr::getInstance()->isLoading(); }, 1));
    EXPECT_EQ(message(), "");
}

TEST_F(EnterTheme, IsOfferedForGems) {
    MsgRecommendThemeInfo recommended;
    recommended.themeIds = {2};
    tell(recommended);
    tellGemPrice(2, 50);
    tellThemes({theme(1), theme(2, false, 12)});
    enterLobby();
    // A recommended theme has a second card, named after its id times 1000: theme 2 also hangs
    // there as theme2000. Both must show the price.
    for (const std::string card : {"theme2", "theme2000"}) {
        EXPECT_EQ(game.getText(card + "/m_LblCashUnlock"), "x50") << card;
    }

    game.tap("theme2");
    game.run(0.1f);
    EXPECT_EQ(message(), "This theme needs level 12, or you can unlock it with 50 gems!");
    game.tap("MsgBoxCommon/m_BtnNo");
    game.run(0.1f);

    game.tap("theme2");
    game.run(0.1f);
    game.tap("MsgBoxCommon/m_BtnYes");
    game.run(0.1f);
    EXPECT_EQ(message(), "") << "until the server answers";
    // The unlocking and the result of the purchase are two messages. The box appears after the
    // second, and by then the card has lost its lock. OK leads straight into the theme.
    MsgUnlockTheme unlock;
    unlock.themeId = 2;
    tell(unlock);
    tell(MsgCashUnlockThemeRet());
    game.step();
    EXPECT_EQ(message(), "Congruatulations! You have successfully unlocked Golden Anchor. Have fun!");
    EXPECT_FALSE(isShown("theme2", "m_PanelLock"));
    game.tap("MsgBoxCommon/m_BtnOk");
    EXPECT_TRUE(game.waitFor([] { return LoadingMgr::getInstance()->isLoading(); }, 1));
}

TEST_F(EnterTheme, TellsWhoHasTooFewGems) {
    tellGemPrice(2, 50);
    tellThemes({theme(1), theme(2, false, 12)});
    enterLobby();
    game.tap("theme2");
    game.run(0.1f);
    game.tap("MsgBoxCommon/m_BtnYes");
    MsgCashUnlockThemeRet refusal;
    // Any box of an earlier step has been answered by now, so the text below comes from this
    // refusal. Its Yes leads to the page of the mall that sells gems.
    refusal.result = 2;
    tell(refusal);
    game.step();
    EXPECT_EQ(message(), "Sorry, you don't have enough gems. Do you want to purchase now?");
    game.tap("MsgBoxCommon/m_BtnYes");
    game.run(0.1f);
    EXPECT_EQ(SceneMgr::getInstance()->getCurrentSubSceneId(), SceneMgr::SCENE_MALL);
    EXPECT_EQ(PanelMall::getInstance()->getCurrentPage(), PanelMall::PAGE_CASH);
    game.pressBack();
    game.run(1);
    game.tap("theme2");  // may be asked again
    game.run(0.1f);
    EXPECT_EQ(message(), "This theme needs level 12, or you can unlock it with 50 gems!");
}

TEST_F(EnterTheme, TellsThatAThemeIsForFriends) {
    tellThemes({theme(1), theme(2, false, 12, HandlerLobby::LOCKED_BY_FACEBOOK)});
    enterLobby();
    EXPECT_TRUE(isShown("theme2", "m_PanelCaseFbLogin"));
    game.tap("theme2");
    game.run(0.1f);
    game.tap("MsgBoxUnlockMiniGame/m_BtnLoginWithFacebook");
    const auto login = game.host.take<MsgPlatformLoginRequest>();
    // The next line dereferences the request, so the test has to stop here if none was sent.
    ASSERT_TRUE(login);
    EXPECT_EQ(login->platform, LOGIN_PLATFORM_FACEBOOK);
}

// --- The scene around it

using Lobby = EnterTheme;

// The alias gives these tests a suite name of their own while they keep the fixture class. Boxes
// queued before the lobby is entered wait for it, then come in the order they were added, the
// second only after the first was closed.
TEST_F(Lobby, ShowsOnePopUpAfterAnother) {
    const auto queue = [](const std::string& text) {
        NotificationMgr::getInstance()->addCommonMsgBox("box", text, "", MsgBoxCommon::FLAG_OK, "", "OK", "", "", false,
                                                        EventCallback());
    };
    queue("first");
    queue("second");
    game.run(0.5f);
    EXPECT_EQ(message(), "") << "not in the lobby yet";
    enterLobby();
    for (const char* text : {"first", "second"}) {
        game.run(0.1f);
        EXPECT_EQ(message(), text);
        game.tap("MsgBoxCommon/m_BtnOk");
    }
    game.run(0.1f);
    EXPECT_EQ(message(), "");
}

TEST_F(Lobby, SaysWhereAPopUpCannotLeadBeforeTheNextOneComes) {
    tellThemes({theme(1), theme(2, false, 12)});
    MsgBoxAds::getInstance()->setupUi("", "", 6, "", "", "2");
    NotificationMgr::getInstance()->addAdsMsg();
    NotificationMgr::getInstance()->addQvaPromotion();
    enterLobby();
    game.run(0.1f);
    game.tap("MsgBoxAds/m_BtnClaim");
    game.run(0.1f);
    EXPECT_EQ(message(), "This theme hasn't been unlocked.");
    // One child means that the promotion queued behind the advertisement is still waiting. It may
    // open only once the message about theme 2, where the advertisement led, has been closed.
    EXPECT_EQ(UiSystem::getInstance()->getModalLayer()->getNumChildren(), 1U);
    game.tap("MsgBoxCommon/m_BtnOk");
    game.run(0.1f);
    EXPECT_TRUE(Finger::isBoxOpen());
}

TEST_F(Lobby, AsksBeforeItEnds) {
    enterLobby();
    game.pressBack();
    // No time passes between the key and this check: the question is there at once, and No closes
    // it just as promptly.
    EXPECT_EQ(message(), "Do you really want to exit Reelharbor ?");
    game.tap("MsgBoxCommon/m_BtnNo");
    EXPECT_EQ(message(), "");
}

}  // namespace

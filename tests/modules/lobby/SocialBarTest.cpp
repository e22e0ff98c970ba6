/*
 * Drives the society bar of the lobby by touch and checks what opens it, what closes it and where
 * its buttons lead. The fixture builds on a guest who stands in the lobby and adds a tap followed
 * by some game time, so that bars and pages come to rest before they are judged. Cards of a
 * leaderboard are told apart by the data index they carry, which lets a scroll be checked without
 * pictures. The last test needs no running game and covers how a rank is shortened.
 */
#include <set>

#include "app/ReelHarbor.h"
#include "messages/NoticeMessages.h"
#include "modules/lobby/PanelLobby.h"
#include "modules/lobby/social/ButtonFriendInfoCard.h"
#include "modules/lobby/social/PanelMyCurrentRankInfo.h"
#include "modules/lobby/social/PanelSocietyBar.h"
#include "tests/modules/lobby/GuestInLobby.h"
#include "tests/support/Deliver.h"

namespace {

constexpr int FEATURE_PVP = 6;

struct SocialBar : GuestInLobby {
    static bool isOpen() { return PanelSocietyBar::getInstance()->societyState() == PanelSocietyBar::OPEN; }
    void tapAndWait(const std::string& path) {
        game.tap(path);
        game.pass(1);
    }
    // The players on the cards that can be seen whole.
    std::set<int> getShownIndices(const std::string& row) const {
        std::set<int> indices;
        // Six names are tried because the row keeps one card more than the five it shows whole. A
        // card at a negative x is left out, and so is one that isn't found. Two cards with the
        // same index would make the set too small and fail the comparison.
        for (int i = 0; i < 6; ++i) {
            const auto* card = game.find<ButtonFriendInfoCard>(row + "/m_BtnInfoCard" + std::to_string(i));
            if (card && card->getPosition().x >= 0) indices.insert(card->getFriendDataIndex());
        }
        return indices;
    }
};

TEST_F(SocialBar, OpensByASwipeAndClosesByWhateverElseIsTouched) {
    drag("m_Panel_TimeBonus", 0, -60);
    EXPECT_TRUE(isOpen());
    EXPECT_TRUE(game.find("m_Btn_NormalBonus/m_Lbl_Bonus")) << "a swipe presses no button";
    // The bar closes somewhere between 24 and 26 units of travel back.
    drag("m_PanelNoFriend", 0, 24);
    EXPECT_TRUE(isOpen());
    drag("m_PanelNoFriend", 0, 26);
    EXPECT_FALSE(isOpen());

    tapAndWait("m_BtnSlideUp");
    // The back key has to be used up by the bar; passed on to the lobby it could open a box.
    game.pressBack();
    game.pass(1);
    EXPECT_FALSE(isOpen());
    EXPECT_FALSE(Finger::isBoxOpen());

    tapAndWait("m_BtnSlideUp");
    tapAndWait("m_PanelShade");
    EXPECT_FALSE(isOpen());
    EXPECT_FALSE(game.find("m_PanelShade"));
    EXPECT_FALSE(Finger::isBoxOpen()) << "the theme below was not chosen";
}

TEST_F(SocialBar, StaysOpenWhileTheFriendsAreDraggedSideways) {
    GameSettingMgr::getInstance()->setInt(GameSettingMgrEvent::SETTING_LAST_LOGIN_PLATFORM, LOGIN_PLATFORM_FACEBOOK);
    role->initRoleInfo("Ada", "");
    tapAndWait("m_BtnSlideUp");
    // The 40 units along y would close the bar by themselves, as the next drag shows, but here the
    // 300 along x make it a scroll of the row.
    drag("m_PanelFriendBar", 300, 40);  // no finger draws a straight line
    EXPECT_TRUE(isOpen());
    drag("m_PanelFriendBar", 0, 40);
    EXPECT_FALSE(isOpen());
}

TEST_F(SocialBar, AlwaysOffersTheWayBackToTheThemes) {
    auto* lobby = PanelLobby::getInstance();
    const std::string tournaments = "m_SocietyFunctionBar/m_BtnTournaments";
    // The second round shows that going back leaves the button for the tournaments usable again.
    for (int round = 0; round < 2; ++round) {
        game.tap(tournaments);
        game.pass(1);
        EXPECT_EQ(lobby->getCurPageIndex(), 0);
        EXPECT_FALSE(game.find(tournaments));
        tapAndWait("m_SocietyFunctionBar/m_BtnBack");
        EXPECT_EQ(lobby->getCurPageIndex(), 1);
    }
    // The quick entrance turns to page 0 in both rounds, but the view for PvP comes up only when
    // the feature is unlocked.
    for (const bool isOpen : {false, true}) {
        deliver<MsgUnlockInfo>([=](auto& info) { info.unlocks = {{FEATURE_PVP, isOpen}}; });
        lobby->quickPvpEntrance();
        game.pass(1);
        EXPECT_EQ(lobby->getCurPageIndex(), 0);
        EXPECT_EQ(lobby->getViewState() == PanelLobby::VIEW_PVP_ENTRANCE, isOpen);
    }
    while (Finger::isBoxOpen()) game.pressBack();
    tapAndWait("m_SocietyFunctionBar/m_BtnBack");
    EXPECT_EQ(lobby->getViewState(), PanelLobby::VIEW_THEME_MENU);
}

TEST_F(SocialBar, LeadsToPvpFromItsLevelOn) {
    const std::string pvp = "m_PanelTournamentMenu/m_BtnTournaments";
    tapAndWait("m_SocietyFunctionBar/m_BtnTournaments");
    for (const bool isOpen : {false, true}) {
        deliver<MsgUnlockInfo>([=](auto& info) { info.unlocks = {{FEATURE_PVP, isOpen}}; });
        EXPECT_EQ(Finger::canPress(pvp), isOpen);
    }
    // The loop ended with the feature unlocked, so this tap counts.
    game.tap(pvp);
    EXPECT_EQ(PanelLobby::getInstance()->getViewState(), PanelLobby::VIEW_PVP_ENTRANCE);
}

TEST_F(SocialBar, ALeaderboardIsDraggedToBothEndsAndForgottenWithTheAccount) {
    constexpr size_t BELOW_THE_PODIUM = 97;
    const std::string row = "m_PanelCoins/m_PanelFriendBar";
    // A reference, so it follows the list as it fills and as the restart empties it.
    const auto& ranks = HandlerFriends::getInstance()->getCoinsRankData();
    tapAndWait("m_BtnSlideUp");
    game.tap("m_BtnLeaderBoard");
    ASSERT_TRUE(game.waitFor([&] { return ranks.size() == BELOW_THE_PODIUM; }, 120));
    const std::set<int> first{0, 1, 2, 3, 4};
    EXPECT_EQ(getShownIndices(row), first);
    // Far more than the row is long, so it has to stop at its end: 97 entries have the indices 0
    // to 96, and the last five are 92 to 96.
    drag(row, 50'000, 0);
    EXPECT_EQ(getShownIndices(row), (std::set<int>{92, 93, 94, 95, 96}));
    drag(row, -10, 0);
    EXPECT_EQ(getShownIndices(row), (std::set<int>{91, 92, 93, 94, 95}));
    drag(row, -50'000, 0);
    EXPECT_EQ(getShownIndices(row), first);
    EXPECT_EQ(game.find(row)->getNumChildren(), first.size() + 2) << "one card to spare, and the scroll bar";

    ReelHarbor::restartGame(0, false);
    // Without this wait the old lobby could be taken for the new one.
    ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_LOADING, 5));
    reachLobby();
    EXPECT_FALSE(isOpen());
    EXPECT_FALSE(game.find(row));
    EXPECT_TRUE(ranks.empty());
}

TEST(OwnRank, IsShortenedUpwards) {
    // Up to 9'999 the rank stays as it is. From 10'000 on it is counted in thousands, rounded up,
    // so 10'001 gives 11. 990'001 is already shown as 1 of the next unit, the million.
    for (const auto& [rank, shown] :
         {std::pair{9'999, 9'999}, {10'000, 10}, {10'001, 11}, {990'000, 990}, {990'001, 1}}) {
        EXPECT_EQ(PanelMyCurrentRankInfo::shortenRank(rank), shown) << rank;
    }
}

}  // namespace

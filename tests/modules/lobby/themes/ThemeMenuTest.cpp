/*
 * Checks what the lobby's theme menu draws: how cards are spread over pages, which light follows
 * the page, and how locks, download bars and jackpots react to messages. Themes are told to the
 * game as a list, and the test then reads positions, colours and texts from the windows. Animated
 * values are sampled during the change and again after it has ended, so the run times belong to
 * what is tested.
 */
#include "custom_controls/PictureBg.h"
#include "messages/JackpotMessages.h"
#include "messages/NoticeMessages.h"
#include "modules/loading/PreLoadingMgr.h"
#include "modules/lobby/themes/PanelLobbyIcon.h"
#include "tests/modules/lobby/LobbyFixture.h"

namespace {

using ThemeMenu = LobbyFixture;

TEST_F(ThemeMenu, ShowsEightThemesAPageAndWhatIsStillToCome) {
    enterLobby();
    // The card for what is still to come takes a place too, so there are themes / 8 + 1 pages: 7
    // themes fill one page with it, 8 push it onto a second. The last case shrinks the list from
    // 20 to 3 while page 3 is open, which must lead back to page 1.
    const struct { int themes, pages; } cases[] = {{1, 1}, {7, 1}, {8, 2}, {12, 2}, {20, 3}, {3, 1}};
    for (auto& c : cases) {
        std::vector<Theme> themes;
        for (int id = 1; id <= c.themes; ++id) themes.push_back(theme(id));
        tellThemes(themes);
        EXPECT_EQ(menu()->getCurrPageIndex(), 1);
        for (int page = 1; page < c.pages; ++page) turnPage("m_BtnNext");
        EXPECT_FALSE(game.find("m_BtnNext")) << c.themes;
        EXPECT_EQ(menu()->getCurrPageIndex(), c.pages);

        const IWindow* last = game.find("theme0");
        ASSERT_TRUE(last) << "what is still to come";
        const Point place = last->getScreenPosition();
        // Four cards stand in a row and two rows on a page. The extra card comes after the themes,
        // so its index is their number: for 7 it is column 3 of the second row, x = 92 + 846 = 938
        // and y = 344. For 8 it starts page 2 at 92, 86.
        EXPECT_EQ(place.x, 92 + 282 * (c.themes % 4)) << c.themes;
        EXPECT_EQ(place.y, c.themes / 4 % 2 == 0 ? 86 : 344) << c.themes;
    }
}

TEST_F(ThemeMenu, LightsNothingForANewPlayer) {
    tellThemes({theme(1), theme(2)}, 0);
    enterLobby();
    const IWindow* comingSoon = game.find("theme0");
    ASSERT_TRUE(comingSoon);
    // The lit card would be the first child of its parent, as children are drawn in order and it
    // lies lowest. With no last theme (0), the coming-soon card must not have been moved there.
    EXPECT_NE(comingSoon->getParent()->getChild(0), comingSoon) << "the lit card lies below the others";
}

TEST_F(ThemeMenu, FollowsThePageWithItsLight) {
    // Eighty cards make eleven pages, more than there are lights. The ids may repeat, as only the
    // number of cards matters here.
    tellThemes(std::vector<Theme>(80, theme(1)));
    enterLobby();
    const auto* background = game.find<PictureBg>("m_PicBgLeft");
    const PictureBg::Tint first = background->getColor();
    game.tap("m_BtnNext");
    game.run(0.1f);
    const PictureBg::Tint between = background->getColor();
    game.run(1);
    const PictureBg::Tint second = background->getColor();
    EXPECT_FLOAT_EQ(first.b, 0.04f);
    EXPECT_FLOAT_EQ(second.b, -0.6f);
    EXPECT_LT(between.b, first.b);
    EXPECT_GT(between.b, second.b);
    // Six turns lead from page 2 to page 8. Page 9 keeps the light of page 8, and two turns back
    // end on page 7, which has another one.
    for (int page = 2; page < 8; ++page) turnPage("m_BtnNext");
    const PictureBg::Tint eighth = background->getColor();
    turnPage("m_BtnNext");
    EXPECT_EQ(background->getColor(), eighth) << "there are no more lights";
    turnPage("m_BtnPre");
    turnPage("m_BtnPre");
    EXPECT_NE(background->getColor(), eighth);
}

TEST_F(ThemeMenu, SlidesTheLevelInForAMoment) {
    tellThemes({theme(1), theme(2, false, 12)});
    enterLobby();
    const auto* icon = game.find<PanelLobbyIcon>("theme2");
    game.tap("theme2");
    game.run(0.6f);
    EXPECT_TRUE(icon->isShowing());
    EXPECT_EQ(game.getText("theme2/m_LbCaseValue"), "12");
    game.run(2);
    game.tap("theme2");  // doesn't begin again
    // The second tap comes 2.6 seconds after the first, and the level must be gone 1.5 seconds
    // later. A slide begun anew by that tap could still be showing.
    game.run(1.5f);
    EXPECT_FALSE(icon->isShowing());
    EXPECT_FALSE(LoadingMgr::getInstance()->isLoading());
}

TEST_F(ThemeMenu, RefreshesTheCardsOfATheme) {
    MsgRecommendThemeInfo recommended;
    recommended.themeIds = {45};
    tell(recommended);
    tellThemes({theme(44), theme(45, false, 12)});
    enterLobby();
    for (const char* card : {"theme45", "theme45000"}) EXPECT_TRUE(isShown(card, "m_PanelLock")) << card;

    MsgUnlockTheme unlock;
    unlock.themeId = 45;
    tell(unlock);
    for (const char* card : {"theme45", "theme45000"}) EXPECT_FALSE(isShown(card, "m_PanelLock")) << card;
    EXPECT_TRUE(isShown("theme45", "m_PicUnlock"));
    EXPECT_FALSE(isShown("theme45000", "m_PicUnlock")) << "a shortcut is never new";

    MsgThemeEnterInfoUpdate entered;
    entered.themeId = 45;
    tell(entered);
    EXPECT_FALSE(isShown("theme45", "m_PicUnlock"));

    auto* preloader = PreLoadingMgr::getInstance();
    // The events are dispatched by hand, so nothing is really downloaded. The bar belongs to the
    // card with the event's id, and a progress of 1 hides it.
    preloader->dispatchEvent(PreLoadingMgrEvent(PreLoadingMgrEvent::LOADING_PROGRESS, 45, 0.4f));
    EXPECT_TRUE(isShown("theme45", "m_PbrDownloadProgress"));
    EXPECT_FALSE(isShown("theme44", "m_PbrDownloadProgress"));
    preloader->dispatchEvent(PreLoadingMgrEvent(PreLoadingMgrEvent::LOADING_PROGRESS, 45, 1));
    EXPECT_FALSE(isShown("theme45", "m_PbrDownloadProgress"));
}

// Both themes get the same amount, so a difference between their cards can't come from the list.
// The amounts are hundredths of what is shown: 100'000'000 reads $1,000,000.
void tellJackpots(int64_t coins) {
    MsgThemeJackpotList list;
    list.jackpots = {{1, coins}, {2, coins}};
    deliver(list);
}

TEST_F(ThemeMenu, CountsTheJackpotUp) {
    tellThemes({theme(1), theme(2)});
    enterLobby();
    EXPECT_FALSE(isShown("theme1", "m_PanelJackpot")) << "not unlocked yet";
    MsgUnlockInfo unlock;
    unlock.unlocks = {{5, 1}};
    tell(unlock);
    MsgThemeFeatureInfo features;
    features.themes[2] = {2, MsgThemeFeatureInfo::TF_NO_JACKPOT};
    tell(features);
    tellJackpots(100'000'000);
    game.run(2);
    EXPECT_EQ(game.getText("theme1/m_LbJackpot"), "$1,000,000");
    EXPECT_EQ(game.getText("theme2/m_LbJackpot"), "---");
    tellJackpots(100'020'000);
    game.run(0.5f);
    const std::string between = game.getText("theme1/m_LbJackpot");
    // These compare strings, which works because the texts are equally long and differ only in
    // their digits. Half a second after the new amount the counter must be under way, neither at
    // the old value nor at the new.
    EXPECT_GT(between, "$1,000,000");
    EXPECT_LT(between, "$1,000,200");
    game.run(1);
    EXPECT_EQ(game.getText("theme1/m_LbJackpot"), "$1,000,200");
}

}  // namespace

/*
 * Opens one message box after another, compares its texts and presses its buttons to see which
 * code it reports and whether it closes. A table holds for each box how to fill it, what its
 * labels must say and what each press must do, and a single loop works through it, leaving a
 * picture of each box. Two further tests look at effects beyond the box itself: textures that must
 * be released and a setting that is switched.
 */
#include <gmock/gmock.h>

#include "engine/graphics/TextureCache.h"
#include "modules/game_setting/GameSettingMgr.h"
#include "modules/msg_box/level_up/MsgBoxLevelUp.h"
#include "modules/msg_box/level_up/MsgBoxLevelupAndThemeUnlock.h"
#include "modules/msg_box/level_up/MsgBoxNewFeatureUnlock.h"
#include "modules/msg_box/MsgBoxCommon.h"
#include "modules/msg_box/MsgBoxError.h"
#include "modules/msg_box/offers/MsgBoxOutOfGems.h"
#include "modules/msg_box/offers/MsgBoxSpecialBonus.h"
#include "modules/msg_box/promotions/MsgBoxAds.h"
#include "modules/msg_box/promotions/MsgBoxLoveReelsHarbor.h"
#include "modules/msg_box/promotions/MsgBoxOrvPromotion.h"
#include "modules/msg_box/rewards/MsgboxBillboardReward.h"
#include "modules/msg_box/rewards/MsgBoxBonusGameAward.h"
#include "modules/msg_box/rewards/MsgBoxBonusGameAward2.h"
#include "modules/msg_box/rewards/MsgBoxBonusGameStart.h"
#include "modules/msg_box/rewards/MsgBoxEarnCoins.h"
#include "modules/msg_box/rewards/MsgBoxFreeSpinsAward.h"
#include "modules/msg_box/rewards/MsgboxMetagameAward.h"
#include "modules/msg_box/rewards/MsgBoxPushAward.h"
#include "modules/msg_box/rewards/MsgBoxStartMetaGame.h"
#include "server/Folders.h"
#include "tests/support/GameRun.h"

namespace {

// In hundredths of a coin, so boxes show it as 12,345,678,901.23.
constexpr int64_t HUGE_AMOUNT = 1'234'567'890'123;
// The code that remains when a box reports nothing; the buttons in the table all report something
// above it.
constexpr uint32_t NOTHING = 0;
const std::string LONG_TEXT =
    "The harbor master regrets to say that the tide has gone out further than anybody remembers, that all machines "
    "rest until it is back, and that he can't tell when that will be. Your Coins and Gems are safe meanwhile.";

// Receives the report of a single press. Each press gets a new one, so a code left from the press
// before can't pass for an answer.
struct Reported : IEventDispatcher {
    void onBox(MsgBoxEvent& event) { code = event.getButtonType(); }
    uint32_t code = NOTHING;
};

// Wraps the filling of a box into a function that takes no arguments, so that boxes of different
// types fit into one table. Without an argument the box is shown as it is.
template <class Box>
std::function<MsgBoxBase*()> filled(std::function<void(Box&)> fill = [](Box&) {}) {
    // Nothing touches the box until this function is called. That matters because the table is
    // built before the game is started, and the boxes need a running game.
    return [fill] {
        fill(*Box::getInstance());
        return Box::getInstance();
    };
}

// It leaves a picture of each, with the longest that it may have to show.
TEST(PurposeBoxes, ShowTheirTextsAndReportTheirButtons) {
    // What is pressed, with "back" standing for the back key instead of a button, the code that
    // has to be reported, and whether the box remains open afterwards.
    struct Press {
        std::string button;
        uint32_t code;
        bool stays = false;
    };
    // The amounts are chosen for their edges. The bonus award multiplies 8 by 500 coins, given as
    // 50'000 hundredths. The meta award multiplies INT32_MAX by the huge amount, which is more
    // than 64 bits hold, so the total stops at the greatest value, 92,233,720,368,547,758.07. An
    // empty text for a label means that it must show nothing. A press that reports NOTHING may
    // still close the box, as the back key does when gems are short, or be ignored, as at the
    // start of a bonus game.
    const struct {
        std::string name;
        std::function<MsgBoxBase*()> box;
        std::map<std::string, std::string> texts;
        std::vector<Press> presses;
    } cases[] = {
        {"bonus_award",
         filled<MsgBoxBonusGameAward>([](auto& box) { box.setupUi(8, 50'000); }),
         {{"m_LbTotalBonusCoins", "4,000"}, {"m_LbBonusFormula", "8 X 500 = 4,000"}},
         {{"m_BtnOk", 6}, {"back", 6}, {"m_BtnClose", 1}}},
        {"bonus_total",
         filled<MsgBoxBonusGameAward2>([](auto& box) { box.setupUi(HUGE_AMOUNT); }),
         {{"m_LbTotalBonusCoins", "12,345,678,901.23"}},
         {{"m_BtnOk", 6}, {"back", 6}}},
        {"bonus_start",
         filled<MsgBoxBonusGameStart>([](auto& box) { box.setupUi("Welcome to the Treasure Cove!", LONG_TEXT, ""); }),
         {{"m_LblDesc", LONG_TEXT}},
         {{"m_BtnStart", 6}, {"back", NOTHING, true}}},
        {"free_spins",
         filled<MsgBoxFreeSpinsAward>([](auto& box) { box.setupUiFromPointsFormat(120, HUGE_AMOUNT); }),
         {{"m_LbUnits", "Points from"}, {"m_LbFreeTime", "120"}, {"m_LbNoAwardDes", ""}},
         {{"m_BtnBackToGame", 6}, {"back", 1}}},
        {"free_spins_lost",
         filled<MsgBoxFreeSpinsAward>([](auto& box) { box.setupUiFromCoinsFormat(); }),
         {{"m_LblTitle", "Do come back and try again!"}, {"m_LbFreeTime", ""}},
         {}},
        {"meta_award",
         filled<MsgboxMetagameAward>([](auto& box) { box.setupUi(INT32_MAX, HUGE_AMOUNT); }),
         {{"m_LbAwardCoins", "92,233,720,368,547,758.07"}},
         {{"m_BtnOk", 4}, {"back", 1}}},
        {"meta_start", filled<MsgBoxStartMetaGame>(), {}, {{"m_BtnOk", 4}}},
        {"push_award",
         filled<MsgBoxPushAward>([](auto& box) { box.setUi(HUGE_AMOUNT); }),
         {{"m_LbAwardDes", "You got 12,345,678,901.23 Coins!"}},
         {{"m_BtnCollect", 1}}},
        {"earned",
         filled<MsgBoxEarnCoins>([](auto& box) { box.setupUi("You have rated the game", HUGE_AMOUNT); }),
         {{"m_LbCoins", "12,345,678,901.23 coins"}},
         {{"m_BtnOk", 6, true}}},
        {"out_of_gems",
         filled<MsgBoxOutOfGems>([](auto& box) { box.updateUi(1'200'000); }),
         {{"m_LbResetDes", "You need 1,200,000 Gems to reset."}},
         {{"m_BtnBuy", 6}, {"back", NOTHING}, {"m_BtnClose", 1}}},
        {"special_bonus_waits",
         filled<MsgBoxSpecialBonus>([](auto& box) { box.setupUi("123:59:59", "pack", HUGE_AMOUNT, 99.99F); }),
         {{"m_LblPoint", "12.34B Coins"}, {"m_LblPrice", "$99.99"}},
         {{"back", 1}}},
        {"level_up_all_open",
         filled<MsgBoxLevelUp>([](auto& box) {
             // The award label leaves out the hundredths, unlike the other boxes: 12,345,678,901.
             box.setupUi(HUGE_AMOUNT, 500, 700, {{1, 1}});
         }),
         {{"m_PicAward1/m_LbValue", "12,345,678,901"}, {"m_LbUnlockLv", ""}},
         {{"m_BtnContinue", 4}}},
        {"theme_out_of_reach",
         filled<MsgBoxLevelupAndThemeUnlock>([](auto& box) { box.setupUi(1, 100, 0, 0, {}, false); }),
         {{"m_BtnEnterNewGame", ""}},
         {{"m_BtnBackToGame", 6}}},
        {"pvp_open",
         filled<MsgBoxNewFeatureUnlock>([](auto& box) { box.setupUi(1); }),
         {{"m_Lb_JackpotDes", ""}},
         {{"m_BtnOk", 4}}},
        {"long_ad",
         filled<MsgBoxAds>([](auto& box) {
             // The "%s" in the title has to come out as it went in, since a title is text and not
             // a format.
             box.setupUi("A word on the 100%s tide, from the harbor master", LONG_TEXT, 9, "", "", "");
         }),
         {{"m_LblTitle", "A word on the 100%s tide, from the harbor master"}},
         {{"m_BtnClaim", 6}}},
        {"makers_words",
         filled<MsgBoxOrvPromotion>(
             [](auto& box) { box.setupUi("Deep Sea Solitaire", LONG_TEXT, "", "", "", "", "link"); }),
         {{"m_LblMessage", LONG_TEXT}},
         {{"m_BtnCommonDown", 6, true}, {"m_BtnCloseCommon", 1, true}, {"back", 1}}},
        {"rate", filled<MsgBoxLoveReelsHarbor>(), {}, {{"m_BtnYes", 2}, {"m_BtnNo", 3}}},
        {"long_question",
         filled<MsgBoxCommon>([](auto& box) {
             // The flags are bits and are combined, so this box shows both answers, the close
             // button and the check box together with the long text.
             box.setupUi(LONG_TEXT, "Notice", MsgBoxCommon::FLAG_YES_NO_CLOSE | MsgBoxCommon::FLAG_CHECK_BOX);
         }),
         {},
         {{"m_BtnYes", 2}}},
        {"long_error",
         filled<MsgBoxError>([](auto& box) { box.setupUi("Error", "Error code: 1402", LONG_TEXT); }),
         {},
         {{"m_BtnOk", 4}}},
    };
    // Has to come after the table, which only describes the boxes, and before the first of them is
    // filled.
    GameRun game;
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        MsgBoxBase* box = c.box();
        // Shown without a receiver at first, for the picture and the texts alone.
        box->show();
        game.savePicture("box_" + c.name);
        for (const auto& [label, text] : c.texts) EXPECT_EQ(game.getText(label), text);
        for (const Press& press : c.presses) {
            Reported reported;
            // Shown again before each press, since the press before may have closed it. What it
            // was filled with has to survive that.
            box->show(&reported, &Reported::onBox);
            press.button == "back" ? game.pressBack() : game.tap(press.button);
            EXPECT_EQ(reported.code, press.code) << press.button;
            EXPECT_EQ(box->isShown(), press.stays) << press.button;
        }
        // Boxes without presses, or whose last press leaves them open, would otherwise lie over
        // the next one.
        box->close();
    }
}

TEST(PurposeBoxes, TheStartOfABonusGameKeepsOneBackgroundAtATime) {
    GameRun game;
    auto* box = MsgBoxBonusGameStart::getInstance();
    auto& textures = engine::TextureCache::getInstance();
    // The texture cache is asked by path, so the very same text has to be used for the box and for
    // the lookup.
    const std::string first = getDownloadFolder() + "/posters/welcome.png";
    const std::string second = getDownloadFolder() + "/posters/deep_sea.png";
    box->show();
    box->updateBg(first);
    EXPECT_TRUE(textures.find(first));
    // A new background has to release the one before it, or each bonus game would leave a large
    // picture in memory.
    box->updateBg(second);
    game.savePicture("box_bonus_background");
    EXPECT_FALSE(textures.find(first));
    EXPECT_TRUE(textures.find(second));
    // An empty path takes the background away and puts no other in its place.
    box->updateBg("");
    EXPECT_FALSE(textures.find(second));
}

TEST(PurposeBoxes, TheRulesOfTheMetaGameCanBeTurnedOff) {
    GameRun game;
    MsgBoxStartMetaGame::getInstance()->show();
    // The box stays open between the taps. The setting is on at first, so the first tap turns it
    // off and the second turns it on again.
    for (const bool comesAgain : {false, true}) {
        game.tap("m_TB");
        EXPECT_EQ(GameSettingMgr::getInstance()->getBool(GameSettingMgrEvent::SETTING_SHOW_METAGAME_INTRODUCTION),
                  comesAgain);
    }
}

}  // namespace

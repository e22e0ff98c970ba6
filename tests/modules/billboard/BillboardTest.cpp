/*
 * Drives the billboard panel with server messages and reads its labels back. Reward rules and the
 * hourly end time come first, then the ranking in parts, which the panel holds back until the last
 * one is in. The same open panel then goes through an event that doubles the rewards, another tab
 * and a new login, so the steps depend on their order.
 */
#include <gmock/gmock.h>

#include "messages/NoticeMessages.h"
#include "modules/billboard/HandlerTournament.h"
#include "modules/billboard/PanelBillboard.h"
#include "server/economy/Bag.h"
#include "tests/support/Deliver.h"
#include "tests/support/SlotRun.h"
#include "ui/controls/Label.h"
#include "ui/controls/Picture.h"
#include "ui/PieceInfo.h"

using testing::ElementsAre;

namespace {

using Record = MsgRankListInfoReturn::RANK_INFO_tag;

// Sends one part of the hourly ranking. Status 0 and 1 leave the panel waiting, and 2 completes
// the list.
void tellRanks(int status, const std::vector<Record>& records) {
    MsgRankListInfoReturn part;
    part.status = static_cast<uint8_t>(status);
    part.rankType = HandlerTournament::HOURLY_EXP;
    part.ranks = records;
    deliver(part);
}

// Reads one label from each row, from the top down. The panel must be open and its rows must have
// that label, because the pointers are used unchecked; a list without rows gives an empty vector.
std::vector<std::string> getColumn(const GameRun& game, const std::string& label) {
    std::vector<std::string> texts;
    const IWindow* list = game.find("m_ScrollContainer1");
    for (uint32_t i = 0; i < list->getNumChildren(); ++i) {
        texts.push_back(static_cast<Label*>(list->getChild(i)->findChildById(label))->getText());
    }
    return texts;
}

}  // namespace

TEST(Billboard, ShowsARankingWhenItsLastPartHasCome) {
    SlotRun game;
    // The server stays silent on ranking queries, so the parts sent below are what the panel gets.
    game.server().ignore<MsgQueryRankListInfo>();
    HandlerTournament::getInstance()->reset();
    // A rule's rank is the last one it covers, and the rules come in two messages that add up.
    // Rank 4 falls under the rule for 10 and gets 900,000,000 / 10 = 90,000,000; rank 251 is past
    // 50 and gets 0.
    for (const auto& ranks : {std::vector<uint8_t>{1, 2, 3}, {10, 50}}) {
        MsgNewRankLrewardConfig config;
        config.rankType = HandlerTournament::HOURLY_EXP;
        for (const uint8_t rank : ranks) config.rules.push_back({rank, ITEM_COINS, 900'000'000 / rank});
        deliver(config);
    }
    deliver<MsgRewardCycle>([](auto& cycle) { cycle.hourlyEndSeconds = 90061; });
    PanelBillboard::getInstance()->show();
    // 90061 seconds are 25 hours, 1 minute and 1 second: hours aren't folded into days, and
    // nothing is padded with zeros.
    EXPECT_EQ(game.getText("m_LbHour") + game.getText("m_LbMinute") + game.getText("m_LbSecond"), "2511");

    // The player's own record leads each part and goes to the row for his rank, not into the list.
    // Rank 300 shows as "250+", the empty name is replaced by the id 9, and 123456 exp shows as
    // 1,234, a hundredth rounded down.
    const Record me{.rank = 300, .orvId = 9, .exp = 123456, .name = ""};
    tellRanks(0, {me, {.rank = 1, .orvId = 500001, .exp = 99'999'999'999'900, .name = std::string(31, 'W')}});
    tellRanks(1, {me, {.rank = 4, .orvId = 500002, .name = "Bo"}});
    game.savePicture("billboard_waiting");
    EXPECT_THAT(getColumn(game, "m_LbRank"), testing::IsEmpty());
    EXPECT_FALSE(Finger::canPress("m_PanelRankHourly"));
    tellRanks(2, {me, {.rank = 251, .orvId = 500003, .name = "Al"}});
    EXPECT_THAT(getColumn(game, "m_LbRank"), ElementsAre("1", "4", "251"));
    EXPECT_THAT(getColumn(game, "m_LbPrize"), ElementsAre("900,000,000", "90,000,000", "0"));
    EXPECT_EQ(game.getText("m_PanelMyRank/m_LbRank"), "250+");
    EXPECT_EQ(game.getText("m_PanelMyRank/m_LbName"), "9");
    EXPECT_EQ(game.getText("m_PanelMyRank/m_LbValue"), "1,234");

    // An event doubles what is on show, in the rules of this ranking and not of the other tab's.
    game.tap("m_BtnViewprizes");
    EXPECT_THAT(getColumn(game, "m_LbRank"), ElementsAre("1", "2", "3", "4 - 10", "11 - 50"));
    deliver<MsgEventDetailInfo>([](auto& list) { list.events = {{4, 0, 600, 100, 0}}; });
    game.pass(1.5F);
    EXPECT_EQ(game.getText("m_LbReward"), "1,800,000,000");
    game.pressBack();
    EXPECT_EQ(game.getText("m_LbPrize"), "1,800,000,000");
    EXPECT_EQ(game.find<Picture>("m_PicEventsLogo")->getPieceInfo()->getId(), "slots_rank_reward_2x");
    game.savePicture("billboard_longest");

    // A complete ranking that holds just the player's own record replaces the old rows with none.
    tellRanks(2, {me, me});
    EXPECT_THAT(getColumn(game, "m_LbRank"), testing::IsEmpty());
    game.tap("m_TabBarMain/tab1");
    game.tap("m_TabBarExpChildMenu/tab2");
    ASSERT_TRUE(game.server().waitFor<MsgQueryRankListInfo>(3));
    EXPECT_EQ(game.server().received<MsgQueryRankListInfo>().back().rankType, HandlerTournament::WEEKLY_COINS);
    EXPECT_TRUE(game.find("m_PicLoading"));
    // Status 3 without records ends the wait too: the loading picture goes and the panel can be
    // pressed.
    tellRanks(3, {});
    EXPECT_TRUE(Finger::canPress("m_PanelRankWeekly") && !game.find("m_PicLoading"));
    game.pressBack();
    EXPECT_FALSE(Finger::isBoxOpen());

    // The events of the next login don't bring this player's place back.
    HandlerTournament::getInstance()->reset();
    deliver(MsgEventDetailInfo());
    PanelBillboard::getInstance()->show();
    game.tap("m_TabBarMain/tab0");
    EXPECT_EQ(game.getText("m_PanelMyRank/m_LbRank"), "");
}

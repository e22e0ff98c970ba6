/*
 * Fills the queues of NotificationMgr by hand and drains them again to see in which order the
 * notifications come out. Lobby and in-game notifications lie in separate queues, each with its
 * own query and its own call to take the next one over as a timeline. The checks of the order read
 * only the timeline's name and destroy it unplayed. Another check hands the timeline to the root,
 * so that its box opens, is pressed and reports back.
 */
#include "modules/msg_box/NotificationMgr.h"

#include <gmock/gmock.h>

#include "messages/DailyPvpMessages.h"
#include "messages/GiftMessages.h"
#include "messages/RankMessages.h"
#include "messages/RoleMessages.h"
#include "messages/TournamentMessages.h"
#include "modules/msg_box/MsgBoxCommon.h"
#include "tests/support/GameRun.h"
#include "timeline/TimeLine.h"

namespace {

// The fixture is itself the receiver of the common boxes' events, so a pressed button ends up in
// codes.
class Notifications : public testing::Test, public IEventDispatcher {
  protected:
    void addCommon(const std::string& name) {
        mgr->addCommonMsgBox(name, "You have a reward.", "Notice", MsgBoxCommon::FLAG_OK, "", "OK", "", "", false, this,
                             &Notifications::onBox);
    }
    void onBox(MsgBoxEvent& event) { codes.push_back(event.getButtonType()); }
    // The caller owns the timeline that it takes over, so it is destroyed here after its name is
    // read. If the queue gives nothing, the pointer stays null and the name is empty.
    std::string takeName(
        void (NotificationMgr::*giveOver)(TimeLine*&) = &NotificationMgr::giveOverLobbyNotificationATL) {
        TimeLine* timeline = nullptr;
        (mgr->*giveOver)(timeline);
        if (!timeline) return "";
        const std::string name = timeline->getName();
        timeline->destroy();
        return name;
    }

    GameRun game;
    NotificationMgr* mgr = NotificationMgr::getInstance();
    std::vector<uint32_t> codes;
};

TEST_F(Notifications, TheMostUrgentFirstThenTheEarliest) {
    mgr->addQvaPromotion();
    mgr->addAdsMsg();
    addCommon("first");
    // The repeated promotion adds no second entry: its name is expected once below. Common boxes
    // are all kept, in the order in which they were added.
    mgr->addQvaPromotion();
    addCommon("second");
    EXPECT_TRUE(mgr->isCreatedNotiInfoInLobby(NotificationMgr::NOTI_ADS));
    EXPECT_FALSE(mgr->hasInGamePendingNotification());
    std::vector<std::string> names;
    while (mgr->hasLobbyPendingNotification()) names.push_back(takeName());
    EXPECT_THAT(names, testing::ElementsAre("first", "second", "AdsMsgATL", "QvaPromotionMsgATL"));
}

// But for the event poster, which waits for its day.
TEST_F(Notifications, EachKindHasItsQueueAndItsPlace) {
    const MsgLevelupRewardInfo levelUp;
    const MsgNotifyPushRewardInfo push;
    const MsgGiveReward ranks;
    const MsgDailyPvpRankAward daily;
    const MsgTournamentsPrizeNodify prize;
    // The order of adding differs from the expected one on purpose. The common box goes in last
    // and comes out first, while the level-up goes in first and comes out last of its queue.
    mgr->addLevelUpMsg(&levelUp);
    mgr->addUnlockFeatureMsg(0);
    // Two unlocked features are two entries, unlike a repeated promotion.
    mgr->addUnlockFeatureMsg(1);
    mgr->addAdsMsg();
    mgr->addPushAwardMsg(&push);
    mgr->addMixedBonusMsg();
    mgr->addTournamentAwardMsg(&ranks);
    mgr->addDailyPvpAward(&daily);
    mgr->addNewPlayerPosterMsg();
    mgr->addEventPosterMsg();
    mgr->addDailyPvpNotice();
    mgr->addOrvPromotion();
    mgr->addQvaPromotion();
    mgr->addNewTournamentEndMsg(1);
    mgr->addNewTournamentAwardMsg(&prize);
    addCommon("common");

    std::vector<std::string> names;
    while (mgr->hasLobbyPendingNotification()) names.push_back(takeName());
    EXPECT_THAT(names, testing::ElementsAre("common", "NewTournamentAwardATL", "NewPlayerPosterMsgATL", "AdsMsgATL",
                                            "PushAwardMsgATL", "DailyPvpRewardMsgATL", "TournamentRewardMsgATL",
                                            "MixedBonusMsgATL", "DailyPvpNoticeMsgATL", "OrvPromotionMsgATL",
                                            "QvaPromotionMsgATL"));
    names.clear();
    while (mgr->hasInGamePendingNotification())
        names.push_back(takeName(&NotificationMgr::giveOverInGameNotificationATL));
    EXPECT_THAT(names,
                testing::ElementsAre("NewTournamentEndATL", "UnlockFeatureATL", "UnlockFeatureATL", "LevelUpMsgATL"));
}

TEST_F(Notifications, ACommonBoxRunsUntilItIsClosed) {
    addCommon("reward");
    TimeLine* timeline = nullptr;
    mgr->giveOverLobbyNotificationATL(timeline);
    // Watches the timeline from before the root gets it, because the plain pointer can't tell
    // later whether the object still exists.
    const LivePtr<TimeLine> alive(timeline);
    RootTimeLine::getInstance()->addSubTimeLine(timeline);
    ASSERT_TRUE(game.waitForWindow("MsgBoxCommon/m_BtnOk", 1));
    EXPECT_EQ(game.getText("m_LblMessage"), "You have a reward.");
    game.tap("m_BtnOk");
    // Gives the timeline a moment to end after its box has closed.
    game.run(0.1f);
    EXPECT_EQ(codes, std::vector<uint32_t>{MsgBoxEvent::BUTTON_OK});
    EXPECT_FALSE(alive);
}

TEST_F(Notifications, AResetForgetsThem) {
    addCommon("reward");
    mgr->reset();
    EXPECT_FALSE(mgr->hasLobbyPendingNotification());
    // The queue being empty is not enough: no box may open afterwards either.
    game.run(0.1f);
    EXPECT_FALSE(game.find("MsgBoxCommon"));
}

}  // namespace

/*
 * Feeds hand-made server messages to HandlerPvp and checks what it keeps of them: the room entry,
 * scores, places and buff sums, and the rows of the player list. A score told by the server is not
 * shown at once. The shown value moves with addScore or updateDiaplayValueToLatest, and the places
 * follow it. Every test starts with a room list that holds room 7 alone.
 */
#include <gtest/gtest.h>

#include "modules/pvp/HandlerPvp.h"
#include "modules/pvp/room/PanelPvp.h"
#include "modules/pvp/room/PanelPvpPlayer.h"
#include "modules/role/HandlerRole.h"
#include "tests/support/Deliver.h"
#include "tests/support/GameRun.h"

namespace {

using Entry = MsgPvpRequestEnterRoomResult;

// Without a server: the test says what it would.
class HandlerPvpTest : public testing::Test {
  protected:
    HandlerPvpTest() {
        // The handler reports this prize count of 41 as 40.
        deliver<MsgPvpRoomList>([](auto& list) { list.rooms = {{.roomId = 7, .themeId = 1, .prizeCount = 41}}; });
    }

    static void tellScore(int64_t scores, int buffType = HandlerPvp::BUFF_NONE) {
        deliver<MsgPvpUpdateScore>([=](auto& update) {
            update.scores = scores;
            update.buffType = buffType;
        });
    }
    static void tellBonus(int buffType, int64_t scores) {
        deliver<MsgPvpBuffAddScore>([=](auto& bonus) {
            bonus.buffType = buffType;
            bonus.addScore = scores;
        });
    }
    // Their numbers count from 1.
    static void tellRivals(const std::vector<int64_t>& scores) {
        deliver<MsgPvpUserList>([&](auto& list) {
            // The number is taken from the size before the new entry goes in, so the first rival
            // gets 1.
            for (const int64_t score : scores) list.users.push_back({std::ssize(list.users) + 1, score, 0, 0});
        });
    }
    std::vector<int64_t> getOrder() const {
        std::vector<int64_t> orvIds;
        // Places count from 1, and the first one without a player ends the loop.
        for (int place = 1; const auto* player = pvp.getPlayerInfoByPlace(place); ++place) {
            orvIds.push_back(player->display.orvId);
        }
        return orvIds;
    }

    // Declared first because members are initialised in this order: the game is set up before the
    // handlers are fetched.
    GameRun game;
    HandlerPvp& pvp = *HandlerPvp::getInstance();
    const int64_t self = HandlerRole::getInstance()->getOrvId();
};

}  // namespace

TEST_F(HandlerPvpTest, StaysOutOfRoomsThatItCannotShow) {
    EXPECT_EQ(pvp.getPvpThemeInfoByRoomId(7)->prizeCount, 40);
    // One answer names another room than the one asked for, one has no lines and one has too many.
    // Each must put the player back outside, ready to ask again on the next round.
    for (const auto& [roomId, lines] : {std::pair{8, 25}, {7, 0}, {7, 1000}}) {
        ASSERT_TRUE(pvp.requestEnterRoom(7));
        // A second request is turned down while the first waits for its answer.
        EXPECT_FALSE(pvp.requestEnterRoom(7));
        Entry answer;
        answer.roomId = roomId;
        answer.lines = lines;
        deliver(answer);
        EXPECT_EQ(pvp.getState(), HandlerPvp::OUTSIDE);
        EXPECT_EQ(pvp.getEnterRoomResult(), Entry::R_SYSTEM_ERROR);
    }
}

TEST_F(HandlerPvpTest, PlacesFollowTheScoreThatHasLanded) {
    tellRivals({300, 100, 100});
    // With nothing scored, the player stands last. Rivals with equal scores keep the order of
    // their numbers.
    EXPECT_EQ(getOrder(), (std::vector<int64_t>{1, 2, 3, self}));

    tellScore(1500);
    EXPECT_EQ(pvp.getScoresForDisplay(), 0);
    // The argument is the part still held back: 1500 - 1300 shows 200, which lies between 300 and
    // 100.
    pvp.updateDiaplayValueToLatest(1300);
    EXPECT_EQ(getOrder(), (std::vector<int64_t>{1, self, 2, 3}));
    pvp.addScore(1000);
    EXPECT_EQ(pvp.getScoresForDisplay(), 1200);
    // Adding 1000 to 1200 would pass the score that the server has told, so the display stops at
    // 1500.
    pvp.addScore(1000);
    EXPECT_EQ(pvp.getScoresForDisplay(), 1500);

    // Rival 4 was not in the list. His first score adds him, behind those who have the same 100.
    deliver<MsgPvpUpdateOtherScore>([](auto& update) {
        update.orvId = 4;
        update.scores = 100;
    });
    EXPECT_EQ(getOrder(), (std::vector<int64_t>{self, 1, 2, 3, 4}));
}

TEST_F(HandlerPvpTest, SumsUpWhatABuffHasBrought) {
    tellBonus(HandlerPvp::BUFF_FIRE, 30);  // before the buff is announced
    tellScore(30, HandlerPvp::BUFF_FIRE);
    tellBonus(HandlerPvp::BUFF_FIRE, 50);
    tellScore(80, HandlerPvp::BUFF_FIRE);
    // There is no summary as long as the buff lasts.
    EXPECT_EQ(pvp.getBuffScoreSummary(pvp.getSelfOperateId()), nullptr);

    // A score without a buff ends it, and the summary then holds 30 + 50 = 80, with the bonus that
    // came early included.
    tellScore(80);
    const auto* summary = pvp.getBuffScoreSummary(pvp.getSelfOperateId());
    ASSERT_NE(summary, nullptr);
    EXPECT_EQ(summary->scores, 80);

    tellScore(80, HandlerPvp::BUFF_ICE);
    tellBonus(HandlerPvp::BUFF_ICE, 5);
    pvp.updateBuffScoreDisplayValueToLatest();
    // The new buff starts its own sum, so this is 5 and not 85.
    EXPECT_EQ(pvp.getAccumulateBuffScoresForDisplay(), 5);
}

TEST_F(HandlerPvpTest, TheListAlwaysShowsThePlayer) {
    ASSERT_TRUE(PanelPvp::getInstance()->initialize());
    auto* list = PanelPvp::getInstance()->getPlayerListPanel();
    tellScore(55);
    pvp.updateDiaplayValueToLatest();
    // Six rivals, from 110 down to 60, are ahead of the player's 55, which makes him seventh.
    tellRivals({110, 100, 90, 80, 70, 60, 50, 40, 30, 20, 10});
    ASSERT_EQ(pvp.getSelfPlace(), 7);
    const auto getPlaces = [list] {
        std::vector<int> places;
        for (const char* id : {"m_Panel_Player3", "m_Panel_Player4", "m_Panel_Player5"}) {
            places.push_back(dynamic_cast<PanelPvpPlayer*>(list->findChildById(id))->getPlace());
        }
        return places;
    };
    EXPECT_EQ(getPlaces(), (std::vector{6, 7, 8}));

    // Each case gives the first place asked for and the places in the three rows. Below place 4
    // the rows do not go. If the player's place 7 lies beneath the window it takes the last row,
    // as in 4, 5, 7; if it lies above, it takes the first, as in 7, 10, 11.
    const std::pair<int, std::vector<int>> CASES[] = {
        {1, {4, 5, 7}}, {5, {5, 6, 7}}, {7, {7, 8, 9}}, {10, {7, 10, 11}}, {99, {7, 12, 13}},
    };
    for (const auto& [first, places] : CASES) {
        list->setFirstPanPlayerPlace(first);
        list->updateUi(false);
        EXPECT_EQ(getPlaces(), places) << "from " << first;
    }
    // The panel is a singleton and would otherwise stay initialised after this test.
    PanelPvp::getInstance()->terminate();
}

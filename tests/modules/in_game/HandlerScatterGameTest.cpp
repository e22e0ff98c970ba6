/*
 * Plays the scatter bonus game against its handler by delivering the server's messages by hand,
 * then checks the state, the stored result and the events. A round has a fixed order:
 * announcement, spin request, one or more grids, reward lines, the sum and finally the claim. The
 * fixture's helpers each build one of these messages, while an event recorder collects what the
 * handler reports in between. Besides the full round, the tests cover answers that refuse a
 * request, and grids and lines that reach beyond the room.
 */
#include "messages/ScatterGameMessages.h"
#include "tests/modules/in_game/SlotHandlers.h"

using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

namespace {

struct HandlerScatterGameTest : SlotHandlers {
    void announce() {
        deliver<MsgScatterGameInfo>([](auto& m) { m.themeId = 2, m.spinCount = 3, m.bet = 100; });
    }
    void sendGrid(bool isLast, int result = 0, int rows = 3, int columns = 5) {
        deliver<MsgScatterGameIconInfoRet>([&](auto& m) {
            m.result = static_cast<int8_t>(result);
            m.isLastGrid = isLast;
            m.rows = static_cast<uint8_t>(rows);
            m.columns = static_cast<uint8_t>(columns);
            // Cells lie row by row, so indices 1 and 2 are columns 1 and 2 of row 0. A usual grid
            // has 3 * 5 = 15 cells, the oversized one 4 * 7 = 28.
            m.cells.resize(static_cast<size_t>(rows) * columns, {0, 20});
            m.cells[1] = {1, 21};
            m.cells[2] = {2, 22};
        });
    }
    void sendLine(bool isEnd, int lineId, const std::vector<CellPosition>& cells = {}) {
        deliver<MsgScatterGameRewardLineInfo>([&](auto& m) {
            m.isEnd = isEnd;
            m.lineId = static_cast<int8_t>(lineId);
            m.lineWin = 50;
            m.positions = cells;
        });
    }
    void answerClaim(int result) {
        deliver<MsgScatterGameClaimRewardRet>([&](auto& m) { m.result = static_cast<int8_t>(result); });
    }

    Events events{scatter, {"SCATTER_GAME_INFO", "SCATTER_SPIN_RET", "SCATTER_CLAIM_REWARD_RET"}};
};

}  // namespace

TEST_F(HandlerScatterGameTest, PlaysOneGameAndClaimsItOnce) {
    using Scatter = HandlerScatterGame;
    struct {
        const char* what;
        std::function<bool()> step;
        bool isAccepted;
        int state;
        std::vector<std::string> heard;
    } cases[] = {
        {"a spin without a game", [&] { return scatter->requestSpin(); }, false, Scatter::NS_IDLE, {}},
        {"the game", [&] { return announce(), true; }, true, Scatter::NS_IDLE, {"SCATTER_GAME_INFO"}},
        {"its spins", [&] { return scatter->requestSpin(); }, true, Scatter::NS_SPIN_REQUESTED, {}},
        {"its spins again", [&] { return scatter->requestSpin(); }, false, Scatter::NS_SPIN_REQUESTED, {}},
        {"a grid", [&] { return sendGrid(false), true; }, true, Scatter::NS_RECEIVING_LAYOUTS, {}},
        {"the last grid", [&] { return sendGrid(true), true; }, true, Scatter::NS_LAYOUTS_COMPLETE, {}},
        {"a line", [&] { return sendLine(false, 1), true; }, true, Scatter::NS_RECEIVING_LINES, {}},
        {"the last line", [&] { return sendLine(true, 0), true; }, true, Scatter::NS_LINES_COMPLETE, {}},
        {"the sum",
         [&] { return deliver<MsgScatterGameRewardSummary>([](auto& m) { m.totalWin = 900; }), true; },
         true,
         Scatter::NS_IDLE,
         {"SCATTER_SPIN_RET"}},
        {"the claim", [&] { return scatter->requestClaimReward(); }, true, Scatter::NS_CLAIM_REQUESTED, {}},
        {"the claim again", [&] { return scatter->requestClaimReward(); }, false, Scatter::NS_CLAIM_REQUESTED, {}},
        {"paid", [&] { return answerClaim(0), true; }, true, Scatter::NS_CLAIM_REQUESTED, {"SCATTER_CLAIM_REWARD_RET"}},
    };
    // Each step starts from the state the previous one left, so the rows cannot be reordered.
    // Taking the events empties the recorder, and a row therefore lists only what its own step
    // caused.
    for (auto& c : cases) {
        EXPECT_EQ(c.step(), c.isAccepted) << c.what;
        EXPECT_EQ(scatter->getNetState(), c.state) << c.what;
        EXPECT_EQ(events.take(), c.heard) << c.what;
    }
    // The state is still NS_CLAIM_REQUESTED after the answer, so this flag is what tells a paid
    // claim from a pending one.
    EXPECT_TRUE(scatter->isClaimed());
    EXPECT_EQ(scatter->getSpinResult().layouts.size(), 2u);
    EXPECT_EQ(scatter->getSpinResult().totalWin, 900);
    EXPECT_THAT(assertErrors, IsEmpty());
    // The claim was sent after the spin request, so once it has arrived the spin requests can be
    // counted. A count of one shows that the refused repeats sent nothing.
    ASSERT_TRUE(server.waitFor<MsgScatterGameClaimReward>());
    EXPECT_EQ(server.received<MsgScatterGameRequestSpin>().size(), 1u);
}

TEST_F(HandlerScatterGameTest, GoesOnAfterARefusal) {
    announce();
    scatter->requestSpin();
    sendGrid(false);
    // A nonzero result also throws away the grid that came before it, and the listeners still get
    // their SCATTER_SPIN_RET.
    sendGrid(true, 1);
    EXPECT_EQ(scatter->getNetState(), HandlerScatterGame::NS_IDLE);
    EXPECT_TRUE(scatter->getSpinResult().layouts.empty());
    EXPECT_THAT(events.take(), ElementsAre("SCATTER_GAME_INFO", "SCATTER_SPIN_RET"));

    scatter->requestClaimReward();
    answerClaim(1);
    EXPECT_FALSE(scatter->isClaimed());
    EXPECT_THAT(events.take(), ElementsAre("SCATTER_CLAIM_REWARD_RET"));
    // After both refusals a newly announced game has to be playable, even with endGame() called in
    // between.
    announce();
    scatter->endGame();
    EXPECT_TRUE(scatter->requestSpin());
}

TEST_F(HandlerScatterGameTest, SortsTheSpecialCells) {
    announce();
    scatter->requestSpin();
    sendGrid(true, 0, 4, 7);  // more than the room has
    sendLine(false, 0, {{0, 0}});
    sendLine(false, -1, {{0, 0}});
    sendLine(false, 99, {{0, 1}, {3, 0}, {0, 6}, {255, 255}});
    const auto& result = scatter->getSpinResult();
    ASSERT_EQ(result.layouts.size(), 1u);
    const auto& spin = result.layouts[0];
    // The first number of a cell sorts it: {1, 21} goes to specialCells1, {2, 22} to
    // specialCells2, and both are counted here, while cells with 0 are in neither.
    EXPECT_EQ(spin.specialCells.size(), 2u);
    ASSERT_EQ(spin.specialCells1.size(), 1u);
    EXPECT_EQ(spin.specialCells1[0].column, 1);
    ASSERT_EQ(spin.specialCells2.size(), 1u);
    EXPECT_EQ(spin.layout[0][1].iconId, 21);
    EXPECT_LE(spin.base[0][1].iconId, 10);  // the reels stop on an ordinary icon
    EXPECT_EQ(spin.base[0][2].iconId, 22);
    ASSERT_EQ(result.rewardLines.size(), 1u);
    ASSERT_EQ(result.rewardLines[0].cells.size(), 1u);
    EXPECT_EQ(result.rewardLines[0].cells[0].icon.iconId, 21);

    EXPECT_THAT(assertErrors, IsEmpty());
    sendGrid(true);  // nobody asked
    EXPECT_EQ(result.layouts.size(), 1u);
    EXPECT_THAT(assertErrors, SizeIs(1));
}

/*
 * Runs the time lines of the free spins in a room: the counter with its lit reels, the summary box
 * and the final payout. Each is created from an info structure, retained, begun, run for some time
 * and released. Releasing one early must leave the same state behind as letting it finish, be it a
 * label's scale, an open box or the player's coins, so the tests also stop in the middle.
 */
#include "modules/in_game/HandlerFreeSpinControl.h"
#include "modules/in_game/timeline/FreeSpinEffectATL.h"
#include "modules/in_game/timeline/FreeSpinSummaryATL.h"
#include "modules/msg_box/rewards/MsgBoxFreeSpinsAward.h"
#include "tests/modules/in_game/timeline/ResultFixture.h"

namespace {

struct FreeSpinTest : ResultFixture {
    FreeSpinEffectATL::INFO_tag makeInfo() {
        FreeSpinEffectATL::INFO_tag info;
        info.freeSpinPanel = room->getPanelFreeSpin();
        info.autoSpinPanel = room->getPanelAutoSpin();
        info.countLabel = room->getLblNumFreeSpin();
        info.leftLight = MovieClipParticle::create("movie_clips/win_sfx_3.xml");
        info.leftLines = room->getPanelOutline();
        std::vector<Point> lower, upper;
        room->collectSplitterPos(lower, upper);
        // One line for each gap between reels, from its lower to its upper end; five reels give
        // the four lines counted below.
        for (size_t i = 0; i < lower.size(); ++i) info.lines.push_back({room->getPanelOutline(), lower[i], upper[i]});
        return info;
    }
};

}  // namespace

TEST_F(FreeSpinTest, ShowsWhatIsLeftAndLightsTheReels) {
    auto info = makeInfo();
    const int linesBefore = LineParticle::getTotalInst();  // the ribbons keep theirs
    auto* display = FreeSpinEffectATL::createATL(info, "FreeSpinEffectATL");
    // Holds a reference of its own, so that the time line stays alive until the release() that the
    // test uses as its end.
    display->retain();
    display->begin();
    // Free spins take precedence: with auto spin on and 2 left, the free spin panel shows, and the
    // auto spin panel returns when the count reaches 0.
    struct {
        FreeSpinEffectATL::FREE_SPIN_INFO_tag state;
        bool isFree, isAuto;
    } steps[] = {{{true, 0}, false, true},
                 {{true, 2}, true, false},
                 {{true, 1}, true, false},
                 {{true, 0}, false, true},
                 {{false, 0}, false, false}};
    for (auto& step : steps) {
        for (int frame = 0; frame < 60; ++frame) {
            // Called with the same state in every frame, as a repeated state must not restart the
            // change; after 60 frames the label is back at scale 1.
            display->updateFreeSpinInfo(step.state);
            run(*display, FRAME);
        }
        EXPECT_EQ(info.freeSpinPanel->isVisible(), step.isFree) << step.state.freeCount;
        EXPECT_EQ(info.autoSpinPanel->isVisible(), step.isAuto) << step.state.freeCount;
        EXPECT_EQ(info.countLabel->getText(), std::to_string(step.state.freeCount));
        EXPECT_EQ(info.countLabel->getScale().x, 1);
        // Counted against linesBefore, because other lines exist in the room and are no concern of
        // this effect.
        EXPECT_EQ(LineParticle::getTotalInst() - linesBefore, step.isFree ? 4 : 0);
        EXPECT_EQ(info.leftLight->getHost() != nullptr, step.isFree);
    }

    // The player leaves in the middle of a change.
    display->updateFreeSpinInfo({false, 5});
    run(*display, 0.2f);
    display->release();
    EXPECT_EQ(info.countLabel->getScale().x, 1);
    EXPECT_EQ(LineParticle::getTotalInst(), linesBefore);
}

TEST_F(FreeSpinTest, TheSummaryLastsAsLongAsItsBox) {
    auto* box = MsgBoxFreeSpinsAward::getInstance();
    ASSERT_TRUE(box->initialize());
    // A total of 0 changes the title to a consolation, while the kind of win makes no difference
    // to it. The first total does not fit into 32 bits.
    struct {
        FreeSpinSummaryATL::INFO_tag info;
        const char* title;
    } cases[] = {{{FreeSpinSummaryATL::KIND_COINS, 8, 123456789000}, "Free Spins Completed"},
                 {{FreeSpinSummaryATL::KIND_POINTS, 3, 500}, "Free Spins Completed"},
                 {{FreeSpinSummaryATL::KIND_COINS, 8, 0}, "Do come back and try again!"}};
    for (auto& c : cases) {
        auto* summary = FreeSpinSummaryATL::createATL(c.info, "FreeSpinSummaryATL");
        summary->retain();
        summary->begin();
        run(*summary, 2);
        // Two seconds pass without a tap and the summary still waits; it is the button that ends
        // it, not time.
        EXPECT_TRUE(summary->isRunning());
        EXPECT_EQ(dynamic_cast<Label*>(box->findByPath("m_LblTitle"))->getText(), c.title);
        tap(box->findByPath("m_BtnBackToGame")->getScreenPositionCenter());
        run(*summary, 0.1f);
        EXPECT_FALSE(summary->isRunning());
        summary->release();
    }
    auto* summary = FreeSpinSummaryATL::createATL(cases[0].info, "FreeSpinSummaryATL");
    summary->retain();
    summary->begin();
    // Released without a tap, so the summary itself has to close its box.
    summary->release();
    EXPECT_FALSE(box->isShown());
    // Kind 3 is not a known one, and creation answers with null.
    EXPECT_EQ(FreeSpinSummaryATL::createATL({3, 1, 1}, ""), nullptr);
}
// Without a multiple from the server every total is a big win.
TEST_F(FreeSpinTest, TheTotalGoesToThePlayerOnce) {
    auto* freeSpins = HandlerFreeSpinControl::getInstance();
    const auto* role = HandlerRole::getInstance();
    bar->setBetInfo({25, 0, 10000, 250000});
    // The four ways to end: -1 puts the effect at 60 seconds and runs 1, so it never begins; 0
    // stops at the start, 2 while the number is counting up, and 30 after the end.
    for (const float seconds : {-1.0f, 0.0f, 2.0f, 30.0f}) {
        const int64_t before = role->getCoins();
        freeSpins->addFreeSpinCoins(300000);
        freeSpins->addFreeSpinCoins(5000000);
        FreeSpinEndEffectATL::INFO_tag info;
        // Read after both additions: 300000 + 5000000 = 5300000, the sum the player must receive
        // once, however early the loop is released.
        info.total = freeSpins->getFreeSpinTotalCoins();
        auto big = win(0);
        makeBigWin(big, 7);
        info.bigWin = big.bigWin;
        auto* loop = new TimeLine("loop");
        loop->retain();
        loop->addSubTimeLine(FreeSpinEndEffectATL::createATL(info, "FreeSpinEndEffectATL"), nullptr,
                             seconds < 0 ? 60 : 0);
        loop->begin();
        run(*loop, seconds < 0 ? 1 : seconds);
        if (seconds == 2) {
            EXPECT_EQ(NumIncreasingParticle::getTotalInst(), 1);
        }
        if (seconds == 30) {
            EXPECT_FALSE(loop->isRunning());
        }
        loop->release();
        EXPECT_EQ(role->getCoins(), before + 5300000) << seconds;
        // The displayed coins must have caught up as well, even if the counting was cut short.
        EXPECT_EQ(role->getCoinsForDisplay(), role->getCoins()) << seconds;
        EXPECT_EQ(freeSpins->getFreeSpinTotalCoins(), 0);
    }
    // A total of 0 leaves nothing to show, so no time line is created.
    EXPECT_EQ(FreeSpinEndEffectATL::createATL({}, ""), nullptr);
}

/*
 * Drives two timelines by hand, the display of the free spins left and the closing summary, and
 * checks what they do to the room's controls and to the award box. The display is wired to the
 * room's own panels, so the checks read the very controls it changes. A test retains its timeline,
 * begins it and lets run advance it; release must then put back whatever is still changed.
 */
#include "modules/in_game/HandlerFreeSpinControl.h"
#include "modules/in_game/timeline/FreeSpinEffectATL.h"
#include "modules/in_game/timeline/FreeSpinSummaryATL.h"
#include "modules/msg_box/MsgBoxFreeSpinsAward.h"
#include "tests/in_game/ResultFixture.h"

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
        // Lower and upper ends are paired by index, so there must be at least as many upper ones
        // as lower ones.
        for (size_t i = 0; i < lower.size(); ++i) info.lines.push_back({room->getPanelOutline(), lower[i], upper[i]});
        return info;
    }
};

}  // namespace

TEST_F(FreeSpinTest, ShowsWhatIsLeftAndLightsTheReels) {
    auto info = makeInfo();
    auto* display = FreeSpinEffectATL::createATL(info, "FreeSpinEffectATL");
    display->retain();
    display->begin();
    // A count above 0 shows the free spin panel, {true, 0} the auto spin panel, and {false, 0}
    // neither. Going from {true, 1} to {true, 0} therefore swaps the panels.
    struct {
        FreeSpinEffectATL::FREE_SPIN_INFO_tag state;
        bool isFree, isAuto;
    } steps[] = {{{true, 0}, false, true},
                 {{true, 2}, true, false},
                 {{true, 1}, true, false},
                 {{true, 0}, false, true},
                 {{false, 0}, false, false}};
    for (auto& step : steps) {
        // The same state is told 60 times over, so a change has to run its course and not start
        // again with each call.
        for (int frame = 0; frame < 60; ++frame) {
            display->updateFreeSpinInfo(step.state);
            run(*display, FRAME);
        }
        EXPECT_EQ(info.freeSpinPanel->isVisible(), step.isFree) << step.state.freeCount;
        EXPECT_EQ(info.autoSpinPanel->isVisible(), step.isAuto) << step.state.freeCount;
        EXPECT_EQ(info.countLabel->getText(), std::to_string(step.state.freeCount));
        EXPECT_EQ(info.countLabel->getScale().x, 1);
        // Counted over the whole class, so lines left from an earlier step would show here.
        EXPECT_EQ(LineParticle::getTotalInst(), step.isFree ? 4 : 0);
        EXPECT_EQ(info.leftLight->getHost() != nullptr, step.isFree);
    }

    // The player leaves in the middle of a change.
    display->updateFreeSpinInfo({false, 5});
    run(*display, 0.2f);
    // No frame runs after this, so release itself must reset the scale and remove the lines.
    display->release();
    EXPECT_EQ(info.countLabel->getScale().x, 1);
    EXPECT_EQ(LineParticle::getTotalInst(), 0);
}

TEST_F(FreeSpinTest, TheSummaryLastsAsLongAsItsBox) {
    auto* box = MsgBoxFreeSpinsAward::getInstance();
    ASSERT_TRUE(box->initialize());
    // The last number picks the title: 0 gets the consolation. 123456789000 doesn't fit into 32
    // bits.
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
        // Time alone doesn't end it; only the tap below does.
        run(*summary, 2);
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
    // Nobody has tapped the button here, so the box has to go with its summary.
    summary->release();
    EXPECT_FALSE(box->isShown());
    EXPECT_EQ(FreeSpinSummaryATL::createATL({3, 1, 1}, ""), nullptr);
}

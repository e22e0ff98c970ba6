/*
 * Checks the show after a spin: when its parts begin, how the win is counted, and what remains
 * when it is cut short. The tests build a description with the fixture, create a time line from
 * it, retain and begin it, and step it with run. Releasing the time line early is the test's way
 * of interrupting it, after which coins, icons and masks must be in their final state. Expected
 * times follow from the lengths of the parts, so changing one part shifts those after it.
 */
#include <map>

#include "modules/in_game/effects/CoinParticle.h"
#include "modules/in_game/reels/RollIcon.h"
#include "modules/in_game/timeline/PostWinATL.h"
#include "modules/in_game/timeline/WildSpecialATL.h"
#include "tests/modules/in_game/timeline/ResultFixture.h"

namespace {

// Turns a show into a table of start times by name, so that a test can state the whole course of
// it in one expectation.
struct ResultTest : ResultFixture {
    using Moments = std::map<std::string, float>;

    // When each part begins, and the end of all.
    static Moments play(const RollResultATL::INFO_tag& info) {
        // These are looked up among the sub time lines by name, so a part not listed here would go
        // unnoticed.
        static const char* PARTS[] = {"WildSpecialATL", "IBoostATL",          "AddCoinsATL",
                                      "WinLinATL",      "FlyCoinsATL",        "ScrollWinNumATL",
                                      "OutlineATL",     "BigWinATL",          "RollResultATL:MaskFadeInATL",
                                      "WinFreeSpinATL", "WinBonusATL",        "RollResultATL:MaskFadeOutATL",
                                      "WinMetaGameATL", "RollResultATL:delay"};
        auto* result = RollResultATL::createATL(info, "RollResultATL");
        // Keeps the time line alive beyond its end, as its life time is still read afterwards.
        result->retain();
        result->begin();
        Moments moments;
        // The limit of 30 seconds keeps a show that does not end from hanging the test. It would
        // then fail on its end time.
        while (result->isRunning() && result->getLifeTime() < 30) {
            run(*result, FRAME);
            for (const char* part : PARTS) {
                std::vector<TimeLine*> found;
                result->getSubTimeLinesByName(found, part);
                // What takes no time has ended in the frame that it began in.
                if (!found.empty() && (found[0]->isRunning() || found[0]->getLifeTime() > 0)) {
                    // A later frame does not overwrite the entry, so the first moment stays. It is
                    // read after the frame has been played and is thus up to a frame late, which
                    // the tolerance in expectMoments covers.
                    moments.emplace(part, result->getLifeTime());
                }
            }
        }
        moments["end"] = result->getLifeTime();
        result->release();
        return moments;
    }
    static void expectMoments(const Moments& actual, const Moments& expected, const char* what) {
        for (const auto& [part, time] : expected) {
            ASSERT_TRUE(actual.count(part)) << what << ": no " << part;
            EXPECT_NEAR(actual.at(part), time, 0.12f) << what << ": " << part;
        }
        // The reverse check: a part that played without being expected is a failure too.
        for (const auto& [part, time] : actual) EXPECT_TRUE(expected.count(part)) << what << ": " << part;
    }
};

}  // namespace

TEST_F(ResultTest, PlaysWhatTheSpinHasWonInItsOrder) {
    expectMoments(play(win(0)), {{"RollResultATL:delay", 0.5f}, {"end", 0.5f}}, "nothing");

    Moments line{{"AddCoinsATL", 0}, {"WinLinATL", 0},       {"FlyCoinsATL", 0},
                 {"OutlineATL", 0},  {"ScrollWinNumATL", 0}, {"end", 3}};
    expectMoments(play(win(100000)), line, "line win");

    auto info = win(100000);
    info.freeSpinning = true;
    line.erase("FlyCoinsATL");
    // Without the flying coins the line win is over half a second sooner.
    line["end"] = 2.5f;
    expectMoments(play(info), line, "line win in free spins");

    info = win(100000);
    makeBigWin(info, 3.5f, 4.5f);
    addFreeSpins(info);
    // The shows of 3.5 and 4.5 seconds end at 7.5. The mask then takes 0.3 to fade in, the free
    // spins 5, and the mask 0.3 to fade out: 7.8, 12.8 and 13.1. No coins fly and no outline is
    // drawn beside a big win.
    expectMoments(play(info),
                  {{"AddCoinsATL", 0},
                   {"WinLinATL", 0},
                   {"ScrollWinNumATL", 0},
                   {"BigWinATL", 0},
                   {"RollResultATL:MaskFadeInATL", 7.5f},
                   {"WinFreeSpinATL", 7.8f},
                   {"RollResultATL:MaskFadeOutATL", 12.8f},
                   {"end", 13.1f}},
                  "big win and free spins");

    info = win(100000);
    addBonusGame(info);
    // The mask fades in at once, as there is no big win to wait for: 0.3, then 5 seconds of bonus,
    // then 0.3 again make 5.6. The coins do not fly here either.
    expectMoments(play(info),
                  {{"AddCoinsATL", 0},
                   {"WinLinATL", 0},
                   {"ScrollWinNumATL", 0},
                   {"OutlineATL", 0},
                   {"RollResultATL:MaskFadeInATL", 0},
                   {"WinBonusATL", 0.3f},
                   {"RollResultATL:MaskFadeOutATL", 5.3f},
                   {"end", 5.6f}},
                  "bonus game");
}

TEST_F(ResultTest, BigWinsCountWhileTheirShowsPlay) {
    struct {
        float big, super, mega, counting, end;
    } cases[] = {{7, 0, 0, 7, 7.5f}, {3.5f, 4.5f, 0, 6, 7.5f}, {3.5f, 3.5f, 5, 9, 12}};
    for (auto& c : cases) {
        auto info = win(123456789);
        makeBigWin(info, c.big, c.super, c.mega);
        auto* bigWin = BigWinATL::createATL(info.bigWin, "BigWinATL");
        EXPECT_FLOAT_EQ(bigWin->getNumIncDuration(), c.counting);
        bigWin->retain();
        bigWin->begin();
        run(*bigWin, 30);
        EXPECT_NEAR(bigWin->getLifeTime(), c.end, 0.1f);
        // Nothing may be held back any more once the show is over.
        EXPECT_EQ(HandlerRole::getInstance()->getAddCoinsForDisplay(), 0);
        bigWin->release();
    }
}

// Whatever brings the coins to the counter, and however it is cut short.
TEST_F(ResultTest, ShowsEveryCoinInTheEnd) {
    constexpr int64_t COINS = 1234567;
    const auto* role = HandlerRole::getInstance();
    struct {
        const char* name;
        std::function<void(RollResultATL::INFO_tag&)> change;
    } wins[] = {
        {"flight", [](auto& info) {}},
        {"big win", [&](auto& info) { makeBigWin(info, 3.5f, 3.5f, 5); }},
        {"bonus game", [&](auto& info) { addBonusGame(info); }},
        {"nothing to see", [](auto& info) { info = {}; }},
    };
    for (auto& c : wins) {
        // A negative time stands for a result that is not reached at all, 0 for one dropped before
        // its first frame, and 30 for one that plays out.
        for (const float seconds : {-1.0f, 0.0f, 1.5f, 4.0f, 30.0f}) {
            const int64_t before = role->getCoinsForDisplay();
            auto info = win(COINS);
            c.change(info);
            auto* loop = new TimeLine("loop");
            loop->retain();
            // For the negative case the result is put 60 seconds into the loop and only one second
            // is played.
            loop->addSubTimeLine(RollResultATL::createATL(info, "RollResultATL"), nullptr, seconds < 0 ? 60 : 0);
            loop->begin();
            // Creating and beginning the show must not give the win away yet.
            EXPECT_EQ(role->getCoinsForDisplay(), before);
            run(*loop, seconds < 0 ? 1 : seconds);
            loop->release();  // the player leaves, or spins again
            EXPECT_EQ(role->getCoinsForDisplay(), before + COINS) << c.name << " " << seconds;
            EXPECT_EQ(role->getCoinsForDisplay(), role->getCoins());
            // None of the effects may outlive the show, whichever part was running when it was
            // released.
            EXPECT_EQ(FlyCoinParticle::getTotalInst() + NumIncreasingParticle::getTotalInst() +
                          ScreenTextParticle::getTotalInst() + OutlineParticle::getTotalInst(),
                      0)
                << c.name << " " << seconds;
            EXPECT_FALSE(room->getPanelMask()->isVisible());
        }
    }
}

TEST_F(ResultTest, CountsTheWinOnTopOfWhatWasWonBefore) {
    auto info = win(100000);
    // 50,000 from earlier free spins are on the counter as 500 before the count of the new 1,000
    // begins.
    info.scrollWinNum.freeSpinCoins = 50000;
    auto* result = RollResultATL::createATL(info, "RollResultATL");
    result->retain();
    result->begin();
    run(*result, FRAME);
    EXPECT_EQ(bar->getLblWin()->getText(), "500");
    run(*result, 1);
    EXPECT_TRUE(room->getPanelWinTip()->isVisible());
    // About halfway through a count of roughly two seconds. The figure is still below 1,000 here,
    // so it has no comma at which stoi would stop.
    EXPECT_NEAR(std::stoi(room->getLbWinTipCoins()->getText()), 500, 20);
    run(*result, 1.2f);
    EXPECT_EQ(room->getLbWinTipCoins()->getText(), "1,000");
    // The tip shows this win alone, the bar adds the earlier 500 to it.
    EXPECT_EQ(bar->getLblWin()->getText(), "1,500");
    EXPECT_TRUE(bar->getLabWinTitle()->isVisible());
    run(*result, 0.5f);
    EXPECT_FALSE(room->getPanelWinTip()->isVisible());
    result->release();
}

TEST_F(ResultTest, AWonCellLightsUpOnce) {
    auto info = win(0);
    addBonusGame(info);  // on two lines
    auto* result = RollResultATL::createATL(info, "RollResultATL");
    result->retain();
    result->begin();
    run(*result, 1);
    // Both lines contain the cell, so lighting it once per line would give four children instead
    // of two.
    EXPECT_EQ(room->getPanelMask()->getNumChildren(), 2u);  // the icon and its shadow
    // The arguments are column first, then row. The reel's own icon is hidden while its copy lies
    // on the mask, and must come back when the copy goes.
    EXPECT_FALSE(reel->getRollIconFromIndexs(0, 1)->isVisible());
    run(*result, 2);
    EXPECT_EQ(room->getPanelMask()->getNumChildren(), 0u);
    EXPECT_TRUE(reel->getRollIconFromIndexs(0, 1)->isVisible());
    result->release();
}

// The wild of column 1 fills its column, the one of column 3 makes a single icon wild elsewhere.
TEST_F(ResultTest, SpecialWildsAndBoostsLeaveTheFinalIcons) {
    constexpr IconLayout::ICON_INFO_tag WILD{GameDefine::ICON_WILD, 0};
    // Three stages of the same grid: as it landed, after the wilds have spread, and after the
    // boost has turned the 8 in row 1, column 2 into a 7.
    IconLayout landed = layout;
    landed.setIcon(0, 1, WILD);
    landed.setIcon(2, 3, WILD);
    IconLayout changed = landed;
    for (int row = 0; row < 3; ++row) changed.setIcon(row, 1, WILD);
    changed.setIcon(0, 4, WILD);
    IconLayout final = changed;
    final.setIcon(1, 2, {7, 0});

    const auto expectShown = [&](const IconLayout& expected) {
        for (int row = 0; row < 3; ++row) {
            for (int column = 0; column < 5; ++column) {
                const auto* icon = reel->getRollIconFromIndexs(column, row);
                EXPECT_EQ(icon->getIconId(), expected.getIconInfo(row, column)->iconId) << row << " " << column;
                EXPECT_TRUE(icon->isVisible()) << row << " " << column;
            }
        }
        EXPECT_EQ(room->getPanelMask()->getNumChildren(), 0u);
        EXPECT_FALSE(room->getPanelMask()->isVisible());
    };
    // The moments fall into different phases of the show. Wherever it is cut, the release has to
    // bring the reel to the last stage, including the steps not yet played.
    for (const float seconds : {0.1f, 0.5f, 0.95f, 1.2f, 3.0f, 4.5f, 30.0f}) {
        // The round before has left the final icons on the reel, so it starts again from the
        // landed ones.
        reel->setIconLayout(landed);
        auto info = win(0);
        info.wildSpecial = {true, reel.get(), room->getPanelMask(), room->getPanelMask(), landed, changed, THEME};
        info.itemBoost = {true,
                          room->getPanelMask(),
                          room->getPanelMask(),
                          reel.get(),
                          1,
                          2,
                          THEME,
                          *layout.getIconInfo(1, 2),
                          {7, 0},
                          changed,
                          final,
                          {1200, 560}};
        auto* result = RollResultATL::createATL(info, "RollResultATL");
        result->retain();
        result->begin();
        run(*result, seconds);
        if (seconds == 0.95f) {
            EXPECT_EQ(room->getPanelMask()->getNumChildren(), 5u);  // a lit wild, three that flip, one lightning
        }
        result->release();
        expectShown(final);
    }
}

TEST_F(ResultTest, ShowsOneLineAfterTheOther) {
    PostWinATL::INFO_tag info{{{{1, 0, 0, 0}, {GameDefine::ICON_WILD, 0, 1, 1}}, {{7, 0, 1, 1}}},
                              {4, 9},
                              room->getPanelOutline(),
                              reel.get(),
                              LINES};
    LineLinkerParticle* ribbons[2];
    for (int i = 0; i < 2; ++i) {
        // The ribbons are fetched and ended beforehand so that the test has hold of them. This
        // relies on the show using the same linker objects for the same lines.
        ribbons[i] = WinLineATL::getLineLinker(info.winLines[i], LINES, room->getPanelOutline());
        ribbons[i]->end();
    }
    auto* postWin = PostWinATL::createPostWinATL(info, "PostWinATL");
    postWin->retain();
    postWin->begin();
    // A line has its turn for 2.55 seconds, so the checks fall at 1.2, 3.75 and 6.3 seconds. The
    // third turn shows that it starts over with the first line.
    for (const int shown : {0, 1, 0}) {
        run(*postWin, 1.2f);
        EXPECT_TRUE(ribbons[shown]->getHost() && ribbons[shown]->isVisible());
        EXPECT_FALSE(ribbons[1 - shown]->getHost());
        run(*postWin, 1.35f);
    }
    postWin->release();
    // Releasing the show in the middle of a turn has to take its ribbon off the panel too.
    EXPECT_FALSE(ribbons[0]->getHost() || ribbons[1]->getHost());

    info.winLines.clear();
    // Without a line to show no time line is created, so callers must be ready for null.
    EXPECT_EQ(PostWinATL::createPostWinATL(info, ""), nullptr);
}

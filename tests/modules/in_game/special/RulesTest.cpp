/*
 * Checks the rules of the special themes on grids alone, with no columns or drawing: when a near
 * win is announced, when notes turn cats wild, when a wild locks a column, and how much the
 * machines pay back. Grids are written as columns of ids and handed to the theme handlers. These
 * are shared objects that keep state between calls, so the tests of notes and locks reset them at
 * the end.
 */
#include <gtest/gtest.h>

#include "modules/in_game/ageOfSteam/HandlerAgeOfSteam.h"
#include "modules/in_game/newMeowing/HandlerNewMeowing.h"
#include "modules/in_game/zeus/HandlerZeus.h"
#include "server/machines/SpecialTheme.h"
#include "tests/support/Deliver.h"
#include "utils/Localization.h"

namespace {

using ResultIcons = HandlerNewRolling::ResultIcons;

ResultIcons byColumn(const std::vector<std::vector<int>>& columns) {
    ResultIcons icons;
    for (int column = 0; column < std::ssize(columns); ++column) {
        // A column without ids gets no entry at all, and the name is the id in two digits, as 07.
        for (const int icon : columns[column]) icons[column].push_back({icon, formatText("%02d", icon), 0});
    }
    return icons;
}

TEST(SpecialRules, ANearWinNeedsTheIconInEachOfItsColumns) {
    // Scatters are 12 and bonuses 13. Theme 44 wants scatters in columns 0 and 1 and bonuses in 2
    // and 3, so two in one column don't count. In theme 46 a bonus in column 0 goes with an 11 in
    // column 1, not the reverse.
    const struct {
        int theme;
        std::vector<std::vector<int>> columns;
        bool freeSpins, bonus;
    } cases[] = {
        {44, {{12}, {1, 12}, {13}, {1, 1, 13}}, true, true},
        {44, {{12}, {1}, {12}, {13}, {13}}, false, false},
        {44, {{12, 12}, {1}}, false, false},
        {44, {}, false, false},
        {45, {{13}, {13}, {1}}, false, false},
        {45, {{12}, {12, 13}, {13}}, false, true},
        {46, {{13}, {11}}, false, true},
        {46, {{11}, {13}}, false, false},
    };
    for (const auto& c : cases) {
        bool freeSpins = true;
        bool bonus = true;
        const ResultIcons icons = byColumn(c.columns);
        if (c.theme == 44) HandlerAgeOfSteam::getInstance()->judgeNearWinState(icons, freeSpins, bonus);
        if (c.theme == 45) HandlerNewMeowing::getInstance()->judgeNearWinState(icons, freeSpins, bonus);
        if (c.theme == 46) HandlerZeus::getInstance()->judgeNearWinState(icons, freeSpins, bonus);
        EXPECT_EQ(std::pair(freeSpins, bonus), std::pair(c.freeSpins, c.bonus)) << &c - cases;
    }
}

TEST(SpecialRules, EveryThirdNoteTurnsACatWild) {
    IMsgMgr::getInstance()->initialize();
    auto* handler = HandlerNewMeowing::getInstance();
    handler->initialize();
    // Every three notes rename one cat, in the order 10, 9, 8: 8 notes give 8 / 3 = 2. With 14 it
    // stays at three cats, and 7 keeps its name.
    const struct {
        int notes;
        std::string names;
        size_t noteCells;
    } cases[] = {{2, "10 09 08 07 16 ", 1},           {3, "10_01 09 08 07 16 ", 1},
                 {8, "10_01 09_01 08 07 16 ", 1},     {9, "10_01 09_01 08_01 07 16 ", 0},
                 {14, "10_01 09_01 08_01 07 16 ", 0}, {-4, "10 09 08 07 16 ", 1}};
    for (const auto& c : cases) {
        deliver<MsgRollingIconMinigameSpinReturn>([&](auto& m) { m.collectTotal = c.notes; });
        ResultIcons icons = byColumn({{10, 9, 8}, {7, 16}});
        handler->statisticalNoteIconInfo(icons);
        handler->renameTargetIcon(icons);
        std::string names;
        for (const auto& [column, cells] : icons) {
            for (const auto& cell : cells) names += cell.picName + " ";
        }
        EXPECT_EQ(names, c.names) << c.notes;
        EXPECT_EQ(handler->getNoteCells().size(), c.noteCells) << c.notes;
    }
    handler->reset();
    IMsgMgr::getInstance()->terminate();
}

TEST(SpecialRules, AWildLocksAnInnerColumnOnce) {
    auto* zeus = HandlerZeus::getInstance();
    zeus->reset();
    // Columns 0 and 4 are outer ones, and the wild in column 1 lies in row 3, below the window.
    // Column 2 has wilds in rows 0 and 2, so 2 + 8 make the mask 10.
    zeus->getMiningameLockRoller(byColumn({{11, 11, 11}, {1, 1, 1, 11}, {11, 1, 11}, {1}, {11}}));
    ASSERT_EQ(zeus->getLockedRollers().size(), 1u);
    EXPECT_EQ(zeus->getLockedRollers().at(2).rowMask, 10);
    EXPECT_TRUE(zeus->hasNewLock());

    // A further wild in row 1 would add 4, but a locked column keeps its mask.
    zeus->getMiningameLockRoller(byColumn({{1}, {1}, {1, 11, 1}}));
    EXPECT_EQ(zeus->getLockedRollers().at(2).rowMask, 10);
    EXPECT_FALSE(zeus->hasNewLock() || zeus->getLockedRollers().at(2).isNewlyLocked);

    WIN_INFO_tag win;
    win.cells = {{0, 0}, {0, 1}};
    std::map<int, bool> columns;
    zeus->judgeWildIconInWinLine({win}, columns);
    EXPECT_TRUE(columns.empty());
    win.cells.push_back({1, 2});
    zeus->judgeWildIconInWinLine({win}, columns);
    EXPECT_EQ(columns, (std::map<int, bool>{{2, true}}));

    zeus->getMiningameLockRoller(byColumn({{11}, {11}, {1}, {11}, {11}}));
    EXPECT_EQ(zeus->getLockedRollers().size(), 3u);
    zeus->reset();
}

TEST(SpecialMachines, GiveBackMostOfWhatIsBet) {
    std::mt19937 random(1);
    for (const SpecialTheme& theme : SpecialTheme::all()) {
        // Accepts 0.90 to 0.97; the fixed seed starts each run from the same random numbers.
        EXPECT_NEAR(theme.measureReturn(random, 200'000), 0.935, 0.035) << theme.main.id;
    }
}

}  // namespace

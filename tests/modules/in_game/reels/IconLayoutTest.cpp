/*
 * Checks the grid of icon ids behind the reels without any reels or drawing. Cells are written as
 * a list or one at a time, read back, turned into the list of cells of each winning line, and
 * searched by id. Rows and columns outside the grid are tried along the way.
 */
#include "modules/in_game/reels/IconLayout.h"

#include <gtest/gtest.h>

namespace {

TEST(IconLayout, TakesWhatTheAnswerHas) {
    IconLayout layout;
    layout.setIcons(std::vector<IconCell>(20, {1, 2}));  // more cells than the grid has
    layout.setIcons(std::vector<IconCell>{{7, 3}, {8, 4}});
    // An IconCell holds its extra value first and its id second, the reverse of what setIcon
    // takes: {8, 4} reads back as id 4, extra 8.
    EXPECT_EQ(layout.getIconInfo(0, 1)->iconId, 4);
    EXPECT_EQ(layout.getIconInfo(0, 1)->extra, 8);
    EXPECT_EQ(layout.getIconInfo(0, 2)->iconId, 2);  // as it was
    EXPECT_EQ(layout.getIconInfo(2, 4)->iconId, 2);
    for (auto [row, column] : {std::pair{3, 0}, {0, 5}, {-1, 0}, {0, -1}}) {
        EXPECT_EQ(layout.getIconInfo(row, column), nullptr);
        EXPECT_FALSE(layout.setIcon(row, column, {1, 1}));
    }
}

TEST(IconLayout, ListsTheCellsOfWinningLines) {
    IconLayout layout;
    layout.setIcon(1, 0, {GameDefine::ICON_WILD, 0});
    layout.setIcon(0, 1, {9, 5});
    layout.setIcon(2, 4, {9, 0});
    WIN_INFO_tag line;
    line.lineIndex = 6;
    line.cells = {{1, 0}, {0, 1}, {200, 200}};

    IconLayout::IconLines lines(3);
    layout.getWinIconLines(lines, {line});
    // The three lines passed in are replaced, not added to.
    ASSERT_EQ(lines.size(), 1u);
    ASSERT_EQ(lines[0].size(), 3u);
    EXPECT_EQ(lines[0][1].iconId, 9);
    EXPECT_EQ(lines[0][1].extra, 5);
    EXPECT_EQ(lines[0][2].iconId, 0);  // outside the grid
    EXPECT_EQ(lines[0][2].row, 200);
    EXPECT_EQ(IconLayout::getFirstNonWildIconId(lines[0]), 9);
    EXPECT_EQ(IconLayout::getFirstNonWildIconId({{GameDefine::ICON_WILD}, {GameDefine::ICON_WILD}}), 11);
    EXPECT_TRUE(IconLayout::isInWinIconLine(lines, 0, 1));
    EXPECT_FALSE(IconLayout::isInWinIconLine(lines, 2, 4));

    IconLayout::IconDetails found;
    layout.collectIconsById(found, 9);
    ASSERT_EQ(found.size(), 2u);
    EXPECT_EQ(found[1].column, 4);
}

}  // namespace

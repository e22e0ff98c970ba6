/*
 * Checks the geometry of the winning lines: which icon centres a line is drawn through, and how an
 * XML file shifts lines so that they do not cover each other. Icon points and offsets are static
 * state of GameDefine, so each test sets the points it needs before asking for a line.
 */
#include "modules/in_game/GameDefine.h"

#include <gtest/gtest.h>

namespace {

TEST(GameDefine, DrawsALineThroughItsCornersAlone) {
    for (int row = 0; row < GameDefine::ROWS; ++row) {
        for (int column = 0; column < GameDefine::COLUMNS; ++column) {
            // Every cell gets a point of its own, so a wrong row or column cannot go unnoticed.
            GameDefine::setIconPoint(row, column, {column * 100.0f, row * 10.0f});
        }
    }
    const struct {
        int line;
        std::vector<int> columns;
    } cases[] = {{0, {0, 4}}, {3, {0, 2, 4}}, {13, {0, 1, 2, 3, 4}}, {97, {0, 2, 3, 4}}};
    for (auto& c : cases) {
        std::vector<Point> points;
        ASSERT_TRUE(GameDefine::getLinePoints(points, c.line, 25, 1));
        ASSERT_EQ(points.size(), c.columns.size()) << c.line;
        for (size_t i = 0; i < points.size(); ++i) {
            EXPECT_EQ(points[i], GameDefine::getIconPointOfLine(c.line, c.columns[i])) << c.line;
        }
    }
    std::vector<Point> untouched{{1, 1}};
    // Index 99 is past the last line; the call fails and leaves the list as it was.
    EXPECT_FALSE(GameDefine::getLinePoints(untouched, 99, 25, 1));
    EXPECT_EQ(untouched.size(), 1u);
}

TEST(GameDefine, MovesLinesApartAsTheFileSays) {
    GameDefine::setIconPoint(1, 0, {200, 300});
    GameDefine::setIconPoint(1, 4, {900, 300});
    // The file counts lines from 1, so line_id 1 is index 0 in the calls. The second, empty
    // element for 25 lines must not displace the first.
    ASSERT_TRUE(GameDefine::parseLineOffset(R"(<x><LineOffsets max_lines="25">
        <Offset line_id="1" offset_left="-4" offset_right="6" offset_begin="10" left_button="0"/></LineOffsets>
        <LineOffsets max_lines="25"/></x>)"));
    // Both ends lie 120 outside their icons, 200 - 120 = 80 and 900 + 120 = 1020, and the offset
    // moves y from 300 to 312.
    EXPECT_EQ(GameDefine::getBeginLinePoint(0, 25, 2), (Point{80, 312}));
    EXPECT_EQ(GameDefine::getEndLinePoint(0, 25, 2), (Point{1020, 312}));
    EXPECT_TRUE(GameDefine::getLineOffsetInfo(0, 25).left_button);
    EXPECT_FALSE(GameDefine::getLineOffsetInfo(1, 25).left_button);
    // The file has no entry for 50 lines, so y stays at 300.
    EXPECT_EQ(GameDefine::getBeginLinePoint(0, 50, 2), (Point{80, 300}));

    // A failed parse also clears the offsets that were loaded before.
    EXPECT_FALSE(GameDefine::parseLineOffset("no xml"));
    EXPECT_TRUE(GameDefine::getLineOffsets().empty());
}

}  // namespace

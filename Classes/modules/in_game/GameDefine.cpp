/*
 * Holds the pay line tables and works out where the lines run across a grid of 3 rows and 5
 * columns. initialize chooses the scale from the shape of the window and reads the line offsets,
 * which are kept by the number of lines in a room. The cell positions come in through setIconPoint
 * and have to be set before line points are asked for. From there a point is built in steps: the
 * row from LINES, the position of that cell, the offset of the room, and the extension at the
 * ends. All state is static and thus shared by all rooms.
 */
#include "modules/in_game/GameDefine.h"

#include "engine/files/FileSystem.h"
#include "engine/files/Xml.h"
#include "engine/graphics/View.h"
#include "platform/LogUtil.h"

namespace {

constexpr float LINE_END_LENGTH = 120.0f;  // from the outer cells to the number buttons

// As vertex colours have it: red, green, blue and alpha in the order of memory.
constexpr uint32_t rgb(uint32_t code) {
    // Red and blue change places and alpha becomes full: 0x13FEF5 turns into 0xFFF5FE13, which a
    // little-endian machine stores as 13 FE F5 FF.
    return (code >> 16 & 0xff) | (code & 0xff00) | (code & 0xff) << 16 | 0xff000000u;
}

// This checks an index, which starts at 0, and not a line id: 0 to 98 pass, 99 does not.
bool isLine(int line) { return line >= 0 && line < GameDefine::MAX_LINES; }

// The first limit that fits wins, so the tests must go from narrow to wide. A window of 1024 x 768
// (1.333) gets 1.25, 1280 x 800 (1.6) gets 1.1 and 1920 x 1080 (1.778) gets 1.0.
float chooseScale(float aspectRatio) {
    if (aspectRatio < 1.51f) return 1.25f;
    if (aspectRatio < 1.56f) return 1.2f;
    if (aspectRatio < 1.67f) return 1.1f;
    return 1.0f;
}

}  // namespace

// The position in this table is the line index, so the order must not change without LINES_COLOR
// and the offsets. Index 3, {0, 1, 2, 1, 0}, runs from row 0 to row 2 in the middle column and
// back.
const int GameDefine::LINES[MAX_LINES][COLUMNS] = {
    {1, 1, 1, 1, 1}, {0, 0, 0, 0, 0}, {2, 2, 2, 2, 2}, {0, 1, 2, 1, 0}, {2, 1, 0, 1, 2}, {1, 0, 0, 0, 1},
    {1, 2, 2, 2, 1}, {0, 0, 1, 2, 2}, {2, 2, 1, 0, 0}, {1, 2, 1, 0, 1}, {1, 0, 1, 2, 1}, {0, 1, 1, 1, 0},
    {2, 1, 1, 1, 2}, {0, 1, 0, 1, 0}, {2, 1, 2, 1, 2}, {1, 1, 0, 1, 1}, {1, 1, 2, 1, 1}, {0, 0, 2, 0, 0},
    {2, 2, 0, 2, 2}, {0, 2, 2, 2, 0}, {2, 0, 0, 0, 2}, {1, 2, 0, 2, 1}, {1, 0, 2, 0, 1}, {0, 2, 0, 2, 0},
    {2, 0, 2, 0, 2}, {2, 0, 1, 2, 0}, {0, 2, 1, 0, 2}, {0, 2, 1, 2, 0}, {2, 0, 1, 0, 2}, {2, 1, 0, 0, 1},
    {0, 1, 2, 2, 1}, {0, 0, 2, 2, 2}, {2, 2, 0, 0, 0}, {1, 0, 2, 1, 2}, {1, 2, 0, 1, 0}, {0, 1, 0, 1, 2},
    {2, 1, 2, 1, 0}, {1, 2, 2, 0, 0}, {0, 0, 1, 1, 2}, {2, 2, 1, 1, 0}, {2, 0, 0, 0, 0}, {0, 2, 2, 2, 2},
    {2, 2, 2, 2, 0}, {0, 0, 0, 0, 2}, {1, 0, 1, 0, 1}, {1, 2, 1, 2, 1}, {0, 1, 2, 2, 2}, {2, 1, 0, 0, 0},
    {0, 1, 1, 1, 1}, {2, 1, 1, 1, 1}, {0, 0, 0, 0, 1}, {0, 0, 0, 1, 1}, {0, 0, 0, 1, 2}, {0, 0, 1, 0, 0},
    {0, 0, 1, 1, 0}, {0, 0, 1, 1, 1}, {0, 0, 1, 2, 1}, {0, 1, 0, 0, 0}, {0, 1, 0, 1, 1}, {2, 0, 1, 0, 1},
    {0, 2, 1, 2, 1}, {0, 1, 0, 2, 0}, {2, 1, 2, 0, 2}, {0, 1, 1, 1, 2}, {2, 1, 1, 1, 0}, {0, 1, 1, 2, 2},
    {1, 0, 0, 0, 0}, {1, 0, 0, 1, 1}, {1, 0, 0, 1, 2}, {0, 1, 1, 0, 1}, {1, 0, 1, 1, 2}, {1, 0, 1, 2, 2},
    {1, 1, 0, 0, 0}, {1, 1, 0, 0, 1}, {1, 1, 0, 1, 2}, {0, 0, 2, 1, 0}, {1, 1, 1, 0, 0}, {1, 1, 2, 2, 2},
    {2, 2, 2, 2, 1}, {1, 1, 1, 1, 2}, {0, 1, 0, 2, 1}, {1, 2, 2, 2, 2}, {1, 2, 1, 0, 0}, {2, 2, 1, 0, 1},
    {2, 2, 1, 1, 1}, {2, 1, 2, 1, 1}, {0, 0, 0, 2, 0}, {2, 2, 2, 0, 2}, {2, 0, 2, 2, 2}, {0, 2, 0, 0, 0},
    {2, 2, 0, 1, 2}, {1, 0, 1, 1, 1}, {1, 2, 1, 1, 1}, {1, 1, 2, 1, 0}, {2, 1, 2, 2, 2}, {0, 2, 1, 1, 1},
    {2, 0, 1, 1, 1}, {1, 1, 1, 2, 0}, {1, 1, 1, 0, 2}};

// Uses the same index as LINES. A colour does not identify a line: indexes 71 and 72 share one.
const uint32_t GameDefine::LINES_COLOR[MAX_LINES] = {
    rgb(0x13FEF5), rgb(0xB2FB61), rgb(0xD332D1), rgb(0x0704FE), rgb(0x0ED59A), rgb(0x6368F8), rgb(0x15FECF),
    rgb(0x078F01), rgb(0xB8FEC0), rgb(0x93FE04), rgb(0x0ED502), rgb(0xFD9EFE), rgb(0xC7B9FF), rgb(0x0D36FD),
    rgb(0x75FA80), rgb(0x0FB8FE), rgb(0xA7D000), rgb(0xFEFC04), rgb(0xD03BFC), rgb(0xD06CFF), rgb(0x81FEEE),
    rgb(0x909302), rgb(0xFCD36A), rgb(0xFB9B07), rgb(0x1266FE), rgb(0x10FE9C), rgb(0x0B99D5), rgb(0xFCF795),
    rgb(0x6834FD), rgb(0xF73763), rgb(0x4DA4FF), rgb(0x6506B7), rgb(0x9C6609), rgb(0xF750B3), rgb(0xE04400),
    rgb(0x00AF5E), rgb(0xDAC19F), rgb(0x00D2FF), rgb(0x505F00), rgb(0xA80800), rgb(0x1A8C9A), rgb(0x4E4EB3),
    rgb(0x99A970), rgb(0x7FDCD9), rgb(0xCD7300), rgb(0x9B7CFF), rgb(0x00188B), rgb(0xA0A9A0), rgb(0x266600),
    rgb(0xC34364), rgb(0x4848CF), rgb(0xDBAEAB), rgb(0xAC4139), rgb(0x390905), rgb(0xD943B3), rgb(0x75E8B3),
    rgb(0x93B937), rgb(0x3767D3), rgb(0x9FE0F8), rgb(0xA79036), rgb(0x73D7B0), rgb(0x98AAA3), rgb(0xE59956),
    rgb(0xB98EB3), rgb(0x472BB1), rgb(0x3F3467), rgb(0x964863), rgb(0xC7A232), rgb(0xBBF168), rgb(0xC2D2C4),
    rgb(0x035D8C), rgb(0xB2504C), rgb(0xB2504C), rgb(0x5A4107), rgb(0xC5B282), rgb(0x77AD1A), rgb(0x7C5FF9),
    rgb(0x9F699E), rgb(0xD9D319), rgb(0xD96A19), rgb(0x8CCAF8), rgb(0x8CF7F8), rgb(0xAC51B4), rgb(0xAC2772),
    rgb(0x92B518), rgb(0x18B55E), rgb(0x0B7FB5), rgb(0xC7BF82), rgb(0xDCD6A2), rgb(0xDCA2A2), rgb(0xA2DADC),
    rgb(0x4A9FA2), rgb(0x974D9E), rgb(0x9E824D), rgb(0x4D4D9E), rgb(0x8F0035), rgb(0x00358F), rgb(0x095AE4),
    rgb(0x09E4D2)};

// After a success further calls return true without reading anything, even for another file. After
// a failure the flag stays false, so a later call tries again.
bool GameDefine::initialize(const std::string& lineOffsetFile) {
    if (m_isInitialized) return true;
    Size window = engine::View::getInstance().getSize();
    float aspectRatio = window.height > 0 ? window.width / window.height : 1.0f;
    // The scale is set before the file is read, so it holds even if the offsets cannot be loaded.
    m_fScale = chooseScale(aspectRatio);
    LogUtil::getInstance()->info("window %.0f x %.0f, aspect ratio %.3f", window.width, window.height, aspectRatio);

    auto text = engine::FileSystem::getInstance().readText(lineOffsetFile);
    if (!text) {
        LogUtil::getInstance()->error("load line offset xml file failed %s", lineOffsetFile.c_str());
        return false;
    }
    if (!parseLineOffset(text->c_str())) {
        LogUtil::getInstance()->error("parse line offset xml file failed %s", lineOffsetFile.c_str());
        return false;
    }
    m_isInitialized = true;
    return true;
}

bool GameDefine::parseLineOffset(const char* text) {
    // The old offsets go first. After a failed parse the map is empty, and getLineOffsetInfo
    // answers with zeros.
    m_LineOffsetMap.clear();
    if (!text) return false;
    engine::XmlDocument document(text, "line offsets");
    if (!document.getRoot()) return false;
    for (auto& block : document.getRoot().getChildren("LineOffsets")) {
        LINE_OFFSETS_tag lines;
        lines.max_lines = block.getInt("max_lines");
        for (auto& offset : block.getChildren("Offset")) {
            // getLineOffsetInfo finds an entry by its position and not by line_id, so the file has
            // to list the lines in index order without gaps. For the two buttons the mere presence
            // of the attribute counts, whatever its value.
            lines.offsets.push_back({.line_id = offset.getInt("line_id"),
                                     .offset_left = offset.getInt("offset_left"),
                                     .offset_right = offset.getInt("offset_right"),
                                     .offset_begin = offset.getInt("offset_begin"),
                                     .offset_end = offset.getInt("offset_end"),
                                     .left_button = offset.hasAttribute("left_button"),
                                     .right_button = offset.hasAttribute("right_button")});
        }
        // insert keeps what is there, so of two blocks with the same max_lines the first one wins.
        m_LineOffsetMap.insert({lines.max_lines, lines});
    }
    return true;
}

Size GameDefine::getIconSize(float scale) { return {m_iconSize.width * scale, m_iconSize.height * scale}; }

// Neither this nor setIconPoint checks the range; the caller has to, for instance with isCell.
const Point& GameDefine::getIconPoint(int row, int column) { return m_IconPoints[row][column]; }

void GameDefine::setIconPoint(int row, int column, const Point& point) { m_IconPoints[row][column] = point; }

const Point& GameDefine::getIconPointOfLine(int line, int column) { return m_IconPoints[LINES[line][column]][column]; }

// Only y moves, and the middle column keeps its place. With offset_left 10 and scale 1.25, columns
// 0 and 1 shift by 12.5.
Point GameDefine::getIconPointOfLineWithOffset(int line, int column, int maxLines, float scale) {
    Point point = getIconPointOfLine(line, column);
    auto& offset = getLineOffsetInfo(line, maxLines);
    if (column < 2) point.y += offset.offset_left * scale;
    if (column > 2) point.y += offset.offset_right * scale;
    return point;
}

// The point of column 0 already contains offset_left, and offset_begin comes on top: with 10 and 4
// at scale 1.25, y changes by 12.5 + 5 = 17.5. The 120 units in x are not scaled.
Point GameDefine::getBeginLinePoint(int line, int maxLines, float scale) {
    Point point = getIconPointOfLineWithOffset(line, 0, maxLines, scale);
    return {point.x - LINE_END_LENGTH, point.y + getLineOffsetInfo(line, maxLines).offset_begin * scale};
}

// Mirrors getBeginLinePoint at the last column, with offset_right and offset_end.
Point GameDefine::getEndLinePoint(int line, int maxLines, float scale) {
    Point point = getIconPointOfLineWithOffset(line, COLUMNS - 1, maxLines, scale);
    return {point.x + LINE_END_LENGTH, point.y + getLineOffsetInfo(line, maxLines).offset_end * scale};
}

// A bad line index returns false and leaves points as it was; otherwise the former content is
// replaced.
bool GameDefine::getLinePoints(std::vector<Point>& points, int line, int maxLines, float scale) {
    if (!isLine(line)) return false;
    points.clear();
    const int* rows = LINES[line];
    for (int column = 0; column < COLUMNS; ++column) {
        bool isEnd = column == 0 || column == COLUMNS - 1;
        // A column whose row lies halfway between its neighbours adds no bend and is left out. {0,
        // 1, 2, 1, 0} keeps columns 0, 2 and 4, and {1, 1, 1, 1, 1} keeps just the two ends. isEnd
        // is tested first, which keeps the neighbours within the array.
        if (isEnd || 2 * rows[column] != rows[column - 1] + rows[column + 1]) {
            points.push_back(getIconPointOfLineWithOffset(line, column, maxLines, scale));
        }
    }
    return true;
}

uint32_t GameDefine::getLineColor(int line) { return LINES_COLOR[line]; }

// An unknown room or line gives a record of zeros, so callers can add the offsets without a check.
// The reference may point into the map and must not be kept across parseLineOffset, which clears
// it.
const GameDefine::OFFSET_INFO_tag& GameDefine::getLineOffsetInfo(int line, int maxLines) {
    static const OFFSET_INFO_tag none;
    auto found = m_LineOffsetMap.find(maxLines);
    if (found == m_LineOffsetMap.end()) return none;
    auto& offsets = found->second.offsets;
    return line >= 0 && line < static_cast<int>(offsets.size()) ? offsets[line] : none;
}

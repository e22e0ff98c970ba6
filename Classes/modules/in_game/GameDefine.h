#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "engine/base/Types.h"

// The geometry that the standard slot rooms share: pay lines, their colours, the cells of the result grid.
class GameDefine {
  public:
    static constexpr int ROWS = 3;
    static constexpr int COLUMNS = 5;
    static constexpr int MAX_LINES = 99;
    static constexpr float DEFAULT_ICON_WIDTH = 158.0f;
    enum ICON : int { FIRST_HIGH_ICON = 6, ICON_WILD = 11, ICON_SCATTER = 12, ICON_BONUS = 13, ICON_JACKPOT = 14 };
    enum THEME : int {
        THEME_VIKING = 43,
        THEME_AGE_OF_STEAM = 44,
        THEME_NEW_MEOWING = 45,
        THEME_ZEUS = 46,
    };

    // As the scripts of bonus games know them.
    static constexpr int MAX_LINE = MAX_LINES;
    static constexpr int UI_MAX_LINE = 9;
    static constexpr int NUM_ROLLERS = COLUMNS;
    static constexpr int NUM_VISIBLE_ROW = ROWS;
    static constexpr int NUM_DISPLAY_ICONS = ROWS;
    static constexpr int ICON_INDICATOR_WIDTH = 64;
    static constexpr int ICON_INDICATOR_HEIGHT = 64;
    static constexpr int MOVIE_CLIP_NUM_FRAME_DEFAULT = 8;
    static constexpr int MOVIE_CLIP_FPS = 24;
    static constexpr int NUM_ICONS = 13;
    static constexpr int NUM_SPECIAL_ICON = 3;
    static constexpr int NUM_FRAME_ICONS = 12;
    static constexpr int MAX_BET = 10;
    static constexpr int NUM_AUTOSPIN_SET = 4;
    static constexpr int INVALID_THEME_ID = 0;
    static constexpr int DEFAULT_THEME_ID = 34;
    enum ICON_ID : int {
        ICON_ID_INVALID = 0,
        ICON_ID_LOW1,
        ICON_ID_LOW2,
        ICON_ID_LOW3,
        ICON_ID_LOW4,
        ICON_ID_LOW5,
        ICON_ID_HIGH1 = FIRST_HIGH_ICON,
        ICON_ID_HIGH2,
        ICON_ID_HIGH3,
        ICON_ID_HIGH4,
        ICON_ID_HIGH5,
        ICON_ID_WILD = ICON_WILD,
        ICON_ID_SCATTER = ICON_SCATTER,
        ICON_ID_BONUS = ICON_BONUS,
    };

    // Where a room of so many lines draws one of them, in design units.
    struct OFFSET_INFO_tag {
        int line_id = 0;
        int offset_left = 0;   // columns 0 and 1
        int offset_right = 0;  // columns 3 and 4
        int offset_begin = 0;
        int offset_end = 0;
        bool left_button = false;  // the number button stands on the left
        bool right_button = false;
    };
    struct LINE_OFFSETS_tag {
        int max_lines = 0;
        std::vector<OFFSET_INFO_tag> offsets;  // by line index
    };

    // What comes from the server becomes an index only after these.
    static constexpr bool isCell(int row, int column) {
        return row >= 0 && row < ROWS && column >= 0 && column < COLUMNS;
    }
    // So small that it can be multiplied with any number of lines, and with any rate.
    static constexpr bool isBet(int64_t bet) { return bet >= 0 && bet <= 1'000'000'000'000; }
    static constexpr bool isLineId(int lineId) { return lineId >= 1 && lineId <= MAX_LINES; }

    static const int LINES[MAX_LINES][COLUMNS];  // the row of each column; a line index is the line id less 1
    static const uint32_t LINES_COLOR[MAX_LINES];

    static bool initialize(const std::string& lineOffsetFile);
    static bool parseLineOffset(const char* text);

    static float getScale() { return m_fScale; }
    static Size getIconSize(float scale);
    static const Point& getIconPoint(int row, int column);
    static void setIconPoint(int row, int column, const Point& point);
    static const Point& getIconPointOfLine(int line, int column);
    static Point getIconPointOfLineWithOffset(int line, int column, int maxLines, float scale);
    static Point getBeginLinePoint(int line, int maxLines, float scale);
    static Point getEndLinePoint(int line, int maxLines, float scale);
    static bool getLinePoints(std::vector<Point>& points, int line, int maxLines, float scale);
    static uint32_t getLineColor(int line);
    static const std::map<int, LINE_OFFSETS_tag>& getLineOffsets() { return m_LineOffsetMap; }
    static const OFFSET_INFO_tag& getLineOffsetInfo(int line, int maxLines);

    // Its bonus game comes without a script package.
    static bool judageIsNoScriptMinigame(int themeId) { return themeId == THEME_AGE_OF_STEAM; }

  private:
    static inline float m_fScale = 1.0f;  // of the reel area, by the screen's aspect ratio
    static inline Size m_iconSize{DEFAULT_ICON_WIDTH, DEFAULT_ICON_WIDTH};
    static inline Point m_IconPoints[ROWS][COLUMNS];
    static inline std::map<int, LINE_OFFSETS_tag> m_LineOffsetMap;
    static inline bool m_isInitialized = false;
};

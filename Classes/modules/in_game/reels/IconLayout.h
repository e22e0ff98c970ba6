#pragma once

#include <span>
#include <vector>

#include "modules/in_game/HandlerGame.h"

// A grid of icons, row by row from the top: the outcome of a spin.
class IconLayout {
  public:
    struct ICON_INFO_tag {
        int iconId = 0;
        int extra = 0;  // comes from the server with the icon
    };
    struct ICON_DETAIL_INFO_tag {
        int iconId = 0;
        int extra = 0;
        int row = 0;
        int column = 0;
    };
    using IconDetails = std::vector<ICON_DETAIL_INFO_tag>;
    using IconLines = std::vector<IconDetails>;  // the winning cells, line by line

    IconLayout() : IconLayout(GameDefine::ROWS, GameDefine::COLUMNS) {}
    IconLayout(int rows, int columns);
    virtual ~IconLayout() = default;
    void reset(int rows, int columns);

    int getRow() const { return m_rows; }
    int getColumn() const { return m_columns; }
    int getIndex(int row, int column) const { return row * m_columns + column; }
    const ICON_INFO_tag* getIconInfo(int row, int column) const;  // null outside
    bool setIcon(int row, int column, const ICON_INFO_tag& info);
    void setIcons(std::span<const IconCell> cells);  // as many as there are

    void collectIconsById(IconDetails& icons, int iconId) const;
    void getWinIconLines(IconLines& lines, const std::vector<WIN_INFO_tag>& winLines) const;
    static void getWinLines(std::vector<int>& lines, const std::vector<WIN_INFO_tag>& winLines);  // line indexes
    static bool isInWinIconLine(const IconLines& lines, int row, int column);
    static int getFirstNonWildIconId(const IconDetails& cells);  // the wild when there is no other

  private:
    std::vector<ICON_INFO_tag> m_icons;
    int m_rows;
    int m_columns;
};

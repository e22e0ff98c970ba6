/*
 * Keeps the icons of a spin in one flat vector, row after row, and answers questions about them.
 * Access to single cells goes through getIconInfo, which does the range check. Win lines given as
 * positions are turned into lists of icons, which isInWinIconLine can then search for a cell.
 */
#include "modules/in_game/reels/IconLayout.h"

#include <algorithm>

IconLayout::IconLayout(int rows, int columns) { reset(rows, columns); }

// Drops all icons, and treats negative sizes as 0, which gives an empty grid.
void IconLayout::reset(int rows, int columns) {
    m_rows = std::max(rows, 0);
    m_columns = std::max(columns, 0);
    m_icons.assign(static_cast<size_t>(m_rows) * m_columns, {});
}

const IconLayout::ICON_INFO_tag* IconLayout::getIconInfo(int row, int column) const {
    const bool inside = row >= 0 && row < m_rows && column >= 0 && column < m_columns;
    // In a grid of 5 columns, row 1 and column 2 give index 1 * 5 + 2 = 7. The pointer leads into
    // m_icons, so it must not be kept across a reset.
    return inside ? &m_icons[getIndex(row, column)] : nullptr;
}

bool IconLayout::setIcon(int row, int column, const ICON_INFO_tag& info) {
    if (!getIconInfo(row, column)) return false;
    m_icons[getIndex(row, column)] = info;
    return true;
}

void IconLayout::setIcons(std::span<const IconCell> cells) {
    // Cells must come row by row. Surplus ones are ignored, and when there are too few, the
    // remaining icons keep their old values.
    const size_t count = std::min(cells.size(), m_icons.size());
    for (size_t i = 0; i < count; ++i) m_icons[i] = {cells[i].iconId, cells[i].extra};
}

void IconLayout::collectIconsById(IconDetails& icons, int iconId) const {
    for (int row = 0; row < m_rows; ++row) {
        for (int column = 0; column < m_columns; ++column) {
            const ICON_INFO_tag& icon = m_icons[getIndex(row, column)];
            // Appends without clearing, so that several ids can be gathered in one list; the
            // caller empties it when needed.
            if (icon.iconId == iconId) icons.push_back({icon.iconId, icon.extra, row, column});
        }
    }
}

void IconLayout::getWinIconLines(IconLines& lines, const std::vector<WIN_INFO_tag>& winLines) const {
    lines.clear();
    for (const WIN_INFO_tag& line : winLines) {
        IconDetails& icons = lines.emplace_back();
        for (const CellPosition& cell : line.cells) {
            const ICON_INFO_tag* icon = getIconInfo(cell.row, cell.column);
            // A position outside the grid still gets an entry, with id 0 and extra 0, so each list
            // stays as long as its win line and in the same order.
            icons.push_back({icon ? icon->iconId : 0, icon ? icon->extra : 0, cell.row, cell.column});
        }
    }
}

void IconLayout::getWinLines(std::vector<int>& lines, const std::vector<WIN_INFO_tag>& winLines) {
    lines.clear();
    for (const WIN_INFO_tag& line : winLines) lines.push_back(line.lineIndex);
}

// Compares positions alone, not ids, and gives false when there are no lines.
bool IconLayout::isInWinIconLine(const IconLines& lines, int row, int column) {
    return std::any_of(lines.begin(), lines.end(), [&](const IconDetails& icons) {
        return std::any_of(icons.begin(), icons.end(),
                           [&](const auto& icon) { return icon.row == row && icon.column == column; });
    });
}

int IconLayout::getFirstNonWildIconId(const IconDetails& cells) {
    const auto found =
        std::find_if(cells.begin(), cells.end(), [](const auto& icon) { return icon.iconId != GameDefine::ICON_WILD; });
    // The order of the cells decides, not how often an icon occurs. An empty list ends here too
    // and gives the wild.
    return found == cells.end() ? GameDefine::ICON_WILD : found->iconId;
}

/*
 * Forwards requests about a cell to the column that holds it. A column number outside the reels
 * and a null column are treated alike: position queries return false and leave the point
 * untouched, and the other calls do nothing.
 */
#include "modules/in_game/reels/GameReel.h"

#include "modules/in_game/reels/IRoller.h"

IRoller* GameReel::getColumnAt(int column) const {
    return column >= 0 && column < static_cast<int>(m_columns.size()) ? m_columns[column] : nullptr;
}

// The return value speaks for the column alone. A row outside the windows still gives true, with
// the column's own position.
bool GameReel::getIconScreenPos(int column, int row, Point& point) const {
    const IRoller* roller = getColumnAt(column);
    if (roller) point = roller->getIconScreenPosition(row);
    return roller != nullptr;
}

bool GameReel::getIconCenterScreenPos(int column, int row, Point& point) const {
    const IRoller* roller = getColumnAt(column);
    if (roller) point = roller->getIconScreenCenterPosition(row);
    return roller != nullptr;
}

void GameReel::setIconVisable(int column, int row, bool visible) {
    if (IRoller* roller = getColumnAt(column)) roller->setIconVisable(row, visible);
}

void GameReel::resetRoller() {
    for (IRoller* column : m_columns) {
        if (column) column->resetRoller();
    }
}

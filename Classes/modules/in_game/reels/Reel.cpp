/*
 * Keeps the grid of icons in m_layout and passes changes on to the display methods that a derived
 * reel supplies.
 */
#include "modules/in_game/reels/Reel.h"

bool Reel::setIcon(int row, int column, const IconLayout::ICON_INFO_tag& info) {
    // If the layout refuses the cell, the display is left as it was.
    return m_layout.setIcon(row, column, info) && setDisplayIcon(row, column, info);
}

bool Reel::setIconLayout(const IconLayout& layout) {
    if (layout.getRow() != getRow() || layout.getColumn() != getColumn()) return false;
    for (int row = 0; row < getRow(); ++row) {
        for (int column = 0; column < getColumn(); ++column) setIcon(row, column, *layout.getIconInfo(row, column));
    }
    return true;
}

void Reel::noteResult(const IconLayout& layout) {
    for (int row = 0; row < getRow(); ++row) {
        for (int column = 0; column < getColumn(); ++column) {
            const auto* icon = layout.getIconInfo(row, column);
            // An iconId of 0 counts as no icon, so the cell keeps what it had.
            if (icon && icon->iconId != 0) m_layout.setIcon(row, column, *icon);
        }
    }
}

void Reel::showAllIcons() {
    for (int row = 0; row < getRow(); ++row) {
        for (int column = 0; column < getColumn(); ++column) setIconVisibility(row, column, true);
    }
}

/*
 * Turns calls about a row and a column of the reels into calls on the panel of that column. A
 * position outside the reels is met with false, null or no action. initIcons fills the columns and
 * reports what they then show, while createRollingATL makes the timeline that sets them rolling.
 * Calls that name no column, such as those that stop an animation, go to the whole list.
 */
#include "modules/in_game/reels/NReel.h"

#include <algorithm>

#include "modules/in_game/reels/NRollingATL.h"
#include "modules/in_game/reels/PanelRoller.h"
#include "modules/in_game/reels/RollIcon.h"

NReel::NReel(const std::vector<PanelRoller*>& columns, int rows, int rollingType)
    : Reel(rows, static_cast<int>(columns.size())), m_columns(columns), m_rollingType(rollingType) {}

PanelRoller* NReel::getColumnAt(int column) const {
    return column >= 0 && column < getRollerNum() ? m_columns[column] : nullptr;
}

PanelRoller* NReel::getColumnOf(int row, int column) const {
    // Checks the row as well, which getColumnAt leaves to the panel. The win animations use
    // getColumnAt and so pass their row on unchecked.
    return row >= 0 && row < getRow() ? getColumnAt(column) : nullptr;
}

bool NReel::getIconCenterScreenPos(int row, int column, Point& point) {
    // A cell outside the reels leaves point as the caller had it.
    const PanelRoller* roller = getColumnOf(row, column);
    if (roller) point = roller->getIconScreenCenterPosition(row);
    return roller != nullptr;
}

bool NReel::getIconScreenPos(int row, int column, Point& point) {
    const PanelRoller* roller = getColumnOf(row, column);
    if (roller) point = roller->getIconScreenPosition(row);
    return roller != nullptr;
}

void NReel::setIconVisibility(int row, int column, bool visible) {
    if (PanelRoller* roller = getColumnOf(row, column)) roller->showIcon(row, visible);
}

void NReel::initIcons(int themeId, const std::vector<int>& restIds, const std::vector<int>& rollingIds) {
    for (PanelRoller* column : m_columns) {
        // The column copies both lists, so the addresses need to hold just for this call.
        column->initIcons(themeId, static_cast<int>(restIds.size()), &rollingIds, &restIds);
    }
    IconLayout shown(getRow(), getColumn());
    // The columns drew their icons at random, so the layout is read back from them. It goes row by
    // row: with 5 columns, cell 7 is row 1, column 2.
    for (int cell = 0; cell < getRow() * getColumn(); ++cell) {
        const int row = cell / getColumn();
        const int column = cell % getColumn();
        if (const RollIcon* icon = getRollIconFromIndexs(column, row)) shown.setIcon(row, column, {icon->getIconId()});
    }
    noteResult(shown);
}

void NReel::comeToRest() {
    for (PanelRoller* column : m_columns) {
        // Ends a roll at once and draws new resting icons; the column sends no ROLL_END for it.
        column->reset();
        // reset drops the style under a condition of its own, so it is dropped here in either
        // case.
        column->resetRollerBgStyle();
    }
}

Size NReel::getIconSize() { return GameDefine::getIconSize(GameDefine::getScale()); }

RollingATL* NReel::createRollingATL(const RollingATL::PRE_SPIN_INFO_tag& info) {
    // Making the timeline already starts the columns. A rolling type other than these two gives
    // null.
    if (m_rollingType == ROLLING_PVP) return new NRollingATL(info, m_columns, "NRollingATL");
    if (m_rollingType == ROLLING_STANDARD) return new VolatileRollingATL(info, m_columns, "VolatileRollingATL");
    return nullptr;
}

void NReel::playLowWinIconAnimation(int row, int column) {
    if (PanelRoller* roller = getColumnAt(column)) roller->runLowWinIconAnimation(row);
}

void NReel::stopLowWinIconAnimation() {
    for (PanelRoller* column : m_columns) column->removeLowWinIconAction();
}

void NReel::playHighWinIconAnimation(int row, int column) {
    if (PanelRoller* roller = getColumnAt(column)) roller->runHighWinIconAnimation(row);
}

void NReel::stopHighWinIconAnimation() {
    for (PanelRoller* column : m_columns) column->removeHighWinIconAction();
}

void NReel::playWildIconAnimation(int row, int column) {
    if (PanelRoller* roller = getColumnAt(column)) roller->runWildIconAnimation(row);
}

void NReel::stopWildIconAnimation() {
    for (PanelRoller* column : m_columns) column->removeWildAction();
}

bool NReel::setDisplayIcon(int row, int column, const IconLayout::ICON_INFO_tag& info) {
    PanelRoller* roller = getColumnOf(row, column);
    // False outside the reels, with nothing changed. Of info, just the icon id is used.
    return roller && roller->setSpecialIcon(row, info.iconId);
}

void NReel::setRollerBgStyle(int column, const std::string& styleName) {
    if (PanelRoller* roller = getColumnAt(column)) roller->setRollerBgStyle(styleName);
}

void NReel::resetRollerBgStyle() {
    for (PanelRoller* column : m_columns) column->resetRollerBgStyle();
}

void NReel::setRollerBgClearState(bool clear) {
    for (PanelRoller* column : m_columns) column->setClearRollerBgState(clear);
}

void NReel::setRollersSpeedFactor(int firstColumn, float factor) {
    // A negative first column means the whole reel; one past the end changes nothing.
    for (int i = std::max(firstColumn, 0); i < getRollerNum(); ++i) m_columns[i]->setSpeedFactor(factor);
}

void NReel::setRollerOutLine(int column, const std::string& particleFile) {
    if (PanelRoller* roller = getColumnAt(column)) roller->addRollerOutLine(particleFile);
}

void NReel::endSoundControl(int column, bool scatterSound, bool bonusSound) {
    if (PanelRoller* roller = getColumnAt(column)) roller->endSoundControl(scatterSound, bonusSound);
}

RollIcon* NReel::getRollIconFromIndexs(int column, int row) const {
    const PanelRoller* roller = getColumnAt(column);
    // Row -1 reaches the icon above the visible rows, which the methods built on getColumnOf
    // refuse.
    return roller ? roller->getRollIconFromRowIndex(row) : nullptr;
}

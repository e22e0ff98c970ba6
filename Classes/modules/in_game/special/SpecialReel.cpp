/*
 * Passes the calls for the whole reel area on to the columns, which it doesn't own and which have
 * to outlive it. initIcons() hands out the strips, createRollingATL() exchanges them when another
 * reel type applies, and m_reelType remembers which type the columns hold. Strips are numbered
 * from 1, columns and results from 0. Numbers outside the reels find no column and are skipped.
 */
#include "modules/in_game/special/SpecialReel.h"

#include "modules/in_game/special/SpecialThemeDefine.h"

SpecialReel::SpecialReel(const std::vector<SpecialRoller*>& columns, int rows)
    : Reel(rows, static_cast<int>(columns.size())), m_columns(columns) {}

SpecialRoller* SpecialReel::getColumnAt(int column) const {
    return column >= 0 && column < getColumn() ? m_columns[column] : nullptr;
}

void SpecialReel::initIcons(int themeId, const HandlerNewRolling::RollerIcons& strips, TimeLine* host) {
    // Stored now, so that the next spin exchanges the strips only if the type has changed since.
    m_reelType = updateReelType();
    for (const auto& [number, strip] : strips) {
        // Strip 1 goes to column 0; a strip 0 would ask for column -1 and get null.
        SpecialRoller* column = getColumnAt(number - 1);
        if (column) column->initIcons(themeId, SpecialThemeDefine::ICON_WINDOWS, strip, number - 1, host, m_isMainGame);
    }
}

void SpecialReel::showResult(const HandlerNewRolling::ResultIcons& icons) {
    for (const auto& [index, cells] : icons) {
        SpecialRoller* column = getColumnAt(index);
        if (!column) continue;
        column->setResultIconInfo(0, cells);
        // Needs the call above first: it works with the target and the pending cells stored there.
        column->comeToRest();
    }
}

HandlerNewRolling::ResultIcons SpecialReel::getResult() const {
    HandlerNewRolling::ResultIcons icons;
    // Keyed from 0, as showResult() expects it.
    for (int index = 0; index < getColumn(); ++index) icons[index] = m_columns[index]->getResult();
    return icons;
}

void SpecialReel::resetRoller() {
    for (SpecialRoller* column : m_columns) column->resetRoller();
}

void SpecialReel::comeToRest() {
    for (SpecialRoller* column : m_columns) column->comeToRest();
}

void SpecialReel::spinResetRoller() {
    for (SpecialRoller* column : m_columns) column->spinResetRoller();
}

// Free spins, a full collection and an unlocked feature each have strips of their own.
RollingATL* SpecialReel::createRollingATL(const RollingATL::PRE_SPIN_INFO_tag& info) {
    if (const auto type = updateReelType(); type != m_reelType) {
        m_reelType = type;
        HandlerNewRolling::RollerIcons strips;
        HandlerNewRolling::getInstance()->getRollerIconFromReelType(strips, type);
        for (const auto& [number, strip] : strips) {
            SpecialRoller* column = getColumnAt(number - 1);
            // A column has no strip before initIcons() and after resetRoller(), and such a column
            // is left empty.
            if (column && !column->getStrip().empty()) updateIcons(*column, strip);
        }
    }
    // Comes last, so that the spin is built on columns that already have the new strips.
    return createSpinATL(info);
}

bool SpecialReel::getIconCenterScreenPos(int row, int column, Point& point) {
    const SpecialRoller* roller = getColumnAt(column);
    // When the answer is false, point keeps what the caller had in it.
    if (roller) point = roller->getIconScreenCenterPosition(row);
    return roller != nullptr;
}

bool SpecialReel::getIconScreenPos(int row, int column, Point& point) {
    const SpecialRoller* roller = getColumnAt(column);
    if (roller) point = roller->getIconScreenPosition(row);
    return roller != nullptr;
}

void SpecialReel::setIconVisibility(int row, int column, bool visible) {
    if (SpecialRoller* roller = getColumnAt(column)) roller->setIconVisable(row, visible);
}

// The general size; a column with a sample picture in its layout may draw its icons in another.
Size SpecialReel::getIconSize() { return GameDefine::getIconSize(GameDefine::getScale()); }

void SpecialReel::playLowWinIconAnimation(int row, int column) {
    // Only the column is checked here; the roller itself decides whether the row can be animated.
    if (SpecialRoller* roller = getColumnAt(column)) roller->playLowWinIconAnimation(row);
}

void SpecialReel::playHighWinIconAnimation(int row, int column) {
    if (SpecialRoller* roller = getColumnAt(column)) roller->playHighWinIconAnimation(row);
}

void SpecialReel::playWildIconAnimation(int row, int column) {
    if (SpecialRoller* roller = getColumnAt(column)) roller->playWildIconAnimation(row);
}

void SpecialReel::stopLowWinIconAnimation() {
    for (SpecialRoller* column : m_columns) column->stopLowWinIconAnimation();
}

void SpecialReel::stopHighWinIconAnimation() {
    for (SpecialRoller* column : m_columns) column->stopHighWinIconAnimation();
}

void SpecialReel::stopWildIconAnimation() {
    for (SpecialRoller* column : m_columns) column->stopWildIconAnimation();
}

/*
 * Forwards icon set-up and queries from the reel to its column rollers. Columns that are missing
 * are skipped, so a caller sees its output arguments unchanged instead of an error. The rolling
 * itself happens in the timeline made here, which works on the same rollers.
 */
#include "modules/in_game/vikingTheme/reels/VikingReel.h"

#include <cmath>

#include "modules/in_game/vikingTheme/reels/PanelVikingRoller.h"

PanelVikingRoller* getVikingColumn(const std::vector<IRoller*>& columns, int index) {
    // The cast also gives null for a roller of another type, so callers need one null check for
    // both cases.
    return index >= 0 && index < std::ssize(columns) ? dynamic_cast<PanelVikingRoller*>(columns[index]) : nullptr;
}

void VikingReel::initIcons(int themeId, const VikingGameDefine::IconsByColumn& templates,
                           const VikingGameDefine::IconCodes& replacements) {
    for (int i = 0; i < VikingGameDefine::COLUMNS; ++i) {
        auto* column = getVikingColumn(m_columns, i);
        if (!column) continue;
        const auto strip = templates.find(i);
        // A column without a strip or a replacement still gets initialised, with an empty one.
        column->initIcons(themeId, VikingGameDefine::ROLLER_ICON_NUM[i],
                          strip == templates.end() ? VikingGameDefine::IconCodes() : strip->second,
                          i < std::ssize(replacements) ? replacements[i] : "", i);
    }
}

VikingRollingATL* VikingReel::createRollingATL(const VikingRollingATL::PRE_SPIN_INFO_tag& preSpin) {
    return new VikingRollingATL(preSpin, m_columns, "VikingRollingATL");
}

void VikingReel::settle() {
    constexpr float ICON = VikingGameDefine::ICON_SIZE;
    for (IRoller* column : m_columns) {
        // Rounds to whole icons: an offset of 2.6 icons becomes 3, one of 2.4 becomes 2.
        if (column) column->setIconsOffset(std::round(column->getIconsOffset() / ICON) * ICON);
    }
}

void VikingReel::getIconSize(Size& size, int column, int row) const {
    if (IRoller* roller = getColumnAt(column)) roller->getIconSize(size, row);
}

void VikingReel::getIconPieceName(std::string& name, int column, const std::string& code) const {
    if (IRoller* roller = getColumnAt(column)) name = roller->getIconPieceName(code);
}

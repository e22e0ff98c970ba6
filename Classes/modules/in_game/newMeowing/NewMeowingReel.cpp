/*
 * Connects the special reel with this theme's columns. Strips and reel type come from
 * HandlerNewRolling, chosen by m_isMainGame, and spins run on a timeline set up with the bonus
 * columns. When a cat turns wild, createChangeIcon flips the visible ones and updateIconPieceName
 * then renames those on the strips, each by asking every column.
 */
#include "modules/in_game/newMeowing/NewMeowingReel.h"

#include "modules/in_game/newMeowing/NewMeowingDefine.h"
#include "modules/in_game/newMeowing/NewMeowingRoller.h"

NewMeowingRollingATL::NewMeowingRollingATL(const PRE_SPIN_INFO_tag& info, const std::vector<SpecialRoller*>& columns,
                                           const std::string& name)
    : SpecialRollingATL(
          info, columns, name,
          {.bonus = {NewMeowingDefine::NEARWIN_MINIGAME_START_COLUMN, NewMeowingDefine::NEARWIN_MINIGAME_END_COLUMN},
           .outlineFile = "theme45/particles/event_01.plist"}) {}

TimeLine* NewMeowingReel::createChangeIcon(int cat) {
    auto* change = new TimeLine("NewMeowingReel::RollersChangeIconATL");
    for (auto* column : m_columns)
        change->addSubTimeLine(static_cast<NewMeowingRoller*>(column)->createChangeIcon(cat));
    return change;
}

void NewMeowingReel::updateIconPieceName(int cat) {
    for (auto* column : m_columns) static_cast<NewMeowingRoller*>(column)->updateIconPieceName(cat);
}

bool NewMeowingReel::getStrips(HandlerNewRolling::RollerIcons& strips) {
    return HandlerNewRolling::getInstance()->getNewMeowingRollerIcon(strips, m_isMainGame);
}

HandlerNewRolling::REEL_TYPE NewMeowingReel::updateReelType() {
    return HandlerNewRolling::getInstance()->updateNewoMeowingReelType(m_isMainGame);
}

void NewMeowingReel::updateIcons(SpecialRoller& column, const SpecialRoller::Strip& strip) {
    // For these two reel types the column gives all three cats their wild names along with the new
    // strip, whatever the handler's note total is. Other types keep the names that the strip
    // brings.
    const bool allNotesCollected = m_reelType == HandlerNewRolling::RT_MEOWING_BONUS_MODE ||
                                   m_reelType == HandlerNewRolling::RT_MEOWING_BONUS_MODE_UNLOCKED;
    static_cast<NewMeowingRoller&>(column).updateIcons(strip, allNotesCollected);
}

RollingATL* NewMeowingReel::createSpinATL(const RollingATL::PRE_SPIN_INFO_tag& info) {
    return new NewMeowingRollingATL(info, m_columns, "NewMeowingRollingATL");
}

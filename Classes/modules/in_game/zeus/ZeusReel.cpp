/*
 * Passes the reel's Zeus work on to its columns, where the ZeusRollers own the big icons and build
 * their animations. Loading ends with the step that creates the icons; later calls lock the stacks
 * of chosen columns, let Zeus attack there and remove the icons again. The animation methods
 * gather what the rollers return under one parent timeline and hand that to the caller. The main
 * game flag decides which strips and which reel type are asked for.
 */
#include "modules/in_game/zeus/ZeusReel.h"

#include "modules/in_game/special/SequenceATL.h"
#include "modules/in_game/zeus/ZeusDefine.h"
#include "modules/in_game/zeus/ZeusRoller.h"

ZeusRollingATL::ZeusRollingATL(const PRE_SPIN_INFO_tag& info, const std::vector<SpecialRoller*>& columns,
                               const std::string& name)
    : SpecialRollingATL(info, columns, name,
                        {.bonus = {ZeusDefine::NEARWIN_MINIGAME_START_COLUMN, ZeusDefine::NEARWIN_MINIGAME_END_COLUMN},
                         .outlineFile = "theme46/particles/event_01.plist",
                         .delayName = "ZeusRollingATL:highrateicondelay"}) {}

// The cast is unchecked, so every column given to this reel must be a ZeusRoller. A null from
// getColumnAt stays null.
ZeusRoller* ZeusReel::getRoller(int column) const { return static_cast<ZeusRoller*>(getColumnAt(column)); }

void ZeusReel::initBigWildIcon() {
    for (int column = 0; column < getColumn(); ++column) getRoller(column)->initBigWildIocn();
}

TimeLine* ZeusReel::addBigWildIconStep(TimeLine* loading) {
    loading->addSubTimeLine(
        createStepATL("ZeusBonusGameATL::CreateWildBigIcon", loading, [this] { initBigWildIcon(); }),
        loading->getLastPendingTimeLine());
    return loading;
}

void ZeusReel::removeBigIconAct() {
    for (int column = 0; column < getColumn(); ++column) getRoller(column)->removeBigIcon();
}

TimeLine* ZeusReel::createChangeBigIconATL(const HandlerZeus::LockedRollers& columns) {
    auto* change = new TimeLine("ZeusReel::changeBigIconATL");
    for (const auto& [column, lock] : columns) {
        ZeusRoller* roller = getRoller(column);
        // The roller answers null when it needs no big icon or has none in view, but by then the
        // call has already frozen a roller that needs one.
        if (roller) change->addSubTimeLine(roller->createChangeBigIconATL(lock.rowMask, lock.isNewlyLocked));
    }
    return change;
}

// Serves both kinds of column map because it reads just the key: the bool of a winning column
// plays no part.
template <class Columns>
TimeLine* ZeusReel::createAttacksATL(const Columns& columns, const std::string& name) {
    auto* attacks = new TimeLine(name);
    for (const auto& column : columns) {
        if (ZeusRoller* roller = getRoller(column.first)) attacks->addSubTimeLine(roller->createZeusAttackATL());
    }
    return attacks;
}

TimeLine* ZeusReel::createZeusAttackATL(const HandlerZeus::LockedRollers& columns) {
    return createAttacksATL(columns, "ZeusReel::createZeusAttackATL");
}

TimeLine* ZeusReel::createZeusAttackATL(const std::map<int, bool>& winningColumns) {
    return createAttacksATL(winningColumns, "ZeusReel::WinLineCreateZeusAttackATL");
}

bool ZeusReel::getStrips(HandlerNewRolling::RollerIcons& strips) {
    return HandlerNewRolling::getInstance()->getZeusRollerIcon(strips, m_isMainGame);
}

HandlerNewRolling::REEL_TYPE ZeusReel::updateReelType() {
    return HandlerNewRolling::getInstance()->updateZeusReelType(m_isMainGame);
}

RollingATL* ZeusReel::createSpinATL(const RollingATL::PRE_SPIN_INFO_tag& info) {
    return new ZeusRollingATL(info, m_columns, "ZeusRollingATL");
}

/*
 * Declares a reel whose columns carry stacked wilds under big icons, and the rolling timeline that
 * it spins with. The big icons must exist before a column can be locked, and a column must be
 * locked before Zeus can attack in it, so the calls follow the order init, change, attack. The
 * overrides supply the Zeus strips, reel type and spin timeline to the base class.
 */
#pragma once

#include <map>

#include "modules/in_game/special/SpecialReel.h"
#include "modules/in_game/special/SpecialRollingATL.h"
#include "modules/in_game/zeus/HandlerZeus.h"

class ZeusRoller;

class ZeusRollingATL : public SpecialRollingATL {
  public:
    ZeusRollingATL(const PRE_SPIN_INFO_tag& info, const std::vector<SpecialRoller*>& columns, const std::string& name);
};

// Its columns are ZeusRollers.
class ZeusReel : public SpecialReel {
  public:
    using SpecialReel::SpecialReel;

    bool getStrips(HandlerNewRolling::RollerIcons& strips) override;

    void initBigWildIcon();
    TimeLine* addBigWildIconStep(TimeLine* loading);  // does so as its last step; the answer is the same timeline
    void removeBigIconAct();

    TimeLine* createChangeBigIconATL(const HandlerZeus::LockedRollers& columns);
    TimeLine* createZeusAttackATL(const HandlerZeus::LockedRollers& columns);
    TimeLine* createZeusAttackATL(const std::map<int, bool>& winningColumns);

  protected:
    HandlerNewRolling::REEL_TYPE updateReelType() override;
    RollingATL* createSpinATL(const RollingATL::PRE_SPIN_INFO_tag& info) override;

  private:
    ZeusRoller* getRoller(int column) const;  // null outside the reels
    // Its body stands in the .cpp, so it can be instantiated only there.
    template <class Columns>
    TimeLine* createAttacksATL(const Columns& columns, const std::string& name);
};

#pragma once

#include "modules/in_game/special/SpecialReel.h"
#include "modules/in_game/special/SpecialRollingATL.h"

class NewMeowingRollingATL : public SpecialRollingATL {
  public:
    NewMeowingRollingATL(const PRE_SPIN_INFO_tag& info, const std::vector<SpecialRoller*>& columns,
                         const std::string& name);
};

// Its columns are NewMeowingRollers.
class NewMeowingReel : public SpecialReel {
  public:
    using SpecialReel::SpecialReel;

    bool getStrips(HandlerNewRolling::RollerIcons& strips) override;

    // A cat turns wild: first those that are seen, then those on the strips.
    TimeLine* createChangeIcon(int cat);
    void updateIconPieceName(int cat);

  protected:
    HandlerNewRolling::REEL_TYPE updateReelType() override;
    void updateIcons(SpecialRoller& column, const SpecialRoller::Strip& strip) override;
    RollingATL* createSpinATL(const RollingATL::PRE_SPIN_INFO_tag& info) override;
};

/*
 * Declares the roller, the spin timeline and the reel of Age of Steam, each a thin layer over its
 * special theme base. The reel creates the timeline through createSpinATL, and the roller creates
 * its icons through createIcon. What isn't overridden here behaves as in the base classes.
 */
#pragma once

#include "modules/in_game/special/SpecialReel.h"
#include "modules/in_game/special/SpecialRollingATL.h"

/* Adds nothing to the base, but gives createIcon a type of the theme's own. */
class AgeOfSteamIcon : public IRollerIcon {};

class PanelAgeOfSteamRoller : public SpecialRoller {
  public:
    explicit PanelAgeOfSteamRoller(IWindow* parent = nullptr);

    void initIcons(int themeId, int windows, const Strip& strip, int column, TimeLine* host, bool mainGame) override;

  protected:
    IRollerIcon* createIcon() override { return new AgeOfSteamIcon; }
};

class AgeOfSteamRollingATL : public SpecialRollingATL {
  public:
    AgeOfSteamRollingATL(const PRE_SPIN_INFO_tag& info, const std::vector<SpecialRoller*>& columns,
                         const std::string& name);

  protected:
    const char* getSpinMusic() const override;
};

class AgeOfSteamReel : public SpecialReel {
  public:
    using SpecialReel::SpecialReel;

    bool getStrips(HandlerNewRolling::RollerIcons& strips) override;

    bool getIconScreenPos(int row, int column, Point& point) override;

  protected:
    HandlerNewRolling::REEL_TYPE updateReelType() override;
    RollingATL* createSpinATL(const RollingATL::PRE_SPIN_INFO_tag& info) override;
};

/*
 * Declares the proxy that supplies the theme's pay table and bonus timeline, with its own first
 * id.
 */
#pragma once

#include "modules/in_game/special/SpecialProxy.h"

// A stay in New Meowing.
class NewMeowingProxy : public BonusOnlyProxy {
  public:
    static constexpr int FIRST_NID = 19000;

    NewMeowingProxy();

  protected:
    SpecialPayTable& getPayTable() override;
    TimeLine* createThemeBonusATL(const IMiniGameATL::MINIGAME_BASEINFO_tag& info) override;
};

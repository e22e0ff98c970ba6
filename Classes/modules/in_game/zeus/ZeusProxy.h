/*
 * Declares the proxy that adapts the bonus-only theme flow to Zeus by overriding its pay table,
 * bonus, loading and post-win steps.
 */
#pragma once

#include "modules/in_game/special/SpecialProxy.h"

// A stay in Zeus.
class ZeusProxy : public BonusOnlyProxy {
  public:
    static constexpr int FIRST_NID = 20000;

    ZeusProxy();

  protected:
    SpecialPayTable& getPayTable() override;
    TimeLine* createThemeBonusATL(const IMiniGameATL::MINIGAME_BASEINFO_tag& info) override;
    TimeLine* createLoadingATL() override;
    void collectPostWinATLInfo(PostWinATL::INFO_tag& info) override;
};

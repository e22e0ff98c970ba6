#pragma once

#include <optional>

#include "modules/in_game/special/SpecialProxy.h"

// A stay in Age of Steam, which has all that the standard rooms have, and a pick bonus.
class AgeOfSteamProxy : public SpecialProxy {
  public:
    static constexpr int FIRST_NID = 18000;

    AgeOfSteamProxy();

    void onEnterScreen() override;
    void onExitScreen() override;

  protected:
    TimeLine* createThemeBonusATL(const IMiniGameATL::MINIGAME_BASEINFO_tag& info) override;
    void requestFreeSpin() override;
    void onFreeSpinSummaryATLStart(TimeLineEvent& event) override;

  private:
    void playFreeSpinBet();

    LivePtr<TimeLine> m_freeSpinFire;                            // from the first free spin to their summary
    std::optional<HandlerNewRolling::ResultIcons> m_shownIcons;  // while another screen is shown
};

#pragma once

#include <array>

#include "timeline/TimeLine.h"
#include "ui/IWindow.h"

// The three bulbs of a jackpot: one lights for each of its tokens.
class MlpJackpotBoard : public Panel {
  public:
    using Panel::Panel;
    bool postAttachedFromXml() override;

    void reset();
    void swapBulbholderIndex(int bulb);
    TimeLine* createLightBulbATL(int bulb);  // it glows until it is removed; null for a bulb that there isn't
    TimeLine* createResultBlowUpATL();

  private:
    static constexpr int BULBS = 3;

    std::array<IWindow*, BULBS> m_BulbHolder{};
    std::array<IWindow*, BULBS> m_Bulb{};
    std::array<Panel*, BULBS> m_SelMcHost{};
};

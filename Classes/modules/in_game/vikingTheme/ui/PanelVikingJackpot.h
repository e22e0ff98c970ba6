#pragma once

#include <array>
#include <string>

#include "ui/IWindow.h"

class Label;
class Picture;

// Three marks below a jackpot. The room keeps them hidden.
class PanelVikingJackpotSchedule : public Panel {
  public:
    using Panel::Panel;
    bool postAttachedFromXml() override;

  private:
    std::array<Picture*, 3> m_PicSched{};
    std::array<std::string, 2> m_pieceIds;  // of the first two, as the layout has them
};

// The four pools: Mini, Minor, Major, Mega.
class PanelVikingJackpot : public Panel {
  public:
    using Panel::Panel;
    bool postAttachedFromXml() override;

    void updatePrizePool();

  private:
    std::array<Label*, 4> m_values{};
};

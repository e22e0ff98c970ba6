#pragma once

#include <cstdint>

#include "ui/IWindow.h"

class Label;

// What the player's level brings. It slides out from below the top bar, and back after a while.
class PanelLevelInfo : public Panel {
  public:
    static const uint32_t PANEL_SHOWING_ACT_ID;

    using Panel::Panel;
    bool postAttachedFromXml() override;

    void slideOut(bool show);
    void close();  // at once
    bool isShowing() const { return getPosition().y > 0; }
    void setRoleLevelInfo();

  private:
    void onTimeOver(SystemEvent& event) { slideOut(false); }

    Point m_shownPosition;
    Point m_hiddenPosition;
    Label* m_LbMaxBet = nullptr;
    Label* m_LbSpecialBonus = nullptr;
    Label* m_LbMegaBonusUpto = nullptr;
    Label* m_LbLevelupReward = nullptr;
    Label* m_LbRequiredExperience = nullptr;
};

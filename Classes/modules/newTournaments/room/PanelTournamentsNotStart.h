#pragma once

#include "ui/IWindow.h"

class TimeLine;

// Between two rounds: a tab at the edge of the room that leads to the other tournaments.
class PanelTournamentsNotStart : public Panel {
  public:
    using Panel::Panel;
    bool postAttachedFromXml() override;

    void setBasePosition(const Point& base);
    void initUI();  // open
    void reset() { initUI(); }

  private:
    void onGoTo();
    void onToggle();

    IWindow* m_Picture1 = nullptr;
    IWindow* m_BtnGoTo = nullptr;
    IWindow* m_BtnOpen = nullptr;
    IWindow* m_PicOpen = nullptr;
    IWindow* m_PicClose = nullptr;
    Point m_base;
    float m_travel = 0;
    bool m_isOpen = true;
    LivePtr<TimeLine> m_slide;
};

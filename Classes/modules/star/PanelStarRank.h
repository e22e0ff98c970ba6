#pragma once

#include "ui/IWindow.h"

class Label;
class Picture;

// The head of a rank's column on the page of star benefits.
class PanelStarRank : public Panel {
  public:
    using Panel::Panel;

    bool postAttachedFromXml() override;
    void setRank(int rank);

  private:
    void refresh();

    int m_rank = 0;
    Picture* m_Pic_Bg = nullptr;
    Picture* m_Pic_Icon = nullptr;
    Label* m_LbRankName = nullptr;
    Label* m_LbMsdValue = nullptr;  // the points that it takes
    Label* m_Label4 = nullptr;      // their unit
    Picture* m_Picture1 = nullptr;  // in their place for a rank that is passed
};

#pragma once

#include "ui/IWindow.h"

class Label;
class LabelUserName;

// Who is behind a row of the list.
class PanelPvpPlayerTip : public Panel {
  public:
    using Panel::Panel;
    bool postAttachedFromXml() override;

    void setPlace(int place);
    int getPlace() const { return m_place; }
    void setMidPointScreenPosition(const Point& point);  // where it points to

  private:
    LabelUserName* m_Lbl_Name = nullptr;
    Label* m_Lbl_Score = nullptr;
    Label* m_Lbl_Points = nullptr;
    IWindow* m_Pic_Pointer = nullptr;
    int m_place = 0;
};

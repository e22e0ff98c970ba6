#pragma once

#include "ui/IWindow.h"

class Button;
class Label;
class PanelAwardInfo;
class PanelLineInfo;

// What the theme pays: three pages on a wheel that the player turns.
class PanelPayTable : public Panel {
  public:
    using Panel::Panel;
    bool postAttachedFromXml() override;

    void show();
    void close();

    bool onKeyPressed(int key) override;
    void onPostTouchBegin(const Point& point, IWindow* touched) override;
    void onPostTouchMove(const Point& point, IWindow* touched) override;
    void onPostTouchEnd(const Point& point, IWindow* touched) override;

  private:
    static constexpr int NUM_PAGES = 3;
    static constexpr float RADIUS = 4000;      // of the wheel, in design units
    static constexpr float PAGE_STEP = 0.24f;  // in radians
    static constexpr int FIRST_PAGE = 1;

    void changedGameTheme(IEvent& event);
    void fillPages();
    void updateJackPotInfo();
    void updateAwardRuleInfo();
    void turnTo(float angle);
    void stopTurning();
    void onUpdate(SystemEvent& event);

    Panel* m_PanelJackpot = nullptr;
    Label* m_LbDes = nullptr;
    PanelAwardInfo* m_PanelAwardInfo = nullptr;
    PanelLineInfo* m_PanelLineInfo = nullptr;
    Button* m_BtnClose = nullptr;

    IWindow* m_pages[NUM_PAGES] = {};
    Size m_pageSize;
    Point m_wheelCenter;  // of the page in front
    float m_angle = 0;    // PAGE_STEP for every page
    float m_touchAngle = 0;
    float m_targetAngle = 0;
    float m_speed = 0;  // radians a second
    Point m_touchPoint;
    bool m_touching = false;
};

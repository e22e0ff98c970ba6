#pragma once

#include <vector>

#include "ui/IWindow.h"

// A modal window whose pages stand side by side on a large wheel: the player drags them, or taps for the next one, and
// they snap into place. The base of all pay tables.
class PanelCarousel : public Panel {
  public:
    using Panel::Panel;

    virtual void show();
    virtual void close();

    bool onKeyPressed(int key) override;  // the back key closes it
    void onPostTouchBegin(const Point& point, IWindow* touched) override;
    void onPostTouchMove(const Point& point, IWindow* touched) override;
    void onPostTouchEnd(const Point& point, IWindow* touched) override;
    void onPostTouchCancelled(const Point& point, IWindow* touched) override;

  protected:
    // The page in front has the size and the height at which `model` is laid out. A page that is null leaves a gap.
    void setPages(std::vector<IWindow*> pages, const IWindow* model);
    void turnToPage(int page);  // at once
    void updateTablesPos();

  private:
    static constexpr float RADIUS = 4000;      // in design units
    static constexpr float PAGE_STEP = 0.24f;  // in radians

    Point calculatePosition(int page) const;
    float lastAngle() const;
    void snapTo(float angle);
    void stopTurning();
    void onUpdate(SystemEvent& event);

    std::vector<IWindow*> m_pages;
    Size m_pageSize;
    Point m_center;     // of the page in front
    float m_angle = 0;  // PAGE_STEP for every page
    float m_touchAngle = 0;
    float m_targetAngle = 0;
    Point m_touchPoint;
    bool m_dragging = false;
};

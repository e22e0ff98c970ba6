#pragma once

#include <cstdint>

#include "ui/controls/StyleSlot.h"
#include "ui/IWindow.h"

// Fills from the left.
class ProgressBarH : public IWindow {
  public:
    explicit ProgressBarH(IWindow* parent = nullptr) : IWindow(parent) {}

    void render(const Point& origin, int state) override;

    virtual bool setProgress(int64_t value, int64_t maximum);
    int64_t getProgress() const { return m_value; }
    int64_t getMaximum() const { return m_maximum; }
    float getProgressPercent() const { return m_percent; }  // 0 to 1
    static float calculateProgressPercent(int64_t value, int64_t maximum);

    bool setInnerStyle(const std::string& id) { return m_innerStyle.set(id); }
    IGraphicsStyle* getInnerStyle() const { return m_innerStyle.get(); }
    // For the owner; the bar doesn't draw it.
    bool setOuterStyle(const std::string& id) { return m_outerStyle.set(id); }
    IGraphicsStyle* getOuterStyle() const { return m_outerStyle.get(); }

  protected:
    // The fill, cut rather than squeezed where it is narrower than its style.
    void renderFill(const Point& origin, float width, int state);

  private:
    int64_t m_maximum = 100;
    int64_t m_value = 0;
    GraphicsStyleSlot m_innerStyle{"bs_btn_default"};
    GraphicsStyleSlot m_outerStyle{"null"};
    float m_percent = 0;
};

/*
 * Keeps one bool and a style for each of its values, plus a mask that is drawn in both. A touch
 * and a call from code both end in setChecked, the one place that changes the state and raises the
 * event.
 */
#pragma once

#include "ui/controls/Label.h"
#include "ui/controls/StyleSlot.h"

// A switch. Raises BUTTON_CHECKED when it flips.
class ToggleButton : public Label {
  public:
    explicit ToggleButton(IWindow* parent = nullptr);

    void renderBg(const Point& origin, int state) override;
    void postRender(const Point& origin, int state) override;
    void onTouchEnd(const Point& point) override;

    // Returns false, and raises nothing, when the state is already the wanted one. With notify =
    // false the state changes silently, for example to show a stored setting.
    bool setChecked(bool checked, bool notify = true);
    bool isChecked() const { return m_checked; }

    // Both overloads fill the same slot, one from a style object and one from an id.
    bool setCheckedStyle(IGraphicsStyle* style) { return m_checkedStyle.set(style); }
    bool setCheckedStyle(const std::string& id) { return m_checkedStyle.set(id); }
    bool setUnCheckedStyle(IGraphicsStyle* style) { return m_uncheckedStyle.set(style); }
    bool setUnCheckedStyle(const std::string& id) { return m_uncheckedStyle.set(id); }
    bool setCheckedMaskStyle(IGraphicsStyle* style) { return m_maskStyle.set(style); }  // over it in both states
    bool setCheckedMaskStyle(const std::string& id) { return m_maskStyle.set(id); }
    IGraphicsStyle* getCheckedStyle() const { return m_checkedStyle.get(); }
    IGraphicsStyle* getUncheckedStyle() const { return m_uncheckedStyle.get(); }
    IGraphicsStyle* getCheckedMaskStyle() const { return m_maskStyle.get(); }

  private:
    GraphicsStyleSlot m_checkedStyle{"bs_slots_settings_btn_chuck"};
    GraphicsStyleSlot m_uncheckedStyle{"bs_slots_settings_btn_unchuck"};
    GraphicsStyleSlot m_maskStyle{"null"};
    bool m_checked = false;
};

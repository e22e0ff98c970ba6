/*
 * Holds two complete looks, one for each check state, and render picks between them by
 * m_isChecked. The setters for styles, masks and text colours each fill one slot of one look, so
 * both looks can be prepared before the state ever changes.
 */
#pragma once

#include "ui/controls/Button.h"
#include "ui/controls/StyleSlot.h"

// One tab of a tab bar: looks one way when it is checked, and another when not.
class TabButton : public Button {
  public:
    explicit TabButton(IWindow* parent = nullptr) : Button(parent) {}

    void render(const Point& origin, int state) override;
    void onTouchEnd(const Point& point) override;

    bool setCheckedStyle(const std::string& id) { return m_checked.style.set(id); }
    bool setUnCheckStyle(const std::string& id) { return m_unchecked.style.set(id); }
    bool setCheckedMask(const std::string& id) { return m_checked.mask.set(id); }
    bool setUncheckMask(const std::string& id) { return m_unchecked.mask.set(id); }
    bool setCheckTextColorStyle(const std::string& id) { return m_checked.textColor.set(id); }
    bool setUnCheckTextColorStyle(const std::string& id) { return m_unchecked.textColor.set(id); }
    IGraphicsStyle* getCheckedStyle() const { return m_checked.style.get(); }
    IGraphicsStyle* getUnCheckStyle() const { return m_unchecked.style.get(); }
    IGraphicsStyle* getCheckedMask() const { return m_checked.mask.get(); }
    IGraphicsStyle* getUncheckMask() const { return m_unchecked.mask.get(); }
    ColorStyle* getCheckTextColorStyle() const { return m_checked.textColor.get(); }
    ColorStyle* getUnCheckTextColorStyle() const { return m_unchecked.textColor.get(); }

    bool setGroupId(float group);
    float getGroupId() const { return m_group; }
    // True only when the state really changed. Raises no event, unlike onTouchEnd.
    bool setCheckState(bool checked);
    bool getCheckState() const { return m_isChecked; }

  private:
    // TabBar can change the state and the group directly, so a check placed in the setters may not
    // see every change.
    friend class TabBar;

    // The mask lies over the text.
    struct Look {
        GraphicsStyleSlot style{"bs_btn_default"};
        GraphicsStyleSlot mask{"bs_btn_default"};
        ColorStyleSlot textColor{"null"};
    };

    // Both start from the same ids, so the two states differ only after a setter has changed one
    // of them.
    Look m_checked, m_unchecked;
    float m_group = 1;
    bool m_isChecked = false;
};

#pragma once

#include <string>
#include <vector>

#include "ui/controls/TabButton.h"

// A row of tabs, each of which shows one window. Raises TAB_CHANGED for every tap on a tab. What is set here holds for
// the tabs that setPageCount() makes afterwards.
class TabBar : public IWindow {
  public:
    explicit TabBar(IWindow* parent = nullptr) : IWindow(parent) {}

    void setPageCount(int count);
    bool setTabButtonsLabel(const std::vector<std::string>& titles);
    bool setBindingView(const std::vector<IWindow*>& windows);  // null for a tab without one
    bool setSelectedIndex(int index);
    bool setShowPageFromIndex(int index);  // passes over an index without a tab
    int getSelectedIndex() const { return m_selected; }

    bool setLeftCheckedStyle(const std::string& id) { return m_left.checked.set(id); }
    bool setLeftUnCheckStyle(const std::string& id) { return m_left.unchecked.set(id); }
    bool setMidCheckedStyle(const std::string& id) { return m_middle.checked.set(id); }
    bool setMidUnCheckStyle(const std::string& id) { return m_middle.unchecked.set(id); }
    bool setRightCheckedStyle(const std::string& id) { return m_right.checked.set(id); }
    bool setRightUnCheckStyle(const std::string& id) { return m_right.unchecked.set(id); }
    bool setCheckedMask(const std::string& id) { return m_masks.checked.set(id); }
    bool setUncheckMask(const std::string& id) { return m_masks.unchecked.set(id); }
    bool setCheckTextColorStyle(const std::string& id) { return m_checkedTextColor.set(id); }
    bool setUnCheckTextColorStyle(const std::string& id) { return m_uncheckedTextColor.set(id); }
    IGraphicsStyle* getLeftCheckedStyle() const { return m_left.checked.get(); }
    IGraphicsStyle* getLeftUnCheckStyle() const { return m_left.unchecked.get(); }
    IGraphicsStyle* getMidCheckedStyle() const { return m_middle.checked.get(); }
    IGraphicsStyle* getMidUnCheckStyle() const { return m_middle.unchecked.get(); }
    IGraphicsStyle* getRightCheckedStyle() const { return m_right.checked.get(); }
    IGraphicsStyle* getRightUnCheckStyle() const { return m_right.unchecked.get(); }
    IGraphicsStyle* getCheckedMask() const { return m_masks.checked.get(); }
    IGraphicsStyle* getUncheckMask() const { return m_masks.unchecked.get(); }
    ColorStyle* getCheckTextColorStyle() const { return m_checkedTextColor.get(); }
    ColorStyle* getUnCheckTextColorStyle() const { return m_uncheckedTextColor.get(); }
    bool setFontSize(float size);
    float getFontSize() const { return m_fontSize; }
    bool setFontBold(bool bold);
    bool getFontBold() const { return m_fontBold; }

  private:
    struct Styles {
        GraphicsStyleSlot checked{"bs_btn_default"};
        GraphicsStyleSlot unchecked{"bs_btn_default"};
    };

    void onTabClicked(ButtonEvent& event);
    void updateView();

    Styles m_left, m_middle, m_right, m_masks;
    ColorStyleSlot m_checkedTextColor{"null"}, m_uncheckedTextColor{"null"};
    std::vector<LivePtr<TabButton>> m_tabs;
    std::vector<std::string> m_titles;
    std::vector<LivePtr<IWindow>> m_windows;
    float m_fontSize = 12;
    bool m_fontBold = false;
    int m_selected = 0;
};

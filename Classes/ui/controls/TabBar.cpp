#include "ui/controls/TabBar.h"

#include <algorithm>
#include <utility>

bool TabBar::setFontSize(float size) { return std::exchange(m_fontSize, size) != size; }
bool TabBar::setFontBold(bool bold) { return std::exchange(m_fontBold, bold) != bold; }

bool TabBar::setTabButtonsLabel(const std::vector<std::string>& titles) {
    if (titles == m_titles) return false;
    m_titles = titles;
    return true;
}

bool TabBar::setBindingView(const std::vector<IWindow*>& windows) {
    if (std::equal(windows.begin(), windows.end(), m_windows.begin(), m_windows.end(),
                   [](const IWindow* window, const LivePtr<IWindow>& bound) { return bound == window; })) {
        return false;
    }
    m_windows.assign(windows.begin(), windows.end());
    return true;
}

void TabBar::setPageCount(int count) {
    const Size& size = getSize();
    for (int i = 0; i < count; ++i) {
        auto* tab = new TabButton(this);
        m_tabs.push_back(tab);
        const float width = size.width / static_cast<float>(count);
        tab->setPosition(static_cast<float>(i) * width, 0);
        tab->setSize(width, size.height);
        tab->setFontSize(m_fontSize);
        tab->setLabelState(Label::LABEL_STATE_BOLD, m_fontBold);
        tab->setCustomData(i);
        tab->setId("tab" + std::to_string(i));

        const bool alone = count == 1;
        const Styles& styles = i == 0 && !alone ? m_left : i == count - 1 && !alone ? m_right : m_middle;
        tab->m_checked = {styles.checked, m_masks.checked, m_checkedTextColor};
        tab->m_unchecked = {styles.unchecked, m_masks.unchecked, m_uncheckedTextColor};
        if (i < static_cast<int>(m_titles.size())) tab->setText(m_titles[i]);
        tab->registerEvent(ButtonEvent::BUTTON_CLICKED, this, &TabBar::onTabClicked);
    }
    updateView();
}

bool TabBar::setSelectedIndex(int index) {
    if (index == m_selected) return false;
    m_selected = index;
    updateView();
    return true;
}

bool TabBar::setShowPageFromIndex(int index) {
    return index >= 0 && index < static_cast<int>(m_tabs.size()) && setSelectedIndex(index);
}

void TabBar::onTabClicked(ButtonEvent& event) {
    m_selected = static_cast<TabButton*>(event.getEventDispatcher())->getCustomData();
    updateView();
    dispatchEvent(TabBarEvent(TabBarEvent::TAB_CHANGED));
}

void TabBar::updateView() {
    for (int i = 0; i < static_cast<int>(m_tabs.size()); ++i) {
        if (m_tabs[i]) m_tabs[i]->setCheckState(i == m_selected);
        if (i < static_cast<int>(m_windows.size()) && m_windows[i]) m_windows[i]->setVisible(i == m_selected);
    }
}

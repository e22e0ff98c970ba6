#pragma once

#include "ui/IWindow.h"

class PanelFrontBg;
class PanelThemeIntroduction;

// Loads a theme's backgrounds. What it hands out belongs to whoever installs it.
class PanelBg : public Panel {
  public:
    using Panel::Panel;
    bool postAttachedFromXml() override;

    void initTheme(int themeId);  // 0: none

    // Each null when the theme has none.
    Panel* getBackBgTemplate() const { return m_PanelBg; }
    PanelFrontBg* getFrontBgTemplate() const { return m_PanelFrontBg; }
    PanelThemeIntroduction* getThemeIntroductionPanel() const { return m_PanelIntroduction; }
    Panel* getPicTitle() const { return nullptr; }

  private:
    int m_themeId = 0;
    int m_resId = 0;
    Panel* m_PanelBg = nullptr;
    PanelFrontBg* m_PanelFrontBg = nullptr;
    PanelThemeIntroduction* m_PanelIntroduction = nullptr;
};

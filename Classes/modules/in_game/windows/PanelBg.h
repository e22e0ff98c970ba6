#pragma once

#include <array>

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
    Panel* getBackBgTemplate() const;
    PanelFrontBg* getFrontBgTemplate() const;
    PanelThemeIntroduction* getThemeIntroductionPanel() const;
    std::array<IWindow*, 3> getParts() const;  // those three
    Panel* getPicTitle() const { return nullptr; }

  private:
    int m_themeId = 0;
    int m_resId = 0;
    LivePtr<Panel> m_PanelBg;
    LivePtr<PanelFrontBg> m_PanelFrontBg;
    LivePtr<PanelThemeIntroduction> m_PanelIntroduction;
};

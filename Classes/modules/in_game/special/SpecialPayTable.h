/*
 * A carousel of four pages that attaches its layout once and fills the pages from the game's
 * current data, while a derived theme adds the bonus page.
 */
#pragma once

#include "custom_controls/PanelCarousel.h"
#include "modules/in_game/windows/PanelAwardInfo.h"

class Button;
class PanelLineInfo;

// The page of the symbols in a theme without scatters.
class SpecialAwardInfo : public PanelAwardInfo {
  public:
    using PanelAwardInfo::PanelAwardInfo;
    bool postAttachedFromXml() override;

  protected:
    static void showIcon(Picture* picture, int resId, int iconId);

    // Check these before use, as showIcon() does: they are null until the layout is attached.
    Picture* m_Pic11_Wild = nullptr;
    Label* m_LbWildDes = nullptr;
    Picture* m_Pic13_Bonus = nullptr;
    Label* m_LbBonusDes = nullptr;
};

// Four pages: the jackpot, the symbols, the theme's bonus game, the lines.
class SpecialPayTable : public PanelCarousel {
  public:
    bool initialize();  // once
    bool postAttachedFromXml() override;

  protected:
    explicit SpecialPayTable(std::string layoutFile) : m_layoutFile(std::move(layoutFile)) {}

    // Called during attachment, before the pages are given to the carousel.
    virtual IWindow* bindBonusPage() = 0;
    // Called at each refresh. The first one follows bindBonusPage(), so the page's windows can be
    // bound by then.
    virtual void updateBonusPage() {}
    void changedGameTheme();

  private:
    void updatePages();
    void updateJackPotInfo();
    void updateAwardRuleInfo();
    void updateLinesInfo();

    Panel* m_PanelJackpot = nullptr;
    Label* m_LbDes = nullptr;
    SpecialAwardInfo* m_PanelAwardInfo = nullptr;
    PanelLineInfo* m_PanelLineInfo = nullptr;
    Button* m_BtnClose = nullptr;
    std::string m_layoutFile;
    bool m_isAttached = false;
};

#pragma once

#include <vector>

#include "modules/in_game/windows/PanelChildOperContainer.h"

class Label;
class LabelBMFont;
class PanelInGameMask;
class PanelLines;
class PanelRoller;

// The frame of the standard slot rooms: the reels, the theme's background, and the layers where everything plays.
// Each window bears the name of its child in the layout.
class PanelGameRoom : public Panel {
  public:
    static constexpr const char* FREESPIN_BET_FONT_NAME = "fonts/Solid_big_num.fnt";

    static PanelGameRoom* getInstance();
    ~PanelGameRoom() override;
    bool initialize();  // once
    bool isInit() const { return m_isInit; }
    bool postAttachedFromXml() override;

    // Both come from a PanelBg. The former ones are destroyed.
    void replaceBg(Panel* front, Panel* back);

    const std::vector<PanelRoller*>& getRollers() const { return m_rollers; }
    PanelRoller* getRollerFromIndex(int index) const;
    void resetRollersBg();
    int getPvpChildIndex() const;                  // where the tip of a PvP room goes
    void updateIconPoints() const;                 // the pay lines run through its cells from now on
    void getLightPos(std::vector<Point>& points);  // over each column, for nodes
    // The gaps between the reels, from their lower to their upper end; on the screen.
    void collectSplitterPos(std::vector<Point>& lower, std::vector<Point>& upper);

    Panel* getPanelFrontBg() const { return m_PanelFrontBg; }
    Panel* getPanelFreeSpin() const { return m_PanelFreeSpin; }
    Label* getLblNumFreeSpin() const { return m_LblNumFreeSpin; }
    Panel* getPanelAutoSpin() const { return m_PanelAutoSpin; }
    Panel* getPanelOutline() const {
        return m_PanelOutline.get();
    }  // inside the front background, once a theme is loaded
    Panel* getReelMask() const { return m_ReelMask; }
    Panel* getFloatIconLayer() const { return m_FloatIconLayer; }
    Panel* getPanelParticle() const { return m_PanelParticle; }
    PanelInGameMask* getPanelMask() const { return m_Panel_Mask; }
    Panel* getPanelSubFloatMask() const { return m_PanelSubFloatMask; }
    Panel* getPanelSubFloatLayer() const { return m_PanelSubFloatLayer; }
    PanelLines* getPanelLineLeft() const { return m_PanelLineLeft; }
    PanelLines* getPanelLineRight() const { return m_PanelLineRight; }
    Panel* getPanelWinTip() const { return m_PanelWinTip; }
    Label* getLbWinTipCoins() const { return m_LbWinTipCoins; }
    PanelChildOperContainer* getPanelOpercontainer() const { return m_PanelOpercontainer.get(); }
    Label* getLbText() const { return m_LbText; }
    Panel* getPanelFreespinBet() const { return m_PanelFreespinBet; }
    LabelBMFont* getLbFreespinBet() const { return m_LbFreespinBet; }

  private:
    PanelGameRoom() = default;

    Panel* m_PanelBg = nullptr;
    Panel* m_PanelFrontBg = nullptr;
    Panel* m_PanelFreeSpin = nullptr;
    Label* m_LblNumFreeSpin = nullptr;
    Panel* m_PanelAutoSpin = nullptr;
    LivePtr<Panel> m_PanelOutline;  // this one and the container go from parent to parent
    Panel* m_ReelMask = nullptr;
    Panel* m_FloatIconLayer = nullptr;
    Panel* m_PanelParticle = nullptr;
    PanelInGameMask* m_Panel_Mask = nullptr;
    Panel* m_PanelSubFloatMask = nullptr;
    Panel* m_PanelSubFloatLayer = nullptr;
    PanelLines* m_PanelLineLeft = nullptr;
    PanelLines* m_PanelLineRight = nullptr;
    Panel* m_PanelWinTip = nullptr;
    Label* m_LbWinTipCoins = nullptr;
    LivePtr<PanelChildOperContainer> m_PanelOpercontainer;
    Label* m_LbText = nullptr;
    Panel* m_PanelFreespinBet = nullptr;
    LabelBMFont* m_LbFreespinBet = nullptr;
    std::vector<PanelRoller*> m_rollers;
    bool m_isInit = false;
};

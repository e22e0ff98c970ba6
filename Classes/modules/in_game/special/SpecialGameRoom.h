#pragma once

#include <string>
#include <vector>

#include "modules/in_game/special/SpecialRoller.h"

class Label;
class LabelBMFont;
class PanelChildOperContainer;
class PanelFrontBg;
class PanelInGameMask;
class PanelLines;

// The reels of a special theme or of its bonus game, with their backdrop and the layers where everything plays.
class SpecialGameRoom : public Panel {
  public:
    // Each bears the name of its child in the layout; null where a room has none.
    struct WINDOWS_tag {
        Panel* m_PanelBg = nullptr;
        PanelFrontBg* m_PanelFrontBg = nullptr;
        Panel* m_PanelFreeSpin = nullptr;
        Label* m_LblNumFreeSpin = nullptr;
        Panel* m_PanelAutoSpin = nullptr;
        Panel* m_ReelMask = nullptr;
        Panel* m_FloatIconLayer = nullptr;
        Panel* m_PanelOutline = nullptr;
        Panel* m_PanelSubFloatMask = nullptr;
        Panel* m_PanelSubFloatLayer = nullptr;
        PanelLines* m_PanelLineLeft = nullptr;
        PanelLines* m_PanelLineRight = nullptr;
        Panel* m_PanelWinTip = nullptr;
        Label* m_LbWinTipCoins = nullptr;
        PanelChildOperContainer* m_PanelOpercontainer = nullptr;
        Panel* m_PanelParticle = nullptr;
        PanelInGameMask* m_Panel_Mask = nullptr;
        Panel* m_PanelFreespinBet = nullptr;
        LabelBMFont* m_LbFreespinBet = nullptr;
        Panel* m_PanelNWinFreeSpinParticle = nullptr;
        Panel* m_PanelNWinMinigameParticle = nullptr;
    };

    bool initialize();  // once; false without a layout
    bool postAttachedFromXml() override;
    void render(const Point& /*origin*/, int /*state*/) override {}

    const WINDOWS_tag& getWindows() const { return m_windows; }
    const std::vector<SpecialRoller*>& getRollers() const { return m_rollers; }
    void updateIconPoints() const;                       // the pay lines run through this room's cells from now on
    void getLightPos(std::vector<Point>& points) const;  // over each column, for nodes
    // The gaps between the reels, from their lower to their upper end; on the screen.
    void collectSplitterPos(std::vector<Point>& lower, std::vector<Point>& upper) const;

  protected:
    explicit SpecialGameRoom(std::string layoutFile) : m_layoutFile(std::move(layoutFile)) {}

    virtual void bindOwnWindows() = 0;  // the columns among them
    void bindMainGameWindows();         // what the main games have beyond the bonus games
    template <class Roller>
    Roller* bindRoller(int column) {
        Roller* roller = nullptr;
        if (bind(roller, getRollerPath(column))) addRoller(roller);
        return roller;
    }

    WINDOWS_tag m_windows;

  private:
    static std::string getRollerPath(int column);
    void addRoller(SpecialRoller* roller);

    std::string m_layoutFile;
    std::vector<SpecialRoller*> m_rollers;
    bool m_isInit = false;
};

/*
 * Gathers the windows of the Viking room in one panel and hands out plain pointers to them. The
 * game loop reaches the spin bar, the jackpots, the rollers and the effect nodes through the
 * getters. The pointers start out null and the list of rollers empty, so a getter gives nothing
 * useful before they are filled.
 */
#pragma once

#include <vector>

#include "ui/IWindow.h"

class IRoller;
class LabelBMFont;
class PanelVikingJackpot;
class PanelVikingSpinBar;
class VikingTreasureChests;

// The windows of the Viking room. The game loop plays in them.
class PanelVikingGameRoom : public Panel {
  public:
    static constexpr const char* FREESPIN_BET_FONT_NAME = "fonts/Solid_big_num.fnt";

    static PanelVikingGameRoom* getInstance();
    ~PanelVikingGameRoom() override;
    bool initialize();
    bool postAttachedFromXml() override;

    PanelVikingSpinBar* getVikingSpinBar() const { return m_PanelSpinBar; }
    PanelVikingJackpot* getVikingJackpot() const { return m_PanelJackPot; }
    // This refers to the room's own vector: it shows later changes and must not be kept longer
    // than the room.
    const std::vector<IRoller*>& getRollers() const { return m_rollers; }  // null for one that the layout lacks
    Panel* getReelMask() const { return m_ReelMask; }
    Panel* getPanelParticle() const { return m_PanelParticle; }
    Panel* getNearWinEffectNode() const { return m_NearWinEffectNode; }
    Panel* getFreeSpinBetFireNode() const { return m_PanelFreeSpinBetFireNode; }
    Panel* getBlowUpFireNode() const { return m_PanelBlowUpFireNode; }
    LabelBMFont* getLbFreeSpinBet() const { return m_LbFreeSpinBet; }
    Panel* getPaneFreeSpinTime() const { return m_PaneFreeSpinTime; }
    LabelBMFont* getLbLastTime() const { return m_LbLastTime; }
    VikingTreasureChests* getTreasureChests() const { return m_PicChests.get(); }

    // Six flags of one type in a row, so the compiler can't catch a swap. The order is that of
    // PanelVikingSpinBar::setBtnState().
    void setSpinBarBtnState(bool bet, bool payTable, bool maxBet, bool gamble, bool spin, bool autoSpin);
    void updateAutoSpinBtn(bool on);
    void updateNormalSpinBtn(bool normal);
    void resetTreasureChest();  // empty, and back from wherever the bonus has taken it

  private:
    PanelVikingSpinBar* m_PanelSpinBar = nullptr;
    PanelVikingJackpot* m_PanelJackPot = nullptr;
    std::vector<IRoller*> m_rollers;
    Panel* m_PanelFrirNode = nullptr;
    Panel* m_ReelMask = nullptr;
    Panel* m_PanelFreeSpinBetFireNode = nullptr;
    Panel* m_PanelBlowUpFireNode = nullptr;
    LabelBMFont* m_LbFreeSpinBet = nullptr;
    Panel* m_PaneFreeSpinTime = nullptr;
    LabelBMFont* m_LbLastTime = nullptr;
    IWindow* m_ChestParent = nullptr;
    // Unlike the raw pointers around it, this one reads as null once the chest has been destroyed.
    LivePtr<VikingTreasureChests> m_PicChests;
    Point m_chestsHome;
    Panel* m_PanelParticle = nullptr;
    Panel* m_NearWinEffectNode = nullptr;
};

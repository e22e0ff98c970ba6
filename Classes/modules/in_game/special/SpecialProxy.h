#pragma once

#include "modules/in_game/loops/NSlotsProxy.h"
#include "modules/in_game/minigame/IMiniGameATL.h"
#include "modules/in_game/special/SpecialLoop.h"

class SpecialPayTable;

// The loop of a special theme's main game.
class SpecialProxy : public SpecialLoop<NSlotsProxy> {
  public:
    bool requestSpin(bool freeSpin, bool autoSpin, bool quickSpin) override;

  protected:
    SpecialProxy(const PLACE_tag& place, const std::string& name, int firstNid) : SpecialLoop(place, name, firstNid) {}

    virtual TimeLine* createThemeBonusATL(const IMiniGameATL::MINIGAME_BASEINFO_tag& info) = 0;

    void initSpinBar() override;
    void updateSpinBarEnableState() override;
    void onPreSpin() override;
    void collectPostSpinInfo() override;
    void stopReels() override;
    void onSpinRefused() override { removePart(m_rolling); }
    TimeLine* createBonusGameATL() override;

    // Its reels know no special wilds or boosts, and a scatter game or tokens come unannounced.
    void collectWildSpecialWildATLInfo(WildSpecialATL::INFO_tag& /*info*/) override {}
    void collectIBoostATLInfo(IBoostATL::INFO_tag& /*info*/) override {}
    void collectMBoostATLInfo(MBoostATL::INFO_tag& /*info*/) override {}
    void collectWinScatterGameATLInfo(WinScatterGameATL::INFO_tag& /*info*/) override {}
    void collectWinMetaGameATLInfo(WinMetaGameATL::INFO_tag& /*info*/) override {}
    void collectWinBonusATLInfo(WinBonusATL::INFO_tag& info) override;

  private:
    void onBonusGameEnd() { getGameRoom().updateIconPoints(); }

    IconLayout::IconLines m_bonusCells;
};

// The same for a theme whose one feature is its bonus game, and that has a pay table of its own.
class BonusOnlyProxy : public SpecialProxy {
  protected:
    using SpecialProxy::SpecialProxy;

    virtual SpecialPayTable& getPayTable() = 0;

    void registerEvents() override;
    void updateSpinBarEnableState() override;
    void onSpinResultReturn(IEvent& event) override;
    TimeLine* createNextRollingATL(float& delay) override;

  private:
    void onSpinBarPayTableClicked();
};

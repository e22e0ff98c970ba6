/*
 * Shows what a series of free spins has won, and ties a timeline to that window so that others can
 * wait for it. Starting the timeline opens the window with the coins, each update asks the window
 * whether it is still shown, and an abort closes it. The two share nothing but the scene's one
 * window, reached through getInstance().
 */
#pragma once

#include "modules/in_game/vikingTheme/VikingWindows.h"
#include "timeline/TimeLine.h"

class LabelBMFont;

// What a series of free spins has won.
class PanelVikingFreeSpinAward : public VikingDialog {
  public:
    static constexpr const char* AWARD_COINS_FONT = VIKING_NUMBER_FONT;

    static PanelVikingFreeSpinAward* getInstance() { return oneForTheScene<PanelVikingFreeSpinAward>(); }
    bool initialize();
    bool postAttachedFromXml() override;

    void show(int64_t coins);
    void close();
    bool isShow() const { return m_isShow; }

  private:
    Panel* m_PanelWin = nullptr;
    LabelBMFont* m_LbAward = nullptr;
    Panel* m_Panelfaild = nullptr;
    bool m_isShow = false;
};

// Lasts as long as that window is open.
class VikingFreeSpinSummaryATL : public TimeLine {
  public:
    struct INFO_tag {
        int64_t coins = 0;
    };

    static VikingFreeSpinSummaryATL* createATL(const INFO_tag& info, const std::string& name);  // null without coins

  protected:
    void onStart() override { PanelVikingFreeSpinAward::getInstance()->show(m_coins); }
    // False once the window is no longer shown, so whoever closes it also lets this timeline
    // finish.
    bool onInternalUpdate(float /*dt*/) override { return PanelVikingFreeSpinAward::getInstance()->isShow(); }
    void onAbort() override { PanelVikingFreeSpinAward::getInstance()->close(); }

  private:
    VikingFreeSpinSummaryATL(int64_t coins, const std::string& name) : TimeLine(name), m_coins(coins) {}

    int64_t m_coins;
};

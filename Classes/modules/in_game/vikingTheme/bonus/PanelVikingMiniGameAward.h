/*
 * Declares the jackpot window and the timelines that present it in a sequence. Queue
 * ShowBonusGameAwardATL rather than calling show() directly, as it adds the wait for an uncovered
 * room and the fade.
 */
#pragma once

#include <array>

#include "modules/in_game/vikingTheme/VikingWindows.h"
#include "timeline/TimeLine.h"

class LabelBMFont;
class Picture;

// The jackpot that a bonus game has won.
class PanelVikingMiniGameAward : public VikingDialog {
  public:
    static constexpr const char* AWARD_COINS_FONT = VIKING_NUMBER_FONT;

    static PanelVikingMiniGameAward* getInstance() { return oneForTheScene<PanelVikingMiniGameAward>(); }
    bool initialize();
    bool postAttachedFromXml() override;

    void reset();
    void show(int64_t coins, int level);  // the first level is 1
    TimeLine* createShowPanelATL();
    bool isShow() const { return m_isShow; }
    void close();

  private:
    Panel* m_PanelMask = nullptr;
    Panel* m_PanelControl = nullptr;
    LabelBMFont* m_LbCoins = nullptr;
    // One picture for each level, from level 1 at index 0.
    std::array<Picture*, 4> m_PicJackpot{};
    bool m_isShow = false;
};

// Lasts as long as that window is open. It waits until nothing covers the room, as every AwardBox.
class ShowBonusGameAwardATL : public TimeLine {
  public:
    ShowBonusGameAwardATL(int64_t coins, int level)
        : TimeLine("ShowBonusGameAwardATL"), m_coins(coins), m_level(level) {}

  protected:
    bool onInternalUpdate(float dt) override;
    // An abort takes the window down too. A normal end needs no such call, because it comes only
    // after the window was closed.
    void onAbort() override { PanelVikingMiniGameAward::getInstance()->close(); }

  private:
    int64_t m_coins;
    int m_level;
    bool m_isOpened = false;
};

// Wraps the award timeline in one of its own. It takes the level before the coins, the reverse of
// ShowBonusGameAwardATL; both are integers, so swapped arguments would still compile.
class ShowFortKnoxRewardsATL : public TimeLine {
  public:
    ShowFortKnoxRewardsATL(int level, int64_t coins)
        : TimeLine("ShowFortKnoxRewardsATL"), m_level(level), m_coins(coins) {}

  protected:
    void onStart() override { addSubTimeLine(new ShowBonusGameAwardATL(m_coins, m_level)); }

  private:
    int m_level;
    int64_t m_coins;
};

#pragma once

#include "modules/in_game/timeline/BigWinATL.h"
#include "modules/in_game/timeline/FlyCoinsATL.h"
#include "modules/in_game/vikingTheme/reels/VikingChangeBigIconATL.h"
#include "modules/in_game/vikingTheme/reels/VikingWinSchemeATL.h"

class Label;

// What a spin has won: first the big icons, then the winning icons with the big win or the flying coins.
class VikingRollResultATL : public TimeLine {
  public:
    struct SCROLL_WIN_NUM_INFO_tag {
        Label* winLabel = nullptr;
        int64_t coins = 0;
        int64_t base = 0;
    };
    struct INFO_tag {
        VikingChangeBigIconATL::INFO_tag bigIcons;
        VikingWinSchemeATL::INFO_tag award;
        BigWinATL::INFO_tag bigWin;
        SCROLL_WIN_NUM_INFO_tag scrollWinNum;
        FlyCoinsATL::INFO_tag flyCoins;
        int64_t bet = 0;
    };

    static VikingRollResultATL* createATL(const INFO_tag& info, const std::string& name);

    bool isWinShown() const { return m_isWinShown; }  // the big win or the counter has begun

  protected:
    void onEnd() override { finish(); }
    void onSkipBegin() override { finish(); }

  private:
    VikingRollResultATL(const INFO_tag& info, const std::string& name);
    TimeLine* createScrollWinNumATL(const BigWinATL* bigWin);
    void onBigWinBegin();
    void onWinNumBegin();
    void finish();

    SCROLL_WIN_NUM_INFO_tag m_winNum;
    bool m_isBigWin;
    bool m_isWinShown = false;
};

#pragma once

#include "modules/in_game/timeline/BigWinATL.h"
#include "modules/in_game/timeline/FlyCoinsATL.h"
#include "modules/msg_box/MsgBoxATL.h"

// The box that ends a run of free spins.
class FreeSpinSummaryATL : public MsgBoxATL {
  public:
    enum KIND { KIND_COINS = 0, KIND_SCATTER_GAME = 1, KIND_POINTS = 2 };
    struct INFO_tag {
        int kind = KIND_COINS;
        int spinsPlayed = 0;
        int64_t total = 0;
    };

    static FreeSpinSummaryATL* createATL(const INFO_tag& info, const std::string& name);  // null for another kind
    FreeSpinSummaryATL(const INFO_tag& info, const std::string& name);

  private:
    void setupBox() override;

    INFO_tag m_info;
};

// Then the total goes to the player.
class FreeSpinEndEffectATL : public TimeLine {
  public:
    struct INFO_tag {
        int64_t total = 0;
        int64_t megaMultiple = 25;  // of the total bet
        int64_t superMultiple = 15;
        Point from;  // of the coins, on the screen
        Point to;
        BigWinATL::INFO_tag bigWin;  // layers and shows; the rest is filled here
    };

    static FreeSpinEndEffectATL* createATL(const INFO_tag& info, const std::string& name);  // null without a total
    FreeSpinEndEffectATL(const INFO_tag& info, const std::string& name);

  protected:
    void onStart() override;
    void onEnd() override;
    void onSkipBegin() override;

  private:
    INFO_tag m_info;
};

#pragma once

#include <vector>

#include "modules/in_game/timeline/AddCoinsATL.h"
#include "modules/in_game/timeline/BigWinATL.h"
#include "modules/in_game/timeline/BoostATL.h"
#include "modules/in_game/timeline/FlyCoinsATL.h"
#include "modules/in_game/timeline/ScrollWinNumATL.h"
#include "modules/in_game/timeline/WildSpecialATL.h"
#include "modules/in_game/timeline/WinBonusATL.h"
#include "modules/in_game/timeline/WinFreeSpinATL.h"
#include "modules/in_game/timeline/WinLineATL.h"

// Presents what a spin has won, from the moment the reels rest. A theme says what there is to show by filling the
// record; what stays empty is not shown.
class RollResultATL : public TimeLine {
  public:
    enum WIN_KIND { WIN_COINS = 1, WIN_POINTS = 2 };
    struct SCROLL_WIN_NUM_INFO_tag {
        Label* winTipLabel = nullptr;
        Label* winLabel = nullptr;
        IWindow* winTitle = nullptr;
        IWindow* winTipPanel = nullptr;
        int64_t coins = 0;
        int64_t freeSpinCoins = 0;  // won in these free spins before
    };
    struct INFO_tag {
        WildSpecialATL::INFO_tag wildSpecial;
        BigWinATL::INFO_tag bigWin;
        BigWinPointsATL::INFO_tag bigWinPoints;
        IBoostATL::INFO_tag itemBoost;
        MBoostATL::INFO_tag multiplierBoost;
        WinLineATL::INFO_tag winLine;
        WinFreeSpinATL::INFO_tag winFreeSpin;
        WinBonusATL::INFO_tag winBonus;
        WinMetaGameATL::INFO_tag winMetaGame;
        WinScatterGameATL::INFO_tag winScatterGame;
        AddCoinsATL::INFO_tag addCoins;
        FlyCoinsATL::INFO_tag flyCoins;
        FlyPointsATL::INFO_tag flyPoints;
        OutlineATL::INFO_tag outline;
        bool hasWinCoins = false;
        IWindow* mask = nullptr;
        SCROLL_WIN_NUM_INFO_tag scrollWinNum;
        int scrollMode = 2;  // of CoinsUtil::formatMoney
        int winKind = WIN_COINS;
        bool freeSpinning = false;
    };

    static RollResultATL* createATL(const INFO_tag& info, const std::string& name);
    RollResultATL(const INFO_tag& info, const std::string& name);

    virtual void createSubTimeLines();
    virtual void registerSkipOrEndEvents();

    // The controls of the room wait for these.
    bool isWildSpecialRunning() const { return m_wildSpecial.get(); }
    bool isItemBoostRunning() const { return m_itemBoost.get(); }
    bool isBigWinRunning() const { return m_bigWin.get(); }

  protected:
    void onStart() override { createSubTimeLines(); }
    void onStop() override { hideMask(); }
    void onAbort() override { hideMask(); }
    void onEnd() override { showHeldWin(); }
    void onSkipBegin() override { showHeldWin(); }

    // What else changes the reels, before anything is shown. Null for nothing.
    virtual TimeLine* createReelChangesATL() { return nullptr; }
    // Adds a part behind another one, or at the start, and returns the last of both. Parts may be null.
    TimeLine* addPart(TimeLine* part, TimeLine* after);
    // The ways into what the spin has won, one after the other, over a darkened room.
    void addEntries(const std::vector<TimeLine*>& entries, TimeLine* after);
    TimeLine* createScrollWinNumATL(const BigWinATL* bigWin, const TimeLine* flight);
    void showHeldWin();

    INFO_tag m_info;
    // Each empty when there is none, and from its end on.
    LivePtr<TimeLine> m_wildSpecial;
    LivePtr<TimeLine> m_itemBoost;
    LivePtr<TimeLine> m_bigWin;

  private:
    void hideMask();
    void onPartSkipOrEnd(TimeLineEvent& event);

    LivePtr<IWindow> m_mask;
};

#pragma once

#include "events/LivePtr.h"
#include "timeline/TimeLine.h"

class IWindow;
class Label;

// Counts the win up, on the spin bar and on the room's win tip.
class ScrollWinNumATL : public TimeLine {
  public:
    struct INFO_tag {
        bool useWinTip = false;
        bool enabled = true;
        Label* winTipLabel = nullptr;
        Label* winLabel = nullptr;
        IWindow* winTitle = nullptr;
        IWindow* winTipPanel = nullptr;
        int64_t coins = 0;
        int64_t base = 0;  // shown on the spin bar on top of the coins
        float duration = 0;
        float hideDelay = 0;  // of the win tip
        int mode = 2;         // of CoinsUtil::formatMoney
    };

    static ScrollWinNumATL* createATL(const INFO_tag& info, const std::string& name);
    ScrollWinNumATL(const INFO_tag& info, const std::string& name);

  protected:
    void onStart() override;
    void onAbort() override { showWinTip(false); }

  private:
    bool onCountUpdate(float dt);
    void onCountStop(TimeLineEvent& event) { showCoins(m_info.coins); }
    void onHideWinTip(TimeLineEvent& event) { showWinTip(false); }
    void showCoins(int64_t coins);
    void showWinTip(bool visible);

    INFO_tag m_info;
    LivePtr<Label> m_winTipLabel;
    LivePtr<Label> m_winLabel;
    LivePtr<IWindow> m_winTitle;
    LivePtr<IWindow> m_winTipPanel;
    float m_elapsed = 0;
};

#pragma once

#include "events/LivePtr.h"
#include "timeline/TimeLine.h"

class IWindow;
class Label;

// A win as the spin bar shows it, on top of what was won before. One below a coin shows its fraction.
std::string formatWin(int64_t coins, int mode, int64_t before = 0);

// Puts the win on the spin bar.
class AddCoinsATL : public TimeLine {
  public:
    struct INFO_tag {
        Label* winLabel = nullptr;
        IWindow* winTitle = nullptr;
        int mode = 2;  // of CoinsUtil::formatMoney
        int64_t coins = 0;
    };

    static AddCoinsATL* createATL(const INFO_tag& info, const std::string& name);  // null without coins
    AddCoinsATL(const INFO_tag& info, const std::string& name);

  protected:
    void onStart() override;

  private:
    INFO_tag m_info;
    LivePtr<Label> m_winLabel;
    LivePtr<IWindow> m_winTitle;
};

#pragma once

#include "timeline/TimeLine.h"

class IWindow;
class Label;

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
};

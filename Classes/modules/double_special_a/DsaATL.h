#pragma once

#include <cstdint>
#include <string>

class IWindow;
class TimeLine;

// Plays a card gamble.
class DsaATL {
  public:
    struct INFO_tag {
        int gameId = 0;
        int64_t baseCoins = 0;
        IWindow* winTitle = nullptr;  // of the spin bar; either may be absent
        IWindow* winLabel = nullptr;
        int decimalDigits = 2;
    };

    // Null: the gamble can't be played.
    static TimeLine* createATL(const INFO_tag&, const std::string& /*name*/) { return nullptr; }
};

#pragma once

#include "modules/in_game/reels/IconLayout.h"
#include "timeline/TimeLine.h"

class IWindow;
class Reel;

// The spin has won free spins.
class WinFreeSpinATL : public TimeLine {
  public:
    struct INFO_tag {
        bool enabled = false;
        Reel* reel = nullptr;
        int themeId = 0;
        int resId = 0;
        IconLayout layout;
        IWindow* effectLayer = nullptr;
        IWindow* particleLayer = nullptr;
        IWindow* scene = nullptr;
    };

    static WinFreeSpinATL* createATL(const INFO_tag& info, const std::string& name);
    WinFreeSpinATL(const INFO_tag& info, const std::string& name);

  protected:
    void onStart() override;
};

// The spin has won the scatter game: it looks the same.
class WinScatterGameATL : public WinFreeSpinATL {
  public:
    using WinFreeSpinATL::WinFreeSpinATL;
    static WinScatterGameATL* createATL(const INFO_tag& info, const std::string& name);
};

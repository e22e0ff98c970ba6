#pragma once

#include "timeline/TimeLine.h"

class IWindow;
class LabelBMFont;

// The number of free spins that are left jumps up.
class FreeSpinTimeActATL : public TimeLine {
  public:
    struct INFO_tag {
        int left = 0;
        int total = 0;
        LabelBMFont* label = nullptr;
    };

    FreeSpinTimeActATL(const INFO_tag& info, const std::string& name) : TimeLine(name), m_info(info) {}

  protected:
    void onStart() override;

  private:
    INFO_tag m_info;
};

// The fire with the bet multiple and the counter, as long as free spins last.
class VikingFreespinFireATL : public TimeLine {
  public:
    struct INFO_tag {
        IWindow* fireWindow = nullptr;
        IWindow* betFireWindow = nullptr;
        LabelBMFont* multipleLabel = nullptr;
        int multiple = 0;
        int left = 0;
        int total = 0;
        LabelBMFont* counterLabel = nullptr;
        int schemeIndex = 0;
        int multipleIndex = 0;
    };

    static VikingFreespinFireATL* createATL(const INFO_tag& info, const std::string& name);

    // Only other counts are news.
    void updateFreeSpinInfo(int multiple, int spinsLeft, int spinsTotal, int schemeIndex, int multipleIndex);

  protected:
    void onStart() override;
    bool onInternalUpdate(float /*dt*/) override { return true; }
    void onStop() override { hideMultiple(); }
    void onAbort() override { hideMultiple(); }

  private:
    VikingFreespinFireATL(const INFO_tag& info, const std::string& name) : TimeLine(name), m_info(info) {}
    void showCounter();
    void showMultiple();
    void hideMultiple();

    INFO_tag m_info;
    // Each stays until the next one replaces it.
    LivePtr<TimeLine> m_counter;
    LivePtr<TimeLine> m_betFire;
};

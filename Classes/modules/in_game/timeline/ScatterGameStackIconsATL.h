#pragma once

#include <string>
#include <vector>

#include "modules/in_game/HandlerScatterGame.h"
#include "modules/in_game/reels/RollIcon.h"
#include "timeline/TimeLine.h"

class Reel;

// Adds the special icons of a scatter spin to those that float over the reels already.
class ScatterGameStackIconsATL : public TimeLine {
  public:
    struct INFO_tag {
        IWindow* subFloatLayer = nullptr;
        IWindow* subFloatMask = nullptr;
        Reel* reel = nullptr;
        std::string maskStyle;
        IWindow* reelMask = nullptr;
        HandlerScatterGame::ICON_LAYOUT_INFO_tag spin;
        std::vector<RollIcon*> floatingIcons;  // one a cell, row by row
        int themeId = 0;
    };

    ScatterGameStackIconsATL(const INFO_tag& info, const std::string& name);

  protected:
    void onAbort() override;

  private:
    void onAddIcons(TimeLineEvent& event);
    void onFadeInStart(TimeLineEvent& event);
    bool onFadeIn(float dt) { return fade(dt); }
    void onSweepStart(TimeLineEvent& event);
    void onSweepStop(TimeLineEvent& event);
    bool onFadeOut(float dt) { return fade(-dt); }
    void onHideMask(TimeLineEvent& /*event*/) { hideMask(); }
    bool fade(float change);
    void hideMask();

    INFO_tag m_info;
    std::vector<RollIcon*> m_newIcons;
    float m_maskAlpha = 0;
};

// Lets the icons that float there sweep while the reels roll on, until the spin that it belongs to ends.
class ScatterGameSweepIconATL : public TimeLine {
  public:
    struct INFO_tag {
        std::vector<HandlerScatterGame::CELL_INFO_tag> cells;
        std::vector<RollIcon*> floatingIcons;
    };

    ScatterGameSweepIconATL(const INFO_tag& info, const std::string& name);

  protected:
    void onStart() override;
    bool onInternalUpdate(float /*dt*/) override { return true; }
    void onInternalStop() override { stopSweep(); }
    void onInternalAbort() override { stopSweep(); }

  private:
    void stopSweep();

    INFO_tag m_info;
};

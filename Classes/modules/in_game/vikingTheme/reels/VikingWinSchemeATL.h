#pragma once

#include <map>
#include <set>
#include <vector>

#include "modules/in_game/vikingTheme/HandlerViking.h"
#include "particles/LineParticle.h"
#include "timeline/TimeLine.h"

class VikingBigIcon;
class VikingReel;

// What both displays of winning icons do: they show them on a layer above the reels, where no column cuts them.
class VikingLiftedIconsATL : public TimeLine {
  public:
    struct INFO_tag {
        VikingReel* reel = nullptr;
        IWindow* effectLayer = nullptr;
        HandlerViking::WinningIcons winningIcons;
    };
    using WIN_ICON_SHADOW_INFO_tag = HandlerViking::AWARD_ICON_INFO_tag;

  protected:
    VikingLiftedIconsATL(const INFO_tag& info, const std::string& name) : TimeLine(name), m_info(info) {}

    IWindow* liftIcon(const WIN_ICON_SHADOW_INFO_tag& icon);  // its copy, or null
    VikingBigIcon* liftBigIcon(int column);                   // null when the column shows none
    void putIconsBack();

    INFO_tag m_info;

  private:
    struct Copy {
        WIN_ICON_SHADOW_INFO_tag icon;
        LivePtr<IWindow> window;
    };

    std::vector<Copy> m_copies;
    std::vector<int> m_bigIconColumns;
};

// All that wins at once, with sparks running around each icon.
class VikingWinSchemeATL : public VikingLiftedIconsATL {
  public:
    static VikingWinSchemeATL* createATL(const INFO_tag& info, const std::string& name);  // null when nothing wins

  protected:
    void onStart() override;

  private:
    VikingWinSchemeATL(const INFO_tag& info, const std::string& name);
    void show();
    void hide();
    void traceCell(const Point& center);

    std::map<std::pair<int, int>, WIN_ICON_SHADOW_INFO_tag> m_cells;  // by column and row
    std::set<int> m_bigIcons;
    std::vector<engine::RefPtr<LineParticle>> m_sparks;
};

// One award line after the other, until the next spin.
class VikingPostWinATL : public VikingLiftedIconsATL {
  public:
    static VikingPostWinATL* createPostWinATL(const INFO_tag& info, const std::string& name);  // null when nothing wins

  protected:
    bool onInternalUpdate(float /*dt*/) override { return true; }
    bool onPostUpdate(float dt) override;

  private:
    VikingPostWinATL(const INFO_tag& info, const std::string& name);
    void showLine(TimeLine* display, const HandlerViking::AWARD_SCHEME_ICON_INFO_tag& line);

    LivePtr<TimeLine> m_lineDisplay;
    size_t m_linesShown = 0;
};

// A big icon breathes with the small ones of its line.
class VikingScaleBigIconATL : public TimeLine {
  public:
    struct INFO_tag {
        VikingBigIcon* bigIcon = nullptr;
    };

    static VikingScaleBigIconATL* createATL(const INFO_tag& info, const std::string& name);

  protected:
    void onBegin() override;
    void onAbort() override;

  private:
    VikingScaleBigIconATL(const INFO_tag& info, const std::string& name);

    LivePtr<VikingBigIcon> m_bigIcon;
};

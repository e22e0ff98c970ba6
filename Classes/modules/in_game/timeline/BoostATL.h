#pragma once

#include "modules/in_game/reels/IconLayout.h"
#include "particles/LineParticle.h"
#include "timeline/TimeLine.h"

class Picture;
class Reel;
class RollSpecialIcon;

// An item turns one icon into another.
class IBoostATL : public TimeLine {
  public:
    struct INFO_tag {
        bool enabled = false;
        IWindow* iconLayer = nullptr;
        IWindow* mask = nullptr;
        Reel* reel = nullptr;
        int row = 0;
        int column = 0;
        int themeId = 0;
        IconLayout::ICON_INFO_tag before;  // what the reel lands on
        IconLayout::ICON_INFO_tag after;   // what it turns into
        IconLayout layoutBefore;
        IconLayout layout;  // in the end
        Point boostCenter;  // of the boost button, on the screen
    };

    static IBoostATL* createATL(const INFO_tag& info, const std::string& name);
    IBoostATL(const INFO_tag& info, const std::string& name);

    virtual void createSubTimeLines();

  protected:
    void onStop() override { finish(); }
    void onAbort() override { finish(); }
    void onSkipBegin() override { finish(); }

  private:
    void onAddIcon(TimeLineEvent& event);
    void onEmit(TimeLineEvent& event);
    void onFlipped(TimeLineEvent& event);
    void finish();

    INFO_tag m_info;
    LivePtr<IWindow> m_iconLayer;
    LivePtr<RollSpecialIcon> m_icon;  // without a parent until it is shown
    engine::RefPtr<LineParticle> m_beam;
};

// An item multiplies the win.
class MBoostATL : public TimeLine {
  public:
    struct INFO_tag {
        bool enabled = false;
        bool fly = false;  // its banner crosses the screen
        int64_t itemParam = 0;
    };

    static MBoostATL* createATL(const INFO_tag& info, const std::string& name);
    MBoostATL(const INFO_tag& info, const std::string& name);

    virtual void createSubTimeLines();

  protected:
    void onStop() override { removeBanner(); }
    void onAbort() override { removeBanner(); }
    void onSkipBegin() override { removeBanner(); }

  private:
    void onFlyStart(TimeLineEvent& event);
    void onUseItem(TimeLineEvent& event);
    void removeBanner();

    INFO_tag m_info;
    LivePtr<Picture> m_banner;  // without a parent until it flies
    Point m_start, m_middle, m_end;
};

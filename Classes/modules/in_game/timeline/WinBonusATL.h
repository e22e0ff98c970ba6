#pragma once

#include "modules/in_game/reels/IconLayout.h"
#include "timeline/TimeLine.h"

class IWindow;
class Reel;

// The spin has won a bonus game: its icons light up, then the text.
class WinBonusATL : public TimeLine {
  public:
    struct INFO_tag {
        bool enabled = false;
        Reel* reel = nullptr;
        int themeId = 0;
        int resId = 0;
        IconLayout::IconLines winIconLines;
        IWindow* mask = nullptr;
        IWindow* particleLayer = nullptr;
        IWindow* scene = nullptr;
    };

    static WinBonusATL* createATL(const INFO_tag& info, const std::string& name);
    WinBonusATL(const INFO_tag& info, const std::string& name);

    virtual void createSubTimeLines();
    virtual TimeLine* createTextATL();

  protected:
    void onStart() override { createSubTimeLines(); }

    INFO_tag m_info;
    int m_featureIcon = GameDefine::ICON_BONUS;
};

// The spin has won tokens of the meta game.
class WinMetaGameATL : public WinBonusATL {
  public:
    static WinMetaGameATL* createATL(const INFO_tag& info, const std::string& name);
    WinMetaGameATL(const INFO_tag& info, const std::string& name);

    TimeLine* createTextATL() override { return nullptr; }
};

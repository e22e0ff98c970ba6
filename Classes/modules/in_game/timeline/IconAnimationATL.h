#pragma once

#include <string>

#include "timeline/TimeLine.h"
#include "ui/IWindow.h"

// How the icons of the special themes move when they win. Each is null without a window.

// Plays key frames on an icon; what they changed is the derived class's to put back.
class IconAnimationATL : public TimeLine {
  protected:
    IconAnimationATL(IWindow* icon, const std::string& name) : TimeLine(name), m_icon(icon) {}
    void play(const std::string& keyFrames);

    LivePtr<IWindow> m_icon;
};

class HightWinAnimationATL : public IconAnimationATL {
  public:
    struct Info_tag {
        IWindow* icon = nullptr;
        Point offset;
        bool tint = false;
    };

    static HightWinAnimationATL* createATL(const Info_tag& info, const std::string& name);
    HightWinAnimationATL(const Info_tag& info, const std::string& name);

  protected:
    void onStart() override;
    void onEnd() override;

    // With the rest position for #0, #1 and the offset one for #2, #3, and so on back to rest.
    void playAround(const char* keyFrames);

    Info_tag m_info;
    Point m_rest;
};

class WildIconAnimationATL : public HightWinAnimationATL {
  public:
    static WildIconAnimationATL* createATL(const Info_tag& info, const std::string& name);
    using HightWinAnimationATL::HightWinAnimationATL;

  protected:
    void onStart() override;
    void onEnd() override;
};

class LowWinIconAnimationATL : public IconAnimationATL {
  public:
    struct Info_tag {
        IWindow* icon = nullptr;
    };

    static LowWinIconAnimationATL* createATL(const Info_tag& info, const std::string& name);
    LowWinIconAnimationATL(const Info_tag& info, const std::string& name);

  protected:
    void onStart() override;
    void onEnd() override;
};

class IconTintATL : public IconAnimationATL {
  public:
    struct INFO_tag {
        IWindow* icon = nullptr;
        std::string tween;  // key frames of its properties
    };

    static IconTintATL* creeateATL(const INFO_tag& info, const std::string& name);
    IconTintATL(const INFO_tag& info, const std::string& name);

  protected:
    void onStart() override { play(m_tween); }
    void onEnd() override;

  private:
    std::string m_tween;
};

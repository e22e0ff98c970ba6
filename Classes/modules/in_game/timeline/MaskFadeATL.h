#pragma once

#include <string>

#include "timeline/TimeLine.h"
#include "ui/IWindow.h"

// Windows on a mask fade with it, unless they have a tint of their own. Nobody sees this one.
inline constexpr Color4F OPAQUE_ON_MASK{1, 1, 1, 0.999f};

// Darkens a part of the room, or makes it light again.
class MaskFadeATL : public TimeLine {
  public:
    static MaskFadeATL* createFadeIn(IWindow* mask, const std::string& style, float alpha, float duration,
                                     const std::string& name);
    static MaskFadeATL* createFadeOut(IWindow* mask, float alpha, float duration, const std::string& name);

  protected:
    void onStart() override;
    bool onInternalUpdate(float dt) override;
    void onInternalStop() override { finish(); }
    void onInternalAbort() override { finish(); }

  private:
    MaskFadeATL(IWindow* mask, float from, float to, float duration, const std::string& name);
    void finish();

    LivePtr<IWindow> m_mask;
    std::string m_style;  // empty: as it is
    float m_from;
    float m_to;
    float m_duration;
    float m_elapsed = 0;
};

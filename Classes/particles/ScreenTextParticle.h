#pragma once

#include <string>

#include "engine/scene/Sprite.h"
#include "particles/Effect.h"
#include "particles/InstanceCounter.h"

// A picture of a text that drops onto the screen and shakes a window. It stays until its host removes it.
class ScreenTextParticle : public Effect<>, public InstanceCounter<ScreenTextParticle> {
  public:
    // Offset from the middle of the screen, y up. A short one fades at once.
    static engine::RefPtr<ScreenTextParticle> create(IWindow* host, IWindow* shakeWindow, const std::string& image,
                                                     const Point& offset = {}, bool isShort = false);

    void update(float dt) override;

  protected:
    void onRemovedFromParent() override;

  private:
    ScreenTextParticle() = default;
    void onDropped(bool isShort);
    void stopShaking();

    engine::RefPtr<engine::Sprite> m_image;
    engine::RefPtr<engine::Sprite> m_echo;
    LivePtr<IWindow> m_shakeWindow;
    Point m_home;
    int m_shakes = 0;
};

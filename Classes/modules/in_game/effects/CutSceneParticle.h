#pragma once

#include "particles/MovieClipParticle.h"
#include "timeline/ProxyTimeLine.h"

// The curtain between a room and its side game: "play" on the way in, "over" on the way out.
class CutSceneParticle : public MovieClipParticle {
  public:
    static constexpr float DURATION = 0.83f;  // then the curtain is closed, and stays so for a moment

    static engine::RefPtr<CutSceneParticle> create(IWindow* window, const std::string& animation);
    static void playOverScreen(const std::string& animation);  // with its sound

    void update(float dt) override;

  private:
    bool isOnParticleLayer() const;
    void onRemovedFromParent() override;

    int m_hold = 0;  // frames
    float m_totalTime = 0;
};

// The curtain with its sound, as a step of a sequence. It waits for the player who has opened the shop, or anything
// else over the room, in the last moment.
class CutSceneATL : public ProxyTimeLine {
  public:
    CutSceneATL(IWindow* window, bool entering, const std::string& name);

  protected:
    void onStart() override;
    bool onInternalUpdate(float dt) override;
    void onInternalStop() override;
    void onInternalAbort() override;

  private:
    LivePtr<IWindow> m_window;
    bool m_entering;
    bool m_hasBegun = false;
    engine::RefPtr<CutSceneParticle> m_cutScene;
    int m_soundId = -1;
};

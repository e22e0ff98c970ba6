#pragma once

#include <vector>

#include "engine/scene/ParticleSystem.h"
#include "particles/Effect.h"
#include "particles/WinPictures.h"

// What the shows of big wins have in common: made once and played many times, on one window after the other.
class WinShow : public Effect<> {
  public:
    // Stops emitting; what flies flies on, and some seconds later the show leaves its window.
    virtual void stop() = 0;

  protected:
    static constexpr float AFTERGLOW = 3;  // seconds from the stop to the end

    WinShow(const WinPictures& pictures) : m_pictures(pictures) {}

    void addSystem(const engine::RefPtr<engine::ParticleSystem>& system, const Point& position);
    // Of the left and right edge: a star system and a shower of each kind of coins.
    void addFountain(const std::string& starFile, const std::string& coinFile, const Point& position);
    void startSystems();
    void stopSystems();
    void fadeSystems(float seconds);
    // Pieces stay for the next time, with what they were doing forgotten.
    void onRemovedFromParent() override;

    const WinPictures& m_pictures;
    std::vector<engine::RefPtr<engine::ParticleSystem>> m_systems;  // the stars first
};

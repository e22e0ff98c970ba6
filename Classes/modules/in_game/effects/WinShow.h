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
    template <class Show>
    static engine::RefPtr<Show> createShow(Show* show) {
        const engine::RefPtr<Show> made(show);
        return made->build() ? made : nullptr;
    }

    static constexpr float AFTERGLOW = 3;  // seconds from the stop to the end

    WinShow(const WinPictures& pictures) : m_pictures(pictures) {}

    bool build();  // init(), with its time in the log
    void addSystem(const engine::RefPtr<engine::ParticleSystem>& system, const Point& position);
    // Stars and coins of each kind, from one place. Returns the stars.
    engine::RefPtr<engine::ParticleSystem> addFountain(const std::string& starFile, const std::string& coinFile,
                                                       const Point& position);
    void startSystems();
    void fadeSystems(float seconds);
    // Nothing that was planned happens any more, except the end. False when it isn't playing.
    bool beginToStop();
    // The pieces stay for the next time, and forget what they were doing.
    void onRemovedFromParent() override;

    const WinPictures& m_pictures;
    std::vector<engine::RefPtr<engine::ParticleSystem>> m_systems;
};

#pragma once

#include <chrono>

#include "engine/graphics/Image.h"

class SampleWorld;

// Steps the game by hand, on a clock that is moved by hand, as fast as the machine can. The servers keep step: a frame
// ends when they have answered what it asked and the answers have arrived, however busy the machine is.
class Frames {
  public:
    explicit Frames(SampleWorld* world = nullptr) : m_world(world) {}

    void step(float dt);
    // From now on every frame is drawn, but into no pixel: it costs what it would with a graphics card.
    void drawWithoutPixels() { m_isAlwaysDrawn = true; }
    static engine::Image draw();  // what is to be seen now

  private:
    std::chrono::milliseconds getPatience() const;
    void waitForServers() const;

    SampleWorld* m_world;
    int m_frame = 0;
    bool m_isAlwaysDrawn = false;
};

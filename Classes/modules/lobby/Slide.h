#pragma once

#include <algorithm>

#include "ui/TweenUtil.h"

// The way of a panel that slides from one place to another: fast at first, then gently.
class Slide {
  public:
    explicit Slide(float seconds) : m_seconds(seconds), m_elapsed(seconds) {}

    void start(float from, float to) {
        m_from = from;
        m_to = to;
        m_elapsed = 0;
    }
    void stop() { m_elapsed = m_seconds; }
    bool isRunning() const { return m_elapsed < m_seconds; }

    // Where the panel is after this frame.
    float advance(float dt) {
        m_elapsed = std::min(m_elapsed + dt, m_seconds);
        if (!isRunning()) return m_to;
        return m_from + (m_to - m_from) * TweenUtil::tween(m_elapsed / m_seconds, TweenUtil::TWEEN_TYPE_CIRCULAR,
                                                           TweenUtil::EASE_OUT);
    }

  private:
    float m_seconds;
    float m_elapsed;
    float m_from = 0;
    float m_to = 0;
};

#pragma once

#include "timeline/TimeLine.h"

// Shows something for a while, and takes it away however it ends.
class LastingATL : public TimeLine {
  protected:
    LastingATL(const std::string& name, float duration) : TimeLine(name), m_duration(duration) {}

    virtual void show() = 0;
    virtual void finish() = 0;

    void onStart() final {
        m_elapsed = 0;
        show();
    }
    bool onInternalUpdate(float dt) override {
        m_elapsed += dt;
        return m_elapsed < m_duration;
    }
    void onInternalStop() override { finish(); }
    void onInternalAbort() override { finish(); }

  private:
    float m_duration;
    float m_elapsed = 0;
};

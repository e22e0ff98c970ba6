#pragma once

#include "timeline/TimeLine.h"

class IRoller;

// Scrolls a column of a special theme, without end.
class UniformRollerATL : public TimeLine {
  public:
    struct INFO_tag {
        float speed = 0;  // design units a second
        float startOffset = 0;
    };

    UniformRollerATL(IRoller* column, const INFO_tag& info, const std::string& name);

  protected:
    void onStart() override { m_offset = m_info.startOffset; }
    bool onInternalUpdate(float dt) override;

  private:
    LivePtr<IRoller> m_column;
    INFO_tag m_info;
    float m_offset = 0;
};

// Scrolls it from one offset to another.
class SpecificUniformRollerATL : public TimeLine {
  public:
    struct INFO_tag {
        float startOffset = 0;
        float endOffset = 0;
        float duration = 0;
        int column = 0;
    };

    SpecificUniformRollerATL(IRoller* column, const INFO_tag& info, const std::string& name);

  protected:
    void onStart() override { m_elapsed = 0; }
    bool onInternalUpdate(float dt) override;

  private:
    LivePtr<IRoller> m_column;
    INFO_tag m_info;
    float m_elapsed = 0;
};

#pragma once

#include "engine/base/Types.h"
#include "timeline/TimeLine.h"

class ClipPanel;
class IWindow;

// Pulls a row's themes out, or pushes them back. The row ends it before its windows go.
class TouranmentsThemeListATL : public TimeLine {
  public:
    struct INFO_tag {
        ClipPanel* panel;
        IWindow* stretch;
        Point stretchBase;
        IWindow* shrink;
        Point shrinkBase;
        Size to;
        Size from;
        bool isShrinking;
    };

    explicit TouranmentsThemeListATL(const INFO_tag& info) : TimeLine("TouranmentsThemeListATL"), m_info(info) {}

  private:
    void onStart() override { showButton(m_info.isShrinking); }
    bool onInternalUpdate(float dt) override;
    void onEnd() override;
    void showButton(bool shrink) const;

    const INFO_tag m_info;
    float m_elapsed = 0;
};

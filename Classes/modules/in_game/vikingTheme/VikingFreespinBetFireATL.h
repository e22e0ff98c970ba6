#pragma once

#include "particles/MovieClipParticle.h"
#include "timeline/TimeLine.h"

class LabelBMFont;

// The bet multiple of a free spin bursts out of a flame. Other rooms show theirs with it too.
class VikingFreespinBetFireATL : public TimeLine {
  public:
    struct INFO_tag {
        IWindow* panel = nullptr;
        LabelBMFont* label = nullptr;
        int multiple = 0;
        // They choose the colour.
        int schemeIndex = 0;
        int multipleIndex = 0;
    };

    static VikingFreespinBetFireATL* createATL(const INFO_tag& info, const std::string& name);
    VikingFreespinBetFireATL(const INFO_tag& info, const std::string& name);

  protected:
    ~VikingFreespinBetFireATL() override;
    void onStart() override;

  private:
    LivePtr<IWindow> m_panel;
    LivePtr<LabelBMFont> m_label;
    Color4F m_color;
    engine::RefPtr<MovieClipParticle> m_fire;
};

#pragma once

#include "modules/in_game/effects/LineLinkerParticle.h"
#include "modules/in_game/reels/IconLayout.h"
#include "timeline/TimeLine.h"

class Reel;

// Shows the winning lines one after the other, until the next spin.
class PostWinATL : public TimeLine {
  public:
    struct INFO_tag {
        IconLayout::IconLines winIconLines;
        std::vector<int> winLines;  // line indexes, in the same order
        IWindow* outlineLayer = nullptr;
        Reel* reel = nullptr;
        int maxLines = 0;
        int plainIconId = 0;  // gets no frame; 0: all do
    };

    static PostWinATL* createPostWinATL(const INFO_tag& info, const std::string& name);  // null without lines
    PostWinATL(const INFO_tag& info, const std::string& name);

  protected:
    void onRepeat() override;

  private:
    void onLineStart(TimeLineEvent& event);
    void onLineStop(TimeLineEvent& event);
    void onLineAbort(TimeLineEvent& event) { clear(); }
    void playLineSound(const IconLayout::IconDetails& cells);
    void clear();

    INFO_tag m_info;
    LivePtr<IWindow> m_outlineLayer;
    size_t m_current = 0;
    bool m_isFirst = true;
    int m_sound = -1;
    engine::RefPtr<LineLinkerParticle> m_linker;
    std::vector<engine::RefPtr<LineParticle>> m_frames;
};

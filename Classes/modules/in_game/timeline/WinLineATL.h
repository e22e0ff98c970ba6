#pragma once

#include <vector>

#include "modules/in_game/effects/LineLinkerParticle.h"
#include "particles/EffectTimeLines.h"
#include "timeline/TimeLine.h"

class IWindow;

// Draws winning pay lines, or takes them away.
class WinLineATL : public TimeLine {
  public:
    struct INFO_tag {
        std::vector<int> lines;  // line indexes
        int maxLines = 0;        // of the room: it says where they are drawn
        bool show = false;
        bool playParticle = false;
        IWindow* outlineLayer = nullptr;
        int line = 0;            // of one timeline; set for each
        bool playSound = false;  // with the first line
        bool removeAtEnd = false;
    };

    // One timeline for all the lines; null when there are none.
    static TimeLine* createATL(const INFO_tag& info, const std::string& name);
    WinLineATL(const INFO_tag& info, const std::string& name);

    // The ribbon of a line, made once and kept, on that layer from now on.
    static LineLinkerParticle* getLineLinker(int line, int maxLines, IWindow* outlineLayer);

  protected:
    void onStop() override { removeLine(); }
    void onAbort() override { removeLine(); }

  private:
    void onLinkerStart(TimeLineEvent& event);
    void onLinkerStop(TimeLineEvent& event) { removeLine(); }
    void removeLine();

    INFO_tag m_info;
    LivePtr<IWindow> m_outlineLayer;
    engine::RefPtr<LineLinkerParticle> m_linker;
};

// Sparks run around the reels.
class OutlineATL : public OutLineATL {
  public:
    struct INFO_tag {
        bool enabled = false;
        IWindow* outlineLayer = nullptr;
        bool playSound = false;
    };

    static OutlineATL* createATL(const INFO_tag& info, const std::string& name);
    OutlineATL(const INFO_tag& info, const std::string& name);

  protected:
    void show() override;

  private:
    bool m_playSound;
};

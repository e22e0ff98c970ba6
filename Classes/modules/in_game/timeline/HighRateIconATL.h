/*
 * Timelines that stress a big icon win, and the spark frame they share with other callers. Both
 * classes copy their INFO_tag when built, so later changes to the caller's struct do not reach
 * them. Each keeps its window in a LivePtr as well, and uses that one while it runs.
 */
#pragma once

#include "modules/in_game/reels/IconLayout.h"
#include "particles/LineParticle.h"
#include "particles/MovieClipParticle.h"
#include "timeline/TimeLine.h"

class Reel;

// Two sparks that run around an icon.
std::vector<engine::RefPtr<LineParticle>> createIconFrame(Reel& reel, int row, int column, IWindow* layer,
                                                          float lifetime = 0);

// Light over a column whose high-paying icons win, and a frame around each of them.
class HighRateIconATL : public TimeLine {
  public:
    struct INFO_tag {
        IconLayout::IconDetails cells;
        IWindow* outlineLayer = nullptr;
        Point lightPosition;  // for nodes
        // Used when the frames start, not at construction, so it must live until then; null means
        // no frames.
        Reel* reel = nullptr;
    };

    static HighRateIconATL* createATL(const INFO_tag& info, const std::string& name);  // null without a layer
    HighRateIconATL(const INFO_tag& info, const std::string& name);

  private:
    void onLightStart(TimeLineEvent& event);
    void onLightStop(TimeLineEvent& event);
    void onLightAbort(TimeLineEvent& event);
    void onFramesStart(TimeLineEvent& event);
    void onFramesStop(TimeLineEvent& event);

    INFO_tag m_info;
    LivePtr<IWindow> m_outlineLayer;
    // Handle of the light's sound, or -1 when there is none to stop.
    int m_sfx = -1;
    engine::RefPtr<MovieClipParticle> m_light;
    std::vector<engine::RefPtr<LineParticle>> m_sparks;
};

// Shakes a window for some frames.
class ShakeWndATL : public TimeLine {
  public:
    struct INFO_tag {
        IWindow* window = nullptr;
        int frames = 0;
        // The farthest it moves either way: 10 gives -10 to 10.
        float amplitudeX = 0;
        float amplitudeY = 0;
        Point restPosition;
        bool resetPosition = false;  // at the end
    };

    static ShakeWndATL* createATL(const INFO_tag& info, const std::string& name);
    ShakeWndATL(const INFO_tag& info, const std::string& name);

    // Works during the shake too, as the flag is read when it stops.
    void setResetPos(bool reset) { m_info.resetPosition = reset; }

  protected:
    // A shake that is started again runs its full number of frames.
    void onStart() override { m_frame = 0; }
    bool onInternalUpdate(float dt) override;
    void onStop() override { rest(); }
    void onAbort() override { rest(); }

  private:
    void rest();

    INFO_tag m_info;
    LivePtr<IWindow> m_window;
    int m_frame = 0;
};

#pragma once

#include <vector>

#include "particles/LineParticle.h"
#include "particles/MovieClipParticle.h"
#include "timeline/LastingATL.h"

class Label;

// A light that runs up between two reels.
class FreeSpinLineATL : public LastingATL {
  public:
    struct INFO_tag {
        IWindow* window = nullptr;
        Point from;  // on the screen, y downwards
        Point to;
    };

    FreeSpinLineATL(const INFO_tag& info, const std::string& name);

  protected:
    void show() override;
    void finish() override;

  private:
    INFO_tag m_info;
    LivePtr<IWindow> m_window;
    engine::RefPtr<LineParticle> m_light;
};

// What the room shows of its free spins, for the whole stay: how many are left, and the lights.
class FreeSpinEffectATL : public TimeLine {
  public:
    struct INFO_tag {
        IWindow* freeSpinPanel = nullptr;
        IWindow* autoSpinPanel = nullptr;
        IWindow* multiplierPanel = nullptr;  // not every room has one
        engine::RefPtr<MovieClipParticle> leftLight;
        engine::RefPtr<MovieClipParticle> rightLight;
        IWindow* leftLines = nullptr;
        IWindow* rightLines = nullptr;
        Label* countLabel = nullptr;
        Label* multiplierLabel = nullptr;
        std::vector<FreeSpinLineATL::INFO_tag> lines;  // one for each gap between the reels
    };
    struct FREE_SPIN_INFO_tag {
        bool autoSpin = false;
        int freeCount = 0;
        int multiplier = 0;
    };

    static FreeSpinEffectATL* createATL(const INFO_tag& info, const std::string& name);
    FreeSpinEffectATL(const INFO_tag& info, const std::string& name);

    void updateFreeSpinInfo(const FREE_SPIN_INFO_tag& info);  // every frame; acts on changes

  protected:
    bool onInternalUpdate(float /*dt*/) override { return true; }
    void onEnd() override { showState(); }
    void onSkipBegin() override { showState(); }

  private:
    class LightsATL;

    void drop(LivePtr<TimeLine>& step);
    void addStep(LivePtr<TimeLine>& step, TimeLine* timeline, TimeLine* after);
    TimeLine* changeCount();
    void onCountStart(TimeLineEvent& event);
    bool onCountUpdate(float dt);
    void onAddLights(TimeLineEvent& event);
    void onRemoveLights(TimeLineEvent& event) { drop(m_lights); }
    void onUpdateUi(TimeLineEvent& event) { showState(); }
    void showState();

    INFO_tag m_info;
    LivePtr<IWindow> m_freeSpinPanel;
    LivePtr<IWindow> m_autoSpinPanel;
    LivePtr<IWindow> m_multiplierPanel;
    LivePtr<Label> m_countLabel;
    LivePtr<Label> m_multiplierLabel;
    FREE_SPIN_INFO_tag m_shown;
    float m_countElapsed = 0;
    // The steps that wait or run.
    LivePtr<TimeLine> m_textChange;
    LivePtr<TimeLine> m_addLights;
    LivePtr<TimeLine> m_removeLights;
    LivePtr<TimeLine> m_updateUi;
    LivePtr<TimeLine> m_lights;
};

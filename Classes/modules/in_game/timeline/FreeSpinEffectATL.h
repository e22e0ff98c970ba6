#pragma once

#include <vector>

#include "particles/MovieClipParticle.h"
#include "timeline/TimeLine.h"

class Label;

// A light that runs up between two reels.
class FreeSpinLineATL : public TimeLine {
  public:
    struct INFO_tag {
        IWindow* window = nullptr;
        Point from;  // on the screen, y downwards
        Point to;
    };

    FreeSpinLineATL(const INFO_tag& info, const std::string& name);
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
};

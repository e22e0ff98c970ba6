#pragma once

#include "timeline/TimeLine.h"
#include "ui/IWindow.h"

// Coins fly over the screen, and feed the counter where they land.
class FlyCoinsATL : public TimeLine {
  public:
    struct INFO_tag {
        bool enabled = false;
        Point from;  // on the screen, y downwards
        Point to;
        IWindow* layer = nullptr;
        int64_t coins = 0;
        bool playSound = false;
        bool visible = false;
        bool tournament = false;  // they are the score of a PvP match
    };

    static FlyCoinsATL* createATL(const INFO_tag& info, const std::string& name);
    FlyCoinsATL(const INFO_tag& info, const std::string& name);
};

// The points of the daily tournament.
class FlyPointsATL : public TimeLine {
  public:
    struct INFO_tag {
        bool enabled = false;
        Point from;
        Point to;
        IWindow* layer = nullptr;
        int64_t points = 0;
        bool playSound = false;
        bool visible = false;
    };

    static FlyPointsATL* createATL(const INFO_tag& info, const std::string& name);
    FlyPointsATL(const INFO_tag& info, const std::string& name);
};

// Coins that feed nothing.
class CoinsParticleATL : public TimeLine {
  public:
    struct INFO_tag {
        bool enabled = false;
        Point from;
        Point to;
        IWindow* layer = nullptr;
        int64_t coins = 0;
        bool playSound = false;
        bool visible = false;
        int count = 0;
    };

    static CoinsParticleATL* createATL(const INFO_tag& info, const std::string& name);
    CoinsParticleATL(const INFO_tag& info, const std::string& name);
};

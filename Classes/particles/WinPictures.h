#pragma once

#include <string>

#include "engine/scene/ParticleSystem.h"
#include "engine/scene/SpriteFrame.h"

// What rains down when the player wins: coins, or the points of the daily tournament.
struct WinPictures {
    static constexpr int FRAMES = 7;
    static constexpr int KINDS = 3;  // of small ones

    static const WinPictures& coins();
    static const WinPictures& points();

    // Small ones that turn as they fly, without end.
    engine::RefPtr<engine::ParticleSystem> createShower(const std::string& particleFile, int kind) const;

    std::string smallSheet;
    std::string smallFormats[KINDS];
    std::string bigSheet;
    std::string bigFormat;
};

// The formats take one number, as in "smallcoins_a%04d.png".
std::string getFrameName(const std::string& format, int index);
// Frames from 0 on; what is missing is left out.
engine::RefPtr<engine::Animation> createAnimation(const std::string& format, int count, float secondsPerFrame);

#pragma once

#include <filesystem>
#include <memory>

#include "player/Frames.h"
#include "player/Tour.h"
#include "server/SampleWorld.h"

// A new player who plays one chapter, with servers of his own that run on his clock.
struct Visit {
    // Before the game starts. The folder's last name is the chapter.
    explicit Visit(const std::filesystem::path& pictures, int httpPort = 0);
    // The running game starts over for the next player. It keeps what it holds in memory and what it has downloaded.
    static std::unique_ptr<Visit> follow(std::unique_ptr<Visit> last, const std::filesystem::path& pictures);

    const std::string chapter;
    SampleWorld world;
    Frames frames{&world};
    Tour tour;
};

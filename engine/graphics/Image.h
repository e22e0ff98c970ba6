#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Types.h"

namespace engine {

// RGBA pixels with straight alpha, the top row first.
struct Image {
    int width = 0;
    int height = 0;
    std::vector<uint8_t> pixels;

    const uint8_t* at(int x, int y) const { return &pixels[4 * (static_cast<size_t>(y) * width + x)]; }

    // By content, whatever the file is called. Nothing when it is broken.
    static std::optional<Image> decode(const void* data, size_t size);
    // From a file, over the search roots.
    static std::optional<Image> load(const std::string& path);
    // What the current view shows.
    static Image readPixels();
    bool savePng(const std::string& path) const;
    Image halved() const;
};

}  // namespace engine

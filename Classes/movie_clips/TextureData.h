#pragma once

#include <string>

#include "engine/base/Types.h"

// A picture of a clip's sheet.
struct TextureData {
    std::string name;  // its frame's, without ".png"
    Point pivot;       // fractions of its size, y up
    float width = 0;
    float height = 0;
};

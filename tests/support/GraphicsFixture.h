#pragma once

#include <gtest/gtest.h>

#include <string>

#include "engine/graphics/Image.h"

// A view without a display, and the pictures that were drawn into it. It is opened once and kept, so that a test
// begins with a black view and an identity matrix, and pays for nothing else.
class GraphicsFixture : public testing::Test {
  public:
    explicit GraphicsFixture(int width = 320, int height = 240);

    static engine::Image readPixels() { return engine::Image::readPixels(); }
    // Throws the context away and makes everything drawn again, as when a device comes back to the front.
    static void loseContext();

    // The colour at a point from the bottom left, each channel within the tolerance.
    static void expectColor(const engine::Image& image, int x, int y, const Color3B& expected, int tolerance = 3);
    // Compares with tests/pictures/NAME.png. On a difference the actual picture and the difference are written to
    // build/test/pictures; take the actual one over when it is right. A few pixels may differ more than the tolerance,
    // because drivers round edges in their own ways.
    static void expectPicture(const std::string& name, const engine::Image& actual, int tolerance = 8,
                              double differentShare = 0.001);
    // The share of pixels that differ by more than the tolerance; 1 when the sizes do.
    static double compare(const engine::Image& a, const engine::Image& b, int tolerance = 3);

    // The folder of the build, with "resources/" in it.
    static std::string getBuildFolder();
};

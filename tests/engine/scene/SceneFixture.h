/*
 * Gives scene tests a folder for their own files, a picture with four distinct quarters and a way
 * to draw one node over black and read the screen back.
 */
#pragma once

#include <fstream>

#include "engine/graphics/Draw.h"
#include "engine/graphics/MatrixStack.h"
#include "engine/graphics/TextureCache.h"
#include "engine/scene/Node.h"
#include "tests/support/GraphicsFixture.h"
#include "tests/support/LogLines.h"
#include "tests/support/TemporaryFolder.h"

inline constexpr Color3B BLACK{0, 0, 0};
inline constexpr Color3B WHITE{255, 255, 255};
inline constexpr Color3B RED{255, 0, 0};
inline constexpr Color3B GREEN{0, 255, 0};
inline constexpr Color3B BLUE{0, 0, 255};

// Nodes that are drawn by hand, over files of the test's own.
struct SceneFixture : GraphicsFixture {
    TemporaryFolder folder;

    // Runs before the base fixture is torn down, and keeps a later test from getting a cached
    // texture for a path used here.
    ~SceneFixture() override { engine::TextureCache::getInstance().removeAll(); }

    std::string write(const std::string& name, const std::string& text) const {
        std::ofstream(folder.path + name) << text;
        return folder.path + name;
    }

    // 20 × 20: red and green above, blue and white below.
    std::string writeQuarters(const std::string& name = "quarters.png") const {
        engine::Image image{20, 20, {}};
        // Rows run from the top: i = 205 is row 10, column 5, so below and left, which is blue.
        for (int i = 0; i < 400; ++i) {
            const bool left = i % 20 < 10;
            const Color3B color = i < 200 ? (left ? RED : GREEN) : (left ? BLUE : WHITE);
            image.pixels.insert(image.pixels.end(), {color.r, color.g, color.b, 255});
        }
        image.savePng(folder.path + name);
        return folder.path + name;
    }

    static engine::Image show(engine::Node& node) {
        engine::draw::clear({0, 0, 0, 1});
        node.visit();
        return readPixels();
    }
};

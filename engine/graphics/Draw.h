#pragma once

#include <span>

#include "engine/base/Types.h"

namespace engine {

class Texture;

// The vertex of everything that nodes draw with the stock texture program.
struct TexturedVertex {
    float x, y;
    float u, v;
    uint8_t color[4];
};

namespace draw {

// All set blend, program and attributes themselves. Coordinates: under the current model-view matrix.
void filledRect(const Rect& rect, const Color4F& color);
void filledRects(std::span<const Rect> rects, const Color4F& color);  // with one call
void texturedTriangles(const Texture& texture, const BlendFunc& blend, const TexturedVertex* vertices,
                       const uint16_t* indices, int indexCount);
void texturedStrip(const Texture& texture, const BlendFunc& blend, const TexturedVertex* vertices, int vertexCount);

// The color and depth of a new frame.
void clear(const Color4F& color);

}  // namespace draw
}  // namespace engine

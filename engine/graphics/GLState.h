#pragma once

#include <cstdint>

#include "engine/base/Types.h"

namespace engine {

// What the context is set to. Everything that draws changes GL state through here and nowhere else, so that windows
// and nodes can alternate inside a frame.
class GLState {
  public:
    enum Attribute : uint32_t { POSITION = 0, COLOR = 1, TEX_COORD = 2 };

    static void blend(const BlendFunc& blend);
    static void forceBlend(const BlendFunc& blend);  // also when it seems to be set already
    static void useProgram(uint32_t program);
    static void bindTexture(uint32_t unit, uint32_t texture);
    static void enableAttributes(uint32_t bits);  // 1 << POSITION | 1 << TEX_COORD; all others are switched off
    // Where the next draw call finds the values of an enabled attribute: floats, for COLOR four bytes.
    static void pointAttribute(Attribute attribute, int components, const void* first, int stride);
    // In window pixels, from the bottom left.
    static void enableScissor(const Rect& rect);
    static void disableScissor();

    static void forgetTexture(uint32_t texture);  // before it is deleted
    static void forgetProgram(uint32_t program);
    static void invalidate();  // the context is new, or somebody else used it

    // Every draw call goes through these two, and is counted.
    static void drawElements(uint32_t mode, int count, const uint16_t* indices);
    static void drawArrays(uint32_t mode, int first, int count);
    static int getDrawCalls();
    static void resetDrawCalls();
};

}  // namespace engine

#pragma once

#include <cstddef>
#include <vector>

#include "engine/graphics/Draw.h"

namespace engine {

// For the four corners of a quad.
void setColor(TexturedVertex* quad, const Color4F& color);

// Quads that are drawn together, from one texture.
class Quads {
  public:
    void reserve(size_t count) { m_vertices.reserve(4 * count); }
    void clear() { m_vertices.clear(); }
    // The corners of one more: bottom left, bottom right, top left, top right. Valid until the next call.
    TexturedVertex* add();
    void setColor(const Color4F& color);  // of all of them
    void draw(const Texture& texture, const BlendFunc& blend) const;

  private:
    std::vector<TexturedVertex> m_vertices;
};

}  // namespace engine

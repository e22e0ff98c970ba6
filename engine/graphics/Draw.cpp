/*
 * Draws colored rectangles and textured triangles from vertices in client memory, and clears the
 * frame. Each draw sets blending, program and attributes through GLState, which drops calls that
 * would change nothing, and only then issues its one draw call. GL reads the vertices during that
 * call, so they have to stay alive and in place until it returns.
 */
#include "engine/graphics/Draw.h"

#include <GLES2/gl2.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <vector>

#include "engine/base/ColorByte.h"
#include "engine/graphics/GLState.h"
#include "engine/graphics/ShaderProgram.h"
#include "engine/graphics/Texture.h"

namespace engine::draw {
namespace {

void prepare(const Texture& texture, const BlendFunc& blend, const TexturedVertex* vertices) {
    GLState::blend(blend);
    ShaderProgram::getStock(ShaderProgram::POSITION_TEXTURE_COLOR)->use();
    texture.bind();
    // Exactly these three stay enabled; an attribute left on by other drawing would be read
    // through a stale pointer.
    GLState::enableAttributes(1 << GLState::POSITION | 1 << GLState::COLOR | 1 << GLState::TEX_COORD);
    GLState::pointAttribute(GLState::POSITION, 2, &vertices->x, sizeof(TexturedVertex));
    GLState::pointAttribute(GLState::TEX_COORD, 2, &vertices->u, sizeof(TexturedVertex));
    GLState::pointAttribute(GLState::COLOR, 4, vertices->color, sizeof(TexturedVertex));
}

}  // namespace

void filledRect(const Rect& rect, const Color4F& color) { filledRects({&rect, 1}, color); }

void filledRects(std::span<const Rect> rects, const Color4F& color) {
    struct Vertex {
        float x, y;
        std::array<uint8_t, 4> color;
    };
    // Without this, taking the address of vertices[0] below would be invalid.
    if (rects.empty()) return;
    const std::array<uint8_t, 4> bytes{toByte(color.r), toByte(color.g), toByte(color.b), toByte(color.a)};
    std::vector<Vertex> vertices;
    std::vector<uint16_t> indices;
    for (const Rect& rect : rects) {
        const float right = rect.x + rect.width;
        const float top = rect.y + rect.height;
        // Must run before the corners are added, as vertices.size() is still the index of this
        // rectangle's first one. The second rectangle gets 4, 5, 6 and 5, 7, 6: two triangles that
        // share the edge from 5 to 6.
        for (const int corner : {0, 1, 2, 1, 3, 2}) indices.push_back(static_cast<uint16_t>(vertices.size() + corner));
        vertices.insert(vertices.end(),
                        {{rect.x, rect.y, bytes}, {right, rect.y, bytes}, {rect.x, top, bytes}, {right, top, bytes}});
    }
    GLState::blend(BLEND_NORMAL);
    ShaderProgram::getStock(ShaderProgram::POSITION_COLOR)->use();
    GLState::enableAttributes(1 << GLState::POSITION | 1 << GLState::COLOR);
    // The pointers are taken only now because a growing vector moves its contents.
    GLState::pointAttribute(GLState::POSITION, 2, &vertices[0].x, sizeof(Vertex));
    GLState::pointAttribute(GLState::COLOR, 4, vertices[0].color.data(), sizeof(Vertex));
    GLState::drawElements(GL_TRIANGLES, static_cast<int>(indices.size()), indices.data());
}

void texturedTriangles(const Texture& texture, const BlendFunc& blend, const TexturedVertex* vertices,
                       const uint16_t* indices, int indexCount) {
    if (indexCount <= 0) return;
    prepare(texture, blend, vertices);
    GLState::drawElements(GL_TRIANGLES, indexCount, indices);
}

void texturedStrip(const Texture& texture, const BlendFunc& blend, const TexturedVertex* vertices, int vertexCount) {
    // A strip of n vertices has n - 2 triangles, so fewer than three draw nothing.
    if (vertexCount < 3) return;
    prepare(texture, blend, vertices);
    GLState::drawArrays(GL_TRIANGLE_STRIP, 0, vertexCount);
}

void clear(const Color4F& color) {
    // glClear is limited by the scissor box, so an enabled scissor would leave the rest of the old
    // frame.
    GLState::disableScissor();
    glClearColor(color.r, color.g, color.b, color.a);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
}

}  // namespace engine::draw

#pragma once

#include <cstdint>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/Types.h"

namespace engine {
class ShaderProgram;
class Texture;
}  // namespace engine

// Triangles of one texture, collected until they are drawn with one call.
class VertexCache {
  public:
    struct VERTEX_ATTR_tag {
        float x, y;  // design units, y up
        float u, v;
    };

    VertexCache();
    virtual ~VertexCache();

    void createCache(uint32_t quads);
    void freeCache();
    void reset();

    // Indices count from the first vertex given. False when there is no room, or when the texture is another one.
    bool addVerts(const VERTEX_ATTR_tag* vertices, uint32_t vertexCount, const uint16_t* indices, uint32_t indexCount,
                  engine::Texture* texture);
    bool flush(engine::ShaderProgram* program) { return draw(program, nullptr); }
    bool flush(engine::ShaderProgram* program, const Mat4& colorMatrix) { return draw(program, &colorMatrix); }
    bool isEmpty() const { return m_indexCount == 0; }

  private:
    bool draw(engine::ShaderProgram* program, const Mat4* colorMatrix);

    std::vector<VERTEX_ATTR_tag> m_vertices;
    std::vector<uint16_t> m_indices;
    uint32_t m_vertexCount = 0;
    uint32_t m_indexCount = 0;
    engine::RefPtr<engine::Texture> m_texture;  // it may be replaced before the triangles are drawn
};

/*
 * Gathers triangles in two arrays of fixed size and sends them to GL in one indexed call.
 * createCache must make room first; addVerts then fills it until it refuses, and the owner has to
 * flush before it can add the rest. Drawing empties the cache but keeps its memory.
 */
#include "ui/VertexCache.h"

#include <GLES2/gl2.h>

#include <algorithm>

#include "engine/graphics/GLState.h"
#include "engine/graphics/ShaderProgram.h"
#include "engine/graphics/Texture.h"

using engine::GLState;

VertexCache::VertexCache() = default;
VertexCache::~VertexCache() = default;

void VertexCache::createCache(uint32_t quads) {
    // A quad is two triangles: four corners and six indices.
    m_vertices.resize(quads * 4);
    m_indices.resize(quads * 6);
    reset();
}

void VertexCache::freeCache() {
    m_vertices = {};
    m_indices = {};
    reset();
}

void VertexCache::reset() {
    m_vertexCount = 0;
    m_indexCount = 0;
    m_texture = nullptr;
}

bool VertexCache::addVerts(const VERTEX_ATTR_tag* vertices, uint32_t vertexCount, const uint16_t* indices,
                           uint32_t indexCount, engine::Texture* texture) {
    // The counts never exceed the sizes, so these unsigned differences can't wrap. A refusal
    // leaves the cache unchanged.
    if (vertexCount > m_vertices.size() - m_vertexCount || indexCount > m_indices.size() - m_indexCount) return false;
    if (m_texture && !(m_texture == texture)) return false;
    std::copy_n(vertices, vertexCount, m_vertices.begin() + m_vertexCount);
    // With 4 vertices already in, the indices 0, 1, 2 are stored as 4, 5, 6.
    std::transform(indices, indices + indexCount, m_indices.begin() + m_indexCount,
                   [this](uint16_t index) { return static_cast<uint16_t>(index + m_vertexCount); });
    m_vertexCount += vertexCount;
    m_indexCount += indexCount;
    m_texture = texture;
    return true;
}

bool VertexCache::draw(engine::ShaderProgram* program, const Mat4* colorMatrix) {
    if (isEmpty()) return false;
    GLState::enableAttributes(1 << GLState::POSITION | 1 << GLState::TEX_COORD);
    program->use();
    if (m_texture) m_texture->bind();
    if (colorMatrix) program->setUniform("u_colorMatrix", *colorMatrix);
    GLState::pointAttribute(GLState::POSITION, 2, &m_vertices[0].x, sizeof(VERTEX_ATTR_tag));
    GLState::pointAttribute(GLState::TEX_COORD, 2, &m_vertices[0].u, sizeof(VERTEX_ATTR_tag));
    GLState::drawElements(GL_TRIANGLES, static_cast<int>(m_indexCount), m_indices.data());
    reset();
    return true;
}

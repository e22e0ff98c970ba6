/*
 * Collects quads as four vertices each in one vector, then draws them in portions whose 16-bit
 * indices all come from one shared list that grows on demand.
 */
#include "engine/scene/Quads.h"

#include <algorithm>

#include "engine/base/ColorByte.h"

namespace engine {
namespace {

// As many as 16-bit indices reach.
constexpr size_t MAX_QUADS_PER_CALL = 65536 / 4;

// The same for whatever is drawn, so one list serves all.
const uint16_t* getIndices(size_t quadCount) {
    static std::vector<uint16_t> indices;
    // Goes on after the quads already listed: with one quad there, first is 4 and the next six
    // indices are 4, 5, 6, 6, 5, 7.
    for (size_t first = indices.size() / 6 * 4; indices.size() < quadCount * 6; first += 4) {
        for (int corner : {0, 1, 2, 2, 1, 3}) indices.push_back(static_cast<uint16_t>(first + corner));
    }
    return indices.data();
}

}  // namespace

void setColor(TexturedVertex* quad, const Color4F& color) {
    const uint8_t bytes[4] = {toByte(color.r), toByte(color.g), toByte(color.b), toByte(color.a)};
    for (int i = 0; i < 4; ++i) std::copy_n(bytes, 4, quad[i].color);
}

TexturedVertex* Quads::add() {
    m_vertices.resize(m_vertices.size() + 4);
    return &m_vertices[m_vertices.size() - 4];
}

void Quads::setColor(const Color4F& color) {
    for (size_t i = 0; i < m_vertices.size(); i += 4) engine::setColor(&m_vertices[i], color);
}

void Quads::draw(const Texture& texture, const BlendFunc& blend) const {
    const size_t total = m_vertices.size() / 4;
    for (size_t first = 0; first < total; first += MAX_QUADS_PER_CALL) {
        const size_t count = std::min(total - first, MAX_QUADS_PER_CALL);
        // The indices start at 0 again for each portion, so the vertex pointer moves on instead:
        // 20000 quads go out as 16384 and then 3616 from vertex 65536.
        draw::texturedTriangles(texture, blend, &m_vertices[4 * first], getIndices(count), static_cast<int>(6 * count));
    }
}

}  // namespace engine

/*
 * Remembers what was last set in GL and skips calls that would set it again. All state sits in one
 * cache, so GL changes made elsewhere go unnoticed until invalidate resets it to unknown.
 * Attribute pointers are not cached and are passed on each time. The draw functions also count
 * their calls, apart from the cache.
 */
#include "engine/graphics/GLState.h"

#include <GLES2/gl2.h>

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/graphics/View.h"

namespace engine {
namespace {

// OpenGL ES 2 guarantees at least eight texture units and eight vertex attributes.
constexpr uint32_t UNITS = 8;
constexpr uint32_t ATTRIBUTES = 8;
constexpr uint32_t UNKNOWN = 0xffffffff;  // what no GL name or set of bits is

struct Cache {
    BlendFunc blend{UNKNOWN, UNKNOWN};
    uint32_t program = UNKNOWN;
    uint32_t unit = UNKNOWN;
    std::array<uint32_t, UNITS> textures = filled();
    uint32_t attributes = UNKNOWN;
    enum class Scissor { Unknown, Off, On } scissor = Scissor::Unknown;
    // No real box has a negative width, so the first comparison differs and glScissor is called.
    std::array<int, 4> scissorBox{-1, -1, -1, -1};

    static std::array<uint32_t, UNITS> filled() {
        std::array<uint32_t, UNITS> names;
        names.fill(UNKNOWN);
        return names;
    }
};

Cache s_cache;
int s_drawCalls = 0;

// Clamped before rounding, so that huge values fit an int, as does the difference of two results.
int toPixel(float value) { return static_cast<int>(std::lround(std::clamp(value, -1e6f, 1e6f))); }

}  // namespace

void GLState::blend(const BlendFunc& blend) {
    if (s_cache.blend != blend) forceBlend(blend);
}

void GLState::forceBlend(const BlendFunc& blend) {
    glEnable(GL_BLEND);
    glBlendFunc(blend.source, blend.destination);
    s_cache.blend = blend;
}

void GLState::useProgram(uint32_t program) {
    if (s_cache.program == program) return;
    glUseProgram(program);
    s_cache.program = program;
}

void GLState::bindTexture(uint32_t unit, uint32_t texture) {
    // A texture already bound to the unit returns early without making that unit the active one.
    if (unit >= UNITS || s_cache.textures[unit] == texture) return;
    if (s_cache.unit != unit) glActiveTexture(GL_TEXTURE0 + unit);
    glBindTexture(GL_TEXTURE_2D, texture);
    s_cache.unit = unit;
    s_cache.textures[unit] = texture;
}

void GLState::enableAttributes(uint32_t bits) {
    if (s_cache.attributes == bits) return;
    // Unknown has every bit set and would pass for "all enabled", so in that case each attribute
    // is set explicitly. Otherwise only differences are: from 011 to 101, attribute 1 goes off and
    // 2 goes on.
    const bool all = s_cache.attributes == UNKNOWN;
    for (uint32_t i = 0; i < ATTRIBUTES; ++i) {
        const uint32_t bit = 1u << i;
        if (!all && (s_cache.attributes & bit) == (bits & bit)) continue;
        bits& bit ? glEnableVertexAttribArray(i) : glDisableVertexAttribArray(i);
    }
    s_cache.attributes = bits;
}

void GLState::pointAttribute(Attribute attribute, int components, const void* first, int stride) {
    const bool bytes = attribute == COLOR;
    // Colors are normalized: a byte of 255 reaches the shader as 1.0.
    glVertexAttribPointer(attribute, components, bytes ? GL_UNSIGNED_BYTE : GL_FLOAT, bytes, stride, first);
}

void GLState::enableScissor(const Rect& rect) {
    if (s_cache.scissor != Cache::Scissor::On) glEnable(GL_SCISSOR_TEST);
    s_cache.scissor = Cache::Scissor::On;
    // Edges are rounded, not sizes, so that neighbours meet.
    const int x = toPixel(rect.x);
    const int y = toPixel(rect.y);
    // From 0.4 with width 1.2 the edges are 0 and 2, and a neighbour starting at 1.6 begins at 2.
    // A negative size becomes 0, since glScissor rejects it.
    const std::array<int, 4> box{x, y, std::max(0, toPixel(rect.x + rect.width) - x),
                                 std::max(0, toPixel(rect.y + rect.height) - y)};
    if (s_cache.scissorBox == box) return;
    glScissor(box[0] + View::getInstance().getBarWidth(), box[1], box[2], box[3]);
    s_cache.scissorBox = box;
}

// The cached box is kept, because GL also keeps its box while the test is off.
void GLState::disableScissor() {
    if (s_cache.scissor == Cache::Scissor::Off) return;
    glDisable(GL_SCISSOR_TEST);
    s_cache.scissor = Cache::Scissor::Off;
}

// GL may hand out the name of a deleted texture again; with the old entry, bindTexture would take
// the new texture for bound and skip it. The same holds for programs below.
void GLState::forgetTexture(uint32_t texture) {
    std::replace(s_cache.textures.begin(), s_cache.textures.end(), texture, UNKNOWN);
}

void GLState::forgetProgram(uint32_t program) {
    if (s_cache.program == program) s_cache.program = UNKNOWN;
}

// The next call of each cached setter reaches GL again; the count of draw calls is untouched.
void GLState::invalidate() { s_cache = Cache(); }

void GLState::drawElements(uint32_t mode, int count, const uint16_t* indices) {
    ++s_drawCalls;
    glDrawElements(mode, count, GL_UNSIGNED_SHORT, indices);
}

void GLState::drawArrays(uint32_t mode, int first, int count) {
    ++s_drawCalls;
    glDrawArrays(mode, first, count);
}

int GLState::getDrawCalls() { return s_drawCalls; }
void GLState::resetDrawCalls() { s_drawCalls = 0; }

}  // namespace engine

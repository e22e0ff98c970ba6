/*
 * Holds pictures in GL memory and makes them again when the context has changed. Each texture
 * keeps a function that yields its picture; reload calls it and upload sends the result to GL.
 * getName compares context numbers, so a stale texture repairs itself when it is next used.
 */
#include "engine/graphics/Texture.h"

#include <GLES2/gl2.h>

#include "engine/graphics/GLState.h"
#include "engine/graphics/TextureCache.h"
#include "engine/graphics/View.h"

namespace engine {
namespace {

constexpr uint32_t ALPHA_UNIT = 4;

// For pictures without an alpha texture of their own.
const Texture& white() {
    // Kept through a reference that is never freed, so no GL call or cache access happens while
    // static objects are destroyed.
    static const RefPtr<Texture>& texture = *new RefPtr(Texture::create(Image{1, 1, {255, 255, 255, 255}}));
    return *texture;
}

}  // namespace

Texture::Texture() { TextureCache::getInstance().enter(this); }

Texture::~Texture() {
    TextureCache::getInstance().leave(this);
    free();
}

void Texture::free() const {
    if (m_name && m_context == View::getContextNumber()) {
        GLState::forgetTexture(m_name);
        glDeleteTextures(1, &m_name);
    }
    m_name = 0;
}

RefPtr<Texture> Texture::create(const Image& image) {
    // The function holds its own copy of the pixels, which stays in main memory as long as the
    // texture lives.
    return create([image] { return image; }, {static_cast<float>(image.width), static_cast<float>(image.height)});
}

RefPtr<Texture> Texture::create(std::function<Image()> source, const Size& size) {
    RefPtr<Texture> texture(new Texture);
    texture->m_source = std::move(source);
    texture->m_size = size;
    texture->reload();
    return texture;
}

void Texture::reload() const {
    Image image = m_source();
    // What can't be made again is not seen, rather than black.
    if (image.pixels.empty()) image = {1, 1, {0, 0, 0, 0}};
    upload(image);
}

void Texture::upload(const Image& image) const {
    // Must precede the next line, since free compares m_context with the current context.
    free();
    m_context = View::getContextNumber();
    if (m_context == 0) return;
    glGenTextures(1, &m_name);
    GLState::bindTexture(0, m_name);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    // ES 2.0 samples textures whose sides aren't powers of two only with clamping and without
    // mipmaps.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, image.width, image.height, 0, GL_RGBA, GL_UNSIGNED_BYTE,
                 image.pixels.data());
}

uint32_t Texture::getName() const {
    if (m_context != View::getContextNumber()) reload();
    return m_name;
}

void Texture::bind() const {
    // Either getName may upload, and upload binds to unit 0. Unit 0 is therefore set last, when
    // both textures are ready.
    const uint32_t name = getName();
    GLState::bindTexture(ALPHA_UNIT, (m_alpha ? *m_alpha : white()).getName());
    GLState::bindTexture(0, name);
}

}  // namespace engine

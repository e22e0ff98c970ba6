/*
 * Takes an image's texture from the shared cache when asked for it, and lets go of it on reset().
 */
#include "ui/ImageInfo.h"

#include <utility>

#include "engine/graphics/TextureCache.h"
#include "platform/LogUtil.h"

ImageInfo::ImageInfo(const std::string& id, const std::string& folder, const std::string& fileName, const Size& size)
    : m_size(size), m_id(id), m_folder(folder), m_path(folder.empty() ? fileName : folder + "/" + fileName) {}

void ImageInfo::copyFrom(const ImageInfo& image) {
    // Comes before the new path is set, so that the log names the old file. The id stays as it
    // was.
    reset();
    m_size = image.m_size;
    m_folder = image.m_folder;
    m_path = image.m_path;
}

engine::Texture* ImageInfo::getTexture() {
    m_using = true;
    if (!m_texture) {
        m_texture = engine::TextureCache::getInstance().add(m_path);
        if (m_texture) LogUtil::getInstance()->info("create the texture %s", m_path.c_str());
    }
    return m_texture.get();
}

void ImageInfo::reset() {
    m_using = false;
    if (!m_texture) return;
    // The local reference keeps the texture alive during the removal and makes 2 with the cache's
    // own. With a further holder the count is higher, and the texture stays cached.
    const auto texture = std::exchange(m_texture, nullptr);
    // Held by nobody else but the cache.
    if (texture->getRetainCount() == 2) engine::TextureCache::getInstance().remove(texture.get());
    LogUtil::getInstance()->info("free the texture %s", m_path.c_str());
}

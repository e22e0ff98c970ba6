/*
 * Loads textures by path, remembers successes and failures, and knows every living texture for the
 * time when the context is replaced. entries owns what was loaded by path, while living holds
 * plain pointers without owning them: Texture's constructor and destructor keep it up to date. A
 * texture can thus leave entries and still be reloaded, as long as somebody holds it.
 */
#include "engine/graphics/TextureCache.h"

#include <unordered_map>
#include <unordered_set>
#include <vector>

#include "engine/base/Log.h"
#include "engine/files/FileSystem.h"

namespace engine {
namespace {

// The dot must come after the last slash: "ui.d/hero" has no extension and gives
// "ui.d/hero_alpha.png", "ui.d/hero.png" gives the same.
std::string getAlphaPath(const std::string& path) {
    const size_t dot = path.rfind('.');
    const size_t slash = path.rfind('/');
    const bool hasExtension = dot != std::string::npos && (slash == std::string::npos || dot > slash);
    return (hasExtension ? path.substr(0, dot) : path) + "_alpha.png";
}

// A downloaded picture may come at any time; whether it is there is one question to the disk.
bool mayHaveCome(const std::string& path) { return path.starts_with('/') && FileSystem::getInstance().exists(path); }

}  // namespace

struct TextureCache::State {
    struct Entry {
        RefPtr<Texture> texture;  // null: could not be loaded
        bool missing = false;
    };
    std::unordered_map<std::string, Entry> entries;
    std::unordered_set<Texture*> living;  // whoever holds them
    bool downSample = false;

    // Serves later reloads, and follows the downSample setting of that moment. The empty picture
    // on failure becomes a transparent pixel in Texture::reload.
    Image load(const std::string& path) const {
        auto image = Image::load(path);
        if (!image) return {};
        return downSample ? image->halved() : std::move(*image);
    }

    RefPtr<Texture> create(const std::string& path) {
        auto image = Image::load(path);
        if (!image) return nullptr;
        logInfo("decoded %s", path.c_str());
        RefPtr<Texture> texture(new Texture);
        texture->m_path = path;
        // Taken before halving: a picture of 101 × 50 reports that size though 51 × 25 pixels are
        // uploaded.
        texture->m_size = {static_cast<float>(image->width), static_cast<float>(image->height)};
        // The captured State belongs to the cache that is never destroyed, so it outlives each
        // texture.
        texture->m_source = [this, path] { return load(path); };
        // Uploads what was just decoded; reload would read and decode the file a second time.
        texture->upload(downSample ? image->halved() : std::move(*image));
        return texture;
    }
};

TextureCache::TextureCache() : m_state(std::make_unique<State>()) {}
TextureCache::~TextureCache() = default;

TextureCache& TextureCache::getInstance() {
    // Never destroyed: static objects may hold textures to the very end.
    static TextureCache& instance = *new TextureCache;
    return instance;
}

Texture* TextureCache::add(const std::string& path) {
    auto& entries = m_state->entries;
    const auto found = entries.find(path);
    // A remembered failure returns null here. The disk is asked only for entries marked missing,
    // not for loaded or broken ones.
    if (found != entries.end() && !(found->second.missing && mayHaveCome(path))) return found->second.texture.get();
    if (path.empty()) return nullptr;
    const RefPtr<Texture> texture = m_state->create(path);
    if (texture) {
        const std::string alphaPath = getAlphaPath(path);
        // Asked first, because load would log an error for each ordinary picture without a
        // neighbour. The alpha texture gets no entry of its own; m_alpha keeps it alive.
        if (FileSystem::getInstance().exists(alphaPath)) texture->m_alpha = m_state->create(alphaPath);
    }
    // A file that exists but can't be decoded isn't marked missing, so it isn't tried again until
    // its entry is removed.
    entries[path] = {texture, !texture && !FileSystem::getInstance().exists(path)};
    return texture.get();
}

Texture* TextureCache::find(const std::string& path) const {
    const auto found = m_state->entries.find(path);
    return found == m_state->entries.end() ? nullptr : found->second.texture.get();
}

void TextureCache::remove(const std::string& path) { m_state->entries.erase(path); }

void TextureCache::remove(const Texture* texture) {
    if (texture) std::erase_if(m_state->entries, [&](const auto& entry) { return entry.second.texture == texture; });
}

// A count of 1 is the entry's own reference. Remembered failures have no texture and stay.
void TextureCache::removeUnused() {
    std::erase_if(m_state->entries, [](const auto& entry) {
        return entry.second.texture && entry.second.texture->getRetainCount() == 1;
    });
}

void TextureCache::removeAll() { m_state->entries.clear(); }

void TextureCache::forgetFailures() {
    std::erase_if(m_state->entries, [](const auto& entry) { return !entry.second.texture; });
}

void TextureCache::setDownSample(bool on) { m_state->downSample = on; }

void TextureCache::reloadAll() {
    // Works on a copy that holds references: a source function may create or release textures,
    // which changes living during the loop.
    const std::vector<RefPtr<Texture>> living(m_state->living.begin(), m_state->living.end());
    for (const auto& texture : living) texture->reload();
}

void TextureCache::enter(Texture* texture) { m_state->living.insert(texture); }
void TextureCache::leave(Texture* texture) { m_state->living.erase(texture); }

}  // namespace engine

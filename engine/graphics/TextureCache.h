#pragma once

#include <memory>
#include <string>

#include "engine/graphics/Texture.h"

namespace engine {

// Textures by path, over the search roots or absolute. The cache holds one reference to each.
class TextureCache {
  public:
    static TextureCache& getInstance();

    // Null when the file is missing or broken; that is remembered, and cheap to ask again. Only a missing file with an
    // absolute path is found once it has come. A picture "x.png" with a neighbour "x_alpha.png" carries it as its alpha
    // texture, in the red channel.
    Texture* add(const std::string& path);
    Texture* find(const std::string& path) const;
    void remove(const std::string& path);
    void remove(const Texture* texture);
    void removeUnused();  // those that only the cache holds
    void removeAll();
    void forgetFailures();  // after search roots changed

    // Loads pictures at half size from now on. Their sizes are still reported in full.
    void setDownSample(bool on);

    // The context is new: every living texture gets its picture again, file or text, under the same pointer.
    void reloadAll();

  private:
    TextureCache();
    ~TextureCache();
    friend class Texture;  // every one enters itself
    void enter(Texture* texture);
    void leave(Texture* texture);

    struct State;
    std::unique_ptr<State> m_state;
};

}  // namespace engine

#pragma once

#include <map>
#include <string>

namespace engine {
class SpriteFrame;
}

// Holds the frames of a sheet in the cache. With the last holder they go.
class SpriteSheet {
  public:
    SpriteSheet() = default;
    SpriteSheet(const SpriteSheet&) = delete;
    SpriteSheet& operator=(const SpriteSheet&) = delete;
    ~SpriteSheet() { release(); }

    bool load(const std::string& base);  // base.plist with base.png
    void release();
    engine::SpriteFrame* find(const std::string& name) const;  // whatever other sheets have under that name

  private:
    static inline std::map<std::string, int> m_mTexRef;

    std::string m_base;
};

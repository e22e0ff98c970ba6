#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/Types.h"
#include "engine/graphics/Texture.h"

namespace engine {

// A named part of a sheet.
class SpriteFrame : public Ref {
  public:
    SpriteFrame(std::string texturePath, const Rect& rect, bool rotated, const Point& offset, const Size& originalSize)
        : m_texturePath(std::move(texturePath)),
          m_rect(rect),
          m_rotated(rotated),
          m_offset(offset),
          m_originalSize(originalSize) {}

    Texture* getTexture() const;  // null when its file is gone
    const std::string& getTexturePath() const { return m_texturePath; }
    const Rect& getRect() const { return m_rect; }       // in the texture, from its top left, as if not rotated
    bool isRotated() const { return m_rotated; }         // lies in the texture turned by 90 degrees clockwise
    const Point& getOffset() const { return m_offset; }  // of the trimmed picture's centre from the original's, y up
    const Size& getOriginalSize() const { return m_originalSize; }

  private:
    std::string m_texturePath;
    Rect m_rect;
    bool m_rotated;
    Point m_offset;
    Size m_originalSize;
};

// The frames of every loaded sheet (docs/sprite-sheets.md).
class SpriteFrameCache {
  public:
    static SpriteFrameCache& getInstance();

    // Once is enough, twice is harmless. Without a texture path: the one the sheet names. False when the sheet or its
    // texture is missing or broken.
    bool addSheet(const std::string& plist, const std::string& texturePath = "");
    void removeSheet(const std::string& plist);
    void removeAll();
    SpriteFrame* find(const std::string& name) const;  // null when unknown; of the last sheet that has one
    SpriteFrame* find(const std::string& name, const std::string& plist) const;

  private:
    using Frames = std::map<std::string, RefPtr<SpriteFrame>>;
    Frames m_frames;
    std::map<std::string, Frames> m_sheets;
};

// Ordered frames, each shown for the same time.
struct Animation : Ref {
    std::vector<RefPtr<SpriteFrame>> frames;
    float secondsPerFrame = 0;
};

}  // namespace engine

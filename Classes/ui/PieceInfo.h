#pragma once

#include <string>

#include "events/IEventDispatcher.h"
#include "ui/IGraphicsStyle.h"

class ImageInfo;
namespace engine {
class Texture;
}

// A rectangle of an image, drawn as one quad.
class PieceInfo : public IEventDispatcher {
  public:
    PieceInfo() = default;
    PieceInfo(const std::string& id, ImageInfo* image, const Rect& rect);

    void copyFrom(const PieceInfo& piece);

    // False when there is no texture to draw.
    virtual bool render(const Point& origin, const Size& size,
                        IStyle::RENDER_EFFECT effect = IStyle::RENDER_EFFECT_NONE, bool flipX = false,
                        bool flipY = false);
    virtual engine::Texture* getTexture();

    void setId(const std::string& id) { m_id = id; }
    const std::string& getId() const { return m_id; }
    // In pixels, out of an image of the given size.
    void setRect(const Rect& rect, const Size& imageSize);
    const Rect& getRect() const { return m_rect; }
    Size getSize() const { return {m_rect.width, m_rect.height}; }
    // In texture coordinates: u, v, du, dv.
    const Rect& getTextureRect() const { return m_textureRect; }
    Rect getTextureRect(bool flipX, bool flipY) const;

  private:
    Rect m_rect;
    Rect m_textureRect;
    ImageInfo* m_image = nullptr;
    std::string m_id;
};

class NonePieceInfo : public PieceInfo {
  public:
    bool render(const Point& origin, const Size& size, IStyle::RENDER_EFFECT effect, bool flipX, bool flipY) override {
        return false;
    }
};

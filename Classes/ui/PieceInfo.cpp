/*
 * Keeps a rectangle of an image in pixels and in texture coordinates, and draws it as a quad with
 * the image's texture. The image is borrowed: it is never deleted here.
 */
#include "ui/PieceInfo.h"

#include "ui/ImageInfo.h"
#include "ui/UiRenderer.h"
#include "ui/UiSystem.h"

PieceInfo::PieceInfo(const std::string& id, ImageInfo* image, const Rect& rect) : m_image(image), m_id(id) {
    setRect(rect, image->getSize());
}

void PieceInfo::copyFrom(const PieceInfo& piece) {
    m_rect = piece.m_rect;
    m_textureRect = piece.m_textureRect;
    m_image = piece.m_image;
    m_id = piece.m_id;
}

void PieceInfo::setRect(const Rect& rect, const Size& imageSize) {
    m_rect = rect;
    m_textureRect = {};
    if (imageSize.width <= 0 || imageSize.height <= 0) return;
    // Out of an image 256 wide, x = 64 and width = 32 become 0.25 and 0.125. An image without a
    // size leaves all four at 0.
    m_textureRect = {rect.x / imageSize.width, rect.y / imageSize.height, rect.width / imageSize.width,
                     rect.height / imageSize.height};
}

Rect PieceInfo::getTextureRect(bool flipX, bool flipY) const {
    Rect part = m_textureRect;
    // Mirrored by starting at the far edge with a negative length: 0.25 and 0.125 become 0.375 and
    // -0.125.
    if (flipX) part = {part.x + part.width, part.y, -part.width, part.height};
    if (flipY) part = {part.x, part.y + part.height, part.width, -part.height};
    return part;
}

engine::Texture* PieceInfo::getTexture() { return m_image ? m_image->getTexture() : nullptr; }

bool PieceInfo::render(const Point& origin, const Size& size, IStyle::RENDER_EFFECT effect, bool flipX, bool flipY) {
    // Counted before the texture is asked for, so a piece that can't be drawn adds its area too.
    UiSystem::getInstance()->addArea(size.width * size.height);
    engine::Texture* texture = getTexture();
    if (!texture) return false;
    auto* renderer = UiRenderer::getInstance();
    renderer->setTexture(texture);
    renderer->setColorMatrix(UiRenderer::toColorMatrixType(effect));
    return renderer->drawQuad({origin.x, origin.y, size.width, size.height}, getTextureRect(flipX, flipY));
}

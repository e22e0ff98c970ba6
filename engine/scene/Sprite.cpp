/*
 * Turns a part of a texture into four coloured vertices, for one node by itself or for many in a
 * batch. setFrame and setTexture store the part, and fillQuad works out places and texture points
 * from it when drawing. A lone sprite draws that quad at once; a batch gathers the quads of its
 * children, already moved into its own space, and draws them under its own matrix.
 */
#include "engine/scene/Sprite.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Log.h"
#include "engine/graphics/MatrixStack.h"
#include "engine/graphics/TextureCache.h"

namespace engine {
namespace {

Rect wholeOf(const Texture& texture) { return {0, 0, texture.getSize().width, texture.getSize().height}; }

// A file that was released and loaded again is another object with the same picture.
bool showSamePicture(const Texture* a, const Texture* b) {
    // Textures without a path are the same only as the same object, or two unrelated ones would
    // match by their empty paths.
    return a == b || (a && b && !a->getPath().empty() && a->getPath() == b->getPath());
}

}  // namespace

Sprite::Sprite() { setAnchorPoint({0.5f, 0.5f}); }

RefPtr<Sprite> Sprite::create() { return new Sprite; }

RefPtr<Sprite> Sprite::create(const std::string& path) {
    Texture* texture = TextureCache::getInstance().add(path);
    return texture ? create(texture, wholeOf(*texture)) : nullptr;
}

RefPtr<Sprite> Sprite::create(Texture* texture, const Rect& rect) {
    if (!texture) return nullptr;
    RefPtr<Sprite> sprite = create();
    sprite->setTexture(texture, rect);
    return sprite;
}

RefPtr<Sprite> Sprite::createWithFrame(const std::string& frameName) {
    return createWithFrame(SpriteFrameCache::getInstance().find(frameName));
}

RefPtr<Sprite> Sprite::createWithFrame(SpriteFrame* frame) {
    if (!frame || !frame->getTexture()) return nullptr;
    RefPtr<Sprite> sprite = create();
    sprite->setFrame(frame);
    return sprite;
}

void Sprite::setFrame(SpriteFrame* frame) {
    if (!frame) return setTexture(nullptr, {});
    // Has to come first, since setTexture resets the rotation, the offset and the content size. A
    // part of 60 x 40 trimmed from 100 x 80 ends with a content size of 100 x 80.
    setTexture(frame->getTexture(), frame->getRect());
    m_rotated = frame->isRotated();
    m_offset = frame->getOffset();
    setContentSize(frame->getOriginalSize());
}

void Sprite::setTexture(Texture* texture, const Rect& rect) {
    m_texture = texture;
    m_rect = rect;
    m_rotated = false;
    m_offset = {};
    setContentSize({rect.width, rect.height});
}

void Sprite::draw() {
    if (!m_texture) return;
    TexturedVertex quad[4];
    fillQuad(quad, {});
    draw::texturedStrip(*m_texture, getBlendFunc(), quad, 4);
}

// Needs a texture: draw and SpriteBatchNode::visit check for one before they call.
void Sprite::fillQuad(TexturedVertex* quad, const Affine& transform) const {
    const Size& size = getContentSize();
    // Flipping mirrors the whole untrimmed picture, so the offset changes sign too: with a width
    // of 100 and an offset of 10, the centre moves from 60 to 40.
    const float centerX = size.width / 2 + (m_flipX ? -m_offset.x : m_offset.x);
    const float centerY = size.height / 2 + (m_flipY ? -m_offset.y : m_offset.y);

    const Size& picture = m_texture->getSize();
    const float left = m_rect.x / picture.width;
    const float top = m_rect.y / picture.height;
    // The rect has its size as if upright, so a rotated part of 60 x 40 covers 40 across and 60
    // down in the texture.
    const float right = (m_rect.x + (m_rotated ? m_rect.height : m_rect.width)) / picture.width;
    const float bottom = (m_rect.y + (m_rotated ? m_rect.width : m_rect.height)) / picture.height;
    // Where the corners of the upright picture lie in the texture.
    const Point upright[4] = {{left, bottom}, {right, bottom}, {left, top}, {right, top}};
    const Point turned[4] = {{left, top}, {left, bottom}, {right, top}, {right, bottom}};
    const Point* corners = m_rotated ? turned : upright;

    // Bit 0 of a corner's number means right and bit 1 means top. With flipX, corner 0 takes the
    // texture point of corner 1, which works for turned parts as well.
    const int mirror = (m_flipX ? 1 : 0) | (m_flipY ? 2 : 0);
    for (int i = 0; i < 4; ++i) {
        const Point place = transform.apply({centerX + ((i & 1) ? m_rect.width : -m_rect.width) / 2,
                                             centerY + ((i & 2) ? m_rect.height : -m_rect.height) / 2});
        const Point& corner = corners[i ^ mirror];
        quad[i] = {place.x, place.y, corner.x, corner.y, {}};
    }
    // Comes after the loop, which overwrites each vertex together with its colour.
    engine::setColor(quad, getDisplayColor());
}

RefPtr<SpriteBatchNode> SpriteBatchNode::create(const std::string& path, int capacity) {
    RefPtr<SpriteBatchNode> batch = new SpriteBatchNode;
    return batch->initWithFile(path, capacity) ? batch : nullptr;
}

bool SpriteBatchNode::initWithFile(const std::string& path, int capacity) {
    m_texture = TextureCache::getInstance().add(path);
    // A negative capacity would become a huge size_t. It is only a first reservation, and more
    // children still fit.
    m_quads.reserve(std::max(capacity, 0));
    return m_texture && init();
}

void SpriteBatchNode::addChild(const RefPtr<Node>& child, int zOrder) {
    const auto* sprite = dynamic_cast<const Sprite*>(child.get());
    // A sprite without a texture may join; visit leaves it out until it has the right one.
    if (!sprite || (sprite->getTexture() && !showSamePicture(sprite->getTexture(), m_texture.get()))) {
        logError("a batch of %s takes only sprites of this picture",
                 m_texture ? m_texture->getPath().c_str() : "nothing");
        return;
    }
    Node::addChild(child, zOrder);
}

void SpriteBatchNode::visit() {
    if (!isVisible() || !m_texture) return;
    m_quads.clear();
    for (const RefPtr<Node>& child : getChildren()) {
        const auto& sprite = static_cast<const Sprite&>(*child);
        // Checked again here because a child can change its texture after it was added. This also
        // keeps a null texture from fillQuad.
        if (!sprite.isVisible() || !showSamePicture(sprite.getTexture(), m_texture.get())) continue;
        sprite.fillQuad(m_quads.add(), sprite.getNodeToParentTransform());
    }
    MatrixStack::push();
    MatrixStack::multiply(getNodeToParentTransform());
    draw();
    m_quads.draw(*m_texture, getBlendFunc());
    MatrixStack::pop();
}

}  // namespace engine

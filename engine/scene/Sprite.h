#pragma once

#include "engine/graphics/Draw.h"
#include "engine/scene/Node.h"
#include "engine/scene/Quads.h"
#include "engine/scene/SpriteFrame.h"

namespace engine {

// A picture, or a part of one. Anchor in its middle.
class Sprite : public Node {
  public:
    static RefPtr<Sprite> create();  // shows nothing until it gets a frame
    // Null when the file or frame is missing.
    static RefPtr<Sprite> create(const std::string& path);
    static RefPtr<Sprite> create(Texture* texture, const Rect& rect);
    static RefPtr<Sprite> createWithFrame(const std::string& frameName);
    static RefPtr<Sprite> createWithFrame(SpriteFrame* frame);

    void setFrame(SpriteFrame* frame);  // null: nothing is shown
    void setTexture(Texture* texture, const Rect& rect);
    Texture* getTexture() const { return m_texture.get(); }
    void setFlipX(bool flip) { m_flipX = flip; }
    void setFlipY(bool flip) { m_flipY = flip; }

    void draw() override;
    // Its four corners (bottom left, bottom right, top left, top right) after a transform.
    void fillQuad(TexturedVertex* quad, const Affine& transform) const;

  protected:
    Sprite();

  private:
    RefPtr<Texture> m_texture;
    Rect m_rect;  // as a SpriteFrame has it
    bool m_rotated = false;
    Point m_offset;
    bool m_flipX = false;
    bool m_flipY = false;
};

// Draws its children, all sprites of one texture, in one call. They have no children of their own.
class SpriteBatchNode : public Node {
  public:
    static RefPtr<SpriteBatchNode> create(const std::string& path, int capacity = 29);

    Texture* getTexture() const { return m_texture.get(); }
    // Refuses, with a line in the log, what is no sprite of its texture.
    void addChild(const RefPtr<Node>& child, int zOrder = 0) override;
    void visit() override;

  protected:
    bool initWithFile(const std::string& path, int capacity);

  private:
    RefPtr<Texture> m_texture;
    Quads m_quads;
};

}  // namespace engine

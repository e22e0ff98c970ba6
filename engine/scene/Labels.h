#pragma once

#include <string>

#include "engine/scene/Sprite.h"
#include "engine/text/BitmapFont.h"
#include "engine/text/TextTexture.h"

namespace engine {

// A text in a bitmap font.
class BitmapLabel : public Node {
  public:
    // Null when the font is missing. maxWidth 0: no wrapping.
    static RefPtr<BitmapLabel> create(const std::string& text, const std::string& font, float maxWidth = 0,
                                      TextAlign align = TextAlign::Left);

    void setText(const std::string& text);
    const std::string& getText() const { return m_text; }
    void draw() override;

  private:
    BitmapLabel() = default;
    void layout();

    RefPtr<BitmapFont> m_font;
    RefPtr<Texture> m_texture;
    std::string m_text;
    float m_maxWidth = 0;
    TextAlign m_align = TextAlign::Left;
    Quads m_quads;
};

// A text in a system font.
class SystemLabel : public Sprite {
  public:
    static RefPtr<SystemLabel> create(const std::string& text, const TextStyle& style);

    void setText(const std::string& text);
    const std::string& getText() const { return m_text; }

  private:
    SystemLabel() = default;

    std::string m_text;
    TextStyle m_style;
};

}  // namespace engine

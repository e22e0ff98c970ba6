#pragma once

#include <string>

#include "engine/graphics/Texture.h"

namespace engine {

enum class TextAlign { Left, Center, Right };
enum class TextVerticalAlign { Top, Center, Bottom };

struct TextStyle {
    std::string font = "Arial";  // a name, mapped to one of our font files; glyphs it lacks come from the fallback font
    float size = 24;
    float boxWidth = 0;   // 0: no wrapping, the texture is as wide as the text
    float boxHeight = 0;  // 0: as high as the text
    TextAlign align = TextAlign::Left;
    TextVerticalAlign verticalAlign = TextVerticalAlign::Top;
    bool bold = false;
    bool italic = false;
    bool underline = false;

    bool operator==(const TextStyle&) const = default;
};

// White, with the text's coverage in alpha. One pixel is one design unit. Bytes that are no UTF-8 are drawn as a
// placeholder. Null for an empty text.
RefPtr<Texture> createTextTexture(const std::string& text, const TextStyle& style);
// The size such a texture would have.
Size measureText(const std::string& text, const TextStyle& style);

}  // namespace engine

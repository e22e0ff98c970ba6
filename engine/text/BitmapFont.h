#pragma once

#include <map>
#include <string>

#include "engine/base/Ref.h"
#include "engine/base/Types.h"

namespace engine {

class Texture;

// The glyphs of a ".fnt" file (docs/bitmap-fonts.md) and the picture they stand in.
class BitmapFont : public Ref {
  public:
    struct Glyph {
        Rect rect;     // in the picture, from its top left
        Point offset;  // from the pen and the top of the line, downwards
        float advance = 0;
    };

    // One object a file; null when it is missing or broken.
    static RefPtr<BitmapFont> load(const std::string& path);
    static void removeUnused();  // those that nobody holds are read again when asked for

    const Glyph* find(char32_t character) const;
    float getKerning(char32_t first, char32_t second) const;
    float getLineHeight() const { return m_lineHeight; }
    const std::string& getTexturePath() const { return m_texturePath; }

  private:
    bool parse(const std::string& text, const std::string& path);

    std::map<char32_t, Glyph> m_glyphs;
    std::map<std::pair<char32_t, char32_t>, float> m_kerning;
    float m_lineHeight = 0;
    std::string m_texturePath;
};

}  // namespace engine

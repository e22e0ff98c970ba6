#pragma once

#include <string>
#include <vector>

#include "engine/text/Fonts.h"
#include "engine/text/TextTexture.h"

namespace engine {

// A text broken into lines, each of them into runs of one font.
class TextLayout {
  public:
    struct Run {
        TTF_Font* font = nullptr;
        std::string text;
        int width = 0;
    };
    struct Line {
        std::vector<Run> runs;
        int width = 0;
    };

    // Its fonts are valid until the next layout is made.
    TextLayout(const std::string& text, const TextStyle& style);

    const std::vector<Line>& getLines() const { return m_lines; }
    TTF_Font* getMainFont() const { return m_fonts.main; }  // null: there is no font, and no line
    int getLineHeight() const;
    // In whole pixels, no larger than a texture may be.
    int getWidth() const { return m_width; }
    int getHeight() const { return m_height; }

  private:
    struct Letter {
        char32_t character = 0;
        TTF_Font* font = nullptr;
        int advance = 0;
    };

    std::vector<Letter> readLetters(const std::string& text) const;
    void breakLines(const std::vector<Letter>& letters, float boxWidth);
    static Line makeLine(const Letter* begin, const Letter* end);

    FontPair m_fonts;
    std::vector<Line> m_lines;
    int m_width = 0;
    int m_height = 0;
};

}  // namespace engine

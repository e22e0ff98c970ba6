/*
 * Breaks a text into lines for a box and measures them. The constructor opens the fonts,
 * readLetters gives each character a font and an advance, breakLines cuts the letters into lines,
 * and makeLine joins neighbours of one font into runs. The sides come last, since without a given
 * box they follow from the lines. Without a main font the constructor stops early, with no lines
 * and both sides 0.
 */
#include "engine/text/TextLayout.h"

#include <utf8.h>

#include <algorithm>
#include <cmath>

namespace engine {
namespace {

constexpr float MAX_SIDE = 4096;
constexpr char32_t PLACEHOLDER = 0xfffd;

// Written without blanks: a line may end before and after each of them.
bool isIdeograph(char32_t character) {
    return (character >= 0x2e80 && character < 0xa000) ||  // Chinese, kana and their marks
           (character >= 0xac00 && character < 0xd7b0) ||  // Hangul
           (character >= 0xf900 && character < 0xfb00) ||  // compatibility ideographs
           (character >= 0xff00 && character < 0xfff0) ||  // full width forms
           (character >= 0x20000 && character < 0x30000);  // rare ideographs
}

bool isInvisible(char32_t character) {
    // Line feeds stay, since they end lines; a carriage return is dropped, so CR LF counts as one
    // break.
    return (character < 0x20 && character != '\n') || (character >= 0x7f && character < 0xa0) ||
           (character >= 0x200b && character <= 0x200f) || (character >= 0xfe00 && character <= 0xfe0f) ||
           character == 0xfeff;
}

// 0 becomes 1, 100.2 becomes 101 and 5000 becomes 4096.
int toSide(float size) { return static_cast<int>(std::ceil(std::clamp(size, 1.0f, MAX_SIDE))); }

}  // namespace

TextLayout::TextLayout(const std::string& text, const TextStyle& style)
    : m_fonts(openFonts(style.size, style.bold, style.italic)) {
    if (!m_fonts.main) return;
    breakLines(readLetters(text), style.boxWidth);
    int widest = 0;
    for (const Line& line : m_lines) widest = std::max(widest, line.width);
    m_width = toSide(style.boxWidth > 0 ? style.boxWidth : static_cast<float>(widest));
    m_height = toSide(style.boxHeight > 0 ? style.boxHeight : static_cast<float>(m_lines.size()) * getLineHeight());
}

int TextLayout::getLineHeight() const { return TTF_FontLineSkip(m_fonts.main); }

std::vector<TextLayout::Letter> TextLayout::readLetters(const std::string& text) const {
    std::string valid;
    utf8::replace_invalid(text.begin(), text.end(), std::back_inserter(valid), PLACEHOLDER);
    std::vector<Letter> letters;
    letters.reserve(valid.size());
    for (auto at = valid.cbegin(); at != valid.cend();) {
        Letter letter{utf8::next(at, valid.cend())};
        // Comes before the next test, which would drop a tab as a control character.
        if (letter.character == '\t') letter.character = ' ';
        if (isInvisible(letter.character)) continue;
        if (letter.character != '\n') {
            letter.font = m_fonts.choose(letter.character);
            if (!letter.font) {
                // When not even the question mark has a font, the letter is left out.
                letter.character = m_fonts.choose(PLACEHOLDER) ? PLACEHOLDER : U'?';
                letter.font = m_fonts.choose(letter.character);
            }
            if (!letter.font) continue;
            TTF_GlyphMetrics32(letter.font, letter.character, nullptr, nullptr, nullptr, nullptr, &letter.advance);
        }
        letters.push_back(letter);
    }
    return letters;
}

void TextLayout::breakLines(const std::vector<Letter>& letters, float boxWidth) {
    const Letter* const end = letters.data() + letters.size();
    const Letter* lineBegin = letters.data();
    const Letter* breakAt = lineBegin;  // the last place where this line may end; none at its begin
    float width = 0;
    for (const Letter* letter = lineBegin; letter != end; ++letter) {
        if (letter->character == '\n') {
            m_lines.push_back(makeLine(lineBegin, letter));
            lineBegin = breakAt = letter + 1;
            width = 0;
            continue;
        }
        const bool isBlank = letter->character == ' ';
        if (letter != lineBegin && !isBlank &&
            (letter[-1].character == ' ' || isIdeograph(letter->character) || isIdeograph(letter[-1].character))) {
            breakAt = letter;
        }
        width += static_cast<float>(letter->advance);
        // Side by side, letters take a little more or less room than alone: close to the edge the whole line counts.
        if (boxWidth <= 0 || width <= boxWidth * 0.9f || isBlank || letter == lineBegin) continue;
        // The measured width decides. With a box of 100 and letters of 10, "aaaa bbbb cccc"
        // reaches 90 at the last b without being measured, and the blank after it is let through.
        // The first c makes 110, so the line is cut before it and loses its blank.
        if (static_cast<float>(makeLine(lineBegin, letter + 1).width) <= boxWidth) continue;
        // A word wider than the box is broken where it must be.
        const Letter* next = breakAt > lineBegin ? breakAt : letter;
        const Letter* lineEnd = next;
        while (lineEnd > lineBegin && lineEnd[-1].character == ' ') --lineEnd;
        m_lines.push_back(makeLine(lineBegin, lineEnd));
        lineBegin = breakAt = next;
        width = 0;
        // The letters from the cut up to this one belong to the new line, so its width starts with
        // them: 10 in that example.
        for (const Letter* moved = lineBegin; moved <= letter; ++moved) width += static_cast<float>(moved->advance);
    }
    // Runs for no letters and after a final line feed too, so there is at least one line, perhaps
    // an empty one.
    m_lines.push_back(makeLine(lineBegin, end));
}

TextLayout::Line TextLayout::makeLine(const Letter* begin, const Letter* end) {
    Line line;
    for (const Letter* letter = begin; letter != end; ++letter) {
        // Each letter here has a font: the ones without are line feeds, which breakLines keeps out
        // of the range.
        if (line.runs.empty() || line.runs.back().font != letter->font) line.runs.push_back({letter->font, "", 0});
        utf8::append(letter->character, std::back_inserter(line.runs.back().text));
    }
    for (Run& run : line.runs) {
        // A run is measured whole, so that kerning between its letters counts.
        TTF_SizeUTF8(run.font, run.text.c_str(), &run.width, nullptr);
        line.width += run.width;
    }
    return line;
}

}  // namespace engine

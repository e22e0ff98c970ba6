/*
 * Turns text into something a node can draw, in two ways. A bitmap label decodes UTF-8, breaks it
 * into lines and builds a textured quad for each character that the font has; this happens only
 * when the text changes, while drawing just tints and submits the quads. A system label has its
 * whole text rendered into one texture and draws as a sprite. Both do nothing when a new text
 * equals the stored one.
 */
#include "engine/scene/Labels.h"

#include <utf8.h>

#include <algorithm>
#include <iterator>

#include "engine/base/Missing.h"
#include "engine/graphics/TextureCache.h"

namespace engine {
namespace {

std::u32string decode(const std::string& text) {
    std::string sound;
    // utf8to32 throws on malformed input, so broken sequences become U+FFFD first.
    utf8::replace_invalid(text.begin(), text.end(), std::back_inserter(sound));
    return utf8::utf8to32(sound);
}

// Without the characters that the font lacks.
float measure(const BitmapFont& font, std::u32string_view line) {
    float width = 0;
    for (size_t i = 0; i < line.size(); ++i) {
        const BitmapFont::Glyph* glyph = font.find(line[i]);
        // Kerning belongs to a pair, so the first character has none. layout() moves its pen by
        // the same sum, which keeps the alignment exact.
        if (glyph) width += glyph->advance + (i > 0 ? font.getKerning(line[i - 1], line[i]) : 0);
    }
    return width;
}

// Breaks at spaces, and inside a word only when it alone is too long.
std::vector<std::u32string> breakLines(const BitmapFont& font, const std::u32string& text, float maxWidth) {
    std::vector<std::u32string> lines(1);
    for (const char32_t character : text) {
        if (character == U'\n') {
            lines.emplace_back();
            continue;
        }
        std::u32string& line = lines.back();
        line += character;
        // A space may hang over the edge, and a lone character stays however wide it is, since
        // splitting it off would leave an empty line.
        if (maxWidth <= 0 || line.size() < 2 || character == U' ' || measure(font, line) <= maxWidth) continue;
        const size_t space = line.rfind(U' ');
        // If "aa bb" gets too wide at its last letter, "bb" moves down and the space vanishes;
        // "aaaa" loses only its last letter.
        const size_t next = space == std::u32string::npos ? line.size() - 1 : space + 1;
        std::u32string rest = line.substr(next);
        line.resize(space == std::u32string::npos ? next : space);
        // push_back may move the vector's storage and leave `line` dangling, so it comes last.
        lines.push_back(std::move(rest));
    }
    return lines;
}

}  // namespace

RefPtr<BitmapLabel> BitmapLabel::create(const std::string& text, const std::string& font, float maxWidth,
                                        TextAlign align) {
    RefPtr<BitmapLabel> label = new BitmapLabel;
    label->m_font = BitmapFont::load(font);
    if (!label->m_font) return nullptr;
    label->m_texture = TextureCache::getInstance().add(label->m_font->getTexturePath());
    if (!label->m_texture) return nullptr;
    label->m_maxWidth = maxWidth;
    label->m_align = align;
    label->setAnchorPoint({0.5f, 0.5f});
    // Last, because layout() needs font, texture, width and alignment.
    label->setText(text);
    return label;
}

void BitmapLabel::setText(const std::string& text) {
    if (text == m_text) return;
    m_text = text;
    layout();
}

void BitmapLabel::layout() {
    m_quads.clear();
    if (m_text.empty()) return setContentSize({});

    const std::vector<std::u32string> lines = breakLines(*m_font, decode(m_text), m_maxWidth);
    std::vector<float> widths;
    for (const std::u32string& line : lines) widths.push_back(measure(*m_font, line));
    const float width = *std::max_element(widths.begin(), widths.end());
    const float height = m_font->getLineHeight() * static_cast<float>(lines.size());
    setContentSize({width, height});

    const Size& picture = m_texture->getSize();
    float top = height;
    for (size_t i = 0; i < lines.size(); ++i, top -= m_font->getLineHeight()) {
        const float space = width - widths[i];
        // In a block 100 wide, a line of 60 starts at 0, 20 or 40.
        float pen = m_align == TextAlign::Left ? 0 : m_align == TextAlign::Center ? space / 2 : space;
        for (size_t at = 0; at < lines[i].size(); ++at) {
            const BitmapFont::Glyph* glyph = m_font->find(lines[i][at]);
            if (!glyph) {
                // The pen does not advance either, just as measure() skips the character.
                logMissing("glyph", std::to_string(static_cast<uint32_t>(lines[i][at])));
                continue;
            }
            if (at > 0) pen += m_font->getKerning(lines[i][at - 1], lines[i][at]);
            const Rect& rect = glyph->rect;
            TexturedVertex* quad = m_quads.add();
            for (int corner = 0; corner < 4; ++corner) {
                // Bit 0 of the corner means right, bit 1 means top. One y serves both spaces:
                // subtracted from the top edge, since y points up, and added in the texture, whose
                // rows run downwards.
                const float x = (corner & 1) ? rect.width : 0;
                const float y = (corner & 2) ? 0 : rect.height;
                quad[corner] = {pen + glyph->offset.x + x,
                                top - glyph->offset.y - y,
                                (rect.x + x) / picture.width,
                                (rect.y + y) / picture.height,
                                {}};
            }
            pen += glyph->advance;
        }
    }
}

void BitmapLabel::draw() {
    // Set on each draw, so a new color or opacity needs no new layout.
    m_quads.setColor(getDisplayColor());
    m_quads.draw(*m_texture, getBlendFunc());
}

RefPtr<SystemLabel> SystemLabel::create(const std::string& text, const TextStyle& style) {
    RefPtr<SystemLabel> label = new SystemLabel;
    label->m_style = style;
    label->setText(text);
    return label;
}

void SystemLabel::setText(const std::string& text) {
    if (text == m_text) return;
    m_text = text;
    const RefPtr<Texture> texture = createTextTexture(text, m_style);
    setTexture(texture.get(), texture ? Rect{0, 0, texture->getSize().width, texture->getSize().height} : Rect{});
}

}  // namespace engine

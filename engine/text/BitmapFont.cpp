/*
 * Reads text descriptions of bitmap fonts and answers lookups for glyphs and kerning. load asks a
 * process-wide cache first; on a miss parse fills a new object, which enters the cache only if the
 * whole text was good. parse hands each line to a FontLine, whose getters mark it broken and carry
 * on, so one check at the end of the line covers all its values.
 */
#include "engine/text/BitmapFont.h"

#include <charconv>
#include <cmath>
#include <optional>
#include <sstream>
#include <string_view>

#include "engine/base/Log.h"
#include "engine/files/FileSystem.h"

namespace engine {
namespace {

// A word and the pairs behind it. A question that it can't answer makes it broken.
class FontLine {
  public:
    // Pairs are cut at the first equals sign, so "a=b=c" gives "b=c" for "a". Values can't hold
    // blanks, and a name given twice keeps its last value.
    explicit FontLine(const std::string& line) {
        std::istringstream words(line);
        words >> m_word;
        for (std::string pair; words >> pair;) {
            const size_t equals = pair.find('=');
            if (equals == std::string::npos)
                m_broken = true;
            else
                m_values[pair.substr(0, equals)] = pair.substr(equals + 1);
        }
    }

    const std::string& getWord() const { return m_word; }
    bool isBroken() const { return m_broken; }
    void setBroken() { m_broken = true; }

    std::string getText(const std::string& name) {
        const auto found = m_values.find(name);
        if (found != m_values.end() && !found->second.empty()) return found->second;
        m_broken = true;
        return "";
    }

    float getNumber(const std::string& name, std::optional<float> fallback = std::nullopt) {
        // Only an absent name gets the fallback; "offsetX=" with nothing behind it still breaks
        // the line.
        if (fallback && !m_values.contains(name)) return *fallback;
        const std::string text = getText(name);
        float value = 0;
        const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
        // The number must fill the whole text: "12px" ends too early and is refused, as are "inf"
        // and "nan", which from_chars itself accepts.
        if (error != std::errc() || end != text.data() + text.size() || !std::isfinite(value)) m_broken = true;
        return value;
    }

    char32_t getCharacter(const std::string& name) {
        const float number = getNumber(name);
        // The range is tested before the cast, which is undefined for values that don't fit. A
        // float holds whole numbers exactly up to 2^24, so no code point is rounded.
        if (number >= 0 && number <= 0x10ffff) return static_cast<char32_t>(number);
        m_broken = true;
        return 0;
    }

  private:
    std::string m_word;
    std::map<std::string, std::string> m_values;
    bool m_broken = false;
};

std::map<std::string, RefPtr<BitmapFont>>& fonts() {
    static auto& instance = *new std::map<std::string, RefPtr<BitmapFont>>;
    return instance;
}

}  // namespace

RefPtr<BitmapFont> BitmapFont::load(const std::string& path) {
    const auto known = fonts().find(path);
    if (known != fonts().end()) return known->second;
    const auto text = FileSystem::getInstance().readText(path);
    if (!text) {
        logError("font %s is missing", path.c_str());
        return nullptr;
    }
    auto font = make<BitmapFont>();
    if (!font->parse(*text, path)) return nullptr;
    return fonts()[path] = font;
}

void BitmapFont::removeUnused() {
    // A count of one is the cache's own reference.
    std::erase_if(fonts(), [](const auto& entry) { return entry.second->getRetainCount() == 1; });
}

bool BitmapFont::parse(const std::string& text, const std::string& path) {
    std::istringstream lines(text);
    int number = 0;
    for (std::string content; std::getline(lines, content);) {
        ++number;
        FontLine line(content);
        // Left before the check for broken lines, so a remark may hold words without an equals
        // sign.
        if (line.getWord().empty() || line.getWord().front() == '#') continue;
        if (line.getWord() == "font") {
            m_lineHeight = line.getNumber("lineHeight");
            // The texture is named relative to the font: "fonts/a.fnt" with "b.png" gives
            // "fonts/b.png". Without a slash, npos + 1 wraps to 0 and the prefix is empty.
            m_texturePath = path.substr(0, path.rfind('/') + 1) + line.getText("texture");
        } else if (m_texturePath.empty()) {
            // The font line has to come before all glyphs and kernings.
            line.setBroken();
        } else if (line.getWord() == "glyph") {
            Glyph& glyph = m_glyphs[line.getCharacter("id")];
            glyph.rect = {line.getNumber("x"), line.getNumber("y"), line.getNumber("width"), line.getNumber("height")};
            glyph.offset = {line.getNumber("offsetX", 0), line.getNumber("offsetY", 0)};
            glyph.advance = line.getNumber("advance");
            if (glyph.rect.width < 0 || glyph.rect.height < 0) line.setBroken();
        } else if (line.getWord() == "kerning") {
            m_kerning[{line.getCharacter("first"), line.getCharacter("second")}] = line.getNumber("amount");
        } else {
            line.setBroken();
        }
        if (line.isBroken()) {
            logError("font %s is broken at line %d", path.c_str(), number);
            return false;
        }
    }
    if (m_glyphs.empty()) logError("font %s has no glyphs", path.c_str());
    return !m_glyphs.empty();
}

const BitmapFont::Glyph* BitmapFont::find(char32_t character) const {
    const auto found = m_glyphs.find(character);
    return found == m_glyphs.end() ? nullptr : &found->second;
}

float BitmapFont::getKerning(char32_t first, char32_t second) const {
    const auto found = m_kerning.find({first, second});
    return found == m_kerning.end() ? 0 : found->second;
}

}  // namespace engine

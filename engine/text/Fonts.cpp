#include "engine/text/Fonts.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <tuple>
#include <vector>

#include "engine/base/Log.h"
#include "engine/files/FileSystem.h"

namespace engine {
namespace {

constexpr float MAX_SIZE = 512;
constexpr size_t MAX_OPEN_FONTS = 64;

enum Face { LABEL, BOLD, FALLBACK };
// Where they ship with the game, and where they come from.
constexpr const char* FACES[][2] = {
    {"fonts/Lato-Bold.ttf", "/usr/share/fonts/truetype/lato/Lato-Bold.ttf"},
    {"fonts/Lato-Black.ttf", "/usr/share/fonts/truetype/lato/Lato-Black.ttf"},
    {"fonts/DroidSansFallback.ttf", "/usr/share/fonts-droid-fallback/truetype/DroidSansFallback.ttf"}};

// The file, kept for as long as the process runs, since open fonts read from it.
const std::vector<uint8_t>& getFile(Face face) {
    static auto& files = *new std::map<Face, std::vector<uint8_t>>;
    const auto known = files.find(face);
    if (known != files.end()) return known->second;
    const auto& fileSystem = FileSystem::getInstance();
    auto data = fileSystem.read(FACES[face][0]);
    if (!data) data = fileSystem.read(FACES[face][1]);
    if (!data) logError("font %s is missing", FACES[face][0]);
    return files[face] = data.value_or(std::vector<uint8_t>());
}

using FontKey = std::tuple<Face, int, int>;

TTF_Font* openFont(std::map<FontKey, TTF_Font*>& open, Face face, int size, int style) {
    const auto [entry, isNew] = open.emplace(FontKey{face, size, style}, nullptr);
    if (!isNew) return entry->second;
    const auto& file = getFile(face);
    if (file.empty()) return nullptr;
    SDL_RWops* stream = SDL_RWFromConstMem(file.data(), static_cast<int>(file.size()));
    TTF_Font* font = TTF_OpenFontRW(stream, 1, size);
    if (!font) {
        logError("font %s is broken: %s", FACES[face][0], TTF_GetError());
        return nullptr;
    }
    TTF_SetFontStyle(font, style);
    TTF_SetFontHinting(font, TTF_HINTING_LIGHT);
    return entry->second = font;
}

}  // namespace

TTF_Font* FontPair::choose(char32_t character) const {
    for (TTF_Font* font : {main, fallback}) {
        if (font && TTF_GlyphIsProvided32(font, character)) return font;
    }
    return nullptr;
}

FontPair openFonts(float size, bool bold, bool italic) {
    static auto& open = *new std::map<FontKey, TTF_Font*>;
    if (TTF_WasInit() == 0 && TTF_Init() != 0) {
        logError("no fonts: %s", TTF_GetError());
        return {};
    }
    if (open.size() >= MAX_OPEN_FONTS) {
        for (const auto& [key, font] : open) {
            if (font) TTF_CloseFont(font);
        }
        open.clear();
    }
    const int pixels = static_cast<int>(std::lround(std::clamp(size, 1.0f, MAX_SIZE)));
    const int slant = italic ? TTF_STYLE_ITALIC : TTF_STYLE_NORMAL;
    FontPair fonts;
    fonts.main = openFont(open, bold ? BOLD : LABEL, pixels, slant);
    fonts.fallback = openFont(open, FALLBACK, pixels, slant | (bold ? TTF_STYLE_BOLD : TTF_STYLE_NORMAL));
    if (!fonts.main) std::swap(fonts.main, fonts.fallback);
    return fonts;
}

}  // namespace engine

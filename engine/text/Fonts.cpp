/*
 * Opens fonts for a size and style and finds one that has a given character. openFonts picks the
 * main font, and FontPair::choose opens the fallback only when the main one lacks a character.
 * Both go through openFont, which keeps the open fonts in order of use and closes the front one
 * when full, so the pointers of an old pair may dangle.
 */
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
constexpr size_t MAX_OPEN_FONTS = 32;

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
    // A missing file is kept as an empty vector, so the search and its log line happen once per
    // face.
    return files[face] = data.value_or(std::vector<uint8_t>());
}

using FontKey = std::tuple<Face, int, int>;

TTF_Font* loadFont(Face face, int size, int style) {
    const auto& file = getFile(face);
    if (file.empty()) return nullptr;
    SDL_RWops* stream = SDL_RWFromConstMem(file.data(), static_cast<int>(file.size()));
    // The 1 hands the stream to SDL_ttf, which closes it even when opening fails.
    TTF_Font* font = TTF_OpenFontRW(stream, 1, size);
    if (!font) {
        logError("font %s is broken: %s", FACES[face][0], TTF_GetError());
        return nullptr;
    }
    TTF_SetFontStyle(font, style);
    TTF_SetFontHinting(font, TTF_HINTING_LIGHT);
    return font;
}

// An open font takes a third of a megabyte, so the one that has rested longest makes room.
TTF_Font* openFont(Face face, int size, int style) {
    static auto& open = *new std::vector<std::pair<FontKey, TTF_Font*>>;  // the last one used comes last
    const FontKey key{face, size, style};
    const auto known = std::ranges::find(open, key, &std::pair<FontKey, TTF_Font*>::first);
    if (known != open.end()) {
        // Moves the hit to the end and keeps the order of the others: A B C becomes A C B when B
        // is used.
        std::rotate(known, known + 1, open.end());
        return open.back().second;
    }
    if (open.size() == MAX_OPEN_FONTS) {
        // A font that failed to load is kept as null, which spares repeated attempts, so there may
        // be nothing to close.
        if (open.front().second) TTF_CloseFont(open.front().second);
        open.erase(open.begin());
    }
    return open.emplace_back(key, loadFont(face, size, style)).second;
}

}  // namespace

TTF_Font* FontPair::choose(char32_t character) const {
    if (!main) return nullptr;
    if (TTF_GlyphIsProvided32(main, character)) return main;
    TTF_Font* fallback = openFont(FALLBACK, pixels, fallbackStyle);
    return fallback && TTF_GlyphIsProvided32(fallback, character) ? fallback : nullptr;
}

FontPair openFonts(float size, bool bold, bool italic) {
    if (TTF_WasInit() == 0 && TTF_Init() != 0) {
        logError("no fonts: %s", TTF_GetError());
        return {};
    }
    const int slant = italic ? TTF_STYLE_ITALIC : TTF_STYLE_NORMAL;
    FontPair fonts;
    // 0.3 becomes 1, 23.5 becomes 24 and 600 becomes 512.
    fonts.pixels = static_cast<int>(std::lround(std::clamp(size, 1.0f, MAX_SIZE)));
    // The main font has a bold file of its own; the fallback has a single file, so SDL_ttf must
    // thicken it.
    fonts.fallbackStyle = slant | (bold ? TTF_STYLE_BOLD : TTF_STYLE_NORMAL);
    fonts.main = openFont(bold ? BOLD : LABEL, fonts.pixels, slant);
    if (!fonts.main) fonts.main = openFont(FALLBACK, fonts.pixels, fonts.fallbackStyle);
    return fonts;
}

}  // namespace engine

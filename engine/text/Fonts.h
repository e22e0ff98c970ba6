#pragma once

#include <SDL_ttf.h>

namespace engine {

// The fonts that one text is set in: what the first one lacks is drawn with the second.
struct FontPair {
    TTF_Font* main = nullptr;
    int pixels = 0;  // the second is opened when a character needs it
    int fallbackStyle = TTF_STYLE_NORMAL;

    // Null when neither has the character.
    TTF_Font* choose(char32_t character) const;
};

// No main font, and a line in the log, when there is no font at all. Valid until the next call.
FontPair openFonts(float size, bool bold, bool italic);

}  // namespace engine

#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "utils/TextFormat.h"

// The player's texts: written in English in code and layouts, shown as the catalogue "config/en_us.mo" has them. Filled
// once at start-up, read from any thread after that.
class Localization {
  public:
    static Localization* getInstance();
    virtual ~Localization() = default;

    // Without a catalogue all texts stay English, which is fine; false only for a file that is none.
    bool initialize(const std::string& path);
    bool parseMsgCatalog(const std::vector<uint8_t>& bytes);
    void terminate() {}

    std::string translate(std::string_view text) const;

  private:
    std::map<std::string, std::string, std::less<>> m_texts;
};

// The text as the player reads it; itself when the catalogue doesn't have it.
std::string locateGetTranslation(std::string_view text);

// Puts values into texts, with printf's placeholders:
//
//     formatTranslated("%s joined", name)         translated first
//     formatLoaded(text, "%d days left", days)    a text from a layout or a download; the literal says what it may hold
//     formatText("%02d:%02d", minutes, seconds)   as it stands
//
// The literal is checked while compiling: "%d" takes any whole number ("%lld" isn't needed), "%s" a std::string or a
// const char*. A translated or loaded text whose placeholders are not those of the literal is not used: the literal is.
template <class... Values>
std::string formatText(text_format::LiteralFor<Values...> english, const Values&... values) {
    const text_format::Value all[] = {values..., 0};
    return text_format::fill(english.get(), english.get(), all, sizeof...(values));
}
template <class... Values>
std::string formatLoaded(std::string_view text, text_format::LiteralFor<Values...> english, const Values&... values) {
    const text_format::Value all[] = {values..., 0};
    return text_format::fill(text, english.get(), all, sizeof...(values));
}
template <class... Values>
std::string formatTranslated(text_format::LiteralFor<Values...> english, const Values&... values) {
    return formatLoaded<Values...>(locateGetTranslation(english.get()), english, values...);
}

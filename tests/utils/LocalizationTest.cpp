/*
 * Builds small binary message catalogues in memory and checks how they are loaded, looked up and
 * used as format strings. A helper lays out header, tables and strings at known offsets, so that
 * tests can damage chosen bytes. Plain lookups use a local Localization, while formatTranslated
 * and the time texts need translateTexts to fill the process-wide instance first. A translation
 * whose placeholders do not fit the arguments has to give way to the source text.
 */
#include "utils/Localization.h"

#include <gmock/gmock.h>

#include "utils/TimeUtil.h"

namespace {

using Texts = std::vector<std::pair<std::string, std::string>>;

// A catalogue as msgfmt writes it.
std::vector<uint8_t> catalog(const Texts& texts) {
    std::vector<uint8_t> bytes;
    // Appends the low 32 bits with the lowest byte first, so 20 becomes the bytes 20, 0, 0, 0.
    const auto number = [&](size_t value) {
        for (int i = 0; i < 4; ++i) bytes.push_back(static_cast<uint8_t>(value >> (8 * i)));
    };
    const size_t sources = 20;
    // The header is five numbers of 4 bytes, and a table entry is a length and an offset. With
    // three texts the translations begin at 20 + 24 = 44 and the strings at 68.
    const size_t translations = sources + 8 * texts.size();
    size_t offset = translations + 8 * texts.size();
    for (const size_t value : {size_t{0x950412de}, size_t{0}, texts.size(), sources, translations}) number(value);
    std::string strings;
    // Goes through all sources before the translations, so that the two tables land where the
    // header says they are.
    for (const auto member : {&Texts::value_type::first, &Texts::value_type::second}) {
        for (const auto& entry : texts) {
            const std::string& text = entry.*member;
            number(text.size());
            number(offset + strings.size());
            // The closing zero is stored but not counted in the length written above.
            strings += text + '\0';
        }
    }
    bytes.insert(bytes.end(), strings.begin(), strings.end());
    return bytes;
}

// What the process-wide table is given for the tests below.
void translateTexts() {
    Localization::getInstance()->parseMsgCatalog(catalog({{"%s won %d coins", "%2$d Münzen für %1$s"},
                                                          {"%d coins", "%s%n coins"},
                                                          {"%d gems", "%d of %d gems"},
                                                          {"%d stars", "some stars"},
                                                          {"%d minutes ago", "vor %d min"}}));
}

}  // namespace

TEST(Localization, TranslatesExactlyWhatTheCatalogueHas) {
    Localization texts;
    EXPECT_EQ(texts.translate("Play"), "Play");
    // Of two entries for the same source the first wins. The entry with the empty source is not
    // given out as a translation of "".
    ASSERT_TRUE(texts.parseMsgCatalog(catalog({{"", "Language: de"}, {"Play", "Spielen"}, {"Play", "later"}})));
    EXPECT_EQ(texts.translate("Play"), "Spielen");
    EXPECT_EQ(texts.translate("play"), "play");
    EXPECT_EQ(texts.translate(""), "");
    EXPECT_TRUE(texts.initialize("config/no_such.mo"));
}

TEST(Localization, LoadsTheSoundEntriesOfADamagedCatalogue) {
    const auto sound = catalog({{"a", "A"}, {"b", "B"}, {"c", "C"}});
    auto damaged = sound;
    // The first table entry has its length in bytes 20 to 23 and its offset in 24 to 27, so this
    // is the offset's highest byte.
    damaged[20 + 4 + 3] = 0x7F;  // "a" far past the end
    damaged.pop_back();          // "C" without its end
    damaged[11] = 0x7F;          // and two thousand million entries
    Localization texts;
    EXPECT_TRUE(texts.parseMsgCatalog(damaged));
    EXPECT_EQ(texts.translate("a"), "a");
    EXPECT_EQ(texts.translate("b"), "B");
    EXPECT_EQ(texts.translate("c"), "c");
    for (size_t size = 0; size < sound.size(); ++size) {
        // The four bytes of the leading number are enough for success, however much of the rest is
        // cut off.
        EXPECT_EQ(Localization().parseMsgCatalog({sound.begin(), sound.begin() + static_cast<long>(size)}), size >= 4);
    }
    // The same leading number with its bytes in reverse order is refused.
    EXPECT_FALSE(Localization().parseMsgCatalog({0x95, 0x04, 0x12, 0xde, 0, 0, 0, 0}));
}

TEST(FormatTranslated, PutsTypedValuesIntoTexts) {
    const std::string name = "Ann";
    EXPECT_EQ(formatTranslated("%s joined", name), "Ann joined");
    // 2.25 is exact in binary and lies halfway, so it rounds to the even digit and gives 2.2.
    EXPECT_EQ(formatText("%02d:%02d %.1f%% %5s|%-4s|", 7, int64_t{5}, 2.25, "ab", name), "07:05 2.2%    ab|Ann |");
    // The argument's type decides the width, not the letter: a 64-bit value is printed whole by a
    // plain %d.
    EXPECT_EQ(formatText("%d %u %x %c", INT64_MAX, uint32_t{4000000000}, -1, 'A'),
              "9223372036854775807 4000000000 ffffffff A");
    EXPECT_EQ(formatText("plain"), "plain");
}

TEST(FormatTranslated, UsesATranslationOnlyWhenItsPlaceholdersFit) {
    translateTexts();
    EXPECT_EQ(formatTranslated("%s won %d coins", "Ann", 5), "5 Münzen für Ann");
    EXPECT_EQ(formatTranslated("%d coins", 5), "5 coins");
    EXPECT_EQ(formatTranslated("%d gems", 5), "5 gems");
    EXPECT_EQ(formatTranslated("%d stars", 5), "5 stars");
    // The loaded text is used when it takes exactly the one int given, and %lld is as good as %d
    // for that. Otherwise the second argument, "%d days", is formatted.
    struct {
        const char *loaded, *shown;
    } cases[] = {{"noch %d Tage", "noch 5 Tage"},
                 {"noch %lld Tage", "noch 5 Tage"},
                 {"%s", "5 days"},
                 {"%999999999d", "5 days"},
                 {"%*d", "5 days"},
                 {"100% %d", "5 days"},
                 {"%d %", "5 days"},
                 {"%2$d", "5 days"},
                 {"", "5 days"}};
    for (auto& c : cases) EXPECT_EQ(formatLoaded(c.loaded, "%d days", 5), c.shown) << c.loaded;
}

TEST(TimeUtil, TellsServerTimesInWords) {
    // The dates below depend on the time zone, so it is fixed for them.
    setenv("TZ", "UTC", 1);
    tzset();
    translateTexts();
    static constexpr uint32_t NOW = 1400000000;  // 2014-05-13
    TimeUtil::setServerClock([] { return NOW; });
    struct {
        int ago;
        const char* shown;
    } cases[] = {{1, "1 seconds ago"},   {59, "59 seconds ago"}, {60, "vor 1 min"},     {3600, "1 hours ago"},
                 {259199, "2 days ago"}, {259200, "2014-5-10"},  {0, "in 0"},           {-60, "in 1 minutes"},
                 {-7200, "in 2 hours"},  {-86400, "in 1 days"},  {-259200, "2014-5-16"}};
    // A negative value wraps round in the unsigned subtraction and gives a later time: -60 becomes
    // NOW + 60. Three days, 259200 seconds, is where words turn into a date; one second less is
    // still "2 days ago".
    for (auto& c : cases) EXPECT_EQ(TimeUtil::getServerTimeDesc(NOW - static_cast<unsigned>(c.ago)), c.shown);
    TimeUtil::setServerClock(nullptr);
}

TEST(Localization, DoesNotCopyTheSameBytesWithoutEnd) {
    const std::string longText(10000, 'x');
    Texts entries{{"first", longText}};
    for (int i = 0; i < 100; ++i) entries.emplace_back(std::to_string(i), "");
    auto bytes = catalog(entries);
    const auto translations = bytes.begin() + 20 + 8 * std::ssize(entries);
    // Gives all 101 translations the length and offset of the first, so a small catalogue would
    // grow to about a million bytes if each were copied.
    for (int i = 1; i < std::ssize(entries); ++i) std::copy_n(translations, 8, translations + 8 * i);
    Localization texts;
    ASSERT_TRUE(texts.parseMsgCatalog(bytes));
    EXPECT_TRUE(texts.translate("0") == longText);
    // The early entry "0" still gets the long text, but by "99" loading has stopped taking copies
    // and the source comes back.
    EXPECT_TRUE(texts.translate("99") == "99");
}

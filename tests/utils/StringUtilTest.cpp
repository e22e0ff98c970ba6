/*
 * Runs the string helpers over tables of inputs and expected results, from numbers, names and
 * paths to Base64, compression and text building. Many of the helpers write into their first
 * argument and return only success or a count, so the tests often fill that argument beforehand to
 * see whether it is replaced, extended or left alone. The differences matter to callers:
 * splitString appends to its list, splitUTFStr starts it anew, and some failed conversions keep
 * the old value.
 */
#include "utils/StringUtil.h"

#include <gmock/gmock.h>

#include <cstring>

#include "platform/Config.h"
#include "utils/StringBuilder.h"
#include "utils/Utf8.h"

using testing::ElementsAre;
using testing::Pair;

namespace {

std::vector<unsigned char> bytes(const std::string& text) { return {text.begin(), text.end()}; }

// The text that an operation writes into its first argument.
template <class... Parameters, class Result, class... Arguments>
std::string written(Result (*operation)(std::string&, Parameters...), const Arguments&... arguments) {
    // Not empty, so that an operation which appends instead of replacing gives a wrong result.
    std::string out = "old";
    operation(out, arguments...);
    return out;
}

}  // namespace

TEST(StringUtil, ReadsAndWritesNumbers) {
    int number = 7;
    StringUtil::str2int(number, "12 coins");
    EXPECT_EQ(number, 12);
    StringUtil::str2int(number, "coins");
    // Text without a number sets 0, whereas strHex2Uint below keeps the old 7 when it finds no
    // digits.
    EXPECT_EQ(number, 0);
    long long large = 0;
    StringUtil::str2int64(large, "-1234567890123");
    EXPECT_EQ(large, -1234567890123);
    float real = 0;
    StringUtil::str2float(real, "1.5");
    EXPECT_EQ(real, 1.5F);
    unsigned hex = 7;
    StringUtil::strHex2Uint(hex, "zz");
    EXPECT_EQ(hex, 7);
    StringUtil::strHex2Uint(hex, "0xFF00FF80");
    EXPECT_EQ(hex, 0xFF00FF80);
    bool flag = false;
    EXPECT_TRUE(StringUtil::str2bool(flag, "True"));
    EXPECT_FALSE(StringUtil::str2bool(flag, "1"));
    // The refused "1" has left the value of "True" in place.
    EXPECT_TRUE(flag);
    EXPECT_EQ(written(StringUtil::hex2str, 31U), "0x0000001F");
    EXPECT_EQ(written(StringUtil::float2str, 1.5F), "1.500000");
}

TEST(StringUtil, ShowsAmountsNamesAndExperience) {
    EXPECT_EQ(StringUtil::formatStringWithComma("123"), "123");
    EXPECT_EQ(StringUtil::formatStringWithComma("1234"), "1,234");
    EXPECT_EQ(StringUtil::formatStringWithComma("1234567"), "1,234,567");

    // Amounts are in hundredths: 99 shows as 0 and 99999999999 as 999999999, with the rest
    // dropped. From 100000000000 on, which is 1000000000 whole units, they are shown in B with two
    // decimals.
    struct {
        long long exp;
        const char* shown;
    } levels[] = {{99999999999, "999999999"},
                  {100000000000, "1.00B"},
                  {123456789000, "1.23B"},
                  {200500000000, "2.00B"},
                  {99, "0"}};
    for (auto& c : levels) EXPECT_EQ(written(StringUtil::formatExp, c.exp), c.shown);

    // The limit is ten bytes, not ten characters. A longer name keeps at most eight bytes before
    // the dots, and no character is split: the four Chinese characters take 12 bytes, and two of
    // them, 6 bytes, remain.
    struct {
        const char* name;
        const char* shown;
    } names[] = {{"ten bytes!", "ten bytes!"}, {"eleven byte", "eleven b..."}, {"張偉張偉", "張偉..."}};
    for (auto& c : names) EXPECT_EQ(written(StringUtil::playerNameFormat, c.name), c.shown);

    // From one day on only the days are shown, and the flag chooses between "left" and "later". A
    // negative part turns the whole time into zeros.
    struct {
        int days, hours, minutes, seconds;
        bool left;
        const char* shown;
    } countdowns[] = {{2, 3, 4, 5, true, "2 day(s) left"},
                      {2, 3, 4, 5, false, "2 day(s) later"},
                      {0, 3, 14, 5, true, "03 : 14 : 05"},
                      {0, 0, -1, 0, true, "00 : 00 : 00"}};
    for (auto& c : countdowns) {
        EXPECT_EQ(written(StringUtil::formatCountDownTime, c.days, c.hours, c.minutes, c.seconds, c.left), c.shown);
    }
}

TEST(StringUtil, CutsLongOutput) {
    std::string out;
    StringUtil::strformat(out, "%s", std::string(20000, 'x').c_str());
    // Longer output is cut at 10240 bytes and not reported as an error.
    EXPECT_EQ(out.size(), 10240);
}

TEST(StringUtil, SplitsJoinsAndReplaces) {
    std::vector<std::string> parts{"kept"};
    // The result counts the pieces added. The empty piece between two separators is kept, but the
    // separator at the end adds none.
    EXPECT_EQ(StringUtil::splitString(parts, "a,,b,", ","), 3);
    EXPECT_THAT(parts, ElementsAre("kept", "a", "", "b"));
    EXPECT_EQ(StringUtil::joinString(parts, "--"), "kept--a----b");

    std::string text = "#x and #x";
    // The new text contains the old one, so the search has to go on behind each replacement or it
    // would never end.
    EXPECT_EQ(StringUtil::replaceString(text, "#x", "#xx"), 3);
    EXPECT_EQ(text, "#xx and #xx");
    EXPECT_EQ(StringUtil::replaceString(text, "y", "z"), 0);

    EXPECT_EQ(StringUtil::getVersionPart("1.2.30", 2), 30);
    // A part that the version does not have counts as 0.
    EXPECT_EQ(StringUtil::getVersionPart("1.2.30", 3), 0);
}

TEST(StringUtil, CutsLinesBetweenCharacters) {
    struct {
        const char* text;
        std::vector<std::string> lines;
    } cases[] = {{"abcdef ghi", {"abcdef ", "ghi"}},
                 {"a b c d e f", {"a b c ", "d e f"}},
                 {"abcdefghijk", {"abcdefgh", "ijk"}},
                 {"ééééééééé", {"éééééééé", "é"}},
                 {"good\xC3(lost", {"good"}},
                 {"\xED\xA0\x80", {}},
                 {"", {}}};
    for (auto& c : cases) {
        std::vector<std::string> lines{"old"};
        // A line may end after a space once it has five characters and has to end at eight. In "a
        // b c d e f" the space at the fourth character is too early, so the one at the sixth ends
        // the line. Characters are counted, not bytes, as the nine two-byte letters show. Invalid
        // UTF-8 ends the reading and keeps only what came before it.
        StringUtil::splitUTFStr(lines, c.text, 5, 8, {' '});
        EXPECT_EQ(lines, c.lines);
    }
    const std::string name = "ab張";
    // lastCharacter gives the byte offset at which the last character begins, here 2, so cutting
    // there removes all three bytes of it.
    EXPECT_EQ(name.substr(0, utf8::lastCharacter(name)), "ab");
    EXPECT_EQ(utf8::lastCharacter(""), 0);
}

TEST(StringUtil, ReadsReelsAsPairsOfBytes) {
    std::vector<std::string> icons;
    EXPECT_TRUE(StringUtil::formatIconCode(bytes("A1B2"), icons));
    // An odd number of bytes makes no pairs. The failed call leaves the icons of the previous one.
    EXPECT_FALSE(StringUtil::formatIconCode(bytes("A1B"), icons));
    EXPECT_THAT(icons, ElementsAre("A1", "B2"));
    std::map<int, std::vector<std::string>> reels;
    // Each line is a reel, numbered from 0. The empty line gets a reel without icons and ends the
    // reading, so D4 does not appear.
    EXPECT_TRUE(StringUtil::formatIconName(bytes("A1B2\nC3\n\nD4"), reels));
    EXPECT_THAT(reels,
                ElementsAre(Pair(0, ElementsAre("A1", "B2")), Pair(1, ElementsAre("C3")), Pair(2, ElementsAre())));
}

TEST(StringUtil, TakesPathsApart) {
    // Both kinds of slash separate folders, and only the last dot begins the extension.
    struct {
        const char *path, *folder, *name, *bareName, *extension;
    } cases[] = {{"ui/huds/lobby.xml", "ui/huds", "lobby.xml", "lobby", "xml"},
                 {"ui\\huds\\lobby.xml", "ui\\huds", "lobby.xml", "lobby", "xml"},
                 {"lobby", "", "lobby", "lobby", ""},
                 {"a/b.tar.gz", "a", "b.tar.gz", "b.tar", "gz"}};
    for (auto& c : cases) {
        EXPECT_EQ(StringUtil::getFileDir(c.path), c.folder);
        EXPECT_EQ(StringUtil::getFileNameWithExt(c.path), c.name);
        EXPECT_EQ(StringUtil::getFileNameWithoutExt(c.path), c.bareName);
        EXPECT_EQ(StringUtil::getFileExt(c.path), c.extension);
    }
    // Backslashes become slashes and those at the end shrink to one. A folder of nothing but
    // slashes leaves the bare name.
    EXPECT_EQ(written(StringUtil::getFileFullPath, "ui\\huds//", "a.xml"), "ui/huds/a.xml");
    EXPECT_EQ(written(StringUtil::getFileFullPath, "/", "a.xml"), "a.xml");
}

TEST(StringUtil, ChecksWhatPlayersType) {
    // An @ and a dot are both needed, and the dot may come before the @ but not directly after it.
    for (const char* good : {"a@b.c", "a.b@c"}) EXPECT_TRUE(StringUtil::isValidEmailFormat(good)) << good;
    for (const char* bad : {"a@b", "a.b", "a@.b", ""}) EXPECT_FALSE(StringUtil::isValidEmailFormat(bad)) << bad;
    // Passwords have 4 to 16 characters and no spaces.
    for (const char* good : {"1234", "1234567890123456"}) EXPECT_TRUE(StringUtil::isValidPasswordFormat(good)) << good;
    for (const char* bad : {"123", "12345678901234567", "12 34"}) {
        EXPECT_FALSE(StringUtil::isValidPasswordFormat(bad)) << bad;
    }
    EXPECT_TRUE(StringUtil::isSpace("\t \r\n"));
    EXPECT_FALSE(StringUtil::isSpace(" x"));
}

TEST(StringUtil, WritesWebAddresses) {
    // Hex digits are in lower case, and each byte of a character is written by itself. The hyphen
    // and the dot are encoded too, while ~ stays.
    EXPECT_EQ(StringUtil::encodeUrlString("a Z-9.é~"), "a%20Z%2d9%2e%c3%a9~");
    // The word "null" and a .gif address count as no picture, and an address without a scheme gets
    // http.
    struct {
        const char *given, *made;
    } cases[] = {{"", ""},
                 {"null", ""},
                 {"http://a/b.gif", ""},
                 {"http://a/b", "http://a/b"},
                 {"https://a/b", "https://a/b"},
                 {"//a/b", "http://a/b"}};
    for (auto& c : cases) EXPECT_EQ(written(StringUtil::formatHeadePicUrl, c.given), c.made);
}

TEST(StringUtil, Base64AndScrambling) {
    struct {
        const char *plain, *encoded;
    } cases[] = {{"", ""}, {"f", "Zg=="}, {"fo", "Zm8="}, {"foo", "Zm9v"}, {"foobar", "Zm9vYmFy"}};
    for (auto& c : cases) {
        std::string encoded;
        // The temporary vector lives until the call has returned, so the pointer into it holds
        // that long.
        base64_encode(encoded, bytes(c.plain).data(), static_cast<unsigned>(std::strlen(c.plain)));
        EXPECT_EQ(encoded, c.encoded);
        std::vector<unsigned char> decoded;
        base64_decode(decoded, c.encoded);
        EXPECT_EQ(decoded, bytes(c.plain));
    }
    std::vector<unsigned char> decoded;
    // Decoding ends at the first character outside the alphabet, so only the three bytes of "Zm9v"
    // count.
    EXPECT_EQ(base64_decode(decoded, "Zm9v-YmFy"), 3);

    std::string scrambled;
    EXPECT_TRUE(StringUtil::xorBase64String(scrambled, "Zm9vYmFy", "key"));
    EXPECT_NE(scrambled, "Zm9vYmFy");
    // The same key undoes the scrambling. Input and output are the same string here, so the input
    // must not be lost when the output is written.
    EXPECT_TRUE(StringUtil::xorBase64String(scrambled, scrambled, "key"));
    EXPECT_EQ(scrambled, "Zm9vYmFy");
    EXPECT_FALSE(StringUtil::xorBase64String(scrambled, "Zm9v", ""));
    EXPECT_FALSE(StringUtil::xorBase64String(scrambled, "=", "key"));
}

TEST(StringUtil, RecoversThePaymentKey) {
    const auto& config = Config::get();
    std::string key;
    ASSERT_TRUE(
        StringUtil::xorBase64String(key, config.ANDROID_ENCRYPTED_PAYMENT_KEY, config.ANDROID_ENCRYPTED_SECRET_KEY));
    // 392 / 4 * 3 = 294 bytes, the length of such a public key in its usual encoding.
    EXPECT_EQ(key.size(), 392);
    EXPECT_TRUE(key.starts_with("MIIBIjANBgkqhkiG9w0BAQEF")) << key;  // an RSA key of 2048 bits
}

TEST(StringUtil, PacksDataAndRefusesWhatItCannotHold) {
    // A million equal bytes pack very small, so unpacking has to cope with a result many times the
    // size of its input.
    const std::string zeros(1000000, '\0');
    std::vector<unsigned char> packed;
    std::vector<unsigned char> unpacked;
    for (const std::string& text : {zeros, std::string("short"), std::string()}) {
        ASSERT_TRUE(StringUtil::compressData(packed, text.data(), static_cast<int>(text.size())));
        EXPECT_TRUE(StringUtil::uncompressData(unpacked, packed.data(), static_cast<int>(packed.size())));
        EXPECT_EQ(unpacked, bytes(text));
    }
    // The last round packed the empty text, so this is the smallest block, and even that needs
    // more than 8 bytes.
    const auto size = static_cast<int>(packed.size());
    EXPECT_FALSE(StringUtil::uncompressData(unpacked, packed.data(), 8));
    // The fourth byte is the highest of the stored size, which becomes at least 0xF0000000.
    packed[3] = 0xF0;  // claims 4 GB
    EXPECT_FALSE(StringUtil::uncompressData(unpacked, packed.data(), size));
}

TEST(StringBuilder, PutsValuesAtTheirPlaces) {
    // The number picks a value by the order of the add calls, counted from 0, and a doubled sign
    // gives a single one.
    EXPECT_EQ(StringBuilder("#1 and #0##").add(1).add(2).build(), "2 and 1#");
    // #3 has no value and vanishes, which leaves two spaces. A sign without a number stays as it
    // is.
    EXPECT_EQ(StringBuilder("#x #0 #3 #").add(1.5F, "%.1f").build(), "#x 1.5  #");
    EXPECT_EQ(StringBuilder("#0#1").add(-5LL).add("!").build(), "-5!");
}

/*
 * Converts, splits, checks, encodes and packs strings in functions that keep no state of their own
 * between calls. Results often go to an `out` parameter, which some functions replace and others,
 * such as splitString(), formatIconCode() and the Base64 pair, append to. Numbers become text
 * through strformat(), and the file name functions find the end of the folder through nameBegin().
 * xorBase64String() runs base64_decode(), the XOR and base64_encode() in turn.
 */
#include "utils/StringUtil.h"

#include <zlib.h>

#include <algorithm>
#include <cstdarg>
#include <cstdio>
#include <cstdlib>
#include <cstring>

#include "utils/Localization.h"
#include "utils/Utf8.h"

namespace {

constexpr size_t FORMAT_SIZE = 10240;
constexpr int LENGTH_SIZE = 4;        // in front of packed data
constexpr int64_t BEST_RATIO = 1040;  // zlib packs nothing tighter
constexpr std::string_view BASE64 = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

bool isUpper(char c) { return c >= 'A' && c <= 'Z'; }
bool isLower(char c) { return c >= 'a' && c <= 'z'; }
bool isDigit(char c) { return c >= '0' && c <= '9'; }

// Behind the last separator; 0 without one.
size_t nameBegin(const std::string& path) {
    size_t separator = path.rfind('\\');
    if (separator == std::string::npos) separator = path.rfind('/');
    // Without a separator this is npos + 1, which wraps round to 0, so the whole path is the name.
    return separator + 1;
}

}  // namespace

bool StringUtil::str2int(int& out, const std::string& text) {
    out = static_cast<int>(std::strtol(text.c_str(), nullptr, 10));
    return true;
}

bool StringUtil::str2int64(long long& out, const std::string& text) {
    out = std::strtoll(text.c_str(), nullptr, 10);
    return true;
}

bool StringUtil::str2float(float& out, const std::string& text) {
    out = static_cast<float>(std::strtod(text.c_str(), nullptr));
    return true;
}

bool StringUtil::strHex2Uint(unsigned& out, const std::string& text) {
    char* end = nullptr;
    const auto value = std::strtoul(text.c_str(), &end, 16);
    // strtoul() leaves `end` at the beginning when it found no digits. The prefix is optional:
    // "1F" and "0x1F" both give 31.
    if (end != text.c_str()) out = static_cast<unsigned>(value);
    return true;
}

// Case doesn't matter, but the rest must match exactly: "TRUE" is read, "true " with a blank is
// not.
bool StringUtil::str2bool(bool& out, const std::string& text) {
    std::string lowered;
    tolower(lowered, text);
    if (lowered != "true" && lowered != "false") return false;
    out = lowered == "true";
    return true;
}

bool StringUtil::bool2str(std::string& out, bool value) {
    out = value ? "true" : "false";
    return true;
}

bool StringUtil::int2str(std::string& out, int value) { return strformat(out, "%d", value); }
bool StringUtil::int642str(std::string& out, long long value) { return strformat(out, "%lld", value); }
bool StringUtil::hex2str(std::string& out, unsigned value) { return strformat(out, "0x%08X", value); }
bool StringUtil::float2str(std::string& out, float value) { return strformat(out, "%f", value); }

// With size 8, "abc" gives three letters and five zero bytes. The destination must have room for
// `size` bytes even when the text is short.
void StringUtil::strNCopy(char* destination, unsigned size, const std::string& text) {
    const size_t copied = std::min<size_t>(size, text.size());
    std::copy_n(text.data(), copied, destination);
    std::fill(destination + copied, destination + size, '\0');
}

// The result is built in a local buffer before `out` changes, so an argument may point into `out`
// itself.
bool StringUtil::strformat(std::string& out, const char* format, ...) {
    char buffer[FORMAT_SIZE + 1];
    va_list arguments;
    va_start(arguments, format);
    const int length = std::vsnprintf(buffer, sizeof buffer, format, arguments);
    va_end(arguments);
    // vsnprintf() returns the length the whole text would have had, which can exceed the buffer,
    // and a negative number on an error, which gives an empty text.
    out.assign(buffer, std::clamp<size_t>(length < 0 ? 0 : static_cast<size_t>(length), 0, FORMAT_SIZE));
    return true;
}

std::string StringUtil::formatStringWithComma(const std::string& digits) {
    std::string text;
    for (size_t i = 0; i < digits.size(); ++i) {
        // A comma goes where the number of characters still to come is a multiple of 3: in
        // "1234567" before the 2 (6 left) and before the 5 (3 left).
        if (i > 0 && (digits.size() - i) % 3 == 0) text += ',';
        text += digits[i];
    }
    return text;
}

// From one day on only the days are shown, and only then does `left` matter. Otherwise 1 hour, 0
// minutes and 5 seconds give "01 : 00 : 05" where the texts are untranslated. Negative parts count
// as 0.
void StringUtil::formatCountDownTime(std::string& out, int days, int hours, int minutes, int seconds, bool left) {
    if (days > 0) {
        out = left ? formatTranslated("%d day(s) left", days) : formatTranslated("%d day(s) later", days);
        return;
    }
    const auto part = [](int value) {
        return value > 0 ? formatTranslated("%02d : ", value) : locateGetTranslation("00 : ");
    };
    out = part(hours) + part(minutes) + formatText("%02d", std::max(seconds, 0));
}

void StringUtil::formatExp(std::string& out, long long exp) {
    constexpr long long BILLION = 1000000000;
    const long long shown = exp / 100;
    if (shown < BILLION) {
        out = std::to_string(shown);
    } else {
        // The two decimals are cut, not rounded: 2,599,999,999 leaves 599,999,999, divided by
        // 10,000,000 that is 59, so "2.59B".
        strformat(out, "%lld.%02lldB", shown / BILLION, shown % BILLION / (BILLION / 100));
    }
}

void StringUtil::playerNameFormat(std::string& out, const std::string& name) {
    // The limit of 10 is in bytes: four characters of three bytes each make 12 and are already
    // shortened.
    out = name.size() <= 10 ? name : std::string(utf8::cut(name, 8)) + "...";
}

void StringUtil::getBufferString(std::string& out, const unsigned char* data, unsigned size) {
    constexpr const char* HEX = "0123456789ABCDEF";
    out.clear();
    // Two digits and a blank for each byte; the last blank stays in the result.
    out.reserve(size_t{size} * 3);
    for (unsigned i = 0; i < size; ++i) {
        out += HEX[data[i] >> 4];
        out += HEX[data[i] & 15];
        out += ' ';
    }
}

// "a,,b," with "," gives "a", "" and "b" and returns 3. An empty separator would be found at every
// position without moving on, so it is never searched for, and the text is one part.
int StringUtil::splitString(std::vector<std::string>& out, const std::string& text, const std::string& separator) {
    const size_t before = out.size();
    size_t from = 0;
    while (!separator.empty()) {
        const size_t found = text.find(separator, from);
        if (found == std::string::npos) break;
        out.push_back(text.substr(from, found - from));
        from = found + separator.size();
    }
    if (from < text.size()) out.push_back(text.substr(from));
    return static_cast<int>(out.size() - before);
}

std::string StringUtil::joinString(const std::vector<std::string>& parts, const std::string& separator) {
    std::string text;
    for (size_t i = 0; i < parts.size(); ++i) text += (i > 0 ? separator : EMPTY_STRING) + parts[i];
    return text;
}

// Returns one more than the number of replacements: two of them give 3. The search goes on behind
// the inserted text, so replacing "a" by "aa" comes to an end. An empty `from` changes nothing.
int StringUtil::replaceString(std::string& text, const std::string& from, const std::string& to) {
    int replaced = 0;
    for (size_t at = 0; !from.empty() && (at = text.find(from, at)) != std::string::npos; at += to.size()) {
        text.replace(at, from.size(), to);
        ++replaced;
    }
    return replaced > 0 ? replaced + 1 : 0;
}

// Part 1 of "1.12.3" is 12. An index outside the version gives 0, as does a part that is no
// number.
int StringUtil::getVersionPart(const std::string& version, int index) {
    std::vector<std::string> parts;
    splitString(parts, version, ".");
    int part = 0;
    if (index >= 0 && index < static_cast<int>(parts.size())) str2int(part, parts[static_cast<size_t>(index)]);
    return part;
}

void StringUtil::toupper(std::string& out, const std::string& text) {
    out = text;
    // Bytes outside a to z stay as they are, so UTF-8 characters survive whatever the locale.
    for (char& c : out) c = isLower(c) ? static_cast<char>(c - 'a' + 'A') : c;
}

void StringUtil::tolower(std::string& out, const std::string& text) {
    out = text;
    for (char& c : out) c = isUpper(c) ? static_cast<char>(c - 'A' + 'a') : c;
}

// An empty text counts as space too, as nothing else is found in it.
bool StringUtil::isSpace(const std::string& text) { return text.find_first_not_of("\t\n\r ") == std::string::npos; }

bool StringUtil::formatIconCode(const std::vector<unsigned char>& bytes, std::vector<std::string>& out) {
    // An odd number of bytes is refused before anything is appended.
    if (bytes.size() % 2 != 0) return false;
    for (auto icon = bytes.begin(); icon != bytes.end(); icon += 2) out.emplace_back(icon, icon + 2);
    return true;
}

// "ABCD\nEF\n" gives row 0 with "AB" and "CD" and row 1 with "EF". An empty line takes a number as
// well. Bytes behind the last line feed are not read, nor is an odd byte at the end of a row. A
// row number already in `out` keeps its old icons.
bool StringUtil::formatIconName(const std::vector<unsigned char>& bytes, std::map<int, std::vector<std::string>>& out) {
    int number = 0;
    auto begin = bytes.begin();
    for (auto end = begin; (end = std::find(begin, bytes.end(), '\n')) != bytes.end(); begin = end + 1) {
        std::vector<std::string> icons;
        for (auto icon = begin; end - icon >= 2; icon += 2) icons.emplace_back(icon, icon + 2);
        out.emplace(number++, std::move(icons));
    }
    return true;
}

// With a soft length of 3, a hard length of 5 and the blank as break character, "ab cdefgh" gives
// "ab ", "cdefg" and "h". Lengths count characters, while the positions for substr() count bytes.
void StringUtil::splitUTFStr(std::vector<std::string>& out, const std::string& text, int softLength, int hardLength,
                             const std::vector<unsigned>& breakChars) {
    out.clear();
    size_t lineBegin = 0;
    size_t position = 0;
    int length = 0;
    char32_t character = 0;
    while (true) {
        // Kept so that the last line ends before a NUL character or whatever could not be read.
        const size_t before = position;
        if (!utf8::next(text, position, character) || character == 0) {
            if (before > lineBegin) out.push_back(text.substr(lineBegin, before - lineBegin));
            return;
        }
        ++length;
        const bool mayBreak = std::find(breakChars.begin(), breakChars.end(), character) != breakChars.end();
        if (length >= hardLength || (length >= softLength && mayBreak)) {
            out.push_back(text.substr(lineBegin, position - lineBegin));
            // The break character stays at the end of the line it closes; the next one begins
            // behind it.
            lineBegin = position;
            length = 0;
        }
    }
}

std::string StringUtil::getFileNameWithExt(const std::string& path) { return path.substr(nameBegin(path)); }
// The folder is removed first, so that a point in its name isn't taken for that of an extension:
// "v1.2/readme" gives "readme".
std::string StringUtil::getFileNameWithoutExt(const std::string& path) {
    return removeFileExt(getFileNameWithExt(path));
}
std::string StringUtil::removeFileExt(const std::string& path) { return path.substr(0, path.rfind('.')); }

std::string StringUtil::getFileExt(const std::string& path) {
    const size_t point = path.rfind('.');
    // Only what follows the last point, without the point: "a.tar.gz" gives "gz".
    return point == std::string::npos ? EMPTY_STRING : path.substr(point + 1);
}

std::string StringUtil::getFileDir(const std::string& path) {
    const size_t name = nameBegin(path);
    // The 1 taken off is the separator: "a/b.png" gives "a".
    return name == 0 ? EMPTY_STRING : path.substr(0, name - 1);
}

void StringUtil::formatDir(std::string& folder) {
    std::replace(folder.begin(), folder.end(), '\\', '/');
    // For a folder of nothing but slashes, npos + 1 wraps to 0 and the text becomes empty.
    folder.erase(folder.find_last_not_of('/') + 1);
}

void StringUtil::getFileFullPath(std::string& out, const std::string& folder, const std::string& name) {
    std::string path = folder;
    formatDir(path);
    // An empty folder gives the name alone, as a slash in front would make the path absolute.
    out = path.empty() ? name : path + "/" + name;
}

bool StringUtil::isValidEmailFormat(const std::string& text) {
    const size_t at = text.find('@');
    const size_t point = text.find('.');
    // Looks at the first "@" and the first point only: both must be there, and the point may not
    // stand right behind the "@", so "a@.b" is refused.
    return at != std::string::npos && point != std::string::npos && point != at + 1;
}

bool StringUtil::isValidPasswordFormat(const std::string& text) {
    return text.size() >= 4 && text.size() <= 16 && text.find(' ') == std::string::npos;
}

std::string StringUtil::encodeUrlString(const std::string& text) {
    std::string encoded;
    for (const char c : text) {
        // The test for 0 is needed because strchr() also finds the NUL that ends its list.
        // Characters beyond ASCII are encoded byte by byte.
        const bool plain = isUpper(c) || isLower(c) || isDigit(c) || (c != 0 && std::strchr("!'()*~", c));
        encoded += plain ? std::string(1, c) : "%" + char2hex(c);
    }
    return encoded;
}

void StringUtil::formatHeadePicUrl(std::string& out, const std::string& url) {
    if (url.empty() || url == "null" || url == "NULL" || url.ends_with(".gif")) {
        out.clear();
    } else {
        // Whatever lacks a scheme gets "http:" without slashes, which completes a url that begins
        // with "//".
        out = url.starts_with("http://") || url.starts_with("https://") ? url : "http:" + url;
    }
}

bool StringUtil::xorBase64String(std::string& out, const std::string& base64Text, const std::string& key) {
    std::vector<unsigned char> bytes;
    // An empty key would make the remainder below divide by zero. On failure `out` is left as it
    // was.
    if (key.empty() || base64_decode(bytes, base64Text) == 0) return false;
    for (size_t i = 0; i < bytes.size(); ++i) bytes[i] ^= static_cast<unsigned char>(key[i % key.size()]);
    // base64_encode() appends, so the old content must go; by now the input has been read, so
    // `out` may be the same string as `base64Text`.
    out.clear();
    base64_encode(out, bytes.data(), static_cast<unsigned>(bytes.size()));
    return true;
}

bool StringUtil::compressData(std::vector<unsigned char>& out, const void* data, int size) {
    if (!data || size < 0) return false;
    // Room for the worst case; compress() then sets packedSize to what it used, and the vector is
    // cut to that. `data` must not point into `out`, since the resize may move it.
    uLongf packedSize = compressBound(static_cast<uLong>(size));
    out.resize(LENGTH_SIZE + packedSize);
    std::memcpy(out.data(), &size, LENGTH_SIZE);
    const bool packed = compress(out.data() + LENGTH_SIZE, &packedSize, static_cast<const Bytef*>(data),
                                 static_cast<uLong>(size)) == Z_OK;
    out.resize(packed ? LENGTH_SIZE + packedSize : 0);
    return packed;
}

bool StringUtil::uncompressData(std::vector<unsigned char>& out, const void* data, int size) {
    if (!data || size < 9) return false;
    uint32_t claimed = 0;
    std::memcpy(&claimed, data, LENGTH_SIZE);
    const int packedSize = size - LENGTH_SIZE;
    // The length comes from the data itself, so it is checked before memory is taken for it: 1000
    // packed bytes may claim 1,040,000 at most. BEST_RATIO has 64 bits to keep the product from
    // overflowing.
    if (claimed > packedSize * BEST_RATIO) return false;
    out.resize(claimed);
    uLongf length = claimed;
    const bool unpacked = uncompress(out.data(), &length, static_cast<const Bytef*>(data) + LENGTH_SIZE,
                                     static_cast<uLong>(packedSize)) == Z_OK;
    // `length` is now the number of bytes really unpacked, which may be less than was claimed.
    out.resize(unpacked ? length : 0);
    return unpacked;
}

std::string char2hex(char byte) { return formatText("%02x", static_cast<unsigned char>(byte)); }

void base64_encode(std::string& out, const unsigned char* data, unsigned size) {
    for (unsigned i = 0; i < size; i += 3) {
        const unsigned count = std::min(size - i, 3U);
        const unsigned group = data[i] << 16 | (count > 1 ? data[i + 1] << 8 : 0) | (count > 2 ? data[i + 2] : 0);
        // `count` bytes need count + 1 digits, and "=" fills up to four. The single byte 77 gives
        // the six-bit values 19 and 16, so "TQ==".
        for (unsigned k = 0; k < 4; ++k) out += k <= count ? BASE64[group >> (18 - 6 * k) & 63] : '=';
    }
}

size_t base64_decode(std::vector<unsigned char>& out, const std::string& text) {
    unsigned bits = 0;
    int count = 0;  // of the bits not yet written
    for (const char c : text) {
        const size_t value = BASE64.find(c);
        // Ends at the first character outside the alphabet, which includes the "=" at the end but
        // also a line break.
        if (value == std::string_view::npos) break;
        bits = bits << 6 | static_cast<unsigned>(value);
        count += 6;
        if (count < 8) continue;
        count -= 8;
        // The cast keeps the lowest 8 bits; older ones above them were written already. "TQ" makes
        // 1232 in 12 bits, shifted by 4 that is 77, and the 4 bits left over are dropped.
        out.push_back(static_cast<unsigned char>(bits >> count));
    }
    return out.size();
}

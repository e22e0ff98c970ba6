#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

inline const std::string EMPTY_STRING;

// What the game does with texts: conversions, splitting, file names, checks, web addresses, packing. Texts for the
// player are filled by formatTranslated() and its relatives in Localization.h.
class StringUtil {
  public:
    // Numbers read as far as they go; a text that is none gives 0.
    static bool str2int(int& out, const std::string& text);
    static bool str2int64(long long& out, const std::string& text);
    static bool str2float(float& out, const std::string& text);
    static bool strHex2Uint(unsigned& out, const std::string& text);  // stays when the text is no number
    static bool str2bool(bool& out, const std::string& text);         // false, and it stays, for other than true, false
    static bool bool2str(std::string& out, bool value);
    static bool int2str(std::string& out, int value);
    static bool int642str(std::string& out, long long value);
    static bool hex2str(std::string& out, unsigned value);  // 0x0000001F
    static bool float2str(std::string& out, float value);
    // Fills all `size` bytes; a text as long as that has no NUL behind it.
    static void strNCopy(char* destination, unsigned size, const std::string& text);

    // printf into the text, cut at 10240 bytes. The format stands in the code.
    static bool strformat(std::string& out, const char* format, ...) __attribute__((format(printf, 2, 3)));
    static std::string formatStringWithComma(const std::string& digits);  // 1,234,567
    static void formatCountDownTime(std::string& out, int days, int hours, int minutes, int seconds, bool left);
    static void formatExp(std::string& out, long long exp);  // given in hundredths
    static void playerNameFormat(std::string& out, const std::string& name);
    static void getBufferString(std::string& out, const unsigned char* data, unsigned size);  // "0A 0B "

    // Appends the parts and returns their number. An empty part counts, but not behind the last separator.
    static int splitString(std::vector<std::string>& out, const std::string& text, const std::string& separator);
    static std::string joinString(const std::vector<std::string>& parts, const std::string& separator);
    static int replaceString(std::string& text, const std::string& from, const std::string& to);  // 0: not found
    static int getVersionPart(const std::string& version, int index);
    static void toupper(std::string& out, const std::string& text);  // ASCII letters, like the next
    static void tolower(std::string& out, const std::string& text);
    static bool isSpace(const std::string& text);
    // Reels as they come from the server: two bytes an icon, and for the second a line feed behind each row.
    static bool formatIconCode(const std::vector<unsigned char>& bytes, std::vector<std::string>& out);
    static bool formatIconName(const std::vector<unsigned char>& bytes, std::map<int, std::vector<std::string>>& out);
    // Lines of UTF-8 text: cut behind one of the break characters from `softLength` characters on, anywhere at
    // `hardLength`.
    static void splitUTFStr(std::vector<std::string>& out, const std::string& text, int softLength, int hardLength,
                            const std::vector<unsigned>& breakChars);

    static std::string getFileNameWithoutExt(const std::string& path);
    static std::string getFileNameWithExt(const std::string& path);
    static std::string getFileExt(const std::string& path);
    static std::string removeFileExt(const std::string& path);
    static std::string getFileDir(const std::string& path);
    static void formatDir(std::string& folder);  // slashes only, none at the end
    static void getFileFullPath(std::string& out, const std::string& folder, const std::string& name);

    static bool isValidEmailFormat(const std::string& text);
    static bool isValidPasswordFormat(const std::string& text);

    static std::string encodeUrlString(const std::string& text);
    static void formatHeadePicUrl(std::string& out, const std::string& url);  // empty: no picture that can be shown

    // The bytes of a Base64 text, XORed with the key and written as Base64. Twice gives the text back.
    static bool xorBase64String(std::string& out, const std::string& base64Text, const std::string& key);

    // zlib, behind the length of the data in 4 bytes.
    static bool compressData(std::vector<unsigned char>& out, const void* data, int size);
    static bool uncompressData(std::vector<unsigned char>& out, const void* data, int size);
};

std::string char2hex(char byte);
void base64_encode(std::string& out, const unsigned char* data, unsigned size);  // appends
size_t base64_decode(std::vector<unsigned char>& out, const std::string& text);  // appends; the size of `out`

/*
 * Makes MD5 digests with OpenSSL, of a text in memory or of a file read in pieces, and compares
 * digests regardless of case.
 */
#include "utils/Md5.h"

#include <openssl/evp.h>

#include <algorithm>
#include <cctype>
#include <cstdio>
#include <memory>
#include <vector>

namespace {

// For one digest only: add as often as needed, then call finish once. OpenSSL allows no more data
// after that without a new start.
class Md5 {
  public:
    Md5() : m_context(EVP_MD_CTX_new(), EVP_MD_CTX_free) { EVP_DigestInit_ex(m_context.get(), EVP_md5(), nullptr); }
    void add(const void* data, size_t size) { EVP_DigestUpdate(m_context.get(), data, size); }
    std::string finish() {
        unsigned char digest[EVP_MAX_MD_SIZE];
        unsigned size = 0;
        EVP_DigestFinal_ex(m_context.get(), digest, &size);
        std::string text;
        for (unsigned i = 0; i < size; ++i) {
            constexpr const char* DIGITS = "0123456789abcdef";
            // High half first: the byte 0x3f becomes "3" and then "f".
            text += DIGITS[digest[i] >> 4];
            text += DIGITS[digest[i] & 15];
        }
        return text;
    }

  private:
    std::unique_ptr<EVP_MD_CTX, void (*)(EVP_MD_CTX*)> m_context;
};

}  // namespace

std::string md5OfText(std::string_view text) {
    Md5 md5;
    md5.add(text.data(), text.size());
    return md5.finish();
}

std::string md5OfFile(const std::string& path) {
    const std::unique_ptr<FILE, int (*)(FILE*)> file(fopen(path.c_str(), "rbe"), fclose);
    if (!file) return "";
    Md5 md5;
    std::vector<char> buffer(64 * 1024);
    while (const size_t size = fread(buffer.data(), 1, buffer.size(), file.get())) md5.add(buffer.data(), size);
    // fread returns 0 both at the end and on an error. Without this check, half a file would give
    // a digest that looks complete.
    return ferror(file.get()) ? "" : md5.finish();
}

bool isSameDigest(std::string_view first, std::string_view second) {
    // Takes an unsigned char because std::tolower is undefined for negative values.
    const auto lower = [](unsigned char letter) { return std::tolower(letter); };
    return !first.empty() && std::ranges::equal(first, second, {}, lower, lower);
}

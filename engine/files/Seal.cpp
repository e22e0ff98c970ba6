/*
 * Turns a text into a printable sealed form with AES-256-GCM, and back. The result is a prefix and
 * then the hex digits of nonce, tag and encrypted bytes, in that order; unseal cuts it apart by
 * the same sizes. The label is authenticated but not stored, so the caller has to supply the same
 * one again. Failure is an empty string from seal and no value from unseal.
 */
#include "engine/files/Seal.h"

#include <openssl/evp.h>
#include <sys/random.h>

#include <memory>

namespace engine {
namespace {

constexpr const char* PREFIX = "sealed:";
constexpr size_t NONCE_SIZE = 12;
constexpr size_t TAG_SIZE = 16;

using Cipher = std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)>;

const unsigned char* bytesOf(const std::string& text) { return reinterpret_cast<const unsigned char*>(text.data()); }
unsigned char* bytesOf(std::string& text) { return reinterpret_cast<unsigned char*>(text.data()); }

// All or nothing: a failed or short read gives an empty string, not fewer random bytes than asked
// for.
std::string makeRandom(size_t size) {
    std::string bytes(size, 0);
    return getrandom(bytes.data(), size, 0) == static_cast<ssize_t>(size) ? bytes : "";
}

std::string toHex(const std::string& bytes) {
    std::string hex;
    // Unsigned, because a negative char would index outside the digits. 0x9c becomes "9c".
    for (const unsigned char byte : bytes) {
        hex += "0123456789abcdef"[byte >> 4];
        hex += "0123456789abcdef"[byte & 15];
    }
    return hex;
}

std::optional<std::string> fromHex(const std::string& hex) {
    // This goes first because digit is right for these characters only: "3f" gives 3 << 4 | 15 =
    // 63. Capital letters are refused.
    if (hex.size() % 2 != 0 || hex.find_first_not_of("0123456789abcdef") != std::string::npos) return {};
    const auto digit = [](char c) { return c <= '9' ? c - '0' : c - 'a' + 10; };
    std::string bytes;
    for (size_t i = 0; i < hex.size(); i += 2) bytes += static_cast<char>(digit(hex[i]) << 4 | digit(hex[i + 1]));
    return bytes;
}

}  // namespace

std::string makeSealKey() { return makeRandom(SEAL_KEY_SIZE); }

std::string seal(const std::string& text, const std::string& label, const std::string& key) {
    const std::string nonce = makeRandom(NONCE_SIZE);
    // The cipher reads 32 key bytes however long the string is, hence the check of its size.
    if (nonce.empty() || key.size() != SEAL_KEY_SIZE) return "";
    const Cipher cipher(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
    std::string out(text.size(), 0);
    std::string tag(TAG_SIZE, 0);
    int length = 0;
    // The order is fixed: the label first, without an output buffer, then the text; the tag can be
    // fetched only after the final step.
    const bool done =
        EVP_EncryptInit_ex(cipher.get(), EVP_aes_256_gcm(), nullptr, bytesOf(key), bytesOf(nonce)) == 1 &&
        EVP_EncryptUpdate(cipher.get(), nullptr, &length, bytesOf(label), static_cast<int>(label.size())) == 1 &&
        EVP_EncryptUpdate(cipher.get(), bytesOf(out), &length, bytesOf(text), static_cast<int>(text.size())) == 1 &&
        EVP_EncryptFinal_ex(cipher.get(), bytesOf(tag), &length) == 1 &&
        EVP_CIPHER_CTX_ctrl(cipher.get(), EVP_CTRL_GCM_GET_TAG, TAG_SIZE, tag.data()) == 1;
    // Three bytes of text make 12 + 16 + 3 = 31 bytes, so 62 digits follow the prefix.
    return done ? PREFIX + toHex(nonce + tag + out) : "";
}

bool isSealed(const std::string& text) { return text.starts_with(PREFIX); }

std::optional<std::string> unseal(const std::string& text, const std::string& label, const std::string& key) {
    if (!isSealed(text) || key.size() != SEAL_KEY_SIZE) return {};
    const auto bytes = fromHex(text.substr(std::char_traits<char>::length(PREFIX)));
    if (!bytes || bytes->size() < NONCE_SIZE + TAG_SIZE) return {};
    std::string tag = bytes->substr(NONCE_SIZE, TAG_SIZE);
    const std::string sealed = bytes->substr(NONCE_SIZE + TAG_SIZE);
    const Cipher cipher(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
    std::string out(sealed.size(), 0);
    std::string rest(TAG_SIZE, 0);
    int length = 0;
    // The tag has to be set before the final step, which compares it. Until that succeeds, out
    // holds unverified bytes and must not be returned. The nonce is taken from the first 12 bytes
    // of the decoded text.
    const bool done =
        EVP_DecryptInit_ex(cipher.get(), EVP_aes_256_gcm(), nullptr, bytesOf(key), bytesOf(*bytes)) == 1 &&
        EVP_DecryptUpdate(cipher.get(), nullptr, &length, bytesOf(label), static_cast<int>(label.size())) == 1 &&
        EVP_DecryptUpdate(cipher.get(), bytesOf(out), &length, bytesOf(sealed), static_cast<int>(sealed.size())) == 1 &&
        EVP_CIPHER_CTX_ctrl(cipher.get(), EVP_CTRL_GCM_SET_TAG, TAG_SIZE, tag.data()) == 1 &&
        EVP_DecryptFinal_ex(cipher.get(), bytesOf(rest), &length) == 1;
    if (!done) return {};
    return out;
}

}  // namespace engine

/*
 * Turns texts into DES-enciphered hexadecimal digits and back. Both directions share one cipher
 * routine in CBC mode, which takes and gives raw bytes; the digits are made after enciphering and
 * read before deciphering. Each step answers nothing on bad input, and the public methods turn
 * that into the text they were given, so a caller cannot tell a failure from the result alone.
 */
#include "app/scripts/DESEncripter.h"

#include <openssl/crypto.h>
#include <openssl/evp.h>

#include <algorithm>
#include <memory>
#include <optional>

#include "BOWSPRIT_SCRIPT_KEY.h"
#include "core/text/Ascii.h"

namespace {

constexpr std::size_t BlockSize = 8;
constexpr std::string_view s_DEFAULT_DES_KEY = BOWSPRIT_SCRIPT_KEY;
static_assert(s_DEFAULT_DES_KEY.size() == BlockSize, "BOWSPRIT_SCRIPT_KEY has 8 digits");
constexpr std::string_view s_DEFAULT_DES_IV = s_DEFAULT_DES_KEY;

enum class Direction { Decrypt = 0, Encrypt = 1 };

const unsigned char* BytesOf(const std::string& text) {
    return reinterpret_cast<const unsigned char*>(text.data());
}

/// Nothing when the key, the length or the padding is wrong.
std::optional<std::string> Cipher(const std::string& input, std::string_view key, std::string_view iv,
                                  Direction direction) {
    if (key.size() != BlockSize || iv.size() != BlockSize) return {};
    // The library has only the triple cipher, which with three equal keys is the single one.
    const std::string tripleKey = std::string(key) + std::string(key) + std::string(key), start(iv);
    const std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> context(EVP_CIPHER_CTX_new(),
                                                                                  &EVP_CIPHER_CTX_free);
    // Padding adds 1 to 8 bytes when enciphering, so 8 bytes become 16 and one spare block is
    // always enough.
    std::string output(input.size() + BlockSize, '\0');
    auto* const out = reinterpret_cast<unsigned char*>(output.data());
    int body = 0, last = 0;
    if (!context ||
        !EVP_CipherInit_ex(context.get(), EVP_des_ede3_cbc(), nullptr, BytesOf(tripleKey), BytesOf(start),
                           int(direction)) ||
        !EVP_CipherUpdate(context.get(), out, &body, BytesOf(input), int(input.size())) ||
        !EVP_CipherFinal_ex(context.get(), out + body, &last))
        return {};
    // Enciphering 13 bytes, the update writes 8 and the final call another 8 with the padding,
    // which makes 16.
    output.resize(std::size_t(body + last));
    return output;
}

std::string ToHex(const std::string& bytes) {
    std::string text;
    // The cast keeps a byte such as 0xAF from being negative where char is signed; the shift then
    // gives 10, the mask 15, and AF is written.
    for (const char byte : bytes)
        for (const int digit : {std::uint8_t(byte) >> 4, byte & 15}) text += "0123456789ABCDEF"[digit];
    return text;
}

/// An odd digit at the end is passed over.
std::optional<std::string> FromHex(std::string_view text) {
    std::string bytes;
    for (std::size_t i = 0; i + 1 < text.size(); i += 2) {
        const int high = OPENSSL_hexchar2int(std::uint8_t(text[i]));
        const int low = OPENSSL_hexchar2int(std::uint8_t(text[i + 1]));
        // The library answers -1 for a character that is no hexadecimal digit; a single one
        // rejects the whole text.
        if (high < 0 || low < 0) return {};
        bytes += char(high << 4 | low);
    }
    return bytes;
}

}  // namespace

DESEncripter::DESEncripter() : DESEncripter(std::string(s_DEFAULT_DES_KEY), std::string(s_DEFAULT_DES_IV)) {}

std::string DESEncripter::EncryptDES(std::string_view original, std::string_view key, std::string_view iv) {
    const auto enciphered = Cipher(Core::ToAscii(original), key, iv, Direction::Encrypt);
    return enciphered ? ToHex(*enciphered) : std::string(original);
}

std::string DESEncripter::DecryptDES(std::string_view hexString, std::string_view key, std::string_view iv) {
    const auto bytes = FromHex(hexString);
    auto text = bytes ? Cipher(*bytes, key, iv, Direction::Decrypt) : std::nullopt;
    if (!text) return std::string(hexString);
    // The result has to be ASCII, so each byte from 0x80 up becomes a question mark.
    std::ranges::replace_if(
        *text, [](char byte) { return std::uint8_t(byte) >= 0x80; }, '?');
    return *text;
}

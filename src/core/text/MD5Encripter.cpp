/*
 * Reduces key and payload to ASCII, computes their HMAC and spells the digest as text; the key is
 * converted once and serves every call.
 */
#include "core/text/MD5Encripter.h"

#include <openssl/evp.h>
#include <openssl/hmac.h>

#include <array>
#include <stdexcept>

#include "core/text/Ascii.h"

MD5Encripter::MD5Encripter(std::string_view key) : _key(Core::ToAscii(key)) {}

std::string MD5Encripter::Encript(std::string_view payload) const {
    const std::string bytes = Core::ToAscii(payload);
    std::array<unsigned char, 16> digest;
    if (!HMAC(EVP_md5(), _key.data(), int(_key.size()), reinterpret_cast<const unsigned char*>(bytes.data()),
              bytes.size(), digest.data(), nullptr))
        throw std::runtime_error("The device has no HMAC-MD5");
    std::string text;
    // The high half comes first and zeros are kept, so byte 10 becomes "0a" and the length stays
    // 32.
    for (const unsigned char byte : digest)
        for (const int digit : {byte >> 4, byte & 15}) text += "0123456789abcdef"[digit];
    return text;
}

#include "core/text/MD5Encripter.h"

#include <openssl/evp.h>
#include <openssl/hmac.h>

#include <array>
#include <cstdint>
#include <stdexcept>

namespace {

std::string Ascii(std::string_view text) {
    std::string ascii;
    for (const char c : text) {
        const std::uint8_t byte = std::uint8_t(c);
        if (byte < 0x80)
            ascii += c;
        else if (byte >= 0xC0)  // begins a letter; those of four bytes are two units long
            ascii.append(byte >= 0xF0 ? 2 : 1, '?');
    }
    return ascii;
}

}  // namespace

MD5Encripter::MD5Encripter(std::string_view key) : _key(Ascii(key)) {}

std::string MD5Encripter::Encript(std::string_view payload) const {
    const std::string bytes = Ascii(payload);
    std::array<unsigned char, 16> digest;
    if (!HMAC(EVP_md5(), _key.data(), int(_key.size()), reinterpret_cast<const unsigned char*>(bytes.data()),
              bytes.size(), digest.data(), nullptr))
        throw std::runtime_error("The device has no HMAC-MD5");
    std::string text;
    for (const unsigned char byte : digest)
        for (const int digit : {byte >> 4, byte & 15}) text += "0123456789abcdef"[digit];
    return text;
}

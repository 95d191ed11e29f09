#include "engine/assets/Hash128.h"

#include <fmt/format.h>
#include <openssl/evp.h>
#include <zlib.h>

#include <charconv>
#include <stdexcept>

namespace Engine {

std::string Hash128::Text() const {
    return fmt::format("{:02x}", fmt::join(bytes, ""));
}

std::optional<Hash128> Hash128::Parse(std::string_view text) {
    Hash128 hash;
    if (text.size() != hash.bytes.size() * 2) return {};
    for (std::size_t i = 0; i < hash.bytes.size(); ++i) {
        const char* const end = text.data() + i * 2 + 2;
        if (std::from_chars(end - 2, end, hash.bytes[i], 16).ptr != end) return {};
    }
    return hash;
}

Hash128 Hash128::Of(std::string_view content) {
    Hash128 hash;
    // Whoever makes two contents can give them the same digest, so it proves nothing about where one comes from.
    if (!EVP_Digest(content.data(), content.size(), hash.bytes.data(), nullptr, EVP_md5(), nullptr))
        throw std::runtime_error("The digest of a bundle cannot be computed");
    return hash;
}

std::uint32_t ChecksumOf(std::string_view content) {
    return std::uint32_t(crc32_z(0, reinterpret_cast<const Bytef*>(content.data()), content.size()));
}

}  // namespace Engine

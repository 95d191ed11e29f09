/*
 * Checks a script's Ed25519 signature against the public key and reads its version. The two are
 * independent: VersionOf looks at the text alone, so its number means something only after
 * IsGenuine has said yes.
 */
#include "app/scripts/ScriptSignature.h"

#include <openssl/crypto.h>
#include <openssl/evp.h>

#include <array>
#include <memory>

#include "BOWSPRIT_SCRIPT_PUBLIC_KEY.h"
#include "core/text/ParseInteger.h"

namespace {

// The version mark begins with the line break, so it counts only directly after the first line.
constexpr std::string_view Mark = "--signature ", VersionMark = "\n--version ";

template <std::size_t Size>
std::optional<std::array<unsigned char, Size>> ReadHex(std::string_view text) {
    std::array<unsigned char, Size> bytes;
    std::size_t length = 0;
    // A signature of 64 bytes needs exactly 128 digits, with no separator between the pairs.
    if (text.size() != 2 * Size ||
        !OPENSSL_hexstr2buf_ex(bytes.data(), bytes.size(), &length, std::string(text).c_str(), '\0') || length != Size)
        return {};
    return bytes;
}

}  // namespace

ScriptSignature::ScriptSignature() : publicKey(BOWSPRIT_SCRIPT_PUBLIC_KEY) {}

bool ScriptSignature::IsGenuine(std::string_view script) const {
    const std::size_t end = script.find('\n');
    if (!script.starts_with(Mark) || end == std::string_view::npos) return false;
    const std::string_view signedText = script.substr(end + 1);
    const auto signature = ReadHex<64>(script.substr(Mark.size(), end - Mark.size()));
    const auto keyBytes = ReadHex<32>(publicKey);
    if (!signature || !keyBytes) return false;

    const std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)> key(
        EVP_PKEY_new_raw_public_key(EVP_PKEY_ED25519, nullptr, keyBytes->data(), keyBytes->size()), &EVP_PKEY_free);
    const std::unique_ptr<EVP_MD_CTX, decltype(&EVP_MD_CTX_free)> context(EVP_MD_CTX_new(), &EVP_MD_CTX_free);
    // Ed25519 does its own hashing, so no digest is named and the text goes in whole. Only 1 means
    // success.
    return key && context && EVP_DigestVerifyInit(context.get(), nullptr, nullptr, nullptr, key.get()) == 1 &&
           EVP_DigestVerify(context.get(), signature->data(), signature->size(),
                            reinterpret_cast<const unsigned char*>(signedText.data()), signedText.size()) == 1;
}

std::optional<std::int64_t> ScriptSignature::VersionOf(std::string_view script) {
    // The line break stays in front for the mark to match; a script without one becomes empty and
    // gives 0.
    script.remove_prefix(std::min(script.find('\n'), script.size()));
    if (!script.starts_with(VersionMark)) return 0;
    script.remove_prefix(VersionMark.size());
    return Core::ParseInteger<std::int64_t>(script.substr(0, script.find('\n')));
}

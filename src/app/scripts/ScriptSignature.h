#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

/// Tells the scripts of the application's makers from all others; a service of the runtime. The first line of a script
/// bears the signature of everything after it, made with Ed25519 and written in hexadecimal digits:
///
///     --signature 0a1b...
///     --version 20261229
///     print("mended")
///
/// `openssl pkeyutl -sign -rawin -inkey key.pem -in script.lua` makes one. The number of the version grows from script
/// to script, so that nobody can bring an old one back.
struct ScriptSignature {
    /// 64 hexadecimal digits, from the build setting BOWSPRIT_SCRIPT_PUBLIC_KEY. Without a key no script is genuine.
    std::string publicKey;

    ScriptSignature();
    bool IsGenuine(std::string_view script) const;
    /// 0 for a script that bears none, and nothing when it cannot be read.
    static std::optional<std::int64_t> VersionOf(std::string_view script);
};

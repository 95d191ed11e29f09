#pragma once

#include <string>
#include <string_view>

/// Enciphers ASCII texts with DES and writes the result as hexadecimal digits. It only hides them: who knows the
/// application knows the key.
class DESEncripter {
public:
    /// Takes the key of the content server's scripts, the build setting BOWSPRIT_SCRIPT_KEY.
    DESEncripter();
    /// Each has 8 characters.
    DESEncripter(std::string key, std::string iv) : _key(std::move(key)), _iv(std::move(iv)) {}

    std::string Encrypt(std::string_view original) const { return EncryptDES(original, _key, _iv); }
    std::string Decrypt(std::string_view hexString) const { return DecryptDES(hexString, _key, _iv); }

    // Both answer the text itself when they fail.
    static std::string EncryptDES(std::string_view original, std::string_view key, std::string_view iv);
    static std::string DecryptDES(std::string_view hexString, std::string_view key, std::string_view iv);

private:
    std::string _key, _iv;
};

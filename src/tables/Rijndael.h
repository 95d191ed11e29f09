#pragma once

#include <string>
#include <string_view>

namespace Utility::Security {

/// The cipher of the table files: each file is one message of AES-128 in cipher-block chaining mode with PKCS#7
/// padding. The key comes from the build setting BOWSPRIT_TABLE_KEY.
class Rijndael {
public:
    /// The UTF-8 text of an encrypted file, without a byte-order mark. Throws std::invalid_argument for empty input
    /// and std::runtime_error for bytes that this key did not encrypt.
    static std::string DecryptStringFromBytes(std::string_view cipherText);
    /// For the tools that make encrypted files. Throws std::invalid_argument for an empty text.
    static std::string EncryptStringToBytes(std::string_view plainText);
};

}  // namespace Utility::Security

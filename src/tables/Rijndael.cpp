/*
 * Encrypts and decrypts whole messages in memory through OpenSSL's EVP interface. Both public
 * methods reject empty input and then share one routine, which runs init, update and final in that
 * order.
 */
#include "tables/Rijndael.h"

#include <openssl/evp.h>

#include <array>
#include <memory>
#include <stdexcept>

#include "BOWSPRIT_TABLE_KEY.h"

namespace Utility::Security {

namespace {

constexpr std::string_view Key = BOWSPRIT_TABLE_KEY;
static_assert(Key.size() == 16, "BOWSPRIT_TABLE_KEY has 16 digits");
constexpr std::array<unsigned char, 16> IV{};

// The numbers are those that EVP_CipherInit_ex expects for its last argument.
enum class Direction { Decrypt = 0, Encrypt = 1 };

std::string Cipher(std::string_view input, Direction direction) {
    const std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> context(EVP_CIPHER_CTX_new(),
                                                                                  &EVP_CIPHER_CTX_free);
    // Padding adds 1 to 16 bytes, so one spare block is enough: 32 bytes of text become 48.
    std::string output(input.size() + IV.size(), '\0');
    const auto bytesOf = [](const char* text) { return reinterpret_cast<const unsigned char*>(text); };
    auto* out = reinterpret_cast<unsigned char*>(output.data());
    int body = 0, last = 0;
    // The checks run from left to right and stop at the first failure, so a null context is never
    // used. Final writes behind the bytes of the update, hence out + body.
    if (!context ||
        !EVP_CipherInit_ex(context.get(), EVP_aes_128_cbc(), nullptr, bytesOf(Key.data()), IV.data(), int(direction)) ||
        !EVP_CipherUpdate(context.get(), out, &body, bytesOf(input.data()), int(input.size())) ||
        !EVP_CipherFinal_ex(context.get(), out + body, &last))
        throw std::runtime_error("The table cipher failed: wrong key, length or padding");
    // Cuts off the unused spare bytes: 20 bytes of text give 16 from the update and 16 from final,
    // so 32 remain.
    output.resize(std::size_t(body + last));
    return output;
}

}  // namespace

std::string Rijndael::DecryptStringFromBytes(std::string_view cipherText) {
    if (cipherText.empty()) throw std::invalid_argument("cipherText");
    std::string text = Cipher(cipherText, Direction::Decrypt);
    if (text.starts_with("\xEF\xBB\xBF")) text.erase(0, 3);
    return text;
}

std::string Rijndael::EncryptStringToBytes(std::string_view plainText) {
    if (plainText.empty()) throw std::invalid_argument("plainText");
    return Cipher(plainText, Direction::Encrypt);
}

}  // namespace Utility::Security

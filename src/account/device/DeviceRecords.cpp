/*
 * Keeps the accounts known to a device in one JSON file and checks the keys and passwords that
 * lead to them. Read and Write carry the whole set of records; the methods in between change only
 * the copy in memory, so the caller has to write it afterwards. Keys and passwords are kept only
 * as digests, both made by DigestOf.
 */
#include "account/device/DeviceRecords.h"

#include <fmt/format.h>
#include <openssl/evp.h>
#include <openssl/rand.h>

#include <nlohmann/json.hpp>
#include <vector>

#include "engine/device/Files.h"

// The member names are the names in the file. These three types demand all their fields, and Read
// fails without them; in the records as a whole a missing field takes its default, so a renamed
// one would be lost without a word.
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE(DeviceRecords::Account, keyDigest, signedAgreements)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE(DeviceRecords::EmailLogin, account, salt, passwordDigest)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE(DeviceRecords::Notification, time, title, content)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(DeviceRecords, accounts, guest, bindings, emails, signedIn, loginType,
                                                agreementVersion, notifications, areNotificationsOn, mutedNotifications,
                                                isInGamesService, achievements)

namespace {

/// Keys are long and random; passwords must be slow to guess.
constexpr int KeyRounds = 1, PasswordRounds = 100'000;

// Sixteen random bytes become 32 hexadecimal digits. The format applies to each byte, so 10 gives
// 0a and no digit is dropped.
std::string RandomText() {
    std::array<unsigned char, 16> bytes;
    if (RAND_bytes(bytes.data(), int(bytes.size())) != 1) throw std::runtime_error("There are no random numbers");
    return fmt::format("{:02x}", fmt::join(bytes, ""));
}

/// Of nine digits, so that those of two devices differ.
std::string RandomAccount() {
    std::uint32_t number = 0;
    if (RAND_bytes(reinterpret_cast<unsigned char*>(&number), sizeof number) != 1)
        throw std::runtime_error("There are no random numbers");
    // The remainder keeps the sum between 100,000,000 and 999,999,999. A number of 2,000,000,000
    // leaves 200,000,000 and gives 300,000,000.
    return std::to_string(100'000'000 + number % 900'000'000);
}

// The same secret, salt and rounds give the same 64 digits. The rounds are not stored beside the
// digest, so after a change of their number the digests in existing files would no longer match.
std::string DigestOf(const std::string& secret, const std::string& salt, int rounds) {
    std::array<unsigned char, 32> digest;
    if (PKCS5_PBKDF2_HMAC(secret.data(), int(secret.size()), reinterpret_cast<const unsigned char*>(salt.data()),
                          int(salt.size()), rounds, EVP_sha256(), int(digest.size()), digest.data()) != 1)
        throw std::runtime_error("There is no digest");
    return fmt::format("{:02x}", fmt::join(digest, ""));
}

}  // namespace

DeviceRecords DeviceRecords::Read(const std::filesystem::path& file) {
    // No file means a new player, which is not an error.
    if (!std::filesystem::exists(file)) return {};
    try {
        const auto content = nlohmann::json::parse(Engine::ReadFile(file));
        // Asked for by hand, because the defaults would turn any object, even an empty one, into
        // the records of a new player.
        if (!content.contains("accounts")) throw std::runtime_error("it has no accounts");
        const DeviceRecords records = content;
        // Every account named anywhere must be among the accounts. An empty name stands for none
        // and is passed over.
        std::vector<std::string> named{records.guest, records.signedIn};
        for (const auto& [type, account] : records.bindings) named.push_back(account);
        for (const auto& [address, login] : records.emails) named.push_back(login.account);
        for (const std::string& account : named)
            if (!account.empty() && !records.accounts.contains(account))
                throw std::runtime_error("it lacks the account " + account);
        return records;
    } catch (const std::exception& error) {
        throw std::runtime_error(
            "Cannot read " + file.string() + ": " + error.what() +
            ". If you move it away you begin as a new player, and only this file leads back to the old one");
    }
}

void DeviceRecords::Write(const std::filesystem::path& file) const {
    // Bytes that are not valid UTF-8 are replaced; by default the library would throw and nothing
    // would be written.
    Engine::ReplaceFile(file, nlohmann::json(*this).dump(2, ' ', false, nlohmann::json::error_handler_t::replace));
}

bool DeviceRecords::operator==(const DeviceRecords& other) const {
    // Compares what would be written, so a member missing from the list above does not count.
    return nlohmann::json(*this) == nlohmann::json(other);
}

std::string DeviceRecords::AddAccount() {
    // An account that exists already is left untouched, and another number is drawn.
    for (;;)
        if (const auto [account, isNew] = accounts.try_emplace(RandomAccount()); isNew) return account->first;
}

std::string DeviceRecords::GiveOutKey(const std::string& account) {
    std::string key = RandomText();
    // Replaces the digest of the earlier key, which stops working. The new key itself is only in
    // the return value and cannot be found again later. An unknown account throws.
    accounts.at(account).keyDigest = DigestOf(key, account, KeyRounds);
    return key;
}

bool DeviceRecords::IsAccessKey(const std::string& account, const std::string& key) const {
    const auto found = accounts.find(account);
    // The account is the salt here, as in GiveOutKey; the two must agree or no key would fit.
    return found != accounts.end() && found->second.keyDigest == DigestOf(key, account, KeyRounds);
}

std::string DeviceRecords::AccountOfEmail(const std::string& email, const std::string& password) {
    const auto [entry, isNew] = emails.try_emplace(email);
    EmailLogin& login = entry->second;
    // An unknown address is signed up with the password it came with. The salt has to be there
    // before the digest is made, and the reference stays valid because AddAccount touches only the
    // accounts.
    if (isNew) login = {AddAccount(), RandomText()};
    const std::string digest = DigestOf(password, login.salt, PasswordRounds);
    if (isNew) login.passwordDigest = digest;
    // A wrong password gives an empty name, not an exception.
    return digest == login.passwordDigest ? login.account : std::string();
}

#pragma once

#include <cstdint>
#include <filesystem>
#include <map>
#include <set>
#include <string>

/// What the stand-in for the device's services remembers between runs. Of keys and passwords it keeps only digests.
struct DeviceRecords {
    struct Account {
        std::string keyDigest;  ///< of the access key of its last sign-in
        int signedAgreements = 0;
    };
    struct EmailLogin {
        std::string account, salt, passwordDigest;
    };
    struct Notification {
        std::int64_t time = 0;  ///< in seconds since 1970
        std::string title, content;
    };

    /// Its name in the folder of the client's data.
    static constexpr const char* FileName = "Device.json";

    /// Empty when there is no such file. Throws std::runtime_error when it is damaged or lacks an account that it
    /// names.
    static DeviceRecords Read(const std::filesystem::path& file);
    void Write(const std::filesystem::path& file) const;

    /// Answers its id.
    std::string AddAccount();
    /// Takes the place of the account's key before.
    std::string GiveOutKey(const std::string& account);
    bool IsAccessKey(const std::string& account, const std::string& key) const;
    /// The account of this address, which is made at its first use. Empty for a wrong password.
    std::string AccountOfEmail(const std::string& email, const std::string& password);
    bool operator==(const DeviceRecords& other) const;

    std::map<std::string, Account> accounts;  ///< by their ids
    std::string guest;                        ///< the account of this device, once it has one
    std::map<int, std::string> bindings;      ///< accounts by the ORVLoginType of the player's outside account
    std::map<std::string, EmailLogin> emails;

    // Who was signed in last; nobody once the session was invalidated.
    std::string signedIn;
    int loginType = 0;

    /// Of the agreements that players must sign; 0 while there are none.
    int agreementVersion = 0;

    std::map<int, Notification> notifications;  ///< those that are pending, by their ids
    bool areNotificationsOn = true;
    std::set<int> mutedNotifications;

    bool isInGamesService = false;
    std::map<std::string, double> achievements;  ///< in percent, by their ids
};

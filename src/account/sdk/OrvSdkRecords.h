#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "core/types/EnumNames.h"

// What the maker's device SDK tells the game. Its texts are JSON objects whose keys are the names of these fields.
namespace OrvSdk {

NAMED_ENUM(ORVLoginType, NONE = 0, GUEST = 1, GOOGLE_PLAY = 2, ORV = 3, FACEBOOK = 4, PHONE_NO = 5, WECHAT = 6,
           AMAZON = 7, VK = 8, TWITTER = 9, LINE = 10, INSTAGRAM = 11, APPLEGAMECENTER = 12, EMAIL = 13);

NAMED_ENUM(OrvSdkAccountError, None = 0, HadBound = 1, HadBoundOther = 2, DirectErrorCode = 3,
           GameCenterCancelTooMuch = 4, Unknown = 5);

NAMED_ENUM(ORVAppSource, REMOTE = 0, LOCAL = 1, RESCUE = 2);

enum class ORVRealNameVerificationState {
    ORVRealNameVerificationSumbitted = 0,
    ORVRealNameVerificationAuthorized = 1,
    ORVRealNameVerificationDenied = 2,
    ORVRealNameVerificationUnauthorized = -1,
    ORVRealNameVerificationUnknow = -2,
};

NAMED_ENUM(ORVAgreementType, ORVAgreementTermsOfService = 1, ORVAgreementPrivacyPolicy = 2);

struct ORVAccountSession {
    bool isValid = false;
    std::string accessKey;
    std::string ORVId;  ///< the account id
    ORVLoginType loginType = ORVLoginType::NONE;
    std::string thirdPlatformAccessKey;
    std::string thirdPlatformId;
    bool isHasBind = false;  ///< to an outside account
    std::string timeToVerify;
    std::map<std::string, std::string, std::less<>> extra;

    /// Empty when the session has none.
    std::string Email() const;
};

/// An outside account that the player has authorised. What the device left out goes back to it as left out.
struct ORVThirdPartyAuthorizationProfile {
    std::optional<std::string> platform;
    std::optional<std::string> token;
    std::optional<std::string> orvId;  ///< the account that is linked to it already
};

/// The window in which the game is closed, in date-time texts five hours behind UTC.
struct MaintainState {
    std::string state;  ///< "1" during maintenance
    std::string startAt;
    std::string endAt;
};

struct MaintainInfo {
    MaintainState isMaintain;
    std::string maintainItemNum;
    std::string googleUrl;
    std::string appleUrl;
    std::string whiteIdList;  ///< account ids, separated by commas

    /// The accounts that may play during maintenance. Read once; later changes of the text don't count.
    const std::vector<std::string>& WhiteList() const;

private:
    mutable std::optional<std::vector<std::string>> _whiteList;
};

struct VersionInfo {
    std::string version;       ///< the latest one
    std::string forceVersion;  ///< the oldest one that may play
    std::string verified;      ///< "1" switches real-name verification on
    std::string addictedTips;  ///< "1" limits the play time
    std::string showLoginPop;  ///< "1" shows the login notice until its end time
    std::string startTime;
    std::string endTime;
    std::string maintenanceKingdomID;
    std::string maintenanceAwardNum;
};

/// Formats for addresses; {0} is the game id, {1} the session's access key.
struct PageUrl {
    std::string eventStr;
    std::string projectGuide;
    std::string suggestion;
};

struct LoginServerInfo {
    std::string host;
    std::string port;
};

struct MessageContent {
    std::string maintain;
    std::string update;
    std::string forceUpdate;
    std::string loginTips;
};

struct Message {
    MessageContent content;
};

/// What the configuration service carries for this game.
struct CustomConfig {
    MaintainInfo Update;
    VersionInfo LoginBox;
    PageUrl PageLink;
    std::vector<LoginServerInfo> LoginServer;
    Message Messages;
    std::string GooglePlayRateFlag;  ///< "0" lets the game offer the rating screen

    /// All empty for an empty text and for one that is broken, which is logged.
    static CustomConfig Parse(std::string_view json);
};

struct ORVAppConfig {
    std::int32_t id = 0;
    std::string updateAt;
    std::string rawString;  ///< the custom part
    std::string metaData;
    ORVAppSource source = ORVAppSource::REMOTE;
    std::int64_t serverTimestamp = 0;
    std::string clientIp;
    std::string protocolNumber;
    std::string node;

    /// Read anew at each call, so keep it.
    OrvSdk::CustomConfig CustomConfig() const { return OrvSdk::CustomConfig::Parse(rawString); }
};

struct ORVUserBindingProfile {
    std::string displayName;
    std::string key;
    ORVLoginType type = ORVLoginType::NONE;
    bool hasBound = false;
};

struct ORVUserProfile {
    std::string orvId;
    ORVLoginType loginType = ORVLoginType::NONE;
    ORVRealNameVerificationState realNameVerificationState{};
    std::vector<ORVUserBindingProfile> bindingProfiles;
};

struct ORVRealNameVerification {
    ORVRealNameVerificationState realNameVerificationState{};
    bool isMinor = false;
};

struct TranslateResult {
    std::int32_t key = 0;
    std::string sourceLanguage;
    std::string sourceString;
    std::string targetLanguage;
    std::string translatedString;
    std::string reason;  ///< of a failure
};

struct ORVAgreement {
    std::int32_t id = 0;
    std::int32_t innerVersion = 0;
    std::string localizedName;
    std::string title;
    ORVAgreementType type{};
    std::string url;
    std::string version;
};

/// The agreements that the player is asked to sign, with the texts of the dialog.
struct ORVAgreementSigningFile {
    std::string localizedAction;
    std::string localizedCaption;
    std::string localizedTitle;
    std::vector<ORVAgreement> agreements;
};

struct ORVAssignedAgreements {
    std::vector<ORVAgreement> agreements;

    /// The first agreement of this type, or null.
    const ORVAgreement* GetAgreementById(ORVAgreementType type) const;
};

struct BindFailedReason {
    std::string code;
    std::string suggestion;
    std::string underlyingError;
    std::string message;
    std::string orvId;
    OrvSdkAccountError reason = OrvSdkAccountError::None;
};

struct CheckAccountResult {
    std::string type;
    bool isBound = false;
};

}  // namespace OrvSdk

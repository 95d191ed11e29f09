/*
 * Turns what the SDK for iOS reports, as JSON or as code strings, into the game's sessions,
 * profiles and error values. Completed logins and binds pass their JSON to the inherited
 * KeepSession, while the first step of a two-step login only yields a profile and leaves the
 * session alone. Failures become error values, and both kinds of bind failure share one
 * conversion. Notification and server requests end in the log, and the Google operations log that
 * they are not supported and give a neutral result.
 */
#include "account/sdk/SdkCrossiOS.h"

#include "account/sdk/OrvSdkCross.h"
#include "account/sdk/OrvSdkJson.h"
#include "core/log/Debug.h"
#include "core/text/ParseInteger.h"
#include "engine/device/Device.h"
#include "engine/script/Hotfix.h"

namespace OrvSdk {

using CommonUtility::Debug;
using Utility::Log::LogTagEx;

void SdkCrossiOS::OnLogin(const std::string& json) {
    HOTFIX(OnLogin, json);
    Debug::Log("ORVSDKCross OnLogin", LogTagEx::OrvSdk);
    KeepSession(json);
}

void SdkCrossiOS::OnBindGameCenter(const std::string& json) {
    HOTFIX(OnBindGameCenter, json);
    KeepSession(json);
}

void SdkCrossiOS::OnBindFacebook(const std::string& json) {
    HOTFIX(OnBindFacebook, json);
    KeepSession(json);
}

// Only parses the profile. No session is kept at this point, unlike in OnLogin.
ORVThirdPartyAuthorizationProfile SdkCrossiOS::OnLoginGameCenterStep1(const std::string& json) {
    HOTFIX(OnLoginGameCenterStep1, json);
    return FromJson<ORVThirdPartyAuthorizationProfile>(json);
}

ORVThirdPartyAuthorizationProfile SdkCrossiOS::OnLoginFacebookStep1(const std::string& json) {
    HOTFIX(OnLoginFacebookStep1, json);
    return FromJson<ORVThirdPartyAuthorizationProfile>(json);
}

// Compares the prefix only, so "111303" counts with or without further text behind it. Every other
// reason, an empty one included, becomes Unknown.
OrvSdkAccountError SdkCrossiOS::OnLoginGameCenterFailed(const std::string& reason) {
    HOTFIX(OnLoginGameCenterFailed, reason);
    return reason.starts_with("111303") ? OrvSdkAccountError::GameCenterCancelTooMuch : OrvSdkAccountError::Unknown;
}

// Compares the whole string, unlike the Game Center variant: "111201" gives HadBoundOther, but the
// same digits followed by more text give Unknown.
OrvSdkAccountError SdkCrossiOS::OnLoginFacebookFailed(const std::string& reason) {
    HOTFIX(OnLoginFacebookFailed, reason);
    if (reason == "111201") return OrvSdkAccountError::HadBoundOther;
    if (reason == "111202") return OrvSdkAccountError::HadBound;
    return OrvSdkAccountError::Unknown;
}

BindFailedReason SdkCrossiOS::OnBindGameCenterFailed(const std::string& json) {
    HOTFIX(OnBindGameCenterFailed, json);
    return ConvertToBindFailedReason(json);
}

BindFailedReason SdkCrossiOS::OnBindFacebookFailed(const std::string& json) {
    HOTFIX(OnBindFacebookFailed, json);
    return ConvertToBindFailedReason(json);
}

// The parsed flag goes to the log alone; nothing is stored here.
void SdkCrossiOS::OnCheckAccountIsBoundResult(const std::string& result) {
    HOTFIX(OnCheckAccountIsBoundResult, result);
    Debug::LogFormat("isBound{0}", FromJson<CheckAccountResult>(result).isBound, LogTagEx::OrvSdk);
}

void SdkCrossiOS::PushLocalNotify(int id, const Core::DateTime& dateTime, const std::string& title,
                                  const std::string& content) {
    HOTFIX(PushLocalNotify, id, dateTime, title, content);
    Debug::LogFormat("PushLocalNotify {0}", id, LogTagEx::OrvSdk);
}

void SdkCrossiOS::CancelNotify(int id) {
    HOTFIX(CancelNotify, id);
    Debug::LogFormat("CancelNotify {0}", id, LogTagEx::OrvSdk);
}

void SdkCrossiOS::CancelAllNotify() {
    HOTFIX(CancelAllNotify);
    Debug::Log("CancelAllNotify", LogTagEx::OrvSdk);
}

void SdkCrossiOS::SetServerId(const std::string& serverId) {
    HOTFIX(SetServerId, serverId);
    Debug::LogFormat("SdkCrossiOS SetServerId{0}", serverId, LogTagEx::OrvSdk);
}

// Answers yes for every path without looking at the file. The facade is called before this method
// returns, so a caller has to be ready for the answer before it asks.
void SdkCrossiOS::IsVideoSupported(const std::string& filePath) {
    HOTFIX(IsVideoSupported, filePath);
    OrvSdkCross::Instance()->OnVideoChecked("True");
}

// The address is passed on unchanged, so it has to arrive in a form that OpenPage can open.
void SdkCrossiOS::MailTo(const std::string& address) {
    HOTFIX(MailTo, address);
    Engine::Service<Engine::Device>().OpenPage(address);
}

// The callback is not called, so the false result is the caller's only sign that no login was
// started.
bool SdkCrossiOS::LoginByGoogleStep1(const LoginCallback& callback) {
    HOTFIX(LoginByGoogleStep1, callback);
    LogNotSupported();
    return false;
}

bool SdkCrossiOS::LoginByGoogleStep2(const ORVThirdPartyAuthorizationProfile& profile, const LoginCallback& callback) {
    HOTFIX(LoginByGoogleStep2, profile, callback);
    LogNotSupported();
    return false;
}

ORVThirdPartyAuthorizationProfile SdkCrossiOS::OnLoginGoogleStep1(const std::string& json) {
    HOTFIX(OnLoginGoogleStep1, json);
    LogNotSupported();
    return {};
}

void SdkCrossiOS::OnLoginGoogleStep2(const std::string& json) {
    HOTFIX(OnLoginGoogleStep2, json);
    LogNotSupported();
}

void SdkCrossiOS::OnLoginGoogleCancel(const std::string& reason) {
    HOTFIX(OnLoginGoogleCancel, reason);
    LogNotSupported();
}

OrvSdkAccountError SdkCrossiOS::OnLoginGoogleFailed(const std::string& reason) {
    HOTFIX(OnLoginGoogleFailed, reason);
    LogNotSupported();
    return OrvSdkAccountError::Unknown;
}

bool SdkCrossiOS::BindGoogleAccount(const BindCallback& callback) {
    HOTFIX(BindGoogleAccount, callback);
    LogNotSupported();
    return false;
}

void SdkCrossiOS::OnBindGoogle(const std::string& json) {
    HOTFIX(OnBindGoogle, json);
    LogNotSupported();
}

void SdkCrossiOS::OnBindGoogleCancel(const std::string& reason) {
    HOTFIX(OnBindGoogleCancel, reason);
    LogNotSupported();
}

// The JSON fills the record first, then the reason is overwritten in every case, so only the code
// decides it.
BindFailedReason SdkCrossiOS::ConvertToBindFailedReason(const std::string& json) {
    HOTFIX_STATIC(SdkCrossiOS, ConvertToBindFailedReason, json);
    auto failure = FromJson<BindFailedReason>(json);
    // The order matters: "111403" is a number too and would end as DirectErrorCode if the integer
    // test came first. Another number, such as "42", gives DirectErrorCode, and the code stays in
    // the record for the caller to read. Text such as "abc" gives Unknown.
    failure.reason = failure.code == "111403"                         ? OrvSdkAccountError::HadBoundOther
                     : Core::ParseInteger<std::int32_t>(failure.code) ? OrvSdkAccountError::DirectErrorCode
                                                                      : OrvSdkAccountError::Unknown;
    return failure;
}

}  // namespace OrvSdk

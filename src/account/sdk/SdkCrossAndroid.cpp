/*
 * Turns SDK requests into calls, by method name, on the device's current activity, and turns the
 * answers, which come in as text, into session state or typed values. Requests carry plain values
 * and JSON text but no callbacks, so an outcome is read later by the On... methods. Successful
 * logins and binds end in KeepSession of the base class, a step 1 answer yields the profile that
 * step 2 sends back, and login and bind failures go through one of two converters. The Game Center
 * methods make no call to the activity; they log and, where they return something, report failure.
 */
#include "account/sdk/SdkCrossAndroid.h"

#include "account/sdk/OrvSdkJson.h"
#include "core/log/Debug.h"
#include "core/text/ParseInteger.h"
#include "engine/device/DeviceClasses.h"
#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "services/time/TimeManager.h"

namespace OrvSdk {
namespace {

using CommonUtility::Debug;
using Utility::Log::LogTagEx;

// Missing details become an empty string, so the activity gets a text argument in either case.
// Details that are present but hold no entries still go through ToJson.
std::string TextOf(const std::optional<EventParameters>& details) {
    return details ? ToJson(*details) : std::string();
}

// The match is exact, including the space before the exclamation mark: "this orvId has bound!"
// would not count. Both converters rely on it, one with the bare reason and the other with the
// message field of the JSON.
bool HasBoundOther(const std::string& message) {
    return message == "this orvId has bound !" || message == "has bound with another account";
}

}  // namespace

// The service is looked up once, here, and the reference is kept for every later call.
// DeviceClasses must therefore be available before this object is built and must outlive it.
SdkCrossAndroid::SdkCrossAndroid() : _currentActivity(Engine::Service<Engine::DeviceClasses>()) {}

// Looks for one method, the one that Initialize calls, and takes it as the sign that the SDK is
// there. The other method names used below are not checked.
bool SdkCrossAndroid::IsAvailable() {
    return Engine::Service<Engine::DeviceClasses>().Has("initializeSdk");
}

void SdkCrossAndroid::Initialize(const std::string& gameId, const std::string& secretKey, bool chinaMainLand) {
    HOTFIX(Initialize, gameId, secretKey, chinaMainLand);
    // The arguments are positional and their order differs from this method's own: chinaMainLand
    // goes before secretKey. Keep it when changing the signature.
    _currentActivity.Call("initializeSdk", gameId, chinaMainLand, secretKey);
}

void SdkCrossAndroid::LoadConfig(const ConfigCallback& callback) {
    HOTFIX(LoadConfig, callback);
    _currentActivity.Call("loadAppConfig");
}

// True says that the request was handed over, not that the player is logged in; the session
// changes only when OnLogin reads the answer. The other Google, Facebook, guest and email requests
// return true in the same sense.
bool SdkCrossAndroid::Login(const LoginCallback& callback) {
    HOTFIX(Login, callback);
    _currentActivity.Call("login");
    return true;
}

bool SdkCrossAndroid::LoginByGoogleStep1(const LoginCallback& callback) {
    HOTFIX(LoginByGoogleStep1, callback);
    _currentActivity.Call("loginByGoogleStep1");
    return true;
}

// Sends the profile back as JSON, the form in which OnLoginGoogleStep1 read it. Between the two
// steps a caller can look at the profile, and the session is still the earlier one.
bool SdkCrossAndroid::LoginByGoogleStep2(const ORVThirdPartyAuthorizationProfile& profile,
                                         const LoginCallback& callback) {
    HOTFIX(LoginByGoogleStep2, profile, callback);
    _currentActivity.Call("loginByGoogleStep2", ToJson(profile));
    return true;
}

// Binding takes one step, without a profile. Its success is read by OnBindGoogle and its failure,
// as JSON, by OnBindGoogleFailed.
bool SdkCrossAndroid::BindGoogleAccount(const BindCallback& callback) {
    HOTFIX(BindGoogleAccount, callback);
    _currentActivity.Call("bindGoogleAccount");
    return true;
}

bool SdkCrossAndroid::LoginByFacebookStep1(const LoginCallback& callback) {
    HOTFIX(LoginByFacebookStep1, callback);
    _currentActivity.Call("loginByFacebookStep1");
    return true;
}

bool SdkCrossAndroid::LoginByFacebookStep2(const ORVThirdPartyAuthorizationProfile& profile,
                                           const LoginCallback& callback) {
    HOTFIX(LoginByFacebookStep2, profile, callback);
    _currentActivity.Call("loginByFacebookStep2", ToJson(profile));
    return true;
}

bool SdkCrossAndroid::BindFacebookAccount(const BindCallback& callback) {
    HOTFIX(BindFacebookAccount, callback);
    _currentActivity.Call("bindFacebookAccount");
    return true;
}

bool SdkCrossAndroid::LoginByGuestStep1(const LoginCallback& callback) {
    HOTFIX(LoginByGuestStep1, callback);
    _currentActivity.Call("loginByGuestStep1");
    return true;
}

// The guest's second step needs just the orvId, which goes over as it is, where Google and
// Facebook send a whole profile as JSON.
bool SdkCrossAndroid::LoginByGuestStep2(const std::string& orvId, const LoginCallback& callback) {
    HOTFIX(LoginByGuestStep2, orvId, callback);
    _currentActivity.Call("loginByGuestStep2", orvId);
    return true;
}

bool SdkCrossAndroid::LoginByEmail(const std::string& email, const std::string& password,
                                   const LoginCallback& callback) {
    HOTFIX(LoginByEmail, email, password, callback);
    _currentActivity.Call("loginByEmail", email, password);
    return true;
}

void SdkCrossAndroid::CheckAccountIsBound(const ThirdAccountType& type) {
    HOTFIX(CheckAccountIsBound, type);
    // Only the AndroidName of the type goes over, so a type used here must have the name that the
    // activity knows.
    _currentActivity.Call("checkAccountIsBound", type.AndroidName);
}

void SdkCrossAndroid::LoadUserProfile(const UserProfileCallback& callback) {
    HOTFIX(LoadUserProfile, callback);
    _currentActivity.Call("loadUserProfile");
}

void SdkCrossAndroid::SetRealNameVerificationEnable(bool enable) {
    HOTFIX(SetRealNameVerificationEnable, enable);
    _currentActivity.Call("setRealNameVerificationEnable", enable);
}

void SdkCrossAndroid::VerifyRealName(const Engine::Callback<void()>& callback) {
    HOTFIX(VerifyRealName, callback);
    _currentActivity.Call("verifyRealName");
}

void SdkCrossAndroid::RequestRealNameVerification(const RealNameVertificationCallback& callback) {
    HOTFIX(RequestRealNameVerification, callback);
    _currentActivity.Call("requestRealNameVerification");
}

void SdkCrossAndroid::SetServerId(const std::string& serverId) {
    HOTFIX(SetServerId, serverId);
    _currentActivity.Call("setServerId", serverId);
}

void SdkCrossAndroid::InvalidateCurrentSession() {
    HOTFIX(InvalidateCurrentSession);
    _currentActivity.Call("invalidateCurrentSession");
}

// The key goes along with the text, and TranslateResult has a key too, so an answer can be matched
// to its request when several are under way.
void SdkCrossAndroid::Translate(int key, const std::string& targetLanguage, const std::string& source) {
    HOTFIX(Translate, key, targetLanguage, source);
    _currentActivity.Call("translate", key, targetLanguage, source);
}

void SdkCrossAndroid::PushLocalNotify(int id, const Core::DateTime& dateTime, const std::string& title,
                                      const std::string& content) {
    HOTFIX(PushLocalNotify, id, dateTime, title, content);
    // The activity gets the value of ToTimetUTC instead of the DateTime object. The id is the
    // handle for the notification that CancelNotify and SetNotifyEnable take.
    _currentActivity.Call("localNotify", id, Utility::Time::TimeManager::ToTimetUTC(dateTime), title, content);
}

void SdkCrossAndroid::CancelNotify(int id) {
    HOTFIX(CancelNotify, id);
    _currentActivity.Call("cancelNotify", id);
}

void SdkCrossAndroid::SetNotifyEnableAll(bool enable) {
    HOTFIX(SetNotifyEnableAll, enable);
    _currentActivity.Call("setNotifyEnableAll", enable);
}

void SdkCrossAndroid::SetNotifyEnable(int id, bool enable) {
    HOTFIX(SetNotifyEnable, id, enable);
    _currentActivity.Call("setNotifyEnable", id, enable);
}

bool SdkCrossAndroid::IsNotifyEnableAll() const {
    HOTFIX(IsNotifyEnableAll);
    // Here the answer comes back from the call itself, with no On... method involved. The template
    // argument must fit the type that the activity's method returns.
    return _currentActivity.Call<bool>("isNotifyEnableAll");
}

bool SdkCrossAndroid::IsNotifyEnable(int id) const {
    HOTFIX(IsNotifyEnable, id);
    return _currentActivity.Call<bool>("isNotifyEnable", id);
}

void SdkCrossAndroid::LoadAgreementSigningFile(const std::vector<int>& agreementIds) {
    HOTFIX(LoadAgreementSigningFile, agreementIds);
    // The list goes over as one JSON text, so the activity's method takes a single string however
    // many ids there are.
    _currentActivity.Call("loadAgreementSigningFile", ToJson(agreementIds));
}

void SdkCrossAndroid::SignAgreementFile() {
    HOTFIX(SignAgreementFile);
    _currentActivity.Call("signAgreementFile");
}

void SdkCrossAndroid::LoadAssignedAgreements() {
    HOTFIX(LoadAssignedAgreements);
    _currentActivity.Call("loadAssignedAgreements");
}

std::string SdkCrossAndroid::GetServiceURL() const {
    HOTFIX(GetServiceURL);
    return _currentActivity.Call<std::string>("getServiceURL");
}

std::string SdkCrossAndroid::GetLiveChatURL() const {
    HOTFIX(GetLiveChatURL);
    // The activity spells this name with a small c in "chat". Methods are found by their text, so
    // changing it to match GetLiveChatURL would ask for another method, and the compiler would not
    // notice.
    return _currentActivity.Call<std::string>("getLivechatURL");
}

void SdkCrossAndroid::ExportLanguageTextToDevice(const std::string& key, const std::string& text) {
    HOTFIX(ExportLanguageTextToDevice, key, text);
    _currentActivity.Call("exportLanguageText", key, text);
}

void SdkCrossAndroid::ExportNotificationSettings(const std::string& json) {
    HOTFIX(ExportNotificationSettings, json);
    _currentActivity.Call("exportNotificationSettings", json);
}

void SdkCrossAndroid::ExportNotificationIcon(int iconId, const std::string& path) {
    HOTFIX(ExportNotificationIcon, iconId, path);
    _currentActivity.Call("exportNotificationIcon", iconId, path);
}

void SdkCrossAndroid::BugReport(const std::string& version, const std::string& summary) {
    HOTFIX(BugReport, version, summary);
    // Six positional arguments go over, of which the caller supplies the first two. The count is
    // part of the call, so an argument can't be dropped on this side alone.
    _currentActivity.Call("bugReport", version, summary, "", "", "", "");
}

void SdkCrossAndroid::SendAppsFlyerEvent(const std::string& eventName, const std::optional<EventParameters>& details) {
    HOTFIX(SendAppsFlyerEvent, eventName, details);
    // The activity's name for this differs from the C++ one, in its ending and in the small f of
    // "Appsflyer".
    _currentActivity.Call("sendAppsflyerTrack", eventName, TextOf(details));
}

void SdkCrossAndroid::SendFacebookEvent(const std::string& eventName, const std::optional<EventParameters>& details) {
    HOTFIX(SendFacebookEvent, eventName, details);
    _currentActivity.Call("sendFacebookEvent", eventName, TextOf(details));
}

void SdkCrossAndroid::SendFacebookEvent(const std::string& eventName, double value,
                                        const std::optional<EventParameters>& details) {
    HOTFIX(SendFacebookEvent, eventName, value, details);
    // Uses the same activity method name as the overload without a value, but with three arguments
    // instead of two. The activity has to offer both forms, with the number in the middle.
    _currentActivity.Call("sendFacebookEvent", eventName, value, TextOf(details));
}

void SdkCrossAndroid::StartAppsFlyerTracking(const std::string& gameId) {
    HOTFIX(StartAppsFlyerTracking, gameId);
    _currentActivity.Call("startAppsFlyerTracking", gameId);
}

// Despite the name, nothing is returned here: the call only hands over the path, unlike
// IsNotifyEnable, which gives its answer at once.
void SdkCrossAndroid::IsVideoSupported(const std::string& filePath) {
    HOTFIX(IsVideoSupported, filePath);
    _currentActivity.Call("isVideoSupported", filePath);
}

void SdkCrossAndroid::MailTo(const std::string& address) {
    HOTFIX(MailTo, address);
    _currentActivity.Call("mailTo", address);
}

// Replaces the whole session, so OrvId and CurrentSession give the new player from here on. The
// second steps, the email login and the binds do the same.
void SdkCrossAndroid::OnLogin(const std::string& json) {
    HOTFIX(OnLogin, json);
    KeepSession(json);
}

void SdkCrossAndroid::OnLoginGoogleStep2(const std::string& json) {
    HOTFIX(OnLoginGoogleStep2, json);
    KeepSession(json);
}

void SdkCrossAndroid::OnLoginFacebookStep2(const std::string& json) {
    HOTFIX(OnLoginFacebookStep2, json);
    KeepSession(json);
}

void SdkCrossAndroid::OnLoginGuestStep2(const std::string& json) {
    HOTFIX(OnLoginGuestStep2, json);
    KeepSession(json);
}

void SdkCrossAndroid::OnLoginEmail(const std::string& json) {
    HOTFIX(OnLoginEmail, json);
    KeepSession(json);
}

// The answer to a bind is read as a complete session, not as a change to the present one. A field
// that it lacks is not carried over from the old session by this code.
void SdkCrossAndroid::OnBindGoogle(const std::string& json) {
    HOTFIX(OnBindGoogle, json);
    KeepSession(json);
}

void SdkCrossAndroid::OnBindFacebook(const std::string& json) {
    HOTFIX(OnBindFacebook, json);
    KeepSession(json);
}

// Leaves the session alone and only returns the profile, which the caller passes on to
// LoginByGoogleStep2.
ORVThirdPartyAuthorizationProfile SdkCrossAndroid::OnLoginGoogleStep1(const std::string& json) {
    HOTFIX(OnLoginGoogleStep1, json);
    return FromJson<ORVThirdPartyAuthorizationProfile>(json);
}

ORVThirdPartyAuthorizationProfile SdkCrossAndroid::OnLoginFacebookStep1(const std::string& json) {
    HOTFIX(OnLoginFacebookStep1, json);
    return FromJson<ORVThirdPartyAuthorizationProfile>(json);
}

// The reason of a failed login is plain text that is compared as it stands, while that of a failed
// bind is JSON with a code and a message.
OrvSdkAccountError SdkCrossAndroid::OnLoginFailed(const std::string& reason) {
    HOTFIX(OnLoginFailed, reason);
    return ConvertToOrvSdkAccountError(reason);
}

OrvSdkAccountError SdkCrossAndroid::OnLoginGoogleFailed(const std::string& reason) {
    HOTFIX(OnLoginGoogleFailed, reason);
    return ConvertToOrvSdkAccountError(reason);
}

OrvSdkAccountError SdkCrossAndroid::OnLoginFacebookFailed(const std::string& reason) {
    HOTFIX(OnLoginFacebookFailed, reason);
    return ConvertToOrvSdkAccountError(reason);
}

OrvSdkAccountError SdkCrossAndroid::OnLoginGuestFailed(const std::string& reason) {
    HOTFIX(OnLoginGuestFailed, reason);
    return ConvertToOrvSdkAccountError(reason);
}

OrvSdkAccountError SdkCrossAndroid::OnLoginEmailFailed(const std::string& reason) {
    HOTFIX(OnLoginEmailFailed, reason);
    return ConvertToOrvSdkAccountError(reason);
}

BindFailedReason SdkCrossAndroid::OnBindGoogleFailed(const std::string& json) {
    HOTFIX(OnBindGoogleFailed, json);
    return ConvertToBindFailedReason(json);
}

BindFailedReason SdkCrossAndroid::OnBindFacebookFailed(const std::string& json) {
    HOTFIX(OnBindFacebookFailed, json);
    return ConvertToBindFailedReason(json);
}

// The failure ends in the log: nothing is returned and no state changes.
void SdkCrossAndroid::OnRealNameVertificationFailed(const std::string& reason) {
    HOTFIX(OnRealNameVertificationFailed, reason);
    Debug::LogErrorFormat("orv sdk realname verification error, reason: {0}", reason, LogTagEx::OrvSdk);
}

ORVAssignedAgreements SdkCrossAndroid::OnAssignedAgreementsLoaded(const std::string& json) {
    HOTFIX(OnAssignedAgreementsLoaded, json);
    // Logged before it is parsed, so that a text which fails to parse can still be found in the
    // log.
    Debug::LogFormat("ORV assigned agreements => {0}", json, LogTagEx::OrvSdk);
    // The qualified name calls the base version directly. Without it the virtual call would come
    // back to this method without end.
    return SdkCrossDevice::OnAssignedAgreementsLoaded(json);
}

// False tells the caller that no request was made and that no answer will follow from this call.
bool SdkCrossAndroid::LoginByGameCenterStep1(const LoginCallback& callback) {
    HOTFIX(LoginByGameCenterStep1, callback);
    LogNotSupported();
    return false;
}

bool SdkCrossAndroid::LoginByGameCenterStep2(const std::string& orvId, const LoginCallback& callback) {
    HOTFIX(LoginByGameCenterStep2, orvId, callback);
    LogNotSupported();
    return false;
}

bool SdkCrossAndroid::BindGameCenterAccount(const BindCallback& callback) {
    HOTFIX(BindGameCenterAccount, callback);
    LogNotSupported();
    return false;
}

// The text is dropped and KeepSession is not called, so the present session stays.
void SdkCrossAndroid::OnBindGameCenter(const std::string& json) {
    HOTFIX(OnBindGameCenter, json);
    LogNotSupported();
}

void SdkCrossAndroid::OnBindGameCenterCancel(const std::string& reason) {
    HOTFIX(OnBindGameCenterCancel, reason);
    LogNotSupported();
}

BindFailedReason SdkCrossAndroid::OnBindGameCenterFailed(const std::string& json) {
    HOTFIX(OnBindGameCenterFailed, json);
    LogNotSupported();
    return UnknownBindFailure();
}

// Gives one of two results: "has bound with another account" becomes HadBoundOther, and any other
// text, even a number such as "1001", becomes Unknown. DirectErrorCode comes only from the bind
// converter. The raw reason is logged as well, since Unknown would lose it.
OrvSdkAccountError SdkCrossAndroid::ConvertToOrvSdkAccountError(const std::string& reason) {
    HOTFIX_STATIC(SdkCrossAndroid, ConvertToOrvSdkAccountError, reason);
    Debug::LogErrorFormat("orv sdk login error, code: {0}", reason, LogTagEx::OrvSdk);
    const auto error = HasBoundOther(reason) ? OrvSdkAccountError::HadBoundOther : OrvSdkAccountError::Unknown;
    Debug::LogErrorFormat("orv sdk login error, ret: {0}", Core::EnumName(error), LogTagEx::OrvSdk);
    return error;
}

// Fills in the reason field of the parsed failure and returns it with its code and message intact,
// so a caller can still show the code. Text that does not parse throws before anything is logged.
BindFailedReason SdkCrossAndroid::ConvertToBindFailedReason(const std::string& json) {
    HOTFIX_STATIC(SdkCrossAndroid, ConvertToBindFailedReason, json);
    auto failure = FromJson<BindFailedReason>(json);
    Debug::LogErrorFormat("orv sdk login error, code: {0}, message: {1}", failure.code, failure.message,
                          LogTagEx::OrvSdk);
    // The message is tried before the code, so a known "has bound" message wins even when the code
    // is a number. With code "1001" and message "timeout" the result is DirectErrorCode; with code
    // "abc" and the same message it is Unknown.
    failure.reason = HasBoundOther(failure.message)                   ? OrvSdkAccountError::HadBoundOther
                     : Core::ParseInteger<std::int32_t>(failure.code) ? OrvSdkAccountError::DirectErrorCode
                                                                      : OrvSdkAccountError::Unknown;
    Debug::LogErrorFormat("orv sdk login error, ret: {0}", Core::EnumName(failure.reason), LogTagEx::OrvSdk);
    return failure;
}

}  // namespace OrvSdk

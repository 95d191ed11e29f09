/*
 * Takes the device's answers to requests made through OrvSdkCross and passes them to whoever
 * asked. A login or bind answer first removes the loading mask, then lets the platform's layer
 * read the text, then calls the stored callback; successful logins meet in CompleteLogin and
 * failed ones in FailLogin. Answers about the profile, the agreement file and the signing stop a
 * timer of their own instead. Such requests have one callback slot per kind, while config loads
 * keep a list and translations are found by their key.
 */
#include <utility>

#include "account/sdk/ISdkCrossPlatfrom.h"
#include "account/sdk/OrvSdkCross.h"
#include "account/sdk/OrvSdkJson.h"
#include "core/log/Debug.h"
#include "core/text/ParseInteger.h"
#include "engine/script/Hotfix.h"

// The answers of the device. Each goes to the platform's layer first, which reads it.
namespace OrvSdk {

using CommonUtility::Debug;
using Utility::Log::LogTagEx;

void OrvSdkCross::OnInitializeFinish(const std::string& text) {
    HOTFIX(OnInitializeFinish, text);
    _crossPlatfrom->OnInitializeFinish(text);
}

// When the layer throws on the text, the waiting callers are told of a failed load and the
// exception still travels on to whoever delivered the answer.
void OrvSdkCross::OnConfigLoaded(const std::string& json) {
    HOTFIX(OnConfigLoaded, json);
    try {
        _crossPlatfrom->OnConfigLoaded(json);
    } catch (const std::exception& error) {
        // The start-up waits for one answer or the other.
        OnLoadConfigFailed(error.what());
        throw;
    }
    // Outside the try block, so that an exception thrown by one of the callbacks is not taken for
    // a failed load.
    const ORVAppConfig config = CurrentAppConfig();
    // The list is taken out before the loop. A callback that calls LoadConfig again therefore
    // joins a new list and does not change the one being walked.
    for (const ConfigCallback& callback : std::exchange(_loadConfigCallbacks, {})) callback.onLoaded(config);
}

// Reached from the device and from OnConfigLoaded. Either way the list is emptied, so a callback
// that has been answered is not answered again by the next result.
void OrvSdkCross::OnLoadConfigFailed(const std::string& reason) {
    HOTFIX(OnLoadConfigFailed, reason);
    _crossPlatfrom->OnLoadConfigFailed(reason);
    for (const ConfigCallback& callback : std::exchange(_loadConfigCallbacks, {})) callback.onLoadFailed(reason);
}

void OrvSdkCross::OnLogin(const std::string& json) {
    HOTFIX(OnLogin, json);
    // Comes first, so that the mask and its timer are gone even if the layer throws on the text.
    // With the timer stopped, Login's failure for silence can no longer follow a real answer.
    HideLoadingMask();
    _crossPlatfrom->OnLogin(json);
    // Must come after the layer has read the answer, because CompleteLogin asks the layer for the
    // session.
    CompleteLogin();
}

// The second half of a Game Center login. The first half gave the caller a profile; this one ends
// with a session, just as a plain login does.
void OrvSdkCross::OnLoginGameCenterStep2(const std::string& json) {
    HOTFIX(OnLoginGameCenterStep2, json);
    HideLoadingMask();
    _crossPlatfrom->OnLoginGameCenterStep2(json);
    CompleteLogin();
}

void OrvSdkCross::OnLoginGoogleStep2(const std::string& json) {
    HOTFIX(OnLoginGoogleStep2, json);
    HideLoadingMask();
    _crossPlatfrom->OnLoginGoogleStep2(json);
    CompleteLogin();
}

void OrvSdkCross::OnLoginFacebookStep2(const std::string& json) {
    HOTFIX(OnLoginFacebookStep2, json);
    HideLoadingMask();
    _crossPlatfrom->OnLoginFacebookStep2(json);
    CompleteLogin();
}

void OrvSdkCross::OnLoginGuestStep2(const std::string& json) {
    HOTFIX(OnLoginGuestStep2, json);
    HideLoadingMask();
    _crossPlatfrom->OnLoginGuestStep2(json);
    CompleteLogin();
}

void OrvSdkCross::OnLoginEmail(const std::string& json) {
    HOTFIX(OnLoginEmail, json);
    HideLoadingMask();
    _crossPlatfrom->OnLoginEmail(json);
    CompleteLogin();
}

// Login's own timer calls this too, with a fixed reason, when the device stays silent.
void OrvSdkCross::OnLoginFailed(const std::string& reason) {
    HOTFIX(OnLoginFailed, reason);
    HideLoadingMask();
    // The layer turns the text into a kind of error. The text itself goes along unchanged, because
    // FailLogin looks at it again when the kind is Unknown.
    FailLogin(_crossPlatfrom->OnLoginFailed(reason), reason);
}

void OrvSdkCross::OnLoginGameCenterFailed(const std::string& reason) {
    HOTFIX(OnLoginGameCenterFailed, reason);
    HideLoadingMask();
    FailLogin(_crossPlatfrom->OnLoginGameCenterFailed(reason), reason);
}

void OrvSdkCross::OnLoginGoogleFailed(const std::string& reason) {
    HOTFIX(OnLoginGoogleFailed, reason);
    HideLoadingMask();
    FailLogin(_crossPlatfrom->OnLoginGoogleFailed(reason), reason);
}

void OrvSdkCross::OnLoginFacebookFailed(const std::string& reason) {
    HOTFIX(OnLoginFacebookFailed, reason);
    HideLoadingMask();
    FailLogin(_crossPlatfrom->OnLoginFacebookFailed(reason), reason);
}

void OrvSdkCross::OnLoginGuestFailed(const std::string& reason) {
    HOTFIX(OnLoginGuestFailed, reason);
    HideLoadingMask();
    FailLogin(_crossPlatfrom->OnLoginGuestFailed(reason), reason);
}

void OrvSdkCross::OnLoginEmailFailed(const std::string& reason) {
    HOTFIX(OnLoginEmailFailed, reason);
    HideLoadingMask();
    FailLogin(_crossPlatfrom->OnLoginEmailFailed(reason), reason);
}

// There is no new session to report yet, so CompleteLogin is not run and the cached profile stays
// until step two is answered.
void OrvSdkCross::OnLoginGameCenterStep1(const std::string& json) {
    HOTFIX(OnLoginGameCenterStep1, json);
    HideLoadingMask();
    _loginCallback.onLoginStep1(_crossPlatfrom->OnLoginGameCenterStep1(json));
}

void OrvSdkCross::OnLoginGoogleStep1(const std::string& json) {
    HOTFIX(OnLoginGoogleStep1, json);
    HideLoadingMask();
    // The callback may start step two right here, which shows a new mask. Hiding the mask after
    // this call would take that new one away.
    _loginCallback.onLoginStep1(_crossPlatfrom->OnLoginGoogleStep1(json));
}

void OrvSdkCross::OnLoginFacebookStep1(const std::string& json) {
    HOTFIX(OnLoginFacebookStep1, json);
    HideLoadingMask();
    _loginCallback.onLoginStep1(_crossPlatfrom->OnLoginFacebookStep1(json));
}

// The answer is used as the id itself and not read as JSON. The profile is therefore put together
// here, with only orvId set.
void OrvSdkCross::OnLoginGuestStep1(const std::string& orvId) {
    HOTFIX(OnLoginGuestStep1, orvId);
    HideLoadingMask();
    _crossPlatfrom->OnLoginGuestStep1(orvId);
    ORVThirdPartyAuthorizationProfile profile;
    profile.orvId = orvId;
    _loginCallback.onLoginStep1(profile);
}

// A cancel is kept apart from a failure: it skips FailLogin and carries the text without an error
// kind.
void OrvSdkCross::OnLoginGoogleCancel(const std::string& reason) {
    HOTFIX(OnLoginGoogleCancel, reason);
    HideLoadingMask();
    _crossPlatfrom->OnLoginGoogleCancel(reason);
    _loginCallback.onLoginCanceled(reason);
}

void OrvSdkCross::OnLoginFacebookCancel(const std::string& reason) {
    HOTFIX(OnLoginFacebookCancel, reason);
    HideLoadingMask();
    _crossPlatfrom->OnLoginFacebookCancel(reason);
    _loginCallback.onLoginCanceled(reason);
}

// Goes to the login callback stored last, so the most recent login request hears of the expiry.
void OrvSdkCross::OnLoginSessionExpired(const std::string& reason) {
    HOTFIX(OnLoginSessionExpired, reason);
    HideLoadingMask();
    _crossPlatfrom->OnLoginSessionExpired(reason);
    _loginCallback.onLoginSessionExpired(reason);
}

// Binding does not run CompleteLogin, so the cached profile and the agreements are left as they
// are.
void OrvSdkCross::OnBindGameCenter(const std::string& json) {
    HOTFIX(OnBindGameCenter, json);
    HideLoadingMask();
    _crossPlatfrom->OnBindGameCenter(json);
    _bindCallback.onBound();
}

void OrvSdkCross::OnBindGameCenterCancel(const std::string& reason) {
    HOTFIX(OnBindGameCenterCancel, reason);
    HideLoadingMask();
    _crossPlatfrom->OnBindGameCenterCancel(reason);
    _bindCallback.onBindCanceled(reason);
}

void OrvSdkCross::OnBindGameCenterFailed(const std::string& json) {
    HOTFIX(OnBindGameCenterFailed, json);
    HideLoadingMask();
    // A cancel passes its text straight on, but a failed bind needs the layer to read the text
    // into a BindFailedReason.
    _bindCallback.onBindFailed(_crossPlatfrom->OnBindGameCenterFailed(json));
}

void OrvSdkCross::OnBindGoogle(const std::string& json) {
    HOTFIX(OnBindGoogle, json);
    HideLoadingMask();
    _crossPlatfrom->OnBindGoogle(json);
    _bindCallback.onBound();
}

void OrvSdkCross::OnBindGoogleCancel(const std::string& reason) {
    HOTFIX(OnBindGoogleCancel, reason);
    HideLoadingMask();
    _crossPlatfrom->OnBindGoogleCancel(reason);
    _bindCallback.onBindCanceled(reason);
}

void OrvSdkCross::OnBindGoogleFailed(const std::string& json) {
    HOTFIX(OnBindGoogleFailed, json);
    HideLoadingMask();
    _bindCallback.onBindFailed(_crossPlatfrom->OnBindGoogleFailed(json));
}

void OrvSdkCross::OnBindFacebook(const std::string& json) {
    HOTFIX(OnBindFacebook, json);
    HideLoadingMask();
    _crossPlatfrom->OnBindFacebook(json);
    _bindCallback.onBound();
}

void OrvSdkCross::OnBindFacebookCancel(const std::string& reason) {
    HOTFIX(OnBindFacebookCancel, reason);
    HideLoadingMask();
    _crossPlatfrom->OnBindFacebookCancel(reason);
    _bindCallback.onBindCanceled(reason);
}

void OrvSdkCross::OnBindFacebookFailed(const std::string& json) {
    HOTFIX(OnBindFacebookFailed, json);
    HideLoadingMask();
    _bindCallback.onBindFailed(_crossPlatfrom->OnBindFacebookFailed(json));
}

void OrvSdkCross::OnUserProfileLoaded(const std::string& json) {
    HOTFIX(OnUserProfileLoaded, json);
    // Stopped before the answer is read, so that the timer cannot report silence for a request
    // that was answered.
    _profileWait.Stop();
    const ORVUserProfile profile = _crossPlatfrom->OnUserProfileLoaded(json);
    // Stored before the callback runs, so a caller who looks at the cached profile from there
    // finds the new one. The next completed login clears it.
    _lastUserProfile = profile;
    _userProfileCallback.onUserProfileLoaded(profile);
}

// The layer has no part in this one; the reason goes on as it came, and the profile cached earlier
// is kept.
void OrvSdkCross::OnUserProfileLoadFailed(const std::string& reason) {
    HOTFIX(OnUserProfileLoadFailed, reason);
    _profileWait.Stop();
    _userProfileCallback.onUserProfileLoadFailed(reason);
}

// Tells only that the panel was closed. The result of a verification comes separately, through
// OnRealNameVerificationLoaded.
void OrvSdkCross::OnRealNamePanelClose() {
    HOTFIX(OnRealNamePanelClose);
    _crossPlatfrom->OnRealNamePanelClose();
    _verifyRealNameCallback();
}

void OrvSdkCross::OnRealNameVerificationLoaded(const std::string& json) {
    HOTFIX(OnRealNameVerificationLoaded, json);
    const ORVRealNameVerification verification = _crossPlatfrom->OnRealNameVerificationLoaded(json);
    _lastRealNameVertification = verification;
    _realNameVertificationCallback.onRealNameVerificationLoaded(verification);
}

void OrvSdkCross::OnRealNameVerificationFailed(const std::string& reason) {
    HOTFIX(OnRealNameVerificationFailed, reason);
    _realNameVertificationCallback.onRealNameVerificationFailed(reason);
}

void OrvSdkCross::OnTranslateFinish(const std::string& json) {
    HOTFIX(OnTranslateFinish, json);
    CompleteTranslation(_crossPlatfrom->OnTranslateFinish(json));
}

// Failures take the same path as finished translations, because the layer gives both as a
// TranslateResult that carries the key.
void OrvSdkCross::OnTranslateFailed(const std::string& json) {
    HOTFIX(OnTranslateFailed, json);
    CompleteTranslation(_crossPlatfrom->OnTranslateFailed(json));
}

void OrvSdkCross::OnAgreementSigningFileLoaded(const std::string& json) {
    HOTFIX(OnAgreementSigningFileLoaded, json);
    _agreementFileWait.Stop();
    // The flag says which of the other two arguments counts: the file on true, the reason on
    // false.
    _agreementFileCallback(true, _crossPlatfrom->OnAgreementSigningFileLoaded(json), {});
}

void OrvSdkCross::OnAgreementSigningFileLoadFailed(const std::string& reason) {
    HOTFIX(OnAgreementSigningFileLoadFailed, reason);
    _agreementFileWait.Stop();
    _crossPlatfrom->OnAgreementSigningFileLoadFailed(reason);
    _agreementFileCallback(false, {}, reason);
}

void OrvSdkCross::OnSignAgreementFinished() {
    HOTFIX(OnSignAgreementFinished);
    _signingWait.Stop();
    _signAgreementCallback(true, {});
}

void OrvSdkCross::OnSignAgreementFailed(const std::string& reason) {
    HOTFIX(OnSignAgreementFailed, reason);
    _signingWait.Stop();
    _signAgreementCallback(false, reason);
}

// No callback hears of this list; it is only stored, replacing the earlier one.
void OrvSdkCross::OnAssignedAgreementsLoaded(const std::string& json) {
    HOTFIX(OnAssignedAgreementsLoaded, json);
    _assignedAgreements = _crossPlatfrom->OnAssignedAgreementsLoaded(json);
}

// The stored list is not touched. After a login that means it stays empty, since CompleteLogin
// clears it before asking.
void OrvSdkCross::OnLoadAssignedAgreementsFailed(const std::string& reason) {
    HOTFIX(OnLoadAssignedAgreementsFailed, reason);
    _crossPlatfrom->OnLoadAssignedAgreementsFailed(reason);
    Debug::LogErrorFormat("OnLoadAssignedAgreementsFailed: {0}", reason, LogTagEx::OrvSdk);
}

void OrvSdkCross::OnVideoChecked(const std::string& text) {
    HOTFIX(OnVideoChecked, text);
    DebugLog("檢查影片格式結果: " + text);
    // The slot is emptied before the callback runs, so IsVideoSupported accepts the next check at
    // once, even from inside the callback.
    std::exchange(_checkVideoCallback, {})(ParseBoolean(text));
}

// Attribution data, which the game has no use for.

void OrvSdkCross::OnReceiveConversionData(const std::string& json) {
    HOTFIX(OnReceiveConversionData, json);
}

void OrvSdkCross::OnReceiveConversionDataFailure(const std::string& error) {
    HOTFIX(OnReceiveConversionDataFailure, error);
}

void OrvSdkCross::OnAppOpenAttribution(const std::string& json) {
    HOTFIX(OnAppOpenAttribution, json);
}

void OrvSdkCross::OnAppOpenAttributionFailure(const std::string& error) {
    HOTFIX(OnAppOpenAttributionFailure, error);
}

// The common end of the successful logins. The layer must already hold the new session, because
// the session given to the caller and the OrvId used for the events are both read from it.
void OrvSdkCross::CompleteLogin() {
    HOTFIX(CompleteLogin);
    // They were those of the account before.
    _lastUserProfile.reset();
    _lastRealNameVertification.reset();
    _loginCallback.onLoginStep2(CurrentSession());
    DebugLog("Login success!!Load assigned agreements!!");
    // Cleared before the request goes out, or the former account's agreements would stand until
    // the new list arrives, and longer if the request fails.
    _assignedAgreements.agreements.clear();
    LoadAssignedAgreements();
    SendAppsFlyerLoginEvent();
}

// The kind is replaced only when the layer gave Unknown and the reason reads as a 32-bit integer:
// "1042" becomes DirectErrorCode, "timeout" stays Unknown. The reason is passed on in both cases,
// so the caller can read the number from it.
void OrvSdkCross::FailLogin(OrvSdkAccountError error, const std::string& reason) {
    HOTFIX(FailLogin, error, reason);
    if (error == OrvSdkAccountError::Unknown && Core::ParseInteger<std::int32_t>(reason))
        error = OrvSdkAccountError::DirectErrorCode;
    _loginCallback.onLoginFailed(error, reason);
}

// The entry leaves the map before its callback runs. A second answer with the same key then finds
// nothing, and the callback is free to call Translate itself.
void OrvSdkCross::CompleteTranslation(const TranslateResult& result) {
    HOTFIX(CompleteTranslation, result);
    // Nobody waits for one that was cancelled.
    if (const auto waiting = _keyToActionDic.extract(result.key)) waiting.mapped()(result.key, result);
}

}  // namespace OrvSdk

/*
 * Sets out what a platform layer can be asked to do and what it does when it cannot. Work runs in
 * pairs: a request goes out to the device, and the matching On method later takes the device's
 * answer as a string, in some cases returning it as a typed result. Nearly all defaults pass
 * through OnUnhandled, the one place where a layer can notice calls it does not support. The pure
 * methods have no default, so a layer must define them before it can be created.
 */
#pragma once

#include <string>
#include <vector>

#include "account/sdk/EventParameters.h"
#include "account/sdk/OrvSdkCallbacks.h"
#include "account/sdk/ThirdAccountType.h"
#include "core/types/DateTime.h"

namespace OrvSdk {

/// How OrvSdkCross reaches the SDK of one platform: it passes requests on and reads the device's answers. It also keeps
/// the current session and the configuration.
///
/// A layer overrides what its platform can do. The rest does nothing and answers nothing.
class ISdkCrossPlatfrom {
public:
    // Lets a layer be destroyed through a pointer to this interface.
    virtual ~ISdkCrossPlatfrom() = default;

    // These four have no neutral answer to fall back on, so each layer has to keep the state
    // behind them.
    virtual bool IsInitFinished() const = 0;
    virtual std::string OrvId() const = 0;
    virtual ORVAccountSession CurrentSession() const = 0;
    virtual ORVAppConfig AppConfig() const = 0;

    // The names of unused parameters are commented out, which avoids compiler warnings and still
    // tells an overrider what they mean.
    virtual void Initialize(const std::string& /*gameId*/, const std::string& /*secretKey*/, bool /*chinaMainLand*/) {
        OnUnhandled();
    }
    virtual void OnInitializeFinish(const std::string&) { OnUnhandled(); }
    // The callback is dropped by default, and with a void result the caller is not told that no
    // answer will come.
    virtual void LoadConfig(const ConfigCallback&) { OnUnhandled(); }
    virtual void OnConfigLoaded(const std::string&) { OnUnhandled(); }
    virtual void OnLoadConfigFailed(const std::string&) { OnUnhandled(); }

    // Sign-in and binding. A request tells whether the device will answer it, so that nobody waits in vain.
    virtual bool Login(const LoginCallback&) { return Unhandled(false); }
    virtual void OnLogin(const std::string&) { OnUnhandled(); }
    // Returns the error for the caller to pass on. The default ignores the text and gives Unknown.
    virtual OrvSdkAccountError OnLoginFailed(const std::string&) { return Unhandled(OrvSdkAccountError::Unknown); }
    virtual void OnLoginSessionExpired(const std::string&) { OnUnhandled(); }

    // By default the callback is neither kept nor called. On false the caller must end the sign-in
    // itself.
    virtual bool LoginByGameCenterStep1(const LoginCallback&) { return Unhandled(false); }
    // Takes an account id, although step 1 answers with a profile. Google and Facebook take the
    // profile here.
    virtual bool LoginByGameCenterStep2(const std::string& /*orvId*/, const LoginCallback& /*callback*/) {
        return Unhandled(false);
    }
    // The default is an empty profile, not an error, so a caller cannot tell from the type that
    // nothing was read.
    virtual ORVThirdPartyAuthorizationProfile OnLoginGameCenterStep1(const std::string&) {
        return Unhandled(ORVThirdPartyAuthorizationProfile());
    }
    virtual void OnLoginGameCenterStep2(const std::string&) { OnUnhandled(); }
    virtual OrvSdkAccountError OnLoginGameCenterFailed(const std::string&) {
        return Unhandled(OrvSdkAccountError::Unknown);
    }
    // Binding ends in one of three answers: success, cancel or failure. Just the failure carries a
    // reason back.
    virtual bool BindGameCenterAccount(const BindCallback&) { return Unhandled(false); }
    virtual void OnBindGameCenter(const std::string&) { OnUnhandled(); }
    virtual void OnBindGameCenterCancel(const std::string&) { OnUnhandled(); }
    virtual BindFailedReason OnBindGameCenterFailed(const std::string&) { return Unhandled(UnknownBindFailure()); }

    virtual bool LoginByGoogleStep1(const LoginCallback&) { return Unhandled(false); }
    // Expects the profile that OnLoginGoogleStep1 returned, so the steps must run in that order.
    virtual bool LoginByGoogleStep2(const ORVThirdPartyAuthorizationProfile& /*profile*/,
                                    const LoginCallback& /*callback*/) {
        return Unhandled(false);
    }
    virtual ORVThirdPartyAuthorizationProfile OnLoginGoogleStep1(const std::string&) {
        return Unhandled(ORVThirdPartyAuthorizationProfile());
    }
    virtual void OnLoginGoogleStep2(const std::string&) { OnUnhandled(); }
    // Cancelling is kept apart from failing and returns no error code.
    virtual void OnLoginGoogleCancel(const std::string&) { OnUnhandled(); }
    virtual OrvSdkAccountError OnLoginGoogleFailed(const std::string&) {
        return Unhandled(OrvSdkAccountError::Unknown);
    }
    virtual bool BindGoogleAccount(const BindCallback&) { return Unhandled(false); }
    virtual void OnBindGoogle(const std::string&) { OnUnhandled(); }
    virtual void OnBindGoogleCancel(const std::string&) { OnUnhandled(); }
    virtual BindFailedReason OnBindGoogleFailed(const std::string&) { return Unhandled(UnknownBindFailure()); }

    // Follows the same two steps as Google, with the profile handed from the first answer to the
    // second request.
    virtual bool LoginByFacebookStep1(const LoginCallback&) { return Unhandled(false); }
    virtual bool LoginByFacebookStep2(const ORVThirdPartyAuthorizationProfile& /*profile*/,
                                      const LoginCallback& /*callback*/) {
        return Unhandled(false);
    }
    virtual ORVThirdPartyAuthorizationProfile OnLoginFacebookStep1(const std::string&) {
        return Unhandled(ORVThirdPartyAuthorizationProfile());
    }
    virtual void OnLoginFacebookStep2(const std::string&) { OnUnhandled(); }
    virtual OrvSdkAccountError OnLoginFacebookFailed(const std::string&) {
        return Unhandled(OrvSdkAccountError::Unknown);
    }
    virtual void OnLoginFacebookCancel(const std::string&) { OnUnhandled(); }
    virtual bool BindFacebookAccount(const BindCallback&) { return Unhandled(false); }
    virtual void OnBindFacebook(const std::string&) { OnUnhandled(); }
    virtual BindFailedReason OnBindFacebookFailed(const std::string&) { return Unhandled(UnknownBindFailure()); }
    virtual void OnBindFacebookCancel(const std::string&) { OnUnhandled(); }

    // Also two steps, but the first answer returns nothing, and the second request takes an
    // account id in place of a profile.
    virtual bool LoginByGuestStep1(const LoginCallback&) { return Unhandled(false); }
    virtual bool LoginByGuestStep2(const std::string& /*orvId*/, const LoginCallback& /*callback*/) {
        return Unhandled(false);
    }
    virtual void OnLoginGuestStep1(const std::string&) { OnUnhandled(); }
    virtual void OnLoginGuestStep2(const std::string&) { OnUnhandled(); }
    virtual OrvSdkAccountError OnLoginGuestFailed(const std::string&) { return Unhandled(OrvSdkAccountError::Unknown); }

    // A single step, with neither a cancel answer nor a binding request of its own.
    virtual bool LoginByEmail(const std::string& /*email*/, const std::string& /*password*/,
                              const LoginCallback& /*callback*/) {
        return Unhandled(false);
    }
    virtual void OnLoginEmail(const std::string&) { OnUnhandled(); }
    virtual OrvSdkAccountError OnLoginEmailFailed(const std::string&) { return Unhandled(OrvSdkAccountError::Unknown); }

    // Gives no direct result: the answer comes through OnCheckAccountIsBoundResult. By default
    // none comes, and the caller is not told.
    virtual void CheckAccountIsBound(const ThirdAccountType&) { OnUnhandled(); }
    virtual void OnCheckAccountIsBoundResult(const std::string&) { OnUnhandled(); }

    // The account.
    virtual void LoadUserProfile(const UserProfileCallback&) { OnUnhandled(); }
    // Has no default even though LoadUserProfile has one, so a layer without profiles must still
    // define it. The same goes for the other methods that read a json answer.
    virtual ORVUserProfile OnUserProfileLoaded(const std::string& json) = 0;
    virtual void OnUserProfileLoadFailed(const std::string&) { OnUnhandled(); }
    virtual void SetRealNameVerificationEnable(bool) { OnUnhandled(); }
    virtual void VerifyRealName(const Engine::Callback<void()>&) { OnUnhandled(); }
    virtual void OnRealNamePanelClose() { OnUnhandled(); }
    virtual void RequestRealNameVerification(const RealNameVertificationCallback&) { OnUnhandled(); }
    virtual ORVRealNameVerification OnRealNameVerificationLoaded(const std::string& json) = 0;
    virtual void OnRealNameVertificationFailed(const std::string&) { OnUnhandled(); }
    virtual void SetServerId(const std::string&) { OnUnhandled(); }
    virtual void InvalidateCurrentSession() { OnUnhandled(); }

    virtual void Translate(int /*key*/, const std::string& /*targetLanguage*/, const std::string& /*source*/) {
        OnUnhandled();
    }
    virtual void CancelTranslate(int) { OnUnhandled(); }
    // Success and failure both return a TranslateResult, so the caller can handle them alike.
    virtual TranslateResult OnTranslateFinish(const std::string& json) = 0;
    virtual TranslateResult OnTranslateFailed(const std::string& json) = 0;

    virtual void PushLocalNotify(int /*id*/, const Core::DateTime& /*dateTime*/, const std::string& /*title*/,
                                 const std::string& /*content*/) {
        OnUnhandled();
    }
    virtual void CancelNotify(int) { OnUnhandled(); }
    virtual void CancelAllNotify() { OnUnhandled(); }
    virtual void SetNotifyEnableAll(bool) { OnUnhandled(); }
    virtual void SetNotifyEnable(int /*id*/, bool /*enable*/) { OnUnhandled(); }
    // False stands for switched off as well as for not supported. A caller that needs the
    // difference has to learn it through OnUnhandled.
    virtual bool IsNotifyEnableAll() const { return Unhandled(false); }
    virtual bool IsNotifyEnable(int) const { return Unhandled(false); }

    virtual void LoadAgreementSigningFile(const std::vector<int>&) { OnUnhandled(); }
    // Loading and signing are separate requests with answers of their own. Just the two loading
    // answers return data.
    virtual ORVAgreementSigningFile OnAgreementSigningFileLoaded(const std::string& json) = 0;
    virtual void OnAgreementSigningFileLoadFailed(const std::string&) { OnUnhandled(); }
    virtual void SignAgreementFile() { OnUnhandled(); }
    virtual void OnSignAgreementFinished() { OnUnhandled(); }
    virtual void OnSignAgreementFailed(const std::string&) { OnUnhandled(); }
    virtual void LoadAssignedAgreements() { OnUnhandled(); }
    virtual ORVAssignedAgreements OnAssignedAgreementsLoaded(const std::string& json) = 0;
    virtual void OnLoadAssignedAgreementsFailed(const std::string&) { OnUnhandled(); }

    // Returns an empty string without calling OnUnhandled, unlike GetLiveChatURL, so a layer that
    // logs there stays silent about this one.
    virtual std::string GetServiceURL() const { return {}; }
    // The string is spelled out because Unhandled deduces its return type from the argument, which
    // empty braces would not allow.
    virtual std::string GetLiveChatURL() const { return Unhandled(std::string()); }
    virtual void ExportLanguageTextToDevice(const std::string& /*key*/, const std::string& /*text*/) { OnUnhandled(); }
    virtual void ExportNotificationSettings(const std::string&) { OnUnhandled(); }
    virtual void ExportNotificationIcon(int /*iconId*/, const std::string& /*path*/) { OnUnhandled(); }
    virtual void BugReport(const std::string& /*version*/, const std::string& /*summary*/) { OnUnhandled(); }

    // The details are optional: no value and an empty map are different things, and an overrider
    // has to accept both.
    virtual void SendAppsFlyerEvent(const std::string& /*eventName*/,
                                    const std::optional<EventParameters>& /*details*/) {
        OnUnhandled();
    }
    virtual void SendFacebookEvent(const std::string& /*eventName*/,
                                   const std::optional<EventParameters>& /*details*/) {
        OnUnhandled();
    }
    // Overload with a value to be summed or averaged. A layer that overrides just one of the two
    // hides the other from calls made on the layer's own type, though not from calls through this
    // interface.
    virtual void SendFacebookEvent(const std::string& /*eventName*/, double /*value*/,
                                   const std::optional<EventParameters>& /*details*/) {
        OnUnhandled();
    }
    virtual void StartAppsFlyerTracking(const std::string&) { OnUnhandled(); }

    virtual void IsVideoSupported(const std::string&) { OnUnhandled(); }
    // Does nothing and does not report it through OnUnhandled either.
    virtual void MailTo(const std::string&) {}

protected:
    /// Called for each operation that the layer does not override.
    virtual void OnUnhandled() const {}

    // Meant for layers to call, for instance from their OnUnhandled. The default OnUnhandled logs
    // nothing.
    static void LogNotSupported();
    // Builds a fresh value at each call, so a caller may change its copy.
    static BindFailedReason UnknownBindFailure();

private:
    // Lets a default body report the call and return its fallback in one expression. It is const
    // so that queries such as IsNotifyEnable can use it, which is why OnUnhandled is const too.
    template <class Answer>
    Answer Unhandled(Answer answer) const {
        // Virtual, so the layer's own override runs here, before the fallback is returned.
        OnUnhandled();
        return answer;
    }
};

}  // namespace OrvSdk

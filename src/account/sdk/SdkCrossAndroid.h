/*
 * Declares the Android side of the SDK layer, which adds to SdkCrossDevice the requests to the
 * activity and the reading of Android's own answers. Session, config and the init flag live in the
 * base class; the only member here is a reference to the device's classes. Requests go out through
 * the first group of overrides, and their outcomes come in through the On... group as text. A
 * caller should ask IsAvailable before it builds and initializes an object.
 */
#pragma once

#include "account/sdk/SdkCrossDevice.h"

namespace Engine {
// A forward declaration is enough, because the header only holds a reference; the source file
// includes the full type.
class DeviceClasses;
}

namespace OrvSdk {

/// Calls the SDK through the methods of the device's current activity.
class SdkCrossAndroid : public SdkCrossDevice {
public:
    SdkCrossAndroid();
    /// Whether the device has the SDK.
    static bool IsAvailable();

    // The only request that carries the secret key. OnInitializeFinish of the base class marks its
    // end, so IsInitFinished can still be false when this returns.
    void Initialize(const std::string& gameId, const std::string& secretKey, bool chinaMainLand) override;
    void LoadConfig(const ConfigCallback& callback) override;
    bool Login(const LoginCallback& callback) override;
    // First of two steps: it leads to a profile, or to an error from OnLoginGoogleFailed, but not
    // yet to a session.
    bool LoginByGoogleStep1(const LoginCallback& callback) override;
    bool LoginByGoogleStep2(const ORVThirdPartyAuthorizationProfile& profile, const LoginCallback& callback) override;
    bool BindGoogleAccount(const BindCallback& callback) override;
    bool LoginByFacebookStep1(const LoginCallback& callback) override;
    // Expects the profile that OnLoginFacebookStep1 returned.
    bool LoginByFacebookStep2(const ORVThirdPartyAuthorizationProfile& profile, const LoginCallback& callback) override;
    bool BindFacebookAccount(const BindCallback& callback) override;
    bool LoginByGuestStep1(const LoginCallback& callback) override;
    bool LoginByGuestStep2(const std::string& orvId, const LoginCallback& callback) override;
    bool LoginByEmail(const std::string& email, const std::string& password, const LoginCallback& callback) override;
    void CheckAccountIsBound(const ThirdAccountType& type) override;
    void LoadUserProfile(const UserProfileCallback& callback) override;
    void SetRealNameVerificationEnable(bool enable) override;
    void VerifyRealName(const Engine::Callback<void()>& callback) override;
    void RequestRealNameVerification(const RealNameVertificationCallback& callback) override;
    void SetServerId(const std::string& serverId) override;
    void InvalidateCurrentSession() override;
    void Translate(int key, const std::string& targetLanguage, const std::string& source) override;
    void PushLocalNotify(int id, const Core::DateTime& dateTime, const std::string& title,
                         const std::string& content) override;
    void CancelNotify(int id) override;
    void SetNotifyEnableAll(bool enable) override;
    void SetNotifyEnable(int id, bool enable) override;
    // The two notification queries and the two URL getters wait for the activity's answer, so
    // their cost is that of a call to the device.
    bool IsNotifyEnableAll() const override;
    bool IsNotifyEnable(int id) const override;
    void LoadAgreementSigningFile(const std::vector<int>& agreementIds) override;
    void SignAgreementFile() override;
    void LoadAssignedAgreements() override;
    std::string GetServiceURL() const override;
    std::string GetLiveChatURL() const override;
    void ExportLanguageTextToDevice(const std::string& key, const std::string& text) override;
    void ExportNotificationSettings(const std::string& json) override;
    void ExportNotificationIcon(int iconId, const std::string& path) override;
    void BugReport(const std::string& version, const std::string& summary) override;
    // Without details the event is still sent, with an empty text in their place.
    void SendAppsFlyerEvent(const std::string& eventName, const std::optional<EventParameters>& details) override;
    void SendFacebookEvent(const std::string& eventName, const std::optional<EventParameters>& details) override;
    // Beware of overload choice: a number as the second argument selects this form, and details
    // alone select the one above.
    void SendFacebookEvent(const std::string& eventName, double value,
                           const std::optional<EventParameters>& details) override;
    void StartAppsFlyerTracking(const std::string& gameId) override;
    void IsVideoSupported(const std::string& filePath) override;
    void MailTo(const std::string& address) override;

    // This and the six methods after it each overwrite the session. If the text is broken, the
    // exception reaches their caller and the old session remains.
    void OnLogin(const std::string& json) override;
    void OnLoginGoogleStep2(const std::string& json) override;
    void OnLoginFacebookStep2(const std::string& json) override;
    void OnLoginGuestStep2(const std::string& json) override;
    void OnLoginEmail(const std::string& json) override;
    void OnBindGoogle(const std::string& json) override;
    void OnBindFacebook(const std::string& json) override;
    // Returns a profile by value and keeps no copy, so the caller has to hold it until step 2.
    ORVThirdPartyAuthorizationProfile OnLoginGoogleStep1(const std::string& json) override;
    ORVThirdPartyAuthorizationProfile OnLoginFacebookStep1(const std::string& json) override;
    OrvSdkAccountError OnLoginFailed(const std::string& reason) override;
    OrvSdkAccountError OnLoginGoogleFailed(const std::string& reason) override;
    OrvSdkAccountError OnLoginFacebookFailed(const std::string& reason) override;
    OrvSdkAccountError OnLoginGuestFailed(const std::string& reason) override;
    OrvSdkAccountError OnLoginEmailFailed(const std::string& reason) override;
    // The returned reason is worked out on this side, from the code and message in the JSON.
    BindFailedReason OnBindGoogleFailed(const std::string& json) override;
    BindFailedReason OnBindFacebookFailed(const std::string& json) override;
    void OnRealNameVertificationFailed(const std::string& reason) override;
    // Overrides the base version only to log the text; the parsing stays there.
    ORVAssignedAgreements OnAssignedAgreementsLoaded(const std::string& json) override;

    // This platform has no Game Center.
    bool LoginByGameCenterStep1(const LoginCallback& callback) override;
    bool LoginByGameCenterStep2(const std::string& orvId, const LoginCallback& callback) override;
    bool BindGameCenterAccount(const BindCallback& callback) override;
    void OnBindGameCenter(const std::string& json) override;
    void OnBindGameCenterCancel(const std::string& reason) override;
    // Returns the general unknown failure without reading the text.
    BindFailedReason OnBindGameCenterFailed(const std::string& json) override;

private:
    // The converters need no object state, which is why they are static; each result depends on
    // its argument alone.
    static OrvSdkAccountError ConvertToOrvSdkAccountError(const std::string& reason);
    static BindFailedReason ConvertToBindFailedReason(const std::string& json);

    // Not owned, and never rebound after construction. As a reference member it also rules out
    // assigning one object of this class to another.
    Engine::DeviceClasses& _currentActivity;
};

}  // namespace OrvSdk

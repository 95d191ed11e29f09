#pragma once

#include <chrono>
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "account/sdk/EventParameters.h"
#include "account/sdk/OrvSdkCallbacks.h"
#include "core/singleton/Singleton.h"
#include "core/types/DateTime.h"
#include "core/types/Stopwatch.h"
#include "engine/loop/Routine.h"
#include "ui/loading/LoadingMaskManager.h"

namespace OrvSdk {

class ISdkCrossPlatfrom;
class ReportLogs;

/// The game's one way to the maker's SDK on the device: accounts, remote configuration, real names, translation, local
/// notifications, agreements and attribution.
///
/// A request returns at once. The device answers later through the operations that begin with On, which pass the answer
/// to the callbacks of the newest request of that kind. While a sign-in waits, the loading mask is shown.
///
/// A device that stays silent for LongestSilence has failed. Only where it asks the player, who may take his time, does
/// the request stay open, without the mask.
class OrvSdkCross : public Singleton<OrvSdkCross> {
public:
    static constexpr std::chrono::seconds LongestSilence{30};

    OrvSdkCross();
    ~OrvSdkCross() override;

    // Start-up.
    void Initialize(std::uint64_t gameId, bool chinaMainLand);
    bool IsInitFinished() const;
    /// Begins to report exceptions. Doing so again changes nothing.
    void InitOnce();
    void LoadConfig(const ConfigCallback& callback);
    /// All empty until it is loaded.
    ORVAppConfig CurrentAppConfig() const;

    // Sign-in. An outside account or a guest signs in by two steps: the first authorises and tells the account, the
    // second signs in.
    /// As the SDK chooses.
    void Login(const LoginCallback& callback);
    void LoginByGameCenterStep1(const LoginCallback& callback);
    void LoginByGameCenterStep2(const std::string& orvId, const LoginCallback& callback);
    void LoginByGoogleStep1(const LoginCallback& callback);
    void LoginByGoogleStep2(const ORVThirdPartyAuthorizationProfile& profile, const LoginCallback& callback);
    void LoginByFacebookStep1(const LoginCallback& callback);
    void LoginByFacebookStep2(const ORVThirdPartyAuthorizationProfile& profile, const LoginCallback& callback);
    void LoginByGuestStep1(const LoginCallback& callback);
    void LoginByGuestStep2(const std::string& orvId, const LoginCallback& callback);
    void LoginByEmail(const std::string& email, const std::string& password, const LoginCallback& callback);
    void BindGameCenterAccount(const BindCallback& callback);
    void BindGoogleAccount(const BindCallback& callback);
    void BindFacebookAccount(const BindCallback& callback);
    void HideLoadingMask();

    // The account.
    /// Empty until somebody has signed in.
    std::string OrvId() const;
    ORVAccountSession CurrentSession() const;
    void InvalidateCurrentSession();
    /// Tells the SDK on which game server the account plays.
    void SetServerId(const std::string& serverId);
    void LoadUserProfile(const UserProfileCallback& callback);
    /// The last one loaded since the last sign-in.
    const std::optional<ORVUserProfile>& LastUserProfile() const { return _lastUserProfile; }

    // Real names.
    void SetRealNameVerificationEnable(bool enable);
    /// Opens the SDK's panel; the callback hears that it closed.
    void VerifyRealName(const Engine::Callback<void()>& callback);
    void RequestRealNameVertification(const RealNameVertificationCallback& callback = {});
    /// The last one loaded since the last sign-in.
    const std::optional<ORVRealNameVerification>& LastRealNameVertification() const {
        return _lastRealNameVertification;
    }

    // Agreements.
    using AgreementFileCallback =
        Engine::Callback<void(bool success, const ORVAgreementSigningFile& file, const std::string& reason)>;
    using SignAgreementCallback = Engine::Callback<void(bool success, const std::string& reason)>;
    void LoadAgreementSigningFile(const AgreementFileCallback& callback, const std::vector<int>& agreementIds = {});
    void SignAgreementFile(const SignAgreementCallback& callback);
    void LoadAssignedAgreements();
    const ORVAssignedAgreements& AssignedAgreements() const { return _assignedAgreements; }

    // Translation by machine.
    using TranslateCallback = Engine::Callback<void(int key, const TranslateResult& result)>;
    /// Answers the key of the request. A result with a reason failed.
    int Translate(const std::string& targetLanguage, const std::string& source, const TranslateCallback& callback);
    void CancelTranslate(int key);

    // Local notifications.
    void PushLocalNotify(int id, const Core::DateTime& dateTime, const std::string& title, const std::string& content);
    void CancelNotify(int id);
    void CancelAllNotify();
    void SetNotifyEnableAll(bool enable);
    void SetNotifyEnable(int id, bool enable);
    bool IsNotifyEnableAll() const;
    bool IsNotifyEnable(int id) const;

    // What the SDK needs to show notifications while the game does not run.
    void ExportLanguageTextToDevice(const std::string& key, const std::string& text);
    void ExportNotificationSettings(const std::string& json);
    void ExportNotificationIcon(int iconId, const std::string& path);

    // Services of the device.
    std::string GetServiceURL() const;
    std::string GetLivechatURL() const;
    void MailTo(const std::string& address);
    /// One check at a time; the answer may never come, so after 3 s a new one takes its place.
    void IsVideoSupported(const std::string& filePath, const Engine::Callback<void(bool supported)>& callback);

    // Attribution and app events.
    void StartAppsFlyerTracking(const std::string& gameId);
    void SendAppsFlyerEvent(const std::string& eventName, const std::optional<EventParameters>& details = {});
    /// Sends the event unless this device has done so before, for this account when the user is tracked. Answers
    /// whether it was sent.
    bool SendAppsFlyerEventWhenNeverSent(const std::string& eventName, bool trackingUser,
                                         const std::optional<EventParameters>& details = {});
    /// The same, and tells Facebook of an unlocked achievement.
    bool SendAFBUnlockEventWhenNeverSent(const std::string& eventName, bool trackingUser,
                                         const std::optional<EventParameters>& details = {});
    /// The events of a completed sign-in: sign-up, return on the second day, first launch of the day.
    void SendAppsFlyerLoginEvent();
    void SendFacebookEvent(const std::string& eventName, const std::optional<EventParameters>& details = {});
    void SendFacebookEvent(const std::string& eventName, double value,
                           const std::optional<EventParameters>& details = {});

    static void DebugLog(const std::string& text);

    /// The SDK's id of this installation, in decimal.
    std::string GameId;

    // Answers of the device, which calls them by name.
    void OnInitializeFinish(const std::string& text);
    void OnConfigLoaded(const std::string& json);
    void OnLoadConfigFailed(const std::string& reason);

    void OnLogin(const std::string& json);
    void OnLoginFailed(const std::string& reason);
    void OnLoginSessionExpired(const std::string& reason);
    void OnLoginGameCenterStep1(const std::string& json);
    void OnLoginGameCenterStep2(const std::string& json);
    void OnLoginGameCenterFailed(const std::string& reason);
    void OnLoginGoogleStep1(const std::string& json);
    void OnLoginGoogleStep2(const std::string& json);
    void OnLoginGoogleCancel(const std::string& reason);
    void OnLoginGoogleFailed(const std::string& reason);
    void OnLoginFacebookStep1(const std::string& json);
    void OnLoginFacebookStep2(const std::string& json);
    void OnLoginFacebookCancel(const std::string& reason);
    void OnLoginFacebookFailed(const std::string& reason);
    void OnLoginGuestStep1(const std::string& orvId);
    void OnLoginGuestStep2(const std::string& json);
    void OnLoginGuestFailed(const std::string& reason);
    void OnLoginEmail(const std::string& json);
    void OnLoginEmailFailed(const std::string& reason);

    void OnBindGameCenter(const std::string& json);
    void OnBindGameCenterCancel(const std::string& reason);
    void OnBindGameCenterFailed(const std::string& json);
    void OnBindGoogle(const std::string& json);
    void OnBindGoogleCancel(const std::string& reason);
    void OnBindGoogleFailed(const std::string& json);
    void OnBindFacebook(const std::string& json);
    void OnBindFacebookCancel(const std::string& reason);
    void OnBindFacebookFailed(const std::string& json);

    void OnUserProfileLoaded(const std::string& json);
    void OnUserProfileLoadFailed(const std::string& reason);
    void OnRealNamePanelClose();
    void OnRealNameVerificationLoaded(const std::string& json);
    void OnRealNameVerificationFailed(const std::string& reason);
    void OnTranslateFinish(const std::string& json);
    void OnTranslateFailed(const std::string& json);
    void OnAgreementSigningFileLoaded(const std::string& json);
    void OnAgreementSigningFileLoadFailed(const std::string& reason);
    void OnSignAgreementFinished();
    void OnSignAgreementFailed(const std::string& reason);
    void OnAssignedAgreementsLoaded(const std::string& json);
    void OnLoadAssignedAgreementsFailed(const std::string& reason);
    void OnVideoChecked(const std::string& text);

    // Attribution data, which the game has no use for.
    void OnReceiveConversionData(const std::string& json);
    void OnReceiveConversionDataFailure(const std::string& error);
    void OnAppOpenAttribution(const std::string& json);
    void OnAppOpenAttributionFailure(const std::string& error);

    /// Reports the exceptions that were logged.
    void OnFrame() override;

private:
    /// Shows the loading mask until the device answers the request, which tells whether that will happen.
    void ShowMaskFor(const char* key, const std::function<bool()>& request,
                     const std::function<void()>& onSilence = {});
    /// Until the wait is stopped or begins anew.
    void AwaitAnswer(Engine::RoutineHandle& wait, std::function<void()> onSilence);
    void CompleteLogin();
    void FailLogin(OrvSdkAccountError error, const std::string& reason);
    void CompleteTranslation(const TranslateResult& result);

    const std::unique_ptr<ISdkCrossPlatfrom> _crossPlatfrom;
    Utility::LoadingMaskManager::Request _maskReq;
    Engine::RoutineHandle _maskWait, _profileWait, _agreementFileWait, _signingWait;
    int _key = 0;  ///< of the last translation
    std::map<int, TranslateCallback> _keyToActionDic;
    const std::unique_ptr<ReportLogs> _reportLogs;

    LoginCallback _loginCallback;
    BindCallback _bindCallback;
    std::vector<ConfigCallback> _loadConfigCallbacks;
    UserProfileCallback _userProfileCallback;
    RealNameVertificationCallback _realNameVertificationCallback;
    Engine::Callback<void()> _verifyRealNameCallback;
    Engine::Callback<void(bool)> _checkVideoCallback;
    Core::Stopwatch _sinceVideoCheck;
    AgreementFileCallback _agreementFileCallback;
    SignAgreementCallback _signAgreementCallback;

    std::optional<ORVUserProfile> _lastUserProfile;
    std::optional<ORVRealNameVerification> _lastRealNameVertification;
    ORVAssignedAgreements _assignedAgreements;
};

}  // namespace OrvSdk

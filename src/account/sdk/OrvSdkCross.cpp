/*
 * The facade through which the game reaches the SDK; it passes requests to one platform layer,
 * chosen when the component is built. A request that is answered later stores its callback before
 * it calls the layer, and the matching answer method calls that callback. Logins and binds run
 * through ShowMaskFor, which adds a loading mask and a timer, while profile, agreement file and
 * signing requests use AwaitAnswer for a timer alone. OnFrame passes the entries gathered by
 * ReportLogs to the layer as bug reports.
 */
#include "account/sdk/OrvSdkCross.h"

#include "account/sdk/OrvGameId.h"
#include "account/sdk/ReportLogs.h"
#include "account/sdk/SdkCrossAndroid.h"
#include "account/sdk/SdkCrossNotSupport.h"
#include "core/log/Debug.h"
#include "engine/device/Device.h"
#include "engine/script/Hotfix.h"

namespace OrvSdk {

ENGINE_COMPONENT(OrvSdkCross);

namespace {

using CommonUtility::Debug;
using Utility::Log::LogTagEx;

// Gives a layer in either case, SdkCrossNotSupport being the fallback, which is why the methods
// below call _crossPlatfrom without a null check.
std::unique_ptr<ISdkCrossPlatfrom> CreateLayer() {
    if (SdkCrossAndroid::IsAvailable()) return std::make_unique<SdkCrossAndroid>();
    return std::make_unique<SdkCrossNotSupport>();
}

constexpr const char* NoAnswer = "The device does not answer";

// Takes the function by value, because a coroutine keeps its parameters in its own frame. A
// reference could point to something long gone when the wait ends.
Engine::Routine EndSilence(std::function<void()> onSilence) {
    // Stopping the routine's handle during this wait is what keeps onSilence from being called.
    co_await Engine::RealSeconds(OrvSdkCross::LongestSilence.count());
    onSilence();
}

}  // namespace

OrvSdkCross::OrvSdkCross()
    : _crossPlatfrom(CreateLayer()), _reportLogs(std::make_unique<ReportLogs>(Engine::Runtime::Current().GetLog())) {}

OrvSdkCross::~OrvSdkCross() = default;

void OrvSdkCross::OnFrame() {
    HOTFIX(OnFrame);
    const std::string& version = Engine::Service<Engine::Device>().facts.applicationVersion;
    for (const auto& [condition, stacktrace] : _reportLogs->Take()) {
        // The try block is inside the loop, so one entry that cannot be reported does not hold
        // back the rest.
        try {
            _crossPlatfrom->BugReport(version, Core::Format("condition: {0} stacktrace: {1}", condition, stacktrace));
        } catch (const std::exception& error) {
            // Logged as an exception it would be reported in the next frame, and so on for ever.
            Debug::LogErrorFormat("An exception could not be reported: {0}", error.what(), LogTagEx::OrvSdk);
        }
    }
}

// The id is kept as text in GameId, but its key is looked up by number. For an unknown id the key
// is an empty string, and the layer is initialised all the same.
void OrvSdkCross::Initialize(std::uint64_t gameId, bool chinaMainLand) {
    HOTFIX(Initialize, gameId, chinaMainLand);
    GameId = std::to_string(gameId);
    _crossPlatfrom->Initialize(GameId, OrvGameId::GetSecretKey(gameId), chinaMainLand);
}

bool OrvSdkCross::IsInitFinished() const {
    HOTFIX(IsInitFinished);
    return _crossPlatfrom->IsInitFinished();
}

// Starts the log collection that OnFrame reads from. The layer is set up separately, by
// Initialize.
void OrvSdkCross::InitOnce() {
    HOTFIX(InitOnce);
    _reportLogs->Start();
}

void OrvSdkCross::LoadConfig(const ConfigCallback& callback) {
    HOTFIX(LoadConfig, callback);
    // Added before the layer is called, so that an answer given during that call finds it. Two
    // requests made before the first answer are both served by it.
    _loadConfigCallbacks.push_back(callback);
    _crossPlatfrom->LoadConfig(callback);
}

ORVAppConfig OrvSdkCross::CurrentAppConfig() const {
    HOTFIX(CurrentAppConfig);
    return _crossPlatfrom->AppConfig();
}

// The only login that reports silence as a failure. The others leave the timer to remove the mask.
void OrvSdkCross::Login(const LoginCallback& callback) {
    HOTFIX(Login, callback);
    _loginCallback = callback;
    // The request may capture by reference, because ShowMaskFor runs it before returning. The
    // silence function runs later, when callback may be gone, and so captures only this.
    ShowMaskFor(
        "SdkDefaultLogin", [&] { return _crossPlatfrom->Login(callback); }, [this] { OnLoginFailed(NoAnswer); });
}

// Starts the first of two steps, answered by OnLoginGameCenterStep1. There is one login slot, so a
// newer login request of whatever kind replaces the callback stored here.
void OrvSdkCross::LoginByGameCenterStep1(const LoginCallback& callback) {
    HOTFIX(LoginByGameCenterStep1, callback);
    _loginCallback = callback;
    ShowMaskFor("SdkGameCenterLogin1", [&] { return _crossPlatfrom->LoginByGameCenterStep1(callback); });
}

// Needs the orvId again and a callback of its own, which takes the place of the one from step one.
void OrvSdkCross::LoginByGameCenterStep2(const std::string& orvId, const LoginCallback& callback) {
    HOTFIX(LoginByGameCenterStep2, orvId, callback);
    _loginCallback = callback;
    ShowMaskFor("SdkGameCenterLogin2", [&] { return _crossPlatfrom->LoginByGameCenterStep2(orvId, callback); });
}

void OrvSdkCross::LoginByGoogleStep1(const LoginCallback& callback) {
    HOTFIX(LoginByGoogleStep1, callback);
    _loginCallback = callback;
    ShowMaskFor("SdkGoogleLogin1", [&] { return _crossPlatfrom->LoginByGoogleStep1(callback); });
}

// Takes the whole profile that step one delivered, where Game Center and guest logins go on with
// the id alone.
void OrvSdkCross::LoginByGoogleStep2(const ORVThirdPartyAuthorizationProfile& profile, const LoginCallback& callback) {
    HOTFIX(LoginByGoogleStep2, profile, callback);
    _loginCallback = callback;
    ShowMaskFor("SdkGoogleLogin2", [&] { return _crossPlatfrom->LoginByGoogleStep2(profile, callback); });
}

void OrvSdkCross::LoginByFacebookStep1(const LoginCallback& callback) {
    HOTFIX(LoginByFacebookStep1, callback);
    _loginCallback = callback;
    ShowMaskFor("SdkFBLogin1", [&] { return _crossPlatfrom->LoginByFacebookStep1(callback); });
}

void OrvSdkCross::LoginByFacebookStep2(const ORVThirdPartyAuthorizationProfile& profile,
                                       const LoginCallback& callback) {
    HOTFIX(LoginByFacebookStep2, profile, callback);
    _loginCallback = callback;
    ShowMaskFor("SdkFBLogin2", [&] { return _crossPlatfrom->LoginByFacebookStep2(profile, callback); });
}

void OrvSdkCross::LoginByGuestStep1(const LoginCallback& callback) {
    HOTFIX(LoginByGuestStep1, callback);
    _loginCallback = callback;
    ShowMaskFor("SdkGuestLogin1", [&] { return _crossPlatfrom->LoginByGuestStep1(callback); });
}

void OrvSdkCross::LoginByGuestStep2(const std::string& orvId, const LoginCallback& callback) {
    HOTFIX(LoginByGuestStep2, orvId, callback);
    _loginCallback = callback;
    ShowMaskFor("SdkGuestLogin2", [&] { return _crossPlatfrom->LoginByGuestStep2(orvId, callback); });
}

// Has no first step: success arrives in OnLoginEmail and completes the login directly.
void OrvSdkCross::LoginByEmail(const std::string& email, const std::string& password, const LoginCallback& callback) {
    HOTFIX(LoginByEmail, email, password, callback);
    _loginCallback = callback;
    ShowMaskFor("SdkLoginByEmail", [&] { return _crossPlatfrom->LoginByEmail(email, password, callback); });
}

// Binds have their own callback slot but share the mask and its timer with the logins, so starting
// one ends the mask of the other.
void OrvSdkCross::BindGameCenterAccount(const BindCallback& callback) {
    HOTFIX(BindGameCenterAccount, callback);
    _bindCallback = callback;
    ShowMaskFor("SdkBindGameCenter", [&] { return _crossPlatfrom->BindGameCenterAccount(callback); });
}

void OrvSdkCross::BindGoogleAccount(const BindCallback& callback) {
    HOTFIX(BindGoogleAccount, callback);
    _bindCallback = callback;
    ShowMaskFor("SdkBindGoogle", [&] { return _crossPlatfrom->BindGoogleAccount(callback); });
}

void OrvSdkCross::BindFacebookAccount(const BindCallback& callback) {
    HOTFIX(BindFacebookAccount, callback);
    _bindCallback = callback;
    ShowMaskFor("SdkBindFacebook", [&] { return _crossPlatfrom->BindFacebookAccount(callback); });
}

// Mask and timer end together; a timer left running could still report silence for a request that
// was answered. ShowMaskFor calls this before it shows a mask, so both calls must cope with having
// nothing to end.
void OrvSdkCross::HideLoadingMask() {
    HOTFIX(HideLoadingMask);
    _maskWait.Stop();
    _maskReq.Dismiss();
}

std::string OrvSdkCross::OrvId() const {
    HOTFIX(OrvId);
    return _crossPlatfrom->OrvId();
}

ORVAccountSession OrvSdkCross::CurrentSession() const {
    HOTFIX(CurrentSession);
    return _crossPlatfrom->CurrentSession();
}

void OrvSdkCross::InvalidateCurrentSession() {
    HOTFIX(InvalidateCurrentSession);
    _crossPlatfrom->InvalidateCurrentSession();
}

void OrvSdkCross::SetServerId(const std::string& serverId) {
    HOTFIX(SetServerId, serverId);
    _crossPlatfrom->SetServerId(serverId);
}

void OrvSdkCross::LoadUserProfile(const UserProfileCallback& callback) {
    HOTFIX(LoadUserProfile, callback);
    _userProfileCallback = callback;
    // On silence the callbacks are taken out of the slot before the failure is told. An answer
    // that arrives later then finds an empty set, and the caller is not told twice.
    AwaitAnswer(_profileWait, [this] { std::exchange(_userProfileCallback, {}).onUserProfileLoadFailed(NoAnswer); });
    _crossPlatfrom->LoadUserProfile(callback);
}

void OrvSdkCross::SetRealNameVerificationEnable(bool enable) {
    HOTFIX(SetRealNameVerificationEnable, enable);
    _crossPlatfrom->SetRealNameVerificationEnable(enable);
}

// Sets no timer: the callback waits for the panel to close, however long that takes.
void OrvSdkCross::VerifyRealName(const Engine::Callback<void()>& callback) {
    HOTFIX(VerifyRealName, callback);
    _verifyRealNameCallback = callback;
    _crossPlatfrom->VerifyRealName(callback);
}

void OrvSdkCross::RequestRealNameVertification(const RealNameVertificationCallback& callback) {
    HOTFIX(RequestRealNameVertification, callback);
    _realNameVertificationCallback = callback;
    _crossPlatfrom->RequestRealNameVerification(callback);
}

void OrvSdkCross::LoadAgreementSigningFile(const AgreementFileCallback& callback,
                                           const std::vector<int>& agreementIds) {
    HOTFIX(LoadAgreementSigningFile, callback, agreementIds);
    _agreementFileCallback = callback;
    // Passes false, an empty file and the reason, the same form that
    // OnAgreementSigningFileLoadFailed uses, so the caller handles silence like any other failure.
    AwaitAnswer(_agreementFileWait, [this] { std::exchange(_agreementFileCallback, {})(false, {}, NoAnswer); });
    _crossPlatfrom->LoadAgreementSigningFile(agreementIds);
}

void OrvSdkCross::SignAgreementFile(const SignAgreementCallback& callback) {
    HOTFIX(SignAgreementFile, callback);
    _signAgreementCallback = callback;
    // Signing has its own timer, so it neither stops nor restarts the one for loading the file.
    AwaitAnswer(_signingWait, [this] { std::exchange(_signAgreementCallback, {})(false, NoAnswer); });
    _crossPlatfrom->SignAgreementFile();
}

// Takes no callback; the answer ends up in _assignedAgreements. CompleteLogin calls this after
// each successful login.
void OrvSdkCross::LoadAssignedAgreements() {
    HOTFIX(LoadAssignedAgreements);
    _crossPlatfrom->LoadAssignedAgreements();
}

int OrvSdkCross::Translate(const std::string& targetLanguage, const std::string& source,
                           const TranslateCallback& callback) {
    HOTFIX(Translate, targetLanguage, source, callback);
    // A fresh key for each call lets several translations run at once and be answered in any
    // order.
    const int key = ++_key;
    // Stored before the layer is called, so that an answer given within that call finds its entry.
    _keyToActionDic[key] = callback;
    _crossPlatfrom->Translate(key, targetLanguage, source);
    return key;
}

// Only forgets the callback. The layer is not told, and its answer is dropped in
// CompleteTranslation. A key that is unknown or already answered changes nothing.
void OrvSdkCross::CancelTranslate(int key) {
    HOTFIX(CancelTranslate, key);
    _keyToActionDic.erase(key);
}

void OrvSdkCross::PushLocalNotify(int id, const Core::DateTime& dateTime, const std::string& title,
                                  const std::string& content) {
    HOTFIX(PushLocalNotify, id, dateTime, title, content);
    _crossPlatfrom->PushLocalNotify(id, dateTime, title, content);
}

void OrvSdkCross::CancelNotify(int id) {
    HOTFIX(CancelNotify, id);
    _crossPlatfrom->CancelNotify(id);
}

void OrvSdkCross::CancelAllNotify() {
    HOTFIX(CancelAllNotify);
    _crossPlatfrom->CancelAllNotify();
}

void OrvSdkCross::SetNotifyEnableAll(bool enable) {
    HOTFIX(SetNotifyEnableAll, enable);
    _crossPlatfrom->SetNotifyEnableAll(enable);
}

void OrvSdkCross::SetNotifyEnable(int id, bool enable) {
    HOTFIX(SetNotifyEnable, id, enable);
    _crossPlatfrom->SetNotifyEnable(id, enable);
}

bool OrvSdkCross::IsNotifyEnableAll() const {
    HOTFIX(IsNotifyEnableAll);
    return _crossPlatfrom->IsNotifyEnableAll();
}

bool OrvSdkCross::IsNotifyEnable(int id) const {
    HOTFIX(IsNotifyEnable, id);
    return _crossPlatfrom->IsNotifyEnable(id);
}

void OrvSdkCross::ExportLanguageTextToDevice(const std::string& key, const std::string& text) {
    HOTFIX(ExportLanguageTextToDevice, key, text);
    _crossPlatfrom->ExportLanguageTextToDevice(key, text);
}

void OrvSdkCross::ExportNotificationSettings(const std::string& json) {
    HOTFIX(ExportNotificationSettings, json);
    _crossPlatfrom->ExportNotificationSettings(json);
}

void OrvSdkCross::ExportNotificationIcon(int iconId, const std::string& path) {
    HOTFIX(ExportNotificationIcon, iconId, path);
    _crossPlatfrom->ExportNotificationIcon(iconId, path);
}

std::string OrvSdkCross::GetServiceURL() const {
    HOTFIX(GetServiceURL);
    return _crossPlatfrom->GetServiceURL();
}

std::string OrvSdkCross::GetLivechatURL() const {
    HOTFIX(GetLivechatURL);
    return _crossPlatfrom->GetLiveChatURL();
}

void OrvSdkCross::MailTo(const std::string& address) {
    HOTFIX(MailTo, address);
    _crossPlatfrom->MailTo(address);
}

void OrvSdkCross::IsVideoSupported(const std::string& filePath, const Engine::Callback<void(bool)>& callback) {
    HOTFIX(IsVideoSupported, filePath, callback);
    constexpr std::chrono::seconds Patience(3);  // as long as a film waits for its check
    // One check runs at a time. If one started at 0 s is still open, a call at 2 s is refused and
    // its callback is not stored, while a call at 3 s takes over. An answered check has emptied
    // the slot, so the next one need not wait.
    if (_checkVideoCallback && _sinceVideoCheck.Elapsed() < Patience) {
        Debug::LogError("已有正在檢查的影片", LogTagEx::OrvSdk);
        return;
    }
    DebugLog("檢查影片格式");
    _checkVideoCallback = callback;
    _sinceVideoCheck.Restart();
    _crossPlatfrom->IsVideoSupported(filePath);
}

void OrvSdkCross::StartAppsFlyerTracking(const std::string& gameId) {
    HOTFIX(StartAppsFlyerTracking, gameId);
    _crossPlatfrom->StartAppsFlyerTracking(gameId);
}

// Sends on every call. The rule of sending only once lives in SendAppsFlyerEventWhenNeverSent,
// which ends up here.
void OrvSdkCross::SendAppsFlyerEvent(const std::string& eventName, const std::optional<EventParameters>& details) {
    HOTFIX(SendAppsFlyerEvent, eventName, details);
    _crossPlatfrom->SendAppsFlyerEvent(eventName, details);
}

void OrvSdkCross::SendFacebookEvent(const std::string& eventName, const std::optional<EventParameters>& details) {
    HOTFIX(SendFacebookEvent, eventName, details);
    _crossPlatfrom->SendFacebookEvent(eventName, details);
}

void OrvSdkCross::SendFacebookEvent(const std::string& eventName, double value,
                                    const std::optional<EventParameters>& details) {
    HOTFIX(SendFacebookEvent, eventName, value, details);
    _crossPlatfrom->SendFacebookEvent(eventName, value, details);
}

void OrvSdkCross::DebugLog(const std::string& text) {
    HOTFIX_STATIC(OrvSdkCross, DebugLog, text);
    Debug::Log(text, LogTagEx::OrvSdk);
}

// Each handle carries one timer. Starting anew replaces the old one, so silence is measured from
// the latest request and an earlier one no longer reports it.
void OrvSdkCross::AwaitAnswer(Engine::RoutineHandle& wait, std::function<void()> onSilence) {
    wait.Stop();
    wait = StartRoutine(EndSilence(std::move(onSilence)));
}

// Runs a request under a loading mask. The mask ends with the answer, with the timer, or right
// here when the request returns false or throws. Any earlier mask is removed first, so there is
// one at a time.
void OrvSdkCross::ShowMaskFor(const char* key, const std::function<bool()>& request,
                              const std::function<void()>& onSilence) {
    HOTFIX(ShowMaskFor, key, request, onSilence);
    HideLoadingMask();
    // Mask and timer are set up before the request is made, so that an answer given during the
    // request finds both and takes them away.
    _maskReq = Utility::LoadingMaskManager::Instance()->Show(key);
    const std::function<void()> uncover = [this] { HideLoadingMask(); };
    // Without an onSilence of its own, a request has its mask lifted when the time is up. The
    // function given by Login lifts it too, through OnLoginFailed.
    AwaitAnswer(_maskWait, onSilence ? onSilence : uncover);
    try {
        // On false the mask goes at once instead of staying until the timer ends.
        if (!request()) HideLoadingMask();
    } catch (...) {
        // Without this, an exception would leave the mask in place until the timer ran out.
        HideLoadingMask();
        throw;
    }
}

}  // namespace OrvSdk

/*
 * Runs the account panel in two modes: linking an outside account to the current one, or signing
 * in with another. A click handler passes its account type, itself and an SDK bind method to
 * LoginOrBind, which branches on the mode set by Show. Linking first needs the player's profile;
 * if it is absent, it is loaded and the click is run again. The SDK answers through callbacks,
 * which show hints or boxes. A successful sign-in ends in BeginAnew, which takes the game back to
 * its initial scene.
 */
#include "account/screens/binding/ThirdPartySelectPanel.h"

#include <algorithm>

#include "account/login/LoginSteps.h"
#include "account/sdk/OrvSdkCross.h"
#include "app/CommonNames.h"
#include "app/scenes/SceneManager.h"
#include "app/subsystems/SystemManager.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/log/Debug.h"
#include "engine/device/Device.h"
#include "engine/script/Hotfix.h"
#include "player/screens/profile/PlayerAccountPanel.h"
#include "player/system/PlayerSystem.h"
#include "ui/hints/HintManager.h"
#include "ui/messages/MessageBoxManager.h"
#include "ui/windows/UIManager.h"

using OrvSdk::BindCallback;
using OrvSdk::LoginCallback;
using OrvSdk::OrvSdkAccountError;
using OrvSdk::OrvSdkCross;
using OrvSdk::ORVUserBindingProfile;

ENGINE_COMPONENT(ThirdPartySelectPanel);

namespace {

/// Covers the screen while the profile loads. It ends with the callbacks, also when those of a newer request take their
/// place.
struct ProfileMask {
    // Covers the case where the callbacks are dropped without being called; otherwise finish has
    // already dismissed the mask.
    ~ProfileMask() { request.Dismiss(); }
    Utility::LoadingMaskManager::Request request = Utility::LoadingMaskManager::Instance()->Show("LoadUserProfile");
};

}  // namespace

void ThirdPartySelectPanel::Show(ShowType type) {
    HOTFIX(Show, type);
    // Must be set before ShowButtons, which reads it, and before a button is refreshed, since
    // CurrentShowType gives it out.
    _showType = type;
    GetObject().SetActive(true);
    titleText->SetStringKey((type == ShowType::ForBind ? bindingTitle : loginTitle).Get());
    ShowButtons();
}

void ThirdPartySelectPanel::ShowButtons() {
    HOTFIX(ShowButtons);
    using Engine::Platform;
    const Platform platform = Engine::Service<Engine::Device>().facts.platform;
    const bool isAndroid = platform == Platform::Android, isIos = platform == Platform::IOS;
    // For a login on other platforms the buttons and the scrolling stay as they were. Linking goes
    // on there and shows the whole list, because neither platform test below applies.
    if (_showType == ShowType::ForLogin && !isAndroid && !isIos) return;

    // Scrolling starts with the fifth visible button. If the list held five with Game Center among
    // them, Android would show four and keep scrolling off, since 4 > 4 is false.
    constexpr int fitting = 4;
    int visible = 0;
    for (std::size_t index = 0; index < btns.Size(); ++index) {
        ThirdPartySelectButton& button = *btns[index];
        const bool isMissing = (isAndroid && button.loginType == ORVLoginType::APPLEGAMECENTER) ||
                               (isIos && button.loginType == ORVLoginType::GOOGLE_PLAY);
        button.GetObject().SetActive(!isMissing);
        // Hidden buttons are neither counted nor refreshed.
        if (isMissing) continue;
        ++visible;
        button.Refresh();
    }
    scrollRect->SetEnabled(visible > fitting);
}

void ThirdPartySelectPanel::OnGameCenterClick() {
    HOTFIX(OnGameCenterClick);
    // The handler passes itself along so that the whole click can be repeated once the profile has
    // been loaded.
    LoginOrBind(ORVLoginType::APPLEGAMECENTER, &ThirdPartySelectPanel::OnGameCenterClick,
                &OrvSdkCross::BindGameCenterAccount);
}

void ThirdPartySelectPanel::OnGoogleClick() {
    HOTFIX(OnGoogleClick);
    LoginOrBind(ORVLoginType::GOOGLE_PLAY, &ThirdPartySelectPanel::OnGoogleClick, &OrvSdkCross::BindGoogleAccount);
}

void ThirdPartySelectPanel::OnFacebookClick() {
    HOTFIX(OnFacebookClick);
    LoginOrBind(ORVLoginType::FACEBOOK, &ThirdPartySelectPanel::OnFacebookClick, &OrvSdkCross::BindFacebookAccount);
}

void ThirdPartySelectPanel::LoginOrBind(ORVLoginType type, void (ThirdPartySelectPanel::*click)(),
                                        void (OrvSdkCross::*bind)(const BindCallback&)) {
    HOTFIX(LoginOrBind, type, click, bind);
    // A login needs neither the handler nor the bind method; both serve linking alone.
    if (_showType == ShowType::ForLogin) return Login(type);
    // The SDK instance is looked up when the callback runs, not when it is made, because the
    // player's answer may come much later.
    OnThirdPartyBindClick(type, {this, click},
                          {this, [bind](const BindCallback& callback) { (OrvSdkCross::Instance()->*bind)(callback); }});
}

void ThirdPartySelectPanel::OnDeviceClick() {
    HOTFIX(OnDeviceClick);
    if (_showType == ShowType::ForBind)
        Debug::LogWarning("can't bind device by user");
    else if (OrvSdkCross::Instance()->CurrentSession().loginType != ORVLoginType::GUEST)
        Login(ORVLoginType::GUEST);
}

void ThirdPartySelectPanel::OnTwitterClick() {
    HOTFIX(OnTwitterClick);
}

void ThirdPartySelectPanel::OnEmailClick() {
    HOTFIX(OnEmailClick);
}

// Another account.

void ThirdPartySelectPanel::Login(ORVLoginType type) {
    HOTFIX(Login, type);
    LoginCallback callback;
    // The switch of accounts counts as done at step 2, and from there OnLogin restarts the game.
    callback.onLoginStep2 = {this, &ThirdPartySelectPanel::OnLogin};
    callback.onLoginFailed = {this, &ThirdPartySelectPanel::OnLoginFailed};
    callback.onLoginCanceled = {this, &ThirdPartySelectPanel::OnLoginCancel};
    OrvSdk::LoginInSteps(type, callback, {this, &ThirdPartySelectPanel::ShowLoginStep2MsgBox});
}

void ThirdPartySelectPanel::ShowLoginStep2MsgBox(const std::string& orvId,
                                                 const Engine::Callback<void()>& onLoginClick) {
    HOTFIX(ShowLoginStep2MsgBox, orvId, onLoginClick);
    MessageBoxManager::Instance()->Show(OrvSdk::CreateLoginStep2Box(orvId, onLoginClick));
}

void ThirdPartySelectPanel::OnLogin() {
    HOTFIX(OnLogin);
    GetRuntime().StartRoutine(BeginAnew());  // also when this panel closes meanwhile
}

Engine::Routine ThirdPartySelectPanel::BeginAnew() {
    // Being static, the routine holds no pointer to the panel, which it may outlive.
    HOTFIX_STATIC_ROUTINE(ThirdPartySelectPanel, BeginAnew);
    // Both conditions must hold in the same check. With 11 of 12 systems ready it goes on waiting,
    // and so it does with all 12 while a scene change is still running.
    co_await Engine::Until([] {
        const SystemManager& systems = *SystemManager::Instance();
        return systems.ReadySystemCount() == systems.TotalSystemCount() && !SceneManager::Instance()->IsChangingScene();
    });
    auto& windows = *Utility::UI::UIManager::Instance();
    // The old account's windows are closed before the initial scene is requested. MainUI is
    // destroyed by name ahead of the general closing.
    windows.DestroyUI(UIName::MainUI, true, false);
    windows.CloseAllUIScene();
    SceneManager::Instance()->LoadScene(Utility::Scene::SceneType::InitialScene);
}

void ThirdPartySelectPanel::OnLoginFailed(OrvSdkAccountError error, const std::string& code) {
    HOTFIX(OnLoginFailed, error, code);
    // The code is shown for DirectErrorCode alone: "17" gives "{UI_Account_LoginFailed}(17)". Too
    // many Game Center cancels get a box instead of a passing hint.
    if (error == OrvSdkAccountError::DirectErrorCode)
        HintManager::PushHintMessage("{UI_Account_LoginFailed}(" + code + ")");
    else if (error == OrvSdkAccountError::GameCenterCancelTooMuch)
        ShowFailure("{UI_Account_LinkGameCenter}");
    else
        HintManager::PushHintMessage("{UI_Account_LoginFailed}");
}

void ThirdPartySelectPanel::OnLoginCancel(const std::string& reason) {
    HOTFIX(OnLoginCancel, reason);
    Debug::LogWarning("login cancel");
}

// Linking.

void ThirdPartySelectPanel::OnThirdPartyBindClick(ORVLoginType type, const Engine::Callback<void()>& onloaded,
                                                  const Engine::Callback<void(const BindCallback&)>& bind) {
    HOTFIX(OnThirdPartyBindClick, type, onloaded, bind);
    // Both callbacks are checked up front, though each is needed on one path only, so a wrong call
    // is logged at once and not at some later click.
    if (!bind) return Debug::LogError("bind should not be null");
    if (!onloaded) return Debug::LogError("onloaded should not be null");
    const auto& profile = OrvSdkCross::Instance()->LastUserProfile();
    if (!profile) {
        // When the load succeeds, onloaded repeats the click, which comes back here. This relies
        // on LastUserProfile being filled by the time success is reported; otherwise the click
        // would load once more.
        return LoadUserProfile({this, [onloaded](bool isLoaded) {
                                    if (isLoaded)
                                        onloaded();
                                    else
                                        Debug::LogError("load user profile failed");
                                }});
    }
    // A type without an entry in the profile counts as not linked, just like an entry whose
    // hasBound is false.
    const auto binding = std::ranges::find(profile->bindingProfiles, type, &ORVUserBindingProfile::type);
    if (binding != profile->bindingProfiles.end() && binding->hasBound)
        return HintManager::PushHintMessage("{UI_Account_InfoBunded}");

    MessageBoxRequest request = MessageBoxRequest::CreateDefault();
    request.TitleText = "{Message_100011}";
    request.ContentText = "{UI_Account_LinkSuccess}";
    // Cancelling counts as the negative answer, for which no handler is set, so refusing links
    // nothing.
    request.HasNegativeButton = request.IsCancelCallNegative = true;
    request.PositiveText = "{Message_100001}";
    // The bind callback is captured by value because the box outlives this call. A cancel inside
    // the SDK has no handler and so brings no message.
    request.SetOnPositiveClick({this, [this, bind](const auto&) {
                                    bind({.onBound = {this, &ThirdPartySelectPanel::OnBound},
                                          .onBindFailed = {this, &ThirdPartySelectPanel::OnBindFailed},
                                          .onBindCanceled = {}});
                                }});
    MessageBoxManager::Instance()->Show(request);
}

void ThirdPartySelectPanel::LoadUserProfile(const Engine::Callback<void(bool)>& onDone) {
    HOTFIX(LoadUserProfile, onDone);
    // Shared because both callbacks below hold a copy of finish, while a single mask covers the
    // screen.
    const auto mask = std::make_shared<ProfileMask>();
    const auto finish = [mask, onDone](bool isLoaded) {
        // The mask goes before onDone, which may open a box or hint of its own. The destructor
        // dismisses it again later, so Dismiss has to bear a second call.
        mask->request.Dismiss();
        onDone(isLoaded);
    };
    // These callbacks are not tied to the panel, as the mask must come down whatever becomes of
    // it. The onDone inside them brings its own owner.
    OrvSdkCross::Instance()->LoadUserProfile(
        {.onUserProfileLoaded =
             Engine::Callback<void(const OrvSdk::ORVUserProfile&)>::Unowned([finish](const auto&) { finish(true); }),
         .onUserProfileLoadFailed =
             Engine::Callback<void(const std::string&)>::Unowned([finish](const auto&) { finish(false); })});
}

void ThirdPartySelectPanel::OnBound() {
    HOTFIX(OnBound);
    // The profile is loaded anew so that it contains the new link. The result is ignored: the link
    // exists even if the reload fails, so success is reported either way.
    LoadUserProfile({this, [this](bool) {
                         HintManager::PushHintMessage("{UI_Account_Success}");
                         GetObject().SetActive(false);
                         if (playerAccountPanel) playerAccountPanel->Refresh();
                     }});
    // The reward is requested without regard to how the reload ends.
    auto* const player = GetSubsystem<PlayerSystem>();
    if (player) player->RequestBindReward();
}

void ThirdPartySelectPanel::OnBindFailed(const OrvSdk::BindFailedReason& reason) {
    HOTFIX(OnBindFailed, reason);
    // Each failure opens a box here. For HadBoundOther the other account is named if known: an
    // orvId of "123" adds " ORV ID: 123", an empty one adds nothing.
    switch (reason.reason) {
        case OrvSdkAccountError::DirectErrorCode:
            ShowFailure("{UI_Account_Failed}(" + reason.code + ")");
            break;
        case OrvSdkAccountError::GameCenterCancelTooMuch:
            ShowFailure("{UI_Account_LinkGameCenter}");
            break;
        case OrvSdkAccountError::HadBoundOther:
            ShowFailure("{UI_Account_HaveBunded}" + (reason.orvId.empty() ? "" : " ORV ID: " + reason.orvId));
            break;
        default:
            ShowFailure("{UI_Account_Failed}");
    }
}

// The buttons carry no action of their own. A touch outside does not close the box, so the player
// has to answer it.
void ThirdPartySelectPanel::ShowFailure(const std::string& content) {
    HOTFIX(ShowFailure, content);
    MessageBoxRequest request = MessageBoxRequest::CreateDefault();
    request.TitleText = "{MainUI_Tip_privacy1}";
    request.ContentText = content;
    request.HasCancelButton = request.HasPositiveButton = true;
    request.PositiveText = "{Message_100001}";
    request.IsTouchOutsideCancelable = false;
    MessageBoxManager::Instance()->Show(request);
}

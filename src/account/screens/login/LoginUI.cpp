/*
 * Drives the login screen, from choosing a server to reporting how the connection went. OnShow
 * restores the inputs and starts a timer; OnFrame uses it up once and, on most paths, goes through
 * the notice check to the automatic SDK login. The SDK logins share StartSdkLogin, fed with an
 * SdkLogin record, and a failure or cancel leads to the choice of account kinds, which comes back
 * through OnLoginTypeClick. User-ID and e-mail logins build their own requests. LoginSystem
 * carries them all out, and the server's answer arrives separately in OnLoginRequest.
 */
#include "account/screens/login/LoginUI.h"

#include "account/login/LoginSystem.h"
#include "account/screens/login/ThirdPartyLoginUI.h"
#include "account/sdk/OrvSdkCross.h"
#include "app/CommonNames.h"
#include "app/loading/MaintainanceMessageBoxUI.h"
#include "app/loading/PatchView.h"
#include "app/loading/ServiceTime.h"
#include "app/settings/StaticGameSetting.h"
#include "app/subsystems/SceneManagerUtility.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "app/web/WebViewManager.h"
#include "core/log/Debug.h"
#include "core/text/ParseInteger.h"
#include "engine/device/StoredSettings.h"
#include "engine/script/Hotfix.h"
#include "events/catalogue/ConnectionEvents.h"
#include "protocol/messages/ErrorCodes.h"
#include "ui/messages/MessageBoxManager.h"
#include "ui/windows/UIManager.h"

using OrvSdk::LoginCallback;
using OrvSdk::OrvSdkAccountError;
using OrvSdk::OrvSdkCross;
using Utility::StaticGameSetting;

ENGINE_COMPONENT(LoginUI);

namespace {

constexpr const char* ConnectingText = "伺服器登入中";

}  // namespace

// Ties each toggle to its server type, so that OnShow can switch on the one that fits the build.
// Raising the size without adding a row would leave a null member pointer in the table.
const LoginUI::ServerToggle LoginUI::ServerToggles[7] = {
    {&LoginUI::programToggle, RemoteServerType::Program},   {&LoginUI::innerToggle, RemoteServerType::Inner},
    {&LoginUI::publicToggle, RemoteServerType::Public},     {&LoginUI::qaToggle, RemoteServerType::QATest},
    {&LoginUI::designerToggle, RemoteServerType::Designer}, {&LoginUI::chReviewToggle, RemoteServerType::ChinaReview},
    {&LoginUI::customToggle, RemoteServerType::Custom}};

// May give null; the login methods check for that before they build a request.
LoginSystem* LoginUI::FindLoginSystem() {
    HOTFIX_STATIC(LoginUI, FindLoginSystem);
    return GetSubsystem<LoginSystem>();
}

void LoginUI::OnCreated() {
    HOTFIX(OnCreated);
    UIRootHandler::OnCreated();
    // Registered on creation and not in OnShow, so that showing the window again does not add a
    // second listener.
    RegisterListener(&LoginUI::OnLoginRequest);
}

void LoginUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    const StaticGameSetting* const build = StaticGameSetting::Instance();
    // Leaving here starts no timer, and without one OnFrame does not log in by itself.
    if (!FindGameSetting() || !build) return;
    const RemoteServerType serverType = build->BuildVersion().ServerType();

    // This is the account that StoreLogin saved at the last attempt, whether or not that attempt
    // succeeded.
    loginAccountInput->SetText(Engine::Service<Engine::StoredSettings>().Text(AccountKey));
    if (loginCanvas) loginCanvas->GetObject().SetActive(false);
    userLoginServerConfigToggle->SetOn(build->BuildVersion().UseLoginServerConfig());
    publicMask->SetActive(true);
    for (const auto& [toggle, type] : ServerToggles)
        if (type == serverType) (this->*toggle)->SetOn(true);
    // Comes after the loop so that it sees the toggles in their final state.
    OnToggleValueChanged();

    _timer.emplace();
    UIManager& windows = *UIManager::Instance();
    // Stays null if the window does not exist or is of another class. OnFrame then goes by the
    // delay alone.
    _patchView = windows.IsSettingExist(UIName::PatchView) ? dynamic_cast<PatchView*>(windows.GetUI(UIName::PatchView))
                                                           : nullptr;
    // The delay is in seconds. ChinaReview and Custom builds take the configured autoLoginDelay,
    // the others half a second.
    const bool isForTesters = serverType == RemoteServerType::ChinaReview || serverType == RemoteServerType::Custom;
    loginDelayedTime = isForTesters ? autoLoginDelay : 0.5f;
    publicHideEvent.Raise(false);
    newbieToggle->SetOn(true);
}

void LoginUI::OnFrame() {
    HOTFIX(OnFrame);
    // An empty timer means that the automatic step is over; the frames do nothing more until
    // OnShow starts a new one.
    if (!_timer) return;
    // While the splash is up, or if there is none, the delay decides. With 0.5 seconds, a frame at
    // 0.4 still waits and the first one past 0.5 logs in.
    if (!_patchView || _patchView->GetObject().IsActive()) {
        if (_timer->Elapsed() <= std::chrono::duration<float>(loginDelayedTime)) return;
        // Cleared before the login starts, so that the next frame cannot start a second one.
        _timer.reset();
        CheckConfigAndDefaultLoginLogin();
        return;
    }
    // The splash has been hidden before the delay ran out. This single frame decides what follows,
    // because the timer is gone afterwards.
    _timer.reset();
    // A player who goes on from the splash before that only enters sooner.
    if (_patchView->IsRequestLoginUI && StaticGameSetting::InstanceOrDefault().DebugSetting().HideDebugUI())
        return CheckConfigAndDefaultLoginLogin();
    // With the debug interface in use there is no automatic login here; the canvas is opened
    // instead, if the splash asked for it.
    if (!loginCanvas || _isRequestLoginUI) return;
    _isRequestLoginUI = _patchView->IsRequestLoginUI;
    if (_isRequestLoginUI) loginCanvas->GetObject().SetActive(true);
}

void LoginUI::CheckConfigAndDefaultLoginLogin() {
    HOTFIX(CheckConfigAndDefaultLoginLogin);
    // A notice puts the login off: the box receives it as a callback and no login is started from
    // here.
    if (!HasLoginNotice()) return OnSdkDefaultLoginClick();
    using Utility::UI::MaintainMsgBoxInitData;
    UIManager::Instance()->Show(
        UIName::MaintainanceMessageBoxUI,
        std::make_shared<MaintainMsgBoxInitData>(MaintainMsgBoxInitData::Type::LoginTip,
                                                 OrvSdkCross::Instance()->CurrentAppConfig().CustomConfig(),
                                                 Engine::Callback<void()>(this, &LoginUI::OnSdkDefaultLoginClick)),
        {}, true, true);
}

bool LoginUI::HasLoginNotice() const {
    HOTFIX(HasLoginNotice);
    const OrvSdk::VersionInfo notice = OrvSdkCross::Instance()->CurrentAppConfig().CustomConfig().LoginBox;
    // The flag is text, so anything other than exactly "1" means no notice.
    if (notice.showLoginPop != "1") return false;
    const auto end = Core::DateTime::Parse(notice.endTime);
    // The end is given in service time, so the current UTC time is moved back by the same offset.
    // If that were 5 hours, 12:00 UTC would become 07:00: a notice ending at 08:00 is shown, one
    // ending at 07:00 is not. An end that cannot be parsed counts as no notice.
    return end && *end > Core::DateTime::UtcNow().AddHours(-ServiceHoursBehindUtc);
}

// Signing in with the SDK.

struct LoginUI::SdkLogin {
    // Empty for the automatic login, which also changes the failure and cancel texts below.
    std::optional<ORVLoginType> type;
    // The handler that started the attempt, kept so that Retry can run it again.
    void (LoginUI::*click)();
    const char* label;       ///< for developers
    const char* name;        ///< as message boxes call it
    const char* codeSuffix;  ///< tells the kind to those whom the player shows the code

    std::string StartedText() const { return label + std::string(" 登入中"); }
    std::string FailedText() const { return type ? label + std::string(" 登入失敗") : "自動登入失敗"; }
    std::string CanceledText() const { return type ? label + std::string(" 登入取消") : "session 過期"; }
    // Builds the name under which the failure box is shown and later cancelled, so both sides must
    // get it from here. The name "Google" gives "SdkGoogleLoginFailed".
    std::string FailureBox() const { return Core::Format("Sdk{0}LoginFailed", name); }
};

void LoginUI::OnSdkDefaultLoginClick() {
    HOTFIX(OnSdkDefaultLoginClick);
    // With no type set, LoginByThirdParty falls through to LoginBySdkAuto.
    StartSdkLogin({{}, &LoginUI::OnSdkDefaultLoginClick, "SDK", "Default", "-3"});
}

void LoginUI::OnGoogleLoginClick() {
    HOTFIX(OnGoogleLoginClick);
    StartSdkLogin({ORVLoginType::GOOGLE_PLAY, &LoginUI::OnGoogleLoginClick, "Google", "Google", "-4"});
}

void LoginUI::OnGameCenterLoginClick() {
    HOTFIX(OnGameCenterLoginClick);
    StartSdkLogin({ORVLoginType::APPLEGAMECENTER, &LoginUI::OnGameCenterLoginClick, "GameCenter", "GameCenter", "-5"});
}

void LoginUI::OnGuestLoginClick() {
    HOTFIX(OnGuestLoginClick);
    StartSdkLogin({ORVLoginType::GUEST, &LoginUI::OnGuestLoginClick, "訪客", "Guest", "-6"});
}

void LoginUI::OnFacebookLoginClick() {
    HOTFIX(OnFacebookLoginClick);
    StartSdkLogin({ORVLoginType::FACEBOOK, &LoginUI::OnFacebookLoginClick, "FB", "Facebook", "-7"});
}

// The record is a temporary of the click handler, so the callbacks each keep their own copy; they
// may run long after this returns.
void LoginUI::StartSdkLogin(const SdkLogin& login) {
    HOTFIX(StartSdkLogin, login);
    // Removes the failure box of an earlier attempt of the same kind as soon as the SDK answers,
    // so that an outdated Retry does not stay on the screen.
    const auto heardOf = [login] { MessageBoxManager::Instance()->CancelByName(login.FailureBox()); };
    // A cancel and an expired session are treated alike: the choice of account kinds opens with
    // canCancel false.
    const auto chooseAnother = [this, login, heardOf](const std::string&) {
        heardOf();
        loginStateText->SetText(login.CanceledText());
        ShowLoginTypePanel(false);
    };
    LoginCallback callback;
    // The SDK's part is done and the game server comes next; its answer reaches OnLoginRequest,
    // not these callbacks.
    callback.onLoginStep2 = {this, [this, heardOf](const auto&) {
                                 heardOf();
                                 loginStateText->SetText(ConnectingText);
                             }};
    callback.onLoginFailed = {this, [this, login, heardOf](OrvSdkAccountError error, const std::string& code) {
                                  heardOf();
                                  OnSdkLoginFailed(login, error, code);
                              }};
    callback.onLoginCanceled = callback.onLoginSessionExpired = {this, chooseAnother};
    // First the text, since the answer may come at once.
    const std::string before = loginStateText->GetText();
    loginStateText->SetText(login.StartedText());
    // False means that no login was started, so no callback will replace the text and the earlier
    // one is put back. After true the text is left alone, since a callback may already have
    // changed it.
    if (!LoginByThirdParty(login.type, callback)) loginStateText->SetText(before);
}

void LoginUI::OnSdkLoginFailed(const SdkLogin& login, OrvSdkAccountError error, const std::string& code) {
    HOTFIX(OnSdkLoginFailed, login, error, code);
    loginStateText->SetText(login.FailedText());
    MessageBoxRequest request = MessageBoxRequest::CreateDefault();
    // The name lets StartSdkLogin's callbacks find and cancel this box on a later attempt.
    request.Name = login.FailureBox();
    request.TitleText = "{Message_100011}";
    // The special Game Center text needs both the error and the Game Center login. Otherwise the
    // message carries a code: DirectErrorCode with "17" for Google gives "17-4", any other error
    // just "-4".
    if (error == OrvSdkAccountError::GameCenterCancelTooMuch && login.type == ORVLoginType::APPLEGAMECENTER)
        request.ContentText = "{UI_Account_LinkGameCenter}";
    else
        request.SetContentText("{MainUI_LoginFailed}",
                               {(error == OrvSdkAccountError::DirectErrorCode ? code : "") + login.codeSuffix});
    request.PositiveText = "{MainUI_Retry}";
    // Copies the handler alone, since the record may be gone when the player clicks.
    request.SetOnPositiveClick({this, [this, click = login.click](const auto&) { (this->*click)(); }});
    request.NegativeText = "{MainUI_LoginMethod}";
    request.SetOnNegativeClick({this, [this](const auto&) { ShowLoginTypePanel(false); }});
    request.IsSystem = request.IsCritical = true;
    // The player has to choose between a retry and another kind of login; touching beside the box
    // does not get rid of it.
    request.IsTouchOutsideCancelable = false;
    MessageBoxManager::Instance()->Show(request);
}

void LoginUI::OnThirdLoginClick() {
    HOTFIX(OnThirdLoginClick);
    // Here the player opened the choice himself, so he may also leave it. After a failure, a
    // cancel or a ban it is opened with false.
    ShowLoginTypePanel(true);
}

void LoginUI::ShowLoginTypePanel(bool canCancel) {
    HOTFIX(ShowLoginTypePanel, canCancel);
    const auto data = std::make_shared<Utility::UI::ThirdPartyLoginUIInitData>();
    data->canCancel = canCancel;
    data->onLoginTypeClick = {this, &LoginUI::OnLoginTypeClick};
    UIManager::Instance()->Show(UIName::ThirdPartyLoginUI, data, {}, true, true);
}

void LoginUI::OnLoginTypeClick(ORVLoginType type) {
    HOTFIX(OnLoginTypeClick, type);
    switch (type) {
        case ORVLoginType::GUEST:
            OnGuestLoginClick();
            break;
        case ORVLoginType::GOOGLE_PLAY:
            OnGoogleLoginClick();
            break;
        case ORVLoginType::FACEBOOK:
            OnFacebookLoginClick();
            break;
        case ORVLoginType::APPLEGAMECENTER:
            OnGameCenterLoginClick();
            break;
        default:
            Debug::LogError("not supported login type, " + Core::EnumText(type));
    }
    // Once a kind has been picked, a ban message about the previous attempt no longer applies.
    // This runs for an unsupported type too.
    MessageBoxManager::Instance()->CancelByName(BannedMessageBox);
}

bool LoginUI::LoginByThirdParty(std::optional<ORVLoginType> type, const LoginCallback& callback) {
    HOTFIX(LoginByThirdParty, type, callback);
    LoginSystem* const system = FindLoginSystem();
    const std::optional<Address> server = ChooseLoginServer();
    // Without a login system or a server nothing is sent or stored, and the caller learns it from
    // false.
    if (!system || !server) return false;

    LoginSystem::LoginParameterWrap request{GetServerType(), CreateParameter(*server), callback};
    // Filled in for every kind of login, although just one case below is the e-mail login.
    RetrieveEmailPasswordSet(request.parameter.email, request.parameter.password, LoginData::DefaultSet, true);
    // An empty type becomes NONE and lands in the default case, as does any type without a case of
    // its own.
    switch (type.value_or(ORVLoginType::NONE)) {
        case ORVLoginType::GUEST:
            system->LoginByGuest(request, true);
            break;
        case ORVLoginType::GOOGLE_PLAY:
            system->LoginByGoogle(request, true);
            break;
        case ORVLoginType::FACEBOOK:
            system->LoginByFacebook(request, true);
            break;
        case ORVLoginType::APPLEGAMECENTER:
            system->LoginByGameCenter(request, true);
            break;
        case ORVLoginType::EMAIL:
            system->LoginByEmail(request, true);
            break;
        default:
            system->LoginBySdkAuto(request, true);
    }
    // Stored once the login has been started, without waiting for its outcome; true likewise says
    // no more than that it was started.
    StoreLogin();
    StoreAddress(*server);
    return true;
}

// Without the SDK, and by e-mail.

void LoginUI::OnLoginButtonClicked() {
    HOTFIX(OnLoginButtonClicked);
    LoginByUserID(true);
}

void LoginUI::OnORVIdLoginClick() {
    HOTFIX(OnORVIdLoginClick);
    LoginByUserID(false);
}

// Both ID logins come through here and differ in the isForDev flag alone.
void LoginUI::LoginByUserID(bool isForDev) {
    HOTFIX(LoginByUserID, isForDev);
    LoginSystem* const system = FindLoginSystem();
    if (!FindGameSetting() || !system) return;
    // The switch is set before the account is checked, so it changes even if no login follows.
    // Without such a property it is skipped.
    if (auto newbies = PropertyManager::Instance().GetProperty<bool>(PropertyObserve::PropertyKey::NewbieSwitch))
        newbies->SetValue(newbieToggle->IsOn());
    const std::string& account = loginAccountInput->GetText();
    const std::optional<Address> server = DeveloperServer(true);
    // The number is parsed just as a check, and the request takes the text as typed. An account
    // that is no 64-bit integer, or a missing server, ends the attempt without a message.
    if (!Core::ParseInteger<std::int64_t>(account) || !server) return;

    // The SDK callbacks stay empty, because this login goes straight to the server.
    LoginSystem::LoginParameterWrap request{GetServerType(), CreateParameter(*server), {}};
    request.parameter.account = account;
    request.parameter.isForDev = isForDev;
    system->Login(request);
    StoreLogin();
    Engine::Service<Engine::StoredSettings>().Set("ORVIDKey", account);
    loginStateText->SetText(ConnectingText);
}

void LoginUI::OnClickLoginByEMail() {
    HOTFIX(OnClickLoginByEMail);
    OnClickLoginEMail(LoginData::DefaultSet);
}

void LoginUI::OnClickLoginEMail(int type) {
    HOTFIX(OnClickLoginEMail, type);
    std::string email, password;
    RetrieveEmailPasswordSet(email, password, type, true);
    LoginByEMail(email, password);
}

// The first row of the wanted type decides, and later ones are not looked at. Without such a row
// both strings keep what the caller put in.
void LoginUI::RetrieveEmailPasswordSet(std::string& email, std::string& password, int type, bool useDefault) const {
    HOTFIX(RetrieveEmailPasswordSet, email, password, type, useDefault);
    for (std::size_t index = 0; index < loginByEmails.Size(); ++index) {
        const LoginData& data = loginByEmails[index].Get();
        if (data.type != type) continue;
        if (data.email) email = data.email->GetText();
        if (data.password) password = data.password->GetText();
        // Defaults fill a string that is still empty after the input field was read, so typed text
        // wins over them.
        if (useDefault && email.empty()) email = data.defaultEmail;
        if (useDefault && password.empty()) password = data.defaultPassword;
        return;
    }
}

void LoginUI::LoginByEMail(const std::string& email, const std::string& password) {
    HOTFIX(LoginByEMail, email, password);
    LoginSystem* const system = FindLoginSystem();
    const std::optional<Address> server = DeveloperServer(false);
    if (!system || !server) return;

    LoginSystem::LoginParameterWrap request{GetServerType(), CreateParameter(*server), {}};
    // Unlike in LoginByUserID, the account is passed on without a check that it is a number.
    request.parameter.account = loginAccountInput->GetText();
    request.parameter.email = email;
    request.parameter.password = password;
    request.sdkLoginCallback.onLoginStep2 = {this, [this](const auto&) { loginStateText->SetText(ConnectingText); }};
    request.sdkLoginCallback.onLoginFailed = {this, [this](OrvSdkAccountError, const std::string&) {
                                                  loginStateText->SetText("Email 失敗");
                                                  ShowMessage("邮箱登入失败");
                                              }};
    // Set before the call, so that a callback which answers at once is not overwritten by it.
    loginStateText->SetText("Email 登入中");
    system->LoginByEmail(request, true);
    StoreLogin();
    // Of the two credentials the e-mail alone is stored; the password is not.
    Engine::Service<Engine::StoredSettings>().Set("EmailKey", email);
}

void LoginUI::StoreLogin() {
    HOTFIX(StoreLogin);
    auto& stored = Engine::Service<Engine::StoredSettings>();
    stored.Set(AccountKey, loginAccountInput->GetText());
    // Stored as a number, so reordering RemoteServerType would change the meaning of values
    // already saved.
    stored.Set("ServerTypeKey", int(GetServerType()));
}

// The outcome.

void LoginUI::OnLoginRequest(const OnConnectionStateChangeEvent& event) {
    HOTFIX(OnLoginRequest, event);
    using NetSystem::DisconnectReason;
    // This is the real end of a login: the texts set at step 2 say no more than that the server is
    // being contacted.
    if (event.IsConnected) return loginStateText->SetText("伺服器登入成功");
    // On his way into the game he hears of it from others, since this window is about to close.
    if (Utility::Scene::SceneManagerUtility::SceneAhead() != Utility::Scene::SceneType::LoginScene) return;
    // A refused token needs a new sign-in, so the choice opens at once. Both the reason and the
    // error code must match; a disconnect that is neither this nor a ban changes nothing here.
    if (event.Reason == DisconnectReason::LoginFailed && event.ErrorCode == EErrorCode::eEC_Login_AccessTokenIllegal) {
        Debug::LogWarning("LoginUI OnLoginRequest token invalid !");
        ShowLoginTypePanel(false);
    } else if (event.Reason == DisconnectReason::Banned) {
        Debug::LogError("LoginUI OnLoginRequest account banned !");
        ShowBannedMessage();
    }
}

void LoginUI::ShowBannedMessage() {
    HOTFIX(ShowBannedMessage);
    MessageBoxRequest request = MessageBoxRequest::CreateDefault();
    // OnLoginTypeClick cancels the box by this name.
    request.Name = BannedMessageBox;
    request.TitleText = "{MainUI_Tip_privacy1}";
    request.ContentText = "{UI_Account_Lockout}";
    request.PositiveText = "{UI_Account_Lockout_LogIn}";
    request.SetOnPositiveClick({this, [this](const auto&) { ShowLoginTypePanel(false); }});
    request.NegativeText = "{UI_Account_Lockout_Help}";
    // The address is asked for at the click, not when the box is built. Nothing of this window is
    // needed for it, hence the empty capture.
    request.SetOnNegativeClick(
        {this, [](const auto&) { WebViewManager::Instance()->OpenURL(OrvSdkCross::Instance()->GetServiceURL()); }});
    request.IsTouchOutsideCancelable = false;
    request.IsSystem = request.IsCritical = true;
    MessageBoxManager::Instance()->Show(request);
}

// A plain notice with one confirming button and no action behind it.
void LoginUI::ShowMessage(const std::string& text) {
    HOTFIX(ShowMessage, text);
    MessageBoxRequest request = MessageBoxRequest::CreateDefault();
    request.TitleText = MessageBoxRequest::GetMessageBoxText(MessageBoxText::Notify);
    request.ContentText = text;
    request.PositiveText = MessageBoxRequest::GetMessageBoxText(MessageBoxText::Confirm);
    request.HasPositiveButton = true;
    MessageBoxManager::Instance()->Show(request);
}

/*
 * Signs the player in at the game server and looks after what depends on the connection. A login
 * first stores its parameters in _lastLoginParamter; the SDK's answers come back through
 * CreateLoginCallback, and LoginServerBySession puts the session's account and key into those
 * parameters and logs in at the server. OnConnected sets clocks and server data before it
 * announces the connection. Leaving the game for the initial or login scene disconnects, and the
 * version of the privacy policy is kept as a property.
 */
#include "account/login/LoginSystem.h"

#include "account/login/LoginSteps.h"
#include "account/sdk/OrvSdkCross.h"
#include "app/CommonNames.h"
#include "app/GameApp.h"
#include "app/scenes/SceneManager.h"
#include "app/settings/StaticGameSetting.h"
#include "app/subsystems/SceneManagerUtility.h"
#include "app/subsystems/SubsystemClasses.h"
#include "core/config/GameSetting.h"
#include "engine/script/Hotfix.h"
#include "events/bus/EventSystem.h"
#include "events/catalogue/ConnectionEvents.h"
#include "events/properties/PropertyManager.h"
#include "net/ConnectionInfo.h"
#include "net/messages/Message.h"
#include "protocol/messages/ErrorCodes.h"
#include "protocol/messages/MessageIds.h"
#include "protocol/messages/Session.h"
#include "services/time/TimeManager.h"
#include "services/time/WireTime.h"
#include "ui/messages/MessageBoxManager.h"

using NetSystem::DisconnectReason;
using OrvSdk::LoginCallback;
using OrvSdk::ORVAccountSession;
using OrvSdk::ORVLoginType;
using OrvSdk::OrvSdkAccountError;
using OrvSdk::OrvSdkCross;
using Utility::Scene::SceneManagerUtility;

REGISTER_SUBSYSTEM(LoginSystem);

namespace {

// OnConnected closes the box by this name, so ShowAccessTokenIllegal must give it the same one.
constexpr const char* AccessTokenBox = "AccessTokenIllegal";

bool IsBeforeTheGame(Utility::Scene::SceneType scene) {
    return scene == Utility::Scene::SceneType::InitialScene || scene == Utility::Scene::SceneType::LoginScene;
}

}  // namespace

LoginSystem::LoginSystem() : NetworkSubsystemBase(SystemId) {}

void LoginSystem::OnAttached() {
    HOTFIX(OnAttached);
    SetReady(true);
    // The three moments registered here run the same test, and DisconnectOnLeave decides by itself
    // whether to act.
    _listener.OnEnterEmptyScene = {this, &LoginSystem::DisconnectOnLeave};
    _listener.OnEnterTargetScene = {this, &LoginSystem::DisconnectOnLeave};
    _listener.OnFinish = {this, [this](bool, SceneType from, SceneType to, const SceneBundle& bundle) {
                              DisconnectOnLeave(from, to, bundle);
                          }};
    AddConcentratingMessage(EMsgType::MSG_GS2CL_USERINFO_RESPONSE);
    Handle(&LoginSystem::OnPrivacyPolicyVersion);
    AddConcentratingMessage(EMsgType::MSG_GS2CL_UPDATE_PRIVACY_POLICY_VERSION_RESPONSE);
    AddConcentratingMessage(EMsgType::MSG_GS2CL_QUICK_LOGIN_RESPONSE);
    usedPropertyManager().AddProperty(PropertyKey::PrivacyPolicyVersion, _policyVersion);
    SceneManager::Instance()->AddSceneChangeListener(_listener);
}

void LoginSystem::OnDetached() {
    HOTFIX(OnDetached);
    // The scene manager may be gone already when the system is detached.
    if (SceneManager* const scenes = SceneManager::Instance()) scenes->RemoveSceneChangeListener(_listener);
    usedPropertyManager().RemoveProperty(PropertyKey::PrivacyPolicyVersion);
}

// Signing in.

void LoginSystem::Login(const LoginParameterWrap& parameter) {
    HOTFIX(Login, parameter);
    _lastLoginParamter = parameter;
    NetworkSubsystemBase::Login(parameter.parameter);
}

void LoginSystem::LoginBySdkAuto(const LoginParameterWrap& parameter, bool dontUseCacheSession) {
    HOTFIX(LoginBySdkAuto, parameter, dontUseCacheSession);
    _lastLoginParamter = parameter;
    const ORVAccountSession session = OrvSdkCross::Instance()->CurrentSession();
    // A cached session of any type will do here, unlike in LoginInSteps. With one, the SDK isn't
    // asked and the server login starts at once.
    if (!dontUseCacheSession && !session.ORVId.empty()) return LoginServerBySession(session);
    OrvSdkCross::Instance()->Login(CreateLoginCallback());
}

void LoginSystem::LoginByGuest(const LoginParameterWrap& parameter, bool dontUseCacheSession) {
    HOTFIX(LoginByGuest, parameter, dontUseCacheSession);
    LoginInSteps(ORVLoginType::GUEST, parameter, dontUseCacheSession);
}

void LoginSystem::LoginByGoogle(const LoginParameterWrap& parameter, bool dontUseCacheSession) {
    HOTFIX(LoginByGoogle, parameter, dontUseCacheSession);
    LoginInSteps(ORVLoginType::GOOGLE_PLAY, parameter, dontUseCacheSession);
}

void LoginSystem::LoginByFacebook(const LoginParameterWrap& parameter, bool dontUseCacheSession) {
    HOTFIX(LoginByFacebook, parameter, dontUseCacheSession);
    LoginInSteps(ORVLoginType::FACEBOOK, parameter, dontUseCacheSession);
}

void LoginSystem::LoginByGameCenter(const LoginParameterWrap& parameter, bool dontUseCacheSession) {
    HOTFIX(LoginByGameCenter, parameter, dontUseCacheSession);
    LoginInSteps(ORVLoginType::APPLEGAMECENTER, parameter, dontUseCacheSession);
}

void LoginSystem::LoginByEmail(const LoginParameterWrap& parameter, bool dontUseCacheSession) {
    HOTFIX(LoginByEmail, parameter, dontUseCacheSession);
    _lastLoginParamter = parameter;
    OrvSdkCross::Instance()->LoginByEmail(parameter.parameter.email, parameter.parameter.password,
                                          CreateLoginCallback());
}

void LoginSystem::LoginInSteps(ORVLoginType type, const LoginParameterWrap& parameter, bool dontUseCacheSession) {
    HOTFIX(LoginInSteps, type, parameter, dontUseCacheSession);
    // Stored before the SDK is called, because the callbacks take the caller's handlers and the
    // server login's parameters from this member.
    _lastLoginParamter = parameter;
    const ORVAccountSession session = OrvSdkCross::Instance()->CurrentSession();
    // Only a session of the same type is reused: with a Google session at hand, LoginByGuest still
    // goes through both steps.
    if (!dontUseCacheSession && !session.ORVId.empty() && session.loginType == type)
        return LoginServerBySession(session);
    OrvSdk::LoginInSteps(type, CreateLoginCallback(), {this, &LoginSystem::ShowLoginStep2MsgBox});
}

LoginCallback LoginSystem::CreateLoginCallback() {
    HOTFIX(CreateLoginCallback);
    // A reference to the member, not a copy. The handlers below look into it when the answer
    // arrives, so if another login has begun by then, its caller is the one who hears.
    const LoginCallback& caller = _lastLoginParamter.sdkLoginCallback;
    LoginCallback callback;
    // Success isn't passed on directly: LoginServerBySession tells the caller and then goes on to
    // the server.
    callback.onLoginStep2 = {this, &LoginSystem::LoginServerBySession};
    callback.onLoginFailed = {
        this, [&caller](OrvSdkAccountError error, const std::string& reason) { caller.onLoginFailed(error, reason); }};
    callback.onLoginCanceled = {this, [&caller](const std::string& reason) { caller.onLoginCanceled(reason); }};
    callback.onLoginSessionExpired = {this,
                                      [&caller](const std::string& reason) { caller.onLoginSessionExpired(reason); }};
    return callback;
}

void LoginSystem::ShowLoginStep2MsgBox(const std::string& orvId, const Engine::Callback<void()>& onPositiveClick) {
    HOTFIX(ShowLoginStep2MsgBox, orvId, onPositiveClick);
    MessageBoxRequest request = OrvSdk::CreateLoginStep2Box(orvId, onPositiveClick);
    request.IsCritical = true;
    // CreateLoginStep2Box sets no handler for a refusal. Without this one the caller would hear
    // nothing, since the SDK's second step isn't started.
    request.SetOnNegativeClick(
        {this, [this](const auto&) { _lastLoginParamter.sdkLoginCallback.onLoginCanceled("step 2 cancel"); }});
    MessageBoxManager::Instance()->Show(request);
}

void LoginSystem::LoginServerBySession(const ORVAccountSession& session) {
    HOTFIX(LoginServerBySession, session);
    // A reference, so the account and key stay in _lastLoginParamter, next to the caller's other
    // settings. Only isForDev is overruled, whatever the caller set.
    NetSystem::LoginParameter& parameter = _lastLoginParamter.parameter;
    parameter.isForDev = false;
    parameter.accessKey = session.accessKey;
    parameter.account = session.ORVId;
    // The caller hears of the session before the server login begins.
    Engine::Runtime::Current().Guard("LoginSystem", [&] { _lastLoginParamter.sdkLoginCallback.onLoginStep2(session); });
    NetworkSubsystemBase::Login(parameter);
}

// The connection.

void LoginSystem::OnConnected() {
    HOTFIX(OnConnected);
    SetReady(true);
    // Clocks, build and server id are set before the event goes out, so that its listeners find
    // them in place.
    SetClocks();
    GameApp::Instance()->ServerBuildID.SetValue(ConnectionInfo().ServerBuildVersion);
    TellServerToSdk();
    const auto* const setting = Utility::StaticGameSetting::Instance();
    if (setting && setting->ChinaMainLandVersion()) OrvSdkCross::Instance()->RequestRealNameVertification();
    usedEventSystem().SendEvent(OnConnectionStateChangeEvent::Allocate(true, LastLoginServerType(), {}, {}));
    // A box left from a refused access token is out of date once there is a connection.
    MessageBoxManager::Instance()->CancelByName(AccessTokenBox);
}

void LoginSystem::SetClocks() {
    HOTFIX(SetClocks);
    const NetSystem::ConnectionInfo connection = ConnectionInfo();
    auto& time = *Utility::Time::TimeManager::Instance();
    time.SetMessageRouteTime(connection.MessageRouteTime);
    time.SetNetworkLatency(connection.NetworkLatency);
    time.SetServerTime(connection.ServerOperatingTime, connection.ServerOperatingTimeZone, true);
    time.SetLoginTime();
    // The build time comes as an offset: 0 means WireTimeStart itself.
    time.SetServerBuildTime(Utility::Time::WireTimeStart + connection.ServerBuildTimeOffset);
}

void LoginSystem::TellServerToSdk() {
    HOTFIX(TellServerToSdk);
    const std::shared_ptr<Utility::GameSetting> setting = GameApp::GameSettings();
    if (!GameApp::IsInitialized() || !setting) return;
    const RemoteServerType type = LastLoginServerType();
    // ServerConfig is told as the fixed id 1 without a look into the settings. For another type
    // that the settings don't know, the SDK is told nothing.
    if (type == RemoteServerType::ServerConfig)
        OrvSdkCross::Instance()->SetServerId("1");
    else if (const Utility::ServerHost* const server = setting->GetServerData(type))
        OrvSdkCross::Instance()->SetServerId(server->serverId);
}

void LoginSystem::OnDisconnected(DisconnectReason reason) {
    HOTFIX(OnDisconnected, reason);
    const EErrorCode error = ConnectionInfo().LastErrorCode;
    usedEventSystem().SendEvent(OnConnectionStateChangeEvent::Allocate(false, LastLoginServerType(), reason, error));
    // The event goes out for every disconnection, but the box is only for a login refused for its
    // access token while the scene ahead is neither the initial nor the login scene.
    if (reason == DisconnectReason::LoginFailed && error == EErrorCode::eEC_Login_AccessTokenIllegal &&
        !IsBeforeTheGame(SceneManagerUtility::SceneAhead()))
        ShowAccessTokenIllegal();
}

void LoginSystem::ShowAccessTokenIllegal() {
    HOTFIX(ShowAccessTokenIllegal);
    MessageBoxRequest request = MessageBoxRequest::CreateDefault();
    request.Name = AccessTokenBox;
    request.TitleText = "{Message_100011}";
    request.ContentText = "{MainUI_Retry}";
    request.PositiveText = "{Message_100001}";
    // A change of scenes that he is in the middle of has started subsystems which would wait for a connection.
    request.SetOnPositiveClick(
        {this, [](const auto&) { SceneManagerUtility::ForceGoToLevel0(*SceneManager::Instance()); }});
    // A tap outside must not close the box, or the player would stay in the game without a
    // connection.
    request.IsTouchOutsideCancelable = false;
    request.IsSystem = request.IsCritical = true;
    MessageBoxManager::Instance()->Show(request);
}

void LoginSystem::DisconnectOnLeave(SceneType from, SceneType to, const SceneBundle& bundle) {
    HOTFIX(DisconnectOnLeave, from, to, bundle);
    // Going from a game scene to LoginScene disconnects. LoginScene to InitialScene does nothing,
    // nor does a change between two game scenes, and a bundle with BackSceneType keeps the
    // connection. The bundle may be null, hence the test before contains.
    if (IsBeforeTheGame(from) || !IsBeforeTheGame(to) || (bundle && bundle->contains("BackSceneType"))) return;
    Disconnect(true);
}

// The privacy policy.

void LoginSystem::RequestPrivacyPolicyVersion() {
    HOTFIX(RequestPrivacyPolicyVersion);
    SendAndShowLoadingMask(std::make_shared<Wire::MSG_CL2GS_GET_PRIVACY_POLICY_VERSION_REQUEST>());
}

void LoginSystem::RequestUpdatePrivacyPolicyVersion(std::int32_t ver) {
    HOTFIX(RequestUpdatePrivacyPolicyVersion, ver);
    const auto request = std::make_shared<Wire::MSG_CL2GS_UPDATE_PRIVACY_POLICY_VERSION_REQUEST>();
    request->newVersionNum = ver;
    SendAndShowLoadingMask(request);
}

void LoginSystem::OnReceiveMessage(NetSystem::Message& message) {
    HOTFIX(OnReceiveMessage, message);
    RouteMessage(message);
}

void LoginSystem::OnPrivacyPolicyVersion(const Wire::MSG_GS2CL_GET_PRIVACY_POLICY_VERSION_RESPONSE& response) {
    HOTFIX(OnPrivacyPolicyVersion, response);
    // After an error the version known before stays and no event is sent.
    if (response.nResult != EErrorCode::eEC_Success) return;
    // Set before the event, so that listeners who read the version get the new one.
    _policyVersion.SetValue(response.versionNum);
    usedEventSystem().SendEvent(OnReceivePrivacyPolicyVersion::Allocate());
}

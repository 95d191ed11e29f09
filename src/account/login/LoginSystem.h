#pragma once

#include <cstdint>
#include <string>

#include "account/sdk/OrvSdkCallbacks.h"
#include "app/scenes/ChangeScene.h"
#include "app/subsystems/NetworkSubsystemBase.h"
#include "events/properties/SubscribableField.h"
#include "net/LoginParameter.h"
#include "protocol/messages/Forward.h"

/// Signs the player in with the maker's SDK and logs in at the servers with the account that it tells. Once the game
/// server has let him in, the clocks follow the server's. OnConnectionStateChangeEvent tells how it went, also later.
class LoginSystem : public Subsystems::NetworkSubsystemBase {
public:
    static constexpr SubsystemType SystemId = SubsystemType::LoginSystem;

    /// A request of the login screen.
    struct LoginParameterWrap {
        RemoteServerType serverType{};
        NetSystem::LoginParameter parameter;  ///< the account comes from the SDK
        /// Hears the SDK's answers, also those to earlier requests: only the last request has callbacks.
        OrvSdk::LoginCallback sdkLoginCallback;
    };

    LoginSystem();

    /// For developers: logs in with the account of the request, without the SDK.
    void Login(const LoginParameterWrap& parameter);

    // Sign in with the SDK first. Without dontUseCacheSession an account of this kind that is signed in will do.
    void LoginBySdkAuto(const LoginParameterWrap& parameter, bool dontUseCacheSession);
    void LoginByGuest(const LoginParameterWrap& parameter, bool dontUseCacheSession);
    void LoginByGoogle(const LoginParameterWrap& parameter, bool dontUseCacheSession);
    void LoginByFacebook(const LoginParameterWrap& parameter, bool dontUseCacheSession);
    void LoginByGameCenter(const LoginParameterWrap& parameter, bool dontUseCacheSession);
    /// Always signs in anew.
    void LoginByEmail(const LoginParameterWrap& parameter, bool dontUseCacheSession);

    /// Goes on to the servers with an account that is signed in.
    void LoginServerBySession(const OrvSdk::ORVAccountSession& session);
    void ShowLoginStep2MsgBox(const std::string& orvId, const Engine::Callback<void()>& onPositiveClick);

    // The privacy policy.
    /// The version that the player has accepted; 0 before the server has told it.
    const CommonUtility::EventSystem::SubscribableField<int>& PrivacyPolicy() const { return _policyVersion; }
    void RequestPrivacyPolicyVersion();
    void RequestUpdatePrivacyPolicyVersion(std::int32_t ver);

protected:
    void OnAttached() override;
    void OnDetached() override;
    void OnConnected() override;
    void OnDisconnected(NetSystem::DisconnectReason reason) override;
    void OnReceiveMessage(NetSystem::Message& message) override;

private:
    using SceneType = Utility::Scene::SceneType;
    using SceneBundle = Utility::Scene::SceneBundle;

    void LoginInSteps(OrvSdk::ORVLoginType type, const LoginParameterWrap& parameter, bool dontUseCacheSession);
    /// Goes on with a session; all else is for the caller.
    OrvSdk::LoginCallback CreateLoginCallback();

    void OnPrivacyPolicyVersion(const Wire::MSG_GS2CL_GET_PRIVACY_POLICY_VERSION_RESPONSE& response);
    void SetClocks();
    void TellServerToSdk();
    void ShowAccessTokenIllegal();
    /// The connection does not outlast the game.
    void DisconnectOnLeave(SceneType from, SceneType to, const SceneBundle& bundle);

    Utility::Scene::ChangeSceneListener _listener;
    CommonUtility::EventSystem::SubscribableField<int> _policyVersion;
    LoginParameterWrap _lastLoginParamter;
};

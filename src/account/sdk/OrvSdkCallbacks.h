/*
 * Bundles the possible outcomes of a login, bind, config, profile or real-name request, so that a
 * caller hands them over together with the request.
 */
#pragma once

#include "account/sdk/OrvSdkRecords.h"
#include "engine/object/Callback.h"

// Who hears the answer to a request. Any callback may be left out.
namespace OrvSdk {

// A login in two steps hears onLoginStep1 with a profile, and onLoginStep2 with the session after
// step two was requested. Login and LoginByEmail go straight to onLoginStep2.
struct LoginCallback {
    Engine::Callback<void(const ORVThirdPartyAuthorizationProfile& profile)> onLoginStep1;
    Engine::Callback<void(const ORVAccountSession& session)> onLoginStep2;
    Engine::Callback<void(OrvSdkAccountError error, const std::string& reason)> onLoginFailed;
    Engine::Callback<void(const std::string& reason)> onLoginCanceled;
    Engine::Callback<void(const std::string& reason)> onLoginSessionExpired;
};

struct BindCallback {
    Engine::Callback<void()> onBound;
    Engine::Callback<void(const BindFailedReason& reason)> onBindFailed;
    Engine::Callback<void(const std::string& reason)> onBindCanceled;
};

// Several of these can wait at the same time, and one answer serves them all.
struct ConfigCallback {
    Engine::Callback<void(const ORVAppConfig& config)> onLoaded;
    Engine::Callback<void(const std::string& reason)> onLoadFailed;
};

struct UserProfileCallback {
    Engine::Callback<void(const ORVUserProfile& profile)> onUserProfileLoaded;
    Engine::Callback<void(const std::string& reason)> onUserProfileLoadFailed;
};

struct RealNameVertificationCallback {
    Engine::Callback<void(const ORVRealNameVerification& verification)> onRealNameVerificationLoaded;
    Engine::Callback<void(const std::string& reason)> onRealNameVerificationFailed;
};

}  // namespace OrvSdk

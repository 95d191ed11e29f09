#pragma once

#include <string>

#include "account/sdk/OrvSdkCallbacks.h"

namespace Utility {
class MessageBoxRequest;
}

namespace OrvSdk {

/// How the SDK signs in with an outside account or as a guest: the first step authorises on the device and tells the
/// player's account, the second signs in.
struct LoginSteps {
    ORVLoginType type;
    void (*authorise)(const LoginCallback& callback);
    void (*signIn)(const ORVThirdPartyAuthorizationProfile& profile, const LoginCallback& callback);

    /// For guests, Google, Facebook and Game Center; throws std::out_of_range for others.
    static const LoginSteps& Of(ORVLoginType type);
};

/// Asks the player between the two steps. The account is empty or "0" when there is none yet.
Utility::MessageBoxRequest CreateLoginStep2Box(const std::string& orvId, Engine::Callback<void()> onLoginClick);

}  // namespace OrvSdk

#pragma once

#include <string>

#include "account/sdk/OrvSdkCallbacks.h"

namespace Utility {
class MessageBoxRequest;
}

namespace OrvSdk {

/// Asks the player whether to go on with the account that was found; empty or "0" when there is none yet.
using AskToLogin = Engine::Callback<void(const std::string& orvId, const Engine::Callback<void()>& onLoginClick)>;

/// Signs in with an outside account or as a guest: the SDK authorises on the device and tells the player's account, the
/// player agrees, and the SDK signs in. The callback hears how either step ends. Throws std::out_of_range for kinds of
/// accounts that don't sign in this way.
void LoginInSteps(ORVLoginType type, const LoginCallback& callback, const AskToLogin& ask);

/// The usual question between the two steps.
Utility::MessageBoxRequest CreateLoginStep2Box(const std::string& orvId, Engine::Callback<void()> onLoginClick);

}  // namespace OrvSdk

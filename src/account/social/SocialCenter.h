#pragma once

#include "engine/loop/Runtime.h"

namespace Utility::SocialCenter {

/// The platform's games service: sign-in and achievements. The game has none yet, so it is switched off.
class SocialCenter {
public:
    static SocialCenter& Instance() { return Engine::Service<SocialCenter>(); }

    bool IsEnable() const { return false; }
    /// Whether the player was never asked to sign in.
    bool CanAskLogin() const { return false; }
    void SignIn() {}
};

}  // namespace Utility::SocialCenter

#pragma once

#include <cstdint>
#include <string>

#include "engine/object/Callback.h"

class SocialScoreEvent;

namespace Utility::SocialCenter {

/// The platform's games service: sign-in, achievements and leaderboards. This base has none and does nothing.
class SocialCenter : public Engine::Tracked {
public:
    using SignInCallback = Engine::Callback<void(bool isSuccess)>;

    /// That of the platform, made at its first use. Null without a running engine.
    static SocialCenter* Instance();

    /// By the static game setting.
    bool IsEnable() const;
    /// Whether the player was never asked to sign in.
    bool CanAskLogin() const;

    virtual bool IsAuthenicated() const { return false; }
    /// The callback hears only of a success, and nothing when the player is signed in already.
    virtual void SignIn([[maybe_unused]] const SignInCallback& callback = {}) {}
    virtual void SignOut() {}
    /// In percent.
    virtual void ReportProgress([[maybe_unused]] const std::string& id, [[maybe_unused]] double progress) {}
    virtual void IncAchievement([[maybe_unused]] const std::string& id, [[maybe_unused]] int steps) {}
    virtual void ShowAchievementUI() {}
    virtual void ReportScore([[maybe_unused]] const std::string& leaderboardId, [[maybe_unused]] std::int64_t score) {}
    virtual void ShowLeaderBoardUI() {}

protected:
    virtual void OnInitialized() {}
    virtual void DebugSetting() {}

private:
    void Initialize();
    void OnSocialScore(const SocialScoreEvent& event);

    bool _isInitialized = false;
};

}  // namespace Utility::SocialCenter

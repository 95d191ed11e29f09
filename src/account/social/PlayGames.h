#pragma once

#include <map>
#include <string>

#include "core/singleton/Singleton.h"
#include "engine/object/Callback.h"

namespace Utility::SocialCenter {

/// The way to the games service of the device. Nobody signs in on a device that lacks it.
class PlayGames : public Singleton<PlayGames> {
public:
    /// By their ids, whether they are completed.
    using Achievements = std::map<std::string, bool>;

    // The answers, which come in a later frame or never.
    Engine::Callback<void(bool isSuccess, const std::string& error)> onAuthenticated;
    Engine::Callback<void(const Achievements& achievements)> onAchievementsLoaded;  ///< none after a failure
    Engine::Callback<void(bool isSuccess)> onProgressReported, onIncremented;

    /// With the default configuration.
    void InitializeInstance();
    void Activate();
    void Authenticate();
    bool IsAuthenticated() const;
    void SignOut();

    // Only while the player is signed in.
    void LoadAchievements();
    bool IsUnlocked(const std::string& id) const;
    void ReportProgress(const std::string& id, double percent);
    void IncrementAchievement(const std::string& id, int steps);
    void ShowAchievementsUI();

private:
    // Called by the device. An empty error is a success.
    void OnAuthenticated(const std::string& error);
    void OnAchievementsLoaded(const std::string& json);
    void OnProgressReported(const std::string& error);
    void OnIncremented(const std::string& error);
};

}  // namespace Utility::SocialCenter

#pragma once

#include <map>
#include <set>

#include "account/social/SocialCenter.h"
#include "tables/player/HelpSettings.h"

class BattleSceneEvent;

namespace Utility::SocialCenter {

/// The games service on Android. While the player is signed in, it completes the achievements whose conditions come to
/// hold. Failures are only logged.
class GoogleSocialCenter : public SocialCenter {
public:
    using Trigger = TableManager::GooglePlayGloryTriggerType;

    bool IsAuthenicated() const override;
    void SignIn(const SignInCallback& callback = {}) override;
    void SignOut() override;
    void ReportProgress(const std::string& id, double progress) override;
    void IncAchievement(const std::string& id, int steps) override;
    void ShowAchievementUI() override;

    /// Once the service has listed the player's achievements.
    void CheckAchievementsByTrigger(Trigger trigger);

protected:
    void OnInitialized() override;

private:
    /// Logs when it is not.
    bool CheckEnabled() const;
    void OnAuthenticated(bool isSuccess, const std::string& error);
    void OnAchievementsLoaded(const std::map<std::string, bool>& achievements);
    void OnStageNews(const BattleSceneEvent& event);

    std::map<std::string, bool> _dicIdToAchievement;  ///< whether it is completed
    std::set<Trigger> _dueChecks;                     ///< wait for the list
    SignInCallback _onSignedIn;
};

}  // namespace Utility::SocialCenter

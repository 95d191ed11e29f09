/*
 * Links game events to achievements of the Google games service. Building, stage, tech and
 * statistics news each note a trigger and request the achievement list; when the list arrives, the
 * rows of the noted triggers are checked and those whose conditions hold are reported as complete.
 * Requests go out through PlayGames and answers come back through the callbacks set in
 * OnInitialized. Apart from initialisation and sign-out, which need only the setting, the requests
 * to the service depend on the player being signed in.
 */
#include "account/social/GoogleSocialCenter.h"

#include "account/social/PlayGames.h"
#include "app/CommonNames.h"
#include "battle/stage/BattleSceneEvent.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "events/bus/EventSystem.h"
#include "events/catalogue/BuildingEvents.h"
#include "events/catalogue/PlayerEvents.h"
#include "events/catalogue/TechEvents.h"
#include "events_and_quests/conditions/ConditionCheck.h"
#include "tables/base/ConditionSettings.h"

namespace Utility::SocialCenter {

namespace {

// The name is captured by value, since the callback runs after this function has returned.
auto LogOutcomeOf(std::string operation) {
    return Engine::Callback<void(bool)>::Unowned([operation](bool isSuccess) {
        if (isSuccess)
            Debug::Log(operation + " Success");
        else
            Debug::LogError(operation + " Fail");
    });
}

}  // namespace

// The listeners are registered even when the setting is off; their checks then stop at
// IsAuthenicated. The callbacks are set before the service is started, so that no answer can come
// too early for them.
void GoogleSocialCenter::OnInitialized() {
    HOTFIX(OnInitialized);
    EventSystem& bus = EventSystem::Instance();
    bus.RegisterListenerWithObject<OnSpaceInfoChanged>([this] { CheckAchievementsByTrigger(Trigger::Building); }, this);
    bus.RegisterListenerWithObject(&GoogleSocialCenter::OnStageNews, this);
    bus.RegisterListenerWithObject<NotifyTechRefresh>([this] { CheckAchievementsByTrigger(Trigger::Tech); }, this);
    bus.RegisterListenerWithObject<OnStatisticsUpdated>([this] { CheckAchievementsByTrigger(Trigger::Statistics); },
                                                        this);
    if (!CheckEnabled()) return;

    PlayGames& games = *PlayGames::Instance();
    games.onAuthenticated = {this, &GoogleSocialCenter::OnAuthenticated};
    games.onAchievementsLoaded = {this, &GoogleSocialCenter::OnAchievementsLoaded};
    games.onProgressReported = LogOutcomeOf("GoogleSocial: Report Progress");
    games.onIncremented = LogOutcomeOf("Google Play Increment Progress");
    Debug::Log("GoogleSocial: InitializeInstance");
    games.InitializeInstance();
    Debug::Log("GoogleSocial: Activate");
    games.Activate();
}

bool GoogleSocialCenter::CheckEnabled() const {
    HOTFIX(CheckEnabled);
    if (!IsEnable()) Debug::Log("GoogleSocial: 設定未開啟!!");
    return IsEnable();
}

bool GoogleSocialCenter::IsAuthenicated() const {
    HOTFIX(IsAuthenicated);
    // With the setting off the pointer stays null and the service is not asked at all.
    const PlayGames* const games = IsEnable() ? PlayGames::Instance() : nullptr;
    return games && games->IsAuthenticated();
}

// Returns without calling the callback when the setting is off or the player is already signed in,
// so callers must not wait for it in those cases.
void GoogleSocialCenter::SignIn(const SignInCallback& callback) {
    HOTFIX(SignIn, callback);
    if (!CheckEnabled() || IsAuthenicated()) return;
    Debug::Log("GoogleSocial: Authenticate");
    _onSignedIn = callback;
    PlayGames::Instance()->Authenticate();
}

void GoogleSocialCenter::OnAuthenticated(bool isSuccess, const std::string& error) {
    HOTFIX(OnAuthenticated, isSuccess, error);
    // Emptied before the callback runs, so a callback that starts another sign-in does not have
    // its new entry wiped. After a failure the callback is dropped without being called.
    const SignInCallback callback = std::exchange(_onSignedIn, {});
    if (!isSuccess) return Debug::LogErrorFormat("GoogleSocial: Authenticate Fail: {0}", error);
    Debug::Log("GoogleSocial: Authenticate成功");
    callback(true);
}

void GoogleSocialCenter::SignOut() {
    HOTFIX(SignOut);
    if (!CheckEnabled()) return;
    Debug::Log("GoogleSocial: 登出");
    PlayGames::Instance()->SignOut();
}

void GoogleSocialCenter::ReportProgress(const std::string& id, double progress) {
    HOTFIX(ReportProgress, id, progress);
    if (!IsAuthenicated()) return;
    Debug::Log("GoogleSocial: 執行ReportProgress");
    // Asks the service itself once more, which stops repeated reports even if the stored list is
    // out of date or empty.
    if (!PlayGames::Instance()->IsUnlocked(id)) PlayGames::Instance()->ReportProgress(id, progress);
}

void GoogleSocialCenter::IncAchievement(const std::string& id, int steps) {
    HOTFIX(IncAchievement, id, steps);
    if (IsAuthenicated()) PlayGames::Instance()->IncrementAchievement(id, steps);
}

void GoogleSocialCenter::ShowAchievementUI() {
    HOTFIX(ShowAchievementUI);
    if (IsAuthenicated()) PlayGames::Instance()->ShowAchievementsUI();
}

void GoogleSocialCenter::OnStageNews(const BattleSceneEvent& event) {
    HOTFIX(OnStageNews, event);
    if (event.battleEventType == BattleSceneEvent::BattleEventType::StageInfoUpdated)
        CheckAchievementsByTrigger(Trigger::Stage);
}

// Triggers gather in a set until a list arrives. Two Building events and one Tech event request
// three lists, but if all come before the first answer, that answer checks both triggers once and
// the later ones find nothing due.
void GoogleSocialCenter::CheckAchievementsByTrigger(Trigger trigger) {
    HOTFIX(CheckAchievementsByTrigger, trigger);
    if (!IsAuthenicated()) return;
    Debug::LogFormat("GoogleSocial: 取得成就列表後 檢查成就{0}", trigger);
    _dueChecks.insert(trigger);
    PlayGames::Instance()->LoadAchievements();
}

void GoogleSocialCenter::OnAchievementsLoaded(const std::map<std::string, bool>& achievements) {
    HOTFIX(OnAchievementsLoaded, achievements);
    _dicIdToAchievement = achievements;
    // The set is taken over and emptied before the loop, so a trigger noted during the checks
    // waits for the next list instead of changing the set being walked.
    for (const Trigger trigger : std::exchange(_dueChecks, {})) {
        Debug::LogFormat("GoogleSocial: 檢查成就{0}", trigger);
        const auto rows = TableManager::GooglePlayGlorySettings::GetListByTrigger(trigger);
        if (!rows) continue;
        for (const auto* const row : *rows) {
            const ConditionCheck::Row* failed = nullptr;
            const auto conditions = TableManager::ConditionSettings::GetConditionByOtherId(row->Condition);
            // An id that the list lacks is inserted as false and so counts as not completed. The
            // conditions are evaluated only for achievements still open. The out parameter is
            // required by the call but not read here.
            if (!_dicIdToAchievement[row->GloryKey] && ConditionCheck::CheckConditions(conditions, failed))
                ReportProgress(row->GloryKey, 100);
        }
    }
}

}  // namespace Utility::SocialCenter

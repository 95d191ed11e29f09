/*
 * Compares the player's progress with fixed milestones and reports those reached to AppsFlyer and
 * Facebook. A check asks PlayerProgress or PropertyManager for the current figure, SendReached or
 * SendOnce offers the event names to OrvSdkCross, and the Facebook companion runs just for those
 * accepted as new. Checks can therefore be repeated freely. The retention check also keeps itself
 * going with a midnight timer, whose key shares a service-held State with the lock.
 */
#include "account/sdk/AppsFlyerEvent.h"

#include <cmath>

#include "account/sdk/AppEvent.h"
#include "account/sdk/OrvSdkCross.h"
#include "account/sdk/PlayerProgress.h"
#include "engine/script/Hotfix.h"
#include "events/component/ITimers.h"
#include "events/properties/PropertyManager.h"
#include "protocol/messages/Session.h"
#include "services/time/TimeManager.h"
#include "services/time/WireTime.h"

namespace OrvSdk {
namespace {

using CommonUtility::EventSystem::PropertyManager;
using Facebook::AppEvent;
using PropertyObserve::PropertyKey;
using Utility::Time::TimeManager;

// The key is 0 before the first timer and -1 once a timer has fired. Just a positive key stands
// for one that is still pending.
struct State {
    bool isLocked = false;
    int continuousLoginKey = 0;  ///< of the timer for the next midnight
};

// The bound is inclusive: an amount equal to least reaches the milestone.
struct Milestone {
    std::int64_t least;
    const char* eventName;
};
constexpr Milestone HeadquarterLevels[] = {
    {3, AppsFlyerEvent::UpgradeHeadquarterLv3},   {4, AppsFlyerEvent::UpgradeHeadquarterLv4},
    {5, AppsFlyerEvent::UpgradeHeadquarterLv5},   {6, AppsFlyerEvent::UpgradeHeadquarterLv6},
    {7, AppsFlyerEvent::UpgradeHeadquarterLv7},   {8, AppsFlyerEvent::UpgradeHeadquarterLv8},
    {9, AppsFlyerEvent::UpgradeHeadquarterLv9},   {10, AppsFlyerEvent::UpgradeHeadquarterLv10},
    {11, AppsFlyerEvent::UpgradeHeadquarterLv11}, {12, AppsFlyerEvent::UpgradeHeadquarterLv12}};
constexpr Milestone Captains[] = {{2, AppsFlyerEvent::OwnCommanders_2},
                                  {5, AppsFlyerEvent::OwnCommanders_5},
                                  {8, AppsFlyerEvent::OwnCommanders_8},
                                  {10, AppsFlyerEvent::OwnCommanders_10}};
constexpr Milestone Powers[] = {{50000, AppsFlyerEvent::ReachPower_50k},
                                {100000, AppsFlyerEvent::ReachPower_100k},
                                {500000, AppsFlyerEvent::ReachPower_500k},
                                {1000000, AppsFlyerEvent::ReachPower_1m},
                                {5000000, AppsFlyerEvent::ReachPower_5m}};
// Measured against the PlayerLevel property, although the event names speak of a commander.
// Captains are counted in the table above.
constexpr Milestone PlayerLevels[] = {
    {5, AppsFlyerEvent::ReachCommanderLv5},   {8, AppsFlyerEvent::ReachCommanderLv8},
    {10, AppsFlyerEvent::ReachCommanderLv10}, {12, AppsFlyerEvent::ReachCommanderLv12},
    {15, AppsFlyerEvent::ReachCommanderLv15}, {20, AppsFlyerEvent::ReachCommanderLv20},
    {25, AppsFlyerEvent::ReachCommanderLv25}, {30, AppsFlyerEvent::ReachCommanderLv30},
    {35, AppsFlyerEvent::ReachCommanderLv35}, {40, AppsFlyerEvent::ReachCommanderLv40}};
constexpr Milestone Ships[] = {{300, AppsFlyerEvent::BuiltShips_300},
                               {1000, AppsFlyerEvent::BuiltShips_1000},
                               {5000, AppsFlyerEvent::BuiltShips_5000},
                               {10000, AppsFlyerEvent::BuiltShips_10000},
                               {20000, AppsFlyerEvent::BuiltShips_20000}};
constexpr Milestone Quests[] = {{30, AppsFlyerEvent::CompleteQuests_30},
                                {60, AppsFlyerEvent::CompleteQuests_60},
                                {100, AppsFlyerEvent::CompleteQuests_100}};
// With a bound of 1, the first counted attack is enough.
constexpr Milestone WeakAliens[] = {{1, AppsFlyerEvent::FirstAttackMonsterLv1}};
constexpr Milestone StrongAliens[] = {{1, AppsFlyerEvent::FirstAttackMonsterLv2}};

/// Players who came on each of so many days.
constexpr Milestone Retentions[] = {
    {3, AppsFlyerEvent::Day3Retention}, {5, AppsFlyerEvent::Day5Retention}, {7, AppsFlyerEvent::Day7Retention}};
// Must equal the largest day in Retentions. The midnight timer is not renewed from this day on, so
// a later entry would not be reached by it.
constexpr int LastRetention = 7;

/// Tells Facebook of the milestone.
using Companion = std::function<void(const std::string& eventName)>;

// The companion depends on the answer of OrvSdkCross, so a repeated check does not log the
// milestone to Facebook again.
void SendOnce(const char* eventName, const Companion& companion) {
    if (OrvSdkCross::Instance()->SendAppsFlyerEventWhenNeverSent(eventName, true)) companion(eventName);
}

void SendReached(std::int64_t amount, std::span<const Milestone> milestones, const Companion& companion) {
    // Goes through the whole table, so milestones passed between two checks are still sent. A
    // power of 600000 offers the 50k, 100k and 500k events. The rows need no particular order.
    for (const Milestone& milestone : milestones)
        if (amount >= milestone.least) SendOnce(milestone.eventName, companion);
}

/// What the subsystem answers; nothing when there is none.
template <class Answer, class... Args>
Answer Ask(std::function<Answer(Args...)> PlayerProgress::*question, Args... arguments) {
    // Calling an empty std::function would throw, so a missing provider yields a default answer
    // instead: 0 for a number, null for a pointer. Callers rely on that to skip their check.
    const auto& asked = Engine::Service<PlayerProgress>().*question;
    return asked ? asked(arguments...) : Answer();
}

void OnMidnight() {
    // Must come first: this timer has fired, and CheckAfterMidnight would otherwise try to
    // unschedule it.
    Engine::Service<State>().continuousLoginKey = -1;
    // Counts the new day locally, because the number of days since creation has grown as well.
    // With 2 days and a count of 2 before midnight, both are 3 afterwards and the day 3 event is
    // due. Without this step the two would differ and the check would stop.
    if (const auto statistics = Ask(&PlayerProgress::statistics);
        statistics && statistics->continuousLoginDays.Specified())
        statistics->continuousLoginDays += 1;
    AppsFlyerEvent::CheckContinuousLogin();
}

void CheckAfterMidnight() {
    TimeManager& time = *TimeManager::Instance();
    int& key = Engine::Service<State>().continuousLoginKey;
    // Keeps at most one timer pending. Two of them would raise the login count twice in one night.
    if (key > 0) time.Unschedule(key);
    // The time left until the next local midnight, with both ends in UTC. At 23:59:58.4 it is 1.6
    // seconds, which is rounded up to 2.
    const Core::TimeSpan left = Core::DateTime::Today().AddDays(1).ToUniversalTime() - Core::DateTime::UtcNow();
    // Whole seconds, so that it is never called just before midnight.
    key = time.Schedule(float(std::ceil(left.TotalSeconds())),
                        ITimers::Callback::Unowned([](int, float) { OnMidnight(); }), true);
}

}  // namespace

// Returns a reference into the shared State, so callers can set the lock through it as well as
// read it.
bool& AppsFlyerEvent::s_lock_appsFlyer() {
    return Engine::Service<State>().isLocked;
}

void AppsFlyerEvent::CheckBuildingAppsFlyerEvent() {
    HOTFIX_STATIC(AppsFlyerEvent, CheckBuildingAppsFlyerEvent);
    if (s_lock_appsFlyer()) return;
    if (const auto level = Ask(&PlayerProgress::headquartersLevel))
        SendReached(*level, HeadquarterLevels, &AppEvent::LogUnlockAchievementEvent);
}

void AppsFlyerEvent::CheckCaptainNumAppsFlyerEvent() {
    HOTFIX_STATIC(AppsFlyerEvent, CheckCaptainNumAppsFlyerEvent);
    if (s_lock_appsFlyer()) return;
    if (const auto count = Ask(&PlayerProgress::captainCount))
        SendReached(*count, Captains, &AppEvent::LogUnlockAchievementEvent);
}

// Looks at no captain: the call itself is the evidence, and SendOnce absorbs the repeats. The
// rank, equipment upgrade and guild checks work the same way.
void AppsFlyerEvent::CheckCaptainLevelUpAppsFlyerEvent() {
    HOTFIX_STATIC(AppsFlyerEvent, CheckCaptainLevelUpAppsFlyerEvent);
    if (!s_lock_appsFlyer()) SendOnce(FirstCommanderLevelUp, &AppEvent::LogUnlockAchievementEvent);
}

void AppsFlyerEvent::CheckCaptainRankUpAppsFlyerEvent() {
    HOTFIX_STATIC(AppsFlyerEvent, CheckCaptainRankUpAppsFlyerEvent);
    if (!s_lock_appsFlyer()) SendOnce(FirstCommanderRankUp, &AppEvent::LogUnlockAchievementEvent);
}

void AppsFlyerEvent::CheckEquipmentLevelUpAppsFlyerEvent() {
    HOTFIX_STATIC(AppsFlyerEvent, CheckEquipmentLevelUpAppsFlyerEvent);
    if (!s_lock_appsFlyer()) SendOnce(FirstEquipmentLevelUp, &AppEvent::LogUnlockAchievementEvent);
}

void AppsFlyerEvent::CheckEquipmentRankUpAppsFlyerEvent() {
    HOTFIX_STATIC(AppsFlyerEvent, CheckEquipmentRankUpAppsFlyerEvent);
    if (!s_lock_appsFlyer()) SendOnce(FirstEquipmentRankUp, &AppEvent::LogUnlockAchievementEvent);
}

void AppsFlyerEvent::CheckJoinGuildAppsFlyerEvent() {
    HOTFIX_STATIC(AppsFlyerEvent, CheckJoinGuildAppsFlyerEvent);
    if (!s_lock_appsFlyer()) SendOnce(FirstJoinguild, &AppEvent::LogUnlockAchievementEvent);
}

void AppsFlyerEvent::CheckBuildEquipmentAppsFlyerEvent() {
    HOTFIX_STATIC(AppsFlyerEvent, CheckBuildEquipmentAppsFlyerEvent);
    // The count has to be exactly 1. A missing provider does not match, and neither does a larger
    // number of parts.
    if (!s_lock_appsFlyer() && Ask(&PlayerProgress::partCount) == 1)
        SendOnce(FirstBuildEquipment, &AppEvent::LogUnlockAchievementEvent);
}

void AppsFlyerEvent::CheckPowerAppsFlyerEvent() {
    HOTFIX_STATIC(AppsFlyerEvent, CheckPowerAppsFlyerEvent);
    if (s_lock_appsFlyer()) return;
    // The property may be missing, in which case nothing is sent.
    if (const auto power = PropertyManager::Instance().GetProperty<std::int64_t>(PropertyKey::PlayerTotalPower))
        SendReached(power->Value(), Powers, &AppEvent::LogUnlockAchievementEvent);
}

void AppsFlyerEvent::CheckPlayerLevelAppsFlyerEvent() {
    HOTFIX_STATIC(AppsFlyerEvent, CheckPlayerLevelAppsFlyerEvent);
    if (s_lock_appsFlyer()) return;
    // The companion ignores the milestone's name and logs the current level. A player found at
    // level 12 with 5 and 8 already sent logs "12" twice, once each for the rows 10 and 12.
    if (const auto level = PropertyManager::Instance().GetProperty<std::int32_t>(PropertyKey::PlayerLevel))
        SendReached(level->Value(), PlayerLevels,
                    [&](const std::string&) { AppEvent::LogAchieveLevelEvent(std::to_string(level->Value())); });
}

void AppsFlyerEvent::CheckChapterAppsFlyerEvent() {
    HOTFIX_STATIC(AppsFlyerEvent, CheckChapterAppsFlyerEvent);
    // The event name doubles as the content of the Facebook tutorial event, with the chapter as
    // its id.
    if (!s_lock_appsFlyer() && Ask(&PlayerProgress::chapterState, 1) == 2)
        SendOnce(CompleteTutorialChapter1,
                 [](const std::string& eventName) { AppEvent::LogCompleteTutorialEvent(eventName, "1", true); });
}

void AppsFlyerEvent::CheckStageAppsFlyerEvent() {
    HOTFIX_STATIC(AppsFlyerEvent, CheckStageAppsFlyerEvent);
    // One star on stage 13 is enough. Without a provider the answer is 0 and nothing is sent.
    if (!s_lock_appsFlyer() && Ask(&PlayerProgress::stageStars, 13) > 0)
        SendOnce(CompletePve_1_3,
                 [](const std::string& eventName) { AppEvent::LogCompleteTutorialEvent(eventName, "13", true); });
}

void AppsFlyerEvent::CheckStatisticsInfoAppsFlyerEvent() {
    HOTFIX_STATIC(AppsFlyerEvent, CheckStatisticsInfoAppsFlyerEvent);
    if (s_lock_appsFlyer()) return;
    const auto statistics = Ask(&PlayerProgress::statistics);
    if (!statistics) return;
    // An absent counter reads as 0.
    SendReached(statistics->produceShip, Ships, &AppEvent::LogAchieveLevelEvent);
    SendReached(statistics->questTotalFinish, Quests, &AppEvent::LogAchieveLevelEvent);
    SendReached(statistics->attackL1Alien, WeakAliens, &AppEvent::LogAchieveLevelEvent);
    SendReached(statistics->attackL2Alien, StrongAliens, &AppEvent::LogAchieveLevelEvent);
    // Reached from here just while unlocked, but the midnight timer and direct callers get past
    // the lock.
    CheckContinuousLogin();
}

void AppsFlyerEvent::CheckContinuousLogin() {
    HOTFIX_STATIC(AppsFlyerEvent, CheckContinuousLogin);
    const auto statistics = Ask(&PlayerProgress::statistics);
    // Both fields must really be present. An absent one would read as 0, which would date the
    // account to WireTimeStart or pass for a true count on the first day.
    if (!statistics || !statistics->playerCreateTime.Specified() || !statistics->continuousLoginDays.Specified())
        return;

    const Core::DateTime created =
        TimeManager::Instance()->ToLocalTime(Utility::Time::WireTimeStart + statistics->playerCreateTime);
    // Counts calendar days, not spans of 24 hours: an account made at 23:50 is one day old at
    // 00:10. The day of creation is day 0.
    const int days = (Core::DateTime::Today() - created.Date()).Days();
    // A missed day makes the count fall behind for good. Four days after creation with a count of
    // 3, nothing is sent and no timer is set.
    if (days != statistics->continuousLoginDays) return;
    // Needs the exact day, unlike SendReached: day 5 sends its own event but does not make up for
    // day 3.
    for (const auto& [retained, eventName] : Retentions)
        if (days == retained) SendOnce(eventName, &AppEvent::LogAchieveLevelEvent);
    // Renews the timer, so a game left running over midnight is checked again. From day 7 on there
    // is nothing left to wait for.
    if (days < LastRetention) CheckAfterMidnight();
}

}  // namespace OrvSdk

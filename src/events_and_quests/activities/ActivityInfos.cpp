/*
 * Holds the known activities and keeps four collections in step: records by id, binds by id, the
 * ids of nested activities, and nested binds by parent. Each Load applies one kind of server
 * message; Store and Remove do the bookkeeping for arrival and closing. A record is shared between
 * the map and its bind, so writing into it reaches both, while the bind's derived score and chests
 * need a call of their own. The list queries leave nested activities to GetNestedActivityList.
 */
#include "events_and_quests/activities/ActivityInfos.h"

#include <algorithm>

#include "app/CommonNames.h"
#include "app/GameApp.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "events_and_quests/activities/ActivityInfoBind.h"
#include "events_and_quests/activities/ActivityListInfo.h"
#include "tables/player/ActivitySettings.h"

using Wire::EClientActivityStatus;

bool ActivityInfos::IsTooNew(const Wire::ClientActivityInfo& activity) {
    // Without a version an activity counts as fit for this client, and so does one whose version
    // equals the client's.
    return activity.version.Specified() && activity.version > GameApp::VersionHashCode();
}

ActivityInfos::Record ActivityInfos::Get(int id) const {
    HOTFIX(Get, id);
    return _activityMap.contains(id) ? _activityMap.at(id) : nullptr;
}

std::shared_ptr<ActivityInfoBind> ActivityInfos::TryGetActivityInfoBind(int id) const {
    HOTFIX(TryGetActivityInfoBind, id);
    return _dicIdToInfoBind.contains(id) ? _dicIdToInfoBind.at(id) : nullptr;
}

bool ActivityInfos::Get(std::vector<Record>& list, EActivityType type) const {
    HOTFIX(Get, list, type);
    list.clear();
    for (const auto& [id, activity] : _activityMap)
        if (activity->type == type && !_childrenActivityIds.contains(id)) list.push_back(activity);
    return !list.empty();
}

bool ActivityInfos::GetActivityList(Rows& list, std::optional<EClientActivityStatus> status) const {
    HOTFIX(GetActivityList, list, status);
    for (const auto& [id, activity] : _activityMap) {
        const EClientActivityStatus phase = activity->status;
        const auto* const setting = TableManager::ActivitySettings::Get(id);
        // Without a requested status the phase is compared with itself, so that test drops
        // nothing.
        if (!setting || phase == EClientActivityStatus::eCLOSE || phase != status.value_or(phase) ||
            _childrenActivityIds.contains(id))
            continue;
        ActivityListInfo& row = *list.emplace_back(std::make_shared<ActivityListInfo>(
            id, activity->type, activity->totalScore, LevelScoresOf(*activity), phase));
        row.Name = setting->Name;
        row.IconResourceId = setting->IconResources;
        row.EndStatusTime = activity->endStatusTime;
        row.IsParentActivity = _nestedActivityMap.contains(id);
        if (activity->scoreRate.Specified())
            row.ScoreInfo()->UpdateFakeScoreSetting(activity->scoreRate, activity->scoreUpdateTime);
    }
    // Also true when the list came in with rows of its own, as nothing here clears it.
    return !list.empty();
}

bool ActivityInfos::GetNestedActivityList(int parentId, Binds& list) const {
    HOTFIX(GetNestedActivityList, parentId, list);
    const auto children = _nestedActivityMap.find(parentId);
    if (children == _nestedActivityMap.end()) return false;
    list.insert(list.end(), children->second.begin(), children->second.end());
    return true;
}

// Starts from four empty collections, so activities that the response lacks vanish; records and
// binds held elsewhere live on.
void ActivityInfos::Load(const Wire::MSG_GS2CL_ACTIVITY_LOAD_ACTIVITY_LIST_RESPONSE& response) {
    HOTFIX(Load, response);
    *this = {};
    for (const Record& activity : response.infos) {
        if (IsTooNew(*activity)) continue;
        // The first of two entries with one id wins here, whereas a notice of new ones lets the
        // later replace the earlier.
        if (_activityMap.contains(activity->id.Value()))
            Debug::LogErrorFormat(
                "MSG_GS2CL_ACTIVITY_LOAD_ACTIVITY_LIST_RESPONSE Activity was Duplicate ActivityId:{0}",
                activity->id.Value());
        else
            Store(activity);
    }
}

void ActivityInfos::Load(const Wire::MSG_GS2CL_ACTIVITY_NEW_ACTIVITY_NOTIFY& notify) {
    HOTFIX(Load, notify);
    for (const Record& activity : notify.infos)
        if (!IsTooNew(*activity)) Store(activity);
}

void ActivityInfos::Load(const Wire::MSG_GS2CL_ACTIVITY_STATUS_CHANGED_NOTIFY& notify) {
    HOTFIX(Load, notify);
    // Unknown ids are dropped: a change of phase does not create an activity.
    const Record stored = notify.info ? Get(notify.info->id) : nullptr;
    if (!stored) return;
    const Wire::ClientActivityInfo& news = *notify.info;
    if (news.status == EClientActivityStatus::eCLOSE) {
        stored->status = news.status;  // its parent's list may still show it
        return Remove(news.id);
    }

    using Info = Wire::ClientActivityInfo;
    // Only what the notice specifies is copied, so a bare change of phase leaves scores and times
    // alone.
    for (const auto field : {&Info::endStatusTime, &Info::joinPeriodStartTime, &Info::joinPeriodEndTime,
                             &Info::totalScore, &Info::rankNum})
        if ((news.*field).Specified()) *stored.*field = news.*field;
    if (news.status.Specified()) stored->status = news.status;
    // An empty list means that nothing was told, so rewards cannot be cleared this way.
    if (!news.levelRewards.empty()) stored->levelRewards = news.levelRewards;
    if (!news.rankRewards.empty()) stored->rankRewards = news.rankRewards;
    if (!news.scoreSources.empty()) stored->scoreSources = news.scoreSources;
}

void ActivityInfos::Load(const Wire::MSG_GS2CL_ACTIVITY_UPDATE_PERSONAL_SCORE_NOTIFY& notify) {
    HOTFIX(Load, notify);
    for (const auto& score : notify.scoreInfos) {
        if (const Record activity = Get(score->activityId)) {
            activity->totalScore = score->totalScore;
            activity->scoreRate = score->scoreRate;
            activity->scoreUpdateTime = score->scoreUpdateTime;
        }
        // After the record is written, because UpdateScore reads the total from it.
        if (const auto bind = TryGetActivityInfoBind(score->activityId)) bind->UpdateScore();
    }
}

void ActivityInfos::Store(const Record& activity) {
    HOTFIX(Store, activity);
    const int id = activity->id;
    _activityMap[id] = activity;
    const auto* const setting = TableManager::ActivitySettings::Get(id);
    if (!setting) return;
    const auto bind = _dicIdToInfoBind[id] = std::make_shared<ActivityInfoBind>(activity);
    // A parent of 0, or the activity itself, marks one that stands alone.
    if (setting->Parent() == 0 || setting->Parent() == id) return;

    _childrenActivityIds.insert(id);
    // The entry arises even before the parent has arrived, as only its id is needed.
    Binds& siblings = _nestedActivityMap[setting->Parent()];
    // A repeat keeps its place: with 5, 7 and 9 stored, a new 7 stays second.
    const auto earlier = std::ranges::find(siblings, id, &ActivityInfoBind::Id);
    (earlier == siblings.end() ? siblings.emplace_back() : *earlier) = bind;
}

void ActivityInfos::Remove(int id) {
    HOTFIX(Remove, id);
    _activityMap.erase(id);
    _childrenActivityIds.erase(id);
    _dicIdToInfoBind.erase(id);
    // Drops the closed activity's own list of children, who keep their records and binds.
    _nestedActivityMap.erase(id);
}

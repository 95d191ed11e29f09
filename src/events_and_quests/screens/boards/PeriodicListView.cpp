/*
 * Lists the quests of one periodic activity in an order that puts claimable ones on top. SetData
 * and OnQuestUpdate both rebuild the rows through SortedList, which reads the quests afresh from
 * ActivitySystem.
 */
#include "events_and_quests/screens/boards/PeriodicListView.h"

#include <algorithm>
#include <utility>

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "events_and_quests/activities/ActivityEvents.h"
#include "events_and_quests/activities/ActivitySystem.h"
#include "events_and_quests/activities/PeriodicQuestList.h"
#include "events_and_quests/screens/boards/PeriodicListItem.h"
#include "tables/player/QuestSettings.h"
#include "ui/lists/ListScrollRect.h"

ENGINE_COMPONENT(PeriodicListView);

void PeriodicListView::OnEnabled() {
    HOTFIX(OnEnabled);
    RegisterListener(&PeriodicListView::OnQuestUpdate);
}

void PeriodicListView::OnDisableFromBase() {
    HOTFIX(OnDisableFromBase);
    UnregisterAllEvent();
    // Makes the next SetData count as a new activity, even when it brings the same id.
    _activityId = 0;
}

void PeriodicListView::SetData(int id) {
    HOTFIX(SetData, id);
    // Going from 0 to 7 is new and leads to Show; a second call with 7 leads to Update, which
    // keeps the position.
    const bool isNew = std::exchange(_activityId, id) != id;
    _listInfo.Add(*ListItem, SortedList(), &PeriodicListItem::SetItem);
    isNew ? _listInfo.Show() : _listInfo.Update();
}

std::vector<PeriodicItemInfo> PeriodicListView::SortedList() const {
    std::vector<PeriodicItemInfo> list;
    const auto known = NeedSubsystem<ActivitySystem>().GetPeriodicActivity(_activityId);
    if (!known) return list;
    // A quest without a table setting is logged and left out, because PeriodicItemInfo
    // dereferences its setting unchecked.
    for (const auto& quest : known->QuestList)
        if (TableManager::QuestSettings::Get(quest->QuestId))
            list.emplace_back(_activityId, quest);
        else
            Debug::LogErrorFormat("Can't found QuestId:{0}", quest->QuestId);
    // Sorts by group, then by quest id. If quest 3 is claimed, 5 unfinished and 9 ready to claim,
    // the keys are (2, 3), (1, 5) and (0, 9), giving the order 9, 5, 3.
    std::ranges::stable_sort(list, {}, [](const PeriodicItemInfo& item) {
        const int group = item.Quest->IsReward ? 2 : item.IsFinish() ? 0 : 1;
        return std::pair(group, item.Quest->QuestId);
    });
    return list;
}

void PeriodicListView::OnQuestUpdate(const PeriodicQuestUpdateNotify& event) {
    HOTFIX(OnQuestUpdate, event);
    if (event.Notify->activityId == _activityId) _listInfo.Update(*ListItem, SortedList(), &PeriodicListItem::SetItem);
}

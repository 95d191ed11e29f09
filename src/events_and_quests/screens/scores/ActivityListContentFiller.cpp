/*
 * Fills the list with one news row and, below it, a row for each activity that ActivitySystem
 * reports. Show and Refresh both rebuild the row data through PrepareListData and differ only in
 * the last call, to Show or Update of _itemList. The listeners set in OnCreated lead to Refresh
 * when activities are added, updated or closed.
 */
#include "events_and_quests/screens/scores/ActivityListContentFiller.h"

#include <algorithm>

#include "app/subsystems/SystemManagerExtension.h"
#include "engine/script/Hotfix.h"
#include "events_and_quests/activities/ActivityEvents.h"
#include "events_and_quests/activities/ActivityListInfo.h"
#include "events_and_quests/activities/ActivitySystem.h"
#include "events_and_quests/screens/scores/ActivityListItem.h"
#include "ui/lists/ListScrollRect.h"

ENGINE_COMPONENT(ActivityListContentFiller);

void ActivityListContentFiller::OnCreated() {
    HOTFIX(OnCreated);
    for (Engine::SceneObject* const row : ItemTemplate) row->SetActive(false);
    RegisterListener<ActivityNewActivityEvent>(&ActivityListContentFiller::Refresh);
    RegisterListener(&ActivityListContentFiller::OnStatusChange);
    RegisterListener<ActivityListUpdateEvent>(&ActivityListContentFiller::Refresh);
}

void ActivityListContentFiller::Show() {
    HOTFIX(Show);
    PrepareListData();
    _itemList.Show();
}

void ActivityListContentFiller::Refresh() {
    HOTFIX(Refresh);
    PrepareListData();
    _itemList.Update();
}

void ActivityListContentFiller::Hide() {
    HOTFIX(Hide);
    for (ActivityListItem* const row : GetObject().GetAllInChildren<ActivityListItem>(Engine::Inactive::Include))
        row->Hide();
}

void ActivityListContentFiller::PrepareListData() {
    HOTFIX(PrepareListData);
    ActivityInfos::Rows rows;
    // Without the subsystem rows stays empty, and the news row stands alone.
    if (const auto* const activities = GetSubsystem<ActivitySystem>()) activities->GetActivityList(rows);
    // The sort is stable, so activities of one type keep the order GetActivityList gave them.
    std::ranges::stable_sort(rows, {}, [](const auto& row) { return row->ItemType; });
    _itemList.Add(*ItemTemplate[NewsRow], [](Engine::SceneObject&) {});
    _itemList.Add(*ItemTemplate[ActivityRow], rows,
                  [](Engine::SceneObject& row, const auto& info) { row.Get<ActivityListItem>()->SetData(info); });
}

void ActivityListContentFiller::OnStatusChange(const ActivityStatusChangeEvent& event) {
    HOTFIX(OnStatusChange, event);
    // Other changes need no new list: the registered rows follow them by themselves.
    if (event.Status == Wire::EClientActivityStatus::eCLOSE) Refresh();
}

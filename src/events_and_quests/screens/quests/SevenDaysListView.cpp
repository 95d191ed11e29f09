/*
 * Builds the quest rows of one day from the settings table, sorts them and hands them to the row
 * list, or puts up the end notice when the status is anything but InProgress. Init makes new quest
 * records, UpdateRows only refreshes the rows that are shown, and UpdateStatus follows a change of
 * phase without building rows.
 */
#include "events_and_quests/screens/quests/SevenDaysListView.h"

#include <algorithm>

#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "events_and_quests/screens/quests/SevenDayListItemInfo.h"
#include "events_and_quests/screens/quests/SevenDaysListItem.h"
#include "tables/player/QuestSettings.h"
#include "ui/lists/ListScrollRect.h"

using TableManager::SevenDaysEvenSettings;

ENGINE_COMPONENT(SevenDaysListView);

namespace {

using Quest = std::shared_ptr<SevenDayListItemInfo>;

void SortList(std::vector<Quest>& quests) {
    const auto orderOf = [](const Quest& quest) {
        using enum SevenDayListItemInfo::ItemState;
        const auto state = quest->State();
        // A pair compares its first part before its second: quest 3 in UnFinish, 5 in Finish and 1
        // in another state sort as 5, 3, 1. Equal ranks go by the lower ID.
        return std::pair(state == Finish ? 0 : state == UnFinish ? 1 : 2, quest->Setting.ID);
    };
    std::ranges::sort(quests, {}, orderOf);
}

}  // namespace

void SevenDaysListView::Init(int day, ActivityStatus status) {
    HOTFIX(Init, day, status);
    if (status != ActivityStatus::InProgress) return ShowEnd();
    FinishAlert->SetActive(false);
    std::vector<Quest> quests;
    // Days past the last unlock day fall back to it: with a maximum of 7, day 9 shows group 7.
    if (const auto rows = SevenDaysEvenSettings::GetGroupByDay(std::min(SevenDaysEvenSettings::GetMaxUnlockDay(), day)))
        for (const auto* const row : *rows) quests.push_back(std::make_shared<SevenDayListItemInfo>(*row));
    SortList(quests);
    _rows.Show(*ListItem, quests, &SevenDaysListItem::SetItem);
}

void SevenDaysListView::UpdateRows() {
    for (SevenDaysListItem* const row : _rows.Shown<SevenDaysListItem>()) row->UpdateState();
}

void SevenDaysListView::UpdateStatus(ActivityStatus status) {
    HOTFIX(UpdateStatus, status);
    if (status == ActivityStatus::InProgress)
        FinishAlert->SetActive(false);
    else
        ShowEnd();
}

void SevenDaysListView::ShowEnd() {
    FinishAlert->SetActive(true);
    _rows.Show();
}

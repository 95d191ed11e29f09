/*
 * Lists the reward levels of an activity: a score row for each level, then its items in rows of at
 * most ItemsInRow. Set builds the rows through PrepareListData and then updates or shows the list.
 * The row components draw the values handed to them by the lambdas, each of which holds its own
 * copy of the row, so the loop can go on changing row.
 */
#include "events_and_quests/screens/scores/ActivityRewardListContentFiller.h"

#include <algorithm>

#include "app/subsystems/SystemManagerExtension.h"
#include "battle/screens/stages/PVERewardGroup.h"
#include "core/text/ORVUtility.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Text.h"
#include "events_and_quests/activities/ActivityListInfo.h"
#include "events_and_quests/activities/ActivitySystem.h"
#include "services/localisation/LanguageSwitcher.h"
#include "ui/lists/ListScrollRect.h"

ENGINE_COMPONENT(ActivityRewardListContentFiller);
ENGINE_COMPONENT(ActivityScoreListItem);
ENGINE_COMPONENT(ActivityRewardsListItem);

void ActivityRewardListContentFiller::Set(const ActivityListInfo& info) {
    HOTFIX(Set, info);
    if (!PrepareListData(info)) return;
    // The exchange stores the new Id and returns the old one. The same activity again only updates
    // the list, another one shows it anew.
    if (std::exchange(_activityId, info.Id) == info.Id)
        _listData.Update();
    else
        _listData.Show();
}

bool ActivityRewardListContentFiller::PrepareListData(const ActivityListInfo& info) {
    HOTFIX(PrepareListData, info);
    const auto activity = NeedSubsystem<ActivitySystem>().ActivityInfo().Get(info.Id);
    if (!activity) return false;
    for (int level = 1; const auto& reward : activity->levelRewards) {
        ActivityRewardListItemInfo row;
        row.Score = reward->score;
        // Reaching the score exactly is enough.
        row.IsReceive = info.ScoreInfo()->Score() >= row.Score;
        row.Level = level++;
        _listData.Add(*ScoreItem, [row](ActivityScoreListItem& item) { item.Set(row); });
        // With 12 items first takes the values 0, 5 and 10, which gives rows of 5, 5 and 2. A
        // level without items has its score row alone.
        for (std::size_t first = 0; first < reward->items.size(); first += ItemsInRow) {
            const auto begin = reward->items.begin() + std::ptrdiff_t(first);
            const std::size_t count = std::min(ItemsInRow, reward->items.size() - first);
            row.ItemInfos.assign(begin, begin + std::ptrdiff_t(count));
            _listData.Add(*RewardListItem, [row](ActivityRewardsListItem& item) { item.Set(row); });
        }
    }
    return true;
}

void ActivityScoreListItem::Set(const ActivityRewardListItemInfo& info) {
    HOTFIX(Set, info);
    Order->SetText(std::to_string(info.Level));
    ScoreText->SetStringKey("{UI_Event_RewardScore}", {ORVUtility::ConvertIntToStringWithCommas(info.Score)});
    ReceiveIcon->SetActive(info.IsReceive);
}

void ActivityRewardsListItem::Set(const ActivityRewardListItemInfo& info) {
    HOTFIX(Set, info);
    RewarGroup->SetData(info.ItemInfos);
}

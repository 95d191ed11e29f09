/*
 * Turns the rank rewards of an activity into one scrolling list, where a title row for each tier
 * is followed by rows of its items.
 */
#include "events_and_quests/screens/boards/RewardRankListContentFiller.h"

#include <algorithm>

#include "battle/screens/stages/PVERewardGroup.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "protocol/messages/Store.h"
#include "ui/lists/ListScrollRect.h"
#include "world/screens/rankings/RankTitleListItem.h"

ENGINE_COMPONENT(RewardRankListContentFiller);

void RewardRankListContentFiller::Set(const Wire::ClientActivityInfo& activity) {
    HOTFIX(Set, activity);
    PrepareListData(activity);
    _listData.Show();
}

void RewardRankListContentFiller::PrepareListData(const Wire::ClientActivityInfo& activity) {
    HOTFIX(PrepareListData, activity);
    RankBracket places;
    for (const auto& tier : activity.rankRewards) {
        // Each tier starts where the one before ended, so tiers must come in rising order of
        // maxRank. For 1, 3 and 10, the second title gets 1 and 3, the third 3 and 10.
        places.Rank = tier->maxRank;
        // Captured by value, since places changes with the next tier.
        _listData.Add(*RankTitle, [places](RankTitleListItem& title) { title.SetData(places); });
        places.PreviousRank = places.Rank;
        // Twenty items make rows of 8, 8 and 4; a tier without items has only its title.
        for (std::size_t first = 0; first < tier->items.size(); first += ItemsInRow) {
            const auto begin = tier->items.begin() + std::ptrdiff_t(first);
            const std::size_t count = std::min(ItemsInRow, tier->items.size() - first);
            const PVERewardGroup::Rewards items(begin, begin + std::ptrdiff_t(count));
            _listData.Add(*RewardContent, [items](PVERewardGroup& row) { row.SetData(items); });
        }
    }
}

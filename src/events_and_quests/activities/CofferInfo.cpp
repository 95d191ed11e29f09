/*
 * Works out the state and the contents of a chest from the activity's record at each call and
 * stores nothing itself. The offset decides whether a level reward or a rank reward applies, and
 * both State and GetRewards build on that choice.
 */
#include "events_and_quests/activities/CofferInfo.h"

#include "app/CommonNames.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "events_and_quests/activities/ActivityInfoBind.h"
#include "protocol/messages/Store.h"
#include "tables/StorageItemBind.h"
#include "tables/items/ItemSettings.h"

int CofferInfo::activityId() const {
    HOTFIX(activityId);
    return infoBind.Id();
}

const Wire::ClientLevelReward* CofferInfo::LevelReward() const {
    const auto& rewards = infoBind.Source()->levelRewards;
    return !IsForRank() && std::size_t(bitOffset) < rewards.size() ? rewards[std::size_t(bitOffset)].get() : nullptr;
}

const Wire::ClientRankReward* CofferInfo::RankReward() const {
    const auto& activity = *infoBind.Source();
    // A rank counts only during finalization, and rank 0 earns nothing.
    if (!IsForRank() || activity.status != Wire::EClientActivityStatus::eFINALIZATION || infoBind.Rank() == 0)
        return nullptr;
    std::int64_t places = 0;
    // maxRank is the number of places a reward covers, so the values are summed. With 1, 2 and 7,
    // rank 3 gets the second reward and rank 4 the third.
    for (const auto& reward : activity.rankRewards)
        if ((places += reward->maxRank) >= infoBind.Rank()) return reward.get();
    return nullptr;
}

CofferState CofferInfo::State() const {
    HOTFIX(State);
    const bool isReached = RankReward() || (LevelReward() && infoBind.Source()->totalScore >= LevelReward()->score);
    if (!isReached) return CofferState::Unfinish;
    // Tested before the close, so that a level's chest that was collected stays Awarded
    // afterwards.
    if (infoBind.GetReceivedState(bitOffset)) return CofferState::Awarded;
    const bool isClosed = infoBind.Source()->status == Wire::EClientActivityStatus::eCLOSE;
    return isClosed ? CofferState::Unfinish : CofferState::Finish;
}

void CofferInfo::GetRewards(std::vector<std::shared_ptr<StorageItemBind>>& list) const {
    HOTFIX(GetRewards, list);
    list.clear();
    // Past this test the reward chosen by IsForRank is not null, as the other kind is null for
    // this chest.
    if (!RankReward() && !LevelReward()) return;
    for (const auto& item : IsForRank() ? RankReward()->items : LevelReward()->items) {
        const auto* const row = TableManager::ItemSettings::Get(item->id);
        if (!row) {
            Debug::LogErrorFormat("Activity {0} gives the unknown item {1}", activityId(), item->id.Value());
            // An unknown item is left out, and the others are still listed.
            continue;
        }
        const auto bind = std::make_shared<ItemInfoBind>(*row);
        bind->Amount = item->amount;
        list.emplace_back(std::make_shared<StorageItemBind>(bind, nullptr, ""))->StoreCount = item->amount;
    }
}

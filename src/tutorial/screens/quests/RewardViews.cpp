/*
 * Fills the reward tiles of a window from the reward table and makes a tap on a tile show its
 * item.
 */
#include "tutorial/screens/quests/RewardViews.h"

#include "tables/ItemInfoBind.h"
#include "tables/items/RewardSettings.h"
#include "views/items/ItemDisplayer.h"
#include "views/items/ItemInfoBindView.h"

void RewardViews::Show(Views& views, int rewardId) {
    const auto* const reward = TableManager::RewardSettings::Get(rewardId);
    // The tile's position picks the item. For an unknown reward every tile gets null.
    for (int slot = 0; auto& view : views)
        view->InitView(reward ? reward->GetItemInfoBind(slot++) : nullptr, ItemInfoBindView::NoNeed, false);
}

void RewardViews::ExplainOnTap(Views& views, ItemDisplayer& displayer) {
    for (auto& view : views) view->onClick = {&displayer, &ItemDisplayer::ShowItemHint};
}

/*
 * Shows one reward by passing the item to an inner item view and raising whether it is a one-time
 * reward.
 */
#include "battle/screens/setup/StageItemView.h"

#include "engine/script/Hotfix.h"
#include "tables/ItemInfoBind.h"
#include "views/items/ItemDisplayer.h"
#include "views/items/ItemInfoBindView.h"

ENGINE_COMPONENT(StageItemView);

void StageItemView::InitView(const std::shared_ptr<ItemInfoBind>& item, bool isFirstTime) {
    HOTFIX(InitView, item, isFirstTime);
    _item->InitView(item, ItemInfoBindView::NoNeed, false);
    _oneTimeReward.Raise(isFirstTime);
}

void StageItemView::SetDisplayer(ItemDisplayer& displayer) {
    HOTFIX(SetDisplayer, displayer);
    // Taps go from the inner view directly to the displayer, without passing through this class.
    _item->onClick = {&displayer, &ItemDisplayer::ShowItemHint};
}

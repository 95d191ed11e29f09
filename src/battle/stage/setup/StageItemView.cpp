/*
 * Shows one item of a stage, with a mark that follows whether it is a first-time reward.
 */
#include "battle/stage/setup/StageItemView.h"

#include "engine/script/Hotfix.h"
#include "items/views/ItemDisplayer.h"
#include "items/views/ItemInfoBindView.h"
#include "tables/ItemInfoBind.h"

ENGINE_COMPONENT(StageItemView);

void StageItemView::InitView(const std::shared_ptr<ItemInfoBind>& item, bool isFirstTime) {
    HOTFIX(InitView, item, isFirstTime);
    _item->InitView(item, ItemInfoBindView::NoNeed, false);
    _oneTimeReward.Raise(isFirstTime);
}

void StageItemView::SetDisplayer(ItemDisplayer& displayer) {
    HOTFIX(SetDisplayer, displayer);
    // The handler gets the displayer's address, not a copy, and takes the place of the one before.
    _item->onClick = {&displayer, &ItemDisplayer::ShowItemHint};
}

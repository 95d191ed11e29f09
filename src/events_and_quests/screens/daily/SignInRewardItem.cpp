/*
 * Looks up one reward for a day of the calendar and puts its item and amount on the view. The path
 * goes from the reward's id to its entries, from there by index to one entry, and from its
 * ItemIndex to the item. These steps are checked before the first change to the view, so a failure
 * can't leave it half filled.
 */
#include "events_and_quests/screens/daily/SignInRewardItem.h"

#include "app/CommonNames.h"
#include "core/log/Debug.h"
#include "core/types/Format.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Text.h"
#include "tables/items/ItemSettings.h"
#include "tables/items/RewardSettings.h"
#include "views/items/ItemActions.h"
#include "views/items/ItemInfoBindView.h"

const TableManager::ItemSetting* SignInRewardItem::SetItemView(int rewardIndex, int rewardId) {
    HOTFIX(SetItemView, rewardIndex, rewardId);
    const auto entries = TableManager::RewardChestSettings::GetRewardsByRewardId(rewardId);
    if (!entries) {
        Debug::LogErrorFormat("RewardChestSettings.GetRewardsByRewardId fail rewardID:{0}", rewardId);
        return nullptr;
    }
    // Checked while still signed: a negative index would turn into a huge one in the cast below.
    // With 28 entries, 0 to 27 pass.
    if (rewardIndex < 0 || rewardIndex >= std::ssize(*entries)) {
        Debug::LogErrorFormat("RewardChestSetting is null index:{0}", rewardIndex);
        return nullptr;
    }
    const auto& entry = *entries->at(std::size_t(rewardIndex));
    const auto* const item = TableManager::ItemSettings::Get(entry.ItemIndex);
    if (!item) {
        Debug::LogErrorFormat("itemSetting is null itemId:{0}", entry.ItemIndex);
        return nullptr;
    }
    ItemInfoBindView->InitView(item, false);
    ItemInfoBindView->onClick = ItemSettingView::ClickCallback::Unowned(&ItemActions::ShowHint);
    // An amount of 1500 reads X1,500.
    ItemAmount->SetText(Core::Format("X{0:#,0}", entry.Amount));
    return item;
}

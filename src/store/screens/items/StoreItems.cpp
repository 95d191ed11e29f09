/*
 * Decides how an item is used or bought for the store windows that call it. Use either sends one
 * piece, at once or after a question, or hands the amount to a dialog, and both ways end in
 * UseOrExplain. AskHowManyToBuy first makes sure that a single piece can be paid for and kept,
 * then gives the dialog its upper bound and the caller's callback. No state is kept here between
 * calls.
 */
#include "store/screens/items/StoreItems.h"

#include <algorithm>

#include "app/subsystems/SystemManagerExtension.h"
#include "items/ItemSystem.h"
#include "items/MessageBoxUtility.h"
#include "player/system/PlayerSystem.h"
#include "tables/StorageItemBind.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "tables/items/ItemSettings.h"
#include "tables/items/StoreSettings.h"
#include "views/items/ItemContinueUseOrBuyView.h"

namespace {

void UseOrExplain(int itemId, int amount) {
    auto& items = NeedSubsystem<ItemSystem>();
    const TableManager::ConditionSetting* failed = nullptr;
    // A refused use leaves its reason in failed, which starts as null and is passed on as it is.
    if (!items.SendUseItem(itemId, failed, amount)) items.ShowUseItemFailCondition(failed);
}

}  // namespace

void StoreItems::Use(const Entry& entry, ItemContinueUseOrBuyView* dialog,
                     void (*open)(ItemContinueUseOrBuyView& dialog, const Entry& entry)) {
    auto& items = NeedSubsystem<ItemSystem>();
    const TableManager::ItemSetting& item = *entry->SelfData->BaseData;
    // One piece leaves nothing to choose, so an Amount of 1 skips the dialog even for a
    // ContinuousUse item, while 5 pieces open it.
    if (item.ContinuousUse && entry->SelfData->Amount != 1) {
        if (!dialog) return;
        dialog->onContinueUseClick = {dialog, UseOrExplain};
        return open(*dialog, entry);
    }
    const ItemSystem::Action useOne{&items, [id = item.ItemID] { UseOrExplain(id, 1); }};
    // A ContinuousUse item gets here only with an Amount of 1, and is then confirmed like a
    // DoubleConfirm one.
    if (item.ContinuousUse || item.DoubleConfirm)
        items.ShowUseDoubleComfirm(useOne, entry->SelfData, item.FullName(), 1);
    else
        useOne();
}

void StoreItems::AskHowManyToBuy(const Entry& entry, ItemContinueUseOrBuyView* dialog,
                                 const Engine::Callback<void(const TableManager::StoreSetting&, int amount)>& buy) {
    const TableManager::StoreSetting& goods = *entry->StoreData;
    if (!CanPay(goods, 1)) return;
    const int owned = entry->SelfData->Amount;
    if (NeedSubsystem<ItemSystem>().CheckBuyWillOverLimit(owned, 1) || !dialog) return;
    // The smaller of free room and affordable pieces wins. With a limit of 100, 40 owned, 500 gold
    // and a price of 20, that is min(60, 25) = 25. A price of 0 leaves the room alone as the bound
    // and avoids dividing by zero.
    std::int64_t most = std::int64_t(TableManager::ParameterSettings::SingleSetting().MaxItemCount) - owned;
    if (goods.Price > 0)
        most = std::min(most, std::int64_t(NeedSubsystem<PlayerSystem>().Gold().Value()) / goods.Price);
    dialog->onContinueBuyClick = buy;
    dialog->InitView(entry, int(std::max<std::int64_t>(most, 0)));
}

bool StoreItems::CanPay(const TableManager::StoreSetting& goods, int amount) {
    // The product is taken in 64 bits, since price times amount may exceed an int.
    if (NeedSubsystem<PlayerSystem>().Gold().Value() >= std::int64_t(goods.Price) * amount) return true;
    MessageBoxUtility::GoldNotEnough();
    return false;
}

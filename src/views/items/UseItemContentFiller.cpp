#include "views/items/UseItemContentFiller.h"

#include <algorithm>

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "items/ItemSystem.h"
#include "items/StoreNumbers.h"
#include "tables/StorageItemBind.h"
#include "tables/items/ItemEffectSettings.h"
#include "tables/items/ItemSettings.h"
#include "tables/items/ItemTypes.h"
#include "tables/items/StoreSettings.h"
#include "ui/lists/ListScrollRect.h"
#include "views/items/StorageItemBindView.h"

ENGINE_COMPONENT(UseItemContentFiller);

namespace {

int EffectValueOf(const std::shared_ptr<ItemInfoBind>& item) {
    return item->BaseData->ItemEffectSetting()->Value1;
}

/// Of the wanted items that have an effect: all below the value, and the smallest of the others.
template <class IsWanted>
UseItemContentFiller::Items UpToTheFirstCovering(int value, UseItemContentFiller::Settings settings,
                                                 IsWanted isWanted) {
    UseItemContentFiller::Items found;
    const auto* const items = GetSubsystem<ItemSystem>();
    if (!settings || !items) return found;
    std::shared_ptr<ItemInfoBind> covering;
    for (const TableManager::ItemSetting* const setting : *settings) {
        const auto item = items->GetItem(setting->ItemID);
        if (!item || !setting->ItemEffectSetting() || !isWanted(*item)) continue;
        if (value == UseItemContentFiller::NoCheck || EffectValueOf(item) < value)
            found.push_back(item);
        else if (!covering || EffectValueOf(item) < EffectValueOf(covering))
            covering = item;
    }
    if (covering) found.push_back(covering);
    return found;
}

}  // namespace

void UseItemContentFiller::Refresh(EItemType itemType, int storeNumber, bool canVIP, bool canFinish, int checkValue,
                                   EItemType generalItemType) {
    HOTFIX(Refresh, itemType, storeNumber, canVIP, canFinish, checkValue, generalItemType);
    _specifiedItemSettings.clear();
    _generalItemSettings.clear();
    _storeSettings.clear();
    _canFinishInstantly = canFinish;
    _canVipFree = canVIP;

    Settings settings = TableManager::ItemSettings::GetItemsByItemType(int(itemType));
    FilterItemSetting(checkValue, settings, _specifiedItemSettings);
    if (generalItemType != EItemType::eUNKNOWN) {
        settings = TableManager::ItemSettings::GetItemsByItemType(int(generalItemType));
        FilterItemSetting(checkValue, settings, _generalItemSettings);
        storeNumber = StoreNumbers::Shop;
    }
    FilterStoreSetting(checkValue, storeNumber, settings, _storeSettings);
    listScrollRect->RefreshContent();
}

void UseItemContentFiller::FilterItemSetting(int value, Settings settings, Items& output) {
    HOTFIX_STATIC(UseItemContentFiller, FilterItemSetting, value, settings, output);
    const auto isOwned = [](const ItemInfoBind& item) { return item.Amount != 0; };
    std::ranges::copy(UpToTheFirstCovering(value, settings, isOwned), std::back_inserter(output));
    std::ranges::stable_sort(output, {}, EffectValueOf);
}

void UseItemContentFiller::FilterStoreSetting(int value, int storeNumber, Settings settings, Offers& output) {
    HOTFIX_STATIC(UseItemContentFiller, FilterStoreSetting, value, storeNumber, settings, output);
    const auto offerOf = [storeNumber](const ItemInfoBind& item) {
        return TableManager::StoreSettings::GetByItemIdAndStoreNum(item.Id, storeNumber);
    };
    const auto isOnOffer = [&](const ItemInfoBind& item) { return item.Amount == 0 && offerOf(item); };
    for (const auto& item : UpToTheFirstCovering(value, settings, isOnOffer))
        output.push_back(std::make_shared<StorageItemBind>(item, offerOf(*item), ""));
    std::ranges::stable_sort(output, {}, [](const std::shared_ptr<StorageItemBind>& entry) {
        const int own = entry->StoreData->SortBy;
        const int weight =
            own != 0 ? own : TableManager::ItemBagSortSettings::GetItemSort(entry->SelfData->BaseData->Type);
        return std::pair(-weight, entry->StoreData->ItemIndex);
    });
}

int UseItemContentFiller::GetItemCount() {
    HOTFIX(GetItemCount);
    return ActionCount() + int(_specifiedItemSettings.size() + _generalItemSettings.size() + _storeSettings.size());
}

int UseItemContentFiller::GetItemType(int index) {
    HOTFIX(GetItemType, index);
    using enum EUseItemType;
    if (index < ActionCount()) return int(index == 0 && _canFinishInstantly ? Finish : Vip);
    if (index >= GetItemCount()) {
        Debug::LogError("Should not happen here !!!!!");
        return int(Normal);
    }
    return int(index < GetItemCount() - int(_storeSettings.size()) ? Normal : Store);
}

Engine::SceneObject* UseItemContentFiller::GetListItem(int index, int itemType, Engine::SceneObject* obj) {
    HOTFIX(GetListItem, index, itemType, obj);
    StorageItemBindView& row = rowTemplate->ReuseOrCopy(obj, listScrollRect->content->GetObject());
    row.onUseClick = onUseClick;
    row.onBuyClick = onBuyClick;
    if (index < ActionCount()) {
        ShowAction(row, EUseItemType(itemType));
        return &row.GetObject();
    }
    auto place = std::size_t(index - ActionCount());
    for (const Items* const items : {&_specifiedItemSettings, &_generalItemSettings}) {
        if (place < items->size()) {
            row.InitView((*items)[place], ItemInfoBindView::NoNeed, true);
            return &row.GetObject();
        }
        place -= items->size();
    }
    row.InitView(place < _storeSettings.size() ? _storeSettings[place] : nullptr, false);
    return &row.GetObject();
}

void UseItemContentFiller::ShowAction(StorageItemBindView& row, EUseItemType type) {
    HOTFIX(ShowAction, row, type);
    const bool isFree = type == EUseItemType::Vip;
    const std::string caption = isFree ? "{UI_Storage_Btn_FreeSpeedUp_1}" : "{UI_Storage_ItemInfo_remainingtime_5}";
    row.Clear();
    row.Show();
    row.SetIcon(isFree ? vipSprite : goldSprite);
    row.SetName(caption);
    row.SetButtonStringDisplay(caption);
    row.onUseClick = row.onBuyClick = isFree ? onVIPFreeClick : onFinishClick;
    if (!isFree) return;
    row.SwitchOwnState(-1);
    row.SetAvailableUse(true);
}

/*
 * Offers item windows the shared steps of explaining and using an item. Use sends the item through
 * ItemSystem, UseOrComplain adds a log entry, and AskHowManyToUse chooses by the item's kind which
 * InitView overload of the dialog to call and how to adjust it afterwards. UnitEffect gives the
 * value of one item, by which both this code and the dialog turn a missing amount into a count.
 */
#include "views/items/ItemActions.h"

#include <algorithm>

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/log/Debug.h"
#include "defences/wall/CityWallSystem.h"
#include "items/ItemSystem.h"
#include "items/ResourceCards.h"
#include "player/system/PlayerSystem.h"
#include "tables/StorageItemBind.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "tables/items/ItemEffectSettings.h"
#include "tables/items/ItemSettings.h"
#include "tables/items/ItemTypes.h"
#include "ui/windows/UIManager.h"
#include "views/items/ItemContinueUseOrBuyView.h"
#include "views/items/ItemHintData.h"

void ItemActions::ShowHint(int itemId, Engine::RectTransform* target) {
    UIManager::Instance()->Show(UIName::ItemHintUI, std::make_shared<ItemHintData>(itemId, target));
}

bool ItemActions::Use(int itemId, int amount) {
    auto* const items = GetSubsystem<ItemSystem>();
    const TableManager::ConditionSetting* failedCondition = nullptr;
    // A missing subsystem counts as a refusal. The failed condition is dropped here, so callers
    // learn only that the use was refused.
    return items && items->SendUseItem(itemId, failedCondition, amount);
}

void ItemActions::UseOrComplain(int itemId, int amount) {
    if (!Use(itemId, amount)) Debug::LogError("use item failed !!!! id : " + std::to_string(itemId));
}

void ItemActions::AskHowManyToUse(ItemContinueUseOrBuyView& dialog, const std::shared_ptr<StorageItemBind>& entry) {
    using Title = ItemContinueUseOrBuyView::EViewTitleType;
    const PlayerSystem& player = NeedSubsystem<PlayerSystem>();
    const TableManager::ItemSetting& item = *entry->SelfData->BaseData;
    switch (const auto type = EItemType(item.Type)) {
        using enum EItemType;
        case eANTIMATTER_CARD:
            return dialog.InitView(entry, std::int64_t(player.MaxAntiMatter().Value()), false);
        case eENERGY_CARD:
            return dialog.InitView(entry, std::int64_t(player.MaxEnergy().Value()), false);
        case eEXP_CARD:
            return dialog.InitViewWithPlayerEXPCard(entry);
        case eAMMO_CARD: {
            const int room = TableManager::ParameterSettings::SingleSetting().SystemMaxGateAmmoLoadCount -
                             NeedSubsystem<CityWallSystem>().Ammo().Count();
            // The division rounds down: room for 250 at 100 each gives 2, if that many are owned.
            // The clamp turns a negative room into 0. Being an int, the count picks the overload
            // that takes a maximum.
            return dialog.InitView(entry, std::clamp(room / UnitEffect(item), 0, entry->SelfData->Amount));
        }
        case eVIP_POINT_CARD:
        case eEXPAND_BOOK_MARK:
            dialog.InitView(entry, false);
            return dialog.SwitchTitleView(int(Title::Need));
        case eGIFT:
        case eCHEST:
            dialog.InitView(entry, false);
            dialog.SwitchBottonState(0);
            // The maximum that the slider moves to is known only after InitView.
            return dialog.SetSliderMax();
        default:
            dialog.InitView(entry, false);
            if (ResourceCards::Contains(type)) dialog.SwitchTitleView(int(Title::None));
    }
}

int ItemActions::UnitEffect(const TableManager::ItemSetting& item) {
    const auto* const effect = item.ItemEffectSetting();
    // Callers divide by the answer, so 0 must never come back.
    if (!effect || effect->Value1 == 0) return 1;
    const auto type = EItemEffectType(effect->Type);
    // For these kinds Value1 is an id and no quantity: a card for ship 5003 counts as 1, not as
    // 5003.
    const bool isId = type == EItemEffectType::eADD_SHIP || type == EItemEffectType::eADD_CAPITAL_BUFF;
    return isId ? 1 : effect->Value1;
}

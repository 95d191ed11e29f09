#include "views/items/ItemActions.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/log/Debug.h"
#include "items/ItemSystem.h"
#include "tables/items/ItemEffectSettings.h"
#include "tables/items/ItemSettings.h"
#include "tables/items/ItemTypes.h"
#include "ui/windows/UIManager.h"
#include "views/items/ItemHintData.h"

void ItemActions::ShowHint(int itemId, Engine::RectTransform* target) {
    UIManager::Instance()->Show(UIName::ItemHintUI, std::make_shared<ItemHintData>(itemId, target));
}

bool ItemActions::Use(int itemId, int amount) {
    auto* const items = GetSubsystem<ItemSystem>();
    const TableManager::ConditionSetting* failedCondition = nullptr;
    return items && items->SendUseItem(itemId, failedCondition, amount);
}

void ItemActions::UseOrComplain(int itemId, int amount) {
    if (!Use(itemId, amount)) Debug::LogError("use item failed !!!! id : " + std::to_string(itemId));
}

int ItemActions::UnitEffect(const TableManager::ItemSetting& item) {
    const auto* const effect = item.ItemEffectSetting();
    if (!effect || effect->Value1 == 0) return 1;
    const auto type = EItemEffectType(effect->Type);
    const bool isId = type == EItemEffectType::eADD_SHIP || type == EItemEffectType::eADD_CAPITAL_BUFF;
    return isId ? 1 : effect->Value1;
}

/*
 * Gives the handlers of the item windows default bodies that do nothing after their HOTFIX line,
 * so a derived window overrides only those that its rows need, and a click whose handler it leaves
 * out has no effect.
 */
#include "views/items/UseItemUI.h"

#include "engine/script/Hotfix.h"
#include "jobs/schedules/ScheduleInfoBind.h"
#include "tables/items/ItemSettings.h"
#include "tables/items/StoreSettings.h"

ENGINE_COMPONENT(UseItemUI);

void UseItemUI::OnUseItem(const TableManager::ItemSetting& item, int amount) {
    HOTFIX(OnUseItem, item, amount);
}

void UseItemUI::OnBuyAndUseItem(const TableManager::StoreSetting* offer) {
    HOTFIX(OnBuyAndUseItem, offer);
}

void UseItemUI::OnVipFreeClick(const std::shared_ptr<ScheduleInfoBind>& schedule) {
    HOTFIX(OnVipFreeClick, schedule);
}

void UseItemUI::OnUseGoldFinishClick(const std::shared_ptr<ScheduleInfoBind>& schedule) {
    HOTFIX(OnUseGoldFinishClick, schedule);
}

void UseItemUI::OnUseItemContinuously(const TableManager::ItemSetting& item, int amount) {
    HOTFIX(OnUseItemContinuously, item, amount);
}

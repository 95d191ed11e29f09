/*
 * Shows the month pass of the store group: the continued one if IsContinueMonth holds, the normal
 * one otherwise. Refresh draws the pass and remembers the three flags it was drawn from;
 * RefreshIfChanged, called at intervals by the store window, compares them with the present ones
 * and redraws only on a difference. GetMonthCountDown supplies the text that the window shows on
 * this tab.
 */
#include "store/screens/shop/MonthPanel.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "engine/script/Hotfix.h"
#include "services/localisation/LocalizationManager.h"
#include "services/time/TimeManager.h"
#include "store/StoreGroup.h"
#include "store/StoreSystem.h"
#include "store/StoreSystemEvents.h"
#include "store/screens/packages/StorePackageUI.h"
#include "views/items/ItemActions.h"

ENGINE_COMPONENT(MonthPanel);

namespace {

StoreGroup::Package MonthPassOf(StoreGroup& content) {
    return content.IsContinueMonth() ? content.ContinueMonthInfo() : content.NormalMonthInfo();
}

}  // namespace

void MonthPanel::OnStart() {
    HOTFIX(OnStart);
    RegisterListener<StoreRefreshEvent>(&MonthPanel::Refresh);
    Refresh();
}

void MonthPanel::Refresh() {
    HOTFIX(Refresh);
    const auto* const store = GetSubsystem<StoreSystem>();
    if (!store) return;
    StoreGroup& content = *store->StoreGroupInfo;
    // Remembered even if there is no pass to draw, so that RefreshIfChanged does not call Refresh
    // again for the same state.
    _shown = StateOf(content);
    if (const auto pass = MonthPassOf(content))
        MonthPackageUI->Init(pass, _shown.isBought, _shown.isGot, {this, &MonthPanel::ShowItemHint});
}

void MonthPanel::RefreshIfChanged() {
    HOTFIX(RefreshIfChanged);
    const auto* const store = GetSubsystem<StoreSystem>();
    if (store && StateOf(*store->StoreGroupInfo) != _shown) Refresh();
}

MonthPanel::State MonthPanel::StateOf(const StoreGroup& content) {
    return {content.IsBuyMonth(), content.IsGotMonth(), content.IsContinueMonth()};
}

void MonthPanel::ShowItemHint(int itemId, Engine::RectTransform* target) {
    HOTFIX(ShowItemHint, itemId, target);
    ItemActions::ShowHint(itemId, target);
}

std::string MonthPanel::GetMonthCountDown() const {
    HOTFIX(GetMonthCountDown);
    const auto* const store = GetSubsystem<StoreSystem>();
    if (!store || !store->StoreGroupInfo->IsBuyMonth()) return "";
    const auto pass = MonthPassOf(*store->StoreGroupInfo);
    if (!pass) return "";
    // Today's reward adds one while it waits: with Days() of 5, the text gets 6 before it is taken
    // and 5 after.
    const int days =
        (pass->EndTime - TimeManager::Instance()->ServerDateTime()).Days() + !store->StoreGroupInfo->IsGotMonth();
    return LocalizationManager::GetTextValue("{CashFlow_10010}", {std::to_string(days)});
}

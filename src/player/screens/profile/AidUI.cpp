/*
 * Lists a pending compensation as one row for each resource and sends the claim for it. OnShow and
 * the reload share one path, which asks for four rows while aid is pending and for none otherwise.
 * A row's index picks both its item and its amount. The aid is fetched again at each step, so no
 * pointer to it outlives a call.
 */
#include "player/screens/profile/AidUI.h"

#include <ranges>

#include "app/subsystems/SystemManagerExtension.h"
#include "core/config/ConstantDefine.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/Store.h"
#include "tables/ItemInfoBind.h"
#include "tables/items/ItemSettings.h"
#include "ui/numbers/AmountText.h"
#include "views/items/ItemInfoBindView.h"

ENGINE_COMPONENT(AidResourceUI);
ENGINE_COMPONENT(AidUI);

namespace {

// The four items must have consecutive ids, starting with food.
constexpr int AidKinds = 4, FirstAidItem = ConstantDefine::FoodItemId;

const Wire::InstantCompensateInfo* PendingAid() {
    const auto* const player = GetSubsystem<PlayerSystem>();
    return player ? player->InstantInfo().get() : nullptr;
}

}  // namespace

void AidResourceUI::Init(const TableManager::ItemSetting& item, int amount) {
    HOTFIX(Init, item, amount);
    ItemUI->InitView(std::make_shared<ItemInfoBind>(item), ItemInfoBindView::NoNeed, false);
    AmountText->SetAmount(amount);
}

void AidUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    OnReloaded();
}

void AidUI::OnReloaded() {
    HOTFIX(OnReloaded);
    _rows.Show(*ResourceUIList, std::views::iota(0, PendingAid() ? AidKinds : 0),
               [this](AidResourceUI& row, int index) { SetResourceUI(index, row); });
}

void AidUI::SetResourceUI(int index, AidResourceUI& row) {
    HOTFIX(SetResourceUI, index, row);
    const auto* const aid = PendingAid();
    if (!aid || index < 0 || index >= AidKinds) return;
    // This order must match the item ids: index 2 pairs the oil amount with the item FirstAidItem
    // + 2.
    const int amounts[AidKinds] = {aid->food, aid->metal, aid->oil, aid->uranium};
    if (const auto* const item = TableManager::ItemSettings::Get(FirstAidItem + index)) row.Init(*item, amounts[index]);
}

void AidUI::OnClickReceive() {
    HOTFIX(OnClickReceive);
    // Asked again because the aid may have gone since the rows were drawn; the window closes
    // either way.
    if (PendingAid()) NeedSubsystem<PlayerSystem>().RequestReceiveInstant();
    DestroyUI();
}

/*
 * Lists the player's captains so that one can be given an experience item. A tap on a captain
 * opens the use panel for him, and the panel's confirmation comes back through OnContinueUseItem,
 * which passes captain, item and amount to the captain system. Notices about captains rebuild the
 * list; item changes refresh the panel or close the window.
 */
#include "captains/screens/training/CaptainEXPUI.h"

#include <ranges>

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "captains/Captain.h"
#include "captains/CaptainSystem.h"
#include "captains/CaptainSystemEvents.h"
#include "engine/script/Hotfix.h"
#include "events/catalogue/ItemEvents.h"
#include "items/ItemSystem.h"
#include "tables/StorageItemBind.h"
#include "views/items/ItemContinueUseOrBuyView.h"

ENGINE_COMPONENT(CaptainEXPUI);

void CaptainEXPUI::OnCreated() {
    HOTFIX(OnCreated);
    UIRootHandler::OnCreated();
    RegisterListener<AddCaptainNotifyEvent>(&CaptainEXPUI::Refresh);
    RegisterListener<CaptainNotifyEvent>(&CaptainEXPUI::Refresh);
    RegisterListener<NotifyItemRefresh>(&CaptainEXPUI::OnItemsChanged);
}

void CaptainEXPUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    // The item id is set before anything else, since taps and item notices look the item up by it.
    _itemID = Engine::TakeData<int>(InitData());
    Refresh();
}

void CaptainEXPUI::OnHide() {
    HOTFIX(OnHide);
    BuyOrUseItem->Hide();
    // With 0 here, an item notice that arrives while the window is hidden does not try to close
    // it.
    _itemID = 0;
}

void CaptainEXPUI::Refresh() {
    HOTFIX(Refresh);
    const auto* const system = GetSubsystem<CaptainSystem>();
    if (!system) return;
    _captainList.Show(*CaptainItem, std::views::values(system->CaptainGroupInst().CaptainDict),
                      [this](CaptainEXPItemUI& row, const std::shared_ptr<Captain>& captain) {
                          row.Refresh(captain, CaptainIconUI::IconType::Half);
                          // The callback holds its own shared pointer to the captain, so it does
                          // not depend on the row or on the dictionary entry staying as they are.
                          row.OnClickEvent({this, [this, captain] { OnClickCaptain(captain); }});
                      });
    BuyOrUseItem->RefreshContent();
}

void CaptainEXPUI::OnClickCaptain(const std::shared_ptr<Captain>& captain) {
    HOTFIX(OnClickCaptain, captain);
    const auto* const items = GetSubsystem<ItemSystem>();
    const auto item = items ? items->GetItem(_itemID) : nullptr;
    // The amount is read at the moment of the tap, as it may have changed since the list was
    // drawn. A captain who is full cannot take more, so no panel opens for him.
    if (!item || item->Amount <= 0 || captain->IsMaxExp()) return;
    // OnContinueUseItem uses this unchecked, so it must be set before the panel can call back.
    _selectCaptain = captain;
    BuyOrUseItem->onContinueUseClick = {this, &CaptainEXPUI::OnContinueUseItem};
    BuyOrUseItem->InitView(std::make_shared<StorageItemBind>(item, nullptr, ""), captain);
}

void CaptainEXPUI::OnContinueUseItem(int id, int amount) {
    HOTFIX(OnContinueUseItem, id, amount);
    if (auto* const captains = GetSubsystem<CaptainSystem>()) captains->AddExp(_selectCaptain->ID, id, amount);
}

void CaptainEXPUI::OnItemsChanged() {
    HOTFIX(OnItemsChanged);
    const auto* const items = GetSubsystem<ItemSystem>();
    // An amount of 0 means the last one has been used, and there is nothing left to hand out;
    // otherwise the panel just shows the new amount.
    if (_itemID != 0 && items && items->GetItemAmount(_itemID) == 0) return DestroyUI();
    BuyOrUseItem->RefreshContent();
}

/*
 * Shows one item of a cost as the amount owned against the amount needed. Init stores the item and
 * fetches the first amount. After that, item notices make it read the stock again, while medal
 * notices bring the count with them. SkipEvent shuts out both, but a direct Refresh still gets
 * through.
 */
#include "captains/screens/captain/CaptainItemUI.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "captains/CaptainSystemEvents.h"
#include "captains/Medal.h"
#include "core/text/ORVUtility.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/RectTransform.h"
#include "events/catalogue/ItemEvents.h"
#include "items/ItemSystem.h"
#include "tables/items/ItemSettings.h"
#include "views/items/ItemActions.h"
#include "views/items/ItemInfoBindView.h"

ENGINE_COMPONENT(CaptainItemUI);

void CaptainItemUI::OnCreated() {
    HOTFIX(OnCreated);
    // Notices can arrive before Init, which is why both handlers test for an item.
    RegisterListener<NotifyItemRefresh>(&CaptainItemUI::OnItemsChanged);
    RegisterListener(&CaptainItemUI::OnMedalNotify);
}

void CaptainItemUI::Init(const TableManager::ItemSetting& itemSetting, int needAmount, AddCallback onClickAdd) {
    HOTFIX(Init, itemSetting, needAmount, onClickAdd);
    _item = &itemSetting;
    _needAmount = needAmount;
    _onClickAdd = std::move(onClickAdd);
    // Cleared before OnItemsChanged, which would otherwise return without showing an amount for
    // the new item.
    _skipEvent = false;
    ItemInfo->InitView(_item, false);
    OnItemsChanged();
}

void CaptainItemUI::Refresh(int amount) {
    HOTFIX(Refresh, amount);
    ItemInfo->SetAmountText(ORVUtility::ItemNeedAmountText(amount, _needAmount));
    // With 5 needed, an amount of 4 shows the button and 5 hides it.
    if (AddButton) AddButton->SetActive(amount < _needAmount);
}

void CaptainItemUI::SkipEvent(bool skip) {
    HOTFIX(SkipEvent, skip);
    _skipEvent = skip;
}

void CaptainItemUI::OnItemsChanged() {
    HOTFIX(OnItemsChanged);
    const auto* const items = GetSubsystem<ItemSystem>();
    // Without the item subsystem the last amount stays on view.
    if (_item && !_skipEvent && items) Refresh(items->GetItemAmount(_item->ItemID));
}

void CaptainItemUI::OnMedalNotify(const MedalNotifyEvent& event) {
    HOTFIX(OnMedalNotify, event);
    // Only a medal item goes on from here. Its TargetIndex is compared with the ID of the medal,
    // which is that of the captain.
    if (!_item || _skipEvent || EItemType(_item->Type) != EItemType::eCAPTAIN_MEDAL) return;
    if (event.MedalRef->ID == _item->TargetIndex) Refresh(event.MedalRef->Count);
}

void CaptainItemUI::OnClick() {
    HOTFIX(OnClick);
    // Needs an Init before it, as does OnClickAdd.
    ItemActions::ShowHint(_item->ItemID, Get<Engine::RectTransform>());
}

void CaptainItemUI::OnClickAdd() {
    HOTFIX(OnClickAdd);
    // Passes the whole need and not what is missing: with 2 of 5 owned the receiver gets 5.
    _onClickAdd(*_item, _needAmount);
}

/*
 * Adds amounts to the table data that ItemSettingView shows. InitView hands the item's table row
 * to the base class first, then raises the held, detailed and needed amounts for the template to
 * bind. SetAmount by itself leaves the detail text and the need colour as they were.
 */
#include "views/items/ItemInfoBindView.h"

#include "app/subsystems/SystemManagerExtension.h"
#include "captains/CaptainSystem.h"
#include "core/text/ORVUtility.h"
#include "engine/script/Hotfix.h"
#include "tables/ItemInfoBind.h"
#include "tables/items/ItemSettings.h"
#include "tables/items/ItemTypes.h"
#include "ui/numbers/AmountText.h"
#include "ui/switches/ColorSwitcher.h"

ENGINE_COMPONENT(ItemInfoBindView);

void ItemInfoBindView::InitView(const std::shared_ptr<ItemInfoBind>& item, int need, bool forceUse) {
    HOTFIX(InitView, item, need, forceUse);
    if (!item) return Hide();
    InitView(item->BaseData, forceUse);
    SetDetailAmount(*item);
    SetAmount(item->Amount);
    SetNeed(need, item->Amount);
    // Has to follow the base InitView, which has already raised the button from the table row
    // alone. Here at least one must be held too, unless forceUse is set.
    SetAvailableUse(forceUse || (item->BaseData->AvailableUse && item->Amount > 0));
}

void ItemInfoBindView::Clear() {
    HOTFIX(Clear);
    ItemSettingView::Clear();
    SetAmount(0);
    SetNeed(0, 0);
}

void ItemInfoBindView::OnUseClick() {
    HOTFIX(OnUseClick);
    onUseClick(id);
}

void ItemInfoBindView::SetDetailAmount(const ItemInfoBind& item) {
    HOTFIX(SetDetailAmount, item);
    using enum EItemType;
    const auto type = EItemType(item.BaseData->Type);
    const bool isOwned = type != eEXP && type != eVIP_POINT;
    showDetailDisplay.Raise(isOwned);
    if (!isOwned) return;
    // The range test relies on the enumerators from eFOOD to eURANIUM being in one run without
    // other types between them.
    if ((type >= eFOOD && type <= eURANIUM) || type == eGOLD)
        return detailAmountDisplay.Raise(ORVUtility::ConvertToKmb(item.Amount));

    int amount = item.Amount;
    // For an item tied to a captain the count comes from his medal, 0 if he has none. Without a
    // CaptainSystem the item's own amount stands.
    if (const int captainId = TableManager::ItemSettings::GetCaptainIDByItemID(item.Id))
        if (const auto* const captains = GetSubsystem<CaptainSystem>()) {
            const auto medal = captains->GetMedal(captainId);
            amount = medal ? medal->Count : 0;
        }
    detailAmountDisplay.Raise(ORVUtility::ConvertIntToStringWithCommas(amount));
}

void ItemInfoBindView::SetAmount(int amount) {
    HOTFIX(SetAmount, amount);
    Amount = amount;
    SetAmountText(ORVUtility::ConvertIntToStringWithCommas(amount));
    if (amountText) amountText->SetAmount(amount);
}

void ItemInfoBindView::SetAmountText(const std::string& text) {
    HOTFIX(SetAmountText, text);
    amountDisplay.Raise(text);
}

void ItemInfoBindView::SetNeed(int need, int own) {
    HOTFIX(SetNeed, need, own);
    needDisplay.Raise(need < 1 ? "" : ORVUtility::ConvertIntToStringWithCommas(need));
    // With need 5 and own 3 this switches to 0. NoNeed (-1) passes for an own amount of 0, so it
    // gives 1.
    if (notEnoughDisplay) notEnoughDisplay->Switch(own >= need);
}

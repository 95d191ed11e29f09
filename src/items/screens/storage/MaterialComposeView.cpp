/*
 * Shows one material within its group of qualities and lets the player compose it upwards or
 * decompose it downwards. InitView picks the material, makes the view visible and fills it;
 * ChangeViewType switches between the two modes. Each refresh works out, per slot, which item is
 * used up and how many times that can be done. OnClick relies on those stored slots and hands them
 * to the handler for the current mode, at a pace limited by WaitRequestTime.
 */
#include "items/screens/storage/MaterialComposeView.h"

#include <algorithm>

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/log/Debug.h"
#include "core/types/Format.h"
#include "engine/script/Hotfix.h"
#include "items/ItemSystem.h"
#include "tables/base/ManufactureSettings.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "tables/items/ItemSettings.h"
#include "ui/toggles/CommonToggleView.h"
#include "views/items/ItemSettingView.h"

ENGINE_COMPONENT(MaterialComposeView);

void MaterialComposeView::InitView(const TableManager::ManufactureMaterialSetting& material) {
    HOTFIX(InitView, material);
    const auto* const setting = TableManager::ItemSettings::Get(material.ItemID);
    const auto* const group = setting ? TableManager::MaterialGroupSettings::GetGroupOf(*setting) : nullptr;
    if (!group) {
        Debug::LogErrorFormat("The material {0} belongs to no group", material.ItemID, LogTag::Designer);
        return Hide();
    }
    _groupItems = group->Items();
    _nowSelectedItemID = material.ItemID;
    _nowSelectedItemNeedAmount = material.ItemAmount;
    // SwitchItem divides by this value, so a zero from the table must not get through.
    parameterValue = std::max(TableManager::ParameterSettings::SingleSetting().PartMaterialFuse, 1);
    // Has to come before RefreshContent, which does nothing while the object is inactive.
    Show();
    itemDisplay->InitView(setting, false);
    // Detached so that setting the toggles to the remembered mode cannot run ChangeViewType; the
    // refresh at the end does the filling.
    typeToggle->onToggleChange = nullptr;
    typeToggle->InitToggleData(int(_nowViewType));
    typeToggle->onToggleChange = {this, &MaterialComposeView::ChangeViewType};
    RefreshContent();
}

void MaterialComposeView::Show() {
    HOTFIX(Show);
    GetObject().SetActive(true);
}

void MaterialComposeView::Hide() {
    HOTFIX(Hide);
    // Cancelling the timer also ends the wait, so the first click after the view is shown again is
    // accepted.
    if (_scheduleId >= 0) Unschedule(std::exchange(_scheduleId, -1));
    GetObject().SetActive(false);
    // With no item selected, RefreshContent returns at once until the next InitView.
    _nowSelectedItemID = 0;
}

void MaterialComposeView::ChangeViewType(int type) {
    HOTFIX(ChangeViewType, type);
    _nowViewType = ViewType(type);
    typeSwitch.Raise(type);
    RefreshContent();
}

void MaterialComposeView::RefreshContent() {
    HOTFIX(RefreshContent);
    if (!GetObject().IsActiveSelf() || _nowSelectedItemID == 0) return;
    const ItemSystem& items = NeedSubsystem<ItemSystem>();
    // The hint is raised as true only if composing would not cover the needed amount but
    // decomposing would.
    needShowDecomposeHint.Raise(
        !items.AfterComposeCheckMaterialEnough(_nowSelectedItemID, _nowSelectedItemNeedAmount) &&
        items.AfterDecomposeCheckMaterialEnough(_nowSelectedItemID, _nowSelectedItemNeedAmount));
    for (std::size_t quality = 0; quality < QualityCount; ++quality) {
        RaiseAt(ownAmountDisplays, quality, Core::Format("{0:#,0}", items.GetItemAmount(_groupItems[quality])));
        // The other view's mark first, since a template may use one for both.
        RaiseAt(IsComposing() ? decomposeTarget : composeTarget, quality, false);
        RaiseAt(IsComposing() ? composeTarget : decomposeTarget, quality, _groupItems[quality] == _nowSelectedItemID);
    }
    for (std::size_t slot = 0; slot < SlotCount; ++slot) SwitchItem(slot);
    doButtonStringDisplay.Raise(IsComposing() ? COMPOSE_ALL_STRING_KEY : DECOMPOSE_ALL_STRING_KEY);
    parameterValueDisplays.Raise(Core::Format("{0:#,0}", IsComposing() ? parameterValue : 1));
}

void MaterialComposeView::SwitchItem(std::size_t slot) {
    HOTFIX(SwitchItem, slot);
    // Slot 0 lies between the first two qualities: composing uses up the item at index 0,
    // decomposing the one at index 1.
    const int source = _groupItems.at(IsComposing() ? slot : slot + 1);
    const int owned = NeedSubsystem<ItemSystem>().GetItemAmount(source);
    // Whole times only: with a parameterValue of 4 and 11 pieces owned, composing is possible 2
    // times and 3 pieces stay, while decomposing takes one piece at a time and gives 11.
    _slots.at(slot) = {source, IsComposing() ? owned / parameterValue : owned};
    RaiseAt(enoughSwitch, slot, _slots[slot].times > 0 ? 1 : 0);
}

void MaterialComposeView::OnClick(int slot) {
    HOTFIX(OnClick, slot);
    // Copied, so the values passed on stay the same even if a handler leads to a refresh that
    // rewrites the slots.
    const Slot chosen = _slots.at(std::size_t(slot));
    if (chosen.times <= 0) return NeedSubsystem<ItemSystem>().ShowNotEnoughMaterialHint();
    if (!WaitRequestTime()) return;
    (IsComposing() ? onComposeClick : onDeomposeClick)(chosen.itemId, chosen.times);
    RaiseAt(IsComposing() ? composeVFX : decomposeVFX, std::size_t(slot));
}

bool MaterialComposeView::WaitRequestTime() {
    HOTFIX(WaitRequestTime);
    if (_waitDelayTime <= 0) return true;
    // A timer still running means the last accepted click is too recent. Otherwise this click is
    // let through and starts the timer, whose end resets the id to -1. A delay of zero or less
    // turns the limit off.
    if (_scheduleId >= 0) return false;
    _scheduleId = Schedule(
        _waitDelayTime, [this] { _scheduleId = -1; }, true);
    return true;
}

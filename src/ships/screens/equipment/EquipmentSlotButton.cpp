/*
 * Shows one slot as empty or filled and turns a tap into an event or a notice. InitEmptyView and
 * InitView set _partId, which OnClick uses to pick its path. The removing mode, kept in step by
 * EquipmentIsClickRemoveEvent, then decides between RemovePartEvent and SlotSelectedEvent. A tap
 * does not change the slot's content here; the owner has to call one of the Init methods for that.
 */
#include "ships/screens/equipment/EquipmentSlotButton.h"

#include "app/CommonNames.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "events/catalogue/PartEvents.h"
#include "ships/parts/BasePartModel.h"
#include "ships/parts/PartInfoBind.h"
#include "ships/screens/equipment/EquipmentEvents.h"
#include "ships/screens/equipment/EquipmentNotice.h"
#include "ui/buttons/EmptySlotButton.h"
#include "views/items/CommonPartView.h"

ENGINE_COMPONENT(EquipmentSlotButton);

void EquipmentSlotButton::OnCreated() {
    HOTFIX(OnCreated);
    RegisterListener<EquipmentIsClickRemoveEvent>(
        [this](const EquipmentIsClickRemoveEvent& event) { _isRemovingState = event.IsRemoving; });
}

void EquipmentSlotButton::SetSlotIndex(int index) {
    HOTFIX(SetSlotIndex, index);
    _slotIndex = index;
}

void EquipmentSlotButton::SetUnlockSlot(bool isUnlocked) {
    HOTFIX(SetUnlockSlot, isUnlocked);
    _isUnlock = isUnlocked;
    _emptySlotButton->SetUnlockSlot(isUnlocked);
}

void EquipmentSlotButton::InitEmptyView() {
    HOTFIX(InitEmptyView);
    _partId = 0;
    SetButtonSelect(false);
    _emptySlotButton->Show();
    SmallItem->GetObject().SetActive(false);
}

// Needs selfData to be set, as it is read without a check.
void EquipmentSlotButton::InitView(const BasePartModel& part) {
    HOTFIX(InitView, part);
    _partId = part.selfData->Id;
    SetButtonSelect(false);
    _emptySlotButton->Hide();
    SmallItem->GetObject().SetActive(true);
    SmallItem->ShowPartInfo(*part.selfData);
}

void EquipmentSlotButton::SetButtonSelect(bool isSelected) {
    HOTFIX(SetButtonSelect, isSelected);
    _emptySlotButton->Select(isSelected);
}

void EquipmentSlotButton::OnClick() {
    HOTFIX(OnClick);
    _partId != 0 ? OnClickSmallPart(_partId) : OnClickEmptySlot();
}

void EquipmentSlotButton::OnClickSmallPart(int partId) {
    HOTFIX(OnClickSmallPart, partId);
    // Sends the index, not the part's id: EquipmentUI looks up what is in the slot.
    if (_isRemovingState) return SendEvent(RemovePartEvent::Allocate(_slotIndex));
    SendEvent(SlotSelectedEvent::Allocate(partId, _slotIndex));
}

void EquipmentSlotButton::OnClickEmptySlot() {
    HOTFIX(OnClickEmptySlot);
    // Tested before the mode, so a locked slot gives this notice even while parts are being taken
    // off.
    if (!_isUnlock) return ShowEquipmentNotice("你點選的裝備尚未解鎖!!");
    if (_isRemovingState) {
        ShowEquipmentNotice("Remove Fail, this slot you selected is empty!!");
        return Debug::Log("卸裝失敗 請選取有裝備的地方!!");
    }
    SendEvent(SlotSelectedEvent::Allocate(0, _slotIndex));
}

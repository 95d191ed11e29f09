/*
 * Turns a click into either a removal or a switch of the mode, depending on whether a slot was
 * chosen before. SlotSelectedEvent stores the slot and its part; a sent removal or
 * RefreshEquipPanelEvent clears the slot again. The mode reaches the slots through
 * EquipmentIsClickRemoveEvent.
 */
#include "ships/screens/equipment/EquipmentRemoveButton.h"

#include "engine/script/Hotfix.h"
#include "events/catalogue/PartEvents.h"
#include "ships/screens/equipment/EquipmentEvents.h"
#include "ships/screens/equipment/EquipmentNotice.h"

ENGINE_COMPONENT(EquipmentRemoveButton);

void EquipmentRemoveButton::OnCreated() {
    HOTFIX(OnCreated);
    RegisterListener<RefreshEquipPanelEvent>([this] { ClearSelection(); });
    RegisterListener(&EquipmentRemoveButton::OnSlotSelected);
}

void EquipmentRemoveButton::ClearSelection() {
    HOTFIX(ClearSelection);
    _currentSlot = NoSlot;
    ChangeRemoving(false);
}

void EquipmentRemoveButton::OnSlotSelected(const SlotSelectedEvent& event) {
    HOTFIX(OnSlotSelected, event);
    _currentSlot = event.SlotIndex;
    _selectedPartId = event.UniqueId;
}

void EquipmentRemoveButton::OnClick() {
    HOTFIX(OnClick);
    if (_currentSlot == NoSlot) return ChangeRemoving(!_isRemoving);
    if (_selectedPartId == 0) return ShowEquipmentNotice("Slot is empty!!");
    // Forgets the slot while sending, so after a removal from slot 2 a second click switches the
    // mode instead of asking for slot 2 again.
    SendEvent(RemovePartEvent::Allocate(std::exchange(_currentSlot, NoSlot)));
}

void EquipmentRemoveButton::ChangeRemoving(bool isRemoving) {
    HOTFIX(ChangeRemoving, isRemoving);
    _isRemoving = isRemoving;
    SendEvent(EquipmentIsClickRemoveEvent::Allocate(isRemoving));
    SwitchImage->SetSprite(isRemoving ? NegativeSprite : PositiveSprite);
}

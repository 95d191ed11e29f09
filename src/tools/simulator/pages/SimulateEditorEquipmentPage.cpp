/*
 * Edits the parts of several kinds of ship at once. The toggles in PlayerEquipmentUI report to
 * SelectShip, which keeps _selectShipList; MergedSlots folds the slots of those kinds into one
 * list, and each editor shows one entry of it. A change goes through WriteSlot into every selected
 * kind, after which the slots are merged and drawn again. The equipment data is shared with
 * whoever passed it to Init, so edits take effect there directly.
 */
#include "tools/simulator/pages/SimulateEditorEquipmentPage.h"

#include <algorithm>

#include "battle/UnitType.h"
#include "engine/template/Operations.h"
#include "ui/toggles/ToggleExtensionMethods.h"

namespace SimulateEditor {

ENGINE_COMPONENT(SimulateEditorEquipmentPage);
ENGINE_OPERATION(SimulateEditorEquipmentPage, SelectChilds);

namespace {

// MergedSlots and WriteSlot both go by this list; a field missing here would neither be marked as
// differing nor be written back.
constexpr int SimulateEquipment::*Fields[] = {&SimulateEquipment::ItemID, &SimulateEquipment::Level,
                                              &SimulateEquipment::Quality};

EShipType ShipTypeOf(int unitType) {
    switch (GameLogic::UnitType(unitType)) {
        case GameLogic::UnitType::Battleship:
            return EShipType::EBattleShip;
        case GameLogic::UnitType::Destroyer:
            return EShipType::EDestroyer;
        case GameLogic::UnitType::AircraftCarrier:
            return EShipType::EAircraftCarrier;
        default:
            return EShipType::ESubmarine;
    }
}

}  // namespace

void SimulateEditorEquipmentPage::Init(std::shared_ptr<SimulatePlayerShipEquipment> equipmentData) {
    _equipmentData = std::move(equipmentData);
    SelectAllToggle->onValueChanged.Clear();
    SelectAllToggle->onValueChanged.Add(this, &SimulateEditorEquipmentPage::SelectChilds);
    // Comes before the new callback is set: on a repeated Init the old one still reports each row
    // that was on, which takes its kind out of _selectShipList. On the first call there is no
    // callback yet.
    PlayerEquipmentUI->SetSelect(false);
    PlayerEquipmentUI->Init(1, [this](int unitType, bool select) { SelectShip(unitType, select); });
    RefreshEquipmentUI();
}

void SimulateEditorEquipmentPage::OnEnabled() {
    if (_equipmentData) RefreshEquipmentUI();
}

void SimulateEditorEquipmentPage::SelectShip(int unitType, bool select) {
    if (select) {
        _selectShipList.push_back(unitType);
    } else {
        const auto found = std::ranges::find(_selectShipList, unitType);
        if (found != _selectShipList.end()) _selectShipList.erase(found);
    }
    UpdateToggle();
    RefreshEquipmentUI();
}

void SimulateEditorEquipmentPage::UpdateToggle() {
    const bool isSelected = PlayerEquipmentUI->IsSelect();
    // Without the event, because SelectChilds would otherwise pass the state on to all rows:
    // switching off one kind would switch off the rest.
    if (SelectAllToggle->IsOn() != isSelected) ToggleExtensionMethods::SelectWithoutEvent(*SelectAllToggle, isSelected);
}

void SimulateEditorEquipmentPage::RefreshEquipmentUI() {
    RefreshShipEquipment(MergedSlots());
}

std::vector<SimulateEquipment> SimulateEditorEquipmentPage::MergedSlots() const {
    std::vector<SimulateEquipment> merged;
    for (const int unitType : _selectShipList) {
        const auto found = _equipmentData->EquipmentDict.find(unitType);
        if (found == _equipmentData->EquipmentDict.end()) continue;
        const std::vector<SimulateEquipment>& slots = found->second;
        const std::size_t count = std::min(slots.size(), std::size_t(SimulatePlayerShipEquipment::MAX_EQUIPMENT));
        for (std::size_t i = 0; i < count; ++i) {
            // The first kind with a slot i supplies the entry, and later ones are compared with
            // it. Levels 10 and 12 give Differs, while a kind with fewer slots has no say in those
            // it lacks.
            if (i == merged.size()) merged.push_back(slots[i]);
            for (const auto field : Fields)
                if (merged[i].*field != slots[i].*field) merged[i].*field = SimulateEquipmentUI::Differs;
        }
    }
    return merged;
}

void SimulateEditorEquipmentPage::RefreshShipEquipment(const std::vector<SimulateEquipment>& slots) {
    for (std::size_t i = 0; i < EquipmentUIs.Size(); ++i) {
        SimulateEquipmentUI& editor = *EquipmentUIs[i];
        if (i < slots.size())
            SetEquipmentUI(int(i), slots[i], editor,
                           [this](int index, const SimulateEquipment& slot) { WriteSlot(index, slot); });
        else
            editor.SetEmpty(int(i));
    }
}

void SimulateEditorEquipmentPage::SetEquipmentUI(int index, SimulateEquipment slot, SimulateEquipmentUI& editor,
                                                 SlotChanged onUpdate) {
    // Only reached with a merged slot, which takes a selected kind, so front() has an element.
    editor.Refresh(
        index, slot,
        [this, index, onUpdate = std::move(onUpdate)](const SimulateEquipment& changed) {
            onUpdate(index, changed);
            RefreshEquipmentUI();
        },
        ShipTypeOf(_selectShipList.front()));
}

/// A field in which the kinds still differ stays as it is.
void SimulateEditorEquipmentPage::WriteSlot(int index, const SimulateEquipment& slot) {
    for (const int unitType : _selectShipList) {
        // Creates the entry for a kind without parts. If it has 1 slot and the index is 3, it
        // grows to 4, with default values in slots 1 and 2.
        std::vector<SimulateEquipment>& slots = _equipmentData->EquipmentDict[unitType];
        if (std::size_t(index) >= slots.size()) slots.resize(std::size_t(index) + 1);
        for (const auto field : Fields)
            if (slot.*field != SimulateEquipmentUI::Differs) slots[std::size_t(index)].*field = slot.*field;
    }
}

}  // namespace SimulateEditor

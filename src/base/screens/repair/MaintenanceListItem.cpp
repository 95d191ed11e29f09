/*
 * Keeps the chosen count of one row in step between its icon, its slider and the list that holds
 * the whole selection. SetShipInfo fills the row and binds the slider; after that a slider step or
 * a typed number changes _count and reports the new total to the list. The keyboard answers later,
 * when the row may already have been given another ship id, so its callback carries the id it was
 * opened for.
 */
#include "base/screens/repair/MaintenanceListItem.h"

#include "base/screens/repair/MaintenanceList.h"
#include "base/screens/repair/MaintenancePlantUI.h"
#include "core/types/Format.h"
#include "engine/template/Operations.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "services/localisation/LanguageSwitcher.h"
#include "ships/screens/shipyard/DestroyDamagedShipPanel.h"
#include "tables/ships/ShipSettings.h"
#include "ui/input/UIKeyboard.h"
#include "world/screens/fleets/FleetShipIcon.h"
#include "world/screens/fleets/FleetShipIconAmount.h"

ENGINE_COMPONENT(MaintenanceListItem);
ENGINE_OPERATION(MaintenanceListItem, OnRemovedClick);
ENGINE_OPERATION(MaintenanceListItem, OnInputFieldClick);

void MaintenanceListItem::SetShipInfo(int shipId, int level, EShipType shipType, int count, int remainder,
                                      int maxFleetSize) {
    _shipId = shipId;
    _level = level;
    _shipType = shipType;
    _count = count;
    _maxCount = maxFleetSize;
    const auto* const ship = TableManager::ShipSettings::Get(shipId);
    nameText->SetStringKey(ship ? ship->Name : "");
    maxCountText->SetText(Core::Format("/ {0:#,0}", _maxCount));
    ShowCount();
    UpdateRemainder(remainder);
    shipAmount->OnValueChanged = {this, &MaintenanceListItem::OnValueChanged};
}

void MaintenanceListItem::ShowCount() {
    shipInfo->Init(_shipId, _count, _maxCount, FleetShipIcon::Type::Normal);
    shipAmount->Init(_count, _maxCount, 0);
}

void MaintenanceListItem::UpdateRemainder(int remainder) {
    shipAmount->UpdateSliderLimit(remainder);
}

void MaintenanceListItem::SetUsable(bool isUsable) {
    for (Engine::Selectable* const control :
         std::initializer_list<Engine::Selectable*>{removeBtn, inputBtn, minusBtn, increaseBtn, amountSlider})
        control->SetInteractable(isUsable);
}

// The control reports a difference, but the list is told the new total: with 5 chosen, a diff of
// -2 stores 3 and reports 3.
void MaintenanceListItem::OnValueChanged(int diff) {
    _count += diff;
    shipInfo->UpdateCount(_count);
    list->OnSelectedShipAmountChanged(_shipId, _count);
}

void MaintenanceListItem::OnRemovedClick() {
    list->maintenancePlantUi->destroyShipPanel->Show(_shipId, _level, _shipType, _count, _maxCount);
}

void MaintenanceListItem::OnInputFieldClick() {
    keyboard->Init(std::to_string(_count), 0, _maxCount,
                   {this, [this, shipId = _shipId](std::int64_t count) {
                        if (shipId == _shipId) return OnCountTyped(count);
                        // The row shows other ships by now.
                        RepairPlan::Selection selection;
                        // Works on the whole selection, since this row's fields now belong to
                        // another ship. SetSelectedShipCount cuts the number to the ships that
                        // exist.
                        list->GetSelectedShipAmount(selection);
                        selection[shipId] = int(count);
                        list->SetSelectedShipCount(selection);
                        // The list informs the window by itself only after a cut, so the window is
                        // told here in either case.
                        list->maintenancePlantUi->OnSelectedShipAmountChangedFromList();
                    }});
}

void MaintenanceListItem::OnCountTyped(std::int64_t count) {
    // The minimum is taken in 64 bits and narrowed afterwards: with 40 ships, 3000000000 becomes
    // 40 instead of wrapping.
    _count = int(std::min<std::int64_t>(count, _maxCount));
    ShowCount();
    if (inputField) inputField->SetText(std::to_string(_count));
    list->OnSelectedShipAmountChanged(_shipId, _count);
}

/*
 * Lists the damaged ships and those under repair, one row for each ship id, with the amount chosen
 * of each. SetSelectedShipCount gathers the totals, fits a given selection to them and draws the
 * rows. A row reports a new amount to OnSelectedShipAmountChanged, which stores it, tells the
 * plant window and gives the shown rows the new remainder.
 */
#include "base/screens/repair/MaintenanceList.h"

#include <algorithm>
#include <functional>
#include <ranges>

#include "app/subsystems/SystemManagerExtension.h"
#include "base/screens/repair/MaintenanceListItem.h"
#include "base/screens/repair/MaintenancePlantUI.h"
#include "defences/screens/shelter/ShelterSorter.h"
#include "engine/template/Operations.h"
#include "ships/ShipSystem.h"

ENGINE_COMPONENT(MaintenanceList);
ENGINE_OPERATION(MaintenanceList, OnShipOrderChanged);

void MaintenanceList::SetSelectedShipCount(const RepairPlan::Selection& selection) {
    const auto* const ships = GetSubsystem<ShipSystem>();
    if (!ships) return;
    _shipIdToShipInfo.clear();
    _currentShipOrder.clear();
    AddStacks(ships->ShipDamagedSet());
    // Sorting comes between the two sets, so ships found only under repair follow behind the
    // damaged ones.
    ShelterSorter::Sort(_sortOrder, _currentShipOrder);
    AddStacks(ships->ShipRepairingSet());

    _shipIdToSelectedAmountDic.clear();
    bool isCut = false;
    for (const auto& [shipId, count] : selection) {
        const auto known = _shipIdToShipInfo.find(shipId);
        // A choice cannot exceed what is there: 8 chosen of 5 become 5, and an unknown ship
        // becomes 0 and is dropped.
        const int kept = known == _shipIdToShipInfo.end() ? 0 : std::min(count, known->second.totalAmount);
        if (kept != 0) _shipIdToSelectedAmountDic[shipId] = kept;
        isCut |= kept != count;
    }
    // The plant window hears of a cut only after the loop, when the selection is complete.
    if (isCut) maintenancePlantUi->OnSelectedShipAmountChangedFromList();
    RefreshRows();
}

// A ship in both sets gets one row with the sum: 4 damaged and 3 under repair make 7.
void MaintenanceList::AddStacks(const ShipSet& ships) {
    for (const auto& [shipId, stack] : ships) {
        const auto [entry, isNew] = _shipIdToShipInfo.try_emplace(shipId, TempShipInfo{stack->Type, stack->Level});
        if (isNew) _currentShipOrder.push_back(shipId);
        entry->second.totalAmount += stack->Count();
    }
}

void MaintenanceList::RefreshRows() {
    // The search needs no check, as AddStacks enters each id in the order and in the map together.
    const auto stackOf = [this](int shipId) { return *_shipIdToShipInfo.find(shipId); };
    _rows.Update(*itemTemplate, _currentShipOrder | std::views::transform(stackOf),
                 std::bind_front(&MaintenanceList::ShowShip, this));
    nothingHint->SetActive(_currentShipOrder.empty());
}

void MaintenanceList::GetSelectedShipAmount(RepairPlan::Selection& selection) const {
    selection = _shipIdToSelectedAmountDic;
    // Zeros arise when a row is set back to 0 or ShowShip looks up a ship without a choice.
    std::erase_if(selection, [](const auto& entry) { return entry.second == 0; });
}

int MaintenanceList::Remainder() const {
    // With room for 100, choosing 30 and 50 leaves 20; choosing 120 leaves 0, not -20.
    return int(std::max<std::int64_t>(_fixMaxAmount - RepairPlan::CountOf(_shipIdToSelectedAmountDic), 0));
}

void MaintenanceList::OnSelectedShipAmountChanged(int id, int amount) {
    _shipIdToSelectedAmountDic[id] = amount;
    maintenancePlantUi->OnSelectedShipAmountChangedFromList();
    const int remainder = Remainder();
    for (MaintenanceListItem* const row : _rows.Shown<MaintenanceListItem>()) row->UpdateRemainder(remainder);
}

void MaintenanceList::OnShipOrderChanged() {
    _sortOrder = -_sortOrder;
    // Chosen amounts are kept by ship id, so they stay with their ships when the order changes.
    ShelterSorter::Sort(_sortOrder, _currentShipOrder);
    RefreshRows();
}

void MaintenanceList::ShowShip(MaintenanceListItem& row, const Stack& stack) {
    const auto& [shipId, ships] = stack;
    row.SetShipInfo(shipId, ships.level, ships.type, _shipIdToSelectedAmountDic[shipId], Remainder(),
                    ships.totalAmount);
    // Both cases are set each time, so a row locked during a repair is freed when drawn after it.
    if (maintenancePlantUi->IsFixing())
        row.Lock();
    else
        row.Unlock();
}

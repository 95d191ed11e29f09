/*
 * Fills a fixed set of ship and captain views from the fleet of one troop. The views are reused,
 * so each call goes through every slot and hides those without data; nothing of an earlier troop
 * stays visible. FocusTroopProgress::OnButtonClick calls it.
 */
#include "world/screens/troops/FocusTroopDetail.h"

#include "app/subsystems/SystemManagerExtension.h"
#include "captains/CaptainSystem.h"
#include "captains/screens/captain/CaptainIconUI.h"
#include "engine/script/Hotfix.h"
#include "ships/screens/shipyard/ShipInfoView.h"
#include "ui/numbers/AmountText.h"
#include "world/fleets/Troop.h"

ENGINE_COMPONENT(FocusTroopDetail);

void FocusTroopDetail::RefreshView(const Troop& troop) {
    HOTFIX(RefreshView, troop);
    _troopID = troop.TroopID;
    GetObject().SetActive(true);
    const Fleet& fleet = troop.FleetInst;
    _amountText->SetAmount(fleet.GetShipCount());
    for (std::size_t i = 0; i < _listShips.Size(); ++i) {
        // With 2 entries and 5 slots, slots 2 to 4 get a default FleetShip. Entries beyond the
        // last slot are not shown.
        const FleetShip ships = i < fleet.ShipList.size() ? fleet.ShipList[i] : FleetShip();
        _listShips[i]->GetObject().SetActive(ships.ShipID != 0);
        if (ships.ShipID != 0) _listShips[i]->RefreshView(ships.ShipID, ships.ShipCount);
    }
    const auto* const captains = GetSubsystem<CaptainSystem>();
    for (std::size_t i = 0; i < _listCaptains.Size(); ++i) {
        // Without the captain system every captain slot is hidden.
        const auto captain =
            captains && i < fleet.CaptainList.size() ? captains->GetCaptain(fleet.CaptainList[i]) : nullptr;
        _listCaptains[i]->GetObject().SetActive(captain != nullptr);
        if (captain) _listCaptains[i]->Refresh(captain, CaptainIconUI::IconType::Head);
    }
}

/*
 * Binds one stack of a fleet to a row and lets a RationGroup share out the ships. Init takes the
 * stack and joins the group. A change asked for through Add goes to the group, and SetAmount
 * writes a new count to the stack and the view.
 */
#include "battle/screens/setup/StageShipView.h"

#include "engine/script/Hotfix.h"
#include "ships/ShipSetInfo.h"
#include "ships/screens/shipyard/ShipInfoView.h"
#include "tables/ships/ShipSettings.h"
#include "world/fleets/Fleet.h"

ENGINE_COMPONENT(StageShipView);

void StageShipView::Init(std::shared_ptr<FleetShip> fleetShip) {
    HOTFIX(Init, fleetShip);
    _fleetShip = std::move(fleetShip);
    const auto* const ship = TableManager::ShipSettings::Get(ShipID());
    _order = ship ? GetOrder(*ship) : 0;
    _ship->RefreshView(ShipID(), Amount());
    // _order and _fleetShip must be set by now, because the group can ask for Order and Amount
    // once the row is registered, and sorts right after.
    _rationGroup->Register(*this);
    _rationGroup->SortAndRecalculate();
}

int StageShipView::ShipID() const {
    HOTFIX(ShipID);
    return _fleetShip ? _fleetShip->ShipID : 0;
}

int StageShipView::GetOrder(const TableManager::ShipSetting& ship) {
    HOTFIX_STATIC(StageShipView, GetOrder, ship);
    const auto rank = [&] {
        switch (EShipType(ship.Type)) {
            case EShipType::EBattleShip:
                return 4;
            case EShipType::EDestroyer:
                return 3;
            case EShipType::ESubmarine:
                return 2;
            case EShipType::EAircraftCarrier:
                return 1;
            default:
                return 0;
        }
    };
    // The rank stays below 10, so the type decides only between equal powers. At power 7 a
    // battleship gets 74 and a destroyer 73, while power 8 starts at 80.
    return 10 * ShipSetInfo::GetShipPower(ship.Level, 1) + rank();
}

int StageShipView::Amount() const {
    HOTFIX(Amount);
    return _fleetShip ? _fleetShip->ShipCount : 0;
}

void StageShipView::Add(int value) {
    HOTFIX(Add, value);
    _rationGroup->Set(*this, Amount() + value);
}

void StageShipView::SetAmount(int amount) {
    HOTFIX(SetAmount, amount);
    if (!_fleetShip) return;
    // The stack is shared, so whoever else holds this FleetShip sees the new count at once.
    _fleetShip->ShipCount = amount;
    _ship->RefreshView(ShipID(), amount);
}

void StageShipView::OnRationRemainChanged() {
    HOTFIX(OnRationRemainChanged);
    _canPlus.Raise(_rationGroup->RemainValue() > 0);
    _canMinus.Raise(Amount() > 0);
}

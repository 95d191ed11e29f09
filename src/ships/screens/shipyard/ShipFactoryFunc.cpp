/*
 * Multiplies a number of ships by the time and gold that one ship takes. SetShip or SetShipId
 * stores these rates and SetAmount writes the texts from them, so the ship has to be set first.
 * After a change of ship the texts stay as they were until SetAmount is called again.
 */
#include "ships/screens/shipyard/ShipFactoryFunc.h"

#include "core/text/ORVUtility.h"
#include "engine/template/Operations.h"
#include "ships/ShipSetInfo.h"
#include "tables/base/ManufactureSettings.h"
#include "tables/ships/ShipSettings.h"
#include "ui/input/Truncate.h"

ENGINE_COMPONENT(ShipFactoryFunc);
ENGINE_OPERATION(ShipFactoryFunc, SetShip);
ENGINE_OPERATION(ShipFactoryFunc, SetShipId);
ENGINE_OPERATION(ShipFactoryFunc, SetAmount);

void ShipFactoryFunc::SetShip(const std::shared_ptr<ShipSetInfo>& ship) {
    if (ship) SetShipId(ship->ShipId);
}

void ShipFactoryFunc::SetShipId(int shipId) {
    const auto* const ship = TableManager::ShipSettings::Get(shipId);
    // Building and upgrading have separate requirements. If the ship or its requirement is not
    // found, both rates become 0, so the former ship's do not linger.
    const auto* const manufacture = !ship        ? nullptr
                                    : _isUpgrade ? ship->RequirementSetting2()
                                                 : ship->RequirementSetting1();
    _timePerShip = manufacture ? manufacture->RequirementTime : 0;
    _goldPerShip = manufacture ? manufacture->RequirementTimeToGold() : 0;
}

void ShipFactoryFunc::SetAmount(float amount) {
    // Held in 64 bits, so that the products below are not limited to the range of int.
    const std::int64_t ships = Truncate(amount);
    _manufactureAmount->SetText(ORVUtility::ConvertIntToStringWithCommas(ships));
    _instantGold->SetText(ORVUtility::ConvertIntToStringWithCommas(ships * _goldPerShip));
    _requireTime->SetText(ORVUtility::SecondsToRemainingTimeString(ships * _timePerShip));
}

/*
 * Looks a ship up by its id and raises its table data and the given count as events. The overload
 * for a ShipSetInfo leads to the one with id and count, which ShipDetailView calls directly to
 * show the level after an upgrade.
 */
#include "ships/screens/shipyard/ShipInfoView.h"

#include "core/text/ORVUtility.h"
#include "ships/ShipSetInfo.h"
#include "tables/ships/ShipSettings.h"

ENGINE_COMPONENT(ShipInfoView);

void ShipInfoView::RefreshView(const ShipSetInfo& ship) {
    RefreshView(ship.ShipId, ship.Count());
}

void ShipInfoView::RefreshView(int shipId, int count) {
    const auto* const ship = TableManager::ShipSettings::Get(shipId);
    if (!ship) return;
    _name.Raise(ship->Name);
    _level.Raise(std::to_string(ship->Level));
    _amount.Raise(ORVUtility::ConvertIntToStringWithCommas(count));
    _pictures.Load(*this, *ship, _shipIcon, _shipType);
}

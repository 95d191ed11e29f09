/*
 * Follows the ships chosen in the shipyard's controller while it is enabled, and shows their lock
 * state, type, count, power and radar chart. For an upgrade, name, power and chart come from the
 * next level, while the count and _manufactureLevel stay those of the present ships. Chart and
 * power are kept apart from the rest, so that they can also be refreshed alone.
 */
#include "ships/screens/shipyard/ShipDetailView.h"

#include "app/CommonNames.h"
#include "core/text/ORVUtility.h"
#include "services/localisation/LocalizationManager.h"
#include "ships/ShipSetInfo.h"
#include "ships/screens/shipyard/ShipyardController.h"
#include "ships/screens/shipyard/ShipyardTools.h"
#include "tables/ships/ShipSettings.h"
#include "ui/images/RadarMap.h"

ENGINE_COMPONENT(ShipDetailView);

void ShipDetailView::OnEnabled() {
    _controller->ShipInfoContainer().Register(this);
}

void ShipDetailView::OnDisableFromBase() {
    if (_controller) _controller->ShipInfoContainer().Unregister(this);
}

void ShipDetailView::Refresh(const std::shared_ptr<ShipSetInfo>& ship) {
    // This must be worked out before _shipInfo is replaced. A new count alone alters neither chart
    // nor power, so the chart's animation does not start again. After a switch between building
    // and upgrading with the same ship, RefreshRadar and RefreshPower run only if they are called
    // from elsewhere.
    const bool isNew = !_shipInfo || _shipInfo->ShipId != ship->ShipId;
    _shipInfo = ship;
    if (ship->UnlockCondition != 0) _lockReason.Raise(ShipyardTools::RequirementText(ship->UnlockCondition));
    _stateChanged.Raise(ship->UnlockCondition != 0 ? "Lock" : "Normal");
    _shipTypeName.Raise(" {" + std::string(Core::EnumName(ship->Type)) + "}");
    const bool isUpgrade = _controller->ManufactureType() == ShipManufactureType::Upgrade;
    RefreshView(isUpgrade ? ship->ShipId + 1 : ship->ShipId, ship->Count());
    if (!isNew) return;
    RefreshRadar();
    RefreshPower();
}

void ShipDetailView::RefreshRadar() {
    const auto* ship = _radarMap && _shipInfo ? TableManager::ShipSettings::Get(_shipInfo->ShipId) : nullptr;
    if (!ship) return;
    _manufactureLevel.Raise(LocalizationManager::LevelString(ship->Level));
    // The next level has the id that follows, so 103 is shown with the scores of 104. If the table
    // has no such id, the chart stays as it was.
    if (_controller->ManufactureType() == ShipManufactureType::Upgrade)
        ship = TableManager::ShipSettings::Get(ship->ShipID + 1);
    if (!ship) return;
    _radarMap->PlayAnimation(ShipyardTools::ChartScores(*ship), 0.3f);
}

void ShipDetailView::RefreshPower() {
    if (!_shipInfo) return;
    const bool isUpgrade = _controller->ManufactureType() == ShipManufactureType::Upgrade;
    _power.Raise(ORVUtility::ConvertIntToStringWithCommas(
        ShipSetInfo::GetShipPower(isUpgrade ? _shipInfo->Level + 1 : _shipInfo->Level, 1)));
}

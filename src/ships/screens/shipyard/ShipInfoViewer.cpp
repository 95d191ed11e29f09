/*
 * Takes ships through an operation and raises their data as separate events, with the count as
 * text, float and integer. Id, count and lock come from the ships themselves, while name, level
 * and pictures come from the table.
 */
#include "ships/screens/shipyard/ShipInfoViewer.h"

#include "app/CommonNames.h"
#include "core/text/ORVUtility.h"
#include "engine/template/Operations.h"
#include "services/localisation/LocalizationManager.h"
#include "ships/ShipSetInfo.h"
#include "ships/screens/shipyard/ShipPictures.h"
#include "tables/ships/ShipSettings.h"

ENGINE_COMPONENT(ShipInfoViewer);
ENGINE_OPERATION(ShipInfoViewer, SetShipInfo);

void ShipInfoViewer::SetShipInfo(const std::shared_ptr<ShipSetInfo>& ship) {
    const auto* const setting = ship ? TableManager::ShipSettings::Get(ship->ShipId) : nullptr;
    // Without ships or a table entry no event is raised, so the widgets keep what they were told
    // last.
    if (!setting) return;
    _shipId.Raise(ship->ShipId);
    _shipName.Raise(LocalizationManager::GetTextValue(setting->Name));
    _shipLevel.Raise(std::to_string(setting->Level));
    _shipAmountText.Raise(ORVUtility::ConvertIntToStringWithCommas(ship->Count()));
    _shipAmountFloat.Raise(float(ship->Count()));
    _shipAmountInteger.Raise(ship->Count());
    _shipLock.Raise(ship->Unlock);
    _pictures.Load(*this, *setting, _shipPic, _shipType);
}

/*
 * Opens the count dialog for one kind of ship, leaving the choice itself to SelectCountUI and
 * adding the ship's name.
 */
#include "world/screens/fleets/FleetShipCountUI.h"

#include "engine/script/Hotfix.h"
#include "services/localisation/LocalizationManager.h"
#include "tables/ships/ShipSettings.h"
#include "ui/text/UITextHandler.h"

ENGINE_COMPONENT(FleetShipCountUI);

void FleetShipCountUI::Init(int shipID, int shipCount, int maxCount, Engine::Callback<void(int)> onConfirm) {
    HOTFIX(Init, shipID, shipCount, maxCount, onConfirm);
    SelectCountUI::Init(shipCount, maxCount, std::move(onConfirm));
    const auto* const ship = TableManager::ShipSettings::Get(shipID);
    // An id without a table row empties the name, so that no earlier ship's name stays.
    ShipName->SetText(ship ? Localization::LocalizationManager::GetTextValue(ship->Name) : "");
}

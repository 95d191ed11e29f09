/*
 * Adds up the ships of a whole rally by ship id and writes the sums into a fixed grid of cells,
 * five levels for each entry of SHIP_TYPE.
 */
#include "world/screens/alerts/AlertMultiFleet.h"

#include <algorithm>

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/types/Saturate.h"
#include "engine/script/Hotfix.h"
#include "protocol/messages/WorldMap.h"
#include "services/localisation/LocalizationManager.h"
#include "ui/text/UITextHandler.h"
#include "world/alerts/AlertSystem.h"

ENGINE_COMPONENT(AlertMultiFleet);

void AlertMultiFleet::Refresh(const Wire::InformationCenterPacket& packet) {
    HOTFIX(Refresh, packet);
    // The map outlives a refresh, so without this the old counts would be added to the new ones.
    _dicShipCount.clear();
    for (const auto& army : packet.army)
        if (army)
            for (const auto& fleet : army->fleets)
                if (fleet) _dicShipCount[fleet->shipId] += fleet->fleetSize;
    const std::size_t cells = std::min(_shipCount.Size(), SHIP_TYPE.size() * Levels);
    // Cell 7 gives 7 / 5 = 1, which is type 200, and 7 % 5 = 2, so its id is 200 + 2 + 1 = 203.
    for (std::size_t cell = 0; cell < cells; ++cell)
        _shipCount[cell]->SetText(GetShipCount(SHIP_TYPE[cell / Levels] + int(cell % Levels) + 1));
}

std::string AlertMultiFleet::GetShipCount(int shipId) const {
    HOTFIX(GetShipCount, shipId);
    const auto found = _dicShipCount.find(shipId);
    // An id that nobody brought counts as 0, so its cell is still written.
    const int count = found == _dicShipCount.end() ? 0 : Core::Saturate(found->second);
    return LocalizationManager::GetTextValue(NeedSubsystem<AlertSystem>().GetAlertValue(eAlertType::FleetCount, count));
}

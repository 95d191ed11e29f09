/*
 * Fills a row of texts with ship counts by type and level, out of a map keyed by ship id. The map
 * either comes with the data that the window is opened with and then stays fixed, or is added up
 * from ShipSystem and FleetSystem and rebuilt on each refresh event until the window hides.
 */
#include "ships/screens/shipyard/ShipDistributedUI.h"

#include <array>

#include "app/subsystems/SystemManagerExtension.h"
#include "events/catalogue/ShipEvents.h"
#include "ships/ShipSystem.h"
#include "ships/screens/shipyard/ShipyardTools.h"
#include "world/fleets/FleetSystem.h"

ENGINE_COMPONENT(ShipDistributedUI);

namespace {

/// In the order in which they stand in the window.
constexpr std::array _shipTypeList{EShipType::EBattleShip, EShipType::EDestroyer, EShipType::ESubmarine,
                                   EShipType::EAircraftCarrier};

}  // namespace

void ShipDistributedUI::OnShow() {
    UIRootHandler::OnShow();
    if (const auto* const counts = Engine::DataAs<std::map<int, int>>(InitData())) {
        _shipCountDict = *counts;
    } else {
        // Registered only for the player's own ships: a refresh would replace counts that were
        // handed in.
        RegisterListener<NotifyShipRefreshEvent>([this] { OnRefresh(); });
        RefreshShipCount();
    }
    RefreshText();
}

void ShipDistributedUI::OnHide() {
    UnregisterAllEvent();
    UIRootHandler::OnHide();
}

void ShipDistributedUI::OnRefresh() {
    RefreshShipCount();
    RefreshText();
}

void ShipDistributedUI::RefreshShipCount() {
    // The counts are added onto what the map holds, so without this each refresh would count all
    // ships again.
    _shipCountDict.clear();
    // The same id may stand in more than one set: 5 ships in one and 3 in another make 8.
    if (const auto* const ships = GetSubsystem<ShipSystem>())
        for (const auto* const set : {&ships->ShipSet(), &ships->ShipInShelter(), &ships->ShipInUpgradeSet()})
            for (const auto& [shipId, stack] : *set) _shipCountDict[shipId] += stack->Count();
    if (const auto* const fleets = GetSubsystem<FleetSystem>()) fleets->GetTroopShipDict(_shipCountDict, false);
}

void ShipDistributedUI::RefreshText() {
    for (std::size_t i = 0; i < ShipAmountTexts.Size(); ++i) {
        const auto [type, level] = std::div(int(i), ShipyardTools::MaxShipLevel);
        if (std::size_t(type) >= _shipTypeList.size()) break;
        // The key is the type's value times 100 plus the level, which starts at 1. With five
        // levels for each type, index 7 splits into 1 and 2: the second type in the list, level 3,
        // so its key ends in 03.
        const auto count = _shipCountDict.find(int(_shipTypeList[std::size_t(type)]) * 100 + level + 1);
        ShipAmountTexts[i]->SetAmount(std::int64_t(count == _shipCountDict.end() ? 0 : count->second));
    }
}

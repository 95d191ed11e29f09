/*
 * Turns on the tab of a wanted type, now or when it registers, by keeping the type until a tab
 * matches.
 */
#include "ships/screens/shipyard/ShipTypeToggleGroup.h"

#include "ships/screens/shipyard/ShipTypeToggle.h"

ENGINE_COMPONENT(ShipTypeToggleGroup);

void ShipTypeToggleGroup::SetShipTypeOn(EShipType shipType) {
    _selected = shipType;
    const auto tabs = Latches();  // some may come or go meanwhile
    for (const auto& tab : tabs)
        if (tab) TurnOnIfWanted(*tab);
}

void ShipTypeToggleGroup::TurnOnIfWanted(Latch& latch) {
    const auto* const tab = dynamic_cast<ShipTypeToggle*>(&latch);
    if (!tab || tab->ShipType() != _selected) return;
    // Cleared before switching, so the wish is met only once.
    _selected.reset();
    latch.SetIsOn(true);
}

#pragma once

#include <optional>

#include "tables/ships/ShipTypes.h"
#include "ui/toggles/LatchGroup.h"

/// The tabs of the types of ship.
class ShipTypeToggleGroup : public LatchGroup {
public:
    /// Also a locked tab. One that is not there yet is turned on when it comes.
    void SetShipTypeOn(EShipType shipType);

protected:
    void OnRegistered(Latch& latch) override { TurnOnIfWanted(latch); }

private:
    void TurnOnIfWanted(Latch& latch);

    std::optional<EShipType> _selected;
};

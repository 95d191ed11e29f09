/*
 * Scales a flat shadow to one of three fixed footprints, chosen by unit type: a Battleship gets
 * {0.5, 3, 0}.
 */
#include "ships/screens/details/ShipPreviewShadow.h"

#include "engine/object/Transform.h"
#include "engine/template/Operations.h"

ENGINE_COMPONENT(ShipPreviewShadow);
ENGINE_OPERATION(ShipPreviewShadow, Resize);

void ShipPreviewShadow::Resize(GameLogic::UnitType type) {
    const auto fit = [this](Engine::Vector2 size) { _shadow->SetLocalScale({size.x, size.y, 0}); };
    switch (type) {
        using enum GameLogic::UnitType;
        case Submarine:
        case Destroyer:
            return fit(SHIP_SIZE[0]);
        case AircraftCarrier:
            return fit(SHIP_SIZE[1]);
        case Battleship:
            return fit(SHIP_SIZE[2]);
        // The scale from before stays, be it the template's or an earlier ship's.
        default:
            return;
    }
}

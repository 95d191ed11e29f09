/*
 * Gives the ship a single state, which reads its limits from the ship.
 */
#include "tools/prototypes/movement/ShipAITester.h"

#include "tools/prototypes/movement/ShipStates.h"

ENGINE_COMPONENT(ShipAITester);

void ShipAITester::SetStateMap() {
    _stateMaps.Add(std::make_unique<MoveShipState>(*this, "Move", this));
}

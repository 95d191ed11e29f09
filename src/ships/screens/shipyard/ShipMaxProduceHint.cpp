/*
 * Raises the player's build limit as an int and as a float, on each enabling and on each change of
 * the value.
 */
#include "ships/screens/shipyard/ShipMaxProduceHint.h"

#include "app/subsystems/SystemManagerExtension.h"
#include "player/system/PlayerSystem.h"

ENGINE_COMPONENT(ShipMaxProduceHint);

void ShipMaxProduceHint::OnCreated() {
    if (const auto* const player = GetSubsystem<PlayerSystem>())
        _listener = player->ShipProduceCountMaxFinal().AddValueChangeListener(&ShipMaxProduceHint::OnEnabled, this);
}

void ShipMaxProduceHint::OnDestroyed() {
    // Null if there was no PlayerSystem at creation.
    if (_listener) _listener->Unregister();
}

void ShipMaxProduceHint::OnEnabled() {
    const auto* const player = GetSubsystem<PlayerSystem>();
    if (!player) return;
    const int most = player->ShipProduceCountMaxFinal().Value();
    _onShipProduceMaxInt.Raise(most);
    _onShipProduceMaxFloat.Raise(float(most));
}

/*
 * Collects a shipyard, a kind of ship and amounts, and turns each command into a request to
 * ShipSystem. The Update operations only store values, so they have to run before the command that
 * uses them. Shipyard and ship id stay for later commands, while an amount is used up by the
 * command that reads it.
 */
#include "ships/screens/shipyard/ShipFactoryProcess.h"

#include <utility>

#include "app/subsystems/SystemManagerExtension.h"
#include "engine/object/ComponentClass.h"
#include "engine/template/Operations.h"
#include "ships/ShipSystem.h"

ENGINE_COMPONENT(ShipFactoryProcess);
ENGINE_OPERATION(ShipFactoryProcess, UpdateShipyardId);
ENGINE_OPERATION(ShipFactoryProcess, UpdateShipId);
ENGINE_OPERATION(ShipFactoryProcess, UpdateProduceAmount);
ENGINE_OPERATION(ShipFactoryProcess, UpdateDismissAmount);
ENGINE_OPERATION(ShipFactoryProcess, ProduceShip);
ENGINE_OPERATION(ShipFactoryProcess, UpgradeShip);
ENGINE_OPERATION(ShipFactoryProcess, DismissShip);
ENGINE_OPERATION(ShipFactoryProcess, CompleteScheduleInstantly);
ENGINE_OPERATION(ShipFactoryProcess, CancelSchedule);

void ShipFactoryProcess::ProduceShip() {
    // The amount is cleared before anything is checked. With 10 set, a first call requests 10
    // ships and a second one nothing, until a new amount arrives.
    const int amount = std::exchange(_produceAmount, 0);
    auto* const ships = GetSubsystem<ShipSystem>();
    if (ships && amount != 0) ships->RequestProduceShip(_shipyardId, _shipId, amount, false, 0);
}

void ShipFactoryProcess::UpgradeShip() {
    // Shared with ProduceShip: whichever of the two runs first uses the amount up.
    const int amount = std::exchange(_produceAmount, 0);
    auto* const ships = GetSubsystem<ShipSystem>();
    if (ships && amount != 0) ships->RequestUpgradeShip(_shipyardId, _shipId, amount, false, 0);
}

void ShipFactoryProcess::DismissShip() {
    // Kept apart from _produceAmount, so a dismissal leaves an amount set for building or
    // upgrading as it is.
    const int amount = std::exchange(_dismissAmount, 0);
    auto* const ships = GetSubsystem<ShipSystem>();
    if (ships && amount != 0) ships->RequestDestroyShip(_shipyardId, _shipId, amount);
}

void ShipFactoryProcess::CompleteScheduleInstantly() {
    if (auto* const ships = GetSubsystem<ShipSystem>()) ships->RequestInstanceFinish(_shipyardId);
}

void ShipFactoryProcess::CancelSchedule() {
    if (auto* const ships = GetSubsystem<ShipSystem>()) ships->RequestCancelSchedule(_shipyardId);
}

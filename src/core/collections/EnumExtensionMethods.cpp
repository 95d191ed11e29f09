/*
 * Translates the ship types of the data tables into the unit types of the battle simulation.
 */
#include "core/collections/EnumExtensionMethods.h"

#include <stdexcept>

GameLogic::UnitType EnumExtensionMethods::ToUnitType(EShipType shipType) {
    using GameLogic::UnitType;
    switch (shipType) {
        case EShipType::ESubmarine:
            return UnitType::Submarine;
        case EShipType::EDestroyer:
            return UnitType::Destroyer;
        case EShipType::EAircraftCarrier:
            return UnitType::AircraftCarrier;
        case EShipType::EBattleShip:
            return UnitType::Battleship;
        default:
            // Types without a case end here, so a new warship type throws until it gets its own
            // case.
            throw std::invalid_argument("A ship of type " + Core::EnumText(shipType) + " is no unit of a battle");
    }
}

/*
 * Registers the settings asset and gives each of its four fleets the matching ship type on
 * construction.
 */
#include "battle/samples/PVEAttackerShipConfig.h"

#include "engine/template/AssetFields.h"

ENGINE_ASSET(PVEAttackerShipConfig);

PVEAttackerShipConfig::PVEAttackerShipConfig() {
    battleShip->type = EShipType::EBattleShip;
    DestroyerShip->type = EShipType::EDestroyer;
    Submarine->type = EShipType::ESubmarine;
    AirCraftCarrier->type = EShipType::EAircraftCarrier;
}

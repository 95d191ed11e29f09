#pragma once

#include "battle/samples/OneShipData.h"
#include "engine/assets/Asset.h"

/// The four fleets with which a tester enters a stage; a settings asset.
class PVEAttackerShipConfig : public Engine::Asset, public Engine::FieldOwner {
public:
    PVEAttackerShipConfig();

    Engine::Field<OneShipData> battleShip{this, "battleShip"};
    Engine::Field<OneShipData> DestroyerShip{this, "DestroyerShip"};
    Engine::Field<OneShipData> Submarine{this, "Submarine"};
    Engine::Field<OneShipData> AirCraftCarrier{this, "AirCraftCarrier"};
};

#pragma once

#include "engine/template/Field.h"
#include "tables/ships/ShipTypes.h"

struct SimplePartInfo : Engine::Record {
    Engine::Field<int> partID{this, "partID"};  ///< 0 for none
    Engine::Field<ItemQualityLevel> quality{this, "quality"};
};

/// A ship that a developer describes by hand.
struct SimpleShipInfo : Engine::Record {
    Engine::Field<EShipType> mainShipType{this, "mainShipType"};
    Engine::Field<int> mainShipLevel{this, "mainShipLevel"};  ///< from 1 to 5
    Engine::Field<SimplePartInfo> weapon{this, "weapon"};
    Engine::Field<SimplePartInfo> armor{this, "armor"};
    Engine::Field<SimplePartInfo> engine{this, "engine"};
    Engine::Field<SimplePartInfo> bridge{this, "bridge"};

    /// Its row in the table of ships.
    int ShipID() const { return int(mainShipType.Get()) * 100 + mainShipLevel; }
    /// There are no ships without a type, or of other levels.
    void Correct();
};

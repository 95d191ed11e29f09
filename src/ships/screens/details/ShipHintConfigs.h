#pragma once

#include "engine/assets/Asset.h"
#include "ships/screens/parts/PartHintConfig.h"
#include "tables/ships/ShipTypes.h"

/// Where the labels of the parts stand around the models of a type of ship.
struct ShipHintConfig : Engine::Record {
    Engine::Field<EShipType> shipType{this, "shipType"};
    Engine::Field<PartHintConfig> weapon{this, "weapon"}, armor{this, "armor"}, engine{this, "engine"};
    Engine::Field<PartHintConfig> bridge{this, "bridge"}, support{this, "support"};
};

/// The same for all types, as an ".asset" file.
struct ShipHintConfigs : Engine::Asset, Engine::FieldOwner {
    Engine::FieldList<ShipHintConfig> datas{this, "datas"};
};

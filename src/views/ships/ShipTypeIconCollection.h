#pragma once

#include <memory>

#include "engine/assets/Asset.h"
#include "engine/render/Texture.h"
#include "engine/template/Field.h"
#include "tables/ships/ShipTypes.h"

/// The icons of the types of ship, as an ".asset" file.
class ShipTypeIconCollection : public Engine::Asset, public Engine::FieldOwner {
public:
    struct ResourceToIconSprite : Engine::Record {
        Engine::Field<EShipType> shipType{this, "shipType"};
        Engine::Field<std::shared_ptr<Engine::Sprite>> sprite{this, "sprite"};
    };

    Engine::FieldList<ResourceToIconSprite> list{this, "list"};

    /// Null for a type without an entry.
    std::shared_ptr<Engine::Sprite> GetSprite(EShipType type) const;
};

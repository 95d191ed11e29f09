#pragma once

#include <memory>

#include "engine/assets/Asset.h"
#include "engine/render/Texture.h"
#include "engine/template/Field.h"
#include "tables/items/ItemTypes.h"

/// Icons by item type, as an ".asset" file.
class ResoucesIconCollection : public Engine::Asset, public Engine::FieldOwner {
public:
    struct ResourceToIconSprite : Engine::Record {
        Engine::Field<EItemType> itemType{this, "itemType"};
        Engine::Field<std::shared_ptr<Engine::Sprite>> sprite{this, "sprite"};
    };

    /// Null for a type that is not listed.
    std::shared_ptr<Engine::Sprite> GetSprite(EItemType type) const;

private:
    Engine::FieldList<ResourceToIconSprite> list{this, "list"};
};

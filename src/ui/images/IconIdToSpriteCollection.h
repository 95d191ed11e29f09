#pragma once

#include <cstdint>
#include <memory>

#include "engine/render/Texture.h"
#include "engine/template/Field.h"

/// Sprites by the ids that the game data has for them; a settings asset. Of two entries with one id the first holds.
class IconIdToSpriteCollection : public Engine::Asset, public Engine::FieldOwner {
public:
    struct IconData : Engine::Record {
        Engine::Field<std::int32_t> iconId{this, "iconId"};
        Engine::Field<std::shared_ptr<Engine::Sprite>> sprite{this, "sprite"};
    };
    Engine::FieldList<IconData> list{this, "list"};

    /// Null, with a line in the log, for an unknown id.
    std::shared_ptr<Engine::Sprite> GetSprite(std::int32_t iconId) const;
};

#pragma once

#include <cstdint>
#include <memory>

#include "engine/render/Texture.h"
#include "engine/template/Field.h"

/// Sprites by number, shared by all switchers that name this asset. Of two settings with one key the first holds.
class SpriteSwitchConfig : public Engine::Asset, public Engine::FieldOwner {
public:
    struct SpriteSetting : Engine::Record {
        Engine::Field<std::int32_t> Key{this, "Key"};
        Engine::Field<std::shared_ptr<Engine::Sprite>> Sprite{this, "Sprite"};
    };
    Engine::FieldList<SpriteSetting> SpriteSettings{this, "SpriteSettings"};
};

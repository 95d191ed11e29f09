#pragma once

#include <cstdint>
#include <memory>

#include "engine/render/Texture.h"
#include "engine/template/Field.h"

/// The frames of a picture for one state of what it shows.
struct StateSprite : Engine::Record {
    Engine::Field<std::int32_t> StateID{this, "StateID"};
    Engine::FieldList<std::shared_ptr<Engine::Sprite>> Sprites{this, "Sprites"};
};

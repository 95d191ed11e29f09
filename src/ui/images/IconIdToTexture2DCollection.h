#pragma once

#include <cstdint>
#include <memory>

#include "engine/render/Texture.h"
#include "engine/template/Field.h"

/// Textures by the ids that the game data has for them; a settings asset. Of two entries with one id the first holds.
class IconIdToTexture2DCollection : public Engine::Asset, public Engine::FieldOwner {
public:
    struct TextureData : Engine::Record {
        Engine::Field<std::int32_t> iconId{this, "iconId"};
        Engine::Field<std::shared_ptr<Engine::Texture>> texture{this, "texture"};
        Engine::Field<std::int64_t> updateTime{this, "updateTime"};  ///< another one for each new picture
    };
    Engine::FieldList<TextureData> list{this, "list"};

    /// Null for an unknown id.
    std::shared_ptr<Engine::Texture> GetTexture(std::int32_t iconId) const;
};

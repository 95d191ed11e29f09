/*
 * Finds a sprite or a texture by icon id with a linear search; the first match wins among
 * duplicates, and an unknown id gives null.
 */
#include "ui/records/IconCollections.h"

#include "engine/template/AssetFields.h"

ENGINE_ASSET(IconIdToSpriteCollection);
ENGINE_ASSET(IconIdToTexture2DCollection);

std::shared_ptr<Engine::Sprite> IconIdToSpriteCollection::GetSprite(std::int32_t iconId) const {
    for (const auto& icon : list)
        if (icon->iconId == iconId) return icon->sprite;
    return nullptr;
}

std::shared_ptr<Engine::Texture> IconIdToTexture2DCollection::GetTexture(std::int32_t iconId) const {
    for (const auto& icon : list)
        if (icon->iconId == iconId) return icon->texture;
    return nullptr;
}

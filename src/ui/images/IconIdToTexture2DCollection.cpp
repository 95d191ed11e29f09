/*
 * Looks a texture up by walking the list; null means either an unknown id or an entry whose
 * texture is empty.
 */
#include "ui/images/IconIdToTexture2DCollection.h"

#include "engine/script/Hotfix.h"
#include "engine/template/AssetFields.h"

ENGINE_ASSET(IconIdToTexture2DCollection);

std::shared_ptr<Engine::Texture> IconIdToTexture2DCollection::GetTexture(std::int32_t iconId) const {
    HOTFIX(GetTexture, iconId);
    for (const auto& icon : list)
        if (icon->iconId == iconId) return icon->texture;
    return nullptr;
}

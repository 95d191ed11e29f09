/*
 * Looks a sprite up by walking the list, so a call costs more the longer the list is. An entry
 * with an empty sprite gives null without the log line.
 */
#include "ui/images/IconIdToSpriteCollection.h"

#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "engine/template/AssetFields.h"

ENGINE_ASSET(IconIdToSpriteCollection);

std::shared_ptr<Engine::Sprite> IconIdToSpriteCollection::GetSprite(std::int32_t iconId) const {
    HOTFIX(GetSprite, iconId);
    for (const auto& icon : list)
        if (icon->iconId == iconId) return icon->sprite;
    CommonUtility::Debug::Log("Icon Collect Not Find!!!! " + std::to_string(iconId));
    return nullptr;
}

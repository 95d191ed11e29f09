/*
 * Finds an icon by walking the list in order, so the first entry wins if a type is listed twice.
 */
#include "views/items/ResoucesIconCollection.h"

#include "engine/template/AssetFields.h"

ENGINE_ASSET(ResoucesIconCollection);

std::shared_ptr<Engine::Sprite> ResoucesIconCollection::GetSprite(EItemType type) const {
    for (const auto& entry : list)
        if (entry->itemType == type) return entry->sprite;
    return nullptr;
}

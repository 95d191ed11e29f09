/*
 * Finds a sprite by walking the asset's entries in order, so of two for one type the first wins.
 */
#include "views/ships/ShipTypeIconCollection.h"

#include "engine/script/Hotfix.h"
#include "engine/template/AssetFields.h"

ENGINE_ASSET(ShipTypeIconCollection);

std::shared_ptr<Engine::Sprite> ShipTypeIconCollection::GetSprite(EShipType type) const {
    HOTFIX(GetSprite, type);
    for (const auto& entry : list)
        if (entry->shipType == type) return entry->sprite;
    return nullptr;
}

/*
 * Replaces the held list with one entry per tile of the answer, each placed in the kingdom the
 * answer names.
 */
#include "alliance/buildings/SuperMineInfoList.h"

#include "engine/script/Hotfix.h"
#include "protocol/messages/WorldMap.h"

void SuperMineInfoList::Update(const Wire::MSG_GS2CL_RESOURCE_TILE_QUERY_TILE_LIST_RESPONSE& answer) {
    HOTFIX(Update, answer);
    _list.clear();
    for (const auto& tile : answer.tiles)
        _list.push_back({{answer.kingdomId, tile->positionX, tile->positionY}, ResourceTileInfo(*tile)});
}

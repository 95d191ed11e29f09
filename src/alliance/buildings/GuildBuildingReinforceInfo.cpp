/*
 * Takes over an answer whole: the key and the list of reinforcements are replaced, never merged.
 */
#include "alliance/buildings/GuildBuildingReinforceInfo.h"

#include "engine/script/Hotfix.h"
#include "protocol/messages/Alliance.h"

void GuildBuildingReinforceInfo::Update(const Wire::MSG_GS2CL_LOAD_GUILD_BUILDING_REINFORCEMENTS_RESPONSE& dataSource) {
    HOTFIX(Update, dataSource);
    AreaObjectId = dataSource.areaObjectId;
    ReinforcingPlayer = dataSource.reinforcements;
}

/*
 * Translates the server's state number into the client's state and projects a building's hit
 * points over time.
 */
#include "world/map/BuildingStates.h"

#include <algorithm>
#include <stdexcept>

#include "core/types/ToInteger.h"
#include "protocol/messages/Alliance.h"
#include "tables/world/WorldBuildingSettings.h"

GuildBuildingState BuildingStateOf(int serverState, const TableManager::WorldBuildingSetting* row) {
    using enum GuildBuildingState;
    const bool isWonder = row && EWorldBuildingType(row->Type) == EWorldBuildingType::eWONDER;
    // Indexed by the server's number: 3 gives Protected for a wonder and Idle for other buildings
    // or a null row.
    const GuildBuildingState byServerState[] = {Idle, Building, Burning, isWonder ? Protected : Idle, Fixing, Broken};
    if (serverState < 0 || serverState >= std::ssize(byServerState))
        throw std::out_of_range("An alliance building has no state " + std::to_string(serverState));
    return byServerState[serverState];
}

int HitPointsAfter(std::int64_t seconds, int hp, float speed, const TableManager::WorldBuildingSetting* row) {
    // 100 hit points at -0.5 a second are 85 after 30 seconds. Without a row there is no upper
    // limit.
    const int rest = Core::Truncate(float(hp) + float(seconds) * speed);
    return rest < 1 ? 0 : row ? std::min(rest, row->HP) : rest;
}

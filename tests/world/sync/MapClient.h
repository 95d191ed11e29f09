/*
 * Gives map tests short access to the client's map and to the kingdom on the test server, and
 * moves the client's view.
 */
#pragma once

#include "items/PromptedClient.h"
#include "tools/standin/rules/world/Kingdom.h"
#include "world/map/MapNotices.h"
#include "world/sync/WorldMapSystem.h"

namespace Standin {

/// A player who looks at the world map.
class MapClient : public PromptedClient {
protected:
    static WorldMapSystem& World() { return Get<WorldMapSystem>(); }
    static MapInfo& Map() { return World().WorldMapInfo(); }
    static WorldMapPosition Home() { return Get<PlayerSystem>().PlayerPosition().Value(); }
    Kingdom& Realm() { return Kingdom::Of(server); }

    // Settles before returning, so that the caller can read the map straight afterwards.
    void LookAt(const WorldMapPosition& tile) {
        World().RequestWorldMapData({Kingdom::Id, tile.x, tile.y});
        Settle();
    }
};

}  // namespace Standin

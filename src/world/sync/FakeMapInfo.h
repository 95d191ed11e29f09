#pragma once

#include <string>
#include <vector>

/// A map that a designer has made up, to look at without a server.
struct FakeMapInfo {
    struct Capital {
        int x = 0, y = 0, level = 0;
        std::string name, guildName;
    };
    struct ResourceTile {
        int x = 0, y = 0, resourceTileId = 0;
        std::string playerName, guildName;
    };
    struct Guerrillas {
        int x = 0, y = 0, guerrillasId = 0;
    };
    struct GuildBuilding {
        int x = 0, y = 0, buildingId = 0;
        std::string guildName;
        int level = 0;
    };

    std::vector<Capital> fakeCapitalInfos;
    std::vector<ResourceTile> fakeResourceTileInfos;
    std::vector<ResourceTile> fakeSuperResourceTileInfos;  ///< never placed
    std::vector<Guerrillas> fakeGuerrillasInfos;
    std::vector<GuildBuilding> fakeGuildBuildingInfos;
};

/*
 * Plain data for a made-up map, with a separate list for each kind of object and a position in
 * every entry. Nothing here checks the values, so whoever fills the lists must keep them sensible.
 */
#pragma once

#include <string>
#include <vector>

/// A map that a designer has made up, to look at without a server.
struct FakeMapInfo {
    struct FakeCapitalInfo {
        int x = 0, y = 0, level = 0;
        std::string name, guildName;
    };
    // Also serves super resource tiles through the alias below: a new field appears in both, and
    // overloads cannot tell them apart.
    struct FakeResourceTileInfo {
        int x = 0, y = 0, resourceTileId = 0;
        std::string playerName, guildName;
    };
    using FakeSuperResourceTileInfo = FakeResourceTileInfo;
    struct FakeGuerrillasInfo {
        int x = 0, y = 0, guerrillasId = 0;
    };
    struct FakeGuildBuildingInfo {
        int x = 0, y = 0, buildingId = 0;
        std::string guildName;
        int level = 0;
    };

    std::vector<FakeCapitalInfo> fakeCapitalInfos;
    std::vector<FakeResourceTileInfo> fakeResourceTileInfos;
    std::vector<FakeSuperResourceTileInfo> fakeSuperResourceTileInfos;  ///< never placed
    std::vector<FakeGuerrillasInfo> fakeGuerrillasInfos;
    std::vector<FakeGuildBuildingInfo> fakeGuildBuildingInfos;
};

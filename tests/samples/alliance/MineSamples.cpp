/*
 * Shows the super mine window in different states, each built from one resource tile notice.
 * LogInBesideMine logs in, puts a fort of the player's guild on the map and returns a plain mine
 * by value. A sample then changes the fields that make up its state and hands the mine to
 * OpenSuperMine, which writes it to the map and opens the window on the tile that comes back. The
 * mine has to be complete by that call, and the login has to come first because guild and player
 * are read from subsystems afterwards.
 */
#include "alliance/screens/mines/SuperMineInfoUI.h"
#include "alliance/system/GuildSystem.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/Records.h"
#include "samples/alliance/Leader.h"
#include "tools/standin/rules/alliance/Alliances.h"
#include "world/map/MapNotices.h"
#include "world/map/TileTapInitData.h"
#include "world/sync/WorldMapSystem.h"

namespace Samples {

namespace {

using Mine = ResourceTileInfo::Notice;

MapInfo& ChartWithMines() {
    return GetSubsystem<WorldMapSystem>()->WorldMapInfo();
}

/// The player leads an alliance, in whose territory the mine lies.
Mine LogInBesideMine(Stage& stage) {
    // GuildInfo() is dereferenced below without a check, so the login that gives the player a
    // guild must come first.
    LogInAsLeader(stage);
    ChartWithMines().SetViewPort(500, 700);
    const auto& own = *GetSubsystem<GuildSystem>()->GuildInfo();
    // The fort at 507, 718 carries the player's guild id and stands five columns from the mine at
    // 512, 718.
    ChartWithMines().SetGuildBuildingInfoToMap(MapNotices::Building(60, 507, 718, MapNotices::Fort, own.GuildId), true,
                                               1);
    constexpr std::uint64_t UnknownToTheServer = 9'000'061;
    Mine mine = MapNotices::Field(UnknownToTheServer, 512, 718, true);
    mine.amount = 812'400;
    mine.taxRate = 0.125f;
    mine.restoreStartTimeOffset = 0;
    return mine;
}

// Recounts after each append, so guildAreaCount agrees with the list however often this is called.
void AddHolder(Mine& mine, int id, const std::string& shortName, const std::string& name) {
    auto& guild = *mine.guildAreaInfoes.emplace_back(std::make_shared<Wire::BaseGuildData>());
    guild.packGuildId = id;
    guild.shortName = shortName;
    guild.name = name;
    mine.guildAreaCount = int(mine.guildAreaInfoes.size());
}

void AddMiners(Mine& mine, std::initializer_list<std::string> names) {
    for (const std::string& name : names) {
        Wire::MinerInfo& miner = *mine.miners.emplace_back(std::make_shared<Wire::MinerInfo>());
        miner.name = name;
        // The list already holds the new miner here, so its size counts from 1 and can divide the
        // troop size below. The first miner started 900 ago with 52300 ships, the second 1800 ago
        // with 26150, the fifth 4500 ago with 10460. A tenth would reach the maxDuration of 9000.
        miner.startTimeOffset = MapNotices::Now() - 900 * int(mine.miners.size());
        miner.speed = 12;
        miner.maxDuration = 9000;
        miner.max_amount = 108'000;
        miner.troopSize = 52'300 / int(mine.miners.size());
    }
    mine.minerCount = int(mine.miners.size());
}

// Returns the window so that a sample can go on to press something in it.
SuperMineInfoUI& OpenSuperMine(Stage& stage, const Mine& mine) {
    const auto tapped = std::make_shared<TileTapInitData>();
    tapped->tappedTileInfo = ChartWithMines().SetResourceTileInfoToMapData(mine, true, 1);
    return stage.Open<SuperMineInfoUI>(UIName::SuperMineInfoUI, tapped);
}

}  // namespace

WINDOW_SAMPLE(SuperMineInfoUI, free) {
    Mine mine = LogInBesideMine(stage);
    AddHolder(mine, GetSubsystem<GuildSystem>()->GuildInfo()->GuildId, "GUL", "Gulls");
    OpenSuperMine(stage, mine);
}

WINDOW_SAMPLE(SuperMineInfoUI, own) {
    Mine mine = LogInBesideMine(stage);
    mine.guildPackId = GetSubsystem<GuildSystem>()->GuildInfo()->GuildId;
    mine.guildName = "GUL";
    AddHolder(mine, mine.guildPackId, "GUL", "Gulls");
    // The player's own name comes second, so that entry starts 1800 ago.
    AddMiners(mine, {"Wilhelmina", GetSubsystem<PlayerSystem>()->PlayerName().Value(), "Tern", "Bram of Gullhaven",
                     "Kestrel"});
    OpenSuperMine(stage, mine);
}

WINDOW_SAMPLE(SuperMineInfoUI, rival) {
    Mine mine = LogInBesideMine(stage);
    mine.guildPackId = 1;
    mine.guildName = "NOR";
    AddHolder(mine, 1, "NOR", "Northern Lights");
    AddHolder(mine, GetSubsystem<GuildSystem>()->GuildInfo()->GuildId, "GUL", "Gulls");
    AddMiners(mine, {"Skua", "Petrel"});
    OpenSuperMine(stage, mine);
}

WINDOW_SAMPLE(SuperMineInfoUI, territory) {
    Mine mine = LogInBesideMine(stage);
    AddHolder(mine, 1, "NOR", "Northern Lights");
    AddHolder(mine, 2, "TRN", "Terns");
    AddHolder(mine, 3, "AUK", "Auks of the Western Isles");
    OpenSuperMine(stage, mine).OnGuildClick();
}

WINDOW_SAMPLE(SuperMineInfoUI, restoring) {
    Mine mine = LogInBesideMine(stage);
    // 600 of the 3600 have passed, which leaves 3000 to go.
    mine.restoreStartTimeOffset = MapNotices::Now() - 600;
    mine.restoreDuration = 3600;
    OpenSuperMine(stage, mine);
}

WINDOW_SAMPLE(SuperMineInfoUI, outside) {
    Mine mine = LogInBesideMine(stage);
    // Moves the mine from 5 to 23 columns away from the fort; no guild is added as a holder
    // either.
    mine.positionX = 530;
    OpenSuperMine(stage, mine);
}

WINDOW_SAMPLE(SuperMineInfoUI, scouting) {
    Mine mine = LogInBesideMine(stage);
    mine.guildPackId = 1;
    AddMiners(mine, {"Skua"});
    OpenSuperMine(stage, mine).ShowScoutPanel();
}

}  // namespace Samples

/*
 * Shows the profile windows of mines and ports and the reinforcement panel of an alliance
 * building. LogInToMap prepares the neighbour and the viewport, then a helper builds a map notice,
 * writes it into the client's map and opens the window on the resulting tile. The notices go
 * straight into the map without passing through the server. The tiles lie close to (500, 700),
 * where the viewport is set.
 */
#include "alliance/buildings/GuildBuildingReinforceInfo.h"
#include "alliance/system/GuildSystem.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "engine/ui/Toggle.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/Battles.h"
#include "protocol/messages/Session.h"
#include "protocol/messages/WorldMap.h"
#include "samples/Sample.h"
#include "samples/world/Neighbour.h"
#include "tables/world/WorldBuildingSettings.h"
#include "tools/standin/Server.h"
#include "tools/standin/rules/alliance/Buildings.h"
#include "tools/standin/rules/player/Profile.h"
#include "world/fleets/Troop.h"
#include "world/map/MapNotices.h"
#include "world/map/TileTapInitData.h"
#include "world/screens/tiles/CapitalProfileUI.h"
#include "world/screens/tiles/MineInfoUI.h"
#include "world/screens/tiles/WorldBuildingReinforcePanel.h"
#include "world/screens/tiles/WorldBuildingReinforcePlayerItem.h"
#include "world/sync/WorldMapSystem.h"

namespace Samples {

namespace {

/// The player looks at the map; another one lives there.
MapInfo& LogInToMap(Stage& stage, const std::function<void(Standin::Player&)>& prepare = {}) {
    stage.LogIn([&prepare](Standin::Player& player) {
        Wire::PlayerBaseAttribute& neighbour = Standin::ProfileOf(NeighbourOf(player));
        neighbour.Name = "Wilhelmina";
        neighbour.VipLevel = 4;
        neighbour.PhotoHeadId = 5;
        neighbour.TotalPower = 1'204'311;
        // Runs after the neighbour is set up, so a sample can build on that player or change it.
        // The check is needed because calling an empty std::function throws.
        if (prepare) prepare(player);
    });
    MapInfo& map = GetSubsystem<WorldMapSystem>()->WorldMapInfo();
    map.SetViewPort(500, 700);
    return map;
}

void OpenTile(Stage& stage, UIName window, TileInfo& tile) {
    const auto tapped = std::make_shared<TileTapInitData>();
    // The window gets a pointer to the tile held by the map, not a copy of it.
    tapped->tappedTileInfo = &tile;
    stage.Open(window, tapped);
}

std::string SelfName() {
    return GetSubsystem<PlayerSystem>()->PlayerName().Value();
}

void OpenMine(Stage& stage, MapInfo& map, const std::string& miner, const std::string& guildName = "") {
    auto field = MapNotices::Field(61, 512, 718);
    field.tileId = 2303;
    field.amount = 148'200;
    // An empty name means an unoccupied field: no miner is added and the guild name is ignored.
    // Otherwise minerCount is set to match the single entry in miners.
    if (!miner.empty()) {
        field.minerCount = 1;
        field.guildName = guildName;
        auto& gatherer = *field.miners.emplace_back(std::make_shared<Wire::MinerInfo>());
        gatherer.name = miner;
        // The figures fit together: at a speed of 40, 1500 seconds yield 60,000, the maximum.
        // Having started 600 seconds ago, the miner has gathered 24,000, or two fifths.
        gatherer.startTimeOffset = MapNotices::Now() - 600;
        gatherer.speed = 40;
        gatherer.maxDuration = 1500;
        gatherer.max_amount = 60'000;
    }
    OpenTile(stage, UIName::MineInfoUI, *map.SetResourceTileInfoToMapData(field, true, 1));
}

void OpenCapital(Stage& stage, MapInfo& map, const std::string& owner, int guildId = 0) {
    auto capital = MapNotices::Capital(60, 498, 704);
    capital.playerId = 1034;
    capital.playerName = owner;
    capital.packGuildId = guildId;
    // The guild name is set only along with a guild id, so a port with id 0 carries neither.
    if (guildId != 0) capital.guildName = "GUL";
    capital.level = 12;
    OpenTile(stage, UIName::CapitalProfileUI, *map.SetCapitalInfoToMapData(capital, true, 1));
}

WorldBuildingReinforcePanel& OpenReinforcements(Stage& stage) {
    auto building = MapNotices::Building(0, 505, 711);
    MapInfo& map = LogInToMap(stage, [&building](Standin::Player& player) {
        // The server assigns the id when it erects the fort. Copying it into the notice ties the
        // tile on the client to a building that the server knows.
        building.areaObjId =
            Standin::Territory::Erect(Standin::FoundAlliance(player, "Gulls", "GUL"),
                                      *TableManager::WorldBuildingSettings::AllianceFortSetting(), 505, 711)
                .areaObjId;
    });
    building.reinforceSize = 61'300;
    building.state = int(EWorldBuildingState::eBUILDING);
    building.hpSpeed = 0.35f;
    TileInfo* const tile = map.SetGuildBuildingInfoToMap(building, true, 1);
    // The panel may still be inactive, and the lookup has to be told to include such objects. Show
    // follows once the panel has its tile.
    auto& panel = *stage.OpenLines("Screen\n  ReinforcePanel")
                       .GetInChildren<WorldBuildingReinforcePanel>(Engine::Inactive::Include);
    panel.SetAreaObjectId(tile);
    panel.Show();
    // Lets whatever Show has set off come to its end, so that a late answer does not replace the
    // players put in by Refresh.
    stage.Settle();
    GuildBuildingReinforceInfo info;
    info.ReinforcingPlayer = {Reinforcement("Wilhelmina", 52'000, 5), Reinforcement(SelfName(), 800, 2),
                              Reinforcement("Tern", 9'400, 0)};
    panel.Refresh(info);
    return panel;
}

}  // namespace

WINDOW_SAMPLE(ReinforcePanel, ships) {
    OpenReinforcements(stage);
}

WINDOW_SAMPLE(ReinforcePanel, players) {
    OpenReinforcements(stage);
    stage.Object("listToggle").Get<Engine::Toggle>()->SetOn(true);
}

WINDOW_SAMPLE(MineInfoUI, free) {
    OpenMine(stage, LogInToMap(stage), "");
}

WINDOW_SAMPLE(MineInfoUI, own) {
    // Login stands in a statement of its own because C++ does not fix the order in which arguments
    // are evaluated. Written inside the call, SelfName could run before there is a player.
    MapInfo& map = LogInToMap(stage);
    OpenMine(stage, map, SelfName());
}

WINDOW_SAMPLE(MineInfoUI, other) {
    OpenMine(stage, LogInToMap(stage), "Wilhelmina", "NOR");
}

WINDOW_SAMPLE(MineInfoUI, battle) {
    MapInfo& map = LogInToMap(stage);
    OpenMine(stage, map, SelfName());
    // The battle is added while the window is already open, so the sample depends on the window
    // following changes to the map. The coordinates must be those of the field in OpenMine.
    map.SetBattleInfoToMap(512, 718, WorldMapBattleInfo(MapNotices::Battle(512, 718)));
}

WINDOW_SAMPLE(MineInfoUI, troop) {
    MapInfo& map = LogInToMap(stage);
    OpenMine(stage, map, SelfName());
    Troop troop{Wire::TroopInfo()};
    troop.FleetInst.ShipList = {{{405, 1200}, {201, 800}, {102, 12'000}}};
    // The panel is activated first, because the lookup on the next line does not ask for inactive
    // objects.
    stage.Object("troopInfoPanel").SetActive(true);
    stage.Window().GetInChildren<WorldBuildingReinforcePlayerItem>()->SetFleetInfo(SelfName(), troop);
}

WINDOW_SAMPLE(MineInfoUI, help) {
    OpenMine(stage, LogInToMap(stage), "");
    stage.Window().Get<MineInfoUI>()->OnHintClick();
}

WINDOW_SAMPLE(CapitalProfileUI, own) {
    MapInfo& map = LogInToMap(stage);
    OpenCapital(stage, map, SelfName());
}

WINDOW_SAMPLE(CapitalProfileUI, other) {
    OpenCapital(stage, LogInToMap(stage, [](auto& player) { Standin::FoundAlliance(player, "Gulls", "GUL"); }),
                "Wilhelmina");
}

WINDOW_SAMPLE(CapitalProfileUI, member) {
    MapInfo& map = LogInToMap(stage, [](Standin::Player& player) {
        Standin::AdmitToAlliance(Standin::FoundAlliance(player, "Gulls", "GUL"), NeighbourOf(player));
    });
    // The port carries the guild id that the client received at login, so the neighbour counts as
    // a member of the player's own alliance.
    OpenCapital(stage, map, "Wilhelmina", GetSubsystem<GuildSystem>()->GuildInfo()->GuildId);
}

WINDOW_SAMPLE(CapitalProfileUI, scouting) {
    OpenCapital(stage, LogInToMap(stage), "Wilhelmina");
    stage.Window().Get<CapitalProfileUI>()->OnBtnClick(1);
}

}  // namespace Samples

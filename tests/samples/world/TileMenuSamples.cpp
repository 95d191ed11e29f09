/*
 * Shows the windows that open when a tile of the world map is tapped, and the mail report of a
 * fight with aliens. The Tap helpers load the map around a place, put an alien or building there
 * or look up what the server placed, and wrap the tile in the data that the window receives.
 * Except for TapOwnTower, which logs in itself, they need a login first, because Home reads the
 * player's position.
 */
#include "app/subsystems/SystemManagerExtension.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/HomeBase.h"
#include "protocol/messages/Mail.h"
#include "samples/Sample.h"
#include "social/Records.h"
#include "tables/world/WorldBuildingSettings.h"
#include "tools/standin/Server.h"
#include "tools/standin/rules/alliance/Buildings.h"
#include "tools/standin/rules/items/Stock.h"
#include "world/map/MapNotices.h"
#include "world/map/TileTapInitData.h"
#include "world/screens/aliens/AlienMailUI.h"
#include "world/screens/buildings/WorldBuildingTapUI.h"
#include "world/screens/sea/EmptyTileTapUI.h"
#include "world/sync/WorldMapSystem.h"

namespace {

WorldMapPosition Home() {
    return GetSubsystem<PlayerSystem>()->PlayerPosition().Value();
}

// Settling after the request lets the answer arrive before the map is used. The reference returned
// is to the map that WorldMapSystem holds, not to a separate one.
MapInfo& OpenMap(Samples::Stage& stage, const WorldMapPosition& middle) {
    auto& world = *GetSubsystem<WorldMapSystem>();
    world.RequestWorldMapData(middle);
    stage.Settle();
    return world.WorldMapInfo();
}

// Keeps a bare pointer to the tile, so the tile has to outlive the window that is given this data.
std::shared_ptr<TileTapInitData> Tap(TileInfo* tile) {
    const auto tapped = std::make_shared<TileTapInitData>();
    tapped->tappedTileInfo = tile;
    return tapped;
}

std::shared_ptr<TileTapInitData> TapSea(Samples::Stage& stage) {
    // Three tiles back on both axes: a port at (500, 700) gives the tile (497, 697).
    return Tap(OpenMap(stage, Home()).GetOrQuerryTileInfo(Home().x - 3, Home().y - 3, false));
}

/// With the research without which most aliens are out of reach.
void LearnOfAliens(Standin::Player& player) {
    // Replaces the whole list of researched levels with this one. Used as the login callback, it
    // acts on the server's record of the player.
    player.Kept<Wire::MSG_GS2CL_TECH_LOAD_RESPONSE>().techLevelId = {10030304};
}

std::shared_ptr<TileTapInitData> TapAlien(Samples::Stage& stage, int alienId, int restHp) {
    auto alien = MapNotices::Alien(901, Home().x + 5, Home().y);
    alien.alienId = alienId;
    alien.restHp = restHp;
    // The alien goes onto the map after the area has been loaded, five tiles along x from the
    // port. Placed before the load, it could be overwritten by the server's answer.
    return Tap(OpenMap(stage, Home()).SetAlienInfoToMap(alien, true, 0));
}

/// The tower of the player's alliance is on fire.
std::shared_ptr<TileTapInitData> TapOwnTower(Samples::Stage& stage) {
    constexpr int X = 505, Y = 711;
    // Filled in by the login callback through the reference and read once LogIn has returned. The
    // id comes from the server, so the tile is looked up by it afterwards.
    std::uint64_t tower = 0;
    stage.LogIn([&tower](Standin::Player& player) {
        const auto& row = *TableManager::WorldBuildingSettings::Get(MapNotices::Tower);
        Standin::Alliance& alliance = Standin::FoundAlliance(player, "Northern Lights", "NOR");
        Standin::MapBuilding& building = Standin::Territory::Erect(alliance, row, X, Y);
        // The tower is first mended by the full HP of its table row and then defeated, so the
        // defeat meets a finished building and not a fresh site.
        Standin::Territory::Mend(player.GetServer(), building, row.HP);
        Standin::Territory::Defeat(building, alliance);
        tower = building.areaObjId;
    });
    return Tap(OpenMap(stage, {Standin::Kingdom::Id, X, Y}).GetTileInfoByAreaObjId(tower));
}

/// One of another alliance, or a free base.
std::shared_ptr<TileTapInitData> TapBuilding(Samples::Stage& stage, int buildingId, int guildId) {
    auto building = MapNotices::Building(902, Home().x + 6, Home().y, buildingId, guildId);
    // Guild id 0 means that nobody owns the building, so its guild name is left empty too. With 99
    // it belongs to IRN.
    building.guildName = guildId == 0 ? "" : "IRN";
    building.level = 1;
    building.restHp = 24000;
    return Tap(OpenMap(stage, Home()).SetGuildBuildingInfoToMap(building, true, 0));
}

}  // namespace

WINDOW_SAMPLE(AlienMailUI, report) {
    stage.LogIn();
    // A field that is repeated in the text, such as battlePosition, reward or captain, adds one
    // more entry to its list. The three positions thus form one place, and their order counts.
    const auto report = Social::Parsed<Wire::AlienReport>(R"(
        battleResult: "{Mail_AlienDamaged}" battlePosition: 1 battlePosition: 250 battlePosition: 410
        battleOffsetTime: 316000000
        reward { id: 21 amount: 12000 } reward { id: 22 amount: 12000 } reward { id: 10601 amount: 2 }
        captain { id: 1 level: 12 quality: 3 exp: 250 } captain { id: 3 level: 8 quality: 2 exp: 250 }
        guildName: "NOR" playerName: "Sailor1001" playerPhoto { nHeadId: 1 }
        damageMultiplier: 2 fleetDetail { damagedFleet: 12 lossFleet: 3 survivalFleet: 185 }
        alienId: 304 restHp: 80000 damage: 24000 playerExp: 800)");
    stage.OpenLines("Dialog \"{UI_Mail_Title_4_3}\" close=none width=broad\n  AlienReport")
        .GetInChildren<AlienMailUI>()
        ->Init(*report);
}

WINDOW_SAMPLE(AliensProfileUI, weak) {
    stage.LogIn(&LearnOfAliens);
    stage.Open(UIName::AliensProfileUI, TapAlien(stage, 105, 320'000));
}

WINDOW_SAMPLE(AliensProfileUI, exhausted) {
    stage.LogIn(&LearnOfAliens);
    // Takes 95 energy away after login; from 100, 5 would be left for the attack.
    stage.Command("pm addattr energy -95");
    stage.Open(UIName::AliensProfileUI, TapAlien(stage, 302, 60'000));
}

// Logs in without LearnOfAliens, so the research that the other two alien samples have is absent.
WINDOW_SAMPLE(AliensProfileUI, unexplored) {
    stage.LogIn();
    stage.Open(UIName::AliensProfileUI, TapAlien(stage, 204, 320'000));
}

WINDOW_SAMPLE(EmptyTileTapUI, stranger) {
    stage.LogIn();
    stage.Open(UIName::EmptyTileTapUI, TapSea(stage));
}

WINDOW_SAMPLE(EmptyTileTapUI, relocating) {
    stage.LogIn([](Standin::Player& player) {
        Standin::FoundAlliance(player, "Northern Lights", "NOR");
        // Gives five of item 27301 before the window opens, which is what sets this player apart
        // from the one in the builder sample.
        Standin::Give(player, {{27301, 5}});
    });
    stage.Open<EmptyTileTapUI>(UIName::EmptyTileTapUI, TapSea(stage)).OnRelocateClick();
}

WINDOW_SAMPLE(EmptyTileTapUI, builder) {
    stage.LogIn([](Standin::Player& player) { Standin::FoundAlliance(player, "Northern Lights", "NOR"); });
    stage.Open(UIName::EmptyTileTapUI, TapSea(stage));
}

WINDOW_SAMPLE(WorldBuildingTapUI, own) {
    // No login here, since TapOwnTower does it. The argument is evaluated before Open runs, so the
    // map is ready when the window appears.
    stage.Open(UIName::WorldBuildingTapUI, TapOwnTower(stage));
}

WINDOW_SAMPLE(WorldBuildingTapUI, extinguishing) {
    stage.Open<WorldBuildingTapUI>(UIName::WorldBuildingTapUI, TapOwnTower(stage)).OnOpenExtinguishPanelClick();
}

WINDOW_SAMPLE(WorldBuildingTapUI, foreign) {
    stage.LogIn([](Standin::Player& player) { Standin::FoundAlliance(player, "Northern Lights", "NOR"); });
    stage.Open(UIName::WorldBuildingTapUI, TapBuilding(stage, MapNotices::Fort, 99));
}

WINDOW_SAMPLE(WorldBuildingTapUI, base) {
    stage.LogIn();
    // Guild id 0 makes this the free base, in contrast to the fort of guild 99 above.
    stage.Open(UIName::WorldBuildingTapUI, TapBuilding(stage, 200004, 0));
}

WINDOW_SAMPLE(WorldBuildingTapUI, scouting) {
    stage.LogIn();
    stage.Open<WorldBuildingTapUI>(UIName::WorldBuildingTapUI, TapBuilding(stage, 100015, 99)).ShowScoutPanel();
}

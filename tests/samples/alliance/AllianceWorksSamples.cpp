/*
 * Shows the alliance's research, news, buildings and mines to a player who leads it. Helpers that
 * take an alliance build its state on the server and run inside the login, before the client asks
 * for anything; helpers that take the stage log in with them, open a window and choose its tab.
 * The building samples share the same four buildings, so ids used in a click must match those
 * raised there.
 */
#include <optional>
#include <tuple>
#include <utility>

#include "alliance/GuildInitData.h"
#include "alliance/buildings/GuildBuildingListInitData.h"
#include "alliance/research/GuildTechSystem.h"
#include "alliance/screens/buildings/AllianceTowerRow.h"
#include "alliance/screens/buildings/AllianceTowerTab.h"
#include "alliance/screens/buildings/WonderTab.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "engine/ObjectNamed.h"
#include "engine/ui/Toggle.h"
#include "protocol/messages/Alliance.h"
#include "protocol/messages/WorldMap.h"
#include "samples/alliance/Leader.h"
#include "tables/world/ResourceTileSettings.h"
#include "tables/world/WorldBuildingSettings.h"
#include "tools/standin/Server.h"
#include "tools/standin/rules/alliance/Alliances.h"
#include "tools/standin/rules/alliance/Buildings.h"
#include "tools/standin/rules/world/Kingdom.h"

namespace Samples {

namespace {

using Standin::Player;

/// The player leads an alliance.
void AdvanceResearch(Standin::Alliance& alliance) {
    // Two technologies are on record: 300003 at level 5 with no energy, and 300004 at level 2 with
    // 1240 energy, which is also the major one. Others, such as 300005, have no entry here.
    auto& research = alliance.Kept<Wire::MSG_GS2CL_GUILD_TECH_LOAD_RESPONSE>();
    research.majorTechId = 300004;
    for (const auto& [id, level, energy] : {std::tuple(300003, 5, 0), std::tuple(300004, 2, 1240)}) {
        const auto& tech = research.technologies.emplace_back(std::make_shared<Wire::GuildTechInfo>());
        tech->techId = id;
        tech->level = level;
        tech->energy = energy;
    }
}

/// The page in the alliance's window, with this research in detail.
void ShowResearch(Stage& stage, int techId = 0) {
    LogInAsLeader(stage, &AdvanceResearch);
    const auto data = std::make_shared<GuildUIInitData>();
    data->UiType = GuildUIType::Technology;
    // The lookup must follow the login, because the technologies come from the client's subsystem.
    // With 0 the field stays unset and the page opens without a chosen technology.
    if (techId != 0) data->GuildTechInfo = GetSubsystem<GuildTechSystem>()->GuildTech().Get(techId);
    stage.Open(UIName::GuildUI, data);
}

/// The fort, a warehouse that goes up and two towers.
void RaiseBuildings(Standin::Alliance& alliance) {
    Standin::Server& server = alliance.GetServer();
    for (const auto& [id, hitPoints] :
         {std::pair(100001, 50'000), std::pair(100002, 8'000), std::pair(100005, 30'000), std::pair(100006, 12'000)}) {
        const auto& row = *TableManager::WorldBuildingSettings::Get(id);
        // All four buildings ask for a place near the same point. The search stays inside the
        // loop, after the one before has been erected, so that each gets ground of its own;
        // collecting the places first could give the same one four times.
        const auto place = Standin::Kingdom::Of(server).FreePlaceNear({215, 200, row.Size});
        Standin::Territory::Mend(server, Standin::Territory::Erect(alliance, row, place.x, place.y), hitPoints);
    }
}

/// Two bases of the alliance, one with a facility, and one that others hold.
void TakeBases(Standin::Alliance& alliance) {
    Standin::Server& server = alliance.GetServer();
    Standin::Alliance& others = Standin::FoundAlliance(server.PlayerOf(78), "Terns", "TRN");
    // The return type is written out because a lambda would otherwise deduce a plain value and
    // return a copy. The callers need the building that the kingdom holds, since the facility is
    // erected on it.
    const auto take = [&server](Standin::Alliance& winner, EAreaSpaceType type) -> Standin::MapBuilding& {
        const auto place = Standin::Kingdom::Of(server).FreePlaceNear({230, 210, 4});
        Standin::MapBuilding base;
        base.spaceType = type;
        base.positionX = place.x;
        base.positionY = place.y;
        auto& added = Standin::Kingdom::Of(server).Add(base);
        // Works on the reference that Add returns, not on the local `base`, which is gone when the
        // lambda ends.
        Standin::Territory::Defeat(added, winner);
        return added;
    };
    using enum EAreaSpaceType;
    // The facility's base is taken first, as an argument of the call. The medium snow base stays
    // without a facility, and the large one goes to the Terns, led by account 78.
    Standin::Territory::ErectFacility(alliance, *TableManager::WorldBuildingSettings::Get(100011),
                                      take(alliance, eSTRATEGIC_BASE_MEDIUM_GRASS_RESERVED));
    take(alliance, eSTRATEGIC_BASE_MEDIUM_SNOW_RESERVED);
    take(others, eSTRATEGIC_BASE_LARGE_GRASS_RESERVED);
}

/// The window of all buildings, on this tab.
void ShowBuildings(Stage& stage, const char* tab) {
    LogInAsLeader(stage, [](Standin::Alliance& alliance) {
        RaiseBuildings(alliance);
        TakeBases(alliance);
    });
    // Opening comes before the toggle, which is looked up by name among the window's objects. The
    // names are those of the layout and must be spelled as there, odd ones included.
    Engine::ObjectNamed(stage.Open(UIName::GuildBuildingUI), tab).Get<Engine::Toggle>()->SetOn(true);
}

/// One of each kind beside the alliance's fort; one is restored, and others gather from another.
void PlaceMines(Standin::Alliance& alliance) {
    auto& kingdom = Standin::Kingdom::Of(alliance.GetServer());
    for (const auto& row : TableManager::SuperResourceTileSettings::GetAll()) {
        Standin::MapField mine;
        mine.isSuper = 1;
        mine.tileId = row.SuperResourceTileID;
        mine.amount = row.ResourceAmount;
        if (mine.tileId == 2201) {
            // The start lies 600 before the server's present time, so the mine is shown in the
            // middle of its restoration as long as the table's RestoreTime is longer than that.
            mine.restoreStartTimeOffset = int(alliance.GetServer().WireTime()) - 600;
            mine.restoreDuration = row.RestoreTime;
        }
        if (mine.tileId == 2301) {
            // Alliance 1 is one of the natives' and not the player's, because the login creates
            // the natives before it founds the Gulls. The miner count must agree with the number
            // of names added below.
            mine.guildPackId = 1;
            mine.minerCount = 2;
            for (const char* const name : {"Skua", "Petrel"})
                mine.miners.emplace_back(std::make_shared<Wire::MinerInfo>())->name = name;
        }
        // The place is found for the row's own area and written into the mine before Add. The
        // alliance's buildings follow after the loop, so they take the ground that the mines leave
        // free.
        const auto place = kingdom.FreePlaceNear({215, 200, row.Area});
        mine.positionX = place.x;
        mine.positionY = place.y;
        kingdom.Add(mine);
    }
    RaiseBuildings(alliance);
}

void ShowBuildList(Stage& stage, EWorldBuildingType type, std::optional<int> areaSize = {}) {
    // An empty `areaSize` is passed on as it is and names no size; of the samples below, only the
    // one for facilities gives one.
    LogInAsLeader(stage, &RaiseBuildings);
    const auto data = std::make_shared<GuildBuildingListInitData>();
    data->buildingType = type;
    data->areaSize = areaSize;
    stage.Open(UIName::GuildBuildingListUI, data);
}

}  // namespace

WINDOW_SAMPLE(GuildTrendUI, news) {
    LogInAsLeader(stage, [](Standin::Alliance& alliance) {
        // Accounts 78 to 83 join, six members beside the leader, all before the login.
        for (int account = 78; account < 84; ++account) {
            Player& member = alliance.GetServer().PlayerOf(account);
            Standin::AdmitToAlliance(alliance, member);
        }
    });
    stage.Open(UIName::GuildTrendUI);
}

WINDOW_SAMPLE(GuildTrendUI, nothing) {
    // A plain login without founding or joining, so there is no alliance that could have news.
    stage.LogIn();
    stage.Open(UIName::GuildTrendUI);
}

WINDOW_SAMPLE(GuildUI, research) {
    ShowResearch(stage);
}

WINDOW_SAMPLE(GuildUI, donations) {
    // This technology is not among those that AdvanceResearch records, so it is shown without any
    // progress stored for it.
    ShowResearch(stage, 300005);
}

WINDOW_SAMPLE(GuildUI, finishedResearch) {
    // Recorded at level 5 with no energy, the higher of the two levels on record.
    ShowResearch(stage, 300003);
}

WINDOW_SAMPLE(GuildBuildingUI, basics) {
    ShowBuildings(stage, "fundationToggle");
}

WINDOW_SAMPLE(GuildBuildingUI, towers) {
    ShowBuildings(stage, "allianceTowerToggle");
}

WINDOW_SAMPLE(GuildBuildingUI, towerList) {
    ShowBuildings(stage, "allianceTowerToggle");
    // 100005 is one of the towers that RaiseBuildings erects; an id that is not raised there would
    // give a list without a building.
    stage.Window().GetInChildren<AllianceTowerTab>()->OnListClick(100005);
}

WINDOW_SAMPLE(GuildBuildingUI, facilities) {
    ShowBuildings(stage, "wonderToggle");
}

WINDOW_SAMPLE(GuildBuildingUI, bases) {
    ShowBuildings(stage, "wonderToggle");
    // The tab is fetched after its toggle has been switched on, since the default search does not
    // ask for inactive objects.
    stage.Window().GetInChildren<WonderTab>()->OnBuildClick();
}

WINDOW_SAMPLE(GuildBuildingUI, wonders) {
    ShowBuildings(stage, "specialToggle");
}

WINDOW_SAMPLE(GuildBuildingUI, mines) {
    LogInAsLeader(stage, &PlaceMines);
    Engine::ObjectNamed(stage.Open(UIName::GuildBuildingUI), "superMineListToggle").Get<Engine::Toggle>()->SetOn(true);
}

WINDOW_SAMPLE(GuildBuildingUI, noMines) {
    LogInAsLeader(stage);
    Engine::ObjectNamed(stage.Open(UIName::GuildBuildingUI), "superMineListToggle").Get<Engine::Toggle>()->SetOn(true);
}

WINDOW_SAMPLE(GuildBuildingUI, detail) {
    ShowBuildings(stage, "allianceTowerToggle");
    // Takes the first tower row that the search finds. It relies on the tower tab being open and
    // on at least one row being in it.
    stage.Window().GetInChildren<AllianceTowerRow>()->OnIconClick();
}

WINDOW_SAMPLE(GuildBuildingListUI, basic) {
    ShowBuildList(stage, EWorldBuildingType::eBASIC);
}

WINDOW_SAMPLE(GuildBuildingListUI, tower) {
    ShowBuildList(stage, EWorldBuildingType::eTOWER);
}

WINDOW_SAMPLE(GuildBuildingListUI, facility) {
    // Size 2 narrows the list of strategic buildings.
    ShowBuildList(stage, EWorldBuildingType::eSTRATEGIC, 2);
}

WINDOW_SAMPLE(GuildBuildingListUI, wonder) {
    ShowBuildList(stage, EWorldBuildingType::eWONDER);
}

}  // namespace Samples

#include "tools/standin/rules/alliance/Buildings.h"

#include "core/config/ConstantDefine.h"
#include "tools/standin/Server.h"
#include "tools/standin/rules/alliance/AllianceAffairs.h"
#include "tools/standin/rules/world/Troops.h"
#include "world/map/BuildingStates.h"

namespace Standin::Territory {

namespace {

using State = EWorldBuildingState;
using TableManager::WorldBuildingSettings;

constexpr int HitPointsBuiltASecond = 10;
/// Of a building's full hit points.
constexpr float ShareBurntByAFire = 0.6f;

bool IsOnBase(const MapBuilding& building) {
    return building.spaceType != 0;
}

void TellMembers(Server& server, int allianceId, std::shared_ptr<Wire::GuildBuildingPacket> packet) {
    Wire::MSG_GS2CL_GUILD_BUILDING_CHANGE_NOTIFY notice;
    notice.building = std::move(packet);
    if (const Alliance* const alliance = FindAlliance(server, allianceId))
        alliance->NotifyOnceLoaded<Wire::MSG_GS2CL_LOAD_GUILD_BUILDING_RESPONSE>(notice);
}

/// Clients never drop a base, so one that is lost is reported broken.
void TellOfLoss(Server& server, const MapBuilding& building) {
    const auto packet = PacketOf(building);
    packet->state = Is(RowOf(building), EWorldBuildingType::eSTRATEGIC) ? State::eREBUILDING : State::eNONE;
    TellMembers(server, building.packGuildId, packet);
}

template <class Notice>
void TellOfSite(Server& server, const MapBuilding& base) {
    Notice notice;
    notice.space = SiteOf(base);
    for (auto& [id, player] : server.Players())
        player.template NotifyOnceLoaded<Wire::MSG_GS2CL_LOAD_STRATEGIC_BASE_RESPONSE>(notice);
}

void Show(Server& server, const MapBuilding& building) {
    Kingdom::Of(server).Announce(building.areaObjId);
    TellMembers(server, building.packGuildId, PacketOf(building));
}

/// The large fields name the alliances in whose territory they lie.
void ClaimFields(const Alliance& alliance) {
    Kingdom& kingdom = Kingdom::Of(alliance.GetServer());
    const auto isOurs = [&](const auto& claim) { return claim->packGuildId == alliance.Id(); };
    for (const auto& field : kingdom.All().resourceTiles) {
        if (field->isSuper != 1) continue;
        const bool wasClaimed = std::erase_if(field->guildAreaInfoes, isOurs) > 0;
        const bool isClaimed = kingdom.IsInTerritory(*kingdom.PlaceOf(field->areaObjId), alliance.Id());
        if (isClaimed) Rules::CopyInto(AddTo(field->guildAreaInfoes), *alliance.Data().baseGuildData);
        if (!wasClaimed && !isClaimed) continue;
        field->taxRate = field->guildAreaInfoes.empty() ? 0 : AllianceAffairs::Constants().GuildAreaTaxRate_1;
        kingdom.Announce(field->areaObjId);
    }
}

/// For the alliance's description.
void CountTerritory(const Alliance& alliance) {
    std::set<std::pair<int, int>> tiles;
    int towers = 0;
    for (const MapBuilding* const building : BuildingsOf(alliance)) {
        const BuildingRow& row = RowOf(*building);
        const Square area = AreaAround(row, building->positionX, building->positionY);
        for (int i = 0; i < area.size * area.size; ++i) tiles.emplace(area.x + i % area.size, area.y + i / area.size);
        towers += row.IsTower();
    }
    Wire::BaseGuildData& description = *alliance.Data().baseGuildData;
    if (description.area == int(tiles.size()) && description.tower == towers) return;
    description.area = int(tiles.size());
    description.tower = towers;
    AllianceAffairs::NotifyData(alliance);
}

/// Shows the building that has changed, if it is still there, and all that follows for its alliance.
void Review(Server& server, int allianceId, const MapBuilding* changed) {
    const Alliance& alliance = *FindAlliance(server, allianceId);
    const MapBuilding* const fort = FindBuilding(alliance, ConstantDefine::AllianceFortId);
    for (MapBuilding* const building : BuildingsOf(alliance)) {
        const bool isActive = fort && IsStanding(*fort) && IsStanding(*building);
        if (building->isActive == isActive && building != changed) continue;
        building->isActive = isActive;
        Show(server, *building);
    }
    CountTerritory(alliance);
    ClaimFields(alliance);
}

/// The hit points move evenly by so many in its time.
void Enter(MapBuilding& building, State state, int start, int seconds, int hitPoints, float change) {
    building.state = state;
    building.stateStartTimeOffset = start;
    building.stateDuration = seconds;
    building.restHp = hitPoints;
    building.hpSpeed = seconds > 0 ? change / float(seconds) : 0;
}

void Complete(MapBuilding& building, int time) {
    Enter(building, State::eCOMPLETED, time, 0, RowOf(building).HP, 0);
    building.completeOffsetTime = time;
}

void Grow(Server& server, MapBuilding& building, State state, int start, int hitPoints) {
    const int missing = RowOf(building).HP - hitPoints;
    if (missing <= 0) return Complete(building, start);
    Enter(building, state, start, server.JobSeconds(missing / HitPointsBuiltASecond + 1), hitPoints, float(missing));
}

/// Nothing stands on it, and it is complete.
void ClearBase(Server& server, MapBuilding& base) {
    base.buildingId = GuildBuildingTileInfo::GetBuildingIdBySpaceType(base.spaceType);
    base.level = 1;
    Complete(base, server.WireTime());
}

void Occupy(MapBuilding& base, const Alliance& alliance) {
    Server& server = alliance.GetServer();
    const int loserId = base.packGuildId;
    TellOfLoss(server, base);
    base.packGuildId = alliance.Id();
    base.guildName = alliance.ShortName();
    ClearBase(server, base);
    SendAllHome(server, base.areaObjId);
    Kingdom::Of(server).Explore(base.positionX, base.positionY, RowOf(base).Area);
    Review(server, alliance.Id(), &base);
    if (loserId == 0) return TellOfSite<Wire::MSG_GS2CL_ADD_STRATEGIC_BASE_NOTIFY>(server, base);
    TellOfSite<Wire::MSG_GS2CL_UPDATE_STRATEGIC_BASE_NOTIFY>(server, base);
    Review(server, loserId, nullptr);
}

void Raze(Server& server, const MapBuilding& building) {
    const std::uint64_t id = building.areaObjId;
    const BuildingRow& row = RowOf(building);
    SendAllHome(server, id);
    TellOfLoss(server, building);
    Kingdom::Of(server).Remove(id);
    if (Is(row, EWorldBuildingType::eWONDER)) TellOfWonders(server);
}

void EndState(Server& server, MapBuilding& building) {
    const int end = building.stateStartTimeOffset + building.stateDuration;
    const int hitPoints = HitPointsAfter(building.stateDuration, building.restHp, building.hpSpeed, &RowOf(building));
    if (building.state == State::eBUILDING || building.state == State::eREPAIRING) {
        Complete(building, end);
    } else if (hitPoints > 0 || building.state == State::eREBUILDING) {
        Grow(server, building, State::eREPAIRING, end, hitPoints);
    } else if (Is(RowOf(building), EWorldBuildingType::eBASIC)) {
        const int seconds = server.JobSeconds(AllianceAffairs::Constants().GuildBuildingCoolDownTime);
        Enter(building, State::eREBUILDING, end, seconds, 0, 0);
    } else {
        return Demolish(server, building);
    }
    Review(server, building.packGuildId, &building);
    if (Is(RowOf(building), EWorldBuildingType::eWONDER)) CompleteWonder(server, building);
}

}  // namespace

const BuildingRow& RowOf(const MapBuilding& building) {
    static const BuildingRow unknown;
    const BuildingRow* const row = WorldBuildingSettings::Get(
        building.buildingId != 0 ? building.buildingId.Value()
                                 : GuildBuildingTileInfo::GetBuildingIdBySpaceType(building.spaceType));
    return row ? *row : unknown;
}

bool IsKnown(const MapBuilding& building) {
    return RowOf(building).WorldBuildingID != 0;
}

bool Is(const BuildingRow& row, EWorldBuildingType type) {
    return row.Type == int(type);
}

bool IsStanding(const MapBuilding& building) {
    return building.state != State::eBUILDING && building.state != State::eREBUILDING;
}

int HitPointsOf(Server& server, const MapBuilding& building) {
    return HitPointsAfter(server.WireTime() - building.stateStartTimeOffset, building.restHp, building.hpSpeed,
                          &RowOf(building));
}

std::vector<MapBuilding*> BuildingsOf(const Alliance& alliance) {
    std::vector<MapBuilding*> buildings;
    for (const auto& building : Kingdom::Of(alliance.GetServer()).All().guildBuildings)
        if (building->packGuildId == alliance.Id()) buildings.push_back(building.get());
    return buildings;
}

MapBuilding* FindBuilding(const Alliance& alliance, int buildingId) {
    for (MapBuilding* const building : BuildingsOf(alliance))
        if (building->buildingId == buildingId) return building;
    return nullptr;
}

std::shared_ptr<Wire::GuildBuildingPacket> PacketOf(const MapBuilding& building) {
    auto packet = std::make_shared<Wire::GuildBuildingPacket>();
    packet->constructId = std::int32_t(building.areaObjId);
    packet->areaObjectId = building.areaObjId;
    packet->buildingId = building.buildingId;
    packet->level = building.level;
    packet->kingdomId = Kingdom::Id;
    packet->positionX = building.positionX;
    packet->positionY = building.positionY;
    packet->durability = building.restHp;
    packet->state = building.state;
    packet->stateDuration = building.stateDuration;
    packet->stateStartTimeOffset = building.stateStartTimeOffset;
    packet->hpSpeed = building.hpSpeed;
    packet->isActive = building.isActive;
    return packet;
}

std::shared_ptr<Wire::StrategicBasePacket> SiteOf(const MapBuilding& base) {
    auto site = std::make_shared<Wire::StrategicBasePacket>();
    site->areaObjectId = base.areaObjId;
    site->kingdomId = Kingdom::Id;
    site->posiyionX = base.positionX;
    site->posiyionY = base.positionY;
    site->type = base.spaceType;
    site->guildId = base.packGuildId;
    site->guildshortName = base.guildName;
    site->buildingId = RowOf(base).IsFacility() ? base.buildingId.Value() : 0;
    return site;
}

MapBuilding& Erect(Alliance& alliance, const BuildingRow& row, int x, int y) {
    Server& server = alliance.GetServer();
    MapBuilding planned;
    planned.buildingId = row.WorldBuildingID;
    planned.level = 1;
    planned.positionX = x;
    planned.positionY = y;
    planned.packGuildId = alliance.Id();
    planned.guildName = alliance.ShortName();
    planned.isActive = false;
    Grow(server, planned, State::eBUILDING, server.WireTime(), 1);
    MapBuilding& building = Kingdom::Of(server).Add(planned);
    Kingdom::Of(server).Explore(x, y, row.Area);
    Review(server, alliance.Id(), nullptr);
    TellMembers(server, alliance.Id(), PacketOf(building));
    return building;
}

void ErectFacility(Alliance& alliance, const BuildingRow& row, MapBuilding& base) {
    Server& server = alliance.GetServer();
    if (base.packGuildId != alliance.Id()) Occupy(base, alliance);
    base.buildingId = row.WorldBuildingID;
    Grow(server, base, State::eBUILDING, server.WireTime(), 1);
    Review(server, alliance.Id(), &base);
    TellOfSite<Wire::MSG_GS2CL_UPDATE_STRATEGIC_BASE_NOTIFY>(server, base);
}

void Mend(Server& server, MapBuilding& building, int hitPoints) {
    Grow(server, building, State::eREPAIRING, server.WireTime(), hitPoints);
    Review(server, building.packGuildId, &building);
}

void Demolish(Server& server, MapBuilding& building) {
    const int allianceId = building.packGuildId;
    if (!IsOnBase(building)) {
        Raze(server, building);
        return Review(server, allianceId, nullptr);
    }
    ClearBase(server, building);
    Review(server, allianceId, &building);
    TellOfSite<Wire::MSG_GS2CL_UPDATE_STRATEGIC_BASE_NOTIFY>(server, building);
}

void Defeat(MapBuilding& building, Alliance& winner) {
    Server& server = winner.GetServer();
    if (IsOnBase(building)) return Occupy(building, winner);
    if (Is(RowOf(building), EWorldBuildingType::eWONDER)) {
        if (!IsStanding(building)) Demolish(server, building);
    } else if (building.state != State::eREBUILDING && !GuildBuildingTileInfo(building).WillBurnToBreak()) {
        Enter(building, State::eFIRING, server.WireTime(),
              server.JobSeconds(AllianceAffairs::Constants().BuildingBurnTime_1), HitPointsOf(server, building),
              -ShareBurntByAFire * float(RowOf(building).HP));
        Review(server, building.packGuildId, &building);
    }
}

void AgeBuildings(Server& server) {
    const auto isDue = [now = server.WireTime()](const auto& building) {
        return building->stateDuration > 0 && building->stateStartTimeOffset + building->stateDuration <= now &&
               IsKnown(*building);
    };
    // The end of one may take others off the list.
    const auto& all = Kingdom::Of(server).All().guildBuildings;
    for (auto due = std::ranges::find_if(all, isDue); due != all.end(); due = std::ranges::find_if(all, isDue))
        EndState(server, **due);
}

void Relabel(Alliance& alliance) {
    for (MapBuilding* const building : BuildingsOf(alliance)) {
        building->guildName = alliance.ShortName();
        Kingdom::Of(alliance.GetServer()).Announce(building->areaObjId);
        if (IsOnBase(*building))
            TellOfSite<Wire::MSG_GS2CL_UPDATE_STRATEGIC_BASE_NOTIFY>(alliance.GetServer(), *building);
    }
    ClaimFields(alliance);
}

void Abandon(Alliance& alliance) {
    Server& server = alliance.GetServer();
    for (MapBuilding* const building : BuildingsOf(alliance)) {
        if (!IsOnBase(*building)) {
            Raze(server, *building);
            continue;
        }
        ClearBase(server, *building);
        building->buildingId = building->packGuildId = 0;
        building->guildName = "";
        building->isActive = false;
        Kingdom::Of(server).Announce(building->areaObjId);
        TellOfSite<Wire::MSG_GS2CL_REMOVE_STRATEGIC_BASE_NOTIFY>(server, *building);
    }
    ClaimFields(alliance);
}

}  // namespace Standin::Territory

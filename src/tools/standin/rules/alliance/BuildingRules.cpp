// What members ask of their alliance's buildings, and what these give them.

#include "core/config/ConstantDefine.h"
#include "core/types/ToInteger.h"
#include "player/system/AttributeType.h"
#include "protocol/messages/Session.h"
#include "tables/Formula.h"
#include "tables/items/AbilitySettings.h"
#include "tools/standin/Rules.h"
#include "tools/standin/Server.h"
#include "tools/standin/rules/alliance/Buildings.h"
#include "tools/standin/rules/items/Stock.h"
#include "tools/standin/rules/player/Profile.h"
#include "tools/standin/rules/world/Campaigns.h"
#include "world/map/GuildBuildingTileInfo.h"

namespace Standin::Territory {

namespace {

using enum EErrorCode;
using ConstructRequest = Wire::MSG_CL2GS_CONSTRUCT_GUILD_BUILDING_REQUEST;

constexpr int HighestFacilityRank = 31300, FacilityCostBonus = 131200;  // attributes

bool MayBuild(Player& player) {
    return HasRight(player, EGuildAuthority::eGA_GuildBuilding);
}

/// Null unless it is one of his alliance's and the tables know it.
MapBuilding* OwnBuilding(Player& player, std::uint64_t id) {
    MapBuilding* const building = Kingdom::Of(player).Find<MapBuilding>(id);
    const bool isOurs = building && AllianceOf(player) && building->packGuildId == AllianceIdOf(player);
    return isOurs && IsKnown(*building) ? building : nullptr;
}

int CountBuildings(const Alliance& alliance, int BuildingRow::*sameIn, const BuildingRow& row) {
    return int(std::ranges::count(BuildingsOf(alliance), row.*sameIn,
                                  [&](const MapBuilding* building) { return RowOf(*building).*sameIn; }));
}

/// Any member may pay in gold, at the price that he was shown; the alliance's points need the right.
EErrorCode PayForWork(Player& player, const auto& request, int points, int gold) {
    if (request.isUseGold)
        return request.goldCost == gold ? Pay(player, {{GoldItem, gold}}) : eEC_GuildBuilding_GoldCostIsNotMatch;
    Alliance& alliance = *AllianceOf(player);
    if (!MayBuild(player)) return eEC_GuildBuilding_PermissionDeny;
    if (alliance.Data().guildPoint < points) return eEC_Guild_GuildPointUnderFlow;
    ChangeAllianceFunds(alliance, -points);
    return eEC_Success;
}

EErrorCode LoadBuildings(Player& player, const Wire::MSG_CL2GS_LOAD_GUILD_BUILDING_REQUEST&,
                         Wire::MSG_GS2CL_LOAD_GUILD_BUILDING_RESPONSE& response) {
    if (const Alliance* const alliance = AllianceOf(player))
        for (const MapBuilding* const building : BuildingsOf(*alliance))
            response.buildings.push_back(PacketOf(*building));
    return eEC_Success;
}

/// Those that any alliance holds.
EErrorCode LoadSites(Player& player, const Wire::MSG_CL2GS_LOAD_STRATEGIC_BASE_REQUEST&,
                     Wire::MSG_GS2CL_LOAD_STRATEGIC_BASE_RESPONSE& response) {
    for (const auto& base : Kingdom::Of(player).All().guildBuildings)
        if (base->spaceType != 0 && base->packGuildId != 0) response.spaces.push_back(SiteOf(*base));
    return eEC_Success;
}

EErrorCode ConstructFacility(Player& player, const BuildingRow& row, const ConstructRequest& request,
                             Wire::MSG_GS2CL_CONSTRUCT_GUILD_BUILDING_RESPONSE& response) {
    Alliance& alliance = *AllianceOf(player);
    Kingdom& kingdom = Kingdom::Of(player);
    MapBuilding* const base = kingdom.Find<MapBuilding>(kingdom.ObjectAt(request.positionX, request.positionY));
    if (!base || !Is(RowOf(*base), EWorldBuildingType::eSTRATEGIC) ||
        !kingdom.IsInTerritory(*kingdom.PlaceOf(base->areaObjId), alliance.Id()))
        return eEC_GuildBuilding_NotInStrategic;
    if (RowOf(*base).Size != row.Size) return eEC_GuildBuilding_StrategicBaseSizeNotMatch;
    const Attributes attributes(player);
    if (row.Type - int(EWorldBuildingType::eWONDER) > attributes[HighestFacilityRank])
        return eEC_GuildBuilding_OverFlowMaxFacilities;
    const int usual = Formula::GuildStrategicBaseDestroyReturnAmount(EWorldBuildingType(row.Type),
                                                                     CountBuildings(alliance, &BuildingRow::Type, row));
    const int drawings = Core::RoundUp((float(attributes[FacilityCostBonus]) + 1) * float(usual));
    if (alliance.Data().diagram < drawings) return eEC_Guild_DiagramUnderFlow;

    ChangeAllianceFunds(alliance, 0, -drawings);
    ErectFacility(alliance, row, *base);
    response.building = PacketOf(*base);
    return eEC_Success;
}

/// Its area must not meet another alliance's. All but the fort need that one, and must touch the territory.
EErrorCode CheckPlace(const Alliance& alliance, const BuildingRow& row, int x, int y) {
    Kingdom& kingdom = Kingdom::Of(alliance.GetServer());
    const Square area = AreaAround(row, x, y);
    if (!kingdom.IsFree({x, y, row.Size}) || kingdom.IsOnForeignGround(area, alliance.Id()))
        return eEC_GuildBuilding_CannotOccupation;
    if (row.WorldBuildingID == ConstantDefine::AllianceFortId) return eEC_Success;
    if (!FindBuilding(alliance, ConstantDefine::AllianceFortId)) return eEC_GuildBuilding_BuildingNotBasics;
    return kingdom.IsInTerritory(area.Grown(1), alliance.Id()) ? eEC_Success : eEC_GuildBuilding_NotConnectWithArea;
}

EErrorCode Construct(Player& player, const ConstructRequest& request,
                     Wire::MSG_GS2CL_CONSTRUCT_GUILD_BUILDING_RESPONSE& response) {
    const BuildingRow* const row = TableManager::WorldBuildingSettings::Get(request.buildingId);
    if (!row || Is(*row, EWorldBuildingType::ePLAYER_CAPITAL) || Is(*row, EWorldBuildingType::eSTRATEGIC))
        return eEC_GuildBuilding_NoConfig;
    if (!MayBuild(player)) return eEC_GuildBuilding_PermissionDeny;
    Alliance& alliance = *AllianceOf(player);
    const int alike = CountBuildings(alliance, &BuildingRow::WorldBuildingID, *row);
    if (alike > 0 && !row->IsTower()) return eEC_GuildBuilding_AlreadyHaveBuilding;
    if (row->IsFacility()) return ConstructFacility(player, *row, request, response);

    if (row->IsTower() &&
        CountBuildings(alliance, &BuildingRow::Type, *row) >= Attributes(player)[AttributeType::MaxGuildTowerAdd])
        return eEC_GuildBuilding_OverFlowMaxOutpost;
    const int points = row->IsTower() ? Formula::AllianceTowerGuildPointRequirement(alike) : row->GuildPoint;
    EErrorCode result = Is(*row, EWorldBuildingType::eWONDER) ? CheckWonder(player, request.buildingId) : eEC_Success;
    if (result == eEC_Success) result = CheckPlace(alliance, *row, request.positionX, request.positionY);
    if (result == eEC_Success) result = PayForWork(player, request, points, Formula::GuildPointToGold(points));
    if (result == eEC_Success)
        response.building = PacketOf(Erect(alliance, *row, request.positionX, request.positionY));
    return result;
}

bool IsInBattle(Server& server, std::uint64_t id) {
    return std::ranges::any_of(AllCampaigns(server), [id](const Campaign& campaign) {
        return campaign->enemyside->areaObjectId == id && campaign->status == EGuildRallyStatus::eRALLY_BATTLE;
    });
}

EErrorCode Remove(Player& player, const Wire::MSG_CL2GS_REMOVE_GUILD_BUILDING_REQUEST& request,
                  Wire::MSG_GS2CL_REMOVE_GUILD_BUILDING_RESPONSE& response) {
    MapBuilding* const building = OwnBuilding(player, request.areaObjectId);
    if (!building) return eEC_GuildBuilding_BuildingNotFound;
    if (!MayBuild(player)) return eEC_GuildBuilding_PermissionDeny;
    const BuildingRow& row = RowOf(*building);
    if (Is(row, EWorldBuildingType::eSTRATEGIC)) return eEC_GuildBuilding_StrategicNoBuilding;
    if (Is(row, EWorldBuildingType::eWONDER) && IsStanding(*building)) return eEC_GuildBuilding_WonderProtected;
    if (building->state == EWorldBuildingState::eREBUILDING) return eEC_GuildBuilding_BuildingNotInCompleteState;
    if (IsInBattle(player.GetServer(), request.areaObjectId)) return eEC_GuildBuilding_IsInBattle;

    response.building = PacketOf(*building);
    Demolish(player.GetServer(), *building);
    if (!row.IsFacility()) return eEC_Success;
    Alliance& alliance = *AllianceOf(player);
    const int usual = Formula::GuildStrategicBaseDestroyReturnAmount(EWorldBuildingType(row.Type),
                                                                     CountBuildings(alliance, &BuildingRow::Type, row));
    ChangeAllianceFunds(alliance, 0, Core::RoundUp(float(usual) / 2));
    // The answer makes his client drop the bonuses in that place, which are the base's by then.
    Wire::MSG_GS2CL_GUILD_BUILDING_CHANGE_NOTIFY notice;
    notice.building = PacketOf(*building);
    player.AfterAnswer([&player, notice] { player.Notify(notice); });
    return eEC_Success;
}

EErrorCode Extinguish(Player& player, const Wire::MSG_CL2GS_EXTINGUISH_GUILD_BUILDING_REQUEST& request,
                      Wire::MSG_GS2CL_EXTINGUISH_GUILD_BUILDING_RESPONSE& response) {
    MapBuilding* const building = OwnBuilding(player, request.areaObjectId);
    if (!building) return eEC_GuildBuilding_BuildingNotFound;
    if (building->state != EWorldBuildingState::eFIRING) return eEC_GuildBuilding_BuildingNotInFiring;
    const GuildBuildingTileInfo tile(*building);
    const EErrorCode paid = PayForWork(player, request, Formula::WorldBuildingBurnExtinguishGuildPointRequirement(tile),
                                       Formula::WorldBuildingBurnExtinguishGoldRequirement(tile));
    if (paid != eEC_Success) return paid;
    Mend(player.GetServer(), *building, HitPointsOf(player.GetServer(), *building));
    response.building = PacketOf(*building);
    return eEC_Success;
}

EErrorCode Repair(Player& player, const Wire::MSG_CL2GS_REPAIR_GUILD_BUILDING_REQUEST& request,
                  Wire::MSG_GS2CL_REPAIR_GUILD_BUILDING_RESPONSE& response) {
    MapBuilding* const building = OwnBuilding(player, request.areaObjectId);
    if (!building) return eEC_GuildBuilding_BuildingNotFound;
    if (building->state != EWorldBuildingState::eREPAIRING) return eEC_GuildBuilding_NotRepairingState;
    const BuildingRow& row = RowOf(*building);
    const EErrorCode paid = PayForWork(player, request, Formula::WorldBuildingHpFixGuildPointRequirement(row),
                                       Formula::WorldBuildingHpFixGoldRequirement(row));
    if (paid != eEC_Success) return paid;
    Mend(player.GetServer(), *building, HitPointsOf(player.GetServer(), *building) + Formula::WorldBuildingHpFix(row));
    response.building = PacketOf(*building);
    return eEC_Success;
}

EErrorCode TellGarrison(Player& player, const Wire::MSG_CL2GS_LOAD_GUILD_BUILDING_REINFORCEMENTS_REQUEST& request,
                        Wire::MSG_GS2CL_LOAD_GUILD_BUILDING_REINFORCEMENTS_RESPONSE& response) {
    response.areaObjectId = request.areaObjectId;
    if (!OwnBuilding(player, request.areaObjectId)) return eEC_GuildBuilding_NotSameGuild;
    for (const PlayerTroop& troop : StationedAt(player.GetServer(), request.areaObjectId))
        response.reinforcements.push_back(ReinforcementOf(troop));
    return eEC_Success;
}

/// Clients ask for nothing but the large fields in their territory.
EErrorCode TellLargeFields(Player& player, const Wire::MSG_CL2GS_RESOURCE_TILE_QUERY_TILE_LIST_REQUEST& request,
                           Wire::MSG_GS2CL_RESOURCE_TILE_QUERY_TILE_LIST_RESPONSE& response) {
    if (!AllianceOf(player)) return eEC_ResourceTile_NotJoinGuildYet;
    response.query = request.query;
    response.kingdomId = Kingdom::Id;
    const Kingdom& kingdom = Kingdom::Of(player);
    for (const auto& field : kingdom.All().resourceTiles)
        if (field->isSuper == 1 && kingdom.IsInTerritory(*kingdom.PlaceOf(field->areaObjId), AllianceIdOf(player)))
            response.tiles.push_back(field);
    return eEC_Success;
}

EErrorCode MayAttack(Player& attacker, std::uint64_t id) {
    const MapBuilding& building = *Kingdom::Of(attacker).Find<MapBuilding>(id);
    if (!IsKnown(building)) return eEC_Troop_TargetIsUnattackable;
    if (!AllianceOf(attacker)) return eEC_GuildBuilding_AttackerNotJoinGuild;
    if (building.state == EWorldBuildingState::eREBUILDING) return eEC_GuildBuilding_BuildingInRebuilding;
    const bool isProtected = Is(RowOf(building), EWorldBuildingType::eWONDER) && IsStanding(building);
    return isProtected ? eEC_Troop_WonderIsProtecting : eEC_Success;
}

void YieldTo(std::uint64_t id, const std::vector<PlayerTroop>& winners) {
    Alliance* const alliance = winners.empty() ? nullptr : AllianceOf(*winners.front().owner);
    if (!alliance) return;
    MapBuilding& building = *Kingdom::Of(alliance->GetServer()).Find<MapBuilding>(id);
    if (building.packGuildId != alliance->Id()) Defeat(building, *alliance);
}

void AddBuildingAbilities(Player& player, Attributes& sum) {
    const Alliance* const alliance = AllianceOf(player);
    if (!alliance) return;
    for (const MapBuilding* const building : BuildingsOf(*alliance)) {
        const BuildingRow& row = RowOf(*building);
        const float share = !IsStanding(*building) ? 0 : building->isActive ? 1 : row.IsTower() ? 0 : 0.5f;
        for (const TableManager::AbilitySetting* const ability : row.AbilityList())
            if (ability) sum.Add(AttributeType::Of(ability->Type, ability->TargetType), ability->ValueQuality1 * share);
    }
}

}  // namespace

}  // namespace Standin::Territory

namespace Standin {

SERVER_RULES(AllianceBuilding) {
    rules.On(&Territory::LoadBuildings);
    rules.On(&Territory::LoadSites);
    rules.On(&Territory::Construct);
    rules.On(&Territory::Remove);
    rules.On(&Territory::Extinguish);
    rules.On(&Territory::Repair);
    rules.On(&Territory::TellGarrison);
    rules.On(&Territory::TellLargeFields);
    rules.eachSecond.push_back(&Territory::AgeBuildings);
    rules.buildings.mayAttack.push_back(&Territory::MayAttack);
    rules.buildings.beaten.push_back(&Territory::YieldTo);
    rules.alliances.changed.push_back(&Territory::Relabel);
    rules.alliances.ending.push_back(&Territory::Abandon);
    rules.abilities.emplace_back(EAbilitySource::eGUILD_BUILDING, &Territory::AddBuildingAbilities);
}

}  // namespace Standin

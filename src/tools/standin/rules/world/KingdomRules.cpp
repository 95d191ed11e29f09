// The world map: views, searches, kingdoms, and where capitals stand.

#include <algorithm>

#include "core/config/ConstantDefine.h"
#include "protocol/messages/Alliance.h"
#include "protocol/messages/HomeBase.h"
#include "protocol/messages/Session.h"
#include "tables/items/ItemSettings.h"
#include "tables/items/ItemTypes.h"
#include "tables/world/AliensSettings.h"
#include "tables/world/ResourceTileSettings.h"
#include "tables/world/WorldBuildingSettings.h"
#include "tools/standin/Rules.h"
#include "tools/standin/Server.h"
#include "tools/standin/rules/alliance/Alliances.h"
#include "tools/standin/rules/base/City.h"
#include "tools/standin/rules/defences/Gate.h"
#include "tools/standin/rules/items/Stock.h"
#include "tools/standin/rules/player/Profile.h"
#include "tools/standin/rules/world/Kingdom.h"

namespace Standin {

namespace {

// Capitals.

std::int64_t PackedPowerTowers(Player& player) {
    // Each tower takes three decimal digits and the lowest spaceId stands last, so towers 5 and 12
    // on spaces 1 and 2 give 12005. Four slots make up to twelve digits, hence the 64-bit result.
    // Once four spaces are taken, later towers in the list are passed over. Without a placed tower
    // the result is 0.
    constexpr std::size_t Slots = 4;
    std::map<int, int> bySpace;
    for (const auto& tower : player.Kept<Wire::MSG_GS2CL_GET_POWER_TOWER_LIST_RESPONSE>().powerTower)
        if (tower->status == EPowerTowerStatus::ePLACED && bySpace.size() < Slots)
            bySpace[tower->spaceId] = tower->powerTowerId;
    std::int64_t packed = 0;
    // Runs from the highest space down, because each step pushes what is already packed three
    // digits to the left.
    for (auto slot = bySpace.rbegin(); slot != bySpace.rend(); ++slot) packed = packed * 1000 + slot->second % 1000;
    return packed;
}

// Wishes for a cell on a grid of 60 by 60 that depends on the player's id alone: id 125 gives
// column 5 and row 2, so x = 7 × 6 = 42 and y = 7 × 3 = 21. Ids that lie 3600 apart wish for the
// same cell, and FreePlaceNear then finds them different ground.
void FoundCapital(Player& player) {
    constexpr int Spacing = 7, Row = 60;
    const int index = int(player.Id() % (Row * Row));
    Kingdom& kingdom = Kingdom::Of(player);
    const Square place = kingdom.FreePlaceNear(
        {Spacing * (1 + index % Row), Spacing * (1 + index / Row), TableManager::WorldBuildingSettings::CapitalSize()});
    kingdom.MoveCapital(player, place.x, place.y, ETeleportResaon::eTELEPORT_REASON_NONE);
}

// Runs after changes of a player, so it announces only when DescribeOwner reports something new;
// otherwise each change would save the capital and send it to everyone who sees it.
void RedrawCapital(Player& player) {
    Kingdom& kingdom = Kingdom::Of(player);
    MapCapital* const capital = kingdom.CapitalOf(player);
    // A player whose KingdomId is 0 stays without a capital here; the createcapital command serves
    // him.
    if (!capital && ProfileOf(player).KingdomId != 0) return FoundCapital(player);  // of a file without a map
    if (capital && DescribeOwner(player, *capital)) kingdom.Announce(capital->areaObjId);
}

/// After his alliance, or its name or flag, has changed.
void HoistFlag(Player& player, Alliance& alliance) {
    // Comes first because it may found the capital, whose position is needed below to tell the
    // flag.
    RedrawCapital(player);
    MapFlag notice;
    notice.flag = alliance.Flag();
    if (const MapCapital* const capital = Kingdom::Of(player).CapitalOf(player))
        Kingdom::Of(player).Tell(capital->positionX, capital->positionY, notice);
}

// Shared by UseRelocator and Migrate. The first rule that refuses decides the error. Success also
// promises that the player has a capital, which UseRelocator relies on when it dereferences
// CapitalOf.
EErrorCode CheckRelocation(Player& player) {
    if (!Kingdom::Of(player).CapitalOf(player)) return EErrorCode::eEC_AreaCapital_CapitalNotFound;
    for (const auto allowed : Rules::All().relocation.allowed)
        if (const EErrorCode result = allowed(player); result != EErrorCode::eEC_Success) return result;
    return EErrorCode::eEC_Success;
}

// The rolled corner is only a wish: MoveCapital needs a free place, so FreePlaceNear comes
// between.
void RelocateByChance(Player& player, ETeleportResaon reason) {
    Kingdom& kingdom = Kingdom::Of(player);
    const Square place = kingdom.FreePlaceNear(
        {player.Roll(KingdomLength), player.Roll(KingdomLength), TableManager::WorldBuildingSettings::CapitalSize()});
    kingdom.MoveCapital(player, place.x, place.y, reason);
}

// Each refusal returns before MoveCapital, so a failed use leaves the capital where it was.
EErrorCode UseRelocator(Player& player, const TableManager::ItemSetting& item, int, const Wire::Parameters& target) {
    if (const EErrorCode result = CheckRelocation(player); result != EErrorCode::eEC_Success) return result;
    if (item.ItemID == ConstantDefine::TeleportToOtherKingdomItemId) return EErrorCode::eEC_Migrate_NotAllocatedKingdom;
    // Handled before the target is read, since a random move needs no coordinates.
    if (item.ItemID == ConstantDefine::TeleportRandomItemID) {
        RelocateByChance(player, ETeleportResaon::eTELEPORT_REASON_RANDOM);
        return EErrorCode::eEC_Success;
    }
    if (target.iParams.size() < 2) return EErrorCode::eEC_KingdomArea_PositionNone;
    Kingdom& kingdom = Kingdom::Of(player);
    const MapCapital& capital = *kingdom.CapitalOf(player);
    const Square place{target.iParams[0], target.iParams[1], TableManager::WorldBuildingSettings::CapitalSize()};
    // Tests the whole square of the capital, not just its corner, and gives this case an error of
    // its own before IsFree, which would refuse it as well.
    if (!place.IsOnMap()) return EErrorCode::eEC_Area_PositionIllegal;
    // Must be asked before IsFree, which overlooks the capital itself and so would let a move to
    // the same spot pass.
    if (place.x == capital.positionX && place.y == capital.positionY)
        return EErrorCode::eEC_AreaCapital_MoveCapitalSamePosition;
    // The capital's own id is left out, so that it may shift by less than its size onto tiles it
    // holds now.
    if (!kingdom.IsFree(place, capital.areaObjId)) return EErrorCode::eEC_Area_PositionAlreadyHasObject;
    if (item.ItemID == ConstantDefine::TeleportInTerritoryItemId && !kingdom.IsInTerritory(place, capital.packGuildId))
        return EErrorCode::eEC_AreaCapital_MoveCapitalNotInGuildArea;
    kingdom.MoveCapital(player, place.x, place.y, ETeleportResaon::eTELEPORT_REASON_SPECIFIED);
    return EErrorCode::eEC_Success;
}

// Views.

/// The objects follow the answer.
EErrorCode LookAt(Player& player, const auto& request, auto& response) {
    if (!Square{request.positionX, request.positionY}.IsOnMap()) return EErrorCode::eEC_Area_PositionIllegal;
    // The requested tile becomes the middle of the view: 100, 100 gives the corner 72, 80. Near
    // the lower edges the corner turns negative, as 10, 10 gives -18, -10, and it is passed on
    // like that.
    const int left = request.positionX - Kingdom::ViewWidth / 2, bottom = request.positionY - Kingdom::ViewHeight / 2;
    response.positionX = request.positionX;
    response.positionY = request.positionY;
    response.anchorPositionX = left;
    response.anchorPositionY = bottom;
    // The corner is captured by value because this runs after LookAt has returned and its locals
    // are gone.
    player.AfterAnswer([&player, left, bottom] { Kingdom::Of(player).Watch(player, left, bottom); });
    return EErrorCode::eEC_Success;
}

EErrorCode OpenView(Player& player, const Wire::MSG_CL2GS_PLAYER_INTO_AREA_REQUEST& request,
                    Wire::MSG_GS2CL_PLAYER_INTO_AREA_RESPONSE& response) {
    if (request.kingdomId != Kingdom::Id) return EErrorCode::eEC_Migrate_NotAllocatedKingdom;
    response.kingdomId = Kingdom::Id;
    response.viewSizeX = Kingdom::ViewWidth;
    response.viewSizeY = Kingdom::ViewHeight;
    const EErrorCode result = LookAt(player, request, response);
    // Called for its effect, not its result: the players of the server are made when first asked
    // for. Watch waits until after the answer, so they stand on the map by the time its objects
    // are sent.
    if (result == EErrorCode::eEC_Success) Kingdom::Of(player).Natives();
    return result;
}

EErrorCode MoveView(Player& player, const Wire::MSG_CL2GS_PLAYER_MOVE_AREA_REQUEST& request,
                    Wire::MSG_GS2CL_PLAYER_MOVE_AREA_RESPONSE& response) {
    // Watch would open a view as readily as move one, so a player who has none is turned away
    // here.
    return Kingdom::Of(player).IsWatching(player) ? LookAt(player, request, response) : EErrorCode::eEC_Area_NotInView;
}

// Serves both a lost connection and the request to leave the map. Views are keyed by the Player's
// address, so one must not stay behind when its player goes. Without a view nothing happens.
void CloseView(Player& player) {
    Kingdom::Of(player).StopWatching(player);
}

// Searches and kingdoms.

EErrorCode SearchArea(Player& player, const Wire::MSG_CL2GS_AREA_SEARCH_REQUEST& request,
                      Wire::MSG_GS2CL_AREA_SEARCH_RESPONSE& response) {
    using enum EAreaSearchType;
    constexpr int Reach = 96;
    constexpr std::size_t MostFound = 10;
    const auto type = request.areaSearchType.As<EAreaSearchType>();
    const int x = request.positionX, y = request.positionY;
    response.areaSearchType = request.areaSearchType;
    response.positionX = x;
    response.positionY = y;
    response.level = request.level;
    // Relies on the order of the enum: eFOOD is the lowest type and eSTRATEGIC_BASE the highest,
    // and what is neither alien nor base in between is taken for a resource below.
    if (type < eFOOD || type > eSTRATEGIC_BASE) return EErrorCode::eEC_Area_Search_InvalidSearchType;
    if (!Square{x, y}.IsOnMap()) return EErrorCode::eEC_Area_Search_PositionOutOfRange;

    Kingdom& kingdom = Kingdom::Of(player);
    // Regions are filled only when looked at, so without this All would lack the objects of
    // unvisited ones.
    kingdom.Explore(x, y, Reach);
    // Collects the matches within Reach, nearest first. All covers every region looked at so far,
    // hence the distance test. The stable sort leaves objects at equal distance in the order of
    // All.
    const auto findNearest = [&](const auto& all, auto& found, const auto& matches) {
        const auto distance = [&](const auto& object) {
            // The larger of the two offsets counts, so Reach spans a square: an object 3 tiles
            // across and 5 down is 5 away.
            return std::max(std::abs(object->positionX - x), std::abs(object->positionY - y));
        };
        for (const auto& object : all)
            if (distance(object) <= Reach && matches(*object)) found.push_back(object);
        std::ranges::stable_sort(found, {}, distance);
        // The minimum keeps a short list as it is; resizing four finds to ten would add empty
        // entries.
        found.resize(std::min(found.size(), MostFound));
    };
    const Kingdom::Objects& all = kingdom.All();
    if (type == eALIEN) {
        findNearest(all.aliens, response.alienList, [&](const MapAlien& alien) {
            const auto* const row = TableManager::AliensSettings::Get(alien.alienId);
            // The level must match exactly. Dead aliens can still be listed until they are cleared
            // away, so restHp is tested too.
            return row && row->Level == request.level && alien.restHp > 0;
        });
    } else if (type == eSTRATEGIC_BASE) {
        // Two passes over the same buildings, one for each size of base, so each list gets its own
        // ten nearest.
        for (const int side : {2, 3})
            findNearest(all.guildBuildings, side == 2 ? response.strategicBaseList : response.bigStrategicBaseList,
                        [&](const MapBuilding& base) {
                            // PlaceOf has no value only for marches and unknown ids, so a building
                            // taken from All can be dereferenced.
                            return base.buildingId == 0 && kingdom.PlaceOf(base.areaObjId)->size == side;
                        });
    } else {
        // Maps by offset, which needs both enums to list the resources in the same order: the type
        // two after eFOOD becomes the one two after eFARM.
        const int resource = int(EResourceTileType::eFARM) + int(type) - int(eFOOD);
        const auto fits = [&](const auto* row) { return row && row->Type == resource && row->Level == request.level; };
        findNearest(all.resourceTiles, response.resourceTileList, [&](const MapField& field) {
            // isSuper decides which table tileId refers to, so it is tested before the row is
            // looked up. One search fills both lists.
            return field.isSuper != 1 && fits(TableManager::ResourceTileSettings::Get(field.tileId));
        });
        findNearest(all.resourceTiles, response.superResourceTileList, [&](const MapField& field) {
            return field.isSuper == 1 && fits(TableManager::SuperResourceTileSettings::Get(field.tileId));
        });
    }
    return EErrorCode::eEC_Success;
}

/// All but the first are only names.
EErrorCode ListKingdoms(Player&, const Wire::MSG_CL2GS_LOAD_KINGDOM_LIST_REQUEST& request,
                        Wire::MSG_GS2CL_LOAD_KINGDOM_LIST_RESPONSE& response) {
    constexpr std::int64_t Count = 300;
    if (request.isGetMaxId == 1) response.maxId = int(Count);
    // The end is exclusive, and the sum is made in 64 bits so that a large offset can't overflow.
    // Start 295 with offset 10 gives min(305, 301) = 301, hence the kingdoms 295 to 300.
    const std::int64_t end = std::min(std::int64_t(request.startId) + request.offset, Count + 1);
    // A start below 1 is raised to 1 while the end stays: start 0 with offset 10 lists 1 to 9.
    for (std::int64_t id = std::max(request.startId.Value(), 1); id < end; ++id)
        AddTo(response.areas).kingdomId = int(id);
    return EErrorCode::eEC_Success;
}

/// There is only one kingdom, so a newcomer lands somewhere else in it.
EErrorCode Migrate(Player& player, const Wire::MSG_CL2GS_MIGRATE_REQUEST& request,
                   Wire::MSG_GS2CL_MIGRATE_RESPONSE& response) {
    if (!request.packet || request.packet->type != Wire::MigratePacket::Type::eNEWBIE)
        return EErrorCode::eEC_General_ProtoBufferFieldInvalid;
    if (request.packet->kingdomId != Kingdom::Id) return EErrorCode::eEC_Migrate_NotAllocatedKingdom;
    EErrorCode result = CheckRelocation(player);
    if (result != EErrorCode::eEC_Success) return result;
    if (AllianceOf(player)) return EErrorCode::eEC_Migrate_AlreadyJoinGuild;
    // Payment comes after the other checks, so a refused newcomer keeps his item, and nothing
    // after it can refuse.
    result = Pay(player, {{ConstantDefine::TeleportNewPlayerItemId, 1}});
    if (result != EErrorCode::eEC_Success) return result;
    RelocateByChance(player, ETeleportResaon::eTELEPORT_REASON_NEWBIE_MIGRATE);
    response.packet = request.packet;
    return result;
}

}  // namespace

bool DescribeOwner(Player& player, MapCapital& capital) {
    bool isNew = false;
    const auto write = [&isNew](auto& field, const auto& value) {
        // A field that was not yet specified counts as new even if its value equals the default,
        // so a first 0 gets announced too.
        isNew |= !field.Specified() || field != value;
        field = value;
    };
    const Wire::PlayerBaseAttribute& profile = ProfileOf(player);
    write(capital.playerName, profile.Name);
    write(capital.playerLevel, profile.Level.Value());
    const Alliance* const alliance = AllianceOf(player);
    // Written without an alliance as well, so that leaving one clears the old id from the capital.
    write(capital.packGuildId, alliance ? alliance->Id() : 0);
    write(capital.guildName, alliance ? alliance->ShortName() : std::string());
    write(capital.level, BuildingLevel(player, ConstantDefine::HeadquarterId));
    write(capital.gateState, GateStateOf(player));
    write(capital.powerTowerState, PackedPowerTowers(player));
    return isNew;
}

SERVER_RULES(Kingdom) {
    rules.newAccount.push_back(&FoundCapital);
    rules.afterChange.push_back(&RedrawCapital);
    rules.disconnected.push_back(&CloseView);
    rules.eachSecond.push_back([](Server& server) { Kingdom::Of(server).Restock(); });
    rules.relocation.done.push_back(&NotifyMemberChanged);
    rules.alliances.joined.push_back(&HoistFlag);
    // AllianceOf is read afresh by DescribeOwner, so a redraw is enough here; there is no flag to
    // tell.
    rules.alliances.left.push_back([](Player& player, Alliance&) { RedrawCapital(player); });
    rules.alliances.changed.push_back([](Alliance& alliance) {
        for (Player* const member : alliance.Members()) HoistFlag(*member, alliance);
    });
    // For a member without a capital areaObjectId is left untouched.
    rules.alliances.describeMember.push_back([](Player& player, Wire::GuildMemberData& member) {
        if (const MapCapital* const capital = Kingdom::Of(player).CapitalOf(player))
            member.areaObjectId = capital->areaObjId;
    });
    // One handler for the whole item type; it tells the kinds apart by ItemID.
    rules.itemUses[int(EItemType::eRELOCATOR)] = &UseRelocator;

    rules.On(&OpenView);
    rules.On(&MoveView);
    // CloseView needs neither request nor response, so the remaining arguments are swallowed and
    // the answer is success even if no view was open.
    rules.requests[&Wire::MSG_CL2GS_PLAYER_OUT_AREA_REQUEST::Schema] = {nullptr, [](Player& player, auto&&...) {
                                                                            CloseView(player);
                                                                            return EErrorCode::eEC_Success;
                                                                        }};
    rules.On(&SearchArea);
    rules.On(&ListKingdoms);
    rules.On(&Migrate);

    rules.commands["createcapital"] = [](Player& player, auto) {
        // Does nothing, yet succeeds, for a player whose KingdomId is already set.
        if (ProfileOf(player).KingdomId == 0) FoundCapital(player);
        return EErrorCode::eEC_Success;
    };
}

}  // namespace Standin

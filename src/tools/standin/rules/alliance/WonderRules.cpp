// Wonders are begun while their activity runs. The first alliance to complete one has it until the activity's next run.

#include "protocol/messages/Store.h"
#include "tools/standin/Rules.h"
#include "tools/standin/Server.h"
#include "tools/standin/rules/alliance/Buildings.h"

namespace Standin::Territory {

namespace {

using WonderList = Wire::MSG_GS2CL_WONDER_LOAD_COMPLETE_LIST_RESPONSE;

/// Of all kinds, the furthest first.
std::vector<MapBuilding*> AllWonders(Server& server) {
    std::vector<MapBuilding*> wonders;
    for (const auto& building : Kingdom::Of(server).All().guildBuildings)
        if (Is(RowOf(*building), EWorldBuildingType::eWONDER)) wonders.push_back(building.get());
    std::ranges::stable_sort(wonders, std::greater(), [&](const auto* wonder) { return HitPointsOf(server, *wonder); });
    return wonders;
}

std::shared_ptr<Wire::WonderRankInfo> RankOf(Server& server, const MapBuilding& wonder) {
    const Alliance& alliance = *FindAlliance(server, wonder.packGuildId);
    auto rank = std::make_shared<Wire::WonderRankInfo>();
    rank->packGuildId = alliance.Id();
    rank->guildFlag = alliance.Flag();
    rank->shortName = alliance.ShortName();
    rank->name = alliance.Name();
    rank->hp = HitPointsOf(server, wonder);
    rank->positionX = wonder.positionX;
    rank->positionY = wonder.positionY;
    rank->worldBuildingId = wonder.buildingId;
    return rank;
}

EErrorCode ListWonders(Player& player, const Wire::MSG_CL2GS_WONDER_LOAD_COMPLETE_LIST_REQUEST&, WonderList& response) {
    for (const MapBuilding* const wonder : AllWonders(player.GetServer())) {
        if (IsStanding(*wonder))
            response.completeList.push_back(RankOf(player.GetServer(), *wonder));
        else if (std::ranges::count(response.constructingWonder, wonder->buildingId.Value()) == 0)
            response.constructingWonder.push_back(wonder->buildingId);
    }
    return EErrorCode::eEC_Success;
}

EErrorCode RankWonders(Player& player, const Wire::MSG_CL2GS_WONDER_LOAD_RANK_BOARD_REQUEST& request,
                       Wire::MSG_GS2CL_WONDER_LOAD_RANK_BOARD_RESPONSE& response) {
    Wire::WonderRankGroup& board = AddTo(response.wonderRankGroup);
    board.worldBuildingId = request.worldBuildingId;
    for (const MapBuilding* const wonder : AllWonders(player.GetServer())) {
        if (wonder->buildingId != request.worldBuildingId) continue;
        board.rankList.push_back(RankOf(player.GetServer(), *wonder));
        if (wonder->packGuildId != AllianceIdOf(player)) continue;
        board.selfRank = int(board.rankList.size());
        board.selfRankInfo = board.rankList.back();
    }
    return EErrorCode::eEC_Success;
}

}  // namespace

void CompleteWonder(Server& server, const MapBuilding& wonder) {
    for (MapBuilding* const rival : AllWonders(server))
        if (rival != &wonder && rival->buildingId == wonder.buildingId) Demolish(server, *rival);
    Wire::MSG_GS2CL_WONDER_COMPLETE_NOTIFY notice;
    notice.complete = RankOf(server, wonder);
    for (auto& [id, player] : server.Players()) player.NotifyOnceLoaded<WonderList>(notice);
}

void EndWondersBefore(Server& server, std::int32_t time) {
    for (MapBuilding* const wonder : AllWonders(server))
        if (IsStanding(*wonder) && wonder->completeOffsetTime < time) Demolish(server, *wonder);
}

void TellOfWonders(Server& server) {
    for (auto& [id, player] : server.Players()) {
        WonderList list;
        list.nResult = ListWonders(player, {}, list);
        player.NotifyOnceLoaded<WonderList>(list);
    }
}

EErrorCode CheckWonder(Player& player, int buildingId) {
    for (const MapBuilding* const wonder : AllWonders(player.GetServer()))
        if (wonder->buildingId == buildingId && IsStanding(*wonder)) return EErrorCode::eEC_GuildBuilding_WonderFinish;
    for (const auto& activity : player.Kept<Wire::MSG_GS2CL_ACTIVITY_LOAD_ACTIVITY_LIST_RESPONSE>().infos)
        if (activity->type == EActivityType::eWONDER && activity->status == Wire::EClientActivityStatus::eEXECUTION)
            return EErrorCode::eEC_Success;
    return EErrorCode::eEC_GuildBuilding_ActivityNotOpen;
}

}  // namespace Standin::Territory

namespace Standin {

SERVER_RULES(Wonder) {
    rules.On(&Territory::ListWonders);
    rules.On(&Territory::RankWonders);
}

}  // namespace Standin

#pragma once

#include <initializer_list>
#include <memory>
#include <string>
#include <utility>

#include "protocol/messages/Alliance.h"
#include "protocol/messages/Records.h"
#include "protocol/messages/WorldMap.h"
#include "services/time/WireDate.h"

/// Battles of an alliance as a server would send them.
namespace BattleRecords {

using Battle = std::shared_ptr<Wire::RallyInfo>;

inline auto Side(EBattleTargetType type, std::uint64_t id, const std::string& name, int x, int y) {
    auto side = std::make_shared<Wire::RallyObjectInfo>();
    side->type = int(type);
    side->id = side->areaObjectId = id;
    side->name = name;
    side->position = std::make_shared<Wire::AreaPosition>();
    side->position->x = x;
    side->position->y = y;
    return side;
}
inline auto PortOf(std::uint64_t playerId, const std::string& name) {
    return Side(EBattleTargetType::eCapital, playerId, name, 204 + int(playerId % 100) * 7, 618);
}

/// The troop's id is its player's unless he has several. It arrives in so many seconds, after a minute at sea.
inline auto TroopOf(std::uint64_t playerId, const std::string& name, int secondsLeft,
                    std::initializer_list<std::pair<int, int>> ships, int id = 0) {
    auto troop = std::make_shared<Wire::PlayerTroopInfo>();
    troop->u64PlayerId = playerId;
    troop->playerName = name;
    troop->duration = 60;
    troop->start_time_offset = int(Utility::Time::WireTimeNow()) + secondsLeft - 60;
    troop->troop = std::make_shared<Wire::TroopInfo>();
    troop->troop->id = id != 0 ? id : int(playerId);
    troop->troop->status = int(secondsLeft < 0 ? ETroopStatus::eARRIVED : ETroopStatus::eAPPROACHING);
    troop->troop->member = std::make_shared<Wire::TroopMemberInfo>();
    for (const auto& [shipId, count] : ships) {
        const auto stack = troop->troop->member->fleet.emplace_back(std::make_shared<Wire::ShipInfo>());
        stack->nShipId = shipId;
        stack->nCount = count;
    }
    return troop;
}

/// Its phase ends in so many seconds, after ten minutes. There is room for 50,000 ships of ten players.
inline Battle Between(std::shared_ptr<Wire::RallyObjectInfo> ours, std::shared_ptr<Wire::RallyObjectInfo> theirs,
                      EGuildBattleType type, EGuildRallyStatus status, int secondsLeft) {
    auto battle = std::make_shared<Wire::RallyInfo>();
    battle->id = 31;
    battle->kingdomId = 1;
    battle->ourside = std::move(ours);
    battle->enemyside = std::move(theirs);
    battle->type = int(type);
    battle->status = int(status);
    battle->waitingTime = 600;
    battle->startTimeOffset = int(Utility::Time::WireTimeNow()) + secondsLeft - 600;
    battle->maxArmyCount = 10;
    battle->maxArmySize = 50'000;
    return battle;
}

}  // namespace BattleRecords

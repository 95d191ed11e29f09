/*
 * Joins a troop with the facts of its battle, so a row can tell the leader and count ships without
 * the rally record. Refresh replaces troop and status in place, which leaves IsExpand as the
 * player set it.
 */
#include "world/screens/rallies/BattleTroopInfo.h"

#include "engine/script/Hotfix.h"
#include "protocol/messages/Alliance.h"
#include "protocol/messages/Records.h"

BattleTroopInfo::BattleTroopInfo(Troop troop, std::uint64_t ownerId, int rallyId, BattleMode mode,
                                 EBattleTargetType targetType, EGuildRallyStatus rallyStatus)
    : RallyId(rallyId),
      Mode(mode),
      PlayerTroopInfo(std::move(troop)),
      TargetType(targetType),
      OwnerId(ownerId),
      RallyStatus(rallyStatus) {}

bool BattleTroopInfo::IsOwner() const {
    HOTFIX(IsOwner);
    return PlayerTroopInfo->u64PlayerId == OwnerId;
}

std::int64_t BattleTroopInfo::GetTroopCount() const {
    // Adds up nCount over the fleet: groups of 100 and 250 give 350. Without troop data or a
    // member the count is 0.
    HOTFIX(GetTroopCount);
    std::int64_t count = 0;
    if (const auto& troop = PlayerTroopInfo->troop; troop && troop->member)
        for (const auto& ships : troop->member->fleet) count += ships->nCount;
    return count;
}

void BattleTroopInfo::Refresh(Troop troop, EGuildRallyStatus rallyStatus) {
    HOTFIX(Refresh, troop, rallyStatus);
    PlayerTroopInfo = std::move(troop);
    RallyStatus = rallyStatus;
}

#pragma once

#include <cstdint>
#include <memory>

#include "protocol/messages/Forward.h"
#include "world/rallies/RallyItemInfo.h"

enum class EBattleTargetType : std::int32_t;
enum class EGuildRallyStatus : std::int32_t;

/// A troop that takes part in a battle of the alliance, as a list shows it.
struct BattleTroopInfo {
    using Troop = std::shared_ptr<Wire::PlayerTroopInfo>;

    BattleTroopInfo(Troop troop, std::uint64_t ownerId, int rallyId, BattleMode mode, EBattleTargetType targetType,
                    EGuildRallyStatus rallyStatus);

    bool IsOwner() const;
    /// Of ships.
    std::int64_t GetTroopCount() const;
    /// Everything else stays.
    void Refresh(Troop troop, EGuildRallyStatus rallyStatus);

    int RallyId;
    BattleMode Mode;
    Troop PlayerTroopInfo;
    bool IsExpand = false;  ///< its ships are listed
    EBattleTargetType TargetType;
    std::uint64_t OwnerId;  ///< who leads this side
    EGuildRallyStatus RallyStatus;
};

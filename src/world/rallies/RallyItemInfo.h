#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "core/types/EnumNames.h"
#include "protocol/messages/Forward.h"

NAMED_ENUM(BattleMode, RallyAttack = 0, ManyAttack = 1, SingleAttack = 2, RallyDefense = 3, ManyDefense = 4,
           SingleDefens = 5);

/// On which side of a battle something is shown.
NAMED_ENUM(GuildBattleMode, Attack = 0, Defense = 1);

/// One of the alliance's battles as windows show it. What the tables or the alliance lack is logged, and gives an empty
/// name or no room.
class RallyItemInfo {
public:
    /// Shares the record, which must not be null.
    explicit RallyItemInfo(std::shared_ptr<Wire::RallyInfo> info);

    const std::shared_ptr<Wire::RallyInfo> RallyInfo;
    const ::BattleMode BattleMode;

    /// The player has a troop in it, leads it or is the one who is attacked.
    bool IsJoinRally(std::uint64_t Id) const;
    /// The ships of the own side. Defenders count once they have arrived.
    int GetTroopCount() const;
    /// How many ships the own side can hold. That of a member's port is written into the record.
    int GetMaxJoinArmyCount() const;

    // Such as "3/10", or without the limit where there is none.
    std::string GetArmyCountWithMaxCount() const;
    std::string GetPlayerCountAndMaxCount() const;
    std::string GetEnemyCount() const;

    // They may hold text keys.
    std::string GetSelfTargetName() const;
    std::string GetEnemyTargetName() const;
};

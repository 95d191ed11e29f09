#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "core/types/EnumNames.h"
#include "core/types/OrderedMap.h"
#include "protocol/messages/Forward.h"

/// The numbers are those of EGuildBattleType.
NAMED_ENUM(GuildBattleType, SingleAttack = 0, SingleDefense = 1, RallyAttack = 2, RallyDefense = 3);

/// The battles of the player's alliance: its rallies and single attacks, and those aimed at it. It holds the server's
/// records themselves, and shares each with whoever shows it until a message replaces it.
class RallySet {
public:
    using Rally = std::shared_ptr<Wire::RallyInfo>;

    /// Replaces all. Of two with one id the first stays.
    void Load(const std::vector<Rally>& rally);
    void Update(const Rally& rally);
    /// Once it marches, its phase is the march of the leader's troop.
    void UpdateStatus(int rallyId, int rallyStatus);
    void Remove(std::int64_t rallyId);
    /// The one that the player last asked to call off.
    void Remove();
    void SetTempDeleteId(std::int64_t rallyId) { _tempDeleteId = rallyId; }

    bool IsContainsRally(int rallyId) const;
    /// Null when there is none.
    Rally GetRallyData(int rallyId) const;
    /// Those of either type, the one with the shortest phase first.
    std::vector<Rally> GetRallyList(GuildBattleType conditionType1, GuildBattleType conditionType2) const;
    int GetAttackCount() const;
    int GetDefenceCount() const;
    /// The first that still gathers and has room for another player, or null.
    Rally GetCanJoinAttackRallyData() const;

    /// A player with several troops counts once.
    static int CountPlayers(const std::vector<std::shared_ptr<Wire::PlayerTroopInfo>>& troops);

private:
    std::int64_t _tempDeleteId = 0;
    Core::OrderedMap<std::int64_t, Rally> _rallyDict;
};

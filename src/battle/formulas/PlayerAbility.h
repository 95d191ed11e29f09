#pragma once

#include <vector>

#include "battle/formulas/BattleAbility.h"

namespace GameLogic {

/// A player's bonuses to the values of ships. It only refers to the blocks, which must outlive it.
class PlayerAbility {
public:
    int PlayerId;
    std::vector<const BattleAbility*> BaseAbilityList;
    std::vector<const BattleAbility*> AbilityBonusList;

    explicit PlayerAbility(int playerId) : PlayerId(playerId) {}

    void AddBaseAbility(const BattleAbility& ability) { BaseAbilityList.push_back(&ability); }
    void AddMultiplyAbility(const BattleAbility& ability) { AbilityBonusList.push_back(&ability); }

    /// Adds every base block to `ability`, and then multiplies it by every bonus plus 1.
    BattleAbility& GetFinalBattleAbility(BattleAbility& ability) const {
        for (const BattleAbility* base : BaseAbilityList) ability.PlusAbility(*base);
        for (const BattleAbility* bonus : AbilityBonusList) ability.MultiplyAbility(*bonus, 1);
        return ability;
    }
};
using IPlayerAbility = PlayerAbility;

struct TechAbilityBonus : BattleAbility {
    TechAbilityBonus() { Attack = 100; }
};
struct VipAbilityBonus : BattleAbility {
    VipAbilityBonus() { Attack = 50; }
};
struct TalentsAbilityBonus : BattleAbility {};

}  // namespace GameLogic

#pragma once

#include <vector>

#include "core/types/OrderedMap.h"

class PlayerSystem;

/// The levels that the player holds of researches or of talents, and what they give him: each level either an ability
/// or an unlock. A level's id is the id of its subject × 100 + the level.
class LevelLedger {
public:
    struct Gift {
        int ability = 0;
        int unlockId = 0;  ///< counts only without an ability
    };
    using GiftOfLevel = Gift (*)(int levelId);

    explicit LevelLedger(GiftOfLevel giftOfLevel) : _giftOfLevel(giftOfLevel) {}

    /// The id of the level reached, by its subject.
    const Core::OrderedMap<int, int>& Levels() const { return _levels; }
    /// In the order in which they were given, each once.
    const std::vector<int>& Unlocks() const { return _unlocks; }
    /// Without any, the id of level 0.
    int ReachedLevelId(int subjectId) const;

    /// Gives or takes the levels between the one held and this one, the lowest first.
    void Set(int levelId, PlayerSystem* player);
    void TakeAllBack(PlayerSystem* player);
    /// For when the player's attributes start anew.
    void Forget();

private:
    void AddAbilityLevel(int aboveId, int lastId, PlayerSystem* player);
    void RemoveAbilityLevel(int aboveId, int lastId, PlayerSystem* player);
    void AddUnlock(int id);
    void RemoveUnlock(int id);

    const GiftOfLevel _giftOfLevel;
    Core::OrderedMap<int, int> _levels;
    std::vector<int> _unlocks;
};

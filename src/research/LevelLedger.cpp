/*
 * Turns a change of level into the abilities and unlocks of the levels in between. Abilities go
 * straight to the player, while unlocks stay in a list here. Without a player, abilities are
 * skipped but unlocks are still recorded.
 */
#include "research/LevelLedger.h"

#include "app/CommonNames.h"
#include "core/log/Debug.h"
#include "player/system/PlayerSystem.h"
#include "tables/RowGroups.h"

int LevelLedger::ReachedLevelId(int subjectId) const {
    const auto found = _levels.find(subjectId);
    return found == _levels.end() ? subjectId * 100 : found->second;
}

void LevelLedger::Set(int levelId, PlayerSystem* player) {
    // The held level must be read before the map is overwritten. At most one of the two calls
    // below does anything, as each loop needs its first id below its last: from 1203 to 1205 gives
    // 1204 and 1205, and from 1205 to 1203 takes those two back.
    const int subjectId = TableManager::OwnerOf(levelId), held = ReachedLevelId(subjectId);
    _levels[subjectId] = levelId;
    AddAbilityLevel(held, levelId, player);
    RemoveAbilityLevel(levelId, held, player);
}

void LevelLedger::TakeAllBack(PlayerSystem* player) {
    for (const auto& [subjectId, levelId] : _levels) RemoveAbilityLevel(subjectId * 100, levelId, player);
    _levels.clear();
}

void LevelLedger::Forget() {
    // No ability is taken from a player here, unlike in TakeAllBack.
    _levels.clear();
    _unlocks.clear();
}

void LevelLedger::AddAbilityLevel(int aboveId, int lastId, PlayerSystem* player) {
    for (int id = aboveId; id < lastId;) {
        const Gift gift = _giftOfLevel(++id);
        if (gift.ability <= 0)
            AddUnlock(gift.unlockId);
        else if (player)
            player->AddAbility(gift.ability, 0);
    }
}

void LevelLedger::RemoveAbilityLevel(int aboveId, int lastId, PlayerSystem* player) {
    for (int id = aboveId; id < lastId;) {
        const Gift gift = _giftOfLevel(++id);
        if (gift.ability <= 0)
            RemoveUnlock(gift.unlockId);
        else if (player)
            player->RemoveAbility(gift.ability, 0);
    }
}

void LevelLedger::AddUnlock(int id) {
    if (id <= 0) return;
    if (std::ranges::find(_unlocks, id) != _unlocks.end()) return Debug::LogWarningFormat("already unlock ? {0}", id);
    _unlocks.push_back(id);
}

void LevelLedger::RemoveUnlock(int id) {
    std::erase(_unlocks, id);
}

/*
 * Ability rows fetched by id are summed under their type, and reading an absent type never inserts
 * an entry.
 */
#include "ships/ShipAbilities.h"

#include "tables/items/AbilitySettings.h"

float ShipAbilities::operator[](int type) const {
    const auto found = _sums.find(type);
    return found == _sums.end() ? 0 : found->second;
}

void ShipAbilities::AddAbility(int abilityId) {
    if (const auto* const ability = TableManager::AbilitySettings::Get(abilityId))
        Add(ability->Type, ability->ValueQuality1);
}

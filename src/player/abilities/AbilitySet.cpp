/*
 * Adds up ability values by type and target and turns the sums into text. AddAbilityIDList may be
 * called repeatedly and keeps adding until Clear; the getters read one sum by its index.
 */
#include "player/abilities/AbilitySet.h"

#include <algorithm>

#include "engine/script/Hotfix.h"
#include "tables/items/AbilitySettings.h"

using TableManager::AbilitySetting;

void AbilitySet::Clear() {
    HOTFIX(Clear);
    _sums.clear();
}

void AbilitySet::AddAbilityIDList(const std::vector<int>& ids, int quality) {
    HOTFIX(AddAbilityIDList, ids, quality);
    for (const int id : ids) {
        const AbilitySetting* const ability = TableManager::AbilitySettings::Get(id);
        if (!ability) continue;
        const AbilityKey key{ability->Type, ability->TargetType};
        // A linear search, as unsorted sets must keep their order. The first ability of a key
        // gives the sum its name, and insert returns a fresh iterator because the old one is no
        // longer valid.
        auto sum = std::ranges::find(_sums, key, &Sum::key);
        if (sum == _sums.end()) sum = _sums.insert(sum, {key, ability->Name()});
        // Quality 1 reads entry 0. A quality outside the list throws std::out_of_range, with the
        // earlier ids already added.
        sum->value += ability->ValueList().at(std::size_t(quality - 1));
    }
    // Orders by type, then by target, so an index may mean another sum after each call.
    if (_sort) std::ranges::sort(_sums, {}, &Sum::key);
}

std::string AbilitySet::GetName(int index) const {
    HOTFIX(GetName, index);
    return _sums.at(std::size_t(index)).name;
}

std::string AbilitySet::GetValueString(int index) const {
    HOTFIX(GetValueString, index);
    const Sum& sum = _sums.at(std::size_t(index));
    return AbilitySetting::GetValueStringByType(sum.key.Type, sum.value, sum.key.TargetType, false);
}

std::string AbilitySet::GetNameAndValueString(int index) const {
    HOTFIX(GetNameAndValueString, index);
    const Sum& sum = _sums.at(std::size_t(index));
    return AbilitySetting::GetAbilityValueString(sum.key.Type, sum.value, sum.key.TargetType);
}

std::string AbilitySet::AbilityString() const {
    HOTFIX(AbilityString);
    std::string lines;
    for (int index = 0; index < Count(); ++index) lines += (index > 0 ? "\n" : "") + GetNameAndValueString(index);
    return lines;
}

/*
 * Builds the rows of an ability list from values that virtual functions supply. Refresh lets them
 * fill its locals, adds level, power and abilities in that order, and ends with Update.
 */
#include "views/requirements/BaseAbilityList.h"

#include <ranges>

#include "engine/script/Hotfix.h"
#include "views/abilities/AbilityContentSet.h"
#include "views/abilities/AbilityListItem.h"

ENGINE_COMPONENT(BaseAbilityList);

void BaseAbilityList::Refresh() {
    HOTFIX(Refresh);
    std::optional<int> level, nextLevel;
    std::optional<std::int64_t> power, nextPower;
    std::shared_ptr<AbilityContentSet> abilities;
    DoUpdateLevelValue(level, nextLevel);
    DoUpdatePowerValue(power, nextPower);
    DoUpdateAbilityValue(abilities);
    if (abilities) {
        // Captured by copy, since the locals are gone if the callback runs after Refresh has
        // returned.
        if (level) _rows.Add(*itemTemplate, [=](AbilityListItem& row) { row.SetLevelValue(level, nextLevel); });
        if (power) _rows.Add(*itemTemplate, [=](AbilityListItem& row) { row.SetPowerValue(power, nextPower); });
        // The indices run from 0 to the count less one, so an empty set adds no rows here. The
        // captured pointer keeps the set alive for the callback.
        _rows.Add(*itemTemplate, std::views::iota(0, abilities->GetItemCount()),
                  [abilities](AbilityListItem& row, int index) { row.SetContent((*abilities)[index]); });
    }
    _rows.Update();
}

void BaseAbilityList::Clear() {
    HOTFIX(Clear);
    _rows.Show();
}

void BaseAbilityList::DoUpdatePowerValue(std::optional<std::int64_t>& current, std::optional<std::int64_t>& next) {
    HOTFIX(DoUpdatePowerValue, current, next);
    current = next = std::nullopt;
}

void BaseAbilityList::DoUpdateLevelValue(std::optional<int>& current, std::optional<int>& next) {
    HOTFIX(DoUpdateLevelValue, current, next);
    current = next = std::nullopt;
}

/*
 * Supplies the level, power and ability figures for one building through the overrides of
 * BaseAbilityList. ShowAbilityList stores the building, its level and the row of the next level,
 * then calls Refresh; the overrides read those three fields, so they must be set first. A null
 * next row stands for no further level, and the second value of each pair is then left without a
 * number.
 */
#include "base/screens/buildings/BuildingAbilityList.h"

#include "core/config/ConstantDefine.h"
#include "engine/script/Hotfix.h"
#include "tables/base/BuildingSettings.h"
#include "tables/items/AbilitySettings.h"
#include "tables/items/AttributeTypeSettings.h"
#include "views/abilities/AbilityContentSet.h"
#include "views/forms/UnlockNote.h"

using TableManager::BuildingLevelUpSettings;

ENGINE_COMPONENT(BuildingAbilityList);

void BuildingAbilityList::ShowAbilityList(int buildingId, int level) {
    HOTFIX(ShowAbilityList, buildingId, level);
    ShowAbilityList(buildingId, level, nullptr);
}

void BuildingAbilityList::ShowAbilityList(int buildingId, int level, const TableManager::BuildingLevelUpSetting* next) {
    HOTFIX(ShowAbilityList, buildingId, level, next);
    _buildingId = buildingId;
    _level = level;
    _nextLevelSetting = next;
    Refresh();
}

void BuildingAbilityList::DoUpdateLevelValue(std::optional<int>& current, std::optional<int>& next) {
    HOTFIX(DoUpdateLevelValue, current, next);
    current = _level;
    // The number is counted up from the current level and not read from the row: level 4 with a
    // next row gives 5.
    next = _nextLevelSetting ? std::optional(_level + 1) : std::nullopt;
}

void BuildingAbilityList::DoUpdatePowerValue(std::optional<std::int64_t>& current, std::optional<std::int64_t>& next) {
    HOTFIX(DoUpdatePowerValue, current, next);
    // A missing row gives no value at all, which differs from a power of 0.
    const auto powerOf = [](const TableManager::BuildingLevelUpSetting* level) {
        return level ? std::optional<std::int64_t>(level->BasePower) : std::nullopt;
    };
    current = powerOf(BuildingLevelUpSettings::GetByBuildingIdAndLevel(_buildingId, _level));
    next = powerOf(_nextLevelSetting);
}

void BuildingAbilityList::DoUpdateAbilityValue(std::shared_ptr<AbilityContentSet>& contents) {
    HOTFIX(DoUpdateAbilityValue, contents);
    // Each row holds only what its own level adds, so the rows from 1 up to the current level are
    // summed by attribute type. Gains of 10, 5 and 5 make 20 at level 3. At level 0 the loop does
    // not run and the sums stay empty; a level without a row is skipped.
    Core::OrderedMap<int, float> sums;
    for (int level = 1; level <= _level; ++level) {
        const auto* const row = BuildingLevelUpSettings::GetByBuildingIdAndLevel(_buildingId, level);
        if (!row) continue;
        for (const TableManager::AbilitySetting* const ability : row->GetAbilitySettingList())
            if (const auto* const attribute = ability->TypeSetting())
                sums[attribute->AttributeTypeID] += ability->ValueQuality1;
    }

    contents = std::make_shared<AbilityContentSet>();
    // Without a next level only the sums are shown, and the unlock notes below are not reached.
    if (!_nextLevelSetting) return contents->AddAbility(sums);
    contents->AddAbility(sums, _nextLevelSetting->GetAbilitySettingList());
    if (const std::string note = UnlockNoteOf(*_nextLevelSetting); !note.empty()) contents->AddUnlockContent(note);
    if (_buildingId == ConstantDefine::InformationCenterId) contents->AddUnlockContent("{Detect_LevelInfo}");
}

/*
 * Binds the columns of the building, level and button tables to row members and lets rows find the
 * rows they refer to. A building's level row has the id BuildingID * 100 + level, and the lookups
 * here build on that rule or undo it. Lists are computed by lambdas handed to holder members,
 * whose type arguments name the tables that the lambda reads. Optional ids count only when
 * positive, so readers of the lists need not expect zeros.
 */
#include "tables/base/BuildingSettings.h"

#include <initializer_list>
#include <set>

#include "core/log/Debug.h"
#include "tables/RowGroups.h"
#include "tables/base/ManufactureSettings.h"
#include "tables/base/ResourcePathSettings.h"
#include "tables/base/TechLevelSettings.h"
#include "tables/items/AbilitySettings.h"

namespace TableManager {

namespace {

/// The kind of condition that names a building and its level.
constexpr int BuildingLevelCondition = 2;

// Keeps the order of the columns and any repeated id: {5, 0, 7} becomes 5, 7, so a position in the
// result is not a column number.
std::vector<int> PositiveIds(std::initializer_list<int> columns) {
    std::vector<int> ids;
    for (const int id : columns)
        if (id > 0) ids.push_back(id);
    return ids;
}

/// The rows with these ids; what is missing is logged and left out.
template <class Settings>
auto RowsWithIds(const std::vector<int>& ids, std::string_view missing) {
    // Missing rows leave no null behind, so the result may be shorter than `ids` and must not be
    // matched with it by position.
    std::vector<const typename Settings::Row*> rows;
    for (const int id : ids) {
        if (const auto* row = Settings::Get(id))
            rows.push_back(row);
        else
            LogMissing(missing, id, CommonUtility::LogTag::Designer);
    }
    return rows;
}

}  // namespace

// Pairs each column name with its member. Where a third entry stands, it is TextKey for a text or
// the Has test of the table that the id refers to.
BuildingSettings::BuildingSettings()
    : Table("Building.bytes", {{"BuildingID", &Row::BuildingID},
                               {"Name", &Row::Name, TextKey},
                               {"Type", &Row::Type},
                               {"MaxCount", &Row::MaxCount},
                               {"Requirement", &Row::Requirement, ManufactureSettings::Has},
                               {"UpgradeResources", &Row::UpgradeResources, BuildingResourcesSettings::Has},
                               {"IconResources", &Row::IconResources, IconResourcesSettings::Has},
                               {"BuildingInfo", &Row::BuildingInfo, TextKey},
                               {"Button1", &Row::Button1, BuildingButtonSettings::Has},
                               {"Button2", &Row::Button2, BuildingButtonSettings::Has},
                               {"Button3", &Row::Button3, BuildingButtonSettings::Has},
                               {"Button4", &Row::Button4, BuildingButtonSettings::Has},
                               {"Button5", &Row::Button5, BuildingButtonSettings::Has}}) {}

const ManufactureSetting* BuildingSetting::RequirementSetting() const {
    return _requirement.Find(ManufactureSettings::Get, Requirement,
                             "building requirement id: {0} , not in Manufacture.xlsx");
}

const IconResourcesSetting* BuildingSetting::IconResourceSetting() const {
    return _icon.Find(IconResourcesSettings::Get, IconResources,
                      "building icon resource id: {0} , not in IconResources.xlsx");
}

const BuildingResourcesSetting* BuildingSetting::UpgradeResourceSetting() const {
    // Unlike the two lookups above, this one passes no message for a missing id.
    return _upgradeResource.Find(BuildingResourcesSettings::Get, UpgradeResources);
}

const BuildingLevelUpSetting* BuildingSetting::GetBuildingLevelUpSetting(int level) const {
    // The level takes the last two digits, so it has to lie between 0 and 99: building 10203 at
    // level 5 has the row 1020305.
    return BuildingLevelUpSettings::Get(BuildingID * 100 + level);
}

const std::vector<int>& BuildingSetting::GetButtonIdList() const {
    // The ids come from this row alone, so no table is named as a type argument, unlike for the
    // button rows below.
    return _buttonIds.Get([this] { return PositiveIds({Button1, Button2, Button3, Button4, Button5}); });
}

const std::vector<const BuildingButtonSetting*>& BuildingSetting::GetButtonSettingList() const {
    return _buttons.Get<BuildingButtonSettings>([this] {
        return RowsWithIds<BuildingButtonSettings>(GetButtonIdList(),
                                                   "building btn id: {0} , not in BuildingButton.xlsx");
    });
}

// The first column's test takes the whole row, because the building is worked out from the row's
// own id with OwnerOf instead of being stored in a column.
BuildingLevelUpSettings::BuildingLevelUpSettings()
    : Table("BuildingLevelUp.bytes",
            {{"BuildingLevelUpID", &Row::BuildingLevelUpID,
              [](const Row& row) { return BuildingSettings::Has(OwnerOf(row.BuildingLevelUpID)); }},
             {"Level", &Row::Level},
             {"Requirement", &Row::Requirement, ManufactureSettings::Has},
             {"Ability1", &Row::Ability1, AbilitySettings::Has},
             {"Ability2", &Row::Ability2, AbilitySettings::Has},
             {"Ability3", &Row::Ability3, AbilitySettings::Has},
             {"Ability4", &Row::Ability4, AbilitySettings::Has},
             {"Ability5", &Row::Ability5, AbilitySettings::Has},
             {"Unlock", &Row::Unlock, UnlockSettings::HasGroup},
             {"BuildingResources1", &Row::BuildingResources1, BuildingResourcesSettings::Has},
             {"BuildingResources2", &Row::BuildingResources2, BuildingResourcesSettings::Has},
             {"BuildingResources3", &Row::BuildingResources3, BuildingResourcesSettings::Has},
             {"BuildingResources4", &Row::BuildingResources4, BuildingResourcesSettings::Has},
             {"BasePower", &Row::BasePower}}) {}

const ManufactureSetting* BuildingLevelUpSetting::RequirementSetting() const {
    return _requirement.Find(ManufactureSettings::Get, Requirement,
                             "building requirement id: {0} , not in Manufacture.xlsx");
}

const std::vector<const ManufactureConditionSetting*>& BuildingLevelUpSetting::RequireBuildingList() const {
    return _requiredBuildings.Get<ManufactureSettings, ManufactureConditionSettings>([this] {
        std::vector<const ManufactureConditionSetting*> buildings;
        const ManufactureSetting* requirement = RequirementSetting();
        // A row without a requirement, or a requirement without conditions, gives an empty list.
        if (const auto conditions = requirement ? requirement->GetConditionList() : nullptr)
            for (const ManufactureConditionSetting* condition : *conditions)
                if (condition->Type == BuildingLevelCondition) buildings.push_back(condition);
        return buildings;
    });
}

// Counts the different ability types that the building has gathered from level 1 up to this row's
// level. If the levels bring the types 4, then 4 and 7, then 7, the answer at level 3 is 2.
int BuildingLevelUpSetting::AbilityCount() const {
    return _abilityCount.Get<BuildingLevelUpSettings, AbilitySettings>([this] {
        std::set<int> types;
        // Takes the level digits off: 1020305 becomes 1020300, to which each level is added again.
        const int building = BuildingLevelUpID - BuildingLevelUpID % 100;
        for (int level = 1; level <= Level; ++level) {
            // The row's own level uses this object without a lookup. A lower level that has no row
            // is skipped, and at Level 0 the loop does not run, so the count is 0.
            const BuildingLevelUpSetting* row = level == Level ? this : BuildingLevelUpSettings::Get(building + level);
            if (!row) continue;
            for (const int id : row->GetAbilityIdList())
                if (const AbilitySetting* ability = AbilitySettings::Get(id)) types.insert(ability->Type);
        }
        return int(types.size());
    });
}

const std::vector<int>& BuildingLevelUpSetting::GetAbilityIdList() const {
    return _abilityIds.Get([this] { return PositiveIds({Ability1, Ability2, Ability3, Ability4, Ability5}); });
}

const std::vector<const AbilitySetting*>& BuildingLevelUpSetting::GetAbilitySettingList() const {
    // Abilities that are missing from their table are logged and left out, so this list may be
    // shorter than GetAbilityIdList.
    return _abilities.Get<AbilitySettings>(
        [this] { return RowsWithIds<AbilitySettings>(GetAbilityIdList(), "ability id: {0} , not in Ability.xlsx"); });
}

const std::vector<const UnlockSetting*>& BuildingLevelUpSetting::GetUnlockList() const {
    return _unlocks.Get<UnlockSettings>([this] {
        const auto unlocks = Unlock > 0 ? UnlockSettings::GetUnlockSetting(Unlock) : nullptr;
        // Copies the group's list of pointers, or makes an empty one, so callers get a list to
        // walk even when nothing is unlocked.
        return unlocks ? *unlocks : std::vector<const UnlockSetting*>();
    });
}

const BuildingResourcesSetting* BuildingLevelUpSetting::GetBuildingResourcesSetting(int buildingModel) const {
    const auto& models = _models.Get<BuildingResourcesSettings>([this] {
        std::vector<const BuildingResourcesSetting*> rows;
        for (const int id :
             PositiveIds({BuildingResources1, BuildingResources2, BuildingResources3, BuildingResources4}))
            rows.push_back(BuildingResourcesSettings::Get(id));
        return rows;
    });
    // Models count from 1; 0 and numbers beyond the list answer null.
    return buildingModel >= 1 && buildingModel <= int(models.size()) ? models[std::size_t(buildingModel - 1)] : nullptr;
}

const BuildingLevelUpSetting* BuildingLevelUpSettings::GetByBuildingIdAndLevel(int buildingId, int level) {
    // The range has to be checked before the id is built: level 100 of building 10203 would give
    // 1020400, which is level 0 of building 10204.
    return level >= 0 && level < 100 && GetByBuildingId(buildingId) ? Get(buildingId * 100 + level) : nullptr;
}

// Builds the grouping by building anew from the rows now in the table.
void BuildingLevelUpSettings::OnReload() {
    _byBuilding.Rebuild(GetAll(), [](const Row& row) -> std::optional<int> {
        const int id = row.BuildingLevelUpID;
        // Seven digits are a building id from 10000 to 99999 followed by two digits for the level.
        // Another id is logged and answers no building.
        if (id >= 1'000'000 && id <= 9'999'999) return OwnerOf(id);
        CommonUtility::Debug::LogError("error building level up id: " + std::to_string(id));
        return std::nullopt;
    });
}

// BuildingButtonID is what Button1 to Button5 of a building refer to. Resources and Condition are
// bound without a third entry.
BuildingButtonSettings::BuildingButtonSettings()
    : Table("BuildingButton.bytes", {{"BuildingButtonID", &Row::BuildingButtonID},
                                     {"Name", &Row::Name, TextKey},
                                     {"Resources", &Row::Resources},
                                     {"Condition", &Row::Condition}}) {}

}  // namespace TableManager

/*
 * Describes how the research level and unlock tables are read, and answers what a level requires
 * and grants. Columns that name a row elsewhere are paired with a check against that other table.
 * On reload both tables group their rows by the id that OwnerOf derives from the row id, and the
 * lookups by research or by owner read those groups instead of scanning the rows.
 */
#include "tables/base/TechLevelSettings.h"

#include "tables/RowGroups.h"
#include "tables/base/BuildingSpaceSettings.h"
#include "tables/base/ManufactureSettings.h"
#include "tables/base/TowerSettings.h"
#include "tables/growth/BuildTree.h"
#include "tables/growth/TechSettings.h"
#include "tables/items/AbilitySettings.h"
#include "tables/ships/ShipSettings.h"

namespace TableManager {

namespace {

// What Value1 refers to depends on Type, so a single table's Has cannot check it. Types 2, 31 and
// 41 are each looked up in their own table; a row of another type, such as 5, passes whatever its
// Value1 is.
bool UnlockMayName(const UnlockSetting& row) {
    switch (row.Type) {
        case 2:
            return ShipSettings::Has(row.Value1);
        case 31:
            return TowerSettings::Has(row.Value1);
        case 41:
            return BuildingCitySettings::Has(row.Value1);
        default:
            return true;
    }
}

}  // namespace

TechLevelSettings::TechLevelSettings()
    : Table("TechLevel.bytes", {{"TechLevelID", &Row::TechLevelID,
                                 [](const Row& row) { return TechSettings::Has(OwnerOf(row.TechLevelID)); }},
                                {"Level", &Row::Level},
                                {"ManufactureID", &Row::ManufactureID, ManufactureSettings::Has},
                                {"Ability", &Row::Ability, AbilitySettings::Has},
                                {"UnlockID", &Row::UnlockID, UnlockSettings::Has},
                                {"BasePower", &Row::BasePower}}) {}

const ManufactureSetting* TechLevelSetting::RequirementSetting() const {
    return _requirement.Find(ManufactureSettings::Get, ManufactureID,
                             "building requirement id: {0} , not in Manufacture.xlsx");
}

// Holds at most one ability. An Ability of 0 means none and gives an empty list silently, while
// another id without a row also gives an empty list but is logged.
const std::vector<const AbilitySetting*>& TechLevelSetting::GetAbilitySettingList() const {
    return _abilities.Get<AbilitySettings>([this] {
        std::vector<const AbilitySetting*> abilities;
        if (Ability == 0) return abilities;
        if (const AbilitySetting* ability = AbilitySettings::Get(Ability))
            abilities.push_back(ability);
        else
            LogMissing("ability id: {0} , not in Ability.xlsx", Ability, CommonUtility::LogTag::Designer);
        return abilities;
    });
}

RowList<UnlockSetting> TechLevelSetting::GetUnlockList() const {
    return _unlocks.Find(UnlockSettings::GetUnlockSetting, UnlockID);
}

bool TechLevelSetting::IsShowInfo() const {
    return UnlocksSomething(UnlockID, Ability);
}

// Counts the rows of the research and does not read Level: rows for levels 1, 2 and 4 would give
// 3. A research without rows gives 0.
int TechLevelSettings::GetMaxLevel(int techID) {
    const RowList<Row> levels = GetInstance()._byTech.Find(techID);
    return levels ? int(levels->size()) : 0;
}

void TechLevelSettings::OnReload() {
    _byTech.Rebuild(GetAll(), [](const Row& row) { return OwnerOf(row.TechLevelID); });
}

UnlockSettings::UnlockSettings()
    : Table("Unlock.bytes",
            {{"UnlockID", &Row::UnlockID}, {"Type", &Row::Type}, {"Value1", &Row::Value1, UnlockMayName}}) {}

void UnlockSettings::OnReload() {
    _byOwner.Rebuild(GetAll(), [](const Row& row) { return OwnerOf(row.UnlockID); });
}

// Walks the whole table on each call and returns a new vector in table order, empty when no row
// has the type. The pointers refer to the table's own rows.
std::vector<const UnlockSetting*> UnlockSettings::GetUnlockSettingByType(int type) {
    std::vector<const Row*> unlocks;
    for (const Row& row : GetAll())
        if (row.Type == type) unlocks.push_back(&row);
    return unlocks;
}

}  // namespace TableManager

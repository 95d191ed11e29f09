/*
 * Holds the id, level and work state of what stands on a space, along with the table rows that
 * belong to them. The rows are cached pointers, so each method that changes the id or level looks
 * them up again afterwards. Work starts with a state, and LevelUp or SetLevel ends it by setting
 * the state to NONE.
 */
#include "base/model/BuildingInfo.h"

#include "core/types/Saturate.h"
#include "engine/script/Hotfix.h"
#include "tables/base/BuildingSettings.h"
#include "tables/base/PowerTowerSettings.h"

using Wire::PlayerCityWorkingType;

BuildingInfo::BuildingInfo(int buildingId, bool isTower)
    : State(PlayerCityWorkingType::CONSTRUCT), TableId(buildingId) {
    LookUpRows(isTower);
}

// The state stays NONE here, since it is not read from the building's message; SetState supplies
// it.
BuildingInfo::BuildingInfo(const Wire::PlayerCityBuilding& building, bool isTower)
    : TableId(building.id), AdditionalInfo(building.level) {
    LookUpRows(isTower);
}

void BuildingInfo::Update(const Wire::PlayerCityBuilding& building, bool isTower) {
    HOTFIX(Update, building, isTower);
    if (!building.id.Specified() && !building.level.Specified()) return;
    // An absent field must not overwrite the known value, so id and level are each tested.
    if (building.id.Specified()) TableId = building.id;
    if (building.level.Specified()) AdditionalInfo = building.level;
    LookUpRows(isTower);
}

void BuildingInfo::SetState(PlayerCityWorkingType type) {
    HOTFIX(SetState, type);
    State = type;
}

void BuildingInfo::LevelUp() {
    HOTFIX(LevelUp);
    if (State == PlayerCityWorkingType::CONSTRUCT)
        SetLevel(1);
    else if (State == PlayerCityWorkingType::LEVEL_UP)
        SetLevel(Core::Saturate(std::int64_t(AdditionalInfo) + 1));
}

void BuildingInfo::SetLevel(int level) {
    HOTFIX(SetLevel, level);
    AdditionalInfo = level;
    State = PlayerCityWorkingType::NONE;
    LookUpLevelRows();
}

void BuildingInfo::Reset() {
    HOTFIX(Reset);
    *this = BuildingInfo(Wire::PlayerCityBuilding(), false);
}

void BuildingInfo::LookUpRows(bool isTower) {
    // Towers and buildings have separate tables, so the same id means different things in each;
    // isTower picks the table and nulls the other pointer.
    PowerTowerSetting = isTower ? TableManager::PowerTowerSettings::Get(TableId) : nullptr;
    BuildingSetting = isTower ? nullptr : TableManager::BuildingSettings::Get(TableId);
    if (isTower)
        BuildingLevelUpSetting = nullptr;
    else
        LookUpLevelRows();
}

void BuildingInfo::LookUpLevelRows() {
    using TableManager::BuildingLevelUpSettings;
    // No level is as high as this, and one from the wire must not overflow.
    const int level = std::min(AdditionalInfo, 100);
    // Level 4 finds rows 4 and 5, while 250 is looked up as 100 and 101. AdditionalInfo itself
    // keeps the 250.
    BuildingLevelUpSetting = BuildingLevelUpSettings::GetByBuildingIdAndLevel(TableId, level);
    NextBuildingLevelUpSetting = BuildingLevelUpSettings::GetByBuildingIdAndLevel(TableId, level + 1);
}

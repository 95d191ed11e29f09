/*
 * Binds the tables of world-map buildings and their levels, and answers questions about a
 * building's kind, abilities and looks. The level table is tied to the building table only by its
 * ids, which hold the building and the level in one number. Buildings are also indexed by type,
 * and that index is rebuilt at each reload. Abilities, models and icons are looked up in their own
 * tables on demand.
 */
#include "tables/world/WorldBuildingSettings.h"

#include <algorithm>

#include "core/config/ConstantDefine.h"
#include "protocol/messages/Alliance.h"
#include "tables/RowGroups.h"
#include "tables/base/ResourcePathSettings.h"
#include "tables/items/AbilitySettings.h"

namespace TableManager {

WorldBuildingSettings::WorldBuildingSettings()
    : Table("WorldBuilding.bytes", {{"WorldBuildingID", &Row::WorldBuildingID},
                                    {"Name", &Row::Name, TextKey},
                                    {"Type", &Row::Type},
                                    {"Info", &Row::Info, TextKey},
                                    {"Size", &Row::Size},
                                    {"Area", &Row::Area},
                                    {"HP", &Row::HP},
                                    {"GuildPoint", &Row::GuildPoint},
                                    {"Ability", &Row::Ability, AbilitySettings::Has},
                                    {"Ability2", &Row::Ability2, AbilitySettings::Has},
                                    {"Ability3", &Row::Ability3, AbilitySettings::Has},
                                    {"ArmySize", &Row::ArmySize},
                                    {"ShowType", &Row::ShowType}}) {}

// Each ability keeps the position of its column, and a missing one stays null instead of being
// left out, because AbilitySetting1 to AbilitySetting3 read fixed positions.
const std::array<const AbilitySetting*, 3>& WorldBuildingSetting::AbilityList() const {
    return _abilities.Get<AbilitySettings>([this] {
        return std::array{AbilitySettings::Get(Ability), AbilitySettings::Get(Ability2),
                          AbilitySettings::Get(Ability3)};
    });
}

bool WorldBuildingSetting::IsTower() const {
    return EWorldBuildingType(Type) == EWorldBuildingType::eTOWER;
}

// The test is a range, so it relies on the facility ranks being consecutive in the enum. By the
// type numbers in the header, 6 and 10 are facilities and 5 and 11 are not.
bool WorldBuildingSetting::IsFacility() const {
    return EWorldBuildingType(Type) >= EWorldBuildingType::eFACILITIES_RANK_1 &&
           EWorldBuildingType(Type) <= EWorldBuildingType::eFACILITIES_RANK_5;
}

const WorldBuildingSetting* WorldBuildingSettings::CapitalSetting() {
    return Get(ConstantDefine::CapitalBuildingId);
}

int WorldBuildingSettings::CapitalSize() {
    const Row* const capital = CapitalSetting();
    return capital ? capital->Size : 1;
}

const WorldBuildingSetting* WorldBuildingSettings::AllianceFortSetting() {
    return Get(ConstantDefine::AllianceFortId);
}

// GetByType reads only this index, so without the rebuild it would keep answering from the rows
// before the reload.
void WorldBuildingSettings::OnReload() {
    _byType.Rebuild(GetAll(), [](const Row& row) { return row.Type; });
}

// The id column is checked through the owner it contains: a row 203 needs a building 2 in
// WorldBuilding.
WorldBuildingLevelSettings::WorldBuildingLevelSettings()
    : Table("WorldBuildingLevel.bytes",
            {{"WorldBuildingLevelID", &Row::WorldBuildingLevelID,
              [](const Row& row) { return WorldBuildingSettings::Has(OwnerOf(row.WorldBuildingLevelID)); }},
             {"Level", &Row::Level},
             {"Resource", &Row::Resource, BuildingResourcesSettings::Has},
             {"IconResource", &Row::IconResource, IconResourcesSettings::Has}}) {}

const BuildingResourcesSetting* WorldBuildingLevelSetting::ResourcesSetting() const {
    return _model.Find(BuildingResourcesSettings::Get, Resource,
                       "building resource id: {0} , not in BuildingResources.xlsx");
}

const IconResourcesSetting* WorldBuildingLevelSetting::IconResourcesSetting() const {
    return _icon.Find(IconResourcesSettings::Get, IconResource,
                      "building icon resource id: {0} , not in IconResources.xlsx");
}

// Walks down from the wanted level to the first row that exists. With rows 701 and 710, building 7
// at level 12 tries 712 and 711 and returns 710, while level 9 goes down to 701. A level of 150
// starts at 799, since 800 would belong to building 8.
const WorldBuildingLevelSetting* WorldBuildingLevelSettings::GetByIdAndLevel(int buildingId, int level) {
    // From 100 on the ids belong to the next building.
    for (int lower = std::min(level, 99); lower >= 1; --lower)
        if (const Row* row = Get(buildingId * 100 + lower)) return row;
    // Also reached at once for a level of 0 or less, as the loop then has no turn.
    return nullptr;
}

}  // namespace TableManager

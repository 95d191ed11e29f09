#include "tables/base/TechLevelSettings.h"

#include "tables/RowGroups.h"
#include "tables/base/BuildingSpaceSettings.h"
#include "tables/base/ManufactureSettings.h"
#include "tables/base/TowerSettings.h"
#include "tables/growth/TechSettings.h"
#include "tables/items/AbilitySettings.h"
#include "tables/ships/ShipSettings.h"

namespace TableManager {

namespace {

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

UnlockSettings::UnlockSettings()
    : Table("Unlock.bytes",
            {{"UnlockID", &Row::UnlockID}, {"Type", &Row::Type}, {"Value1", &Row::Value1, UnlockMayName}}) {}

void UnlockSettings::OnReload() {
    _byOwner.Rebuild(GetAll(), [](const Row& row) { return OwnerOf(row.UnlockID); });
}

}  // namespace TableManager

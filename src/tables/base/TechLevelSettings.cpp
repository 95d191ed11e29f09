#include "tables/base/TechLevelSettings.h"

#include "tables/base/ManufactureSettings.h"
#include "tables/items/AbilitySettings.h"

namespace TableManager {

TechLevelSettings::TechLevelSettings()
    : Table("TechLevel.bytes", {{"TechLevelID", &Row::TechLevelID},
                                {"Level", &Row::Level},
                                {"ManufactureID", &Row::ManufactureID, ManufactureSettings::Has},
                                {"Ability", &Row::Ability, AbilitySettings::Has},
                                {"UnlockID", &Row::UnlockID},
                                {"BasePower", &Row::BasePower}}) {}

UnlockSettings::UnlockSettings()
    : Table("Unlock.bytes", {{"UnlockID", &Row::UnlockID}, {"Type", &Row::Type}, {"Value1", &Row::Value1}}) {}

void UnlockSettings::OnReload() {
    _byOwner.Rebuild(GetAll(), [](const Row& row) { return OwnerOf(row.UnlockID); });
}

}  // namespace TableManager

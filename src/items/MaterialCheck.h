#pragma once

#include "tables/RowGroups.h"
#include "tables/items/ItemTypes.h"

namespace Subsystems {
class ISystemManager;
}
namespace TableManager {
class ManufactureMaterialSetting;
}

/// Whether the player owns what a job takes.
class MaterialCheck {
public:
    /// Fills in the type of the first material that lacks, or eUNKNOWN. No list needs nothing. Asks the player of this
    /// manager; null stands for the application's own.
    static bool CheckMaterials(TableManager::RowList<TableManager::ManufactureMaterialSetting> materials,
                               EItemType& itemType, const Subsystems::ISystemManager* usedSystem = nullptr);
};

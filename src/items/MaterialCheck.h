#pragma once

#include <cstdint>
#include <optional>

#include "tables/RowGroups.h"
#include "tables/items/ItemTypes.h"

class PlayerSystem;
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
    /// What he has of one of the four resources, in all 64 bits; none for any other type.
    static std::optional<std::int64_t> ResourceOf(const PlayerSystem& player, EItemType type);
};

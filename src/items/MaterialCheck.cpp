/*
 * Compares each material of a job with what the player owns and stops at the first that falls
 * short. The four resources are read from the PlayerSystem through ResourceOf, everything else
 * from the ItemSystem's amounts.
 */
#include "items/MaterialCheck.h"

#include "app/subsystems/SystemManagerExtension.h"
#include "engine/script/Hotfix.h"
#include "items/ItemSystem.h"
#include "player/system/PlayerSystem.h"
#include "tables/base/ManufactureSettings.h"
#include "tables/items/ItemSettings.h"

bool MaterialCheck::CheckMaterials(TableManager::RowList<TableManager::ManufactureMaterialSetting> materials,
                                   EItemType& itemType, const Subsystems::ISystemManager* usedSystem) {
    HOTFIX_STATIC(MaterialCheck, CheckMaterials, materials, itemType, usedSystem);
    using Subsystems::SystemManagerExtension;
    const auto* const manager = usedSystem ? usedSystem : SystemManagerExtension::ProcessWideManager();
    const auto* const player = SystemManagerExtension::GetSubsystem<PlayerSystem>(manager);
    const auto* const items = SystemManagerExtension::GetSubsystem<ItemSystem>(manager);
    const auto owned = [&](const TableManager::ItemSetting& item) -> std::int64_t {
        // With either system missing everything counts as 0, so the first known material with a
        // positive amount fails.
        if (!player || !items) return 0;
        return ResourceOf(*player, EItemType(item.Type)).value_or(items->GetItemAmount(item.ItemID));
    };

    // Set before the early return, so a caller never sees an old value after success.
    itemType = EItemType::eUNKNOWN;
    if (!materials) return true;
    for (const auto* const material : *materials) {
        const auto* const item = material->ItemSetting();
        // A material whose item is not in the tables is passed over and does not block the job.
        if (!item || owned(*item) >= material->ItemAmount) continue;
        itemType = EItemType(item->Type);
        return false;
    }
    return true;
}

// None and 0 differ: an empty food store gives 0 and is not looked up among the items, which
// value_or does only for other types.
std::optional<std::int64_t> MaterialCheck::ResourceOf(const PlayerSystem& player, EItemType type) {
    switch (type) {
        case EItemType::eFOOD:
            return player.FoodRes().Value();
        case EItemType::eMETAL:
            return player.MetalRes().Value();
        case EItemType::eOIL:
            return player.OilRes().Value();
        case EItemType::eURANIUM:
            return player.UraniumRes().Value();
        default:
            return {};
    }
}

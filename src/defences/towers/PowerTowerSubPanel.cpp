/*
 * Writes a warning with the item ids of a stone and its two neighbours to the log and displays
 * nothing.
 */
#include "defences/towers/PowerTowerSubPanel.h"

#include "app/CommonNames.h"
#include "core/log/Debug.h"
#include "engine/object/ComponentClass.h"
#include "tables/items/ItemSettings.h"

ENGINE_COMPONENT(PowerTowerSubPanel);

void PowerTowerSubPanel::ShowTransform(const TableManager::ItemSetting* below, const TableManager::ItemSetting* stone,
                                       const TableManager::ItemSetting* above) {
    // A missing item is logged as 0.
    const auto id = [](const TableManager::ItemSetting* item) { return item ? item->ItemID : 0; };
    // The stone comes first in the text, although it is the second parameter.
    Debug::LogWarningFormat("The panel for stone {0}, between {1} and {2}, is not built", id(stone), id(below),
                            id(above));
}

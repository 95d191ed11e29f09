#pragma once

#include "events/component/BaseComponent.h"

namespace TableManager {
class ItemSetting;
}

/// Composes and decomposes the stones of power towers. It is not built yet, and the log says so.
class PowerTowerSubPanel : public BaseComponent {
public:
    /// A stone with those of the quality below and above it, each null where there is none.
    void ShowTransform(const TableManager::ItemSetting* below, const TableManager::ItemSetting* stone,
                       const TableManager::ItemSetting* above);
};

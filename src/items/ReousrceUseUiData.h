#pragma once

#include <optional>

#include "engine/object/Data.h"

/// With this the window for using resource cards is opened.
struct ReousrceUseUiData : Engine::Data {
    std::optional<int> targetRecourceId;  ///< the EItemType to show first
    bool needResource = false;            ///< it shows what an action lacks
    int foodNeedAmount = 0, metalNeedAmount = 0, oilNeedAmount = 0, uraniumNeedAmount = 0;

    void SetFood(int amount) {
        foodNeedAmount = amount;
        needResource = true;
    }
};

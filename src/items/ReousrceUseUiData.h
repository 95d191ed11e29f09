#pragma once

#include <optional>

#include "engine/object/Data.h"

/// With this the window for using resource cards is opened.
struct ReousrceUseUiData : Engine::Data {
    std::optional<int> targetRecourceId;  ///< the EItemType to show first
    bool needResource = false;            ///< it shows what an action lacks
    int foodNeedAmount = 0, metalNeedAmount = 0, oilNeedAmount = 0, uraniumNeedAmount = 0;

    ReousrceUseUiData() = default;
    ReousrceUseUiData(int food, int metal, int oil, int uranium)
        : needResource(true),
          foodNeedAmount(food),
          metalNeedAmount(metal),
          oilNeedAmount(oil),
          uraniumNeedAmount(uranium) {}

    void SetFood(int amount) { Need(foodNeedAmount, amount); }
    void SetMetal(int amount) { Need(metalNeedAmount, amount); }
    void SetOil(int amount) { Need(oilNeedAmount, amount); }
    void SetUranium(int amount) { Need(uraniumNeedAmount, amount); }

private:
    void Need(int& resource, int amount) {
        resource = amount;
        needResource = true;
    }
};

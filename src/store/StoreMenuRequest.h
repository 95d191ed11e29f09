#pragma once

#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "items/ItemWidgetTypes.h"

/// What the store's menu shows above its goods.
struct IStoreMenuHint {
    virtual ~IStoreMenuHint() = default;
};

/// The player's way to the next VIP level.
struct StoreMenuProgressData : IStoreMenuHint {};

struct StoreMenuTextOnlyData : IStoreMenuHint {
    explicit StoreMenuTextOnlyData(std::string contentKey) : content(std::move(contentKey)) {}

    std::string content;  ///< a key
};

struct StoreMenuTab {
    int iconResouceId = 0;
    std::string tabName;  ///< a key
    int storeNum = 0;
};

/// What the store's menu opens with, in a box.
struct StoreMenuRequest {
    bool autoHideTab = false;  ///< when there is only one
    std::string title;         ///< a key
    std::shared_ptr<IStoreMenuHint> hint;
    bool buyImmediately = false;  ///< one at a time, without asking for the amount
    dStoreMenuDoubleCheck doubleCheck;
    std::vector<StoreMenuTab> tabs;
    bool keepAfterBuy = false;
};

#pragma once

#include "engine/object/Data.h"

/// Opens the storage window on these tabs.
struct StorageInitData : Engine::Data {
    int storeType = 0;  ///< 1 for the shop
    int subType = 0;
};

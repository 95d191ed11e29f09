#pragma once

#include "engine/object/Data.h"
#include "tables/items/StoreSettings.h"

/// Opens the store that sells nothing but an item that the player lacks.
struct SpecialPriceInitData : Engine::Data {
    SpecialPriceInitData(int itemId, int amount)
        : storeID(TableManager::StoreSettings::GetSameItemStoreID(itemId)), targetItemID(itemId), needAmount(amount) {}

    int storeID;
    int targetItemID;
    int needAmount;
};

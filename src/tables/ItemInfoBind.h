#pragma once

namespace TableManager {
class ItemSetting;
}

/// An item and how many there are: of the player's inventory, of a reward or of a price.
class ItemInfoBind {
public:
    explicit ItemInfoBind(const TableManager::ItemSetting& setting);

    int Id;
    int Amount = 0;
    const TableManager::ItemSetting* BaseData;
};

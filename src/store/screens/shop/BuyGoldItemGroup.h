#pragma once

#include "engine/template/Field.h"

class BuyGoldItem;

namespace TableManager {
class CashFlowSetting;
}

/// A row of packs of gold.
class BuyGoldItemGroup : public Engine::Component {
public:
    std::size_t PlaceCount() const { return Items.Size(); }
    void Clear();
    void AddItem(const TableManager::CashFlowSetting& row);

private:
    Engine::FieldList<BuyGoldItem> Items{this, "Items", 1};

    std::size_t _itemIndex = 0;  ///< of the next place to fill
};

#pragma once

namespace TableManager {
class ItemSetting;
}

/// Tells the player what he has just used.
void HintAtUsedItem(const TableManager::ItemSetting& item, int amount);

/*
 * Keeps a pointer to the table row, which must outlive the record.
 */
#include "items/ItemInfoBind.h"

#include "tables/items/ItemSettings.h"

ItemInfoBind::ItemInfoBind(const TableManager::ItemSetting& setting) : Id(setting.ItemID), BaseData(&setting) {}

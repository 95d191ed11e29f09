#pragma once

#include <string>

#include "tables/Table.h"

namespace TableManager {

/// One item.
class ItemSetting : public Tavrin::Table::TableRowParser {
public:
    int ItemID = 0;
    std::string Name;               ///< text key of the item's name
    int Quality = 0;                ///< quality grade shown with the item
    int Type = 0;                   ///< kind of item, an EItemType value
    int TargetIndex = 0;            ///< what the item stands for
    bool AvailableUse = false;      ///< the item can be used from the item views
    bool ContinuousUse = false;     ///< several can be used in one go
    bool DoubleConfirm = false;     ///< using the item asks for a second confirmation
    int Condition = 0;              ///< id of a group of conditions
    bool AvailablePreview = false;  ///< the contents (the Reward row of TargetIndex) can be previewed
    int ItemEffect = 0;             ///< ItemEffect id that says what using the item does
    int SourceLink = 0;             ///< id of the item's list of sources in the SourceLink table
    int GoldValuation = 0;          ///< value of one item in gold, the price of buying and using it at once
    int IconResources = 0;          ///< IconResources id of the item's icon
    int IconResources2 = 0;         ///< IconResources id of the item's second icon
    std::string ItemInfo;           ///< text key of the item's description
    bool ItemOpen = false;          ///< the item is listed in the storage and gift lists
    std::string Version;
    std::string LogName;
};

class ItemSettings : public Table<ItemSettings, ItemSetting> {
public:
    ItemSettings();
};

/// The label of an item type.
class ItemTypeLabelSetting : public Tavrin::Table::TableRowParser {
public:
    int Index = 0;
    int ItemType = 0;  ///< the EItemType value the label belongs to
    int Value1 = 0;    ///< for eCHEST labels
    int Value2 = 0;
    std::string Label;
};

class ItemTypeLabelSettings : public Table<ItemTypeLabelSettings, ItemTypeLabelSetting> {
public:
    ItemTypeLabelSettings();
};

}  // namespace TableManager

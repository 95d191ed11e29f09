#pragma once

#include <array>
#include <string>
#include <unordered_map>

#include "tables/Kept.h"
#include "tables/RowGroups.h"
#include "tables/RowReference.h"
#include "tables/Table.h"

namespace TableManager {

class ConditionSetting;
class IconResourcesSetting;
class ItemEffectSetting;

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

    /// Null for an unknown group.
    RowList<ConditionSetting> ConditionList() const;
    // Whether the player may use the item now. If not, the condition that does not hold is filled in, or what the
    // player lacks. An item whose group states no condition can never be used.
    bool CheckCondition(const ConditionSetting*& requirement) const;
    bool CheckCondition(std::string& requireCondition) const;

    const TableManager::ItemEffectSetting* ItemEffectSetting() const;
    /// Whether the item renames the player or the alliance.
    bool IsNameItem() const;

    const TableManager::IconResourcesSetting* IconResourcesSetting() const;
    const TableManager::IconResourcesSetting* IconResources2Setting() const;
    // Empty without an icon.
    std::string IconResourcesPath() const;
    std::string IconResources2Path() const;

    // Name and description in the player's language; the bare text keys until the localisation runs.
    std::string FullName() const;
    std::string FullItemInfo() const;
    /// What the item does and for how long: the parameters of both texts. Empty without an effect.
    const std::array<std::string, 2>& DescriptionParam() const;
    /// The amount or duration that is printed on the icon: 1.5K, 60m. Empty for most items.
    std::string GetSubInfo() const;

private:
    std::string EffectText(const TableManager::ItemEffectSetting& effect) const;

    RowListReference<ConditionSetting> _conditions;
    RowReference<TableManager::ItemEffectSetting> _itemEffect;
    RowReference<TableManager::IconResourcesSetting> _iconResources, _iconResources2;
    Kept<std::array<std::string, 2>> _paramArray;
};

class ItemSettings : public Table<ItemSettings, ItemSetting> {
public:
    ItemSettings();

    /// Null for a type without items.
    static RowList<ItemSetting> GetItemsByItemType(int type) { return GetInstance()._byType.Find(type); }
    /// The medals of a captain; null without any.
    static const ItemSetting* GetItemsByCaptainID(int captainID) { return FirstIn(GetInstance()._medals, captainID); }
    /// The captain whose medals these are, or 0.
    static int GetCaptainIDByItemID(int itemID);
    /// The item of a ship part; null without one.
    static const ItemSetting* GetItemsByPartID(int partID) { return FirstIn(GetInstance()._parts, partID); }
    /// The first item with this effect; null without one.
    static const ItemSetting* GetItemByEffectId(int effectId) { return FirstIn(GetInstance()._byEffect, effectId); }

private:
    using Index = std::unordered_map<int, const ItemSetting*>;

    void OnReload() override;
    static const ItemSetting* FirstIn(const Index& index, int id);

    RowGroups<ItemSetting> _byType;
    Index _medals;    ///< by captain
    Index _parts;     ///< by ship part
    Index _byEffect;  ///< 0 stands for no effect
};

/// The label of an item type.
class ItemTypeLabelSetting : public Tavrin::Table::TableRowParser {
public:
    int Index = 0;
    int ItemType = 0;  ///< the EItemType value the label belongs to
    int Value1 = 0;    ///< for eCHEST labels the kind of reward that they are meant for
    int Value2 = 0;
    std::string Label;
};

class ItemTypeLabelSettings : public Table<ItemTypeLabelSettings, ItemTypeLabelSetting> {
public:
    ItemTypeLabelSettings();

    /// The text key of what kind of item this is; empty for most kinds.
    static std::string GetItemTypeName(const ItemSetting& itemSetting);
};

}  // namespace TableManager

#pragma once

#include <unordered_map>

#include "tables/RowGroups.h"
#include "tables/Table.h"

namespace TableManager {

/// What using an item does, or a side effect of a skill.
class ItemEffectSetting : public Tavrin::Table::TableRowParser {
public:
    int ItemEffectID = 0;
    int Type = 0;    ///< kind of effect, an EItemEffectType value
    int Value1 = 0;  ///< the effect's main value
    float Value2 = 0;
    int Period = 0;  ///< duration of the effect in seconds
};

class ItemEffectSettings : public Table<ItemEffectSettings, ItemEffectSetting> {
public:
    ItemEffectSettings();

    /// The side effects of a skill effect. Null for an unknown one.
    static RowList<ItemEffectSetting> GetBySkillEffectId(int id) { return GetInstance()._bySkillEffect.Find(id); }
    static bool HasGroup(int id) { return GetBySkillEffectId(id) != nullptr; }
    /// The effect that grants a capital buff; null when none does.
    static const ItemEffectSetting* GeyEffectByCapitalBuffId(int capitalBuffId);

private:
    void OnReload() override;

    RowGroups<ItemEffectSetting> _bySkillEffect;
    std::unordered_map<int, const ItemEffectSetting*> _byCapitalBuff;
};

/// The place of an item in each tab of the bag.
class ItemBagSortSetting : public Tavrin::Table::TableRowParser {
public:
    int ItemBagSortID = 0;
    int Tab1 = 0;  ///< item type listed at this position in sub-tab 1 of the storage screens
    int Tab2 = 0;  ///< as Tab1, for sub-tab 2
    int Tab3 = 0;  ///< as Tab1, for sub-tab 3
    int Tab4 = 0;  ///< as Tab1, for sub-tab 4
    int Tab5 = 0;  ///< as Tab1, for sub-tab 5
};

class ItemBagSortSettings : public Table<ItemBagSortSettings, ItemBagSortSetting> {
public:
    ItemBagSortSettings();

    /// The weight by which lists sort the items of a type, the largest first; 0 for a type that stands on no tab.
    static int GetItemSort(int itemType);

private:
    void OnReload() override;

    std::unordered_map<int, int> _weights;  ///< by item type
};

/// Items whose hint does not show how many the player owns.
class ItemHaveSetting : public Tavrin::Table::TableRowParser {
public:
    int Index = 0;
    int ItemType = 0;  ///< an item type whose items hide their owned amount, as narrowed by Value1 and Value2
    // With both 0 the row covers every item of the type, otherwise only chests with a reward of the kind Value1.
    int Value1 = 0;
    int Value2 = 0;
};

class ItemHaveSettings : public Table<ItemHaveSettings, ItemHaveSetting> {
public:
    ItemHaveSettings();

    static bool IsShowOwnAmount(int itemID);
};

}  // namespace TableManager

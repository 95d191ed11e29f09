#pragma once

#include <atomic>
#include <memory>
#include <string>
#include <vector>

#include "tables/RowGroups.h"
#include "tables/Table.h"

class ItemInfoBind;
namespace ProtocolDefine {
struct ItemInfo;
}

namespace TableManager {

/// A bundle of items.
class RewardSetting : public Tavrin::Table::TableRowParser {
public:
    int RewardID = 0;
    int ProbabilityType = 0;
    int DisplayItemList = 0;
    int MaxOpenLimit = 0;
    int LastExtraProbabilityItem = 0;
    int ExtraProbability = 0;
    int MaxGetItem = 0;  ///< the most items one opening gives
    int ItemIndex1 = 0;
    int ItemAmount1 = 0;
    int ItemProbability1 = 0;
    int ItemIndex2 = 0;
    int ItemAmount2 = 0;
    int ItemProbability2 = 0;
    int ItemIndex3 = 0;
    int ItemAmount3 = 0;
    int ItemProbability3 = 0;
    int ItemIndex4 = 0;
    int ItemAmount4 = 0;
    int ItemProbability4 = 0;
    int ItemIndex5 = 0;
    int ItemAmount5 = 0;
    int ItemProbability5 = 0;
    int ItemIndex6 = 0;
    int ItemAmount6 = 0;
    int ItemProbability6 = 0;
    int ItemIndex7 = 0;
    int ItemAmount7 = 0;
    int ItemProbability7 = 0;
    int ItemIndex8 = 0;
    int ItemAmount8 = 0;
    int ItemProbability8 = 0;
    int ItemIndex9 = 0;
    int ItemAmount9 = 0;
    int ItemProbability9 = 0;
    int ItemIndex10 = 0;
    int ItemAmount10 = 0;
    int ItemProbability10 = 0;
    int ItemIndex11 = 0;
    int ItemAmount11 = 0;
    int ItemProbability11 = 0;
    int ItemIndex12 = 0;
    int ItemAmount12 = 0;
    int ItemProbability12 = 0;
    int ItemIndex13 = 0;
    int ItemAmount13 = 0;
    int ItemProbability13 = 0;
    int ItemIndex14 = 0;
    int ItemAmount14 = 0;
    int ItemProbability14 = 0;
    int ItemIndex15 = 0;
    int ItemAmount15 = 0;
    int ItemProbability15 = 0;
    int ItemIndex16 = 0;
    int ItemAmount16 = 0;
    int ItemProbability16 = 0;
    int ItemIndex17 = 0;
    int ItemAmount17 = 0;
    int ItemProbability17 = 0;
    int ItemIndex18 = 0;
    int ItemAmount18 = 0;
    int ItemProbability18 = 0;
    int ItemIndex19 = 0;
    int ItemAmount19 = 0;
    int ItemProbability19 = 0;
    int ItemIndex20 = 0;
    int ItemAmount20 = 0;
    int ItemProbability20 = 0;
    int SourceLink = 0;  ///< a source-link id, in the form of the Item table's column of that name
    int ShowPossibility = 0;
    std::string Version;

    /// The slots in use: those before the first without an amount.
    int Count() const;
    // The slots by index from 0 to 19; any other index counts as an empty slot.
    int ItemId(int index) const;
    int Amount(int index) const;
    int Probability(int index) const;
    bool Holds(int itemId) const;
    std::shared_ptr<ProtocolDefine::ItemInfo> Item(int index) const;
    /// Null for a slot without a known item.
    std::shared_ptr<ItemInfoBind> GetItemInfoBind(int index) const;
    /// The sum of ItemProbability1 to 20, to which the chance of a slot is in proportion.
    int GetProbabilityTotal() const;

private:
    mutable std::atomic<int> _probabilityTotal = 0;  ///< 0 until there is one
};

class RewardSettings : public Table<RewardSettings, RewardSetting> {
public:
    RewardSettings();

    /// What a reward holds, without unknown items; nothing for an unknown reward.
    static std::vector<std::shared_ptr<ItemInfoBind>> GetItems(int rewardId);
};

/// One entry of a chest with many items.
class RewardChestSetting : public Tavrin::Table::TableRowParser {
public:
    int RewardID = 0;         ///< chest id × 1000 + the entry's number
    int ProbabilityType = 0;  ///< how the chest is presented
    int DisplayItemList = 0;
    int ItemIndex = 0;        ///< the item the entry gives, the id of a row of the Item table
    int Amount = 0;           ///< number of items the entry gives
    int ItemProbability = 0;  ///< chance of the entry as a number
    std::string Info;
    std::string ShowPossibility;  ///< text of the entry's chance, shown unchanged in the detail window
};

class RewardChestSettings : public Table<RewardChestSettings, RewardChestSetting> {
public:
    RewardChestSettings();

    /// A chest's id × this + a running number is the id of an entry.
    static constexpr int retainSerialIdLength = 1000;
    /// The entries of a chest that hold an item. Null for an unknown chest.
    static RowList<RewardChestSetting> GetRewardsByRewardId(int rewardID) {
        return GetInstance()._byChest.Find(rewardID);
    }

private:
    void OnReload() override;

    RowGroups<RewardChestSetting> _byChest;
};

/// One reward of the countdown chest.
class TimerRewardSetting : public Tavrin::Table::TableRowParser {
public:
    int Index = 0;
    int Time = 0;               ///< time of the step
    int LevelFunctionType = 0;  ///< a Type value of the LevelFunction table
};

class TimerRewardSettings : public Table<TimerRewardSettings, TimerRewardSetting> {
public:
    TimerRewardSettings();
};

}  // namespace TableManager

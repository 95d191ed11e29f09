#pragma once

#include <memory>
#include <string>
#include <vector>

#include "ships/parts/PartViewInitData.h"
#include "ui/binding/InvokeEvents.h"
#include "ui/lists/RecordRows.h"

class ItemInfoBindView;
class StorageItemBind;
class StorageItemBindView;
namespace Engine {
class RectTransform;
class ScrollRect;
}  // namespace Engine
namespace TableManager {
class RewardSetting;
}

/// A panel that lists items: what a package or chest holds, or any that its owner names.
class DetailWindowView : public Engine::Component {
public:
    using Entry = std::shared_ptr<StorageItemBind>;
    using Entries = std::vector<Entry>;

    /// Rewards below it are rows of the table Reward, the others chests of RewardChest.
    static constexpr int SeperateRewardIdxValue = 100000;

    // A tap on a listed ship part calls the second, on any other item the first.
    Engine::Callback<void(int itemId, Engine::RectTransform* target)> onShowHint;
    Engine::Callback<void(const PartViewInitData&)> onShowPart;

    /// Lists the contents of a package or chest. One whose reward the tables lack is logged and not shown.
    void InitDetailView(const Entry& item);
    /// `inputItem` stands above the list and may be null. With `storeName` entries go by their own names.
    void InitView(const std::string& title, const std::string& hint, const Entry& inputItem, bool storeName,
                  Entries reward);
    void Show();
    void Hide();

    /// A text key that says whether all of the reward is given or one by chance; empty for other kinds.
    static std::string DescriptionOf(const TableManager::RewardSetting& reward);
    // Append an entry and answer it; null for the id 0 and, logged, for an unknown one.
    /// A total below 1 shows no chance.
    static Entry CollectReward(int id, int amount, int probability, int total, Entries& list);
    static Entry CollectReward(int id, int amount, const std::string& propertyDisplay, Entries& list);

    void OnClickItem(int id, Engine::RectTransform* target);
    void OnClickReward(int id, Engine::RectTransform* target) { OnClickItem(id, target); }
    /// True for an entry that has no hint, since it is a ship part.
    bool ShowOtherItemView(const StorageItemBind& entry);

private:
    void ListReward(const std::string& title, int rewardId);
    void ListChest(const std::string& title, int rewardId);

    StringInvokeEvent titleDisplay{this, "titleDisplay"};
    StringInvokeEvent descDisplay{this, "descDisplay"};
    BoolInvokeEvent upperDisplay{this, "upperDisplay"};  ///< there is an item above the list
    Engine::Field<ItemInfoBindView> input{this, "input"};
    Engine::Field<StorageItemBindView> usedTemplate{this, "usedTemplate"};
    Engine::Field<Engine::ScrollRect> scrollRect{this, "scrollRect", Engine::Unset::StaysEmpty};

    Entries _reward;
    RecordRows _rows;
};

/*
 * Turns a package or chest into a list of entries and shows them as rows. InitDetailView picks the
 * table by the reward's number, ListReward or ListChest gathers the entries through CollectReward,
 * and InitView fills the panel. InitView can also be called directly with a ready list. The list
 * stays in _reward because a tap reports only an id, by which OnClickItem finds the entry again
 * and chooses between the part callback and the hint.
 */
#include "views/items/DetailWindowView.h"

#include <algorithm>

#include "app/CommonNames.h"
#include "core/log/Debug.h"
#include "core/types/Format.h"
#include "engine/object/ComponentClass.h"
#include "engine/ui/ScrollRect.h"
#include "tables/StorageItemBind.h"
#include "tables/items/ItemSettings.h"
#include "tables/items/ItemTypes.h"
#include "tables/items/RewardSettings.h"
#include "tables/ships/PartSettings.h"
#include "views/items/StorageItemBindView.h"

ENGINE_COMPONENT(DetailWindowView);

namespace {

constexpr int GivesAll = 1, GivesByChance = 2;
constexpr int RewardSlots = 20;

std::string DescriptionOfKind(int probabilityType) {
    return probabilityType == GivesAll        ? "{Reward_Type_Package}"
           : probabilityType == GivesByChance ? "{Reward_Type_Chest}"
                                              : "";
}

}  // namespace

std::string DetailWindowView::DescriptionOf(const TableManager::RewardSetting& reward) {
    // A chest by chance that gives several items gets no text: MaxGetItem 1 yields the chest key,
    // 3 an empty string.
    if (reward.ProbabilityType == GivesByChance && reward.MaxGetItem != 1) return "";
    return DescriptionOfKind(reward.ProbabilityType);
}

void DetailWindowView::InitDetailView(const Entry& item) {
    if (!item || !item->SelfData) return Debug::LogError("InitDetailView if (item == null)!!!");
    const TableManager::ItemSetting& setting = *item->SelfData->BaseData;
    // With the limit at 100000, index 99999 is read from Reward and 100000 from RewardChest.
    if (setting.TargetIndex < SeperateRewardIdxValue)
        ListReward(setting.Name, setting.TargetIndex);
    else
        ListChest(setting.Name, setting.TargetIndex);
}

void DetailWindowView::ListReward(const std::string& title, int rewardId) {
    const auto* const reward = TableManager::RewardSettings::Get(rewardId);
    if (!reward) return Debug::LogWarning("Cant Find RewardSetting, RewardID : " + std::to_string(rewardId));
    // A total of 0 makes CollectReward leave the chance blank.
    const int total = reward->ShowPossibility >= 1 ? reward->GetProbabilityTotal() : 0;
    Entries list;
    for (int slot = 0; slot < RewardSlots; ++slot)
        CollectReward(reward->ItemId(slot), reward->Amount(slot), reward->Probability(slot), total, list);
    InitView(title, DescriptionOf(*reward), nullptr, true, std::move(list));
}

void DetailWindowView::ListChest(const std::string& title, int rewardId) {
    const auto rows = TableManager::RewardChestSettings::GetRewardsByRewardId(rewardId);
    if (!rows || rows->empty())
        return Debug::LogWarning("Cant Find RewardSetting From RewardChest, RewardID : " + std::to_string(rewardId));
    Entries list;
    for (const auto* const row : *rows) {
        // The first row is listed even with DisplayItemList 0; the later ones need another value.
        if (row != rows->front() && row->DisplayItemList == 0) continue;
        // The entry is shared with the list, so the name set here reaches the listed one.
        if (const Entry entry = CollectReward(row->ItemIndex, row->Amount, row->ShowPossibility, list))
            entry->CoverdName = row->Info;
    }
    InitView(title, DescriptionOfKind(rows->front()->ProbabilityType), nullptr, true, std::move(list));
}

DetailWindowView::Entry DetailWindowView::CollectReward(int id, int amount, int probability, int total, Entries& list) {
    // The test of the total also keeps the division from a zero divisor. 25 of 200 gives "12.5%".
    const std::string chance = total >= 1 ? Core::Format("{0:#0.##%}", float(probability) / float(total)) : "";
    return CollectReward(id, amount, chance, list);
}

DetailWindowView::Entry DetailWindowView::CollectReward(int id, int amount, const std::string& propertyDisplay,
                                                        Entries& list) {
    if (id == 0) return nullptr;
    const auto* const setting = TableManager::ItemSettings::Get(id);
    if (!setting) {
        Debug::LogError("Cant Find Item ID : " + std::to_string(id));
        return nullptr;
    }
    const auto entry = std::make_shared<StorageItemBind>(std::make_shared<ItemInfoBind>(*setting), nullptr, "");
    entry->StoreCount = amount;
    entry->PropertyDisplay = propertyDisplay;
    return list.emplace_back(entry);
}

void DetailWindowView::InitView(const std::string& title, const std::string& hint, const Entry& inputItem,
                                bool storeName, Entries reward) {
    usedTemplate->onClick = {this, &DetailWindowView::OnClickItem};
    Show();
    titleDisplay.Raise(title);
    descDisplay.Raise(hint);
    upperDisplay.Raise(inputItem != nullptr);
    if (inputItem) input->InitView(inputItem->SelfData, ItemInfoBindView::NoNeed, false);

    // Replaced before the rows are drawn, so that a tap finds its entry in the list it came from.
    _reward = std::move(reward);
    _rows.Show(*usedTemplate, _reward, [this, storeName](StorageItemBindView& row, const Entry& entry) {
        row.onClick = usedTemplate->onClick;
        row.InitView(entry, false);
        row.SetName(storeName ? entry->StoreItemName() : entry->SelfData->BaseData->FullName());
    });
}

void DetailWindowView::Show() {
    GetObject().SetActive(true);
    // Starts a new list at the same end, wherever the last one was scrolled to.
    if (scrollRect) scrollRect->SetNormalizedPosition(Engine::Axis::Vertical, 1);
}

void DetailWindowView::Hide() {
    GetObject().SetActive(false);
}

void DetailWindowView::OnClickItem(int id, Engine::RectTransform* target) {
    // With duplicate ids the first entry answers for all of them. An id that is not listed goes
    // straight to the hint.
    const auto entry = std::ranges::find(_reward, id, [](const Entry& one) { return one->SelfData->Id; });
    if (entry == _reward.end() || !ShowOtherItemView(**entry)) onShowHint(id, target);
}

bool DetailWindowView::ShowOtherItemView(const StorageItemBind& entry) {
    const TableManager::ItemSetting& item = *entry.SelfData->BaseData;
    if (EItemType(item.Type) != EItemType::ePART) return false;
    // For a part TargetIndex names a row of the part table, while InitDetailView reads it as a
    // reward number.
    onShowPart({TableManager::PartBaseSettings::Get(item.TargetIndex), item.Quality, 0});
    return true;
}

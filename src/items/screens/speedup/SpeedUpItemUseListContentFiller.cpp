/*
 * Builds the rows for shortening one job and picks items for it automatically. SetScheduleInfo
 * works out which special rows apply and fills the item lists; AddRows turns both into rows. A tap
 * on the automatic row goes through ChooseItems to speedUpAtOnceView, which calls
 * IfNeedAutoRefreshContent if its choice has become too long by the time of confirming. The lists
 * stay as SetScheduleInfo made them while the remaining time runs on, so OnFrame and the choice
 * test them against the time again.
 */
#include "items/screens/speedup/SpeedUpItemUseListContentFiller.h"

#include <algorithm>
#include <limits>

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/log/Debug.h"
#include "core/text/ORVUtility.h"
#include "engine/script/Hotfix.h"
#include "items/ItemSystem.h"
#include "items/StoreNumbers.h"
#include "items/screens/speedup/SpeedUpAtOnceView.h"
#include "jobs/schedules/ScheduleSystem.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/HomeBase.h"
#include "tables/StorageItemBind.h"
#include "tables/items/ItemSettings.h"
#include "tables/items/StoreSettings.h"
#include "ui/hints/HintManager.h"
#include "views/items/StorageItemBindView.h"

using TableManager::ItemSettings;

ENGINE_COMPONENT(SpeedUpItemUseListContentFiller);

namespace {

// With 300 seconds left, an item of 300 fits and one of 301 does not. Refusing items of 0 seconds
// also keeps ChooseItems from dividing by zero.
bool FitsInto(const ItemInfoBind& item, std::int64_t remainingTime) {
    const int seconds = SpeedUpSeconds(item);
    return seconds > 0 && seconds <= remainingTime;
}

}  // namespace

// Which rows there are.

void SpeedUpItemUseListContentFiller::ReadVipFreeTime() {
    HOTFIX(ReadVipFreeTime);
    // Without a player subsystem the earlier value stays, at first 60 seconds.
    if (const auto* const player = GetSubsystem<PlayerSystem>()) _vipFreeTime = player->FreeSpeedUpTime().Value();
}

bool SpeedUpItemUseListContentFiller::IsFreeToFinish() const {
    HOTFIX(IsFreeToFinish);
    // With 60 free seconds this holds from 60 seconds left downwards, not at 61. The job must be
    // set.
    return _scheduleInfo->CanUseVipFreeTime() && _scheduleInfo->RemainingTime() <= _vipFreeTime;
}

void SpeedUpItemUseListContentFiller::SetScheduleInfo(const std::shared_ptr<ScheduleInfoBind>& schedule,
                                                      EItemType itemType, int storeNumber) {
    HOTFIX(SetScheduleInfo, schedule, itemType, storeNumber);
    // Comes before IsFreeToFinish, which compares against this value.
    ReadVipFreeTime();
    _scheduleInfo = schedule;
    // Troop jobs are not held against the time, and so get neither the gold row nor the automatic
    // one. ListItems and HandleAutoSpeedUpData read this flag, so it is set before them.
    _canFilter = schedule->Type != EScheduleType::eTroop;
    _canFinishInstantly = _canFilter && !IsFreeToFinish();
    _canVipFree = schedule->CanUseVipFreeTime();
    if (itemType == EItemType::eUNKNOWN) itemType = ScheduleSystem::GetSpeedUpItemType(schedule->Type);
    ListItems(itemType == EItemType::eUNKNOWN ? nullptr : ItemSettings::GetItemsByItemType(int(itemType)), storeNumber);
    // Counts the items that ListItems has just gathered, so it cannot move above it.
    _canUseAutoSpeedUp = HandleAutoSpeedUpData();
    AddRows();
    _rows.Update();
}

void SpeedUpItemUseListContentFiller::Clear() {
    HOTFIX(Clear);
    _scheduleInfo = nullptr;
    // With these flags down, OnFrame does not touch the job, which is null from here on.
    _canFinishInstantly = _canVipFree = _canUseAutoSpeedUp = false;
    _specifiedItemSettings.clear();
    _generalItemSettings.clear();
    _storeSettings.clear();
    if (speedUpAtOnceView) speedUpAtOnceView->Hide();
    _rows.Show();
}

void SpeedUpItemUseListContentFiller::ListItems(Settings own, int storeNumber) {
    HOTFIX(ListItems, own, storeNumber);
    _specifiedItemSettings.clear();
    _generalItemSettings.clear();
    _storeSettings.clear();
    // Clamped before the cast: a negative time becomes 0, and one too large for an int becomes its
    // maximum instead of wrapping.
    const int enough =
        _canFilter ? int(std::clamp<std::int64_t>(_scheduleInfo->RemainingTime(), 0, std::numeric_limits<int>::max()))
                   : UseItemContentFiller::NoCheck;

    UseItemContentFiller::FilterItemSetting(enough, own, _specifiedItemSettings);
    // Where general speed-ups apply, the offers are general ones from the shop, and storeNumber is
    // not used for them. Otherwise they are of the job's own type, from the given store.
    if (ScheduleSystem::IsUseGeneralSpeedUp(_scheduleInfo->Type)) {
        const Settings general = ItemSettings::GetItemsByItemType(int(EItemType::eSPEED_UP));
        UseItemContentFiller::FilterItemSetting(enough, general, _generalItemSettings);
        UseItemContentFiller::FilterStoreSetting(enough, StoreNumbers::Shop, general, _storeSettings);
    } else {
        UseItemContentFiller::FilterStoreSetting(enough, storeNumber, own, _storeSettings);
    }
    if (!_canFilter) ListItemsWithoutEffect(own, storeNumber);
}

void SpeedUpItemUseListContentFiller::ListItemsWithoutEffect(Settings settings, int storeNumber) {
    HOTFIX(ListItemsWithoutEffect, settings, storeNumber);
    const auto* const items = GetSubsystem<ItemSystem>();
    if (!settings || !items) return;
    for (const TableManager::ItemSetting* const setting : *settings) {
        const auto item = items->GetItem(setting->ItemID);
        // Items with an effect have been through the filters above, and would be listed twice.
        if (!item || setting->ItemEffectSetting()) continue;
        // An item the player holds can be used; one he has run out of is listed only if this store
        // offers it.
        if (item->Amount != 0)
            _specifiedItemSettings.push_back(item);
        else if (const auto* const offer = TableManager::StoreSettings::GetByItemIdAndStoreNum(item->Id, storeNumber))
            _storeSettings.push_back(std::make_shared<StorageItemBind>(item, offer, ""));
    }
}

bool SpeedUpItemUseListContentFiller::HandleAutoSpeedUpData() const {
    HOTFIX(HandleAutoSpeedUpData);
    if (!_canFilter || IsFreeToFinish()) return false;
    const auto fits = [remaining = _scheduleInfo->RemainingTime()](const auto& item) {
        return FitsInto(*item, remaining);
    };
    // Counts kinds, not pieces: ten of a single item make 1, which is too few for the row.
    return std::ranges::count_if(_specifiedItemSettings, fits) + std::ranges::count_if(_generalItemSettings, fits) >= 2;
}

void SpeedUpItemUseListContentFiller::OnFrame() {
    HOTFIX(OnFrame);
    // The free finish has come within reach, so paying gold or items no longer makes sense. The
    // flags change before AddRows, which reads them, and the cleared flag makes this happen once.
    if (_canFinishInstantly && IsFreeToFinish()) {
        _canFinishInstantly = false;
        if (std::exchange(_canUseAutoSpeedUp, false) && speedUpAtOnceView) speedUpAtOnceView->Hide();
        AddRows();
        _rows.Show();
    }
    // As time runs down, fewer items fit. The block above clears this flag, so the rows are not
    // rebuilt twice in a frame.
    if (_canUseAutoSpeedUp && !HandleAutoSpeedUpData()) {
        _canUseAutoSpeedUp = false;
        AddRows();
        _rows.Update();
    }
}

// The automatic choice.

UseItemContentFiller::Items SpeedUpItemUseListContentFiller::AutoSpeedUpCandidates() const {
    HOTFIX(AutoSpeedUpCandidates);
    const std::int64_t remaining = _scheduleInfo->RemainingTime();
    const auto secondsOf = [](const auto& item) { return SpeedUpSeconds(*item); };
    // Has to be in ascending order for lower_bound below. The first loop keeps the order of
    // _specifiedItemSettings, so that list must already run from short to long.
    Items candidates;
    for (const auto& item : _specifiedItemSettings)
        if (FitsInto(*item, remaining)) candidates.push_back(item);
    // Before their equals, so that the items which serve this job alone are spent first.
    for (const auto& item : _generalItemSettings)
        if (FitsInto(*item, remaining))
            candidates.insert(std::ranges::lower_bound(candidates, secondsOf(item), {}, secondsOf), item);
    return candidates;
}

std::optional<SpeedUpChoice> SpeedUpItemUseListContentFiller::ChooseItems() const {
    HOTFIX(ChooseItems);
    const std::int64_t remaining = _scheduleInfo->RemainingTime();
    const Items candidates = AutoSpeedUpCandidates();
    // With 1000 seconds left and 60 free, 940 are to be covered. Two items of 300 leave 340, and
    // five of 60 leave 40. The step at the end adds a sixth, since 900 + 60 is below 1000, and the
    // last 40 seconds fall into the free time.
    std::int64_t uncovered = remaining - (_canVipFree ? _vipFreeTime : 0);
    SpeedUpChoice choice;
    // Runs backwards, from the longest item to the shortest, so that few items cover much of the
    // time.
    for (auto item = candidates.rbegin(); item != candidates.rend(); ++item) {
        const int seconds = SpeedUpSeconds(**item);
        // Limited by what the player holds and by what fits whole. If the free time already
        // exceeds the remaining time, uncovered is negative and the count below 1.
        const auto count = int(std::min<std::int64_t>((*item)->Amount, uncovered / seconds));
        if (count < 1) continue;
        choice.emplace_back(*item, count);
        uncovered -= std::int64_t(count) * seconds;
    }
    if (!_canVipFree) return choice;
    // Has to be ruled out before front() is called below.
    if (candidates.empty()) {
        Debug::LogError("should not happened!!! if (lastUseItem == null)");
        return std::nullopt;
    }

    // One more of the smallest reaches into the free time.
    const auto& smallest = candidates.front();
    if (SpeedUpSeconds(choice) + SpeedUpSeconds(*smallest) < remaining) {
        // The loop ends on the smallest item, so if that was chosen it is the last entry.
        // Otherwise it joins with 0, which the next line raises to 1.
        if (choice.empty() || choice.back().first != smallest) choice.emplace_back(smallest, 0);
        choice.back().second = std::min(choice.back().second + 1, smallest->Amount);
    }
    return choice;
}

void SpeedUpItemUseListContentFiller::OnAutoSpeedUpClick() {
    HOTFIX(OnAutoSpeedUpClick);
    // The second test covers a tap that arrives before OnFrame has taken the row away.
    if (!_scheduleInfo || (_canFinishInstantly && IsFreeToFinish())) return;
    if (speedUpAtOnceView && speedUpAtOnceView->IsShowing()) return;
    const std::optional<SpeedUpChoice> choice = ChooseItems();
    if (!choice) return;
    if (!speedUpAtOnceView) return LogUnshownChoice(*choice);
    // The view gets its own copy of the choice, and the callback for the case that time has
    // overtaken it.
    speedUpAtOnceView->InitView(_scheduleInfo, *choice,
                                {this, &SpeedUpItemUseListContentFiller::IfNeedAutoRefreshContent});
}

void SpeedUpItemUseListContentFiller::LogUnshownChoice(const SpeedUpChoice& choice) const {
    HOTFIX(LogUnshownChoice, choice);
    Debug::LogError("should not happened!!! if (speedUpAtOnceView != null)");
    Debug::LogErrorFormat("OnAutoSpeedUpClick total Time {0} vip free : {1}", _scheduleInfo->RemainingTime(),
                          _vipFreeTime);
    for (const auto& [item, count] : choice)
        Debug::LogErrorFormat("try use {0} count : {1} value1 : {2}", item->Id, count, SpeedUpSeconds(*item));
}

void SpeedUpItemUseListContentFiller::IfNeedAutoRefreshContent() {
    HOTFIX(IfNeedAutoRefreshContent);
    auto* const items = GetSubsystem<ItemSystem>();
    if (!_scheduleInfo || !items) return;
    // Chosen from the time left now, so unlike the choice the view held, this one fits again.
    if (const std::optional<SpeedUpChoice> choice = ChooseItems())
        items->SendUseItem(_scheduleInfo->UId, *choice);
    else
        HintManager::PushHintMessage("{AutoUse_6}");
}

// How the rows look.

void SpeedUpItemUseListContentFiller::AddRows() {
    HOTFIX(AddRows);
    // The three flags decide on the special rows, so whoever changes one must call AddRows again
    // and then show or update the rows.
    if (_canFinishInstantly) _rows.Add(*rowTemplate, [this](StorageItemBindView& row) { ShowFinishRow(row); });
    if (_canVipFree) _rows.Add(*rowTemplate, [this](StorageItemBindView& row) { ShowFreeRow(row); });
    if (_canUseAutoSpeedUp) _rows.Add(*rowTemplate, [this](StorageItemBindView& row) { ShowAutoRow(row); });
    AddItems(_specifiedItemSettings);
    AddItems(_generalItemSettings);
    _rows.Add(*rowTemplate, _storeSettings,
              [this](StorageItemBindView& row, const std::shared_ptr<StorageItemBind>& offer) {
                  PrepareItemRow(row);
                  row.InitView(offer, false);
              });
}

void SpeedUpItemUseListContentFiller::AddItems(const Items& items) {
    HOTFIX(AddItems, items);
    _rows.Add(*rowTemplate, items, [this](StorageItemBindView& row, const std::shared_ptr<ItemInfoBind>& item) {
        PrepareItemRow(row);
        row.InitView(item, ItemInfoBindView::NoNeed, true);
    });
}

void SpeedUpItemUseListContentFiller::ShowFinishRow(StorageItemBindView& row) {
    HOTFIX(ShowFinishRow, row);
    ShowSpecialRow(row, goldSprite, "{UI_Storage_ItemInfo_remainingtime_5}", "{UI_Storage_ItemInfo_remainingtime_5}",
                   onFinishClick);
    // Set before the refresh below, which writes the price through this reference.
    _goldFinishItem = &row;
    _lastRequireGold = -1;  // so that this row gets its price
    RefrhesSpecilaItemContent();
}

void SpeedUpItemUseListContentFiller::ShowFreeRow(StorageItemBindView& row) {
    HOTFIX(ShowFreeRow, row);
    ShowSpecialRow(row, vipSprite, "{UI_Storage_Btn_FreeSpeedUp_1}", "{UI_Storage_Btn_FreeSpeedUp_1}", onVIPFreeClick);
    _vipFreeItem = &row;
    RefrhesSpecilaItemContent();
    row.SwitchOwnState(-1);
    row.SetAvailableUse(true);
}

void SpeedUpItemUseListContentFiller::ShowAutoRow(StorageItemBindView& row) {
    HOTFIX(ShowAutoRow, row);
    ShowSpecialRow(row, autoSpeedUpSprite, "{AutoUse_1}", "{AutoUse_3}",
                   {this, &SpeedUpItemUseListContentFiller::OnAutoSpeedUpClick});
    row.SetDesc("{AutoUse_2}");
    row.SwitchOwnState(-1);
    row.SetAvailableUse(true);
}

void SpeedUpItemUseListContentFiller::ShowSpecialRow(StorageItemBindView& row,
                                                     const std::shared_ptr<Engine::Sprite>& icon,
                                                     const std::string& name, const std::string& caption,
                                                     const Engine::Callback<void(int)>& onClick) const {
    HOTFIX(ShowSpecialRow, row, icon, name, caption, onClick);
    row.Clear();
    row.Show();
    row.SetIcon(icon);
    row.SetName(name);
    row.SetButtonStringDisplay(caption);
    row.SetButtonState(int(StorageItemBindView::EButtonState::None));
    // Both buttons get the same callback, so it does not matter which of them the row shows.
    row.onUseClick = row.onBuyClick = onClick;
}

// Special rows are made from the same template with other callbacks, captions and states. Setting
// them all here keeps an item row from carrying over any of those.
void SpeedUpItemUseListContentFiller::PrepareItemRow(StorageItemBindView& row) const {
    HOTFIX(PrepareItemRow, row);
    row.onUseClick = onUseClick;
    row.onBuyClick = onBuyClick;
    row.SetButtonStringDisplay("{UI_Storage_ItemInfo_use_1}");
    row.SwitchOwnState(int(StorageItemBindView::EOwnState::Own));
    row.SetButtonState(int(StorageItemBindView::EButtonState::None));
}

void SpeedUpItemUseListContentFiller::RefrhesSpecilaItemContent() {
    HOTFIX(RefrhesSpecilaItemContent);
    if (!_scheduleInfo) return;
    const int price = _scheduleInfo->RemainingTimeToGold();
    // The price is written only when it changes, and remembered only while there is a row to show
    // it.
    if (_goldFinishItem && std::exchange(_lastRequireGold, price) != price) _goldFinishItem->SetPrice(price);
    RefreshVIPFreeItem();
}

void SpeedUpItemUseListContentFiller::RefreshVIPFreeItem() {
    HOTFIX(RefreshVIPFreeItem);
    if (!_vipFreeItem) return;
    using enum StorageItemBindView::EButtonState;
    // With 100 seconds left and 60 free, the button stays locked and shows a wait of 40. From 60
    // seconds left it is free.
    const std::int64_t wait = _scheduleInfo->RemainingTime() - _vipFreeTime;
    _vipFreeItem->SetDesc(wait > 0 ? "{UI_Storage_Btn_FreeSpeedUp_2}" + ORVUtility::SecondsToFullRemainingString(wait)
                                   : "{UI_Storage_Btn_FreeSpeedUp_3}");
    _vipFreeItem->SetButtonState(int(wait > 0 ? Lock : Free));
}

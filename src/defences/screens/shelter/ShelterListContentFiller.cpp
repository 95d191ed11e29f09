/*
 * Holds the player's choice of ships to hide as a map from ship id to amount and shows it as rows,
 * a total and the state of two buttons. A change in one row comes back through
 * OnSelectedShipAmountChanged, which updates the map, the totals and the room left in the shown
 * rows without filling them anew. Changes to the stacks or to the whole choice go through Refresh,
 * which fills the rows from the map. Confirming turns the map into a request with the duration
 * from the ShelterTimeGroup.
 */
#include "defences/screens/shelter/ShelterListContentFiller.h"

#include <algorithm>
#include <numeric>
#include <ranges>

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/text/ORVUtility.h"
#include "core/types/Saturate.h"
#include "defences/screens/shelter/ShelterListItem.h"
#include "defences/screens/shelter/ShelterSorter.h"
#include "defences/screens/shelter/ShelterTimeGroup.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Button.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/Battles.h"
#include "services/localisation/LanguageSwitcher.h"
#include "services/localisation/LocalizationManager.h"
#include "ships/ShipSystem.h"
#include "ui/hints/HintManager.h"
#include "ui/lists/ListScrollRect.h"
#include "ui/text/UITextHandler.h"

ENGINE_COMPONENT(ShelterListContentFiller);

// Needs SetShipDatas and SetShelterCount before it: the first supplies the stacks to choose from,
// the second fills the map when ships are hidden. QuickSelect clears a choice that is there, so it
// may only run on an empty map.
void ShelterListContentFiller::Begin() {
    HOTFIX(Begin);
    if (_selectedShipIdToAmountDic.empty()) QuickSelect();
}

// What is chosen.

void ShelterListContentFiller::SetShipDatas(Ships ships) {
    HOTFIX(SetShipDatas, ships);
    _shipDatas = std::move(ships);
    ShelterSorter::Sort(_sortOrder, _shipDatas);
    // A kind that is gone loses its choice, and one that has shrunk is cut: of 500 chosen with 300
    // ships left, 300 stay chosen.
    std::map<int, int> kept;
    for (const auto& stack : _shipDatas)
        if (const auto chosen = _selectedShipIdToAmountDic.find(stack->ShipId);
            chosen != _selectedShipIdToAmountDic.end())
            kept[stack->ShipId] = std::min(chosen->second, stack->Count());
    _selectedShipIdToAmountDic = std::move(kept);
    Refresh();
}

void ShelterListContentFiller::SetShelterCount(const ShipSet& hidden) {
    HOTFIX(SetShelterCount, hidden);
    // An empty set must not clear the map, because the window calls this on each refresh, also
    // while the player is still choosing.
    if (!hidden.IsAnyShip()) return;
    _selectedShipIdToAmountDic.clear();
    for (const auto& [shipId, stack] : hidden) _selectedShipIdToAmountDic[shipId] = stack->Count();
    Refresh();
}

void ShelterListContentFiller::OnSelectedShipAmountChanged(int shipId, int amount) {
    HOTFIX(OnSelectedShipAmountChanged, shipId, amount);
    // An amount of 0 stays in the map as an entry. A map that is not empty can therefore still
    // mean that nothing is chosen, which is why other methods look at the sum or skip amounts
    // below 1.
    _selectedShipIdToAmountDic[shipId] = amount;
    UpdateShelterView();
    // The changed row already shows its amount, but the room left has changed for all rows, this
    // one included.
    SetRemainShipCount();
}

void ShelterListContentFiller::QuickSelect() {
    HOTFIX(QuickSelect);
    const bool isAnyChosen = SelectedCount() > 0;
    _selectedShipIdToAmountDic.clear();
    // With ships chosen, nothing is left to give out and the loop leaves the map empty, so the
    // same button also cancels. Otherwise the stacks are served in their sorted order: a capacity
    // of 1,000 with stacks of 700 and 600 gives 700 and 300.
    int left = isAnyChosen ? 0 : std::max(Capacity(), 0);
    for (const auto& stack : _shipDatas) {
        const int amount = std::min(stack->Count(), left);
        if (amount > 0) _selectedShipIdToAmountDic[stack->ShipId] = amount;
        left -= amount;
    }
    Refresh();
}

int ShelterListContentFiller::Capacity() const {
    HOTFIX(Capacity);
    const auto* const player = GetSubsystem<PlayerSystem>();
    return player ? player->MaxHidArmySizeAdd().Value() : 0;
}

// Adds in 64 bits, since the amounts of several stacks together can exceed an int.
std::int64_t ShelterListContentFiller::SelectedCount() const {
    HOTFIX(SelectedCount);
    const auto amounts = std::views::values(_selectedShipIdToAmountDic);
    return std::accumulate(amounts.begin(), amounts.end(), std::int64_t(0));
}

int ShelterListContentFiller::RemainCount() const {
    HOTFIX(RemainCount);
    // The difference is 64 bits wide too and is brought back to int only here. A capacity of 1,000
    // with 1,200 chosen gives -200.
    return Core::Saturate(Capacity() - SelectedCount());
}

void ShelterListContentFiller::OnClickConfirm() {
    HOTFIX(OnClickConfirm);
    std::vector<std::shared_ptr<Wire::ShipInfo>> army;
    for (const auto& [shipId, amount] : _selectedShipIdToAmountDic) {
        // Rows that were put back to 0 are still in the map and must not become stacks of the
        // request.
        if (amount < 1) continue;
        Wire::ShipInfo& stack = *army.emplace_back(std::make_shared<Wire::ShipInfo>());
        stack.nShipId = shipId;
        stack.nCount = amount;
    }
    if (army.empty()) return HintManager::PushHintMessage("{Shelter_Msg_Select}");
    if (auto* const ships = GetSubsystem<ShipSystem>()) ships->RequestHideShip(army, ShelterTimeGroup->GetTime());
}

// What is shown.

void ShelterListContentFiller::ChangeSortOrder() {
    HOTFIX(ChangeSortOrder);
    // The totals do not depend on the order, so only the rows are shown again. The next
    // QuickSelect does depend on it, as it starts from the top.
    _sortOrder = -_sortOrder;
    ShelterSorter::Sort(_sortOrder, _shipDatas);
    ShowShips();
}

void ShelterListContentFiller::Refresh() {
    HOTFIX(Refresh);
    UpdateShelterView();
    ShowShips();
}

void ShelterListContentFiller::ShowShips() {
    HOTFIX(ShowShips);
    _rows.Update(*itemTemplate, _shipDatas, [this](ShelterListItem& row, const std::shared_ptr<ShipSetInfo>& stack) {
        const auto chosen = _selectedShipIdToAmountDic.find(stack->ShipId);
        row.SetData(stack, chosen == _selectedShipIdToAmountDic.end() ? 0 : chosen->second, RemainCount());
    });
}

void ShelterListContentFiller::UpdateShelterView() {
    HOTFIX(UpdateShelterView);
    const std::int64_t selected = SelectedCount();
    const std::string count = ORVUtility::ConvertIntToStringWithCommas(selected);
    ShipInShelterCountText->SetText(Localization::LocalizationManager::GetTextValue("{Shelter_HideTitle}", {count}));
    ShipInShelterCountText2->SetText(count);
    // The label follows the same test as QuickSelect: it offers to choose while the sum is 0 and
    // to cancel otherwise.
    QuickText->SetStringKey(selected < 1 ? "Shelter_FastChoose" : "UI_Storage_ItemInfo_cancel_1");
    ConfirmButton->SetInteractable(selected > 0);
    NoShipMessage->SetActive(_shipDatas.empty());
    QuickButton->SetInteractable(!_shipDatas.empty());
}

void ShelterListContentFiller::SetRemainShipCount() {
    HOTFIX(SetRemainShipCount);
    const int remain = RemainCount();
    for (ShelterListItem* const row : _rows.Shown<ShelterListItem>()) row->SetRemainValue(remain);
}

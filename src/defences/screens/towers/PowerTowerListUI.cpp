/*
 * Collects, sorts and lays out the finished towers for the windows derived from it. A subclass
 * takes its list from FinishedTowers and passes it to ShowTowers, which splits it into rows and
 * lets FillRow fill the cards. An update event leads to the virtual Refresh; OnShow does not call
 * it, so a subclass has to.
 */
#include "defences/screens/towers/PowerTowerListUI.h"

#include <algorithm>
#include <ranges>

#include "app/subsystems/SystemManagerExtension.h"
#include "defences/screens/towers/PowerTowerInfoItem.h"
#include "defences/screens/towers/PowerTowerSubPanel.h"
#include "engine/script/Hotfix.h"
#include "events/catalogue/CityDefenceEvents.h"
#include "tables/base/PowerTowerSettings.h"

ENGINE_COMPONENT(PowerTowerListUI);

void PowerTowerListUI::OnShow() {
    HOTFIX(OnShow);
    onShowEvent.Raise();  // without a lesson of the tutorial
    subPanel->Hide();
    RegisterListener<OnPowerTowerListUpdateEvent>([this] { OnPowerTowerListUpdate(); });
}

void PowerTowerListUI::OnHide() {
    HOTFIX(OnHide);
    UIRootHandler::OnHide();
    UnregisterAllEvent();
}

void PowerTowerListUI::OnPowerTowerListUpdate() {
    HOTFIX(OnPowerTowerListUpdate);
    Refresh();
}

void PowerTowerListUI::OnBackClick() {
    HOTFIX(OnBackClick);
    DestroyUI();
}

int PowerTowerListUI::SpaceToPlaceOn() const {
    HOTFIX(SpaceToPlaceOn);
    return PowerTowerInfoItem::NoSpace;
}

PowerTowerListUI::Towers PowerTowerListUI::FinishedTowers() {
    HOTFIX_STATIC(PowerTowerListUI, FinishedTowers);
    Towers finished;
    if (const auto* const towers = GetSubsystem<PowerTowerSystem>()) towers->GetProducedPowerTower(finished);
    // The comparison below dereferences Setting(), so this must come before the sort.
    PowerTowerViews::KeepKnown(finished);
    // A new level 2 stands before an old level 9. Towers equal in both keep the system's order.
    std::ranges::stable_sort(finished, [](const auto& left, const auto& right) {
        if (left->IsNew() != right->IsNew()) return left->IsNew();
        return left->Setting()->Level > right->Setting()->Level;
    });
    return finished;
}

void PowerTowerListUI::ShowTowers(Towers towers) {
    HOTFIX(ShowTowers, towers);
    // FillRow reads the member, so it must be replaced before the rows are updated.
    _currentShowingPowerTowerInfos = std::move(towers);
    const std::size_t perRow = towerBtnTemplate->items.Size();
    // Rounds up: 7 towers at 3 per row give (7 + 2) / 3 = 3 rows.
    const auto rowCount = int((_currentShowingPowerTowerInfos.size() + perRow - 1) / perRow);
    _rows.Update(*towerBtnTemplate, std::views::iota(0, rowCount),
                 [this](PowerTowerInfoRow& row, int index) { FillRow(row, index); });
    nothingHint->SetActive(_currentShowingPowerTowerInfos.empty());
}

void PowerTowerListUI::FillRow(PowerTowerInfoRow& row, int index) const {
    HOTFIX(FillRow, row, index);
    // With 3 cards per row, row 2 starts at tower 6; of 7 towers it shows one and hides its other
    // two cards.
    std::size_t next = std::size_t(index) * row.items.Size();
    for (auto& card : row.items) {
        const bool isUsed = next < _currentShowingPowerTowerInfos.size();
        card->GetObject().SetActive(isUsed);
        if (isUsed) card->SetPowerTowerInfo(_currentShowingPowerTowerInfos[next++], SpaceToPlaceOn());
    }
}

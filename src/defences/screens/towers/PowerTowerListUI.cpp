#include "defences/screens/towers/PowerTowerListUI.h"

#include <algorithm>

#include "app/subsystems/SystemManagerExtension.h"
#include "defences/screens/towers/PowerTowerInfoItem.h"
#include "defences/screens/towers/PowerTowerSubPanel.h"
#include "engine/script/Hotfix.h"
#include "events/catalogue/CityDefenceEvents.h"
#include "tables/base/PowerTowerSettings.h"
#include "ui/lists/ListScrollRect.h"

ENGINE_COMPONENT(PowerTowerListUI);

void PowerTowerListUI::OnShow() {
    HOTFIX(OnShow);
    onShowEvent.Raise();  // without a lesson of the tutorial
    towerBtnTemplate->GetObject().SetActive(false);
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
    PowerTowerViews::KeepKnown(finished);
    std::ranges::stable_sort(finished, [](const auto& left, const auto& right) {
        if (left->IsNew() != right->IsNew()) return left->IsNew();
        return left->Setting()->Level > right->Setting()->Level;
    });
    return finished;
}

void PowerTowerListUI::ShowTowers(Towers towers) {
    HOTFIX(ShowTowers, towers);
    _currentShowingPowerTowerInfos = std::move(towers);
    listScrollRect->RefreshContent();
    nothingHint->SetActive(_currentShowingPowerTowerInfos.empty());
}

int PowerTowerListUI::GetItemCount() {
    HOTFIX(GetItemCount);
    const std::size_t perRow = towerBtnTemplate->items.Size();
    return int((_currentShowingPowerTowerInfos.size() + perRow - 1) / perRow);
}

Engine::SceneObject* PowerTowerListUI::GetListItem(int index, int itemType, Engine::SceneObject* obj) {
    HOTFIX(GetListItem, index, itemType, obj);
    if (!obj) obj = &towerBtnTemplate->GetObject().Clone(&listScrollRect->content->GetObject());
    std::size_t next = std::size_t(index) * towerBtnTemplate->items.Size();
    for (auto& card : obj->Get<PowerTowerInfoRow>()->items) {
        const bool isUsed = next < _currentShowingPowerTowerInfos.size();
        card->GetObject().SetActive(isUsed);
        if (isUsed) card->SetPowerTowerInfo(_currentShowingPowerTowerInfos[next++], SpaceToPlaceOn());
    }
    return obj;
}

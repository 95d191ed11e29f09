/*
 * Shows the towers that can be produced, by type, or the progress of the running production.
 * Refresh runs on opening and on a tower list update; it sets the count, the job display and the
 * build buttons, then refills the current tab. A tab change goes directly to ShowTowerByType,
 * which skips a type already shown. OnFrame only moves the progress along.
 */
#include "defences/screens/towers/PowerTowerProduceUI.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "defences/screens/towers/PowerTowerSettingItem.h"
#include "defences/screens/towers/PowerTowerSubPanel.h"
#include "engine/script/Hotfix.h"
#include "events/catalogue/CityDefenceEvents.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/base/PowerTowerSettings.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "ui/text/UITextHandler.h"

ENGINE_COMPONENT(PowerTowerProduceUI);

void PowerTowerProduceUI::OnShow() {
    HOTFIX(OnShow);
    onShowEvent.Raise();  // without a lesson of the tutorial
    subPanel->Hide();
    RegisterListener<OnPowerTowerListUpdateEvent>([this] { OnPowerTowerListUpdate(); });
    Refresh();
}

void PowerTowerProduceUI::OnHide() {
    HOTFIX(OnHide);
    UIRootHandler::OnHide();
    UnregisterAllEvent();
}

void PowerTowerProduceUI::OnPowerTowerListUpdate() {
    HOTFIX(OnPowerTowerListUpdate);
    Refresh();
}

void PowerTowerProduceUI::Refresh() {
    HOTFIX(Refresh);
    const auto* const towers = GetSubsystem<PowerTowerSystem>();
    if (!towers) return;
    // This is not the count that the limit is checked against: PowerTowerSettingItem uses
    // TotalTowerCount for that.
    totalTowerAmountText->SetText(Core::Format("{0:#,0}/{1:#,0}", towers->TowerCountWithoutProducing(),
                                               TableManager::ParameterSettings::SingleSetting().MaxPowerTowerCount));
    const auto job = PowerTowerJobView::Running();
    _production.Show(job);
    buildBtnsRoot->SetActive(!job);

    // ShowTowerByType returns early for the current type, so resetting it to Max first forces the
    // cards to be refilled. The tab stays the same, or becomes Fight on the first opening.
    const PowerTowerType shown = std::exchange(_currentPowerTowerType, PowerTowerType::Max);
    ShowTowerByType(shown == PowerTowerType::Max ? PowerTowerType::Fight : shown);
}

void PowerTowerProduceUI::OnTabChanged() {
    HOTFIX(OnTabChanged);
    if (const auto chosen = _tabs.Chosen()) ShowTowerByType(*chosen);
}

void PowerTowerProduceUI::ShowTowerByType(PowerTowerType type) {
    HOTFIX(ShowTowerByType, type);
    if (type == _currentPowerTowerType) return;
    _currentPowerTowerType = type;
    const auto* const rows = TableManager::PowerTowerSettings::GetByTowerType(int(type));
    const std::size_t count = rows ? rows->size() : 0;
    // Surplus slots are hidden: with 3 rows and 5 slots, slots 3 and 4 are switched off. A type
    // without rows hides them all.
    for (std::size_t slot = 0; slot < towerItems.Size(); ++slot) {
        towerItems[slot]->GetObject().SetActive(slot < count);
        if (slot < count) towerItems[slot]->SetTowerSetting(*(*rows)[slot]);
    }
    static constexpr const char* Tips[] = {"{PowerTower_Battle_Info}", "{PowerTower_Defense_Info}",
                                           "{PowerTower_Economy_Info}", "{PowerTower_Other_Info}"};
    // Fight maps to 0, the next type to 1 and so on, so the types must follow each other in the
    // order of the tips.
    tipText->SetStringKey(Tips[int(type) - int(PowerTowerType::Fight)]);
}

void PowerTowerProduceUI::OnFrame() {
    HOTFIX(OnFrame);
    _production.Follow();
}

void PowerTowerProduceUI::OnCanelClick() {
    HOTFIX(OnCanelClick);
    PowerTowerJobView::Cancel(*this);
}

void PowerTowerProduceUI::OnSpeedUpClick() {
    HOTFIX(OnSpeedUpClick);
    _production.SpeedUp();
}

void PowerTowerProduceUI::OnBackClick() {
    HOTFIX(OnBackClick);
    DestroyUI();
}

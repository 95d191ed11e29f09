/*
 * Shows for each tower space what stands there, along with the running production. OnShow picks
 * the space to highlight and calls Refresh, which a tower list update repeats until OnHide removes
 * the listener. Refresh matches the placed towers to the area buttons by space id. OnFrame keeps
 * the essence amount and the progress current in between, and the click handlers open other
 * windows or act on the production job.
 */
#include "defences/screens/towers/PowerTowerMainUI.h"

#include <algorithm>

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "base/model/BuildingSystem.h"
#include "core/config/ConstantDefine.h"
#include "defences/screens/towers/PowerTowerAreaButton.h"
#include "defences/towers/PowerTowerEquipUiInitData.h"
#include "engine/script/Hotfix.h"
#include "events/catalogue/CityDefenceEvents.h"
#include "items/ItemSystem.h"
#include "jobs/schedules/ScheduleInfoBind.h"
#include "ui/numbers/AmountText.h"
#include "ui/windows/UIManager.h"

ENGINE_COMPONENT(PowerTowerMainUI);

void PowerTowerMainUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    RegisterListener<OnPowerTowerListUpdateEvent>([this] { OnPowerTowerUpdate(); });
    const auto* const data = Engine::DataAs<PowerTowerEquipUiInitData>(InitData());
    // Without data the first area button supplies the space, so the list needs at least one.
    _currentFocusSpaceId = data ? data->spaceId : areaBtns[0]->spaceId;
    const auto* const items = GetSubsystem<ItemSystem>();
    _powerEssenceItem = items ? items->GetItem(ConstantDefine::PowerEssenceId) : nullptr;
    Refresh();
}

void PowerTowerMainUI::OnHide() {
    HOTFIX(OnHide);
    UIRootHandler::OnHide();
    UnregisterAllEvent();
}

void PowerTowerMainUI::OnPowerTowerUpdate() {
    HOTFIX(OnPowerTowerUpdate);
    Refresh();
}

void PowerTowerMainUI::Refresh() {
    HOTFIX(Refresh);
    const auto* const towers = GetSubsystem<PowerTowerSystem>();
    const auto* const buildings = GetSubsystem<BuildingSystem>();
    if (!towers || !buildings) return;
    const auto job = PowerTowerJobView::Running();
    // A job whose time has run out counts as none here, even if Running still returns it.
    _production.Show(job && job->RemainingTime() > 0 ? job : nullptr);

    towers->GetPlacedPowerTower(_cachedList);
    PowerTowerViews::KeepKnown(_cachedList);
    for (auto& button : areaBtns) {
        button->ShowSelect(button->spaceId == _currentFocusSpaceId);
        const auto placed = std::ranges::find(_cachedList, button->spaceId.Get(), &PowerTowerInfo::SpaceId);
        // Three cases: a tower is shown, a space known to BuildingSystem but without a tower is
        // cleared, and a space without info is locked.
        if (placed != _cachedList.end())
            button->SetTowerInfo(*placed);
        else if (buildings->GetSpaceInfo(button->spaceId))
            button->Clear();
        else
            button->Lock();
    }
}

void PowerTowerMainUI::OnFrame() {
    HOTFIX(OnFrame);
    if (_powerEssenceItem) powerEssenceAmountText->SetAmount(_powerEssenceItem->Amount);
    _production.Follow();
}

void PowerTowerMainUI::OnProduceClick() {
    HOTFIX(OnProduceClick);
    UIManager::Instance()->Show(UIName::PowerTowerProduceUI);
}

void PowerTowerMainUI::OnStorageClick() {
    HOTFIX(OnStorageClick);
    UIManager::Instance()->Show(UIName::PowerTowerStorageUI);
}

void PowerTowerMainUI::OnCancelClick() {
    HOTFIX(OnCancelClick);
    PowerTowerJobView::Cancel(*this);
}

void PowerTowerMainUI::OnSpeedUpClick() {
    HOTFIX(OnSpeedUpClick);
    _production.SpeedUp();
}

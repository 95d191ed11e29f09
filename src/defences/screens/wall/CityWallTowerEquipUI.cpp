/*
 * Runs a window with two views, one for the ammunition and one for choosing the tower of a place.
 * A click on a place leads through SelectTower to the select view, whose choice comes back to
 * OnSelectTowerType and goes out as the types of all four places. Nothing is redrawn at that
 * point: the towers change on screen when a tower or tech event calls RefreshTower. The ammunition
 * is drawn by RefreshAmmo on its event and about once a second by OnFrame in between.
 */
#include "defences/screens/wall/CityWallTowerEquipUI.h"

#include <algorithm>
#include <array>

#include "app/CommonNames.h"
#include "base/camera/MainSceneUtility.h"
#include "base/model/MainUIEvents.h"
#include "core/config/ConstantDefine.h"
#include "core/text/ORVUtility.h"
#include "defences/screens/wall/TowerInfoBindView.h"
#include "defences/screens/wall/TowerSelectView.h"
#include "defences/wall/CityWallOrComplaint.h"
#include "engine/script/Hotfix.h"
#include "events/catalogue/CityDefenceEvents.h"
#include "events/catalogue/TechEvents.h"
#include "items/SpeedUpItemUiInitData.h"
#include "protocol/messages/HomeBase.h"
#include "protocol/messages/WorldMap.h"
#include "tables/base/TowerSettings.h"
#include "tables/items/ItemTypes.h"
#include "ui/switches/SceneObjectSwitch.h"
#include "ui/windows/UIManager.h"

ENGINE_COMPONENT(CityWallTowerEquipUI);

namespace {

/// By place.
std::array<int, 4> TowerTypes(const CityWallSystem& wall) {
    // An empty place counts as type 0, so the array has an entry for each place and index 0 stands
    // for place 1.
    const auto typeOf = [](const CityWallSystem::Tower& tower) { return tower ? tower->type.Value() : 0; };
    return {typeOf(wall.Tower1()), typeOf(wall.Tower2()), typeOf(wall.Tower3()), typeOf(wall.Tower4())};
}

}  // namespace

void CityWallTowerEquipUI::OnShow() {
    HOTFIX(OnShow);
    RegisterListener<NotifyAmmoRefresh>(&CityWallTowerEquipUI::RefreshAmmo);
    RegisterListener<NotifyTowerRefresh>(&CityWallTowerEquipUI::RefreshTower);
    RegisterListener<NotifyTechRefresh>(&CityWallTowerEquipUI::RefreshTower);
    for (int place = 1; place <= int(towers.Size()); ++place) {
        // Places count from 1 and the list from 0: place 1 is towers[0].
        TowerInfoBindView& tower = *towers[std::size_t(place - 1)];
        tower.nowId = place;
        tower.clickOnItem = {this, &CityWallTowerEquipUI::SelectTower};
    }
    selectView->onSelectType = {this, &CityWallTowerEquipUI::OnSelectTowerType};
    selectView->ResetContent();
    titleDisplay.Raise("{UI_Gate_10027}");
    // Opened without data of this type, the window starts with the ammunition.
    const auto* const data = Engine::DataAs<UIInitData>(root->InitData());
    ShowView(data ? data->ViewType : EViewType::AmmoStateView);
    // Both refreshes look up the wall themselves; checking it here first avoids asking twice in
    // vain when there is none.
    if (CityWallOrComplaint()) {
        RefreshAmmo();
        RefreshTower();
    }
    SendEvent(MainUIActiveEvent::Allocate(false), true);
}

void CityWallTowerEquipUI::OnHide() {
    HOTFIX(OnHide);
    UnregisterAllEvent();
    SendEvent(MainUIActiveEvent::Allocate(true), true);
}

void CityWallTowerEquipUI::OnBack() {
    HOTFIX(OnBack);
    // Going back takes two steps: from the choice of a tower it only changes the view and resets
    // the select view, and the window closes on the next call.
    if (_view == EViewType::TowerSelectView) {
        titleDisplay.Raise("{UI_Gate_10027}");
        ShowView(EViewType::AmmoStateView);
        return selectView->ResetContent();
    }
    MainSceneUtility::MoveCameraToBuildingSpaceByBuildingId(ConstantDefine::GateId, true, false,
                                                            UIName::BuildingFocusUI);
    root->DestroyUI();
}

void CityWallTowerEquipUI::ShowView(EViewType view) {
    HOTFIX(ShowView, view);
    _view = view;
    viewSwitcher->Switch(int(view));
}

// The towers.

void CityWallTowerEquipUI::SelectTower(int place) {
    HOTFIX(SelectTower, place);
    titleDisplay.Raise("{UI_Gate_10033}");
    ShowView(EViewType::TowerSelectView);
    selectView->InitView(place);
    CameraGoToTower(place);
}

void CityWallTowerEquipUI::CameraGoToTower(int place) {
    HOTFIX(CameraGoToTower, place);
    MainSceneUtility::MoveCameraToCityWallTowerPosition(place, true, true);
}

void CityWallTowerEquipUI::RefreshTower() {
    HOTFIX(RefreshTower);
    CityWallSystem* const wall = CityWallOrComplaint();
    if (!wall) return;
    // The select view gets the same map of unlocked levels that the places are drawn from below,
    // so the two agree.
    const auto& unlocked = selectView->TowerTypeToMaxLVSetting = wall->GetTowerMaxLevel();
    const auto types = TowerTypes(*wall);
    for (std::size_t index = 0; index < types.size(); ++index) {
        // A type that the map lacks gives null: its place is drawn empty and its id becomes 0.
        const auto found = unlocked.find(types[index]);
        const auto* const tower = found == unlocked.end() ? nullptr : found->second;
        towers[index]->InitView(tower);
        selectView->towerIds[index] = tower ? tower->TowerID : 0;
    }
    // Has to follow the loop, as the select view's ids and levels are complete only now.
    selectView->RefreshContent();
}

void CityWallTowerEquipUI::OnSelectTowerType(int place, int type) {
    HOTFIX(OnSelectTowerType, place, type);
    CityWallSystem* const wall = CityWallOrComplaint();
    if (!wall) return;
    auto types = TowerTypes(*wall);
    if (place >= 1 && place <= int(types.size())) {
        // Choosing the type that already stands there clears the place. From {2, 0, 3, 1}, type 2
        // at place 1 sends {0, 0, 3, 1}, while type 4 sends {4, 0, 3, 1}.
        int& chosen = types[std::size_t(place - 1)];
        chosen = chosen == type ? 0 : type;
    }
    wall->SendTowerSetting(types[0], types[1], types[2], types[3]);
}

// The ammunition.

void CityWallTowerEquipUI::RefreshAmmo() {
    HOTFIX(RefreshAmmo);
    const CityWallSystem* const wall = CityWallOrComplaint();
    if (!wall) return;
    const AmmoBind& ammo = wall->Ammo();
    SetStepping(ammo.state != EAmmoState::eFull);
    stateSwitcher->Switch(int(ammo.state));
    ShowCount(ammo.Count(), ammo.maxCount);
    maxValueDisplayString.Raise(ORVUtility::ConvertIntToStringWithCommas(ammo.maxCount));
    remainTimeDisplayString.Raise(ammo.remainTime());
    // The texts are fresh, so OnFrame waits a full interval before it raises them again.
    _timer = 0;
}

void CityWallTowerEquipUI::ShowCount(int count, int maxCount) {
    HOTFIX(ShowCount, count, maxCount);
    // Kept before the cap at maxCount, since OnFrame compares it with the raw Count().
    _lastCount = count;
    // It grows on until the server's next record.
    const int shown = std::min(count, maxCount);
    nowValueDisplayString.Raise(ORVUtility::ConvertIntToStringWithCommas(shown));
    // 250 of 1000 gives 0.25; a maximum of 0 gives 0 instead of a division by zero.
    nowValueDisplayFloat.Raise(maxCount > 0 ? float(shown) / float(maxCount) : 0);
}

void CityWallTowerEquipUI::OnFrame() {
    HOTFIX(OnFrame);
    const auto* const wall = GetSubsystem<CityWallSystem>();
    // Without a wall the stepping ends, and the next RefreshAmmo that finds one decides about it
    // again.
    if (!wall) return SetStepping(false);
    _timer += GetRuntime().Time().delta;
    // The time beyond one second is dropped, so the interval depends on the frames: with frames of
    // 0.4 seconds the texts change every 1.2 seconds.
    if (_timer <= 1) return;
    _timer = 0;
    const AmmoBind& ammo = wall->Ammo();
    remainTimeDisplayString.Raise(ammo.remainTime());
    if (const int count = ammo.Count(); count != _lastCount) ShowCount(count, ammo.maxCount);
}

void CityWallTowerEquipUI::OnBtnClick() {
    HOTFIX(OnBtnClick);
    constexpr int AmmunitionOffers = 37;
    const CityWallSystem* const wall = CityWallOrComplaint();
    if (!wall) return;
    const auto data = std::make_shared<SpeedUpItemUiInitData>(wall->ammoScheduleId, EScheduleType::eUnknown);
    data->storeNumber = AmmunitionOffers;
    data->itemType = EItemType::eSPEED_UP_AMMO_PRODUCTION;
    UIManager::Instance()->Show(UIName::SpeedUpItemUseUI, data);
}

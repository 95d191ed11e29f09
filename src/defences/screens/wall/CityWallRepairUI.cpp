/*
 * Shows the gate's record and keeps its numbers moving between two refreshes. RefreshGate takes
 * the record from the wall, switches to the look of its state and turns stepping on while the gate
 * is not full. OnFrame then raises the remaining time and calls ShowHp once the hit points differ
 * from those last seen. The button reads the state anew and offers an item for a burning gate or a
 * speed-up for a recovering one.
 */
#include "defences/screens/wall/CityWallRepairUI.h"

#include <algorithm>

#include "app/CommonNames.h"
#include "base/camera/MainSceneUtility.h"
#include "base/model/MainUIEvents.h"
#include "core/config/ConstantDefine.h"
#include "core/text/ORVUtility.h"
#include "defences/wall/CityWallOrComplaint.h"
#include "engine/script/Hotfix.h"
#include "events/catalogue/CityDefenceEvents.h"
#include "items/SpeedUpItemUiInitData.h"
#include "protocol/messages/HomeBase.h"
#include "protocol/messages/WorldMap.h"
#include "tables/items/ItemTypes.h"
#include "ui/switches/SceneObjectSwitch.h"
#include "ui/windows/UIManager.h"
#include "views/items/ItemUseOrBuyView.h"

ENGINE_COMPONENT(CityWallRepairUI);

void CityWallRepairUI::OnShow() {
    HOTFIX(OnShow);
    RegisterListener<NotifyGateRefresh>(&CityWallRepairUI::RefreshGate);
    RefreshGate();
    MainSceneUtility::MoveCameraToBuildingSpaceByBuildingId(ConstantDefine::HeadquarterId, false, false,
                                                            UIName::BuildingFocusUI);
    SendEvent(MainUIActiveEvent::Allocate(false), true);
}

void CityWallRepairUI::OnHide() {
    HOTFIX(OnHide);
    SendEvent(MainUIActiveEvent::Allocate(true), true);
    UnregisterAllEvent();
}

void CityWallRepairUI::OnBack() {
    HOTFIX(OnBack);
    MainSceneUtility::MoveCameraToBuildingSpaceByBuildingId(ConstantDefine::GateId, false, false,
                                                            UIName::BuildingFocusUI);
    root->DestroyUI();
}

void CityWallRepairUI::RefreshGate() {
    HOTFIX(RefreshGate);
    // Comes before the check of the wall, so each refresh closes an open item view, whether or not
    // there is a wall.
    itemUseOrBuyRoot->Hide();
    const auto* const wall = CityWallOrComplaint();
    if (!wall) return;
    _gate = wall->Gate();
    SetStepping(_gate->state != EGateState::eFull);
    stateSwitcher->Switch(int(_gate->state));
    maxValueDisplayString.Raise(ORVUtility::ConvertIntToStringWithCommas(_gate->maxHp));
    remainTimeDisplayString.Raise(_gate->remainTime());
    ShowHp();
}

void CityWallRepairUI::ShowHp() {
    HOTFIX(ShowHp);
    // Remembers the figure before clamping, because OnFrame compares it with the raw Hp(). With
    // maxHp 1000 and Hp() 1003 the text says 1,000 and 1003 is kept; keeping 1000 would raise the
    // texts again in each frame.
    _lastHp = _gate->Hp();
    // The server's next record may be late.
    const int hp = std::clamp(_lastHp, 0, std::max(_gate->maxHp, 0));
    nowValueDisplayString.Raise(ORVUtility::ConvertIntToStringWithCommas(hp));
    nowValueDisplayFloat.Raise(_gate->remainPercent());
}

void CityWallRepairUI::OnFrame() {
    HOTFIX(OnFrame);
    if (!_gate) return;
    remainTimeDisplayString.Raise(_gate->remainTime());
    if (_gate->Hp() != _lastHp) ShowHp();
}

void CityWallRepairUI::OnBtnClick() {
    HOTFIX(OnBtnClick);
    constexpr int FireFoam = 28002, Shop = 1, GateOffers = 36;
    const auto* const wall = CityWallOrComplaint();
    if (!wall) return;
    // In the remaining states a click does nothing.
    if (wall->Gate()->state == EGateState::eBurning) {
        itemUseOrBuyRoot->InitView(FireFoam, "{UI_Gate_10009}", nullptr, Shop);
    } else if (wall->Gate()->state == EGateState::eRecovering) {
        const auto data = std::make_shared<SpeedUpItemUiInitData>(wall->gateScheduleId, EScheduleType::eUnknown);
        data->storeNumber = GateOffers;
        data->itemType = EItemType::eSPEED_UP_FIX_GATE;
        UIManager::Instance()->Show(UIName::SpeedUpItemUseUI, data);
    }
}

/*
 * Lets the player choose the captains who defend the city wall and the priorities for battle.
 * Captains are edited in a nested window that works on _cachedCaptainIdx, and the result is sent
 * when EditFleetEvent arrives or this window is hidden. Priorities are written into the wall's
 * model at once but sent after a delay, so that several quick choices make one request. Both kinds
 * of change are flushed in OnHide before the listeners are removed.
 */
#include "defences/screens/wall/CityWallDefenceSettingUI.h"

#include <algorithm>

#include "app/CommonNames.h"
#include "captains/CaptainSystem.h"
#include "captains/CaptainSystemEvents.h"
#include "core/log/Debug.h"
#include "defences/wall/CityWallOrComplaint.h"
#include "engine/script/Hotfix.h"
#include "events/catalogue/CityDefenceEvents.h"
#include "ui/toggles/CommonToggleView.h"
#include "ui/windows/UIRootHandler.h"
#include "world/fleets/FleetEvents.h"
#include "world/screens/fleets/FleetCaptainIcon.h"
#include "world/screens/fleets/FleetEditCaptainUI.h"

ENGINE_COMPONENT(CityWallDefenceSettingUI);

void CityWallDefenceSettingUI::OnShow() {
    HOTFIX(OnShow);
    RegisterListener<NotifyBattlePriorityRefresh>(&CityWallDefenceSettingUI::RefreshDefenceSetting);
    RegisterListener<CaptainNotifyEvent>(&CityWallDefenceSettingUI::RefreshDefenceSetting);
    RegisterListener<DeleteCaptainNotifyEvent>(&CityWallDefenceSettingUI::RefreshDefenceSetting);
    RegisterListener<EditFleetEvent>(&CityWallDefenceSettingUI::OnRecvFleetEvent);
    captainUI->GetObject().SetActive(false);
    _isEditing = false;
    pageToggle->onToggleChange = {this, [this](int page) { _nowSelectType = CityWallSettingType(page); }};
    pageToggle->InitToggleData(int(_nowSelectType));
    RefreshDefenceSetting();
}

void CityWallDefenceSettingUI::OnHide() {
    HOTFIX(OnHide);
    // Hiding the window in the middle of an edit counts as finishing it, so the captains chosen so
    // far are compared and sent like those of a normal edit.
    if (_isEditing) {
        captainUI->OnEnd();
        OnRecvFleetEvent();
    }
    // A choice still waiting for its delay is sent now instead of being left to the timer.
    SendPriorityChange();
    UnregisterAllEvent();
}

void CityWallDefenceSettingUI::OnBack() {
    HOTFIX(OnBack);
    // While the captain editor is open, going back closes only the editor. The window itself goes
    // at the next call.
    if (captainUI->GetObject().IsActiveSelf()) return captainUI->OnEnd();
    root->DestroyUI();
}

void CityWallDefenceSettingUI::RefreshDefenceSetting() {
    HOTFIX(RefreshDefenceSetting);
    if (!CityWallOrComplaint()) return;
    // RefreshCaptainSetting overwrites the array that the editor is working on, so an event
    // arriving during an edit must not reach it. The priorities are not part of that edit and can
    // be refreshed.
    if (!_isEditing) RefreshCaptainSetting();
    RefreshShipPrioritySetting();
}

// The captains.

void CityWallDefenceSettingUI::RefreshCaptainSetting() {
    HOTFIX(RefreshCaptainSetting);
    const auto* const wall = CityWallOrComplaint();
    const auto* const owned = GetSubsystem<CaptainSystem>();
    if (!wall) return;
    if (!owned) return Debug::LogError("if(_captainSystem == null)");
    // Clearing first leaves 0 in the slots for which the wall has no captain. If the wall lists
    // two ids and there are five slots, the last three stay 0 and no earlier captain lingers in
    // them.
    _cachedCaptainIdx->fill(0);
    std::ranges::copy_n(wall->CaptainIds().begin(), std::min(wall->CaptainIds().size(), _cachedCaptainIdx->size()),
                        _cachedCaptainIdx->begin());
    int filled = 0;
    for (std::size_t slot = 0; slot < std::min(captains.Size(), _cachedCaptainIdx->size()); ++slot) {
        const auto captain = owned->GetCaptain((*_cachedCaptainIdx)[slot]);
        captains[slot]->Init(captain, captain ? FleetCaptainIcon::Type::Normal : FleetCaptainIcon::Type::Empty);
        captains[slot]->OnClickEvent = {this, &CityWallDefenceSettingUI::OnEditClick};
        if (captain) ++filled;
    }
    // Shows how many captains are still free: with 12 owned and 3 found in the slots, the display
    // gets 9.
    pendingCountDisplay.Raise(std::to_string(int(owned->CaptainGroupInst().CaptainDict.size()) - filled));
}

void CityWallDefenceSettingUI::OnEditClick() {
    HOTFIX(OnEditClick);
    _isEditing = true;
    // This copy must be taken before the editor gets the shared array, as it is what the result is
    // compared with later.
    _editedSlots = *_cachedCaptainIdx;
    captainUI->Init(_cachedCaptainIdx, false);
    captainUI->GetObject().SetActive(true);
}

void CityWallDefenceSettingUI::OnRecvFleetEvent() {
    HOTFIX(OnRecvFleetEvent);
    _isEditing = false;
    auto* const wall = CityWallOrComplaint();
    if (!wall) return;
    // Order does not count as a change: 7, 9, 0 and 9, 7, 0 are the same defence. In that case
    // nothing is sent and the slots are redrawn from the wall's own list. Otherwise the whole
    // array goes out, with the zeros of empty slots.
    if (std::ranges::is_permutation(*_cachedCaptainIdx, _editedSlots))
        RefreshCaptainSetting();
    else
        wall->SendCaptainSetting({_cachedCaptainIdx->begin(), _cachedCaptainIdx->end()});
}

// The priorities.

void CityWallDefenceSettingUI::RefreshShipPrioritySetting() {
    HOTFIX(RefreshShipPrioritySetting);
    auto* const wall = CityWallOrComplaint();
    if (!wall) return;
    // Pairs each row with a pointer to the member that it edits, so one loop both reads and writes
    // all five priorities.
    const std::pair<CommonToggleView*, int BattlePriorityBind::*> rows[] = {
        {toggleAr, &BattlePriorityBind::aircraftCarrier}, {toggleBt, &BattlePriorityBind::battleship},
        {toggleDs, &BattlePriorityBind::destroyer},       {toggleSub, &BattlePriorityBind::submarine},
        {togglePower, &BattlePriorityBind::power},
    };
    for (const auto& [row, priority] : rows) {
        // The handler is taken off while the row is set to the stored value. Otherwise a refresh
        // could pass for a choice of the player and schedule a request.
        row->onToggleChange = nullptr;
        row->InitToggleData(wall->BattlePriority().*priority);
        row->onToggleChange = {this, [this, priority](int choice) {
                                   // The system is looked up at the time of the choice, so the
                                   // handler holds no pointer from this refresh.
                                   auto* const model = GetSubsystem<CityWallSystem>();
                                   if (!model) return;
                                   model->BattlePriority().*priority = choice;
                                   WaitSendPriorityChange();
                               }};
    }
}

void CityWallDefenceSettingUI::WaitSendPriorityChange() {
    HOTFIX(WaitSendPriorityChange);
    // Each new choice drops the timer of the one before, so the delay starts again and only the
    // last one leads to a request.
    Unschedule(_waitSendPriorityChange);
    _waitSendPriorityChange = Schedule(1, &CityWallDefenceSettingUI::SendPriorityChange, true);
}

void CityWallDefenceSettingUI::SendPriorityChange() {
    HOTFIX(SendPriorityChange);
    // The value -1 means that no choice is waiting, so hiding the window without a change sends
    // nothing.
    if (_waitSendPriorityChange == -1) return;
    // The handle is reset as the timer is dropped, so a second call, such as the one from OnHide,
    // does not send the same priorities again.
    Unschedule(std::exchange(_waitSendPriorityChange, -1));
    if (auto* const wall = GetSubsystem<CityWallSystem>()) wall->SendBattlePriority();
}

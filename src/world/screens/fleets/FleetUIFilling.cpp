// The buttons that fill the fleet or empty it, and what becomes of its ships when the captains change.

#include <algorithm>

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "engine/script/Hotfix.h"
#include "services/localisation/LanguageSwitcher.h"
#include "ui/hints/HintManager.h"
#include "world/fleets/FleetEvents.h"
#include "world/screens/fleets/FleetShipSelectSettingUI.h"
#include "world/screens/fleets/FleetUI.h"

// Whether anyone was found is read back from the fleet, as GenerateFleetCaptain may leave every
// slot empty. In that case the hint appears and the selected preset stays selected.
void FleetUI::OnClickCaptainSetting() {
    HOTFIX(OnClickCaptainSetting);
    if (IsAnyCaptain()) return OnClickClearCaptain();
    if (auto* const fleets = GetSubsystem<FleetSystem>())
        fleets->GenerateFleetCaptain(*_fleet, _type != UIType::PreEdit);
    if (IsAnyCaptain()) {
        OnCaptainChange();
        SetSelectFleetID(NoPreset);
    } else {
        HintManager::PushHintMessage("UI_Fleet_NoCaptain");
    }
    RefreshFleet();
}

void FleetUI::OnClickClearCaptain() {
    HOTFIX(OnClickClearCaptain);
    // This has to be read before the list is reset. Emptying slots that were already empty must
    // not deselect the preset.
    const bool hadCaptain = IsAnyCaptain();
    _fleet->CaptainList = {};
    if (hadCaptain) {
        OnCaptainChange();
        SetSelectFleetID(NoPreset);
    }
    RefreshFleet();
}

void FleetUI::OnClickShipSetting() {
    HOTFIX(OnClickShipSetting);
    IsAnyShip() ? OnClickClearShip() : ShipSortSetting();
}

void FleetUI::OnClickClearShip() {
    HOTFIX(OnClickClearShip);
    const bool hadShip = ClearShip();
    RefreshFleet();
    if (hadShip) SetSelectFleetID(NoPreset);
}

// A slot with ShipID 0 is empty. The answer is taken before the reset, so that OnClickClearShip
// deselects the preset only when ships really left.
bool FleetUI::ClearShip() {
    HOTFIX(ClearShip);
    const bool hadShip = std::ranges::any_of(_fleet->ShipList, [](const FleetShip& slot) { return slot.ShipID != 0; });
    _fleet->ShipList = {};
    return hadShip;
}

void FleetUI::ShipSortSetting() {
    HOTFIX(ShipSortSetting);
    ClearShip();
    GetMaxFleetSize();
    const auto* const field = OpenedFor<Utility::UI::FleetGatheringInitData>();
    auto* const fleets = GetSubsystem<FleetSystem>();
    // Only a gathering order brings a MaxResourceSize; for other orders 0 is passed.
    const bool hadChoice =
        fleets && fleets->GenerateFleetShips(*_fleet, CurShipSet(), field ? field->MaxResourceSize : 0,
                                             _shipSortSetting, _limitShipSize);
    RefreshFleet();
    if (hadChoice) SetSelectFleetID(NoPreset);
}

void FleetUI::OnClickSelectSetting() {
    HOTFIX(OnClickSelectSetting);
    // The choice travels as the integer value of SortSetting and OnRecvShipSettingEvent casts it
    // back, so the indices of the choices must match the enum.
    FleetShipSelectSettingUI->Init(int(_shipSortSetting));
    FleetShipSelectSettingUI->GetObject().SetActive(true);
}

void FleetUI::SetShipSelectSetting(SortSetting setting) {
    HOTFIX(SetShipSelectSetting, setting);
    _shipSortSetting = setting;
    ShipSelectSettingText->SetStringKey(setting == SortSetting::CapacityHigh  ? "{UI_CommandCenter_Info_28}"
                                        : setting == SortSetting::CapacityLow ? "{UI_CommandCenter_Info_29}"
                                                                              : "{UI_CommandCenter_Info_30}");
}

void FleetUI::OnRecvShipSettingEvent(const FleetShipSelectSettingResultEvent& event) {
    HOTFIX(OnRecvShipSettingEvent, event);
    SetShipSelectSetting(SortSetting(event.SelectIndex));
    // The new order is applied at once. Ships already placed are replaced, because ShipSortSetting
    // clears the slots first.
    ShipSortSetting();
}

// Fits the stacks to a changed maximum. If it rises from 100 to 150 and 120 ships of a kind are
// owned, a stack of 100 grows to 120. If it falls from 150 to 100, a stack of 150 is cut to 100.
void FleetUI::OnCaptainChange() {
    HOTFIX(OnCaptainChange);
    const int before = _maxFleetSize;
    const int now = GetMaxFleetSize();
    if (now == before) return;
    const ::ShipSet& ships = CurShipSet();
    // What is owned of a kind, less what all slots of this fleet hold, so two slots with the same
    // ship share one stock. A kind that is not owned counts as 0 and the result can be negative;
    // such a slot is not topped up.
    const auto free = [&](int shipID) {
        const auto owned = ships.GetShipSetInfo(shipID);
        int count = owned ? owned->Count() : 0;
        for (const FleetShip& slot : _fleet->ShipList)
            if (slot.ShipID == shipID) count -= slot.ShipCount;
        return count;
    };
    bool isToppedUp = false;
    for (FleetShip& slot : _fleet->ShipList) {
        if (slot.ShipID == 0) continue;
        slot.ShipCount = std::min(slot.ShipCount, now);
        int more = std::min(free(slot.ShipID), now - slot.ShipCount);
        // Counted anew for each slot, since earlier slots may have used up room. With a limit of
        // 500 and 480 ships placed, at most 20 more fit.
        if (_limitShipSize != FleetSystem::NoShipLimit) more = std::min(more, _limitShipSize - _fleet->GetShipCount());
        // This comes after the cut above, so a lower maximum trims stacks but never tops any up.
        if (now < before || more < 1) continue;
        slot.ShipCount += more;
        isToppedUp = true;
    }
    RefreshFleet();
    if (isToppedUp) HintManager::PushHintMessage("{UI_CommandCenter_Info_50}");
}

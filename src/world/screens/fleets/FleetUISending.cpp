// What becomes of the fleet once the player has confirmed it.

#include "alliance/system/GuildSystem.h"
#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "engine/script/Hotfix.h"
#include "ui/hints/HintManager.h"
#include "ui/windows/UIManager.h"
#include "world/fleets/FleetEvents.h"
#include "world/rallies/RallySystem.h"
#include "world/screens/fleets/FleetUI.h"

using Utility::UI::FleetAlienInitData;
using Utility::UI::FleetBattleInitData;
using Utility::UI::FleetCreateRallyInitData;
using Utility::UI::FleetJoinRallyInitData;
using Utility::UI::FleetPVEInitData;

namespace {

/// So long the player sees that his order was taken.
constexpr float SecondsUntilClosed = 1.5f;

// Without a GuildSystem the player counts as being in no alliance.
bool IsInAlliance() {
    const auto* const alliance = GetSubsystem<GuildSystem>();
    return alliance && alliance->IsJoinGuild();
}

}  // namespace

void FleetUI::OnConfirmFleet() {
    HOTFIX(OnConfirmFleet);
    // Comes before the check for ships, so that an empty fleet can be stored as a preset too.
    if (_type == UIType::PreEdit) return SavePreset();
    if (!IsAnyShip() || _waiting) return;
    // Such a fleet goes to the callback of the order and the window closes at once, with no effect
    // and no wait.
    if (const auto* const own = OpenedFor<FleetPVEInitData>()) {
        own->OnConfirm(_fleet);
        return DestroyUI();
    }
    // From here on the order has to be a FleetBattleInitData or derived from it, as the pointer is
    // used directly.
    if (OpenedFor<FleetBattleInitData>()->NeedGuild && !IsInAlliance()) {
        HintManager::PushHintMessage("{UI_Guild_ManagerMemberPanel_7}");
        return DestroyUI();
    }
    // Switching it off first makes the effect start again if it is still active from an earlier
    // confirmation.
    ConfirmClickVFX->SetActive(false);
    ConfirmClickVFX->SetActive(true);
    if (_type != UIType::CreateRally) return CreateTroop();
    _rallyFleet = _fleet->ToTroopMemberInfo();
    WaitSeconds(SecondsUntilClosed, &FleetUI::CreateRally);
}

void FleetUI::SavePreset() {
    HOTFIX(SavePreset);
    auto* const fleets = GetSubsystem<FleetSystem>();
    if (!fleets || !IsPresetChanged()) return;
    // A copy is stored, so that further editing of _fleet does not change the preset before it is
    // saved again.
    const auto stored = std::make_shared<Fleet>(*_fleet);
    fleets->FleetGroupInst().FleetDict[_fleetID] = stored;
    SendEvent(FleetEvent::Allocate(_fleetID, stored));
    RefreshFleet();
}

// Runs when the wait is over, so the request is sent only then. CreateTroop sends its own at once
// and waits afterwards.
void FleetUI::CreateRally() {
    HOTFIX(CreateRally);
    const auto& order = *OpenedFor<FleetCreateRallyInitData>();
    auto target = std::make_shared<Wire::AreaObjectInfo>();
    target->id = order.DestinationID;
    target->x = order.X;
    target->y = order.Y;
    if (auto* const rallies = GetSubsystem<RallySystem>())
        rallies->RequestCreateRally(order.RallySeconds, std::move(_rallyFleet), std::move(target));
    auto& windows = *UIManager::Instance();
    if (windows.IsSettingExist(UIName::CapitalProfileUI)) windows.DestroyUI(UIName::CapitalProfileUI);
    DestroyUI();
}

void FleetUI::CreateTroop() {
    HOTFIX(CreateTroop);
    auto& fleets = NeedSubsystem<FleetSystem>();
    const auto& order = *OpenedFor<FleetBattleInitData>();
    const auto* const alien = OpenedFor<FleetAlienInitData>();
    const auto* const rally = OpenedFor<FleetJoinRallyInitData>();
    if (alien) fleets.SaveFleetToSql(alien->AlienID, std::make_shared<Fleet>(*_fleet));
    // Reset before the request is sent. While _responseEnd is true, the handlers below ignore an
    // answer.
    _vfxEnd = _responseEnd = _resetUI = false;
    // The meaning of the last argument depends on the order: the cost for an alien, the id of the
    // rally when joining one, otherwise 0.
    fleets.CreateTroop(order.DestinationID, order.X, order.Y, order.TroopType, _fleet.get(),
                       alien   ? alien->Cost
                       : rally ? rally->RallyID
                               : 0);
    // Only joining a rally depends on the answer; the other orders close once the time is up.
    WaitSeconds(SecondsUntilClosed, rally ? &FleetUI::OnJoinRallyWaited : &FleetUI::CloseAll);
}

void FleetUI::WaitSeconds(float seconds, void (FleetUI::*onEnd)()) {
    HOTFIX(WaitSeconds, seconds, onEnd);
    _waiting = true;
    _waitKey = Schedule(
        seconds,
        [this, onEnd] {
            // Cleared before the callback, which may leave the window open for another
            // confirmation.
            _waiting = false;
            (this->*onEnd)();
        },
        true);
}

// A rally may have less room than was thought.

void FleetUI::OnJoinRallyWaited() {
    HOTFIX(OnJoinRallyWaited);
    _vfxEnd = true;
    // If the answer is still to come, the ships are brought up to date and the window stays until
    // one of the two handlers below finishes the job.
    _responseEnd ? OnJoinRallyEnd() : OnShipsChanged();
}

void FleetUI::OnRecvCreateTroopFinishedEvent() {
    HOTFIX(OnRecvCreateTroopFinishedEvent);
    if (_responseEnd) return;  // it answers an earlier window
    _responseEnd = true;
    OnJoinRallyEnd();
}

void FleetUI::OnRecvTroopMaxUnionArmySizeEvent(const TroopMaxUnionArmySizeEvent& event) {
    HOTFIX(OnRecvTroopMaxUnionArmySizeEvent, event);
    if (_responseEnd) return;
    // The order was not taken as it was: _resetUI tells OnJoinRallyEnd to let the player choose
    // again within the new limit.
    _responseEnd = _resetUI = true;
    _limitShipSize = event.FleetSize;
    OnJoinRallyEnd();
}

// The wait and the answer may end in either order. Each sets its flag and comes here, and
// whichever is last gets past the first check. If the rally reports room for 300, the window stays
// open with empty ship slots and a limit of 300; with room for 0 it closes.
void FleetUI::OnJoinRallyEnd() {
    HOTFIX(OnJoinRallyEnd);
    if (!_vfxEnd || !_responseEnd) return;
    if (!_resetUI || _limitShipSize <= 0) return CloseAll();
    ConfirmClickVFX->SetActive(false);
    OnClickClearShip();
}

void FleetUI::CloseAll() {
    HOTFIX(CloseAll);
    UIManager::Instance()->DestroyAllBacktrack();
    DestroyUI();
}

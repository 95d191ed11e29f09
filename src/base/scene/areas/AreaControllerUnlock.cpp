// The scene with which an area is unlocked.

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "base/model/BuildingSystem.h"
#include "base/model/MainUIEvents.h"
#include "base/scene/areas/AreaController.h"
#include "base/scene/camera/MainSceneCameraController.h"
#include "core/log/Debug.h"
#include "engine/motion/Animator.h"
#include "engine/script/Hotfix.h"
#include "engine/template/Template.h"
#include "events/catalogue/ConnectionEvents.h"
#include "services/audio/AudioPlayerSoundEngine.h"
#include "services/input/InputManager.h"

namespace {

/// Null when the area has no ships.
Engine::Transform* LeadSlotOf(const AreaController::AreaSetting& area) {
    // Both an animator and a first place are needed for a lead ship.
    if (area.shipAnims.Empty() || area.shipPosition.Empty() || !area.shipPosition[0]) return nullptr;
    return &area.shipPosition[0]->GetTransform();
}

}  // namespace

void AreaController::RecordShipPosition() {
    HOTFIX(RecordShipPosition);
    if (!_originalShipPos.empty()) return;
    for (const auto& area : areaSettings) {
        const Engine::Transform* const slot = LeadSlotOf(*area);
        // Areas without a lead ship get a zero vector, so that each index here matches the one in
        // areaSettings.
        _originalShipPos.push_back(slot ? slot->Position() : Engine::Vector3());
    }
}

void AreaController::OnUnlockClick(int areaId) {
    HOTFIX(OnUnlockClick, areaId);
    // A new tap drops a running scene and starts over. What that scene held stays held, and
    // HoldInput and HoldHud ignore the repeated request, so input is paused once and resumed once.
    _unlockRoutine.Stop();
    _unlockRoutine = StartRoutine(DoUnlock(areaId));
}

void AreaController::OnUnlockAnimEnd(int areaId) {
    HOTFIX(OnUnlockAnimEnd, areaId);
    // Lets the wait in EndMarker finish at its next check.
    _waitingAnimator = false;
}

void AreaController::OnConnectionStateChanged(const OnConnectionStateChangeEvent& event) {
    HOTFIX(OnConnectionStateChanged, event);
    // Losing the connection cuts the scene short; if it had not yet come to the unlock request,
    // none is sent.
    if (!event.IsConnected) StopUnlocking();
}

// Runs the scene in order: ships set out, the camera follows, the marker ends, the request goes
// out. An unknown area skips the ships and the marker, yet the following time still passes and the
// request is still sent.
Engine::Routine AreaController::DoUnlock(int areaId) {
    HOTFIX_ROUTINE(DoUnlock, areaId);
    RecordShipPosition();
    HoldInput(true);
    HoldHud(true);
    AreaSetting* const area = FindArea(areaId);
    if (area) co_await SendShips(*area);
    Engine::Routine following = FollowShip(area && !area->shipAnims.Empty() ? area->shipAnims[0].Get() : nullptr);
    co_await std::move(following);
    if (area) co_await EndMarker(*area);

    if (auto* const buildings = GetSubsystem<BuildingSystem>()) buildings->SendUnlockArea(areaId);
    HoldHud(false);
    // Input stays held a little longer than the HUD, so taps are not taken while it comes back.
    co_await Engine::Seconds(0.6);
    HoldInput(false);
}

Engine::Routine AreaController::SendShips(AreaSetting& area) {
    HOTFIX_ROUTINE(SendShips, area);
    // Ships from an earlier scene keep their entries and are reused; new entries start as null.
    area.ships.resize(area.shipAnims.Size());
    if (Engine::Transform* const slot = LeadSlotOf(area)) {
        // Finds the index of the area by its address and moves the slot back before the camera
        // centres on it.
        for (std::size_t i = 0; i < _originalShipPos.size(); ++i)
            if (&*areaSettings[i] == &area) slot->SetPosition(_originalShipPos[i]);
        if (cameraController) cameraController->MoveTargetPositionToScreenCenter(slot->Position());
    }
    co_await Engine::Seconds(0.5);
    const auto model = area.ships.empty() ? nullptr : area.shipTemplate->GetData();
    for (std::size_t i = 0; i < area.ships.size(); ++i) {
        Engine::Ref<Engine::SceneObject>& ship = area.ships[i];
        // With three animators and two places, the third entry stays null, but its animator is
        // still played below.
        if (!ship && model && i < area.shipPosition.Size()) {
            ship = model->Instantiate(area.shipPosition[i]);
            ship->GetTransform().SetLocalPosition({});
            ship->GetTransform().SetLocalRotation({});
        }
        if (ship) ship->SetActive(true);
        if (area.shipAnims[i]) area.shipAnims[i]->Play("Playing");
    }
}

Engine::Routine AreaController::FollowShip(Engine::Ref<Engine::Animator> lead) {
    HOTFIX_ROUTINE(FollowShip, lead);
    if (!lead)
        Debug::LogError("no animator ????");
    else if (unlockShipMove)
        unlockShipMove->PlayAudioSingle();
    // Time is added before the wait: with a delay of 2 and frames of 0.5 seconds the camera is
    // moved four times. Without a lead the same time passes.
    for (float followed = 0; followed < unlockDelay3;) {
        followed += GetRuntime().Time().delta;
        if (lead && cameraController)
            cameraController->MoveTargetPositionToScreenCenter(lead->GetTransform().Position());
        co_await Engine::NextFrame();
    }
}

Engine::Routine AreaController::EndMarker(AreaSetting& area) {
    HOTFIX_ROUTINE(EndMarker, area);
    if (area.cameraPos && cameraController)
        cameraController->MoveTargetPositionToScreenCenterSmoothly(area.cameraPos->GetTransform().Position());
    co_await Engine::Seconds(1);
    if (!area.unlockAnim) co_return;
    if (auto* const animator = area.unlockAnim->GetInChildren<Engine::Animator>()) {
        animator->SetFlag("GoToEnd", true);
        _waitingAnimator = true;
        // Limits the wait in case the end is never reported: begun at second 20, it is over by 25.
        const double deadline = GetRuntime().Time().now + MarkerPatience;
        co_await Engine::Until([this, deadline] { return !_waitingAnimator || GetRuntime().Time().now >= deadline; });
    }
    // Tested again because the marker may have been destroyed during the wait.
    if (area.unlockAnim) area.unlockAnim->SetActive(false);
}

void AreaController::StopUnlocking() {
    HOTFIX(StopUnlocking);
    // A stopped routine never reaches its own releases, so they follow here. If nothing is held,
    // both do nothing.
    _unlockRoutine.Stop();
    HoldHud(false);
    HoldInput(false);
}

void AreaController::HoldInput(bool hold) {
    HOTFIX(HoldInput, hold);
    using Utility::Input::InputManager;
    // Acts only on a change, so each pause is matched by one resume however often this is called.
    if (std::exchange(_holdsInput, hold) == hold) return;
    if (cameraController) cameraController->ignoreUseInput = hold;
    InputManager* const input = InputManager::Instance();
    if (!input) return;
    if (hold)
        input->Pause(InputManager::Control::Gesture, true);
    else
        input->Resume(InputManager::Control::Gesture, true);
}

void AreaController::HoldHud(bool hold) {
    HOTFIX(HoldHud, hold);
    if (std::exchange(_holdsHud, hold) != hold) SendEvent(MainUIActiveEvent::Allocate(!hold), true);
}

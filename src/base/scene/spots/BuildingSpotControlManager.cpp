/*
 * Spots register here by id, and the single service object keeps them in a map for lookup, with a
 * list beside it. FocusControl notes where the camera root stands and has Zoom move it; the end of
 * that move clears the zoom flag and runs the caller's action. Taps come in through OnFingerTap,
 * which releases the focus through FocusControl as well. Zoom needs a camera root, so its callers
 * check for one first.
 */
#include "base/scene/spots/BuildingSpotControlManager.h"

#include "base/scene/spots/BuildingSpotControl.h"
#include "core/log/Debug.h"
#include "engine/input/Fingers.h"
#include "engine/loop/Runtime.h"
#include "engine/motion/Tween.h"
#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"
#include "engine/view/Cameras.h"

BuildingSpotControlManager::BuildingSpotControlManager() {
    Engine::Service<Engine::Fingers>().onTap.Add(this, &BuildingSpotControlManager::OnFingerTap);
    CameraRoot();
}

BuildingSpotControlManager& BuildingSpotControlManager::Instance() {
    return Engine::Service<BuildingSpotControlManager>();
}

void BuildingSpotControlManager::RegisterControl(BuildingSpotControl& control) {
    HOTFIX(RegisterControl, control);
    const int id = control.buildID;
    // Ids start at 1; a spot with 0 or less is passed over without a log entry.
    if (id < 1) return;
    // A spot that has gone yields null here, so its id is free again and the assignment below
    // replaces the stale map entry.
    if (GetBuildingControl(id))
        return CommonUtility::Debug::LogErrorFormat("Duplicated Building ID: {0}, name = {1}", id,
                                                    control.GetObject().Name());
    std::erase_if(buildingList, [](const auto& spot) { return !spot; });
    buildingList.emplace_back(control);
    buildingMap[id] = control;
}

BuildingSpotControl* BuildingSpotControlManager::GetBuildingControl(int id) const {
    HOTFIX(GetBuildingControl, id);
    const auto found = buildingMap.find(id);
    return found == buildingMap.end() ? nullptr : found->second.Get();
}

void BuildingSpotControlManager::NotifyBuildingStateChange(BuildingSpotControl& control) {
    HOTFIX(NotifyBuildingStateChange, control);
    OnBuildingStateChange.Raise(control);
}

bool BuildingSpotControlManager::FocusControl(BuildingSpotControl* control, Engine::Callback<void()> action) {
    HOTFIX(FocusControl, control, action);
    // Asking again for the spot in focus neither moves the camera nor runs the action.
    if (control == currentFocusControl) return true;
    _isFocusTakeControl = true;
    if (currentFocusControl && currentFocusControl->IsLooking()) {
        // The field is emptied before UnFocus runs, so a call that comes back from there finds no
        // focus to release a second time.
        std::exchange(currentFocusControl, nullptr)->UnFocus();
        if (cameraRoot) Zoom(_cameraPosition, {});
        return false;
    }
    if (!control) return true;
    currentFocusControl = control;
    if (!CameraRoot()) return true;
    _cameraPosition = cameraRoot->Position();
    if (control->ZoomInSpot) {
        Zoom(control->ZoomInSpot->Position(), std::move(action));
    } else {
        // Without a spot to zoom to, a move still under way is stopped and its flag cleared here,
        // then the action runs at once.
        Engine::StopTweens(*cameraRoot);
        EndZoom();
        action();
    }
    return true;
}

void BuildingSpotControlManager::OnFingerTap(const Engine::FingerPtr& finger) {
    HOTFIX(OnFingerTap, finger);
    if (finger->IsOverInterface() || finger->StartedOverInterface() || std::exchange(_isFocusTakeControl, false))
        return;
    if (!IsZooming() && currentFocusControl && currentFocusControl->IsLooking()) FocusControl(nullptr);
}

Engine::Transform* BuildingSpotControlManager::CameraRoot() {
    HOTFIX(CameraRoot);
    if (cameraRoot) return cameraRoot;
    // The move that would have cleared the flag belonged to the root that is gone, so the flag is
    // reset before a new root is sought.
    EndZoom();
    const Engine::Camera* const camera = Engine::Service<Engine::Cameras>().Main();
    cameraRoot = camera ? &camera->GetTransform() : nullptr;
    while (cameraRoot && cameraRoot->Parent()) cameraRoot = cameraRoot->Parent();
    return cameraRoot;
}

void BuildingSpotControlManager::Zoom(Engine::Vector3 position, Engine::Callback<void()> action) {
    HOTFIX(Zoom, position, action);
    Engine::StopTweens(*cameraRoot);
    StartZoom();
    // The action is captured by copy because the move outlasts this call.
    Engine::MoveTo(*cameraRoot, position, cameraMoveDuration).OnEnd(this, [this, action] {
        EndZoom();
        action();
    });
}

bool BuildingSpotControlManager::IsZooming() const {
    HOTFIX(IsZooming);
    // A move ends without a word when its camera goes with the scene.
    return _isZooming && (cameraRoot || !cameraRoot.WasSet());
}

void BuildingSpotControlManager::StartZoom() {
    HOTFIX(StartZoom);
    _isZooming = true;
}

void BuildingSpotControlManager::EndZoom() {
    HOTFIX(EndZoom);
    _isZooming = false;
}

/*
 * Keeps a billboard known to the manager and asks for a turn when one is due. A routine begun in
 * OnStart waits for a manager and registers there; from then on a move of the tracked transform or
 * a return to view queues the billboard, and the manager answers through UpdateCameraFace.
 */
#include "render/camera/FaceCamera.h"

#include "engine/loop/Runtime.h"
#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"
#include "engine/view/Renderer.h"
#include "render/camera/FaceCameraManager.h"

ENGINE_COMPONENT(FaceCamera);

void FaceCamera::OnCreated() {
    HOTFIX(OnCreated);
    if (auto* const renderer = Get<Engine::Renderer>())
        renderer->onVisibleChanged.Add(this, &FaceCamera::OnVisibleChanged);
}

void FaceCamera::OnStart() {
    HOTFIX(OnStart);
    // Not a routine of this component, which may switch itself off before there is a manager.
    _registering = GetRuntime().StartRoutine(Register());
}

Engine::Routine FaceCamera::Register() {
    HOTFIX_ROUTINE(Register);
    while (!FaceCameraManager::Instance()) co_await Engine::NextFrame();
    _manager = FaceCameraManager::Instance();
    _manager->AddFaceCamera(*this);
    if (!trackingTransfom) trackingTransfom = GetTransform();
}

void FaceCamera::OnLateFrame() {
    HOTFIX(OnLateFrame);
    if (!_manager || !trackingTransfom || !trackingTransfom->HasChanged()) return;
    _manager->AddExtraUpdateFaceCamera(*this);
    // Left set, the flag would queue the billboard again in every frame.
    trackingTransfom->ClearChanged();
}

void FaceCamera::OnVisibleChanged(bool isVisible) {
    HOTFIX(OnVisibleChanged, isVisible);
    SetEnabled(isVisible);
    // The manager passes over disabled billboards, so one that comes back may still have the turn
    // of an earlier camera pose.
    if (isVisible && _manager) _manager->AddExtraUpdateFaceCamera(*this);
}

void FaceCamera::UpdateCameraFace(Engine::Vector3 forward, Engine::Vector3 up) {
    HOTFIX(UpdateCameraFace, forward, up);
    const std::uint64_t frame = GetRuntime().Time().frame;
    // The exchange stores this frame and yields the last one: a second call in frame 7 finds 7 and
    // returns. The optional starts empty, so even frame 0 counts as new.
    if (std::exchange(_updatedFrame, frame) == frame) return;
    // The turn itself is no move, or it would ask for the next one for ever.
    const bool wasStill = trackingTransfom && !trackingTransfom->HasChanged();
    GetTransform().SetRotation(Engine::Quaternion::LookRotation(forward, up));
    // A move that was already pending keeps its flag, so OnLateFrame still sees it.
    if (wasStill) trackingTransfom->ClearChanged();
}

void FaceCamera::OnDestroyed() {
    HOTFIX(OnDestroyed);
    // The runtime runs this routine, so it could otherwise resume in a destroyed component.
    _registering.Stop();
    if (_manager) _manager->RemoveFaceCamera(*this);
}

/*
 * Derives one forward and one up vector from the camera's rotation and hands the same pair to the
 * billboards. OnFrame either turns the whole registered set, when the camera has changed, or only
 * the queued ones, and then empties the queue. OnLateFrame clears the camera's change flag, so the
 * comparison with the stored rotation has to catch turns made between the two.
 */
#include "render/camera/FaceCameraManager.h"

#include "engine/loop/Runtime.h"
#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"
#include "engine/view/Cameras.h"
#include "render/camera/FaceCamera.h"

using Engine::Vector3;

ENGINE_COMPONENT(FaceCameraManager);

namespace {

struct CurrentFaceCameraManager {
    Engine::Ref<FaceCameraManager> _instance;
};

}  // namespace

FaceCameraManager* FaceCameraManager::Instance() {
    return Engine::Service<CurrentFaceCameraManager>()._instance;
}

Vector3 FaceCameraManager::GetAxis(Axis refAxis) {
    HOTFIX_STATIC(FaceCameraManager, GetAxis, refAxis);
    switch (refAxis) {
        case Axis::Down:
            return -Vector3::Up();
        case Axis::Left:
            return -Vector3::Right();
        case Axis::Right:
            return Vector3::Right();
        case Axis::Forward:
            return Vector3::Forward();
        case Axis::Back:
            return -Vector3::Forward();
        // Up shares this branch with any value outside the enum.
        default:
            return Vector3::Up();
    }
}

void FaceCameraManager::OnCreated() {
    HOTFIX(OnCreated);
    Engine::Service<CurrentFaceCameraManager>()._instance = this;
    // This is room, not a limit: a longer queue simply grows.
    _extraUpdateList.reserve(100);
}

void FaceCameraManager::OnStart() {
    HOTFIX(OnStart);
    // The camera is chosen only here, so a later change of the main camera is not followed.
    _attachedCamera = Get<Engine::Camera>();
    if (!_attachedCamera) _attachedCamera = Engine::Service<Engine::Cameras>().Main();
}

bool FaceCameraManager::AddFaceCamera(FaceCamera& faceCamera) {
    HOTFIX(AddFaceCamera, faceCamera);
    // The set holds plain pointers that are used unchecked, so a billboard must be removed before
    // it is gone, as FaceCamera::OnDestroyed does.
    return _effectFaceCameras.insert(&faceCamera).second;
}

bool FaceCameraManager::RemoveFaceCamera(FaceCamera& faceCamera) {
    HOTFIX(RemoveFaceCamera, faceCamera);
    return _effectFaceCameras.erase(&faceCamera) != 0;
}

void FaceCameraManager::AddExtraUpdateFaceCamera(FaceCamera& faceCamera) {
    HOTFIX(AddExtraUpdateFaceCamera, faceCamera);
    // While nothing is turned, nobody waits twice: a moving billboard would fill the list without end.
    const bool isResting = !IsActiveAndEnabled() || !_attachedCamera || !_attachedCamera->IsActiveAndEnabled();
    if (isResting && std::ranges::count(_extraUpdateList, &faceCamera, &Engine::Ref<FaceCamera>::Get) != 0) return;
    // Duplicates do no harm while billboards are being turned: the queue is emptied in each frame,
    // and UpdateCameraFace ignores a second call in the same one.
    _extraUpdateList.emplace_back(faceCamera);
}

void FaceCameraManager::OnFrame() {
    HOTFIX(OnFrame);
    if (!_attachedCamera || !_attachedCamera->IsActiveAndEnabled()) return;
    const Engine::Transform& camera = _attachedCamera->GetTransform();
    // The flag alone would miss a turn that came after this step, as those of tweens do.
    if (camera.HasChanged() || camera.Rotation() != _rotation || _forward == Vector3()) {
        // A zero _forward means that no pose has been taken yet, which forces a full round the
        // first time even if the camera never moved.
        _rotation = camera.Rotation();
        _forward = _rotation * (reverseFace ? Vector3::Forward() : -Vector3::Forward());
        _up = _rotation * GetAxis(axis);
        UpdateAllFaceCameraObjects();
    } else {
        for (FaceCamera* const faceCamera : _extraUpdateList)
            if (faceCamera) faceCamera->UpdateCameraFace(_forward, _up);
    }
    // After a full round the queue is dropped unread, since the enabled billboards of the set have
    // just been turned.
    _extraUpdateList.clear();
}

void FaceCameraManager::OnLateFrame() {
    HOTFIX(OnLateFrame);
    // Without this, one move of the camera would cause a full round in every later frame.
    if (_attachedCamera) _attachedCamera->GetTransform().ClearChanged();
}

void FaceCameraManager::UpdateAllFaceCameraObjects() {
    HOTFIX(UpdateAllFaceCameraObjects);
    for (FaceCamera* const faceCamera : _effectFaceCameras) UpdateFaceCameraObject(*faceCamera);
}

void FaceCameraManager::UpdateFaceCameraObject(FaceCamera& faceCamera) {
    HOTFIX(UpdateFaceCameraObject, faceCamera);
    if (faceCamera.IsActiveAndEnabled()) faceCamera.UpdateCameraFace(_forward, _up);
}

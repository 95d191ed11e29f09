/*
 * Looks a camera mode up by its name and spreads it over the rig: height on the root, lens and
 * pose on the cameras, and zoom and bounds through the CameraController.
 */
#include "battle/scene/camera/CameraModeController.h"

#include "battle/scene/camera/CameraController.h"
#include "engine/object/SceneObject.h"
#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"
#include "engine/template/AssetFields.h"
#include "engine/view/Camera.h"

ENGINE_COMPONENT(CameraModeController);
ENGINE_ASSET(CameraModeConfig);

const CameraMode* CameraModeConfig::GetMode(std::string_view name) const {
    HOTFIX(GetMode, name);
    // Of several modes with one name the first counts.
    for (const auto& mode : modes)
        if (mode->name.Get() == name) return &*mode;
    return nullptr;
}

void CameraModeController::Change(std::string_view modeName) {
    HOTFIX(Change, modeName);
    // Without a config the call ends like one with an unknown name, before anything is touched.
    const auto& config = _config.Get();
    const CameraMode* const mode = config ? config->GetMode(modeName) : nullptr;
    if (!mode) return;
    const Engine::Vector3 place = _root->LocalPosition();
    // Replaces the height alone, so the rig stays over the same spot.
    _root->SetLocalPosition({place.x, mode->rootHeight, place.z});
    _mainCam->fieldOfView = mode->fieldOfView.Get();
    _mainCam->GetTransform().SetLocalPosition({0, mode->cameraHeight, 0});
    _mainCam->GetTransform().SetLocalEulerAngles(mode->eularRotation);
    for (const auto& camera : _relatedCam) camera->fieldOfView = mode->fieldOfView.Get();
    _controller->SwitchCameraMode(*mode);
}

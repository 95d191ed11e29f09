/*
 * Sets the pose of the main camera at the start and then initializes the input manager; without a
 * main camera neither happens.
 */
#include "render/camera/CameraInitModifier.h"

#include "engine/loop/Runtime.h"
#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"
#include "engine/view/Cameras.h"
#include "services/input/InputManager.h"

ENGINE_COMPONENT(CameraInitModifier);

void CameraInitModifier::OnStart() {
    HOTFIX(OnStart);
    const Engine::Camera* const camera = Engine::Service<Engine::Cameras>().Main();
    if (!camera) return;
    // The vector takes pitch as x and yaw as y, unlike the order of the fields.
    camera->GetTransform().SetEulerAngles({_pitchAngle, _yawAngle, _rollAngle});
    camera->GetTransform().SetLocalPosition(_startPosition);
    Utility::Input::InputManager::Instance()->Initialize();
}

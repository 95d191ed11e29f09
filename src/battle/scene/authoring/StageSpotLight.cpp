/*
 * Removes the marker at its creation when no camera, active or inactive, lies below it.
 */
#include "battle/scene/authoring/StageSpotLight.h"

#include "engine/script/Hotfix.h"
#include "engine/view/Camera.h"

ENGINE_COMPONENT(StageSpotLight);

void StageSpotLight::OnCreated() {
    HOTFIX(OnCreated);
    if (!GetObject().GetInChildren<Engine::Camera>(Engine::Inactive::Include)) Destroy();
}

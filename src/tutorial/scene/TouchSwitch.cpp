/*
 * Flips the camera controller's ignoreUseInput flag each time a lesson step runs it, so a second
 * run undoes the first.
 */
#include "tutorial/scene/TouchSwitch.h"

#include "engine/script/Hotfix.h"
#include "render/camera/CameraControllerBase.h"

ENGINE_COMPONENT(TouchSwitch);

Engine::Routine TouchSwitch::Execute(const TableManager::PerformSetting& setting) {
    HOTFIX_ROUTINE(Execute, setting);
    _camController->ignoreUseInput = !_camController->ignoreUseInput;
    co_return;
}

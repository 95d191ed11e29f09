#pragma once

#include "tutorial/hooks/NewbieBehaviour.h"

class CameraControllerBase;

/// Lets the player's fingers move the camera, or no longer.
class TouchSwitch : public NewbieBehaviour {
public:
    Engine::Routine Execute(const TableManager::PerformSetting& setting) override;

private:
    Engine::Field<CameraControllerBase> _camController{this, "_camController"};
};

#pragma once

#include "engine/template/Field.h"

class AreaController;
class MainSceneCameraController;

/// For developers: starts the services that the home port needs when it is opened without the game.
class MainScenePreview : public Engine::Component {
public:
    Engine::Field<MainSceneCameraController> camController{this, "camController", Engine::Unset::StaysEmpty};
    Engine::Field<AreaController> mainSceneAreaController{this, "mainSceneAreaController", Engine::Unset::StaysEmpty};

    void OnCreated() override;
    void OnStart() override;
};

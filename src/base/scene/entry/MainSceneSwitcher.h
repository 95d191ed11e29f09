#pragma once

#include "engine/template/Field.h"
#include "events/bus/DeclareEvent.h"
#include "events/component/BaseComponent.h"

namespace Engine {
class Camera;
class Light;
}  // namespace Engine
class BuildingSpaceController;

/// A window with a scene of its own switches the home port off, and on again afterwards.
EVENT(MainSceneSwitcherNotify, (bool)switcherState);

/// Switches the home port and the main HUD as that event says.
class MainSceneSwitcher : public BaseComponent {
public:
    Engine::Field<Engine::Camera> _mainSceneCam{this, "_mainSceneCam", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::Light> _mainSceneLight{this, "_mainSceneLight", Engine::Unset::StaysEmpty};
    Engine::Field<BuildingSpaceController> _buildingPosition{this, "_buildingPosition", Engine::Unset::StaysEmpty};
    Engine::FieldList<Engine::SceneObject> _relatedList{this, "_relatedList"};

    void OnEnabled() override;

protected:
    void OnDisableFromBase() override { UnregisterAllEvent(); }

private:
    void OnSwitch(const MainSceneSwitcherNotify& event);
};

#pragma once

#include <vector>

#include "app/scenes/SceneType.h"
#include "engine/object/Component.h"
#include "engine/template/Field.h"

namespace Utility::Scene {

/// Lets a control change to the first of several scenes that is not the current one.
class SceneSwitcher : public Engine::Component {
public:
    Engine::Field<std::vector<SceneType>> targetSceneTypes{this, "targetSceneTypes"};

    void ChangeScene();
};

}  // namespace Utility::Scene

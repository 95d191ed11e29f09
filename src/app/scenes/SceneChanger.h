#pragma once

#include "app/scenes/SceneType.h"
#include "engine/object/Component.h"
#include "engine/template/Field.h"

namespace Utility::Scene {

/// Lets a control change to a scene.
class SceneChanger : public Engine::Component {
public:
    Engine::Field<SceneType> targetSceneType{this, "targetSceneType"};

    void ChangeScene();
};

}  // namespace Utility::Scene

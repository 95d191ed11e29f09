#pragma once

#include "engine/template/Field.h"
#include "services/input/CollisionManager.h"

/// Shows or hides an object whenever a finger leaves the screen.
class TestMotionControler : public Engine::Component {
public:
    void OnTouchRelease(const CollisionManager::TouchInformation& touch, bool injectGUI, Engine::SceneObject* hit);

    void OnStart() override;
    void OnDestroyed() override;

private:
    Engine::Field<Engine::SceneObject> _targetSceneObject{this, "_targetSceneObject", Engine::Unset::StaysEmpty};
    Engine::Field<CollisionManager> _targetCollisionManager{this, "_targetCollisionManager", Engine::Unset::StaysEmpty};
};

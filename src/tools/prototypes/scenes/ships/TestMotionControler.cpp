#include "tools/prototypes/scenes/ships/TestMotionControler.h"

ENGINE_COMPONENT(TestMotionControler);

void TestMotionControler::OnStart() {
    if (_targetCollisionManager)
        _targetCollisionManager->releaseEventHandler.Add(this, &TestMotionControler::OnTouchRelease);
}

void TestMotionControler::OnDestroyed() {
    if (_targetCollisionManager) _targetCollisionManager->releaseEventHandler.RemoveOwnedBy(this);
}

void TestMotionControler::OnTouchRelease(const CollisionManager::TouchInformation&, bool, Engine::SceneObject*) {
    if (_targetSceneObject) _targetSceneObject->SetActive(!_targetSceneObject->IsActiveSelf());
}

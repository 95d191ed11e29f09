/*
 * Adds a cylinder to the navigation mesh when the space key is released, and takes it out again in
 * Destroy. A negative _id means that there is no obstacle, so this object has one at most.
 */
#include "tools/prototypes/crowd/DynamicObstacle.h"

#include "battle/navigation/NAVMeshSystem.h"
#include "engine/input/Input.h"
#include "engine/loop/Runtime.h"
#include "engine/object/Transform.h"
#include "engine/template/Operations.h"

ENGINE_COMPONENT(DynamicObstacle);
ENGINE_OPERATION(DynamicObstacle, Destroy);

namespace {

constexpr NAVMeshSystem::SceneId ObstacleScene = 0;

}  // namespace

void DynamicObstacle::OnFrame() {
    if (_rebuildAccTime >= 0) {
        _rebuildAccTime -= GetRuntime().Time().delta;
        // With frames of 0.4 s the time runs down to 0.6, 0.2 and -0.2, and the third frame shows
        // the mesh.
        if (_rebuildAccTime <= 0) {
            if (_targetNAVShower) _targetNAVShower->AfterBuildNAVFromMemoryData(ObstacleScene);
            _rebuildAccTime = -1;
        }
    }
    if (_id < 0 && GetRuntime().Service<Engine::Input>().WasReleased(Engine::Key::Space)) AddObstacle();
}

void DynamicObstacle::AddObstacle() {
    constexpr float radius = 0.9f, height = 0.9f;
    const int id =
        NAVMeshSystem::AddCylinderObstacle(ObstacleScene, PointValue(GetTransform().Position()), radius, height);
    if (id < 0) return;
    NAVMeshSystem::PostUpdate(ObstacleScene, 0);  // nobody else moves this scene on
    _id = id;
    _rebuildAccTime = 1;
}

void DynamicObstacle::Destroy() {
    // OnDestroyed calls this too, perhaps after the obstacle has gone.
    if (_id < 0) return;
    NAVMeshSystem::RemoveObstacle(ObstacleScene, _id);
    NAVMeshSystem::PostUpdate(ObstacleScene, 0);
    _id = -1;
}

/*
 * Builds a grid of copies from two alternating templates and spreads it over the main camera's
 * view at a chosen depth. Building always ends in a forced placement, while a changed field only
 * asks for one, which is skipped unless the depth differs. Places come from the corners of the
 * view, found by undoing the projection.
 */
#include "render/camera/SceneObjectFitCameraSpawner.h"

#include "engine/loop/Runtime.h"
#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"
#include "engine/view/Cameras.h"

using Engine::Vector3;

ENGINE_COMPONENT(SceneObjectFitCameraSpawner);

void SceneObjectFitCameraSpawner::OnStart() {
    HOTFIX(OnStart);
    if (!_rootSceneObject) _rootSceneObject = Engine::SceneObject::Create("TestRoot");
    RebuildAllSceneObjects();
}

void SceneObjectFitCameraSpawner::OnFieldSet(std::string_view name) {
    HOTFIX(OnFieldSet, name);
    ProcessReFitCamera(false);
}

std::shared_ptr<Engine::Template> SceneObjectFitCameraSpawner::GetSecondTemplate() const {
    HOTFIX(GetSecondTemplate);
    return _targetTemplate;
}

void SceneObjectFitCameraSpawner::RebuildAllSceneObjects() {
    HOTFIX(RebuildAllSceneObjects);
    // Only an empty list is sized, so later changes of the counts alter the places but not the
    // number of copies.
    if (_sceneObjects.empty() && _buildColumnCount > 0 && _buildRowCount > 0)
        _sceneObjects.resize(std::size_t(_buildColumnCount) * std::size_t(_buildRowCount));
    for (std::size_t slot = 0; slot < _sceneObjects.size(); ++slot) {
        auto& copy = _sceneObjects[slot];
        // The old copy goes before its slot is overwritten, or a rebuild would leave it in the
        // scene.
        if (copy) copy->Destroy();
        // With 10 columns each row starts on an even slot, so the templates form stripes; an odd
        // number of columns gives a chequered pattern.
        const auto original = slot % 2 == 0 ? _targetTemplate.Get() : GetSecondTemplate();
        copy = original ? &original->Instantiate(_rootSceneObject) : nullptr;
    }
    ProcessReFitCamera(true);
}

void SceneObjectFitCameraSpawner::ProcessReFitCamera(bool ignoreCheckDepth) {
    HOTFIX(ProcessReFitCamera, ignoreCheckDepth);
    const Engine::Camera* const camera = Engine::Service<Engine::Cameras>().Main();
    const int columns = _buildColumnCount, rows = _buildRowCount;
    if (_sceneObjects.empty() || !camera || columns < 1 || rows < 1) return;
    // The exchange comes first so that a forced placement records its depth too. The return above
    // leaves the old depth alone, so a change made without a camera is still noticed later.
    if (std::exchange(_oldoffestDepthRatio, _offestDepthRatio) == _offestDepthRatio && !ignoreCheckDepth) return;
    // In a grid of 10 by 10, slot 23 is column 3 of row 2 and goes to (0.3, 0.2) plus the offset.
    for (int slot = 0; slot < std::ssize(_sceneObjects) && slot / columns < rows; ++slot)
        if (Engine::SceneObject* const copy = _sceneObjects[std::size_t(slot)])
            copy->GetTransform().SetPosition(GetDestScreenPosition(
                float(slot % columns) / float(columns) + _offestScreenRatio,
                float(slot / columns) / float(rows) + _offestScreenRatio, *camera, _offestDepthRatio));
}

void SceneObjectFitCameraSpawner::GetFrustumRays(const Engine::Camera& cam, Corners& outRays, float z) {
    HOTFIX_STATIC(SceneObjectFitCameraSpawner, GetFrustumRays, cam, outRays, z);
    const Engine::Matrix unproject = cam.Projection().Inverse();
    // In the order of FrustumConer, which GetDestScreenPosition uses as indices.
    outRays = {Vector3(-1, -1, 0.95f), Vector3(-1, 1, 0.95f), Vector3(1, 1, 0.95f), Vector3(1, -1, 0.95f)};
    for (Vector3& corner : outRays) {
        corner = unproject.Point(corner) * Vector3(1, 1, -1);
        // Slides the corner along its ray from the camera: (1, 1, 2) at a distance of 10 becomes
        // (5, 5, 10).
        corner *= z / corner.z;
    }
}

Vector3 SceneObjectFitCameraSpawner::GetDestScreenPosition(float widthRatio, float heightRatio,
                                                           const Engine::Camera& targetCamera, float depthRatio) {
    HOTFIX_STATIC(SceneObjectFitCameraSpawner, GetDestScreenPosition, widthRatio, heightRatio, targetCamera,
                  depthRatio);
    Corners corners;
    // With planes at 1 and 101, a ratio of 0.01 gives a distance of 2.
    GetFrustumRays(targetCamera, corners,
                   Engine::Mix<float>(targetCamera.nearDistance, targetCamera.farDistance, depthRatio));
    const Vector3 across = corners[RightDown] - corners[LeftDown], up = corners[LeftUp] - corners[LeftDown];
    return targetCamera.GetTransform().ToWorld(corners[LeftDown] + across * widthRatio + up * heightRatio);
}

/*
 * Builds the grid of the base class, then stores the one point that the lines share and marks it
 * with a sphere in each frame. The point is worked out only at the start, so it stays put when the
 * camera moves later.
 */
#include "render/camera/LineRenderPerformanceObserver.h"

#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "engine/view/Cameras.h"
#include "render/camera/LinerRenderControler.h"
#include "render/devtools/DebugMeshDrawer.h"

ENGINE_COMPONENT(LineRenderPerformanceObserver);

void LineRenderPerformanceObserver::OnStart() {
    HOTFIX(OnStart);
    SceneObjectFitCameraSpawner::OnStart();
    DebugMeshDrawer::Setup();
    // Without a main camera the shared point keeps its former value.
    if (const Engine::Camera* const camera = Engine::Service<Engine::Cameras>().Main())
        Engine::Service<LinerRenderControler::Target>()._targetPosition =
            GetDestScreenPosition(0.5f, 0.5f, *camera, _offestDepthRatio - 0.05f);
}

void LineRenderPerformanceObserver::OnFrame() {
    HOTFIX(OnFrame);
    DebugMeshDrawer::DrawSphere(Engine::Service<LinerRenderControler::Target>()._targetPosition, 10, {1, 0, 0, 1});
}

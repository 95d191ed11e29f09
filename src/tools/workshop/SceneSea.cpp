/*
 * Opens the sea of the chosen kind for a scene in a routine that spans several frames, and turns
 * the fog off in each frame if the scene wants none.
 */
#include "tools/workshop/SceneSea.h"

#include "engine/loop/Routine.h"
#include "engine/loop/Runtime.h"
#include "engine/render/Graphics.h"
#include "engine/view/Cameras.h"
#include "render/environment/GlobalEnvironment.h"
#include "render/post/RenderSystem.h"

ENGINE_COMPONENT(SceneSea);

namespace {

Engine::Routine Open(EnvionmentSceneType kind) {
    co_await GlobalEnvironment::LoadGlobaleEnv(EnvionmentSceneType::None);
    // The environment is ready some time after it is loaded, and the camera and the ocean are set
    // on it afterwards.
    co_await Engine::Until(&GlobalEnvironment::IsInitialized);
    RenderSystem::ChangeMainCamera(Engine::Service<Engine::Cameras>().Main());
    GlobalEnvironment::Instance()->DoOpenOcean(kind);
}

}  // namespace

void SceneSea::OnStart() {
    StartRoutine(Open(kind));
}

void SceneSea::OnFrame() {
    // The sky brings its fog when it is loaded.
    if (!hasFog) GetRuntime().Service<Engine::Graphics>().settings.fog.on = false;
}

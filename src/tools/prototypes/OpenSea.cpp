/*
 * Loads the environment without a scene type, waits until it reports itself initialised, and only
 * then gives the renderer the main camera and opens the ocean of player battles.
 */
#include "tools/prototypes/OpenSea.h"

#include "engine/object/ComponentClass.h"
#include "engine/view/Cameras.h"
#include "render/environment/GlobalEnvironment.h"
#include "render/post/RenderSystem.h"

ENGINE_COMPONENT(OpenSea);

void OpenSea::OnStart() {
    StartRoutine(Open());
}

Engine::Routine OpenSea::Open() {
    co_await GlobalEnvironment::LoadGlobaleEnv(EnvionmentSceneType::None);
    co_await Engine::Until(&GlobalEnvironment::IsInitialized);
    RenderSystem::ChangeMainCamera(Engine::Service<Engine::Cameras>().Main());
    GlobalEnvironment::Instance()->DoOpenOcean(EnvionmentSceneType::PVP);
}

#include "tools/workshop/SceneSea.h"

#include "engine/loop/Routine.h"
#include "engine/loop/Runtime.h"
#include "engine/render/Graphics.h"
#include "render/environment/GlobalEnvironment.h"

ENGINE_COMPONENT(SceneSea);

namespace {

Engine::Routine Open(EnvionmentSceneType kind) {
    co_await GlobalEnvironment::LoadGlobaleEnv(EnvionmentSceneType::None);
    co_await Engine::Until(&GlobalEnvironment::IsInitialized);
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

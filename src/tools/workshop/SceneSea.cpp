#include "tools/workshop/SceneSea.h"

#include "engine/loop/Routine.h"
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

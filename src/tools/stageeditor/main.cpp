// The designers' stage editor in a window: stageeditor [001_003]

#include <csignal>
#include <cstdio>

#include "battle/scene/authoring/StageEditor.h"
#include "engine/device/Folders.h"
#include "engine/input/Input.h"
#include "engine/loop/Runtime.h"
#include "engine/object/Scene.h"
#include "opengl/Window.h"
#include "render/environment/GlobalEnvironment.h"
#include "startup/APPEntry.h"
#include "tables/TableLoader.h"

namespace {

constexpr const char* SceneName = "StageEditor";

extern "C" void EndEditorOnSignal(int) {
    if (Engine::Runtime* const runtime = Engine::Runtime::CurrentOrNull()) runtime->Quit();
}

Engine::Routine Open(Engine::Runtime& runtime, std::string stage) {
    const std::string tables = runtime.Service<Engine::Folders>().content / "TableSetting/";
    GameLogic::TableLoader::GetInstance().Initialize(tables, GameLogic::TableLoader::Reload::AllTables);
    const auto load = runtime.GetScenes().Load(SceneName, Engine::LoadScene::Alone);
    co_await load;
    APPEntry::Initialize();
    co_await GlobalEnvironment::LoadGlobaleEnv(EnvionmentSceneType::PVE);
    GlobalEnvironment::Instance()->DoOpenOcean(EnvionmentSceneType::PVE, stage);
    runtime.GetScenes().FindFirst<StageEditor>()->OpenStage(stage);
}

}  // namespace

int main(int count, char** arguments) {
    Engine::Runtime runtime;
    const std::string stage = count > 1 ? arguments[1] : "001_001";
    if (!StageEditor::IsKept(stage)) {
        std::fprintf(stderr, "There is no stage %s\nUsage: stageeditor [001_003]\n", stage.c_str());
        return 2;
    }
    std::signal(SIGINT, EndEditorOnSignal);
    std::signal(SIGTERM, EndEditorOnSignal);
    runtime.Service<Engine::Input>();
    try {
        runtime.Service<Engine::Window>().SetTitle("Bowsprit stage editor");
    } catch (const Engine::NoGraphics& reason) {
        std::fprintf(stderr, "%s\n", reason.what());
        return 1;
    }
    runtime.StartRoutine(Open(runtime, stage));
    runtime.Run();
    return 0;
}

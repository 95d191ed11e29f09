// The designers' stage editor in a window.

#include <csignal>

#include "battle/scene/authoring/StageEditor.h"
#include "core/program/CommandLine.h"
#include "core/program/RequireWritable.h"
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

// Only asks the loop to end, so that main leaves in its usual way. The handlers stay set when the
// runtime is gone, and a signal then does nothing.
extern "C" void EndEditorOnSignal(int) {
    if (Engine::Runtime* const runtime = Engine::Runtime::CurrentOrNull()) runtime->Quit();
}

// A coroutine whose steps build on each other: the tables come first, then the scene, then the
// environment with its ocean. The stage is taken by value, so that the routine keeps its own copy
// while it waits.
Engine::Routine Open(Engine::Runtime& runtime, std::string stage) {
    const std::string tables = runtime.Service<Engine::Folders>().content / "TableSetting/";
    GameLogic::TableLoader::GetInstance().Initialize(tables, GameLogic::TableLoader::Reload::AllTables);
    const auto load = runtime.GetScenes().Load(SceneName, Engine::LoadScene::Alone);
    co_await load;
    APPEntry::Initialize();
    co_await GlobalEnvironment::LoadGlobaleEnv(EnvionmentSceneType::PVE);
    GlobalEnvironment::Instance()->DoOpenOcean(EnvionmentSceneType::PVE, stage);
    // The editor is a component of the loaded scene, so it can be found only after the wait for
    // the load above.
    runtime.GetScenes().FindFirst<StageEditor>()->OpenStage(stage);
}

}  // namespace

int main(int count, char** words) {
    // Stays in use if the command line names no stage.
    std::string stage = "001_001";
    Core::CommandLine line("A window in which a stage is laid out with the mouse.",
                           "Its buttons, from the left:\n"
                           "  keep the layout\n"
                           "  read the units from StageUnitDetail.xml in the client's data folder\n"
                           "  write them there; to add some, write them, edit the file and read it\n"
                           "  export the stage for battles\n"
                           "  show the grid");
    line.Add("[stage]", &stage, "its chapter and unit");
    return line.Run(count, words, [&] {
        Engine::Runtime runtime;
        // An unknown stage ends the run here, before input and window are asked for.
        if (!StageEditor::IsKept(stage)) throw std::invalid_argument("There is no stage " + stage);
        std::signal(SIGINT, EndEditorOnSignal);
        std::signal(SIGTERM, EndEditorOnSignal);
        Core::RequireOwn(runtime.Service<Engine::Folders>().data);
        runtime.Service<Engine::Input>();
        runtime.Service<Engine::Window>().SetTitle("Bowsprit stage editor");
        // The routine is handed over first, because Run keeps control until the editor is to quit.
        runtime.StartRoutine(Open(runtime, stage));
        runtime.Run();
        return 0;
    });
}

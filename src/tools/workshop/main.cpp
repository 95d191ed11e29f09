// Opens a developers' scene in a window: workshop SimulateEditor

#include <csignal>
#include <cstdio>

#include "engine/device/Folders.h"
#include "engine/input/Input.h"
#include "engine/loop/Routine.h"
#include "engine/loop/Runtime.h"
#include "engine/object/Scene.h"
#include "events/bus/EventSystemEntry.h"
#include "opengl/Window.h"
#include "services/localisation/LocalizationManager.h"
#include "startup/APPEntry.h"
#include "tables/SettingsManager.h"
#include "tables/TableLoader.h"

namespace {

extern "C" void EndWorkshopOnSignal(int) {
    if (Engine::Runtime* const runtime = Engine::Runtime::CurrentOrNull()) runtime->Quit();
}

Engine::Routine Open(Engine::Runtime& runtime, std::string scene, bool& failed) {
    EventSystemEntry::Instance()->Initialize();
    Localization::LocalizationManager::LoadCustomResource("English", {});
    co_await Engine::Until(&Localization::LocalizationManager::IsLoadFinished);
    const auto load = runtime.GetScenes().Load(scene, Engine::LoadScene::Alone);
    co_await load;
    failed = !load->error.empty();
    if (failed) {
        std::fprintf(stderr, "%s\n", load->error.c_str());
        runtime.Quit();
        co_return;
    }
    APPEntry::Initialize();  // needs the camera of the scene
}

}  // namespace

int main(int count, char** arguments) {
    if (count != 2) {
        std::fputs("Usage: workshop <scene>\nOpens a scene of content/Scenes, such as SimulateEditor.\n", stderr);
        return 2;
    }
    Engine::Runtime runtime;
    std::signal(SIGINT, EndWorkshopOnSignal);
    std::signal(SIGTERM, EndWorkshopOnSignal);
    runtime.SetTargetFrameRate(60);
    runtime.Service<Engine::Input>();
    try {
        runtime.Service<Engine::Window>().SetTitle(std::string("Bowsprit: ") + arguments[1]);
    } catch (const Engine::NoGraphics& reason) {
        std::fprintf(stderr, "%s\n", reason.what());
        return 1;
    }
    // For scenes that load no tables themselves. It stays, for those that read some anew.
    using Tavrin::Modules::CustomLoadSetting;
    const std::string tables = runtime.Service<Engine::Folders>().content / "TableSetting/";
    const CustomLoadSetting loader(GameLogic::TableLoader::ReadsFrom(tables),
                                   CustomLoadSetting::Place::InsteadOfOthers);
    TableManager::SettingsManager::AllSettingsReload({});
    bool failed = false;
    runtime.StartRoutine(Open(runtime, arguments[1], failed));
    runtime.Run();
    return failed ? 1 : 0;
}

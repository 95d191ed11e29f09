// The client: starts the engine with the built-in content and runs until it is told to end.

#include <csignal>
#include <cstdio>

#include "account/device/DeviceStandIn.h"
#include "app/scenes/SceneManager.h"
#include "core/program/CommandLine.h"
#include "core/program/RequireWritable.h"
#include "engine/assets/Assets.h"
#include "engine/device/Device.h"
#include "engine/device/Folders.h"
#include "engine/input/Input.h"
#include "engine/loop/LogFile.h"
#include "engine/loop/Routine.h"
#include "engine/loop/Runtime.h"
#include "engine/object/Scene.h"
#include "engine/template/Template.h"
#include "opengl/Machine.h"
#include "opengl/Window.h"
#include "services/settings/QualityFilterData.h"
#include "startup/APPEntry.h"
#include "startup/SceneText.h"
#include "tutorial/NewbieManager.h"

namespace {

constexpr const char* FirstScene = "FirstScene";

extern "C" void EndOnSignal(int) {
    if (Engine::Runtime* runtime = Engine::Runtime::CurrentOrNull()) runtime->Quit();
}

/// They lie above this area, so they come by their template.
void OpenDeveloperTools(Engine::Runtime& runtime) {
    const auto tools = runtime.Service<Engine::Assets>().LoadNow<Engine::Template>("CommonTemplates/DeveloperTools");
    if (tools) tools->Instantiate();
}

Engine::Routine OpenFirstScene(Engine::Runtime& runtime, bool isForDeveloper, bool& failed) {
    const auto load = runtime.GetScenes().Load(FirstScene, Engine::LoadScene::Alone);
    co_await load;
    failed = !load->error.empty();
    if (failed) {
        runtime.Quit();
        co_return;
    }
    if (isForDeveloper) OpenDeveloperTools(runtime);
    APPEntry::OnAppInitializeOnLoad();
}

/// Prints each scene in which the game has arrived, and again whenever a window comes or goes there.
Engine::Routine ReportScenes(Engine::Runtime& runtime) {
    NewbieManager::Instance()->lockShow = true;  // nobody can tap where a lesson points
    const Engine::Scenes& scenes = runtime.GetScenes();
    const std::string start = scenes.Active().Name();
    for (std::string scene, windows;;) {
        co_await Engine::Until([&scenes, &start, &scene, &windows] {
            const std::string& present = scenes.Active().Name();
            return present != start && present != FirstScene &&
                   !Utility::Scene::SceneManager::Instance()->IsChangingScene() &&
                   (present != scene || ListCanvases(scenes) != windows);
        });
        const bool isNew = std::exchange(scene, scenes.Active().Name()) != scenes.Active().Name();
        windows = ListCanvases(scenes);
        std::printf("%s %s:\n%s", scene.c_str(), isNew ? "is open" : "has changed", DescribeScenes(scenes).c_str());
        if (isNew) std::fputs(DescribePlayer().c_str(), stdout);
        std::fflush(stdout);
    }
}

/// The level of the graphics follows from what really draws, also before any bundle has brought its rules.
void JudgeRealMachine(Engine::Runtime& runtime) {
    Engine::DescribeMachine(runtime.Service<Engine::Device>().facts);
    GameConfig::SetQualityFilter(runtime.Service<Engine::Assets>().LoadNow<QualityFilterData>(
        std::string(QualityFilterData::Path).append(QualityFilterData::FileNameWithExtension)));
}

/// Answers false, and says why, on a machine that cannot show one.
bool OpenWindow(Engine::Runtime& runtime) {
    try {
        runtime.Service<Engine::Window>().SetTitle("Bowsprit");
        JudgeRealMachine(runtime);
        return true;
    } catch (const Engine::NoGraphics& reason) {
        std::fprintf(stderr, "%s, so the client runs as text.\n", reason.what());
        return false;
    }
}

/// Keeps the log in a file, so that what is printed stays readable. That of the run before, which may have crashed,
/// stays beside it.
void LogInto(const std::filesystem::path& path, Engine::Log& log) {
    std::error_code ignored;  // there is none at first
    rename(path, std::filesystem::path(path).replace_extension(".previous.log"), ignored);
    const auto file = std::make_shared<Engine::LogFile>(path);
    log.SetEcho(false);
    log.AddListener([file](Engine::LogLevel level, std::string_view text) { file->Write(level, text); });
}

int Play(bool asText, bool isForDeveloper) {
    Engine::Runtime runtime;
    std::signal(SIGINT, EndOnSignal);
    std::signal(SIGTERM, EndOnSignal);
    runtime.SetTargetFrameRate(60);
    const std::filesystem::path data = runtime.Service<Engine::Folders>().data, log = data / "Client.log";
    Core::RequireOwn(data);
    LogInto(log, runtime.GetLog());
    runtime.Service<Engine::Input>();
    runtime.Service<DeviceStandIn>();
    std::printf("Running; end it with Ctrl+C. The log is %s.\n", log.c_str());
    bool failed = false;
    runtime.StartRoutine(OpenFirstScene(runtime, isForDeveloper, failed));
    if (asText || !OpenWindow(runtime)) runtime.StartRoutine(ReportScenes(runtime));
    runtime.Run();
    if (failed) throw std::runtime_error("The client could not start; " + log.string() + " says why");
    std::puts("The client has ended.");
    return 0;
}

}  // namespace

int main(int count, char** words) {
    bool asText = false, isForDeveloper = false;
    Core::CommandLine line("The client of the game.", "It needs a server, so ./run starts both.");
    line.Add("--text", &asText, "opens no window and prints what the screen says");
    line.Add("--developer", &isForDeveloper,
             "opens the developers' panel at a long press below the upper right corner");
    return line.Run(count, words, [&] { return Play(asText, isForDeveloper); });
}

// The client: starts the engine with the built-in content and runs until it is told to end.

#include <csignal>
#include <cstdio>

#include "app/scenes/SceneManager.h"
#include "engine/input/Input.h"
#include "engine/loop/Routine.h"
#include "engine/loop/Runtime.h"
#include "engine/object/Scene.h"
#include "startup/APPEntry.h"
#include "startup/SceneText.h"

namespace {

constexpr const char* FirstScene = "FirstScene";

extern "C" void EndOnSignal(int) {
    if (Engine::Runtime* runtime = Engine::Runtime::CurrentOrNull()) runtime->Quit();
}

Engine::Routine OpenFirstScene(Engine::Runtime& runtime, bool& failed) {
    const auto load = runtime.GetScenes().Load(FirstScene, Engine::LoadScene::Alone);
    co_await load;
    failed = !load->error.empty();
    if (failed)
        runtime.Quit();
    else
        APPEntry::OnAppInitializeOnLoad();
}

/// Prints each scene in which the game has arrived.
Engine::Routine ReportScenes(Engine::Runtime& runtime) {
    const Engine::Scenes& scenes = runtime.GetScenes();
    for (std::string reported = scenes.Active().Name();;) {
        co_await Engine::Until([&scenes, &reported] {
            const std::string& present = scenes.Active().Name();
            return present != reported && present != FirstScene &&
                   !Utility::Scene::SceneManager::Instance()->IsChangingScene();
        });
        reported = scenes.Active().Name();
        std::printf("%s is open:\n%s", reported.c_str(), DescribeScenes(scenes).c_str());
        std::fflush(stdout);
    }
}

}  // namespace

int main() {
    Engine::Runtime runtime;
    std::signal(SIGINT, EndOnSignal);
    std::signal(SIGTERM, EndOnSignal);
    runtime.SetTargetFrameRate(60);
    runtime.Service<Engine::Input>();
    std::puts("Running; end it with Ctrl+C.");
    bool failed = false;
    runtime.StartRoutine(OpenFirstScene(runtime, failed));
    runtime.StartRoutine(ReportScenes(runtime));
    runtime.Run();
    if (failed) {
        std::fputs("The client could not start; the log above says why.\n", stderr);
        return 1;
    }
    std::puts("The client has ended.");
    return 0;
}

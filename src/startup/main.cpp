// The client: starts the engine with the built-in content and runs until it is told to end.

#include <csignal>
#include <cstdio>

#include "account/login/LoginUI.h"
#include "app/loading/PatchView.h"
#include "app/scenes/SceneManager.h"
#include "engine/device/StoredSettings.h"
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

/// Prints each scene in which the game has arrived, and again whenever a window comes or goes there.
Engine::Routine ReportScenes(Engine::Runtime& runtime) {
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
        std::fflush(stdout);
    }
}

/// Nobody touches this screen, and there is no SDK that would sign the player in. So this goes on from the splash and
/// logs in as developers do, with the account that was used last.
Engine::Routine LogIn(Engine::Runtime& runtime) {
    auto& stored = runtime.Service<Engine::StoredSettings>();
    if (stored.Text(LoginUI::AccountKey).empty()) stored.Set(LoginUI::AccountKey, "1");
    const Engine::Scenes& scenes = runtime.GetScenes();
    const auto isAtSplash = [&scenes] {
        return scenes.FindFirst<LoginUI>() && !Utility::Scene::SceneManager::Instance()->IsChangingScene();
    };
    co_await Engine::Until(isAtSplash);
    if (auto* const splash = scenes.FindFirst<PatchView>()) splash->OnLoginUIClick();
    co_await Engine::Seconds(1);
    if (auto* const window = scenes.FindFirst<LoginUI>()) window->OnLoginButtonClicked();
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
    runtime.StartRoutine(LogIn(runtime));
    runtime.Run();
    if (failed) {
        std::fputs("The client could not start; the log above says why.\n", stderr);
        return 1;
    }
    std::puts("The client has ended.");
    return 0;
}

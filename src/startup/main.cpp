// The client: starts the engine with the built-in content and runs until it is told to end.

#include <csignal>
#include <cstdio>

#include "engine/input/Input.h"
#include "engine/loop/Routine.h"
#include "engine/loop/Runtime.h"
#include "engine/object/Scene.h"
#include "startup/SceneText.h"

namespace {

constexpr const char* FirstScene = "InitialScene";

extern "C" void EndOnSignal(int) {
    if (Engine::Runtime* runtime = Engine::Runtime::CurrentOrNull()) runtime->Quit();
}

Engine::Routine ShowFirstScene(Engine::Runtime& runtime, bool& failed) {
    const auto load = runtime.GetScenes().Load(FirstScene, Engine::LoadScene::Alone);
    co_await load;
    failed = !load->error.empty();
    if (failed) {
        runtime.Quit();
        co_return;
    }
    std::printf("%s is open:\n%s", FirstScene, DescribeScenes(runtime.GetScenes()).c_str());
    std::puts("Running; end it with Ctrl+C.");
    std::fflush(stdout);
}

}  // namespace

int main() {
    Engine::Runtime runtime;
    std::signal(SIGINT, EndOnSignal);
    std::signal(SIGTERM, EndOnSignal);
    runtime.SetTargetFrameRate(60);
    runtime.Service<Engine::Input>();
    bool failed = false;
    runtime.StartRoutine(ShowFirstScene(runtime, failed));
    runtime.Run();
    if (failed) {
        std::fputs("The client could not start; the log above says why.\n", stderr);
        return 1;
    }
    std::puts("The client has ended.");
    return 0;
}

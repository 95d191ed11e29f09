// The robots' panel in a window: many simulated players in one process.

#include <csignal>
#include <cstdio>

#include "engine/input/Input.h"
#include "engine/loop/Runtime.h"
#include "engine/object/Scene.h"
#include "opengl/Window.h"
#include "tools/robots/panel/RobotTestRoot.h"

extern "C" void EndRobotsOnSignal(int) {
    if (Engine::Runtime* const runtime = Engine::Runtime::CurrentOrNull()) runtime->Quit();
}

int main(int count, char** arguments) {
    Engine::Runtime runtime;
    std::signal(SIGINT, EndRobotsOnSignal);
    std::signal(SIGTERM, EndRobotsOnSignal);
    runtime.Service<RobotCommandLine>().arguments.assign(arguments + 1, arguments + count);
    runtime.Service<Engine::Input>();
    try {
        runtime.Service<Engine::Window>().SetTitle("Bowsprit robots");
    } catch (const Engine::NoGraphics& reason) {
        std::fprintf(stderr, "%s; without a window there is loadtest.\n", reason.what());
        return 1;
    }
    runtime.GetScenes().Load(RobotTestRoot::SceneName, Engine::LoadScene::Alone);
    runtime.Run();
    return 0;
}

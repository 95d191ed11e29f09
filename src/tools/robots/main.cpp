// The robots' panel in a window: many simulated players in one process.

#include <algorithm>
#include <csignal>
#include <cstdio>
#include <string_view>

#include "engine/input/Input.h"
#include "engine/loop/Runtime.h"
#include "engine/object/Scene.h"
#include "opengl/Window.h"
#include "tools/robots/panel/RobotTestRoot.h"

extern "C" void EndRobotsOnSignal(int) {
    if (Engine::Runtime* const runtime = Engine::Runtime::CurrentOrNull()) runtime->Quit();
}

int main(int count, char** arguments) {
    constexpr std::string_view options[]{"--nolog", "--autolog", "--logfile"};
    if (count > 1 && !std::ranges::count(options, std::string_view(arguments[1]))) {
        std::fprintf(stderr, "There is no option %s\nUsage: robots [--nolog] [--autolog] [--logfile prefix]\n",
                     arguments[1]);
        return 2;
    }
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

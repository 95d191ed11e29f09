// The robots' panel in a window: many simulated players in one process.

#include <csignal>

#include "core/program/CommandLine.h"
#include "core/program/RequireWritable.h"
#include "engine/device/Folders.h"
#include "engine/input/Input.h"
#include "engine/loop/Runtime.h"
#include "engine/object/Scene.h"
#include "opengl/Window.h"
#include "tools/robots/panel/RobotTestRoot.h"

// A signal may arrive when no runtime exists, hence the check for null. Quit lets Run return, so
// main leaves in the ordinary way and the runtime is destroyed.
extern "C" void EndRobotsOnSignal(int) {
    if (Engine::Runtime* const runtime = Engine::Runtime::CurrentOrNull()) runtime->Quit();
}

int main(int count, char** words) {
    // The panel reads them itself.
    bool isQuiet = false, writesLog = false;
    // These three serve only the parsing and the help text; nothing below reads them.
    std::string prefix;
    Core::CommandLine line("A window in which many simulated players, each a whole client, play against any server.",
                           "Start a server first: standin. Without a display there is loadtest.");
    line.Add("--nolog", &isQuiet, "prints only errors");
    line.Add("--autolog", &writesLog, "writes the log into a file in the client's data folder");
    line.Add("--logfile [prefix]", &prefix, "does so under a name that begins with this");
    return line.Run(count, words, [&] {
        Engine::Runtime runtime;
        // Installed once the runtime exists. Until then a signal ends the process in its default
        // way.
        std::signal(SIGINT, EndRobotsOnSignal);
        std::signal(SIGTERM, EndRobotsOnSignal);
        Core::RequireOwn(runtime.Service<Engine::Folders>().data);
        // Passes on the words without the program's name. This must come before the scene is
        // loaded, since the panel in it reads them.
        runtime.Service<RobotCommandLine>().arguments.assign(words + 1, words + count);
        runtime.Service<Engine::Input>();
        runtime.Service<Engine::Window>().SetTitle("Bowsprit robots");
        runtime.GetScenes().Load(RobotTestRoot::SceneName, Engine::LoadScene::Alone);
        runtime.Run();
        return 0;
    });
}

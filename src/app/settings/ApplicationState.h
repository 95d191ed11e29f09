#pragma once

#include <memory>

#include "engine/loop/Runtime.h"
#include "engine/object/Tracked.h"

namespace Utility {
class GameSetting;
}

namespace Utility::Scene {
class SceneEntry;
}

/// How far the application has come, for the areas that lie below `GameApp`. All others ask `GameApp`.
struct ApplicationState {
    bool isInitialized = false;
    bool isInitializing = false;
    bool enableErroCodeDisplay = false;
    int connectionChanges = 0;                           ///< how often the game server was connected or lost
    std::shared_ptr<Utility::GameSetting> gameSettings;  ///< null until the start-up has loaded them
    Engine::Ref<Utility::Scene::SceneEntry> sceneEntry;  ///< of the scene that was entered last

    static ApplicationState& Get() { return Engine::Service<ApplicationState>(); }
};

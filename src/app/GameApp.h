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

/// The application.
class GameApp {
public:
    /// Whether its start-up has finished.
    static bool IsInitialized() { return Engine::Service<State>().isDone; }
    static void SetInitialized(bool isInitialized) { Engine::Service<State>().isDone = isInitialized; }

    /// Null until the start-up has loaded them.
    static const std::shared_ptr<Utility::GameSetting>& GameSettings() { return Engine::Service<State>().settings; }
    static void SetGameSettings(std::shared_ptr<Utility::GameSetting> settings) {
        Engine::Service<State>().settings = std::move(settings);
    }

    /// Of the scene that was entered last; null when it is gone.
    static Utility::Scene::SceneEntry* CurrentSceneEntry() { return Engine::Service<State>().sceneEntry; }
    static void SetCurrentSceneEntry(Engine::Ref<Utility::Scene::SceneEntry> entry) {
        Engine::Service<State>().sceneEntry = std::move(entry);
    }

private:
    struct State {
        bool isDone = false;
        std::shared_ptr<Utility::GameSetting> settings;
        Engine::Ref<Utility::Scene::SceneEntry> sceneEntry;
    };
};

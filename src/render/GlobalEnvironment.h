#pragma once

#include "engine/loop/Routine.h"
#include "engine/loop/Runtime.h"

/// The kind of place that an environment is made for.
enum class EnvionmentSceneType {
    PVE = 0,
    PVP = 1,
    Shipyard = 2,
    MainScene = 3,
    BigMap = 4,
    BigMapUI = 5,
    PVPNebwie = 6,
    None = 7
};

/// Light, colours and water of the present scene. There are none yet.
class GlobalEnvironment {
public:
    static GlobalEnvironment& Instance() { return Engine::Service<GlobalEnvironment>(); }

    /// Ends when the environment is there.
    Engine::Routine LoadGlobaleEnv([[maybe_unused]] EnvionmentSceneType sceneType) {
        _isInitialized = true;
        co_return;
    }
    bool IsInitialized() const { return _isInitialized; }

private:
    bool _isInitialized = false;
};

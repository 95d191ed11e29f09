#pragma once

#include "engine/loop/Routine.h"
#include "engine/loop/Runtime.h"
#include "render/environment/EnvionmentSceneType.h"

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

#pragma once

#include <functional>
#include <string>

#include "engine/maths/Vector.h"

namespace Engine {
class SceneObject;
}

namespace GameLogic {

/// What the client's settings and units need of the areas above the simulation. It is a service of the runtime, and no
/// step of a battle needs it. Each function may be empty.
struct BattleViewSources {
    /// Keeps a template until the scene changes. It calls back once, also when the load fails.
    std::function<void(const std::string& path, std::function<void()> onLoaded)> PreloadTemplate;
    /// Plays an effect on an object, or without one at a point, and answers its key.
    std::function<int(const std::string& path, Engine::SceneObject* target, const Engine::Vector3& position)>
        PlayEffect;
    /// Lets the effect die down.
    std::function<void(int key)> RecycleEffect;
};

}  // namespace GameLogic

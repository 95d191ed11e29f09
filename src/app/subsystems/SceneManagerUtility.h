#pragma once

#include "app/scenes/SceneType.h"

namespace Utility::Scene {

class SceneManager;

struct SceneManagerUtility {
    /// Ends the connections, all subsystems and a scene change under way, and begins again with the initial scene.
    static void ForceGoToLevel0(SceneManager& manager);
    /// Where the player is on his way to, or where he is.
    static SceneType SceneAhead();
};

}  // namespace Utility::Scene

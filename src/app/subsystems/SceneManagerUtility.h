#pragma once

namespace Utility::Scene {

class SceneManager;

struct SceneManagerUtility {
    /// Ends the connections, all subsystems and a scene change under way, and begins again with the initial scene.
    static void ForceGoToLevel0(SceneManager& manager);
};

}  // namespace Utility::Scene

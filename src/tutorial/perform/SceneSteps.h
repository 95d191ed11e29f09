#pragma once

// The steps that move the scene or the camera, or bring something into them.

#include "app/scenes/ChangeScene.h"
#include "tutorial/perform/PerformBase.h"

namespace Utility::Newbie {

/// Ends when the new scene is about to be seen. A refused or failed change is tried again a few times before the lesson
/// fails.
class PerformChangeScene : public PerformBase, public Engine::Tracked {
public:
    Engine::Routine Execute() override;

private:
    /// Answers in `_isChanging` whether the scene was reached.
    Engine::Routine Try(Scene::SceneType target);
    void OnCloseLoadingView(Scene::SceneType from, Scene::SceneType to, const Scene::SceneBundle& bundle);

    Scene::ChangeSceneListener _listener;
    bool _isChanging = false;  ///< the change has reached its end
    bool _hasFailed = false;
};

/// Hides all windows for a while, so that the port is seen.
class PerformRevealBuilding : public PerformBase {
public:
    Engine::Routine Execute() override;
    Engine::Routine Release() override;
};

/// Leads the camera along the spotlight of a stage.
class PerformCameraSpotLight : public PerformBase {
public:
    Engine::Routine Execute() override;
};

/// Places an object of the tutorial, which removes itself.
class PerformLoadResource : public PerformBase {
public:
    Engine::Routine Execute() override;
};

}  // namespace Utility::Newbie

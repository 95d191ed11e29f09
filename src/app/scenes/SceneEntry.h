#pragma once

#include "app/scenes/ChangeScene.h"
#include "events/component/BaseComponent.h"

namespace Utility::Scene {

/// Sets up the scene in which it stands and takes part in scene changes. A scene that opens before the application has
/// started sends the player through the initial scene first and is returned to.
class SceneEntry : public BaseComponent, public IChangeSceneProcessor {
public:
    void OnCreated() final;

    virtual SceneType CurrentSceneType() const = 0;

    PrepareState PrepareProcess(SceneType from, SceneType to, const SceneBundle& bundle) override;
    /// Waits for one frame.
    Engine::Routine LoadingProcess(SceneType from, SceneType to, SceneBundle bundle) override;

protected:
    /// The application has started.
    virtual void OnAwake() = 0;
    /// Overrides call the base.
    void OnDestroyFromBase() override;
};

}  // namespace Utility::Scene

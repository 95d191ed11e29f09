#pragma once

#include "app/scenes/ChangeScene.h"
#include "engine/loop/Routine.h"

namespace Utility::Resource {

/// The loading view, which covers the screen while something changes behind it; a component. The patch manager switches
/// it on and off.
class IPatchView {
public:
    /// Covers the screen.
    virtual Engine::Routine StartBeginProcess(Scene::SceneType from, Scene::SceneType to,
                                              Scene::SceneBundle bundle) = 0;
    /// Uncovers it.
    virtual Engine::Routine StartCloseProcess(Scene::SceneType from, Scene::SceneType to,
                                              Scene::SceneBundle bundle) = 0;
    /// Covers the screen, runs the routine to its end and uncovers the screen.
    virtual Engine::Routine StartTaskProcess(Engine::Routine routine) = 0;

protected:
    virtual ~IPatchView() = default;
};

}  // namespace Utility::Resource

#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "app/SubsystemType.h"
#include "app/scenes/SceneType.h"
#include "engine/loop/Routine.h"
#include "engine/object/Callback.h"
#include "engine/object/Data.h"

// What takes part in a change from one scene to another; SceneManager.h tells when each is called.

namespace Utility::Scene {

using SceneValues = std::map<std::string, Engine::DataPtr, std::less<>>;
/// Named values that travel with a scene change; often there are none. Names in use: "BackSceneType" (a SceneType),
/// "ForInitializeGameApp" (a bool), "BackSceneBundle" (a SceneBundle).
using SceneBundle = std::shared_ptr<const SceneValues>;

inline SceneBundle MakeSceneBundle(SceneValues values) {
    return std::make_shared<const SceneValues>(std::move(values));
}

/// The value of this name as a T, or null.
template <class T>
T* FindInBundle(const SceneBundle& bundle, std::string_view name) {
    if (!bundle) return nullptr;
    const auto found = bundle->find(name);
    return found == bundle->end() ? nullptr : Engine::DataAs<T>(found->second);
}

/// Whether a change may go ahead. After Wait the question comes again in the next frame.
NAMED_ENUM(PrepareState, None = 0, Success = 1, Fail = 2, Wait = 3);

/// Does work inside scene changes: a component or another tracked object.
class IChangeSceneProcessor {
public:
    virtual PrepareState PrepareProcess(SceneType from, SceneType to, const SceneBundle& bundle) = 0;
    /// Runs to its end before the target scene loads.
    virtual Engine::Routine LoadingProcess(SceneType from, SceneType to, SceneBundle bundle) = 0;
    /// How far the processor is with the loaded target scene: 1 once it is ready.
    virtual float InitProcess(SceneType from, SceneType to, const SceneBundle& bundle) = 0;

protected:
    ~IChangeSceneProcessor() = default;
};

/// Starts and stops the subsystems that scenes ask for: a component or another tracked object.
class IChangeSceneSystemHandler {
public:
    virtual void OnSceneChangeStartSystem(const std::vector<SubsystemType>& systems) = 0;
    virtual void OnSceneChangeShutdownSystem(const std::vector<SubsystemType>& systems) = 0;

protected:
    ~IChangeSceneSystemHandler() = default;
};

/// Covers the screen during a change.
class IChangeSceneUiHandler {
public:
    virtual ~IChangeSceneUiHandler() = default;

    virtual void OnOpenLoadingMask(SceneType from, SceneType to, const SceneBundle& bundle) = 0;
    virtual void OnCloseLoadingMask(SceneType from, SceneType to, const SceneBundle& bundle) = 0;
    virtual Engine::Routine OpenTransitionProcess(SceneType from, SceneType to, SceneBundle bundle) = 0;
    virtual Engine::Routine CloseTransitionProcess(SceneType from, SceneType to, SceneBundle bundle) = 0;
};

/// The moments of a change that somebody wants to hear of. Keep it as a member and register it:
///
///     _sceneListener.OnFinish = {this, &MainUi::OnSceneChanged};
///     SceneManager::Instance()->AddSceneChangeListener(_sceneListener);
struct ChangeSceneListener : Engine::Tracked {
    using OnChange = Engine::Callback<void(SceneType from, SceneType to, const SceneBundle& bundle)>;
    using OnFinished = Engine::Callback<void(bool isSuccess, SceneType from, SceneType to, const SceneBundle& bundle)>;

    OnChange OnStart;
    OnFinished OnFinish;
    OnChange OnTransitionOpenBefore;
    OnChange OnTransitionOpenAfter;
    OnChange OnTransitionCloseBefore;
    OnChange OnTransitionCloseAfter;
    /// Also when the change goes without the empty scene. The last one to register hears it first.
    OnChange OnEnterEmptyScene;
    /// The target scene is loaded.
    OnChange OnEnterTargetScene;
};

}  // namespace Utility::Scene

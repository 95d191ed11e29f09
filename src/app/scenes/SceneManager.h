#pragma once

#include <list>
#include <memory>
#include <span>
#include <vector>

#include "app/scenes/ChangeScene.h"
#include "core/singleton/Singleton.h"
#include "events/properties/SubscribableField.h"

namespace Engine {
struct SceneLoad;
}

namespace Utility::Scene {

class SceneSetting;
struct SceneInfo;
struct SubSystemInfo;

/// Changes from one scene to another, over many frames:
///
/// 1. Every processor is asked whether the change may go ahead; one that fails it ends it.
/// 2. The subsystems that the target needs are started, and the empty scene takes the place of the old one.
/// 3. The processors do their loading work, one after the other; then the target scene loads.
/// 4. The change waits until every processor is ready in the target scene, and stops the subsystems that it is without.
class SceneManager : public Singleton<SceneManager> {
public:
    using ChangeSceneListener = Scene::ChangeSceneListener;

    NESTED_NAMED_ENUM(Status, None = 0, Prepare = 1, PrepareLoadingScene = 2, LoadingTargetScene = 3,
                      InitTargetScene = 4, Complete = 5);

    static constexpr bool Force = true;
    static constexpr bool Front = true;

    /// Loads the scene settings. The other functions do so by themselves.
    void Initialize();

    /// Starts a change. False when the scene is unknown or another change is under way, which only a forced one stops.
    bool LoadScene(SceneType sceneType, SceneBundle bundle = nullptr, bool force = false);
    /// Goes to the initial scene so that it starts the application, without masks and subsystems.
    bool LoadInitScene(SceneBundle bundle);
    /// Makes the scene, which is loaded already, the current one and starts its subsystems.
    void StartFromSceneType(SceneType sceneType);
    /// Ends the change under way where it stands.
    void StopLoadSceneProcess();

    void AddSceneChangeListener(ChangeSceneListener& listener);
    /// Answers whether it was registered.
    bool RemoveSceneChangeListener(const ChangeSceneListener& listener);
    void ForceNotifyListenerStart(SceneType to);

    void AddChangeSceneProcessor(IChangeSceneProcessor& processor, bool front = false);
    /// Answers whether it was registered.
    bool RemoveChangeSceneProcessor(const IChangeSceneProcessor& processor);
    void SetUiMaskHandler(std::shared_ptr<IChangeSceneUiHandler> handler);
    void SetSystemHandler(IChangeSceneSystemHandler& handler);

    /// Null when the settings do not list the scene.
    const SceneInfo* GetSceneInfo(SceneType sceneType);
    /// None before the first change is complete.
    SceneType CurrentSceneType() const;
    /// The target of the change that was started last.
    SceneType GoingToSceneType() const { return _goingToSceneType; }
    Status SceneLoadingStatus() const { return _status; }
    bool IsChangingScene() const { return _status != Status::None && _status != Status::Complete; }
    /// How far the slowest processor is with the loaded target scene, from 0 to 1.
    float InitScenePercentage() const { return _initScenePercentage; }
    /// Of the engine's scene load under way, from 0 to 1.
    float Progress() const;

private:
    Status _status = Status::None;
    SceneType _goingToSceneType = SceneType::None;
    float _initScenePercentage = 0;
};

}  // namespace Utility::Scene

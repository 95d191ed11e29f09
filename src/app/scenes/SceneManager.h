#pragma once

#include <list>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "app/scenes/ChangeScene.h"
#include "core/singleton/Singleton.h"
#include "events/properties/SubscribableField.h"

namespace Engine {
struct SceneLoad;
}

namespace Utility::Scene {

class ProcessorStateRecord;
class SceneSetting;
struct SceneInfo;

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

protected:
    void OnSingletonDestroy() override;

private:
    /// A change under way. From is None before the first one is complete.
    struct Change {
        SceneType from;
        SceneType to;
        const SceneInfo* target;
        SceneBundle bundle;
        bool forInitGame;  ///< it only starts the application: without masks and subsystems
        int number;
    };
    using Notice = ChangeSceneListener::OnChange ChangeSceneListener::*;

    bool StartChange(SceneType sceneType, SceneBundle bundle, bool force, bool forInitGame);
    Engine::Routine LoadSceneProcess(Change change);
    Engine::Routine SceneChangeProcess(const Change& change, bool& isPrepared);
    Engine::Routine NotifyStartSystem(const Change& change);
    Engine::Routine LoadTargetSceneAsync(const Change& change, bool& isLoaded);
    Engine::Routine RunLoadingProcesses(const Change& change);
    Engine::Routine LoadEngineScene(const Change& change, const std::string& name, bool isAdditive, bool& isLoaded);
    Engine::Routine TargetSceneInitProcess(const Change& change);
    Engine::Routine NotifyShutdownSystem(const Change& change);
    Engine::Routine Fail(const Change& change);

    void OpenLoadingMask(const Change& change);
    void CloseLoadingMask(const Change& change);
    Engine::Routine OpenTransitionProcess(const Change& change);
    Engine::Routine CloseTransitionProcess(const Change& change);

    Engine::Routine Notify(Notice notice, const Change& change);
    Engine::Routine NotifyFinish(bool isSuccess, const Change& change);
    Engine::Wait UnlessStopped(const Change& change);
    Engine::Routine WaitForSystemHandler();

    CommonUtility::EventSystem::SubscribableField<bool> _mainScene;
    CommonUtility::EventSystem::SubscribableField<bool> _worldScene;
    CommonUtility::EventSystem::SubscribableField<bool> _battleScene;
    bool _initialized = false;
    std::shared_ptr<const SceneSetting> _sceneSetting;
    const SceneInfo* _curSceneInfo = nullptr;

    std::vector<Engine::Ref<ChangeSceneListener>> _listeners;
    /// Shared, since processors come and go while they are asked.
    std::list<std::shared_ptr<ProcessorStateRecord>> _records;
    std::shared_ptr<IChangeSceneUiHandler> _changeSceneUiHandler;
    Engine::Ref<IChangeSceneSystemHandler> _systemHandler;

    Status _status = Status::None;
    int _changeNumber = 0;  ///< of the change under way; another one once it is stopped
    SceneType _goingToSceneType = SceneType::None;
    std::optional<Change> _maskedChange;  ///< the one for which the loading mask is open
    std::shared_ptr<const Engine::SceneLoad> _loadOperation;
    float _initScenePercentage = 0;
};

}  // namespace Utility::Scene

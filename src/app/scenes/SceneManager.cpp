/*
 * Keeps the registered processors, listeners and handlers, and accepts or refuses requests for a
 * scene change. An accepted request looks up its target in the settings, stops the change under
 * way and starts a routine that carries a fresh change number. That routine reads the registries
 * kept here over many frames, so they may be altered while it runs. The current scene is held as a
 * pointer into the settings object, which the manager keeps.
 */
#include "app/scenes/SceneManager.h"

#include <algorithm>

#include "app/scenes/ProcessorStateRecord.h"
#include "app/scenes/SceneSetting.h"
#include "core/log/Debug.h"
#include "engine/assets/Assets.h"
#include "events/properties/PropertyManager.h"

using CommonUtility::Debug;
using CommonUtility::EventSystem::PropertyManager;
using PropertyObserve::PropertyKey;

namespace Utility::Scene {

ENGINE_COMPONENT(SceneManager);

void SceneManager::Initialize() {
    // The flag is set before loading, so the properties are added once and a failed load is not
    // tried again; GetSceneInfo then answers null for each scene.
    if (_initialized) return;
    _initialized = true;
    _sceneSetting = Engine::Service<Engine::Assets>().LoadNow<SceneSetting>(SceneSetting::FileName);
    if (!_sceneSetting) Debug::LogError("sceneSetting is null");
    PropertyManager& properties = PropertyManager::Instance();
    properties.AddProperty(PropertyKey::MainScene, _mainScene);
    properties.AddProperty(PropertyKey::WorldScene, _worldScene);
    properties.AddProperty(PropertyKey::BattleScene, _battleScene);
}

void SceneManager::OnSingletonDestroy() {
    // Without Initialize no property was added, so there is none to remove.
    if (!_initialized) return;
    for (const PropertyKey key : {PropertyKey::MainScene, PropertyKey::WorldScene, PropertyKey::BattleScene})
        PropertyManager::Instance().RemoveProperty(key);
}

const SceneInfo* SceneManager::GetSceneInfo(SceneType sceneType) {
    Initialize();
    if (!_sceneSetting) return nullptr;
    for (const auto& info : _sceneSetting->sceneInfos)
        if (info->sceneType == sceneType) return &*info;
    return nullptr;
}

SceneType SceneManager::CurrentSceneType() const {
    return _curSceneInfo ? _curSceneInfo->sceneType : SceneType::None;
}

float SceneManager::Progress() const {
    return _loadOperation ? _loadOperation->progress : 0;
}

bool SceneManager::LoadScene(SceneType sceneType, SceneBundle bundle, bool force) {
    return StartChange(sceneType, std::move(bundle), force, false);
}

bool SceneManager::LoadInitScene(SceneBundle bundle) {
    return StartChange(SceneType::InitialScene, std::move(bundle), false, true);
}

bool SceneManager::StartChange(SceneType sceneType, SceneBundle bundle, bool force, bool forInitGame) {
    const SceneInfo* const target = GetSceneInfo(sceneType);
    // An unknown target is refused even when forced; force only overrides a change under way.
    if (!target || sceneType == SceneType::None || (IsChangingScene() && !force)) return false;
    // Stopping comes first because it raises the change number that the new change then takes.
    // With the old number 4, stopping makes it 5 and the new routine carries 5; a number read
    // earlier would leave it waiting forever in UnlessStopped.
    StopLoadSceneProcess();
    StartRoutine(
        LoadSceneProcess({CurrentSceneType(), sceneType, target, std::move(bundle), forInitGame, _changeNumber}));
    return true;
}

// Also runs before every accepted change, when there may be nothing to stop. The masked change is
// copied before its mask is closed, because CloseLoadingMask empties _maskedChange.
void SceneManager::StopLoadSceneProcess() {
    StopRoutines();
    ++_changeNumber;
    _loadOperation = nullptr;
    _status = Status::None;
    // Nobody else would open the screen again.
    if (const auto masked = _maskedChange) CloseLoadingMask(*masked);
}

void SceneManager::StartFromSceneType(SceneType sceneType) {
    const SceneInfo* const info = GetSceneInfo(sceneType);
    // The handler has to be set beforehand; otherwise the current scene stays as it was.
    if (!_systemHandler) return Debug::LogError("systemHandler is null");
    if (!info) return;
    _curSceneInfo = info;
    _systemHandler->OnSceneChangeStartSystem(info->Subsystems(true));
}

void SceneManager::AddSceneChangeListener(ChangeSceneListener& listener) {
    // Listeners that are gone leave empty references behind, which are cleared out here.
    // Duplicates are not checked: one added twice is told twice.
    std::erase_if(_listeners, [](const auto& known) { return !known; });
    _listeners.emplace_back(listener);
}

bool SceneManager::RemoveSceneChangeListener(const ChangeSceneListener& listener) {
    const auto found = std::ranges::find(_listeners, &listener, &Engine::Ref<ChangeSceneListener>::Get);
    if (found == _listeners.end()) return false;
    _listeners.erase(found);
    return true;
}

void SceneManager::AddChangeSceneProcessor(IChangeSceneProcessor& processor, bool front) {
    // List order matters, since the loading work runs one processor after another; a front one
    // goes first. The new record has no answers yet, so a change that is still polling will ask it
    // too.
    _records.insert(front ? _records.begin() : _records.end(), std::make_shared<ProcessorStateRecord>(processor));
}

bool SceneManager::RemoveChangeSceneProcessor(const IChangeSceneProcessor& processor) {
    // A record whose processor is gone yields null and cannot match.
    const auto found = std::ranges::find(_records, &processor, [](const auto& record) { return record->Processor(); });
    if (found == _records.end()) return false;
    _records.erase(found);
    return true;
}

void SceneManager::SetUiMaskHandler(std::shared_ptr<IChangeSceneUiHandler> handler) {
    _changeSceneUiHandler = std::move(handler);
}

void SceneManager::SetSystemHandler(IChangeSceneSystemHandler& handler) {
    _systemHandler = handler;
}

}  // namespace Utility::Scene

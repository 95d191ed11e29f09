/*
 * Runs the walkers: events make, remove or redirect them, and each frame moves them. The events
 * are heard between OnEnabled and OnDisableFromBase, while a routine begun in OnStart loads the
 * configuration. New walkers need that configuration, so spawn requests wait for it. Area and node
 * events change only _nodeMap, which each unit is given when it is made.
 */
#include "base/scene/ambience/folk/FolkManager.h"

#include "base/scene/ambience/WindingNode.h"
#include "base/scene/ambience/folk/FolkEvents.h"
#include "engine/script/Hotfix.h"
#include "engine/template/AssetFields.h"

namespace Folk {

ENGINE_ASSET(FolkConfig);
ENGINE_COMPONENT(FolkManager);

void FolkManager::OnEnabled() {
    HOTFIX(OnEnabled);
    // Each request gets a routine of its own, so several that come before the configuration is
    // loaded wait side by side.
    RegisterListener<Folk::SpawnFolkOnPoint>(
        [this](const Folk::SpawnFolkOnPoint& event) { StartRoutine(SpawnFolkOnPoint(event.point)); });
    RegisterListener<SetFolkEvent>([this](const SetFolkEvent& event) { SetFolkCount(event.FolkCount); });
    RegisterListener<SwitchFolkArea>([this](const SwitchFolkArea& event) { _nodeMap.Switch(event.areaIds); });
    RegisterListener(&FolkManager::OnRegisterEvent);
}

void FolkManager::OnDisableFromBase() {
    HOTFIX(OnDisableFromBase);
    UnregisterAllEvent();
    // Hidden, not disposed of: GetFolk takes an inactive object as free and hands it out again.
    for (const FolkUnit& folk : _folks)
        if (Engine::SceneObject* const object = folk.GetObject()) object->SetActive(false);
}

void FolkManager::OnStart() {
    HOTFIX(OnStart);
    // Not a routine of this component: there is no second try, so the load must outlast a time in which it is hidden.
    if (!_config->Path().empty()) _loading = GetRuntime().StartRoutine(LoadConfig());
}

void FolkManager::OnDestroyFromBase() {
    HOTFIX(OnDestroyFromBase);
    _loading.Stop();
}

Engine::Routine FolkManager::LoadConfig() {
    HOTFIX_ROUTINE(LoadConfig);
    const auto loaded = _config->UntilLoaded();
    co_await loaded;
    _configData = _config->GetData();
}

void FolkManager::OnFrame() {
    HOTFIX(OnFrame);
    // Update runs only for units whose slice is due, the physics step for all in every frame. With
    // a SLICE_COUNT of 1 the slice is always 0; with 4, a unit of slice 2 would decide in every
    // fourth frame.
    _sliceId = (_sliceId + 1) % SLICE_COUNT;
    const float deltaTime = GetRuntime().Time().delta;
    for (FolkUnit& folk : _folks) {
        if (folk.SliceId() == _sliceId) folk.Update();
        folk.OnPhysicsStep(deltaTime);
    }
}

void FolkManager::OnRegisterEvent(const FolkRegisterEvent& event) {
    HOTFIX(OnRegisterEvent, event);
    using Type = FolkRegisterEvent::RegisterEventType;
    switch (event.registerEventType) {
        case Type::Register:
            return Register(event.groupId, event.instanceId, event.nodes);
        case Type::Unregister:
            return Unregister(event.groupId, event.instanceId);
        case Type::UnregisterAll:
            return UnregiseterAll(event.instanceId);
        case Type::CollectNodes:
            return _nodeMap.CollectNodes();
    }
}

void FolkManager::Register(int groupId, Engine::Object::Id instanceId, const WalkNodes& nodes) {
    HOTFIX(Register, groupId, instanceId, nodes);
    _nodeMap.Register(groupId, instanceId, nodes);
    // Collects at once, so a more wanted area that has just got its first nodes draws the walkers
    // without a new Switch.
    _nodeMap.CollectNodes();
}

void FolkManager::Unregister(int groupId, Engine::Object::Id instanceId) {
    HOTFIX(Unregister, groupId, instanceId);
    _nodeMap.Unregister(groupId, instanceId);
}

void FolkManager::UnregiseterAll(Engine::Object::Id instanceId) {
    HOTFIX(UnregiseterAll, instanceId);
    _nodeMap.UnregisterAll(instanceId);
}

bool FolkManager::CanMakeFolk() const {
    HOTFIX(CanMakeFolk);
    return _configData && _configData->template_.Get();
}

// Call it only when CanMakeFolk is true, as a new unit dereferences _configData. The reference
// holds only until _folks grows, because the vector may then move its units.
FolkUnit& FolkManager::GetFolk() {
    HOTFIX(GetFolk);
    for (FolkUnit& folk : _folks)
        if (Engine::SceneObject* const object = folk.GetObject(); object && !object->IsActiveSelf()) {
            // Activated before it is returned, or the next call would hand out the same walker.
            object->SetActive(true);
            return folk;
        }
    return _folks.emplace_back(_nodeMap, *_configData, GetObject());
}

void FolkManager::SetFolkCount(int count) {
    HOTFIX(SetFolkCount, count);
    for (auto missing = count - std::ssize(_folks); missing > 0 && CanMakeFolk(); --missing) GetFolk();
    // The max keeps a negative count from emptying the list and then calling back() on nothing.
    while (std::ssize(_folks) > std::max(count, 0)) {
        _folks.back().Dispose();
        _folks.pop_back();
    }
}

// The position is taken by value, since the event it came from may be gone when the wait ends.
Engine::Routine FolkManager::SpawnFolkOnPoint(Engine::Vector3 startPos) {
    HOTFIX_ROUTINE(SpawnFolkOnPoint, startPos);
    while (!CanMakeFolk()) co_await Engine::NextFrame();
    GetFolk().MoveTo(startPos);
}

}  // namespace Folk

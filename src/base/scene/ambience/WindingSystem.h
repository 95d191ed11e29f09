#pragma once

#include <atomic>
#include <map>
#include <memory>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

#include "base/scene/ambience/WindingBugSetting.h"
#include "engine/loop/Routine.h"

class WindingBot;
class WindingRoot;

/// Owns the boats of the home port and their paths. A path is named by its target: the object that holds its nodes.
///
/// While the system is enabled a thread of its own steers the boats, one step of `Frame` at a time: at most one in
/// 50 ms, and none before a frame has shown the last one. So with slow frames the boats slow down and never jump.
/// Everything but UpdatePerFrame is for the main thread.
class WindingSystem : public Engine::Component {
public:
    static constexpr int FrameRate = 25;
    static constexpr float Frame = 1.0f / FrameRate;  ///< in seconds

    Engine::FieldList<WindingBugSetting> settings{this, "settings"};

    /// The one that was initialised last, or null.
    static WindingSystem* Instance();
    /// Announces the system with OnWinidingSystemInitialized. Only the first call acts; enabling makes it.
    void Initialize();

    /// From the next frame on, so many movers set out from the path's last node, `gapTime` real seconds apart.
    void AddBugsOnRandomNode(const std::string& settingName, Engine::Transform* target, int count, float gapTime);
    /// Takes movers from, or adds them to, a path that was bound before.
    void SetTargetBugsCount(const std::string& settingName, Engine::Vector3 beginPoint, Engine::Transform& target,
                            int count, float gapTime);
    /// One mover, at once; null when its first node leads nowhere. With a begin point other than zero, movers start on
    /// the first and the last node by turns.
    std::shared_ptr<WindingBot> BindTarget(const WindingBugSetting& setting, Engine::Vector3 beginPoint,
                                           Engine::Transform& target);
    /// Throws std::invalid_argument for an unknown name.
    std::shared_ptr<WindingBot> BindTarget(const std::string& settingName, Engine::Vector3 beginPoint,
                                           Engine::Transform& target);
    /// Also true for a path that was emptied, or that only waits for its movers.
    bool IsBinded(const Engine::Transform& target) const;

    // Objects go back to the loader's pool, or are destroyed.
    /// The last mover.
    void Unbind(const Engine::Transform& target, bool recycle);
    /// All movers, and those that are still to come.
    void UnbindAll(const Engine::Transform* target, bool recycle);
    void ClearAllData();

    /// The first of this name, or null.
    const WindingBugSetting* GetBugSetting(const std::string& name) const;
    /// Below the system's object; null when the loader has no such template.
    Engine::Transform* GetBugFromPool(const std::string& path);
    /// A root for routing alone: movers on it would never be steered.
    WindingRoot& FetchWindingRoot(const Engine::Transform& target);

    /// One step of all movers.
    void UpdatePerFrame();

    void OnEnabled() override;
    void OnFrame() override;
    void OnDisabled() override;
    void OnDestroyed() override;

private:
    using TargetId = Engine::Object::Id;
    struct AddBugsRequest {
        Engine::Ref<Engine::Transform> target;
        const WindingBugSetting* setting;
        int count;
        float gapTime;
    };

    void Work(std::stop_token stop);
    void ApplyStep();
    void StartRequests();
    void StartAdding(TargetId target, Engine::Routine adding);
    WindingRoot* RootOf(const Engine::Transform& target) const;
    Engine::Routine DoAddBugsOnRandomNode(Engine::Ref<Engine::Transform> target, const WindingBugSetting* setting,
                                          int count, float gapTime);
    Engine::Routine DoRunBugs(Engine::Vector3 beginPoint, Engine::Ref<Engine::Transform> target,
                              const WindingBugSetting* setting, int count, float gapTime);

    /// Over the list. Whoever needs a root's lock as well takes this one first.
    std::recursive_mutex _allRootsLock;
    std::vector<std::shared_ptr<WindingRoot>> _allRoots;
    std::vector<AddBugsRequest> _listAddBugRequest;
    std::map<TargetId, std::shared_ptr<WindingRoot>> _dicRoot, _dicTargetInfo;
    std::multimap<TargetId, Engine::RoutineHandle> _dicAddBugsRoutine;
    bool _hasInitialized = false;
    /// A step waits to be shown. The worker sets it, the main thread clears it.
    std::atomic<bool> _hasCalculated = false;
    std::jthread _updateThread;
};

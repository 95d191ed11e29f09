#pragma once

#include <memory>

#include "app/SubsystemType.h"
#include "core/types/OrderedMap.h"
#include "engine/object/Tracked.h"

namespace CommonUtility::EventSystem {
class EventSystem;
class PropertyManager;
}  // namespace CommonUtility::EventSystem

namespace Utility::Database {
class DataBaseManager;
}

namespace Subsystems {

class ISystemManager;

[[noreturn]] void ThrowMissing(SubsystemType systemId);

/// The subsystem itself. Throws std::logic_error, which names it, when there is none.
template <class T>
T& Needed(T* subsystem) {
    if (!subsystem) ThrowMissing(T::SystemId);
    return *subsystem;
}

/// A part of the game that lives as long as the scenes need it. A manager makes it, attaches it, calls its
/// initialisation in every frame until it is ready, and drops it once it is detached.
///
/// The class bears the name of its SubsystemType, states it once, and is made known in its .cpp file:
///
///     static constexpr SubsystemType SystemId = SubsystemType::MarketSystem;
///     ...
///     REGISTER_SUBSYSTEM(MarketSystem);
///
///     MarketSystem::MarketSystem() : NetworkSubsystemBase(SystemId) {
///         AddDependencySubsystemId(SubsystemType::TableSystem);
///     }
class SubsystemBase : public Engine::Tracked {
public:
    using Dependencies = Core::OrderedSet<SubsystemType>;

    SubsystemType SubsystemId() const { return _subsystemId; }
    /// Those that must be ready before this one may initialise.
    const Dependencies& DependencySystems() const { return _dependencySystemId; }
    bool IsAttached() const { return _isAttached; }
    bool IsReady() const { return _isReady; }

    /// The manager to which it belongs: the process-wide one unless it was given another. May be null.
    ISystemManager* UsedSystem() const;
    void SetUsedSystem(ISystemManager* manager) { _usedSystem = manager; }

    // The process-wide ones, unless it was given others, as when several clients share a process.
    CommonUtility::EventSystem::EventSystem& usedEventSystem() const;
    void SetUsedEventSystem(std::shared_ptr<CommonUtility::EventSystem::EventSystem> eventSystem);
    CommonUtility::EventSystem::PropertyManager& usedPropertyManager() const;
    void SetUsedPropertyManager(std::shared_ptr<CommonUtility::EventSystem::PropertyManager> propertyManager);
    /// Null once the application is ending.
    Utility::Database::DataBaseManager* usedDataBaseSystem() const;
    void SetUsedDataBaseSystem(Utility::Database::DataBaseManager* database);

    /// The attached subsystem, ready or not, or null.
    SubsystemBase* GetOtherSystem(SubsystemType systemId);
    template <class T>
    T* GetOtherSystem(SubsystemType systemId = T::SystemId) {
        return dynamic_cast<T*>(GetOtherSystem(systemId));
    }
    /// The same for one that must be there. Throws std::logic_error, which names it.
    template <class T>
    T& NeedOtherSystem() {
        return Needed(GetOtherSystem<T>());
    }

    // For managers.
    virtual void AttachToSystemManager();
    void DetachFromSystemManager();
    /// Takes one step; answers whether the subsystem is ready.
    virtual bool InitProcess();
    /// Does nothing until the subsystem is ready.
    void Update();
    void ApplicationPauseStateChanged(bool pause) { OnPause(pause); }
    void ApplicationPrepareQuit() { OnQuit(); }

protected:
    explicit SubsystemBase(SubsystemType subsystemId) : _subsystemId(subsystemId) {}

    void AddDependencySubsystemId(SubsystemType id) { _dependencySystemId.insert(id); }
    /// For a subsystem that becomes ready by itself, such as when an answer of the server arrives.
    void SetReady(bool ready) { _isReady = ready; }

    // Hooks.
    virtual void OnAttached() = 0;
    virtual void OnDetached() = 0;
    /// Every frame until it answers true.
    virtual bool DoInitProcess() { return false; }
    virtual void OnPause([[maybe_unused]] bool pauseStatus) {}
    virtual void OnQuit() {}
    /// Every frame while the subsystem is ready.
    virtual void OnUpdate() {}

private:
    ISystemManager* _usedSystem = nullptr;
    std::shared_ptr<CommonUtility::EventSystem::EventSystem> _inputEventSystem;
    std::shared_ptr<CommonUtility::EventSystem::PropertyManager> _inputPropertyManager;
    Engine::Ref<Engine::Tracked> _inputDataBaseSystem;
    Dependencies _dependencySystemId;
    const SubsystemType _subsystemId;
    bool _isAttached = false;
    bool _isReady = false;
};

}  // namespace Subsystems

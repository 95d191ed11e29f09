#pragma once

#include "app/subsystems/ISystemManager.h"
#include "app/subsystems/SubsystemBase.h"

namespace Subsystems {

struct SystemManagerExtension {
    /// Null without a manager and when the subsystem is not attached; it may not be ready yet.
    template <class T>
    static T* GetSubsystem(const ISystemManager* manager, SubsystemType subsystemId = T::SystemId) {
        return manager ? dynamic_cast<T*>(manager->GetSubsystem(subsystemId)) : nullptr;
    }

    /// SystemManager::Instance(), without its header.
    static const ISystemManager* ProcessWideManager();
};

}  // namespace Subsystems

/// How windows reach a subsystem: `GetSubsystem<PlayerSystem>()`. Null when it is not attached; it may not be ready.
template <class T>
T* GetSubsystem() {
    using Subsystems::SystemManagerExtension;
    return SystemManagerExtension::GetSubsystem<T>(SystemManagerExtension::ProcessWideManager());
}

/// The same for one that must be there: `NeedSubsystem<PlayerSystem>().Gold()`. Throws std::logic_error, which names
/// it.
template <class T>
T& NeedSubsystem() {
    return Subsystems::Needed(GetSubsystem<T>());
}

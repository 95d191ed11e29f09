#pragma once

#include "app/subsystems/ISystemManager.h"
#include "app/subsystems/SubsystemBase.h"

namespace Subsystems {

struct SystemManagerExtension {
    /// How windows reach a subsystem:
    ///
    ///     SystemManagerExtension::GetSubsystem<PlayerSystem>(SystemManager::Instance(), SubsystemType::PlayerSystem)
    ///
    /// Null without a manager and when the subsystem is not attached; it may not be ready yet.
    template <class T>
    static T* GetSubsystem(const ISystemManager* manager, SubsystemType subsystemId) {
        return manager ? dynamic_cast<T*>(manager->GetSubsystem(subsystemId)) : nullptr;
    }
};

}  // namespace Subsystems

#pragma once

#include <memory>

#include "app/SubsystemType.h"

namespace Subsystems {

class SubsystemBase;

/// Knows how to make a subsystem from its type alone.
class SubsystemClasses {
public:
    using Make = std::shared_ptr<SubsystemBase> (*)();

    static bool Add(SubsystemType type, Make make);
    /// Null when there is no class for the type.
    static std::shared_ptr<SubsystemBase> Create(SubsystemType type);
};

}  // namespace Subsystems

/// In a .cpp file, outside of all namespaces: makes the class of a subsystem known.
#define REGISTER_SUBSYSTEM(Class)                                                               \
    [[maybe_unused]] static const bool Class##IsRegistered = Subsystems::SubsystemClasses::Add( \
        Class::SystemId, []() -> std::shared_ptr<Subsystems::SubsystemBase> { return std::make_shared<Class>(); })

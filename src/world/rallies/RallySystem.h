#pragma once

#include "app/subsystems/NetworkSubsystemBase.h"

/// The battles that members of the alliance fight together.
struct RallySet {
    int attackCount = 0;
    int defenceCount = 0;

    int GetAttackCount() const { return attackCount; }
    int GetDefenceCount() const { return defenceCount; }
};

/// Knows the alliance's rallies. The class that loads them from the server is still to come.
class RallySystem : public Subsystems::NetworkSubsystemBase {
public:
    static constexpr SubsystemType SystemId = SubsystemType::RallySystem;

    const ::RallySet& RallySet() const { return _rallySet; }

protected:
    RallySystem() : NetworkSubsystemBase(SystemId) {}

    ::RallySet _rallySet;
};

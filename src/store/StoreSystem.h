#pragma once

#include "app/subsystems/NetworkSubsystemBase.h"

/// Knows the store's offers. The game does not have this subsystem yet, so whoever asks for it gets null.
class StoreSystem : public Subsystems::NetworkSubsystemBase {
public:
    static constexpr SubsystemType SystemId = SubsystemType::StoreSystem;

    /// A limited package has not been shown to the player yet.
    bool CheckWaitingLimitPackage() { return false; }

protected:
    StoreSystem() : NetworkSubsystemBase(SystemId) {}
};

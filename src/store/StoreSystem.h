#pragma once

#include "app/subsystems/NetworkSubsystemBase.h"

/// Knows the store's offers. The game does not have this subsystem yet, so whoever asks for it gets null.
class StoreSystem : public Subsystems::NetworkSubsystemBase {
public:
    static constexpr SubsystemType SystemId = SubsystemType::StoreSystem;

    /// A limited package has not been shown to the player yet.
    bool CheckWaitingLimitPackage() { return false; }
    /// The limited offer for this level of a building; 0 without one.
    int GetBuildingLevelUpCashFlowID([[maybe_unused]] int buildingId, [[maybe_unused]] int level) { return 0; }
    /// Makes it the next that waits.
    void ForceOpenLimitID([[maybe_unused]] int offerId) {}

protected:
    StoreSystem() : NetworkSubsystemBase(SystemId) {}
};

#pragma once

#include <cstdint>

#include "app/subsystems/SubsystemBase.h"
#include "events/properties/SubscribableField.h"

/// The player's own data. The game does not have this subsystem yet, so whoever asks for it gets null.
class PlayerSystem : public Subsystems::SubsystemBase {
public:
    static constexpr SubsystemType SystemId = SubsystemType::PlayerSystem;

    using Amount = CommonUtility::EventSystem::SubscribableField<std::int64_t>;

    PlayerSystem() : SubsystemBase(SystemId) {}

    const Amount& TotalPower() const { return _totalPower; }
    // The stock of each resource, and how much of it the stores hold.
    const Amount& FoodRes() const { return _foodRes; }
    const Amount& FoodResMax() const { return _foodResMax; }
    const Amount& MetalRes() const { return _metalRes; }
    const Amount& MetalResMax() const { return _metalResMax; }
    const Amount& OilRes() const { return _oilRes; }
    const Amount& OilResMax() const { return _oilResMax; }
    const Amount& UraniumRes() const { return _uraniumRes; }
    const Amount& UraniumResMax() const { return _uraniumResMax; }

    /// Asks the server for the reward for linking an outside account, if it is due.
    virtual void RequestBindReward() {}

protected:
    Amount _totalPower;
    Amount _foodRes, _foodResMax;
    Amount _metalRes, _metalResMax;
    Amount _oilRes, _oilResMax;
    Amount _uraniumRes, _uraniumResMax;
};

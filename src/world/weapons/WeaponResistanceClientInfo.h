#pragma once

#include <cstdint>

#include "protocol/messages/Forward.h"

/// What the strikes on the player have built up against further ones. It declines in steps.
class WeaponResistanceClientInfo {
public:
    WeaponResistanceClientInfo() = default;
    explicit WeaponResistanceClientInfo(const Wire::WeaponResistanceInfo& info);

    /// Takes the fields that are present.
    void Update(const Wire::WeaponResistanceInfo& info);
    void Reset();

    int CurrentValue() const;
    /// The seconds until none is left.
    std::int64_t RemainingTime() const;
    /// As a fraction of the most that there can be.
    float Percentage() const;

private:
    std::int64_t Elapsed() const;

    int _lastUpdatedValue = 0;
    std::int64_t _lastUpdatedTime = 0;  ///< in Unix seconds
    int _interval = 0;                  ///< the seconds of a step; with 0 it does not decline
};

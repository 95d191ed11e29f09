#pragma once

#include <cstdint>
#include <string>

#include "app/subsystems/SubsystemBase.h"
#include "protocol/messages/Forward.h"

enum class EAmmoState : std::int32_t;

/// The ammunition of the defence towers. Between the server's records it grows with the time, also beyond the maximum.
class AmmoBind {
public:
    /// The type of the abilities that let it grow faster.
    static constexpr int eGateAmmoRestoreBonus = 1085;

    /// The bonus is that of the player to whom the owner belongs.
    explicit AmmoBind(Subsystems::SubsystemBase& owner) : _owner(owner) {}

    int maxCount = 0;
    EAmmoState state{};

    int Count() const;
    /// Until it is full; empty then.
    std::string remainTime() const;

    /// Takes the fields that are present, and says so on the bus.
    void InitData(const Wire::Ammo& ammo, CommonUtility::EventSystem::EventSystem& eventSystem);

private:
    Subsystems::SubsystemBase& _owner;
    int _count = 0;      ///< at _initTime
    float _value = 0;    ///< rounds a second, without the bonus
    int _operation = 0;  ///< 1 while it grows
    // In Unix seconds.
    std::int64_t _initTime = 0, _endTime = 0;
};

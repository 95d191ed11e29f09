#pragma once

#include <cstdint>

#include "protocol/messages/Forward.h"

enum class EGateState : std::int32_t;

namespace CommonUtility::EventSystem {
class EventSystem;
}

/// The gate of the port. Between the server's records its hit points follow from the time that has passed; nothing
/// stops them at 0 or at the maximum, and only a record changes the state.
class GateBind {
public:
    int maxHp = 0;
    EGateState state{};

    int Hp() const;
    /// Seconds until the state ends; negative after that.
    std::int64_t remainTime() const;
    /// The share of its hit points while it burns or recovers, else 1.
    float remainPercent() const;

    /// Takes the fields that are present, and says so on the bus.
    void InitData(const Wire::GateInfo& info, CommonUtility::EventSystem::EventSystem& eventSystem);

private:
    int _hp = 0;         ///< at _initTime
    float _value = 0;    ///< hit points a second
    int _operation = 0;  ///< the sign of the change
    // In Unix seconds.
    std::int64_t _initTime = 0, _endTime = 0;
};

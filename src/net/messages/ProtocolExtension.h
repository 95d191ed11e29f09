#pragma once

#include <cstdint>

#include "protocol/messages/Forward.h"

/// Sums over the fleets of an army.
struct ProtocolExtension {
    static std::int32_t GetTotalPower(const Wire::Army& target);
    static std::int32_t GetTotalFleetSize(const Wire::Army& target);
};

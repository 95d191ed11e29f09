/*
 * Each total starts at 0, the answer for an army without fleets; every fleet pointer must be set,
 * as it is dereferenced.
 */
#include "net/messages/ProtocolExtension.h"

#include "protocol/messages/Records.h"

std::int32_t ProtocolExtension::GetTotalPower(const Wire::Army& target) {
    std::int32_t power = 0;
    for (const auto& fleet : target.fleets) power += fleet->shipPower;
    return power;
}

std::int32_t ProtocolExtension::GetTotalFleetSize(const Wire::Army& target) {
    std::int32_t size = 0;
    for (const auto& fleet : target.fleets) size += fleet->fleetSize;
    return size;
}

/*
 * Works out what becomes of resources sent to another player. ResourceSupplyRate turns two
 * abilities into the lost share, and the count functions take that share to go from sent to
 * arriving amount or back.
 */
#include "world/fleets/TransportFormula.h"

#include "core/types/Saturate.h"
#include "core/types/ToInteger.h"
#include "engine/script/Hotfix.h"

float TransportFormula::ResourceSupplyRate(float buildAbility, float techAbility) {
    HOTFIX_STATIC(TransportFormula, ResourceSupplyRate, buildAbility, techAbility);
    // The cap of 0.99 keeps 1 - rate above zero, and ResourceSupplyCount divides by that.
    return std::clamp(buildAbility - techAbility, 0.f, 0.99f);
}

int TransportFormula::MaxResourceSupply(int buildAbility, int techAbility) {
    HOTFIX_STATIC(TransportFormula, MaxResourceSupply, buildAbility, techAbility);
    // The sum is formed in 64 bits, so it cannot overflow before it is saturated.
    return Core::Saturate(std::int64_t(buildAbility) + techAbility);
}

int TransportFormula::ArrivalResourceSupplyCount(int resource, float resourceSupplyRate) {
    HOTFIX_STATIC(TransportFormula, ArrivalResourceSupplyCount, resource, resourceSupplyRate);
    return int(ArrivalResourceSupplyCount(std::int64_t(resource), resourceSupplyRate));
}

std::int64_t TransportFormula::ArrivalResourceSupplyCount(std::int64_t resource, float resourceSupplyRate) {
    HOTFIX_STATIC(TransportFormula, ArrivalResourceSupplyCount, resource, resourceSupplyRate);
    return Core::RoundHalfToEven(float(resource) * (1 - resourceSupplyRate));
}

int TransportFormula::ResourceSupplyCount(int resource, float resourceSupplyRate) {
    HOTFIX_STATIC(TransportFormula, ResourceSupplyCount, resource, resourceSupplyRate);
    // Rounded up so that enough arrives: 100 at a rate of 0.25 needs 133.3, so 134 are sent.
    return Core::RoundUp(float(resource) / (1 - resourceSupplyRate));
}

#pragma once

#include <cstdint>

/// The figures of resources that are sent to another player. The rate is the share that is lost on the way.
class TransportFormula {
public:
    /// From 0 to 0.99.
    static float ResourceSupplyRate(float buildAbility, float techAbility);
    static int MaxResourceSupply(int buildAbility, int techAbility);
    /// What arrives of so much; halves go to the even number.
    static int ArrivalResourceSupplyCount(int resource, float resourceSupplyRate);
    /// No more than 32 bits hold.
    static std::int64_t ArrivalResourceSupplyCount(std::int64_t resource, float resourceSupplyRate);
    /// What must be sent for so much to arrive.
    static int ResourceSupplyCount(int resource, float resourceSupplyRate);
};

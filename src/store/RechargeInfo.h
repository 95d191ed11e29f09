#pragma once

#include <cstdint>

#include "core/types/OrderedMap.h"
#include "protocol/messages/Forward.h"

enum class ERechargeStepStatus : std::int32_t;

/// The ladder of rewards that the player's purchases climb.
class RechargeInfo {
public:
    int Score = 0;
    Core::OrderedMap<int, ERechargeStepStatus> StatusDict;  ///< by step, in the server's order
    int CurrentID = 0;                                      ///< the first step whose reward is not taken, or 0

    /// Takes what is present. Throws std::runtime_error at a step that stands twice; those before it stay.
    void UpdateInfo(const Wire::RechargeStep& step);
    /// Rewarded when there is no current step.
    ERechargeStepStatus GetCurrentStatus() const;
};

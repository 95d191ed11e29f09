/*
 * Mirrors the server's recharge ladder and finds the step the player is on. A message without
 * steps changes the score at most; one with steps rebuilds the ladder from nothing.
 */
#include "store/RechargeInfo.h"

#include "core/types/Format.h"
#include "engine/script/Hotfix.h"
#include "protocol/messages/Store.h"

void RechargeInfo::UpdateInfo(const Wire::RechargeStep& step) {
    HOTFIX(UpdateInfo, step);
    if (step.accumulateScore.Specified()) Score = step.accumulateScore;
    if (!step.steps) return;
    StatusDict.clear();
    CurrentID = 0;
    bool hasCurrent = false;
    for (const auto& rung : step.steps->steps) {
        const auto status = rung->status.As<ERechargeStepStatus>();
        if (!StatusDict.try_emplace(rung->id, status).second)
            throw std::runtime_error(Core::Format("Recharge step {0} is listed twice", rung->id.Value()));
        // The exchange runs only for steps not yet rewarded, so the first of them wins: rewarded
        // 1, then open 2 and 3, gives 2.
        if (status != ERechargeStepStatus::eRECHARGE_STEP_STATUS_REWARED && !std::exchange(hasCurrent, true))
            CurrentID = rung->id;
    }
}

ERechargeStepStatus RechargeInfo::GetCurrentStatus() const {
    HOTFIX(GetCurrentStatus);
    const auto found = StatusDict.find(CurrentID);
    return found == StatusDict.end() ? ERechargeStepStatus::eRECHARGE_STEP_STATUS_REWARED : found->second;
}

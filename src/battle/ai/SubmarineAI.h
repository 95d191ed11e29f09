#pragma once

#include "battle/ai/BaseShipAI.h"

namespace GameLogic::AI {

/// A submarine shows itself a while after it has begun to fire, and hides again a while after it has stopped.
class SubmarineAI final : public BaseShipAI {
public:
    // Seconds. The submarine sets the two delays, and restarts the timer whenever it is shown or hidden.
    float submarineAppearAgainTime = 0;
    float submarineSneakAgainTime = 0;
    float submarineTimer = 0;

    void Clear() override;
    bool Update(float deltaTime) override;

private:
    bool OnInitAIModule() override;
    void AttackStateHandle() override;
    void OnTargetChanged() override { submarineTimer = 0; }
    void OnTargetLost() override { StopTimer(); }
    void OnReadyToFire() override;
    void StopTimer();

    bool _activeAppearFlag = false;  ///< it has fired while hidden
};

}  // namespace GameLogic::AI

#pragma once

#include "core/state/StateSystem.h"

namespace CrowdBehavior {

class IBehaviorInterface;

class BehaviorInitData : public StateSystem::InitData {
public:
    explicit BehaviorInitData(IBehaviorInterface& behaviorInterface) : theBehaviorInterface(behaviorInterface) {}

    IBehaviorInterface& theBehaviorInterface;  ///< outlives the processor
};

/// Steers an agent of a crowd: "Move" leaves it to the crowd, "Turn", "RotateMoveToTarget" and "Steer" bring it round
/// to its target. Whoever wants a manoeuvre changes to its state and calls Update in each frame.
class BehaviorProcessor : public StateSystem::StateProcessor {
public:
    /// Takes a BehaviorInitData; throws std::bad_cast for any other.
    bool Initialize(const std::shared_ptr<const StateSystem::InitData>& initdata) override;

protected:
    void SetStateMap() override;
    std::string GetDefaultStateName() const override { return "Move"; }

private:
    IBehaviorInterface* _behaviorInterface = nullptr;
};

}  // namespace CrowdBehavior

/*
 * Passes the agent's interface from the init data on to four behaviour states. Initialize stores
 * the pointer before it calls the base class, because SetStateMap dereferences it for each state
 * it builds.
 */
#include "tools/prototypes/crowd/BehaviorProcessor.h"

#include "tools/prototypes/crowd/BehaviorStates.h"

namespace CrowdBehavior {

bool BehaviorProcessor::Initialize(const std::shared_ptr<const StateSystem::InitData>& initdata) {
    _behaviorInterface = &dynamic_cast<const BehaviorInitData&>(*initdata).theBehaviorInterface;
    return StateProcessor::Initialize(initdata);
}

void BehaviorProcessor::SetStateMap() {
    _stateMaps.Add(std::make_unique<Move>(*this, "Move", *_behaviorInterface));
    _stateMaps.Add(std::make_unique<Turn>(*this, "Turn", *_behaviorInterface));
    _stateMaps.Add(std::make_unique<RotateMoveToTarget>(*this, "RotateMoveToTarget", *_behaviorInterface));
    _stateMaps.Add(std::make_unique<Steer>(*this, "Steer", *_behaviorInterface));
}

}  // namespace CrowdBehavior

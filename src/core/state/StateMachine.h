#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "core/state/NamedStates.h"
#include "engine/maths/Vector.h"
#include "engine/object/Component.h"
#include "engine/object/Transform.h"

/// Named states that move a scene object. The engine drives them: the processor is a component of the object.
namespace StateMachine {

/// What a state sees of its processor.
class IStateProcessor {
public:
    virtual Engine::Transform& GetTransform() const = 0;
    virtual bool ChangeState(std::string_view strName) = 0;

protected:
    ~IStateProcessor() = default;
};

class State : public Core::NamedState<IStateProcessor> {
public:
    using NamedState::NamedState;

    /// Whether the next position, or the current one, is near the target, or the way between them passes it.
    static bool CheckLineMoveArrive(const Engine::Vector3& currentPosition, const Engine::Vector3& targetPosition,
                                    const Engine::Vector3& nextPosition, float approachRange);

    /// Turns the transform from where it looks towards the target, as seen from `destPosition`, faster and faster.
    /// `outRatioAccRatioTime` is the time spent in the turn: 0 begins one, and a negative value means that it is over,
    /// so that the transform points straight at the target.
    static void ProcessFaceTarget(Engine::Transform& transform, const Engine::Vector3& destPosition, float deltaTime,
                                  float rotateAddRatioSpeed, const Engine::Vector3& targetPosition,
                                  float& outRatioAccRatioTime);

    /// Moves `destPosition` ahead, faster and faster; answers true, and leaves it, when the target is reached. The
    /// speeds are units per call, not per second. `outMoveAccTime` is the time spent moving.
    static bool ProcessTrackMovement(const Engine::Transform& transform, float deltaTime,
                                     const Engine::Vector3& targetPosition, float maxMoveSpeed,
                                     float moveAccelerationSpeed, float& outMoveAccTime, Engine::Vector3& destPosition);
};

class StateProcessor : public Engine::Component, public IStateProcessor {
public:
    Engine::Transform& GetTransform() const override { return Component::GetTransform(); }
    bool ChangeState(std::string_view strStateName) override { return _stateMaps.Change(strStateName); }
    /// Switches the processing of the current state; it can still be changed.
    void ChangeUpdateAIState(bool enable) { _enableUpdateAI = enable; }

    /// Overrides call the base first.
    void OnStart() override;
    void OnFrame() override;
    /// For whoever draws debug shapes of the scene's components.
    void OnDrawDebugInfo();

protected:
    /// Makes the states and adds them to _stateMaps.
    virtual void SetStateMap() = 0;
    virtual std::string GetDefaultStateName() const = 0;
    /// Null when there is none.
    State* GetTargetState(std::string_view strStateName) const { return _stateMaps.Find(strStateName); }

    Core::NamedStates<State> _stateMaps;

private:
    bool _hasStates = false;
    bool _enableUpdateAI = true;
};

}  // namespace StateMachine

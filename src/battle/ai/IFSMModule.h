#pragma once

#include <functional>
#include <string_view>

#include "battle/memory/Pooled.h"

namespace GameLogic::AI {

class IFSMModule;

/// The state in which a mind is.
class IFSMState {
public:
    virtual int ID() const = 0;
    virtual std::string_view Name() const = 0;
    virtual IFSMModule& Module() = 0;

protected:
    ~IFSMState() = default;
};

/// The mind of a unit: a state machine that the unit steps on the battle's think frames. It draws no random numbers.
///
/// The unit sets it up by Clear, canUpdate, SetAttachedUnit and InitModule, and clears it again when it is destroyed.
class IFSMModule : public Pooled {
public:
    bool canUpdate = false;       ///< while false the unit does not step it
    bool needResetState = false;  ///< asks a ship's next step to look around anew
    /// Hears of each state that a ship enters. Buildings and traps never raise it.
    std::function<void(IFSMState&)> OnStateChagned;

    virtual IUnit* AttachedUnit() const = 0;
    /// It does not hold the unit. One of another kind counts as none.
    virtual void SetAttachedUnit(IUnit* unit) = 0;
    /// Back to the first state, without a target.
    virtual void Clear() = 0;
    virtual bool InitModule() = 0;

    virtual bool hasTarget() const = 0;
    virtual IFSMState& CurrentState() = 0;
    /// Whether it has a unit, and has begun but not ended.
    virtual bool IsRunning() const = 0;
    /// Runs the step of exactly one state; a state that the step asks for begins with the next. False once it has
    /// ended.
    virtual bool Update(float deltaTime) = 0;
};

}  // namespace GameLogic::AI

#pragma once

#include <cstdint>

#include "battle/units/base/BaseUnit.h"

namespace GameLogic {

namespace AI {
class IFSMModule;
}

/// A unit with a mind, which runs on the battle's think frames with the time that has passed since the last one.
class FsmUnit : public virtual BaseUnit {
public:
    std::int64_t NAVMeshID = 0;

    /// Makes the mind and starts it. The factory calls it after Initialize.
    virtual void InitFSMModule();
    /// Null before that.
    AI::IFSMModule* FSMModule() const { return _fsmModule.Get(); }

    bool hasTarget() const override;
    void OnUpdate(float deltaTime) override;

protected:
    FsmUnit();
    ~FsmUnit() override;

    virtual Handle<AI::IFSMModule> GetFsmModule() = 0;
    /// Whether there is a mind and no effect has stopped it.
    bool CanThink() const;
    void SetCanThink(bool canThink);
    /// The mind lets go of its target.
    void ClearMind();

private:
    Handle<AI::IFSMModule> _fsmModule;
    float _fsmDeltaTime = 0;
};

}  // namespace GameLogic

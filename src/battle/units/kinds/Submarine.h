#pragma once

#include "battle/units/ships/BaseShip.h"

namespace GameLogic {

namespace AI {
class SubmarineAI;
}

/// A ship that nobody can aim at until it has been detected or has been firing for a while; its mind keeps those times.
/// It finds its own way along the mesh instead of following the crowd.
class Submarine : public BaseShip {
public:
    bool IsSeen() const final { return _isSeen; }
    /// The mind's timer starts anew and the view is told, even when nothing changes.
    void SetIsSeen(bool isSeen) final;

    bool IsOnSurface() const { return _isOnSurface || _comeToSurface; }
    bool IsRealOnSurface() const { return _isOnSurface; }
    void SetIsOnSurface(bool isOnSurface) { _isOnSurface = isOnSurface; }
    /// For the rest of the battle.
    void ComeToSurface();

    void Attack(ITargetableUnit& target) override;
    void HandleFinalDestination(Vector3 destination) override;

protected:
    void OnCreate() override;
    Handle<AI::IFSMModule> GetFsmModule() override;
    Handle<ShipCruiseBase> CreateCruiseControl() override;
    Handle<CrowdAgent::ShipCrowdAgent> CreateAgent() override;
    void Move(float elapsedTime) override;

private:
    AI::SubmarineAI* _ai = nullptr;
    bool _isSeen = false;
    bool _isOnSurface = false;
    bool _comeToSurface = false;
};

}  // namespace GameLogic

#pragma once

#include "battle/scene/views/display/AirplaneProcessor.h"
#include "battle/scene/views/display/ShipDisplay.h"

namespace Engine {
class Animator;
}

/// A carrier of the show, whose weapon is an AirPlaneWeapon. The plane leaves once the doors of the deck are open.
class AirShipDisplay : public ShipDisplay, public AirplaneLogic::IAirplaneBehavior {
public:
    /// The doors count as well.
    float StartWeapon(AISystem::ShipAI& targetAI) override;

    void OnStartFly() override;
    void OnStartDown() override;
    void OnFinishDown() override;

    void OnStart() override;
    void OnFrame() override;

private:
    void MoveDoors(bool isOpen) const;

    /// Of the doors, with the flag "apron_state".
    Engine::Field<Engine::Animator> _targetAnimator{this, "_targetAnimator", Engine::Unset::StaysEmpty};
    float _motionLength = 0;       ///< the seconds that the doors take
    float _restOpenDoorTime = -1;  ///< below 0 when no plane waits
};

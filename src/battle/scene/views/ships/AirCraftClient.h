#pragma once

#include "battle/scene/views/ships/ShipClient.h"
#include "services/time/ITimeGroup.h"

/// The view of a carrier. The first part of its model is that of its planes, whose views it hands it to; the "other"
/// object is the apron, whose animator has the flag "apron_state".
class AirCraftClient : public ShipClient {
public:
    static constexpr float WAIT_APRON_CLOSE_TIME = 0.8f;  ///< seconds of the battle

    /// Planes ask for it as they leave and land. It closes once nobody has asked for it for a while.
    void SetApronState(bool isOpen);

    void OnUnitCreate() override;
    void OnUpdate(float dt) override;

protected:
    void OnModelCreated() override;

private:
    void MoveApron(bool isOpen) const;

    Engine::Ref<Engine::Animator> _targetAnimator;
    Utility::Time::ITimeGroup::Ptr _timeGroup;  ///< of the battle
    float _closeTimer = 0;                      ///< 0 when it does not wait to close
};

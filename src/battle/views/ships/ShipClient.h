#pragma once

#include <string>
#include <vector>

#include "battle/views/units/FsmVisibleUnit.h"
#include "battle/views/units/IFirePoint.h"
#include "battle/views/units/IHitPoint.h"

/// The view of a ship.
class ShipClient : public FsmVisibleUnit, public IFirePoint, public IHitPoint {
public:
    /// Null while the view has no ship.
    GameLogic::BaseShip* baseShip() const;
    int ShipID() const;  ///< of its row
    int Amount() const;  ///< how many ships it stands for

    /// Appends the effects that it may play, for preloading.
    virtual void CollectEffectPath(std::vector<std::string>& paths);

    Engine::Transform* GetNextFireTransform(const Engine::Vector3& target) override;
    Engine::Vector3 GetNextHitPoint(const Engine::Vector3& attacker) override;
};

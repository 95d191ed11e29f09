#pragma once

#include <memory>

#include "engine/ui/Text.h"

class ShipSetInfo;

/// Shows what a number of ships takes by the tables alone, without the player's bonuses.
class ShipFactoryFunc : public Engine::Component {
public:
    void SetShip(const std::shared_ptr<ShipSetInfo>& ship);
    void SetShipId(int shipId);
    /// Whole ships; what a slider tells beyond them is cut off.
    void SetAmount(float amount);

private:
    Engine::Field<bool> _isUpgrade{this, "_isUpgrade"};  ///< the ships are upgraded, not built
    Engine::Field<Engine::Text> _instantGold{this, "_instantGold"};
    Engine::Field<Engine::Text> _manufactureAmount{this, "_manufactureAmount"};
    Engine::Field<Engine::Text> _requireTime{this, "_requireTime"};

    int _timePerShip = 0;  ///< in seconds
    int _goldPerShip = 0;
};

#pragma once

#include "engine/object/Component.h"

/// Sends the requests of a simple shipyard screen as its widgets have set them, without asking or checking.
class ShipFactoryProcess : public Engine::Component {
public:
    void UpdateShipyardId(int spaceId) { _shipyardId = spaceId; }
    void UpdateShipId(int shipId) { _shipId = shipId; }
    void UpdateProduceAmount(int amount) { _produceAmount = amount; }
    void UpdateDismissAmount(int amount) { _dismissAmount = amount; }

    // Each amount is sent once.
    void ProduceShip();
    void UpgradeShip();
    void DismissShip();
    void CompleteScheduleInstantly();
    void CancelSchedule();

private:
    int _shipyardId = 0;
    int _shipId = 0;
    int _produceAmount = 0;
    int _dismissAmount = 0;
};

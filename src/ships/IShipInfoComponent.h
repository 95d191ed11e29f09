#pragma once

#include <memory>

class ShipSetInfo;

/// A part of a ship screen that follows the ship that is chosen.
class IShipInfoComponent {
public:
    virtual void SetShipInfo(std::shared_ptr<ShipSetInfo> ship) = 0;

protected:
    ~IShipInfoComponent() = default;
};

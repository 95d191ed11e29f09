#pragma once

/// Says how many ships one stack of the fleet may hold, where that is not the player's own attribute.
class IMaxFleetProvider {
public:
    virtual int GetMaxFleetSize() const = 0;

protected:
    ~IMaxFleetProvider() = default;
};

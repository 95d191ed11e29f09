#pragma once

class Fleet;

/// Shows a fleet that cannot be changed there.
class IFleetView {
public:
    virtual void SetFleet(const Fleet& fleet) = 0;

protected:
    ~IFleetView() = default;
};

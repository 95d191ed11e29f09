#pragma once

/// How a wandering ship moves.
class IMoveShipState {
public:
    /// How fast its turns gain speed.
    virtual float GetRotateAddRatioSpeed() const = 0;
    virtual float GetMoveAccelerationSpeed() const = 0;
    /// In units per frame.
    virtual float GetMaxMoveSpeed() const = 0;
    /// How far it goes from where it began.
    virtual float GetMovementScopeRaidus() const = 0;

protected:
    ~IMoveShipState() = default;
};

#pragma once

namespace AISystem {

/// The scene that hosts the ships of the show: says how they keep clear of each other.
class IRVOParameter {
public:
    /// How far a ship looks for others.
    virtual float GetNeighborDistance() const = 0;
    /// The nearest ones that it minds.
    virtual int GetMaxNeighbors() const = 0;
    /// For how many seconds its course must be free.
    virtual float GetTimeHorizon() const = 0;

protected:
    ~IRVOParameter() = default;
};

}  // namespace AISystem

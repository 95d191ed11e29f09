#pragma once

#include <memory>
#include <span>
#include <vector>

#include "engine/maths/Vector.h"
#include "engine/object/Tracked.h"

namespace AISystem {

class ShipAI;

/// A ship on the plane, as the others see it.
struct CrowdAgent {
    Engine::Vector2 position, velocity;
    Engine::Vector2 preferredVelocity;  ///< what it would do alone
    float radius = 0;
    float maxSpeed = 0;
    float neighborDistance = 0;  ///< how far it looks
    int maxNeighbors = 0;        ///< the nearest ones count
    float timeHorizon = 1;       ///< for so many seconds its course must be free
    Engine::Ref<ShipAI> owner;   ///< decides whom it minds; without one, everybody
};

/// Keeps ships of the show clear of each other: each yields half of what a pair lacks to pass. It belongs to the
/// runtime, and no battle depends on it.
class CrowdSimulator {
public:
    /// The agent takes part for as long as the caller holds it.
    std::shared_ptr<CrowdAgent> AddAgent(CrowdAgent agent);
    void Clear() { _agents.clear(); }
    std::size_t AgentCount() const;

    /// All agents choose their velocities at the same time, then move.
    void Step(float seconds);

private:
    /// The agents in rows of cells, so that neighbours stand together.
    struct Place {
        float row, column;
        CrowdAgent* agent;
    };
    struct Neighbour {
        float squaredDistance;
        const CrowdAgent* agent;
    };

    void FindPlaces();
    void FindNeighbours(const CrowdAgent& agent);

    std::vector<std::shared_ptr<CrowdAgent>> _agents;
    // Kept between steps for their memory.
    float _cellSize = 1;
    std::vector<Place> _places;
    std::vector<Neighbour> _neighbours;
    std::vector<Engine::Vector2> _velocities;
};

}  // namespace AISystem

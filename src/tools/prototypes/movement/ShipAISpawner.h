#pragma once

#include <memory>

#include "engine/template/Field.h"
#include "engine/template/Template.h"

/// Lays out ships of the four types in a grid around itself.
class ShipAISpawner : public Engine::Component {
public:
    /// Whether the next grid has the ships that also write their depth.
    void SetUseDepthFlag(bool useFlag) { _isUseDepth = useFlag; }
    /// Adds a grid.
    void EnterSimulate();

private:
    using Ship = Engine::Field<std::shared_ptr<Engine::Template>>;

    Ship _battleShip{this, "_battleShip"}, _depthBattleShip{this, "_depthBattleShip"};
    Ship _destroyShip{this, "_destroyShip"}, _depthDestroyShip{this, "_depthDestroyShip"};
    Ship _airCarrierShip{this, "_airCarrierShip"}, _depthAirCarrierShip{this, "_depthAirCarrierShip"};
    Ship _submarineShip{this, "_submarineShip"}, _depthSubmarineShip{this, "_depthSubmarineShip"};
    Engine::Field<int> _buildColumnCount{this, "_buildColumnCount", 10};
    Engine::Field<int> _buildRowCount{this, "_buildRowCount", 10};
    Engine::Field<Engine::Vector3> _worldSize{this, "_worldSize", {1000, 1000, 1000}};  ///< the grid has half of it
    Engine::Field<bool> _isUseDepth{this, "_isUseDepth"};
};

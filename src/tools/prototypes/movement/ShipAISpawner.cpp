/*
 * Fills a grid with instances of four ship templates, taken in turn from the plain or the depth
 * set, as long as the spawner is active.
 */
#include "tools/prototypes/movement/ShipAISpawner.h"

#include <array>

#include "core/log/Debug.h"
#include "engine/object/Transform.h"
#include "engine/template/Operations.h"

ENGINE_COMPONENT(ShipAISpawner);
ENGINE_OPERATION(ShipAISpawner, SetUseDepthFlag);
ENGINE_OPERATION(ShipAISpawner, EnterSimulate);

void ShipAISpawner::EnterSimulate() {
    if (!GetObject().IsActive()) return;
    const std::array plain{&_battleShip, &_destroyShip, &_airCarrierShip, &_submarineShip};
    const std::array depth{&_depthBattleShip, &_depthDestroyShip, &_depthAirCarrierShip, &_depthSubmarineShip};
    const auto& ships = _isUseDepth ? depth : plain;
    // Checked before the first ship is made, so a missing template leaves no half-filled grid.
    for (const Ship* const ship : ships)
        if (!ship->Get()) return CommonUtility::Debug::LogError("The spawner has no " + std::string(ship->Name()));

    // With the default fields the grid spans 500 by 500, starts 250 before the spawner on both
    // axes and has steps of 50.
    const Engine::Vector3 size = _worldSize.Get() * 0.5f, corner = GetTransform().Position() - size / 2;
    for (int row = 0; row < _buildRowCount; ++row)
        for (int column = 0; column < _buildColumnCount; ++column) {
            // With 10 columns, row 1 begins with type 10 % 4 = 2.
            const int type = (column + _buildColumnCount * row) % int(ships.size());
            Engine::Transform& ship = ships[std::size_t(type)]->Get()->Instantiate().GetTransform();
            ship.SetPosition({corner.x + size.x / float(_buildColumnCount) * float(column), ship.Position().y,
                              corner.z + size.z / float(_buildRowCount) * float(row)});
        }
}

#pragma once

#include <vector>

#include "battle/formulas/CombatFleetBind.h"
#include "engine/maths/Vector.h"
#include "engine/object/Callback.h"
#include "tables/ships/ShipTypes.h"

/// A ship that is shown at a battle on the world map.
class WorldMapShipModel {
public:
    bool needUpdate = false;  ///< it is on its way to another place
    int serialIdx = 0;        ///< tells the same ship in the next list; unique among those of one battle
    GameLogic::CampType campType{};
    EShipType ShipType{};
    Engine::Callback<void(Engine::Vector3)> onRefreshPosition;  ///< moves the view that shows it
    std::vector<CombatFleetBind> combatFleet;                   ///< the fleets that it stands for; may be none

    Engine::Vector3 ShipPosition() const { return _shipPosition; }
    void SetShipPosition(Engine::Vector3 position) {
        _shipPosition = position;
        onRefreshPosition(position);
    }
    int TotalFleetSize() const;
    /// By its type.
    int SortOrder() const;

private:
    Engine::Vector3 _shipPosition;
};

#pragma once

#include <memory>

#include "battle/simulator/SavedValue.h"
#include "core/types/EnumNames.h"
#include "core/types/OrderedMap.h"
#include "protocol/messages/Forward.h"

namespace SimulateEditor {

/// Whose gate it is: that of a player, or of a stage, which has one tower.
NAMED_ENUM(DoorMode, Player = 0, PVE = 1);

struct SimulateTower {
    int TowerID = 0;
    int Count = 0;  ///< what it adds to the ammunition of all

    friend bool operator==(const SimulateTower&, const SimulateTower&) = default;
};

/// A gate with its towers.
class SimulateDoorTower {
public:
    static constexpr int MAX_TOWER = 4;

    int TowerCount = MAX_TOWER;
    DoorMode Mode = DoorMode::Player;
    Core::OrderedMap<int, SimulateTower> TowerDict;  ///< by slot, from 1

    void SetTower(int indexID, int towerID, int count) {
        TowerDict.insert_or_assign(indexID, SimulateTower{towerID, count});
    }
    void ClearTower() { TowerDict.clear(); }

    /// Gives each tower the next SimulateSaveData::ShipSerializeID. Towers that the table lacks are left out.
    std::shared_ptr<Wire::AllTower> ToAllTower() const;

    SavedObject SerializeObj() const;
    void Deserialize(const SavedValue& saved);
};

}  // namespace SimulateEditor

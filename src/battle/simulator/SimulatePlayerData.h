#pragma once

#include <memory>

#include "battle/CampType.h"
#include "battle/simulator/SimulateCaptainGroup.h"
#include "battle/simulator/SimulateDoorTower.h"
#include "battle/simulator/SimulateShip.h"

namespace SimulateEditor {

/// One player with all that he brings into a battle.
class SimulatePlayerData {
public:
    /// Of all but the main defender, who may have a hundred.
    static constexpr int MAX_FLEET = 5;

    int Wave = 0;                                      ///< the round in which his army enters
    int FleetCount = MAX_FLEET;                        ///< fleets above it take no part
    Core::OrderedMap<int, SimulateShip> ShipDataDict;  ///< by fleet, from 1
    SimulatePlayerShipEquipment ShipEquipment;
    SimulateCaptainGroup CaptainGroup;
    SimulateDoorTower DoorTower;

    void UpdateShipData(int fleet, int shipID, int shipCount, int fleetCount);
    void ClearShipData() { ShipDataDict.clear(); }
    /// The ships of the largest fleet that takes part.
    int GetMaxFleetSize() const;
    /// The value of EShipType; 0 for anything but the four warships.
    static int TypeToValue(GameLogic::UnitType type);

    /// What the captains' skills add to each fleet.
    AbilityDict GetPlayerAbilityDict() const;
    /// His army as the corp `index` of the camp. Refreshes the equipment's abilities, and gives each fleet the next
    /// SimulateSaveData::ShipSerializeID. A ship that the table lacks is logged and left out.
    std::shared_ptr<Wire::Army> ToArmy(int index, GameLogic::CampType campType, bool mainDefender);
    /// What equipment and captains add against and for the kinds of ship, as of the last refresh.
    SuppressRates GetSuppressRates(const AbilityDict& captainAbilities) const;

    SavedObject SerializeObj() const;
    void Deserialize(const SavedValue& saved);

private:
    /// The fleets that take part, by number.
    std::map<int, const SimulateShip*> UsedFleets() const;
};

}  // namespace SimulateEditor

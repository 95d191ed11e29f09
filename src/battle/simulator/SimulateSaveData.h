#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "battle/formulas/ArmyBind.h"
#include "battle/simulator/SimulateCamp.h"

struct BattleInfoResponse;
class AllArmysScriptableObject;
namespace TableManager {
class BattleParameterSettingRemap;
}

namespace SimulateEditor {

/// A battle as designers set it up, and as the tutorial's scripted battle is written down: two camps, whose corps are
/// numbered from 1, and how the battle is run. The main defender is the first corp of the defending camp; the gate may
/// be anybody's of that camp. Only the main thread works with it.
class SimulateSaveData {
public:
    static constexpr int DefaultBattleTime = 60;
    static constexpr int DefaultBattleCount = 1;
    /// No battle lasts longer, even with a wave each second.
    static constexpr int LastWave = 6000;

    /// Numbers the fleets and towers of a list of armies.
    static inline int ShipSerializeID = 1;
    /// The last number that an exported fleet has got.
    static inline int ShipSerialID = 0;

    SimulateCamp Attacker{GameLogic::CampType::Attacker};
    SimulateCamp Defender{GameLogic::CampType::Defender};
    std::string DoorPlayerCode;  ///< whose gate and towers defend; empty for none
    int BattleMode = 0;
    int BattleTime = DefaultBattleTime;  ///< seconds
    int BattleCount = DefaultBattleCount;
    int WaveTime = 5;  ///< seconds
    int DefenderCount = 50;

    static const TableManager::BattleParameterSettingRemap& Parameter();

    /// Leaves the gate's player and the defender count.
    void Clear();

    // The save text, which is JSON. What the text leaves out keeps its value, except for the plain fields, which get
    // their defaults.
    /// Throws std::invalid_argument for a text that cannot be read whole, and then changes nothing.
    void Load(std::string_view text);
    std::string Save() const;
    using EquipmentByCorp = Core::OrderedMap<int, SimulatePlayerShipEquipment>;
    static void DeserializeShipEquipmentData(EquipmentByCorp& target, const SavedValue& saved);
    static SavedObject SerializeShipEquipmentSaveData(const EquipmentByCorp& equipment);

    // The input of a battle.
    /// A record for each wave from 0 to the last, all with this seed. From 5 to 50 defenders are afloat at once. Throws
    /// std::invalid_argument without a main defender, and for a wave that is later than any battle.
    std::vector<std::shared_ptr<Wire::AllArmy>> ToAllAramyList(int randomSeed, int defenderCount);
    int GetMaxWave() const;
    /// Appends the armies of the camp that enter in this wave, but not the main defender's.
    static void SetArmyList(int wave, const SimulateCamp& camp, GameLogic::CampType campType,
                            std::vector<std::shared_ptr<Wire::Army>>& list);

    // Battle-info records, which know neither captains nor gates nor the wave of an army.
    void Load(const BattleInfoResponse& battleInfo);
    static void AddCampShipData(const ArmyBind& army, SimulateCamp& camp);
    static void AddCampShipEquipment(const ArmyBind& army, SimulateCamp& camp);
    /// Replaces all armies of the record.
    void SaveShipData(BattleInfoResponse& battleInfo);
    void SaveShipData(AllArmysScriptableObject& asset);
    void SaveCampShipData(BattleInfoResponse& battleInfo, GameLogic::CampType campType);
    void SaveCampShipData(AllArmysScriptableObject& asset, GameLogic::CampType campType);
    /// Replaces the buildings by the four standard towers, as far as the table has them.
    static void SaveBuildingData(BattleInfoResponse& battleInfo);
    static Utility::MemoryManagement::Counted<FleetBind> GetFleetData(const SimulateShip& ship,
                                                                      SimulatePlayerShipEquipment& equipment,
                                                                      const AbilityDict& captainAbilities);
    std::vector<Utility::MemoryManagement::Counted<ArmyEquipmentUnitBind>> GetPlayerEquipmentDict(
        int corp, GameLogic::CampType campType) const;

private:
    SimulateCamp& CampOf(GameLogic::CampType campType) {
        return campType == GameLogic::CampType::Attacker ? Attacker : Defender;
    }
};

}  // namespace SimulateEditor

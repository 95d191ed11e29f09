#pragma once

#include <map>
#include <memory>
#include <string>

#include "battle/simulator/SimulatePlayerData.h"

namespace SimulateEditor {

/// One side of the battle. Its corps name their players by codes, so that several may share one.
class SimulateCamp {
public:
    static constexpr int DefaultCorpCount = 5;

    explicit SimulateCamp(GameLogic::CampType campType) : _campType(campType) {}
    /// The copy has players of its own.
    SimulateCamp(const SimulateCamp& other);
    SimulateCamp& operator=(SimulateCamp&& other) = default;

    int CorpCount = DefaultCorpCount;                   ///< corps above it take no part
    Core::OrderedMap<int, std::string> PlayerCodeDict;  ///< by corp, from 1
    /// By code, never null; also players that no corp names.
    Core::OrderedMap<std::string, std::shared_ptr<SimulatePlayerData>> PlayerDataDict;

    GameLogic::CampType CampType() const { return _campType; }
    bool IsDefender() const { return _campType == GameLogic::CampType::Defender; }
    /// The corp's own code, such as Attacker01.
    std::string GetCorpCode(int corp) const;
    /// The player whom the corp names, or null.
    std::shared_ptr<SimulatePlayerData> GetPlayerData(int corp) const;
    /// The player under the corp's own code, made if there is none. A corp that names another goes on doing so.
    std::shared_ptr<SimulatePlayerData> CreatePlayerData(int corp);
    /// The gate of the player under that code, or null. It lasts as long as the player.
    SimulateDoorTower* GetDoorData(const std::string& code) const;
    void UpdateShipData(int corp, int fleet, int shipID, int shipCount, int fleetCount);
    void Clear();

    /// The corps that take part and have a player, by number.
    std::map<int, std::shared_ptr<SimulatePlayerData>> UsedCorps() const;

    SavedObject SerializeObj() const;
    void Deserialize(const SavedValue& saved);

private:
    GameLogic::CampType _campType;
};

}  // namespace SimulateEditor

#pragma once

#include <optional>
#include <vector>

#include "tables/ships/ShipTypes.h"

/// One of the four fleets with which a tester enters a stage.
struct OneShipData {
    struct PartInfo {
        int partID = 0;
        ItemQualityLevel quality = ItemQualityLevel::NoQuality;
    };

    /// What is added to the values of the ship's row, and to the stage's size of a fleet.
    struct AddintionAbility {
        int AdditionArmySize = 0;
        int Attack = 0;
        int Defense = 0;
        int Durable = 0;
        float BattleSpeed = 0;
        int Dodge = 0;
        int Accuracy = 0;
        float DamageReduceRate = 0;
        float Detect = 0;
        float Antidetect = 0;
        float CriticalDamageRate = 0;
        int Critical = 0;
        int AntiCritical = 0;
        float DamageAddRate = 0;
        float PenetrationRate = 0;
    };

    EShipType type = EShipType::EAll;
    int ShipID = 0;  ///< 0 leaves the choice to chance
    std::vector<PartInfo> parts = {};
    std::optional<AddintionAbility> additionAbility = {};  ///< needed beside a ShipID
};

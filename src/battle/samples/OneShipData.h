#pragma once

#include "engine/template/Field.h"
#include "tables/ships/ShipTypes.h"

/// One of the four fleets with which a tester enters a stage.
struct OneShipData : Engine::Record {
    struct PartInfo : Engine::Record {
        Engine::Field<int> partID{this, "partID"};
        Engine::Field<ItemQualityLevel> quality{this, "quality"};
    };

    /// What is added to the values of the ship's row, and to the stage's size of a fleet.
    struct AddintionAbility : Engine::Record {
        Engine::Field<int> AdditionArmySize{this, "AdditionArmySize"};
        Engine::Field<int> Attack{this, "Attack"};
        Engine::Field<int> Defense{this, "Defense"};
        Engine::Field<int> Durable{this, "Durable"};
        Engine::Field<float> BattleSpeed{this, "BattleSpeed"};
        Engine::Field<int> Dodge{this, "Dodge"};
        Engine::Field<int> Accuracy{this, "Accuracy"};
        Engine::Field<float> DamageReduceRate{this, "DamageReduceRate"};
        Engine::Field<float> Detect{this, "Detect"};
        Engine::Field<float> Antidetect{this, "Antidetect"};
        Engine::Field<float> CriticalDamageRate{this, "CriticalDamageRate"};
        Engine::Field<int> Critical{this, "Critical"};
        Engine::Field<int> AntiCritical{this, "AntiCritical"};
        Engine::Field<float> DamageAddRate{this, "DamageAddRate"};
        Engine::Field<float> PenetrationRate{this, "PenetrationRate"};
    };

    Engine::Field<EShipType> type{this, "type"};
    Engine::Field<int> ShipID{this, "ShipID"};  ///< 0 leaves the choice to chance
    Engine::FieldList<PartInfo> parts{this, "parts"};
    Engine::Field<AddintionAbility> additionAbility{this, "additionAbility"};
};

#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "battle/BattleTypes.h"
#include "engine/template/Field.h"

class MappingUnitBase;

/// One unit of a stage, as files keep it. What the unit has not is 0.
struct UnitSave : Engine::Record {
    Engine::Field<int> sequenceId{this, "sequenceId"};
    Engine::Field<std::string> name{this, "name"}, parentName{this, "parentName"};  ///< of the objects in the scene
    Engine::Field<GameLogic::CampType> ownerForce{this, "ownerForce"};
    Engine::Field<int> slotId{this, "slotId"};
    Engine::Field<Engine::Vector3> position{this, "position"}, rotation{this, "rotation"}, scale{this, "scale"};
    Engine::Field<int> tableId{this, "tableId"};  ///< the group of a ship, the tower of a building
    Engine::Field<int> InvokeEvent{this, "InvokeEvent"};
    Engine::Field<float> InvokeEventValue{this, "InvokeEventValue"};
    Engine::Field<int> EventAction{this, "EventAction"};
    Engine::Field<int> EventTag{this, "EventTag"};
    Engine::Field<int> UnitAction{this, "UnitAction"};

    /// Throws std::out_of_range for a slot that the unit cannot have.
    void SetData(const MappingUnitBase& unit);
};

/// The units of a stage.
struct UnitSaveCollection : Engine::Record {
    Engine::FieldList<UnitSave> UnitSaveArray{this, "UnitSaveArray"};

    void SetData(const std::vector<MappingUnitBase*>& mappingUnits);

    /// An XML document in which every field is an element of its name.
    std::string ToXml() const;
    /// Throws std::runtime_error, which says what is wrong with the document.
    void FromXml(std::string_view xml);
};

#pragma once

#include "engine/template/Field.h"
#include "protocol/messages/Forward.h"
#include "tables/ships/ShipTypes.h"

class BattleReportEquipmentItemUI;

/// The parts that a fleet's ships of one type carry.
class BattleReportShipEquipmentUI : public Engine::Component {
public:
    /// Null when there are none, which hides it.
    void Init(const Wire::ArmyEquipmentUnit* unit);

    Engine::Field<EShipType> ShipType{this, "ShipType"};

private:
    Engine::FieldList<BattleReportEquipmentItemUI> ItemUIs{this, "ItemUIs"};
};

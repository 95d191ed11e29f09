#pragma once

#include <memory>
#include <vector>

#include "engine/template/Field.h"
#include "protocol/messages/Forward.h"

class BattleReportShipEquipmentUI;

/// The parts that a fleet's ships carry, by type of ship. It lies over its window, and hides itself again. The kit's
/// part has the same name.
class BattleReportEquipmentUI : public Engine::Component {
public:
    void Init(const std::vector<std::shared_ptr<Wire::ArmyEquipmentUnit>>& units);

private:
    Engine::Field<Engine::SceneObject> NoItemObj{this, "NoItemObj"};
    Engine::FieldList<BattleReportShipEquipmentUI> ShipUIs{this, "ShipUIs"};
};

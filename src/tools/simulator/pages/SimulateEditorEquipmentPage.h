#pragma once

#include <memory>

#include "battle/simulator/SimulatePlayerShipEquipment.h"
#include "engine/object/Component.h"

namespace SimulateEditor {

/// The parts that a player mounts on each kind of ship.
class SimulateEditorEquipmentPage : public Engine::Component {
public:
    void Init(std::shared_ptr<SimulatePlayerShipEquipment> equipmentData);

private:
    std::shared_ptr<SimulatePlayerShipEquipment> _equipmentData;
};

}  // namespace SimulateEditor

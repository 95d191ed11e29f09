#pragma once

#include <memory>

#include "battle/simulator/SimulateDoorTower.h"
#include "engine/object/Component.h"

namespace SimulateEditor {

/// A player's gate with its towers.
class SimulateEditorTowerPage : public Engine::Component {
public:
    void Init(std::shared_ptr<SimulateDoorTower> doorData);

private:
    std::shared_ptr<SimulateDoorTower> _doorData;
};

}  // namespace SimulateEditor

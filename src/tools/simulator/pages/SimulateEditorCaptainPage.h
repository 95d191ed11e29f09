#pragma once

#include <memory>

#include "battle/simulator/SimulateCaptainGroup.h"
#include "engine/object/Component.h"

namespace SimulateEditor {

/// A player's captains.
class SimulateEditorCaptainPage : public Engine::Component {
public:
    void Init(std::shared_ptr<SimulateCaptainGroup> captainGroup);

private:
    std::shared_ptr<SimulateCaptainGroup> _captainGroup;
};

}  // namespace SimulateEditor

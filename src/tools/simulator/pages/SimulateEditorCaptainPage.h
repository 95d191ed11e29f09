/*
 * Hands a player's captain group on to the panel that edits it. The group is shared, not copied,
 * so what is changed there changes the player's own captains.
 */
#pragma once

#include <memory>

#include "battle/simulator/SimulateCaptainGroup.h"
#include "tools/simulator/pages/SimulateEditorCaptainUI.h"

namespace SimulateEditor {

/// A player's captains.
class SimulateEditorCaptainPage : public Engine::Component {
public:
    Engine::Field<SimulateEditorCaptainUI> CaptainUI{this, "CaptainUI"};

    void Init(std::shared_ptr<SimulateCaptainGroup> captainGroup) { CaptainUI->Init(std::move(captainGroup)); }
};

}  // namespace SimulateEditor

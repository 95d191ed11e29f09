#pragma once

#include "engine/ui/PointerEvents.h"
#include "tutorial/hooks/FocusPluginBase.h"

/// The place on the battlefield where a lesson has the player put a ship: it hands the tap on.
class StageSpawnPlugin : public FocusPluginBase, public Engine::PointerClickHandler {
public:
    void OnPointerClick(Engine::PointerEvent& event) override;
};

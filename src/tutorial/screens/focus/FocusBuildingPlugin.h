#pragma once

#include "tutorial/hooks/FocusPluginBase.h"
#include "tutorial/hooks/IClipProvider.h"

/// A building space of the home port, to which a lesson leads the camera. It stands beside the BuildingSpace.
class FocusBuildingPlugin : public FocusPluginBase, public IClipProvider {
public:
    Engine::Routine Execute(const TableManager::PerformSetting& setting) override;
    /// The model, if there is one.
    Engine::Transform& GetTargetTransform() const override;
};

#pragma once

#include "alliance/screens/buildings/BuildingLevelsTab.h"
#include "engine/ui/Button.h"

/// The wonders, which can be built while their event runs.
class SpecialTab : public BuildingLevelsTab {
public:
    SpecialTab() : BuildingLevelsTab({EWorldBuildingType::eWONDER}) {}

    void Refresh() override;
    /// The alliance has as many as there are.
    bool IsArrivalLimit() const;
    void OnBuildClick();

private:
    Engine::Field<Engine::Button> buildButton{this, "buildButton", &SpecialTab::OnBuildClick};
};

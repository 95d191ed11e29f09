#pragma once

#include "engine/ui/Button.h"

/// Leads a beaten player to the screens of the home port where he grows stronger, as far as they are open to him.
class PVELostPanel : public Engine::Component {
public:
    void OnStart() override;

    void OnClickOfficer();
    void OnClickShip();
    void OnClickEquipment();
    void OnClickResearchMilitary();
    void OnClickResearchStrategy();

private:
    Engine::Field<Engine::Button> OfficerButton{this, "OfficerButton", &PVELostPanel::OnClickOfficer};
    Engine::Field<Engine::Button> ShipButton{this, "ShipButton", &PVELostPanel::OnClickShip};
    Engine::Field<Engine::Button> EquipmentButton{this, "EquipmentButton", &PVELostPanel::OnClickEquipment};
    Engine::Field<Engine::Button> ResearchMilitaryButton{this, "ResearchMilitaryButton",
                                                         &PVELostPanel::OnClickResearchMilitary};
    Engine::Field<Engine::Button> ResearchStrategyButton{this, "ResearchStrategyButton",
                                                         &PVELostPanel::OnClickResearchStrategy};
    Engine::Field<Engine::SceneObject> UseSkillIcon{this, "UseSkillIcon"};
};

#pragma once

#include <vector>

#include "engine/object/Component.h"
#include "engine/template/Field.h"

class FleetShipIcon;
class LanguageSwitcher;
class UITextHandler;
namespace GameLogic {
class EquipPartInfo;
}

/// A stack of ships with what its equipment adds.
class FleetShipDetailUI : public Engine::Component {
public:
    /// A part that the player lacks is passed over.
    void Init(int shipId, int shipCount, int maxFleetSize, const std::vector<GameLogic::EquipPartInfo>& equipmentList);

private:
    Engine::Field<FleetShipIcon> ShipIcon{this, "ShipIcon"};
    // One row for each part: the name and the value of its main ability.
    Engine::FieldList<LanguageSwitcher> AbilityTitleTexts{this, "AbilityTitleTexts"};
    Engine::FieldList<UITextHandler> AbilityValueTexts{this, "AbilityValueTexts"};
    /// The sums of the values by type of part, from weapons on.
    Engine::FieldList<UITextHandler> EquipmentValueTexts{this, "EquipmentValueTexts"};
};

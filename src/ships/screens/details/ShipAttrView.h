#pragma once

#include <memory>
#include <vector>

#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"
#include "ships/IShipInfoComponent.h"

class PartInfoBind;
class PartSkillGroup;
class ShipAttrGroup;
namespace Engine {
class Text;
}

/// Sums up what the parts of a ship give: their power, their abilities by attribute, their skills, and what they bring
/// as a whole set.
class ShipAttrView : public BaseComponent, public IShipInfoComponent {
public:
    using Parts = std::vector<std::shared_ptr<PartInfoBind>>;

    /// Shows the parts that the player's ships of this type carry.
    void SetShipInfo(std::shared_ptr<ShipSetInfo> ship) override;
    /// For parts of another ship, which the next refresh shows. Those beyond the slots of a ship are left out.
    void SetEquipInfo(const Parts& parts);
    /// With `refreshData` it takes the parts of the player's ship anew.
    void Refresh(bool refreshData);

    void OnEnabled() override;

protected:
    void OnDisableFromBase() override { UnregisterAllEvent(); }

private:
    /// Sums by attribute, in the order of their types.
    using Abilities = std::vector<std::pair<int, float>>;

    static Abilities GetAbilityDictionary(const std::vector<int>& abilityIds);
    void RefreshUI();
    void OnRefreshEquip();

    Engine::Field<Engine::Text> _equipPower{this, "_equipPower"};
    Engine::Field<ShipAttrGroup> _allAttrGroup{this, "_allAttrGroup"};
    Engine::Field<PartSkillGroup> _allSkillGroup{this, "_allSkillGroup"};
    Engine::Field<ShipAttrGroup> _allLevelGroup{this, "_allLevelGroup"};
    Engine::Field<ShipAttrGroup> _allQualityGroup{this, "_allQualityGroup"};

    std::shared_ptr<ShipSetInfo> _shipInfo;
    Parts _nowData;
    Parts _listSkillPart;
    Abilities _allPartAbility;
    // What a whole set reaches, and 0 for no bonus.
    int _levelPartSet = 0, _qualityPartSet = 0;
    Abilities _levelPartSetAbility, _qualityPartSetAbility;
};

#pragma once

#include "battle/simulator/SimulatePlayerShipEquipment.h"
#include "tables/ships/ShipTypes.h"
#include "tools/simulator/editor/ChoiceList.h"
#include "tools/simulator/editor/SimulateEditorSkillUI.h"

namespace SimulateEditor {

/// A slot for a part of ships, with all about the part that is in it.
class SimulateEquipmentUI : public Engine::Component {
public:
    /// The value of a field in which the edited ships differ. The designer sees "--".
    static constexpr int Differs = -1;

    Engine::Field<Engine::Text> Title{this, "Title"}, Detail{this, "Detail"};
    Engine::Field<Engine::Dropdown> EquipmentDropdown{this, "EquipmentDropdown"};
    Engine::Field<Engine::Dropdown> LevelDropdown{this, "LevelDropdown"};
    Engine::Field<Engine::Dropdown> QualityDropdown{this, "QualityDropdown"};
    Engine::FieldList<SimulateEditorSkillUI> SkillUIs{this, "SkillUIs"};

    using SlotChanged = std::function<void(const SimulateEquipment& slot)>;
    /// Offers the parts of these ships for the slot. Slots count from 0.
    void Refresh(int index, const SimulateEquipment& slot, SlotChanged onUpdate, EShipType shipType);
    void SetEmpty(int index);

private:
    void Init();
    void SetTitle(int index);
    void Change(int SimulateEquipment::*field, int value);
    void RefreshDetail();
    void ShowDetail(const AbilityDict& abilityDict);
    void ShowSkill(std::span<const int> skills);

    bool Initialized = false;
    SimulateEquipment Equipment;
    SlotChanged OnUpdate;  ///< unset while the slot is being shown
    ChoiceList _parts, _levels, _qualities;
    std::vector<std::string> _partNameList;  ///< belongs to the ids
    std::vector<int> _partIDList;
    EShipType _shipType = EShipType::ESubmarine;
    int _partSlot = 1;  ///< an EPartType value
};

}  // namespace SimulateEditor

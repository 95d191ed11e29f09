/*
 * Shows one part slot with dropdowns for its part, level and quality, and reports what is chosen.
 * Refresh copies the slot into Equipment, has Init fill the lists if they are out of date and
 * shows the slot's values in them. A choice goes through Change, which writes one field of that
 * copy, hands a further copy to OnUpdate and brings the detail text and the skills up to date.
 * OnUpdate stays unset until Refresh is done, so showing a slot reports nothing.
 */
#include "tools/simulator/pages/SimulateEquipmentUI.h"

#include "core/types/Format.h"
#include "services/localisation/LocalizationManager.h"
#include "tables/ships/PartSettings.h"
#include "tables/ships/SkillSettings.h"
#include "tools/simulator/editor/SimulateEditor.h"
#include "ui/switches/SceneObjectExtensionMethods.h"

namespace SimulateEditor {

ENGINE_COMPONENT(SimulateEquipmentUI);

void SimulateEquipmentUI::Refresh(int index, const SimulateEquipment& slot, SlotChanged onUpdate, EShipType shipType) {
    // The parts on offer depend on the ship type, so Init has to build the lists again.
    if (shipType != _shipType) Initialized = false;
    _partSlot = index + 1;
    _shipType = shipType;
    Equipment = slot;
    OnUpdate = nullptr;
    SetTitle(index);
    Init();
    const auto show = [](ChoiceList& choices, std::ptrdiff_t place, int value) {
        choices.Show(place, value == Differs ? "--" : std::to_string(value));
    };
    show(_parts, PlaceOf(_partIDList, slot.ItemID), slot.ItemID);
    // Qualities count from 1 and places from 0: quality 3 is at place 2. Levels start at 0, so
    // there the value is the place.
    show(_qualities, std::ptrdiff_t(slot.Quality) - 1, slot.Quality);
    show(_levels, slot.Level, slot.Level);
    RefreshDetail();
    OnUpdate = std::move(onUpdate);
}

void SimulateEquipmentUI::SetEmpty(int index) {
    SetTitle(index);
    OnUpdate = nullptr;
    for (ChoiceList* const choices : {&_parts, &_levels, &_qualities}) choices->Clear();
    Detail->SetText({});
    ShowSkill({});
    // The lists are cleared now, so the next Refresh must offer them again even for the same ship
    // type.
    Initialized = false;
}

void SimulateEquipmentUI::Init() {
    if (std::exchange(Initialized, true)) return;
    // Both lists grow in step, so the place of an option also finds its id. Place 0 means no part
    // and has id 0.
    _partNameList = {"None"};
    _partIDList = {0};
    for (const auto& part : TableManager::PartBaseSettings::GetAll()) {
        if (part.Ship != int(_shipType) || part.Type != _partSlot) continue;
        _partNameList.push_back(Localization::LocalizationManager::GetTextValue(part.Name));
        _partIDList.push_back(part.PartID);
    }
    constexpr int highestLevel = 15;
    std::vector<std::string> levels;
    for (int level = 0; level <= highestLevel; ++level) levels.push_back(Core::Format("+{0}", level));
    _parts.Offer(*EquipmentDropdown, this, _partNameList,
                 [this](int option) { Change(&SimulateEquipment::ItemID, _partIDList[std::size_t(option)]); });
    _levels.Offer(*LevelDropdown, this, levels, [this](int option) { Change(&SimulateEquipment::Level, option); });
    _qualities.Offer(*QualityDropdown, this, SimulateEditor::QualityNameList(),
                     [this](int option) { Change(&SimulateEquipment::Quality, option + 1); });
}

void SimulateEquipmentUI::SetTitle(int index) {
    Title->SetText(std::string(SimulateEditor::PartTypeContent(index + 1)));
}

void SimulateEquipmentUI::Change(int SimulateEquipment::*field, int value) {
    Equipment.*field = value;
    // Whoever is told shows the slot anew, which replaces the function.
    if (const SlotChanged onUpdate = OnUpdate) onUpdate(SimulateEquipment(Equipment));
    RefreshDetail();
}

void SimulateEquipmentUI::RefreshDetail() {
    if (Equipment.ItemID == Differs || Equipment.Level == Differs || Equipment.Quality == Differs) {
        Detail->SetText({});
        return ShowSkill({});
    }
    AbilityDict abilities;
    std::vector<int> skills;
    // Without a row for the id, abilities and skills stay empty.
    if (const auto* const part = TableManager::PartBaseSettings::Get(Equipment.ItemID)) {
        const int quality = WithinPart(Equipment.Quality);
        for (const int ability : part->GetAbilityIDList(WithinPart(Equipment.Level), quality))
            GetAbility(ability, 1, abilities);
        if (const auto* const row = part->PartQualitySetting(quality)) skills = {row->Skill1, row->Skill2};
    }
    ShowDetail(abilities);
    ShowSkill(skills);
}

void SimulateEquipmentUI::ShowDetail(const AbilityDict& abilityDict) {
    Detail->SetText(SimulateEditor::GetEquipAttrString(abilityDict) + "\n");
}

void SimulateEquipmentUI::ShowSkill(std::span<const int> skills) {
    for (std::size_t i = 0; i < SkillUIs.Size(); ++i) {
        // Widgets beyond the given skills, and those whose id has no row, get null and are hidden.
        const auto* const skill = i < skills.size() ? TableManager::SkillSettings::Get(skills[i]) : nullptr;
        SkillUIs[i]->Init(skill);
        SceneObjectExtensionMethods::SetActiveSafe(&SkillUIs[i]->GetObject(), skill != nullptr);
    }
}

}  // namespace SimulateEditor

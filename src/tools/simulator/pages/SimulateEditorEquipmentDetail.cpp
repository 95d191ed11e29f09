/*
 * Shows what the parts on one kind of ship give: abilities on the left, a line for each part with
 * a skill on the right, and the set bonus in a text of its own. ShowEquipmentDetail clears the
 * panel, has the player's equipment refresh its abilities and only then reads them, so the order
 * of these calls matters.
 */
#include "tools/simulator/pages/SimulateEditorEquipmentDetail.h"

#include <algorithm>

#include "tables/ships/BattleEffectSettings.h"
#include "tables/ships/PartSettings.h"
#include "tables/ships/SkillSettings.h"
#include "tools/simulator/editor/SimulateEditor.h"

namespace SimulateEditor {

ENGINE_COMPONENT(SimulateEditorEquipmentDetail);

namespace {

/// "武器 " with the first effects of the part's skills; empty without a skill.
std::string SkillLine(const SimulateEquipment& slot) {
    const auto* const part = TableManager::PartBaseSettings::Get(slot.ItemID);
    const auto* const quality = part ? part->PartQualitySetting(WithinPart(slot.Quality)) : nullptr;
    if (!quality) return {};
    std::string effects;
    bool hasSkill = false;
    for (const int id : {quality->Skill1, quality->Skill2}) {
        const auto* const skill = TableManager::SkillSettings::Get(id);
        if (!skill) continue;
        // Set before the effects are looked at: a part whose skill has no effects still gets its
        // line, with nothing after the type.
        hasSkill = true;
        const auto ofSkill = skill->BattleEffects();
        if (ofSkill && !ofSkill->empty()) effects += SimulateEditor::BattleEffectContent(ofSkill->front());
    }
    return hasSkill ? Core::Format("{0} {1}\n", SimulateEditor::PartTypeContent(part->Type), effects) : std::string();
}

}  // namespace

void SimulateEditorEquipmentDetail::ClearDetail() {
    SimulateEditorDetailBase::ClearDetail();
    PartSetDetail->SetText({});
}

void SimulateEditorEquipmentDetail::ShowEquipmentDetail(int unitType, SimulatePlayerShipEquipment& playerEquipment) {
    ClearDetail();
    playerEquipment.RefreshAbility();
    // Leaves the text alone if the kind has no entry, which is why ClearDetail has to come first.
    const auto show = [unitType](Engine::Text& text, const auto& abilitiesByKind) {
        const auto abilities = abilitiesByKind.find(unitType);
        if (abilities != abilitiesByKind.end()) text.SetText(SimulateEditor::GetEquipAttrString(abilities->second));
    };
    show(*LeftText, playerEquipment.EquipmentAbilityDict);
    show(*PartSetDetail, playerEquipment.EquipmentSetAbilityDict);

    const auto found = playerEquipment.EquipmentDict.find(unitType);
    if (found == playerEquipment.EquipmentDict.end()) return;
    // A copy is sorted, so the player's slot order stays. Ids 30, 10, 30 are listed as 10, 30, 30,
    // the equal ones in slot order.
    std::vector<SimulateEquipment> slots = found->second;
    std::ranges::stable_sort(slots, {}, &SimulateEquipment::ItemID);
    std::string skills;
    for (const SimulateEquipment& slot : slots) skills += SkillLine(slot);
    RightText->SetText(skills);
}

}  // namespace SimulateEditor

/*
 * Writes a skill's localised name with its id into one text and the description of its first
 * battle effect into the other.
 */
#include "tools/simulator/editor/SimulateEditorSkillUI.h"

#include "core/types/Format.h"
#include "services/localisation/LocalizationManager.h"
#include "tables/ships/BattleEffectSettings.h"
#include "tables/ships/SkillSettings.h"
#include "tools/simulator/editor/SimulateEditor.h"

namespace SimulateEditor {

ENGINE_COMPONENT(SimulateEditorSkillUI);

void SimulateEditorSkillUI::Init(const TableManager::SkillSetting* skillSetting) {
    _skillSetting = skillSetting;
    if (!skillSetting) return;
    SkillIDText->SetText(Core::Format("{0} {1}", Localization::LocalizationManager::GetTextValue(skillSetting->Name),
                                      skillSetting->SkillID));
    // The list may be absent or empty. Either way a null effect goes to BattleEffectContent, so
    // the text is still replaced and keeps nothing of an earlier skill.
    const auto effects = skillSetting->BattleEffects();
    SkillDetailText->SetText(
        SimulateEditor::BattleEffectContent(effects && !effects->empty() ? effects->front() : nullptr));
}

}  // namespace SimulateEditor

/*
 * Looks up the tower's BattleEffect and writes its content under a heading in the right text; the
 * left one stays as ClearDetail leaves it, and for an unknown tower both do.
 */
#include "tools/simulator/pages/SimulateEditorTowerSkillDetail.h"

#include "tables/base/TowerSettings.h"
#include "tables/ships/BattleEffectSettings.h"
#include "tools/simulator/editor/SimulateEditor.h"

namespace SimulateEditor {

ENGINE_COMPONENT(SimulateEditorTowerSkillDetail);

void SimulateEditorTowerSkillDetail::ShowTowerSkillDetail(int towerID) {
    ClearDetail();
    const auto* const tower = TableManager::TowerSettings::Get(towerID);
    if (!tower) return;
    const auto* const effect = TableManager::BattleEffectSettings::Get(tower->BattleEffect);
    RightText->SetText("塔技能\n" + SimulateEditor::BattleEffectContent(effect));
}

}  // namespace SimulateEditor

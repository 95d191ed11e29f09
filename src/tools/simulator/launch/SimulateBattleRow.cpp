/*
 * Writes one battle result into the four texts of a row, replacing what the row showed before.
 */
#include "tools/simulator/launch/SimulateBattleRow.h"

namespace SimulateEditor {

ENGINE_COMPONENT(SimulateBattleRow);

void SimulateBattleRow::Show(const SimulateBattleResult& battle) {
    seedText->SetText(std::to_string(battle.randomSeed));
    resultText->SetText(Core::EnumText(battle.result));
    defenderText->SetText(std::to_string(battle.defenderFleets));
    attackerText->SetText(std::to_string(battle.attackerFleets));
}

}  // namespace SimulateEditor

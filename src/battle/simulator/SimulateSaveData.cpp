/*
 * Turns a battle set up for the simulator into the records that a battle takes as input, one for
 * each wave. ToAllAramyList checks the set-up, then goes through the waves in order and has
 * SetArmyList pick the players who enter in each. The fleet numbers come from a static counter
 * that is restarted for each list, so two lists must not be built in turns.
 */
#include "battle/simulator/SimulateSaveData.h"

#include <algorithm>
#include <stdexcept>

#include "core/types/Format.h"
#include "protocol/messages/Battles.h"
#include "tables/constants/BattleParameterSettingRemap.h"
#include "tables/constants/BattleParameterSettings.h"

namespace SimulateEditor {

using GameLogic::CampType;

const TableManager::BattleParameterSettingRemap& SimulateSaveData::Parameter() {
    return TableManager::BattleParameterSettings::SingleSetting();
}

// The wave time comes from the parameter table here, not from the field's initial value.
void SimulateSaveData::Clear() {
    Attacker.Clear();
    Defender.Clear();
    BattleMode = 0;
    BattleTime = DefaultBattleTime;
    BattleCount = DefaultBattleCount;
    WaveTime = Parameter().TimeAttackCD_InBattle;
}

// Starts from 0, so camps without players still give wave 0.
int SimulateSaveData::GetMaxWave() const {
    int last = 0;
    for (const SimulateCamp* camp : {&Attacker, &Defender})
        for (const auto& [corp, player] : camp->UsedCorps()) last = std::max(last, player->Wave);
    return last;
}

void SimulateSaveData::SetArmyList(int wave, const SimulateCamp& camp, CampType campType,
                                   std::vector<std::shared_ptr<Wire::Army>>& list) {
    for (const auto& [corp, player] : camp.UsedCorps()) {
        // He is left out in every wave, because ToAllAramyList places him itself.
        const bool isMainDefender = campType == CampType::Defender && corp == 1;
        if (player->Wave == wave && !isMainDefender) list.push_back(player->ToArmy(corp, campType, false));
    }
}

std::vector<std::shared_ptr<Wire::AllArmy>> SimulateSaveData::ToAllAramyList(int randomSeed, int defenderCount) {
    const auto mainDefender = Defender.GetPlayerData(1);
    if (!mainDefender) throw std::invalid_argument("The defending camp has no player for its first corp");
    const int lastWave = GetMaxWave();
    // Checked before the loop, which makes a record even for a wave in which nobody enters.
    if (lastWave > LastWave) throw std::invalid_argument(Core::Format("No battle lasts until wave {0}", lastWave));

    // Set once before all waves, so that the numbers run on from one wave to the next instead of
    // repeating.
    ShipSerializeID = 1;
    std::vector<std::shared_ptr<Wire::AllArmy>> waves;
    for (int wave = 0; wave <= lastWave; ++wave) {
        auto record = std::make_shared<Wire::AllArmy>();
        // A count of 3 becomes 5, and 80 becomes 50.
        record->maxDefenderFleetCount = std::clamp(defenderCount, 5, 50);
        record->maxFleetSize = mainDefender->GetMaxFleetSize();
        // He is there from the start, whatever wave his own data names.
        if (wave == 0) record->army = mainDefender->ToArmy(1, CampType::Defender, true);
        SetArmyList(wave, Attacker, CampType::Attacker, record->attacker);
        // Defenders of wave 0 are the garrison; those of later waves arrive as reinforcements in a
        // separate list.
        SetArmyList(wave, Defender, CampType::Defender, wave == 0 ? record->garrison : record->defender);
        if (const auto* const gate = Defender.GetDoorData(DoorPlayerCode)) record->tower = gate->ToAllTower();
        record->nRandomSeed = randomSeed;
        record->nRound = wave;
        waves.push_back(std::move(record));
    }
    return waves;
}

}  // namespace SimulateEditor

/*
 * Computes limits for armies and fleets from the constants in the settings tables. Two of them add
 * the ability's value to a base, while the union limit is the table's value alone.
 */
#include "player/abilities/AbilityFormula.h"

#include <algorithm>

#include "engine/script/Hotfix.h"
#include "tables/constants/BattleParameterSettingRemap.h"
#include "tables/constants/BattleParameterSettings.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"

int AbilityFormula::MaxProtectArmySize(int ability) {
    HOTFIX_STATIC(AbilityFormula, MaxProtectArmySize, ability);
    return ability + TableManager::ParameterSettings::SingleSetting().MaxProtectArmySize_1;
}

int AbilityFormula::MaxDefenderFleetCount(int ability) {
    HOTFIX_STATIC(AbilityFormula, MaxDefenderFleetCount, ability);
    // With a base of 5, an ability of 10 gives 15 and one of 60 gives 50. Nothing bounds the sum
    // from below.
    return std::min(ability + TableManager::BattleParameterSettings::SingleSetting().MaxDefenderFleetCount_Base, 50);
}

int AbilityFormula::MaxUnionArmyCount() {
    HOTFIX_STATIC(AbilityFormula, MaxUnionArmyCount);
    return TableManager::ParameterSettings::SingleSetting().MaxUnionArmyCount;
}

/*
 * Looks up the stage's settings by its id and lets them turn the remaining fleets into a rate.
 */
#include "battle/stage/PVEResultInitData.h"

#include "engine/script/Hotfix.h"
#include "protocol/messages/Battles.h"
#include "tables/world/StageSettings.h"

int PVEResultInitData::GetSurvivalRate() const {
    HOTFIX(GetSurvivalRate);
    // Stage is read before the checks below, so it must be set.
    const auto* const stage = TableManager::PVEStageSettings::Get(Stage->id);
    return BattleResultInfo && stage ? stage->SurvivalRate(BattleResultInfo->remainingFleetCount) : 0;
}

#include "battle/stage/StageUtility.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "battle/stage/BattleSystem.h"
#include "core/log/Debug.h"

void StageUtility::SelectStage(int stageId, bool) {
    Debug::LogWarningFormat("The way to the menu of stage {0} is not built", stageId);
}

void StageUtility::SelectLastestStage() {
    if (const auto* const stages = GetSubsystem<BattleSystem>()) SelectStage(stages->GetLatestStageId(), false);
}

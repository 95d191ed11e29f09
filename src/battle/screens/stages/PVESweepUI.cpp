/*
 * Fills the result window of a sweep from its init data as it opens, and asks PlayerSystem to
 * check for a level-up when it closes.
 */
#include "battle/screens/stages/PVESweepUI.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "battle/screens/stages/PVERewardContentFiller.h"
#include "battle/stage/PVESweepInitData.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "player/system/PlayerSystem.h"

ENGINE_COMPONENT(PVESweepUI);

void PVESweepUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    // The cast gives null for data of another type too, so both cases end in the log.
    if (const auto data = std::dynamic_pointer_cast<PVESweepInitData>(InitData()))
        ContentFiller->SetData(*data);
    else
        Debug::LogError("PVESweepUI initData is null!");
}

void PVESweepUI::OnHide() {
    HOTFIX(OnHide);
    UIRootHandler::OnHide();
    if (auto* const player = GetSubsystem<PlayerSystem>()) player->CheckShowLevelUp();
}

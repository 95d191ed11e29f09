/*
 * Runs the result window of a stage. OnShow takes the result from the window's init data, picks
 * the victory or defeat panel, and then starts a lesson or checks for a level-up. The buttons lead
 * back to the stages, on to the next one, or into another attempt. The handlers test _data first,
 * because it stays null when the window was opened without a proper result.
 */
#include "battle/screens/stages/PVEResultUI.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "battle/screens/stages/PVELostPanel.h"
#include "battle/screens/stages/PVEVictoryPanel.h"
#include "battle/screens/stages/StageController.h"
#include "battle/stage/BattleSystem.h"
#include "battle/stage/StageUtility.h"
#include "core/config/ConstantDefine.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "items/MessageBoxUtility.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/Battles.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/world/StageSettings.h"
#include "tutorial/NewbieManager.h"
#include "ui/switches/SceneObjectSwitch.h"
#include "views/items/ItemDisplayer.h"

using TableManager::PVEStageSettings;

ENGINE_COMPONENT(PVEResultUI);

/// In place of the usual check for a lesson there is one for this stage and its outcome.
void PVEResultUI::OnShow() {
    HOTFIX(OnShow);
    _data = std::dynamic_pointer_cast<PVEResultInitData>(InitData());
    // The cast gives null for missing data as well as for data of another type.
    if (!_data) return Debug::LogError("Open PVEResultUI Fail Init is null!");
    PanelSwitch->Switch(IsVictory() ? 0 : 1);
    if (IsVictory()) VictoryPanel->SetData(*_data);
    if (const auto* const stage = PVEStageSettings::Get(StageId())) LevelText->SetStringKey(stage->Name);
    // A victory has its own moment for each stage, so stage 12 gives 121, while a defeat gives 2
    // on whatever stage. The final 1 keeps the two kinds apart.
    const int moment = IsVictory() ? StageId() * 10 + 1 : 2;
    // When the lesson check returns true, the level-up check is skipped.
    if (NewbieManager::Instance()->CheckNewbieTeach(NewbieSourceType::GUI, int(UIName::PVEResultUI), moment)) return;
    if (auto* const player = GetSubsystem<PlayerSystem>()) player->CheckShowLevelUp();
}

int PVEResultUI::StageId() const {
    HOTFIX(StageId);
    // Callers must have made sure that _data is set.
    return _data->Stage->id;
}

void PVEResultUI::OnClickBack() {
    HOTFIX(OnClickBack);
    if (_data)
        StageUtility::SelectStage(StageId(), false);
    else
        StageUtility::SelectLastestStage();
}

void PVEResultUI::DoGotoNextStage() {
    HOTFIX(DoGotoNextStage);
    // The next stage is the next id, so 12 leads to 13.
    if (_data) StageUtility::SelectStage(StageId() + 1, false);
}

void PVEResultUI::OnEscape() {
    HOTFIX(OnEscape);
    // _data has to be tested first, since IsVictory reads through it.
    if (_data && IsVictory())
        DoGotoNextStage();
    else
        OnClickBack();
}

void PVEResultUI::DoReChallenge() {
    HOTFIX(DoReChallenge);
    auto* const stages = GetSubsystem<BattleSystem>();
    const auto* const player = GetSubsystem<PlayerSystem>();
    const auto* const stage = _data ? PVEStageSettings::Get(StageId()) : nullptr;
    if (!stages || !player || !stage) return;
    // The limit comes before the stamina, so a player who has no attempts left is not offered
    // stamina to buy. With attempts left, a cost of 10 lets 10 stamina pass, and 9 opens the
    // offer.
    if (stages->GetStageLimitTime(stage->StageId) == 0)
        MessageBoxUtility::ShowPVEStageLimit();
    else if (player->Stamina().Value() < stage->Stamina)
        ItemDisplayer->ShowBuyItem(ConstantDefine::StaminaItemId, "{UI_Stage_Stamina}");
    else
        stages->RequestScoutStage(stage->StageId);
}

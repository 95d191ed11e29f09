/*
 * Fills the victory panel from one battle result in a single pass. Rewards and Stage must be set,
 * while a missing BattleResultInfo only hides the captains.
 */
#include "battle/screens/stages/PVEVictoryPanel.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "battle/screens/stages/PVECaptainGroup.h"
#include "battle/screens/stages/PVERewardGroup.h"
#include "battle/stage/PVEResultInitData.h"
#include "core/types/Format.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/Battles.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/world/StageSettings.h"
#include "ui/text/UITextHandler.h"
#include "views/items/ItemDisplayer.h"

ENGINE_COMPONENT(PVEVictoryPanel);

void PVEVictoryPanel::SetData(const PVEResultInitData& data) {
    HOTFIX(SetData, data);
    // Places count from 0, so with Stars at 2 the places 0 and 1 light up and place 2 goes dark.
    for (int place = 0; Engine::Image* const star : RankList) star->GetObject().SetActive(place++ < data.Stars);
    RewarGroup->SetData(data.Rewards->reward, ItemDisplayer);
    SurvivalRate->SetStringKey("UI_Stage_SurvivalRate", {data.GetSurvivalRate()});
    if (data.BattleResultInfo && !data.BattleResultInfo->armies.empty())
        CaptainGroup->SetData(data);
    else
        CaptainGroup->Hide();
    const int stageId = data.Stage->id;
    const auto* const stage = TableManager::PVEStageSettings::Get(stageId);
    const auto* const player = GetSubsystem<PlayerSystem>();
    if (stage && player) PlayerExpText->SetText(Core::Format("{0:#,0}", player->GetExpBonus(stage->EXP)));
    // The next stage is taken to have the following id: after stage 12 the button shows only if
    // the table has a 13.
    NextStageButton->SetActive(TableManager::PVEStageSettings::Has(stageId + 1));
}

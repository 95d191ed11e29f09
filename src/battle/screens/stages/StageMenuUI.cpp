/*
 * Hosts the stage map as a window and connects it to the rest of the game. Stage choices go down
 * to StageController, and the selected stage comes back through the view container to be stored as
 * the window's init data. Battle events and level changes refresh the map, and a sweep's answer
 * opens the reward window.
 */
#include "battle/screens/stages/StageMenuUI.h"

#include "app/CommonNames.h"
#include "app/scenes/SceneManager.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "battle/screens/stages/StageController.h"
#include "battle/stage/BattleSceneEvent.h"
#include "battle/stage/BattleSystem.h"
#include "battle/stage/PVESweepInitData.h"
#include "engine/script/Hotfix.h"
#include "resources/patch/PatchManager.h"
#include "services/audio/AudioPlayerSoundEngine.h"
#include "tables/world/StageSettings.h"
#include "ui/windows/UIManager.h"

using Utility::Scene::SceneType;

ENGINE_COMPONENT(StageMenuUI);

void StageMenuUI::OnCreated() {
    HOTFIX(OnCreated);
    UIRootHandler::OnCreated();
    RegisterListener(&StageMenuUI::OnBattleSceneEvent);
    SubscribeProperty<int>(PropertyKey::PlayerLevel, &StageMenuUI::OnReloaded);  // which opens stages
}

void StageMenuUI::OnReloaded() {
    HOTFIX(OnReloaded);
    _stageController->Refresh();
}

void StageMenuUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    const auto* const stages = GetSubsystem<BattleSystem>();
    // The data is a stage id, either given by the opener or left by OnStageSelected, and it goes
    // before the latest stage.
    if (InitData())
        SetStage(Engine::TakeData<int>(InitData()));
    else if (stages)
        SetStage(stages->GetLatestStageId());
    _stageController->StageViewContainer().AfterRefresh = {this, &StageMenuUI::OnStageSelected};
}

void StageMenuUI::SetStage(int stageId) {
    HOTFIX(SetStage, stageId);
    _stageController->SetStage(stageId);
}

/// The window comes back with the stage that was shown last.
void StageMenuUI::OnStageSelected(const TableManager::PVEStageSetting* const& stageSetting) {
    HOTFIX(OnStageSelected, stageSetting);
    // Replaces the data the window was opened with, so the next OnShow reads this id.
    SetInitData(Engine::MakeData(stageSetting->StageId));
}

void StageMenuUI::OnBattleSceneEvent(const BattleSceneEvent& evt) {
    HOTFIX(OnBattleSceneEvent, evt);
    if (evt.battleEventType == BattleSceneEvent::BattleEventType::StageInfoUpdated) _stageController->Refresh();
    // The map is refreshed even while hidden, but the rewards open only over a visible window.
    if (evt.battleEventType == BattleSceneEvent::BattleEventType::OnSweepResponse && IsVisible())
        UIManager::Instance()->Show(UIName::PVESweepUI, std::make_shared<PVESweepInitData>(evt.Rewards));
}

// Outside the main scene the change of scene is all that happens; the sound and the hiding of the
// window belong to the main scene alone.
void StageMenuUI::CloseWithPatchView() {
    HOTFIX(CloseWithPatchView);
    if (SceneManager::Instance()->CurrentSceneType() != SceneType::MainScene) {
        SceneManager::Instance()->LoadScene(SceneType::MainScene);
        return;
    }
    _audioPlayer->PlayAudioSingle();
    Utility::Resource::PatchManager::Instance()->PatchHide(UIName::StageMenuUI);
}

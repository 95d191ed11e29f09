/*
 * Brings the player to the stage menu at a wanted stage, by a change of scene, through the open
 * menu or by opening it.
 */
#include "battle/stage/StageUtility.h"

#include "app/CommonNames.h"
#include "app/scenes/SceneManager.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "battle/stage/BattleSystem.h"
#include "engine/script/Hotfix.h"
#include "resources/patch/PatchManager.h"
#include "ui/windows/UIManager.h"

using Utility::Scene::SceneType;

void StageUtility::SelectStage(int stageId, bool selectInMainScene) {
    HOTFIX_STATIC(StageUtility, SelectStage, stageId, selectInMainScene);
    SceneManager& scenes = *SceneManager::Instance();
    if (selectInMainScene && scenes.CurrentSceneType() != SceneType::MainScene) {
        // The menu's name and the stage id travel with the scene change, and the return below
        // keeps the menu from opening here as well.
        scenes.LoadScene(SceneType::MainScene,
                         Utility::Scene::MakeSceneBundle({{"UIName", Engine::MakeData(UIName::StageMenuUI)},
                                                          {"InitData", Engine::MakeData(stageId)}}));
        return;
    }
    const UIManager& windows = *UIManager::Instance();
    // A menu that is already showing is only switched to the stage; otherwise it is opened with
    // the id as its initial data.
    if (windows.IsSettingExist(UIName::StageMenuUI) && windows.IsShow(UIName::StageMenuUI))
        windows.GetUI(UIName::StageMenuUI)->Get<IStageController>()->SetStage(stageId);
    else
        Utility::Resource::PatchManager::Instance()->PatchShow(UIName::StageMenuUI, Engine::MakeData(stageId));
}

void StageUtility::SelectLastestStage() {
    HOTFIX_STATIC(StageUtility, SelectLastestStage);
    if (const auto* const stages = GetSubsystem<BattleSystem>()) SelectStage(stages->GetLatestStageId(), false);
}

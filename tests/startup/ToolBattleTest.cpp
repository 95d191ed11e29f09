/*
 * Plays a battle that a tool starts in place of a login. The test packs two camps into a battle
 * bundle and hands it to the initial scene, which leads on to the battle. Leaving the battle must
 * end in the initial scene with the tool's window there. The ignore flag of SystemManager has to
 * outlast the battle and fall once the login scene is loaded.
 */
#include <gmock/gmock.h>

#include "app/GameApp.h"
#include "app/subsystems/SystemManager.h"
#include "battle/scene/entry/BattleSceneEntry.h"
#include "battle/screens/hud/BattleUI.h"
#include "battle/simulator/SimulateSaveData.h"
#include "engine/assets/Assets.h"
#include "engine/template/Template.h"
#include "startup/TakePicture.h"
#include "startup/TestClient.h"
#include "tables/ContentTables.h"
#include "ui/windows/UIManager.h"

namespace {

using Subsystems::SystemManager;
using Utility::Scene::MakeSceneBundle;
using Utility::Scene::SceneManager;

using ToolBattleTest = TestClient;

TEST_F(ToolBattleTest, IsFoughtWithoutALoginAndLeadsBackToTheTool) {
    SimulateEditor::SimulateSaveData camps;
    {
        const TableManager::ContentTables content;
        camps.Attacker.UpdateShipData(1, 1, 401, 20, 1);
        camps.Defender.UpdateShipData(1, 1, 401, 20, 1);
        world.GetScenes().Define("Tool", [](Engine::Scene&) {});
        Open("Tool");
        // Travels inside the bundle below as BackSceneBundle, beside the type of the scene it is
        // meant for.
        const auto battle = MakeSceneBundle(
            {{"SimulateEditor", Engine::MakeData(true)},
             {"AllArmyList", Engine::MakeData(camps.ToAllAramyList(3, 50))},
             {"editorWindowTemplate",
              world.Service<Engine::Assets>().LoadNow<Engine::Template>("PreloadTemplates/EnvironmentSetupUI")}});
        SystemManager::Instance()->SetIgnoreSubsystemReady(true);
        SceneManager::Instance()->LoadInitScene(
            MakeSceneBundle({{"BackSceneType", Engine::MakeData(SceneType::BattleScene)},
                             {"BackSceneBundle", Engine::MakeData(battle)},
                             {"ForInitializeGameApp", Engine::MakeData(true)}}));
    }
    ASSERT_TRUE(UntilIn(SceneType::BattleScene));
    const auto* const entry = world.GetScenes().FindFirst<BattleSceneEntry>();
    // Waits for more than 50 frames, so that the picture shows a battle under way.
    ASSERT_TRUE(Until([&] { return entry->IsBattling() && entry->GetBattleModuleElapsedFrame() > 50; }));

    TakePicture(world, "ToolBattle");
    world.GetScenes().FindFirst<BattleUI>()->OnBackBtnClick();
    ASSERT_TRUE(UntilIn(SceneType::InitialScene));
    // This wait is meant to run out: ten seconds without a change of scene show that the player
    // stays with the tool.
    EXPECT_FALSE(Until([] { return SceneManager::Instance()->IsChangingScene(); }, 10)) << "it leads on";
    EXPECT_TRUE(world.GetScenes().FindObject("EnvironmentSetupUI"));
    EXPECT_FALSE(Utility::UI::UIManager::Instance()->IsShow(UIName::InitialUI));
    TakePicture(world, "ToolAfterBattle");
    EXPECT_TRUE(SystemManager::Instance()->IgnoreSubsystemReady()) << "the next battle needs it too";

    SceneManager::Instance()->LoadScene(SceneType::LoginScene);
    ASSERT_TRUE(UntilIn(SceneType::LoginScene));
    EXPECT_FALSE(SystemManager::Instance()->IgnoreSubsystemReady());
}

}  // namespace

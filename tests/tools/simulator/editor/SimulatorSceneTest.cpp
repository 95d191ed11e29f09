#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "engine/kit/Checks.h"
#include "engine/object/Scene.h"
#include "events/bus/EventSystemEntry.h"
#include "services/localisation/LocalizationManager.h"
#include "tables/TestTables.h"
#include "tools/simulator/editor/SimulateEditor.h"
#include "tools/simulator/launch/SimulateEditorFirstPage.h"

namespace SimulateEditor {
namespace {

TEST(SimulatorScene, OpensTheDefaultBattleWithoutLogin) {
    const TableManager::TestTables noTables;
    Engine::TestWorld world;
    EventSystemEntry::Instance()->Initialize();
    Localization::LocalizationManager::LoadCustomResource("English", {});
    world.GetScenes().Load("SimulateEditor", Engine::LoadScene::Alone);
    const auto camp = [&]() -> SimulateEditorCampUI* {
        auto* const page = world.GetScenes().FindFirst<SimulateEditorFirstPage>();
        return page && page->SaveData ? page->AttackerCampUI.Get() : nullptr;
    };
    for (int frame = 0; frame < 5000 && !camp(); ++frame) world.Step(0.01);
    ASSERT_TRUE(camp()) << testing::PrintToString(world.complaints);
    world.Step();
    const auto& editor = *world.GetScenes().FindFirst<SimulateEditor>();
    EXPECT_TRUE(editor.SaveData->Attacker.GetPlayerData(1));
    EXPECT_THAT(SimulateEditor::ShipIDList(), testing::Contains(205));
    EXPECT_THAT(SimulateEditor::ShipNameList(), testing::Contains("Bastion"));
    for (const auto& finding : Engine::Kit::Check(editor.GetObject())) ADD_FAILURE() << finding.text;
    EXPECT_THAT(world.complaints, testing::IsEmpty());
}

}  // namespace
}  // namespace SimulateEditor

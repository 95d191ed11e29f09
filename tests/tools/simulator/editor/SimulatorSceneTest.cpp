/*
 * Lets the simulator's editor start by itself and load over many frames, unlike the page tests,
 * which skip that start. One test opens the whole scene and expects the default battle, complete
 * lists and no complaints. The other withholds one resource at a time and expects the matching
 * complaint and an untouched set-up. Both step the world until the result shows or the frames run
 * out.
 */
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
#include "tools/workshop/LinkAllBut.h"

namespace SimulateEditor {
namespace {

TEST(SimulatorScene, OpensTheDefaultBattleWithoutLogin) {
    const TableManager::TestTables noTables;
    Engine::TestWorld world;
    EventSystemEntry::Instance()->Initialize();
    Localization::LocalizationManager::LoadCustomResource("English", {});
    world.GetScenes().Load("SimulateEditor", Engine::LoadScene::Alone);
    // Gives null until the page exists and has its set-up, so it serves as the sign that loading
    // is over.
    const auto camp = [&]() -> SimulateEditorCampUI* {
        auto* const page = world.GetScenes().FindFirst<SimulateEditorFirstPage>();
        return page && page->SaveData ? page->AttackerCampUI.Get() : nullptr;
    };
    // The limit is 5000 * 0.01 = 50 seconds of the world's time, so a failed load ends in the
    // assertion and its list of complaints.
    for (int frame = 0; frame < 5000 && !camp(); ++frame) world.Step(0.01);
    ASSERT_TRUE(camp()) << testing::PrintToString(world.complaints);
    world.Step();
    const auto& editor = *world.GetScenes().FindFirst<SimulateEditor>();
    EXPECT_TRUE(editor.SaveData->Attacker.GetPlayerData(1));
    EXPECT_EQ(editor.SaveData->BattleTime, 600);
    EXPECT_THAT(SimulateEditor::ShipIDList(), testing::Contains(205));
    EXPECT_THAT(SimulateEditor::ShipNameList(), testing::Contains("Bastion"));
    // Findings are reported one by one, so a single run shows them all.
    for (const auto& finding : Engine::Kit::Check(editor.GetObject())) ADD_FAILURE() << finding.text;
    EXPECT_THAT(world.complaints, testing::IsEmpty());
}

/// It says what is missing, and keeps the empty set-up.
TEST(SimulatorScene, BuildsNoPagesWithoutTablesOrDefaultBattle) {
    struct Case {
        // The first is a path below the public assets, the second the complaint word for word.
        const char *missing, *complaint;
    };
    for (const Case& c : {Case{"TableSetting", "Remote Update TableSetting Fail, FileName:[Ability.bytes]"},
                          Case{"Config/BattleInfoResponse.asset", "UnitSettingMap loading failed!!!!!!!!"}}) {
        const TableManager::TestTables noTables;
        Engine::TestWorld world;
        // A reference, so the assignment below redirects the world's own content folder. The
        // linked copy must be made first, since it is made from the folder this still names.
        std::filesystem::path& content = world.Service<Engine::Folders>().content;
        LinkAllBut(std::filesystem::path("Assets/PublicAssets") / c.missing, content, world.folder.path / "content");
        content = world.folder.path / "content";
        EventSystemEntry::Instance()->Initialize();
        // The component stands on a bare object, without the scene's pages.
        auto& editor = Engine::SceneObject::Create("Simulator").Add<SimulateEditor>();
        // The whole complaint must match; others may stand beside it.
        const auto hasComplained = [&] { return std::ranges::count(world.complaints, c.complaint) > 0; };
        for (int frame = 0; frame < 5000 && !hasComplained(); ++frame) world.Step(0.01);
        EXPECT_TRUE(hasComplained()) << c.complaint << " among " << testing::PrintToString(world.complaints);
        EXPECT_TRUE(editor.SaveData->Attacker.PlayerDataDict.empty());
    }
}

}  // namespace
}  // namespace SimulateEditor

/*
 * Fights a whole battle between players with the game's own content until a close-up of a killing
 * shot plays, then either watches it to its end or leaves the battle in the middle of it. Starts
 * and ends are counted from the event that announces both, and what the world complains about is
 * gathered on the way. A separate check goes through the content tables and needs no battle.
 */
#include "battle/UnitType.h"
#include "battle/samples/PVPBattleArmyCreater.h"
#include "battle/scene/BattleClient.h"
#include "battle/scene/camera/CutsceneQueueData.h"
#include "battle/scene/views/units/BaseVisibleUnit.h"
#include "engine/assets/Assets.h"
#include "engine/view/Camera.h"
#include "events/catalogue/BattleSceneEvents.h"
#include "protocol/messages/Battles.h"
#include "render/post/RenderSystem.h"
#include "ships/scene/models/ShipView.h"
#include "startup/TakePicture.h"
#include "tables/ContentTables.h"
#include "tables/ships/PartSettings.h"
#include "tables/ships/ShipSettings.h"
#include "tables/world/StorySettings.h"

namespace {

class CloseupTest : public BattleClient {
protected:
    /// Enters a battle between players and fights until the first close-up plays.
    void WatchUntilCloseup() {
        // Fixes the quality level, so that the machine which runs the test has no say in what is
        // shown.
        world.Service<Utility::BattleField::GraphicsQuality>().getNowQualityLevel = [] { return 4; };
        PVPBattleArmyCreater creator(3, false);
        const BattleSceneEntry::Armies armies{creator.CreateFakeAllArmy(12, 12)};
        GoTo(SceneType::BattleScene, Utility::Scene::MakeSceneBundle({{"AllArmyList", Engine::MakeData(armies)}}));
        ASSERT_TRUE(PlayUntil([this] { return Battle().IsBattling(); }));
        TakePicture(world, "pvp-start");
        // One kind of event tells both the start and the end, and nowPlaying tells them apart.
        CommonUtility::EventSystem::EventSystem::Instance().RegisterListener<PlayCutsceneEvent>(
            [this](PlayCutsceneEvent& event) { ++(event.nowPlaying ? closeups : ends); });
        // Drops what was noted while the battle loaded, so the later checks for complaints concern
        // the fight and what follows it.
        world.complaints.clear();
        FightUntil([&] { return closeups > 0; }, 300, 0.05);
        ASSERT_EQ(closeups, 1) << testing::PrintToString(world.complaints);
    }

    int closeups = 0, ends = 0;
};

// With the content's own cutscenes and the models of the ships that fight.
TEST_F(CloseupTest, AKillingShotIsSeenFromNearby) {
    WatchUntilCloseup();
    // Eight pictures cover 5.6 seconds, and with the two seconds after them the close-up has 7.6
    // in which to end.
    for (int i = 0; i < 8; ++i) {
        FightFor(0.7);
        TakePicture(world, "closeup-" + std::to_string(i));
    }
    FightFor(2);
    EXPECT_EQ(ends, 1);
    TakePicture(world, "pvp-after");
    EXPECT_TRUE(Battle().IsBattling());
    EXPECT_THAT(world.complaints, testing::IsEmpty());
}

TEST_F(CloseupTest, ItEndsWithABattleThatIsLeft) {
    WatchUntilCloseup();
    BattleSceneEntry::Units units;
    Battle().GetAllUnits(units);
    // This handle keeps the context beyond its scene, so that it can still be asked how many
    // objects live in it.
    const GameLogic::Handle<GameLogic::BattleContext> context(&units.front()->Context());
    // The test lets go of its own units, which would otherwise be among those still alive.
    units.clear();
    FightFor(2);
    GoTo(SceneType::MainScene);
    EXPECT_EQ(ends, 1);
    EXPECT_EQ(context->LiveObjects(), 0);
    EXPECT_THAT(world.GetScenes().FindAll<BaseVisibleUnit>(), testing::IsEmpty());
    EXPECT_THAT(world.GetScenes().FindAll<ShipView>(), testing::IsEmpty());
    // The close-up had taken over the picture, so the scene that follows must have got a working
    // camera of its own.
    const auto* const camera = RenderSystem::GetTargetCamera();
    ASSERT_TRUE(camera);
    EXPECT_TRUE(camera->IsActiveAndEnabled());
    // This is longer than the whole close-up may take in the test above, so anything left of it
    // would run into its end here.
    PlayFor(8);
    EXPECT_THAT(world.complaints, testing::IsEmpty());
}

TEST(CloseupContent, HasOneForEachWeapon) {
    Engine::TestWorld world;
    const TableManager::ContentTables tables;
    // Holds the pairs of ship and part that have a close-up. It must be filled before the parts
    // are gone through below.
    std::set<std::pair<int, int>> shown;
    for (const auto& row : TableManager::CutsceneIndexSettings::GetAll()) {
        const auto* const resource = TableManager::CutsceneResourcesSettings::Get(row.CutsceneResources);
        ASSERT_TRUE(resource) << row.CutsceneResources;
        const auto closeup = world.Service<Engine::Assets>().LoadNow<CutsceneQueueData>(resource->Path);
        ASSERT_TRUE(closeup && !closeup->usedTemplates->empty()) << resource->Path;
        // The path also serves as the name of the cutscene, so the two have to agree.
        EXPECT_EQ(closeup->cutsceneName.Get(), resource->Path);
        shown.emplace(row.ShipID, row.PartID);
    }
    for (const auto& part : TableManager::PartBaseSettings::GetAll()) {
        if (GameLogic::PartType(part.Type) != GameLogic::PartType::Weapon) continue;
        // A part belongs to the ships whose type equals its Ship. With a weapon for type 2 and
        // ships of types 1 and 2, only the second ship needs a close-up.
        for (const auto& ship : TableManager::ShipSettings::GetAll())
            EXPECT_TRUE(part.Ship != ship.Type || shown.contains({ship.ShipID, part.PartID}))
                << "ship " << ship.ShipID << " with part " << part.PartID;
    }
}

}  // namespace

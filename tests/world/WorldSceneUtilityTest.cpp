/*
 * Checks the conversion between map tiles and world coordinates, and the calls that lead the
 * player to something on the map. From another scene such a call loads the world scene and carries
 * its errand in the scene bundle; inside the world scene it sends an event instead. The fixture
 * catches the bundle with a scene listener, and the tests record events to see which way was
 * taken. Arrive waits for the scene, and Settle lets queued events through.
 */
#include "world/WorldSceneUtility.h"

#include "alliance/buildings/GuildBuildingListInitData.h"
#include "app/scenes/SceneManager.h"
#include "core/config/ConstantDefine.h"
#include "world/marches/MarchEvents.h"
#include "world/sync/MapClient.h"
#include "world/sync/WorldMapSystemEvents.h"

namespace Standin {
namespace {

using CommonUtility::EventSystem::Counted;
using testing::ElementsAre;
using testing::IsEmpty;
using Utility::Scene::FindInBundle;
using Utility::Scene::SceneBundle;
using Utility::Scene::SceneType;

TEST(WorldSceneUtility, TilesAreOneUnitWide) {
    // Positions off the map are pulled to its edge: x -0.5 becomes 0 and z 1200 becomes 1199, the
    // last tile.
    EXPECT_EQ(WorldSceneUtility::Vector3ToWorldMapIndex({-0.5f, 0, 1200}), WorldMapPosition(0, 1199));
    EXPECT_EQ(WorldSceneUtility::Vector3ToWorldMapIndex({1199.99f, 7, 0.2f}, 3), WorldMapPosition(3, 1199, 0));
    // The result is the middle of the area: 10 + 3 / 2 = 11.5 and 20 + 3 / 2 = 21.5, with the
    // height 2 passed through.
    EXPECT_EQ(WorldSceneUtility::WorldMapIndexToVector3(10, 20, 3, 2), Engine::Vector3(11.5f, 2, 21.5f));
}

/// The subsystems stay as they are while scenes change.
class WaysToTheMap : public MapClient, public Utility::Scene::IChangeSceneSystemHandler, public Engine::Tracked {
protected:
    void SetUp() override {
        MapClient::SetUp();
        Scenes().SetSystemHandler(*this);
        // Keeps the bundle of the latest scene start, which is where the tests look for the
        // errand.
        listener.OnStart = {this, [this](SceneType, SceneType, const SceneBundle& bundle) { errand = bundle; }};
        Scenes().AddSceneChangeListener(listener);
    }
    void OnSceneChangeStartSystem(const std::vector<SubsystemType>&) override {}
    void OnSceneChangeShutdownSystem(const std::vector<SubsystemType>&) override {}

    static Utility::Scene::SceneManager& Scenes() { return *Utility::Scene::SceneManager::Instance(); }
    void Arrive(SceneType scene) {
        ASSERT_TRUE(world.PumpUntil([&] {
            return !Scenes().IsChangingScene() && Scenes().CurrentSceneType() == scene;
        })) << testing::PrintToString(world.complaints);
        Settle();
    }

    Utility::Scene::ChangeSceneListener listener;
    SceneBundle errand;
};

TEST_F(WaysToTheMap, FromElsewhereTheyLoadTheSceneAndInItTheyActAtOnce) {
    const auto& moves = Record<MoveWorldCameraToEvent>([](auto& event) { return event.TargetPos.k; });
    const auto& follows = Record<MarchFollowEvent>([](auto& event) { return event.TroopID; });
    // Place and cost are folded into one number: x 3 at cost 10 gives 30, and a call without a
    // place gives -1 * 10 = -10.
    const auto& builds =
        Record<BuildWorldBuildingEvent>([](auto& event) { return event.IndexX.value_or(-1) * event.GoldCost; });
    // Kingdom 2 is not the player's own, so a hint appears and no scene is loaded.
    WorldSceneUtility::MoveCameraToWorldScenePosition({2, 5, 6}, 1);
    EXPECT_THAT(LastHint(), testing::HasSubstr("another kingdom"));
    EXPECT_FALSE(Scenes().IsChangingScene());

    WorldSceneUtility::MoveCameraToWorldScenePosition({5, 6}, 1);
    Arrive(SceneType::WorldScene);
    const auto* const target =
        FindInBundle<Counted<MoveWorldCameraToEvent>>(errand, ConstantDefine::EnterWorldSceneTargetPosition);
    ASSERT_NE(target, nullptr);
    EXPECT_EQ((*target)->TargetPos, WorldMapPosition(Kingdom::Id, 5, 6));
    // The target travels in the bundle, so no move event is sent on top of it.
    EXPECT_THAT(moves, IsEmpty());

    LookAt(Home());
    WorldSceneUtility::MoveCameraToWorldScenePosition({0, 5, 6}, 1);
    WorldSceneUtility::FollowTroop(7, 0.5f);
    WorldSceneUtility::BuildWorldBuildingByGold(3, 4, nullptr, nullptr, 10, false);
    WorldSceneUtility::BuildWorldBuildingByGold(nullptr, nullptr, 10, true);
    // The build events arrive within the calls, while the follow event waits until Settle.
    EXPECT_THAT(builds, ElementsAre(30, -10));
    EXPECT_THAT(follows, IsEmpty());
    Settle();
    EXPECT_THAT(moves, ElementsAre(Kingdom::Id));
    EXPECT_THAT(follows, ElementsAre(7));
}

TEST_F(WaysToTheMap, ATroopCanBeFollowedFromThePort) {
    WorldSceneUtility::FollowTroop(7, 0.5f);
    ASSERT_TRUE(world.PumpUntil([this] { return errand != nullptr; }));
    const auto* const troop =
        FindInBundle<Counted<MarchFollowEvent>>(errand, ConstantDefine::EnterWorldSceneFollowTroop);
    ASSERT_NE(troop, nullptr);
    EXPECT_EQ((*troop)->TroopID, 7);
    Arrive(SceneType::WorldScene);
}

TEST_F(WaysToTheMap, LeavingTheSceneClosesTheViewAndEmptiesTheStores) {
    WorldSceneUtility::ShowBuildingList({}, WorldMapPosition(3, 4), true);
    Arrive(SceneType::WorldScene);
    EXPECT_NE(FindInBundle<GuildBuildingListInitData>(errand, ConstantDefine::EnterWorldSceneShowBuildingList),
              nullptr);
    const auto& clears = Record<MarchDeleteAllEvent>();
    LookAt(Home());
    // The viewed tiles and this troop fill the stores first, so that finding them empty later
    // means something.
    Hear(MapNotices::Troop(9001, {1, 1}, {2, 2}));

    Scenes().LoadScene(SceneType::MainScene);
    ASSERT_TRUE(world.PumpUntil([&] { return !clears.empty(); }));  // the port itself needs the whole client
    Settle();
    EXPECT_FALSE(Realm().IsWatching(OnServer()));
    EXPECT_EQ(Map().FreeTileCount(), MapInfo::ReservedTileCount);
    EXPECT_TRUE(World().MarchModelInst().MarchDict().empty());
    EXPECT_EQ(clears.size(), 1u);
    LookAt(Home());
    EXPECT_EQ(Map().GetTileInfoAt(Home().x, Home().y)->UpdateTime, 1);
}

}  // namespace
}  // namespace Standin

/*
 * Checks that the throne, the scenery and the camera rig of the world map are loaded once, are
 * kept as inactive surviving objects, and go when the game returns to its first scene or the
 * manager is reset. The fixture writes the preload data and the assets it names into a
 * LoadingWorld, so that a test can break one and mend it. The tests run the manager's Initialize
 * as a routine, step the world and count the surviving roots.
 */
#include "world/scene/entry/WorldSceneSharedResourceManager.h"

#include "resources/loading/LoadingWorld.h"
#include "world/scene/entry/StaticObjectInWorldController.h"
#include "world/scene/entry/WorldMapCameraController.h"
#include "world/scene/entry/WorldMapPreloadData.h"

namespace {

using Utility::Scene::SceneType;

class SharedResources : public testing::Test {
protected:
    void SetUp() override {
        world.Write(WorldMapPreloadData::Path, R"({
            "worldMapData": "Kingdom.map", "empireObject": "Throne.prefab", "staticObjectController": "Scenery.prefab",
            "worldSceneCamera": "Rig.prefab"})");
        world.Write("Kingdom.map", "size 1200 1200");
        world.Write("Throne.prefab", R"({"name": "Throne"})");
        world.Write("Rig.prefab", R"({"name": "Rig", "children": [{"name": "Camera", "components": {"Camera": {}}}],
            "components": {"FollowCameraGridsProcessor": {},
                           "WorldMapCameraController": {"mainCamera": "@Camera", "cameraTranslateTransform": "@"}}})");
        WriteScenery();
    }
    // Apart from SetUp because one test overwrites this asset with broken text and calls this to
    // mend it.
    void WriteScenery() {
        world.Write("Scenery.prefab", R"({"name": "Scenery",
            "components": {"StaticObjectInWorldController": {"displayRange": [24, 24]}}})");
    }
    Engine::RoutineHandle Start() {
        auto& shared = *WorldSceneSharedResourceManager::Instance();
        return shared.StartRoutine(shared.Initialize());
    }
    // Waits only for the routine to end, which is no proof of success: with broken scenery it ends
    // too, and IsInitialized stays false.
    void Load() {
        const Engine::RoutineHandle loading = Start();
        ASSERT_GE(world.StepsUntil([&] { return loading.IsDone(); }), 0);
    }
    /// How many there are of what is loaded once, in the order of the preload data. The player is to see none.
    std::vector<int> Count() {
        std::vector<int> count;
        for (const char* const name : {"Throne", "Scenery", "Rig"}) {
            count.push_back(0);
            for (const Engine::Transform* const root : world.GetScenes().Surviving().Roots()) {
                if (!root->GetObject().Name().starts_with(name)) continue;
                ++count.back();
                EXPECT_FALSE(root->GetObject().IsActive()) << name;
            }
        }
        return count;
    }

    Utility::Resource::LoadingWorld world;
    const std::vector<int> OneOfEach{1, 1, 1}, Nothing{0, 0, 0};
};

TEST_F(SharedResources, StayUntilTheGameStartsAnew) {
    Load();
    auto& shared = *WorldSceneSharedResourceManager::Instance();
    ASSERT_TRUE(shared.IsInitialized()) << testing::PrintToString(world.complaints);
    EXPECT_EQ(Count(), OneOfEach);
    const int count = shared.ComplectedCount();
    EXPECT_GE(count, 5);
    const auto* const camera = shared.worldMapCameraController.Get();
    // With all in place a second start is done without a single step, and the same count and
    // camera show that nothing was loaded again.
    EXPECT_TRUE(Start().IsDone());
    EXPECT_EQ(shared.ComplectedCount(), count);
    EXPECT_EQ(shared.worldMapCameraController, camera);

    world.GoTo(SceneType::InitialScene);
    EXPECT_EQ(Count(), Nothing);
    EXPECT_FALSE(shared.IsInitialized());
    Load();
    EXPECT_EQ(Count(), OneOfEach);
}

TEST_F(SharedResources, AResetStopsALoadAndFreesWhatIsThere) {
    auto& shared = *WorldSceneSharedResourceManager::Instance();
    Start();
    ASSERT_GE(world.StepsUntil([&] { return bool(shared.worldMapCameraController); }), 0);
    // Makes sure that the reset meets a load that is still under way, with the camera there
    // already.
    ASSERT_FALSE(shared.IsInitialized());
    shared.Reset();
    // Gives a routine that survived the reset time to put something back; the zeros show that none
    // did.
    world.Skip(1);
    EXPECT_EQ(Count(), Nothing);
    Load();
    EXPECT_EQ(Count(), OneOfEach);
}

TEST_F(SharedResources, WhatCouldNotBeLoadedIsTriedAgain) {
    world.Write("Scenery.prefab", "{");
    Load();
    auto& shared = *WorldSceneSharedResourceManager::Instance();
    EXPECT_FALSE(shared.IsInitialized());
    EXPECT_TRUE(shared.worldMapCameraController) << "the map can be shown without its scenery";
    WriteScenery();
    // The second load must add the scenery without doubling the throne and the rig.
    Load();
    EXPECT_TRUE(shared.IsInitialized());
    EXPECT_EQ(Count(), OneOfEach);
}

}  // namespace

// The shared map as a player uses it: all ways lead through the widgets and the sea. `scripts/tour` takes a picture at
// each stop.

#include "base/screens/hud/PortScreen.h"
#include "core/memory/PoolCensus.h"
#include "player/system/PlayerSystem.h"
#include "startup/TakePicture.h"
#include "world/WorldSceneUtility.h"
#include "world/scene/entry/WorldMapCameraController.h"
#include "world/scene/entry/WorldSceneEntry.h"
#include "world/scene/entry/WorldSceneSharedResourceManager.h"
#include "world/scene/placing/WorldMapUiController.h"
#include "world/scene/tiles/WorldMapObject.h"
#include "world/screens/minimap/WorldSceneMiniMapIcon.h"

namespace {

class WorldTourTest : public PortScreen {
protected:
    /// By the button that leads back and forth.
    void ChangeTo(SceneType scene) {
        // Windows from an earlier stop are left first, so that the tap goes to the button of the
        // main screen.
        LeaveWindows();
        Tap(UIName::MainUI, "Scene");
        ASSERT_TRUE(PlayUntil([scene] { return IsIn(scene); })) << testing::PrintToString(world.complaints);
        PlayFor(2);
    }
    // Spreads the way over ten frames of 0.05 seconds, as a finger would. With {400, 200} it moves
    // by {40, 20} a frame, from {640, 300} to {1040, 500}. The two seconds afterwards give the map
    // time to come to rest.
    void DragTheMap(Engine::Vector2 way) {
        auto& input = world.Service<Engine::Input>();
        Engine::Vector2 finger{640, 300};
        input.TouchDown(0, finger);
        world.Step(0.05);
        for (int part = 0; part < 10; ++part) {
            input.TouchMove(0, finger += way / 10);
            world.Step(0.05);
        }
        input.TouchUp(0, finger);
        PlayFor(2);
    }
    /// Everything that could pile up. The map keeps as many tile objects and labels as it ever needed at once, and what
    /// is in sight comes and goes, so those do not count. But all labels must have been given back.
    std::map<std::string, int> Census() {
        // Starts from the counts of the pools, adds the objects of all scenes, inactive ones too,
        // and then takes off again what belongs to tiles and labels. What remains should be equal
        // after equal visits.
        std::map<std::string, int> census = PoolCensus();
        for (const auto& scene : world.GetScenes().All())
            for (const Engine::Transform* const root : scene->Roots()) {
                census["objects"] += int(root->GetObject().GetAllInChildren<Engine::Transform>(Include).size());
                for (const WorldMapObject* const tile : root->GetObject().GetAllInChildren<WorldMapObject>(Include)) {
                    // A tile was counted above with its whole subtree, so the same subtree is
                    // taken off here, and its listeners with it. Ten tiles more or fewer therefore
                    // change nothing.
                    census["objects"] -= int(tile->GetObject().GetAllInChildren<Engine::Transform>(Include).size());
                    census["Listener"] -= ListenersOfTile;
                }
                for (const auto* const map : root->GetObject().GetAllInChildren<WorldMapUiController>(Include))
                    for (const Engine::Canvas* const sheet : {map->nameCanvas.Get(), map->flagCanvas.Get()})
                        for (const Engine::Transform* const label : sheet->GetTransform().Children()) {
                            census["objects"] -=
                                int(label->GetObject().GetAllInChildren<Engine::Transform>(Include).size());
                            // Adds one for a label that is itself switched on. One that is
                            // switched off counts as given back.
                            census["labels in use"] += label->GetObject().IsActiveSelf();
                        }
            }
        return census;
    }
    static constexpr auto Include = Engine::Inactive::Include;
    // Must match the number of listeners that a tile adds to the census. If it does not, the count
    // of "Listener" shifts with the number of tiles: one too few here and ten more tiles look like
    // ten leaked listeners.
    static constexpr int ListenersOfTile = 4;
    // Measures from the point at sea level that the camera looks at to the middle of the player's
    // capital, in units of the scene. It needs the map's camera controller, so call it while the
    // map is open.
    static float DistanceFromHome() {
        const WorldMapPosition home = Get<PlayerSystem>().PlayerPosition().Value();
        return Distance(
            WorldSceneSharedResourceManager::Instance()->worldMapCameraController->CameraForwardHitSeaLevelPosition(),
            WorldSceneUtility::WorldMapIndexToVector3(home.x, home.y, WorldSceneEntry::CapitalSize(), 0));
    }
};

TEST_F(WorldTourTest, TheButtonsLeadToTheMapAndHome) {
    Enter();
    ASSERT_NO_FATAL_FAILURE(ChangeTo(SceneType::WorldScene));
    EXPECT_LT(DistanceFromHome(), 0.01f);
    TakePicture(world, "world-arrived");
    DragTheMap({400, 200});
    // Shows that the drag has really moved the map. Without it, the check after the home button
    // would pass even if that button did nothing.
    EXPECT_GT(DistanceFromHome(), 3);
    TakePicture(world, "world-dragged");
    Tap(UIName::MainUI, "homeBtn");
    EXPECT_LT(DistanceFromHome(), 0.01f);
    ASSERT_NO_FATAL_FAILURE(ChangeTo(SceneType::MainScene));
    TakePicture(world, "world-left");
}

// The trip to the map comes first, so that the way from the ammunition window to the building is
// tried in a port that has been left and entered again.
TEST_F(WorldTourTest, WhoComesHomeIsLedToABuildingThatHeLacks) {
    Enter();
    ASSERT_NO_FATAL_FAILURE(ChangeTo(SceneType::WorldScene));
    ASSERT_NO_FATAL_FAILURE(ChangeTo(SceneType::MainScene));
    Focus(8);
    Tap("Ammunition");
    Tap(UIName::CityWallEmmoUI, "towers");
    Tap("Missile tower");
    Tap("Go there");
    Tap(UIName::TechUpgradeUI, "goBtn");
    EXPECT_TRUE(PlayUntil([] { return IsShown(UIName::CommonBuildingUI); }, 5)) << ShownWindows();
}

TEST_F(WorldTourTest, AnAlienIsFoundBySearchAndTheMinimapLeadsBack) {
    Enter();
    ASSERT_NO_FATAL_FAILURE(ChangeTo(SceneType::WorldScene));
    Tap(UIName::MainUI, "Search");
    Tap("Aliens");
    Tap("Go there");
    PlayFor(2);
    TakePicture(world, "world-search");
    PressBack();
    PlayFor(2);
    // The search must have led away from home, or the minimap's way back would prove nothing.
    EXPECT_GT(DistanceFromHome(), 1);
    Tap("Map");
    PlayFor(1);
    TakePicture(world, "world-minimap");
    // The icon is picked by the name of its object. If none is called "Port", nothing is tapped,
    // and the distance below stays too large.
    for (const auto* const icon : world.GetScenes().FindAll<WorldSceneMiniMapIcon>())
        if (icon->GetObject().Name() == "Port") Tap(icon->GetObject());
    PlayFor(2);
    EXPECT_LT(DistanceFromHome(), 0.01f);
    TakePicture(world, "world-home-again");
}

TEST_F(WorldTourTest, FromTheSecondVisitOnNothingPilesUp) {
    Enter();
    std::vector<std::map<std::string, int>> returns;
    // The first return is not compared, since that visit may fill pools for the first time. The
    // second is the measure for the third and fourth.
    for (int visit = 0; visit < 4; ++visit) {
        ASSERT_NO_FATAL_FAILURE(ChangeTo(SceneType::WorldScene));
        DragTheMap({300, 0});
        ASSERT_NO_FATAL_FAILURE(ChangeTo(SceneType::MainScene));
        // Gives the port time to settle, so that things still on their way out are not counted.
        PlayFor(5);
        returns.push_back(Census());
    }
    EXPECT_EQ(returns[1]["labels in use"], 0);
    // Whole maps are compared, so a kind of object that turns up anew fails as well as a number
    // that has changed.
    EXPECT_EQ(returns[2], returns[1]);
    EXPECT_EQ(returns[3], returns[1]);
}

}  // namespace

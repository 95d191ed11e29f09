#include "world/scene/tiles/WorldMapTouchEventHandler.h"

#include "engine/ui/Text.h"
#include "events/catalogue/WorldMapEvents.h"
#include "render/environment/GlobalEnvironment.h"
#include "services/input/LocalPmCmdEvent.h"
#include "ui/windows/UIManager.h"
#include "world/MapScreen.h"
#include "world/scene/entry/WorldSceneEntry.h"
#include "world/scene/labels/CapitalInfoUi.h"
#include "world/scene/tiles/DynamicObjectInWorldController.h"
#include "world/scene/tiles/WorldMapObject.h"

namespace {

class WorldMapTouch : public MapScreen {
protected:
    // A fatal assertion only leaves the function it stands in. That is why the callers wrap this
    // one in ASSERT_NO_FATAL_FAILURE: without it a test would go on with no port on the map.
    void EnterMap() {
        ASSERT_NO_FATAL_FAILURE(MapScreen::EnterMap());
        ASSERT_TRUE(ObjectAt(Home()));
    }
    WorldSceneEntry& Map() { return *world.GetScenes().FindAll<WorldSceneEntry>().front(); }
    WorldMapObject* ObjectAt(const WorldMapPosition& tile) {
        return Map().dynamicObjectController->GetWorldMapObject(tile.x, tile.y);
    }
    bool HasOwnLabel() {
        const std::string name = Get<PlayerSystem>().PlayerName().Value();
        // Only the end of the label is compared, so anything written before the name does not
        // matter.
        return std::ranges::any_of(world.GetScenes().FindAll<CapitalInfoUi>(), [&name](const CapitalInfoUi* label) {
            return label->nameText->GetText().ends_with(name);
        });
    }
    /// By the ripple of a tap.
    bool IsMarked(const WorldMapPosition& tile) {
        // The ripple is one object below the handler that is moved about and switched on and off,
        // so being there is not enough: it must be active and lie on the middle of just this tile.
        const Engine::Transform* const ripple = Map().touchEventHandler->GetTransform().Find("Tap");
        return ripple && ripple->GetObject().IsActive() && ripple->Position() == MiddleOf(tile, 1);
    }
    /// The first in this row.
    static WorldMapPosition EmptyTileFrom(WorldMapPosition tile) {
        // Walks along the row by rising x. It also stops at a tile the map holds no data for,
        // where TileAt gives null, so the result is either empty or unknown.
        for (const TileInfo* found = TileAt(tile); found && !found->IsEmpty(); found = TileAt(tile)) ++tile.x;
        return tile;
    }
    /// With a finger, where it is on the screen. Then the camera comes to rest.
    void TapTile(const WorldMapPosition& tile) {
        // The point depends on where the camera stands now, so the tile has to be in view before
        // it is tapped.
        const Engine::Vector3 seen = Camera().mainCamera->WorldToScreenPoint(MiddleOf(tile, 1));
        TapScreen({seen.x, seen.y});
    }
};

TEST_F(WorldMapTouch, EachVisitShowsWhatIsThere) {
    ASSERT_NO_FATAL_FAILURE(EnterMap());
    // Whatever was complained about while entering is dropped; only the two visits count.
    world.complaints.clear();
    for (int visit = 0; visit < 2; ++visit) {
        GoTo(SceneType::MainScene);
        GoTo(SceneType::WorldScene);
        EXPECT_TRUE(PlayUntil([this] { return ObjectAt(Home()); }));
    }
    EXPECT_THAT(world.complaints, testing::IsEmpty());
}

TEST_F(WorldMapTouch, ATapGoesToWhatStandsThereOrToTheSea) {
    ASSERT_NO_FATAL_FAILURE(EnterMap());
    // A port covers more than its own tile. The tile one further in x and y still belongs to it,
    // so a tap there has to lead to home and not to the covered tile.
    const WorldMapPosition home = Home(), covered(home.k, home.x + 1, home.y + 1);
    // The camera starts three tiles beside the port; otherwise it might look at home already and
    // the check below would prove nothing.
    Camera().MoveWorldPositionToCenter({home.k, home.x + 3, home.y}, 1);
    world.Step();
    TapTile(covered);
    EXPECT_TRUE(LooksAt(home, WorldSceneEntry::CapitalSize()));
    EXPECT_TRUE(IsShown(UIName::CapitalProfileUI));
    EXPECT_FALSE(HasOwnLabel()) << "the window tells the same";
    EXPECT_FALSE(IsHudShown());
    Utility::UI::UIManager::Instance()->Hide(UIName::CapitalProfileUI);  // it would take the next tap
    EXPECT_TRUE(PlayUntil([this] { return HasOwnLabel() && IsHudShown(); }));
    // The click is given to the sea itself this time. The tile still belongs to the port, so the
    // port's window has to open here too.
    Map().touchEventHandler->OnOceanClick(MiddleOf(covered, 1));  // beside its model
    PlayFor(1);
    EXPECT_TRUE(IsShown(UIName::CapitalProfileUI));
    Utility::UI::UIManager::Instance()->Hide(UIName::CapitalProfileUI);

    const WorldMapPosition sea = EmptyTileFrom({home.k, home.x + 3, home.y});
    TapTile(sea);
    EXPECT_TRUE(LooksAt(sea, 1));
    EXPECT_TRUE(IsMarked(sea));
    EXPECT_THAT(TextsOf(Window(UIName::EmptyTileTapUI)), testing::Contains(sea.ToString()));
    Utility::UI::UIManager::Instance()->Hide(UIName::EmptyTileTapUI);
    // The ripple lasts as long as the window of the empty tile and goes with it.
    EXPECT_FALSE(IsMarked(sea));
    CommonUtility::EventSystem::EventSystem::Instance().SendEvent(ShowOceanClickEffectEvent::Allocate(sea.x, sea.y, 1),
                                                                  true);
    EXPECT_TRUE(IsMarked(sea)) << "a search or a bookmark has led there";

    // An x of -1 lies outside the map. The window was hidden above, so it could only be in sight
    // if this click had opened it.
    Map().touchEventHandler->OnOceanClick({-1, 0, float(home.y)});
    PlayFor(0.5);
    EXPECT_FALSE(IsShown(UIName::EmptyTileTapUI)) << "the map ends there";
}

TEST_F(WorldMapTouch, ATapReachesTheSeaOfAnotherLevelOfQuality) {
    ASSERT_NO_FATAL_FAILURE(EnterMap());
    GlobalEnvironment& environment = *GlobalEnvironment::Instance();
    const auto* const before = environment.NowBaseOceanRTT();
    environment.StartRoutine(environment.OpenOcean(EnvionmentSceneType::BigMap, GameConfig::QuilityLevel::Fastest, ""));
    PlayFor(0.5);
    // Without a real change of the ocean the tap below would only repeat the test above.
    ASSERT_NE(environment.NowBaseOceanRTT(), before);
    const WorldMapPosition home = Home(), sea = EmptyTileFrom({home.k, home.x + 3, home.y});
    TapTile(sea);
    EXPECT_TRUE(LooksAt(sea, 1));
}

// The camera move leaves work waiting in the handler, and the scene is left 0.02 later. If that
// work were still done, the client would enter a kingdom again while it is leaving the map.
TEST_F(WorldMapTouch, AMoveJustBeforeLeavingDoesNotOpenTheViewAgain) {
    ASSERT_NO_FATAL_FAILURE(EnterMap());
    const WorldMapPosition home = Home();
    Camera().MoveWorldPositionToCenter({home.k, home.x + 20, home.y}, 1);
    world.Step(0.02);
    ASSERT_TRUE(Utility::Scene::SceneManager::Instance()->LoadScene(SceneType::MainScene));
    ASSERT_TRUE(PlayUntil([] {
        // Checked each time the condition is asked, not just at the end, so a short return to the
        // map is caught as well. HasFailure ends the wait at the first failure, which keeps the
        // same message from being repeated until the new scene is there.
        EXPECT_EQ(Get<WorldMapSystem>().CurrentKingdom(), -1);
        return HasFailure() || IsIn(SceneType::MainScene);
    }));
}

TEST_F(WorldMapTouch, TheServerIsAskedOnceTheCameraRests) {
    ASSERT_NO_FATAL_FAILURE(EnterMap());
    PlayFor(1);
    // The last position asked for serves as the sign of a request: as long as it stays the same,
    // the server was not asked again.
    const WorldMapPosition start = Get<WorldMapSystem>().LastPosition();
    const auto go = [&](int tiles) {
        Camera().MoveWorldPositionToCenter({start.k, start.x + tiles, start.y}, 1);
        world.Step(0.02);
    };
    go(2);
    PlayFor(1);
    EXPECT_EQ(Get<WorldMapSystem>().LastPosition().x, start.x) << "not far enough";
    // Ten moves of 4 tiles, 0.02 apart, take 0.2 in all. Together they go far beyond the
    // threshold, but the camera never rests long enough, so the request waits for the last one and
    // then asks for start.x + 40 at once.
    for (int tiles = 4; tiles <= 40; tiles += 4) {
        go(tiles);
        EXPECT_EQ(Get<WorldMapSystem>().LastPosition().x, start.x);
    }
    PlayFor(1);
    EXPECT_EQ(Get<WorldMapSystem>().LastPosition().x, start.x + 40);
}

TEST_F(WorldMapTouch, DevelopersTuneItUntilTheFirstWordThatIsNoNumber) {
    ASSERT_NO_FATAL_FAILURE(EnterMap());
    const WorldMapTouchEventHandler& handler = *Map().touchEventHandler;
    const auto type = [](std::vector<std::string> words) {
        CommonUtility::EventSystem::EventSystem::Instance().SendEvent(LocalPmCmdEvent::Allocate("world", words), true);
    };
    // The 5 is taken, then "x" ends the reading. The 0.2 behind it must not slip into either
    // delay, so both keep the values 0.6 and 0.1.
    type({"move", "5", "x", "0.2"});
    EXPECT_EQ(handler.sendReqThreshold, 5);
    EXPECT_EQ(handler.sendDelayWhenHighSpeed, 0.6f);
    EXPECT_EQ(handler.sendDelayWhenLowSpeed, 0.1f);
    // A command without a single word has to be endured as well.
    type({});
    // The first number is the distance and the fourth the speed, so 4 and 20 are expected; the 7
    // is one more than is checked here and must not disturb them.
    type({"move", "4", "1", "0.5", "20", "7"});
    EXPECT_EQ(handler.sendReqThreshold, 4);
    EXPECT_EQ(handler.speedThreshold, 20);
}

}  // namespace

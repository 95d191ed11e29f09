/*
 * Plays the minimap on top of the full map scene: opening it, leaving it by a tap, by going back
 * or by a change of scene, dragging it, and the icons of the alliance. The fixture opens it by its
 * button and finds its camera and icons in the scene. Most checks ask whether the map's camera,
 * surroundings, islands and HUD have been exchanged as a whole, and where the map's camera looks
 * afterwards. One unit of the minimap stands for 60 tiles of the map.
 */
#include "world/screens/minimap/WorldSceneMiniMapUI.h"

#include "alliance/system/GuildSystem.h"
#include "engine/ui/Toggle.h"
#include "render/environment/GlobalEnvironment.h"
#include "render/post/RenderSystem.h"
#include "tables/world/WorldBuildingSettings.h"
#include "tools/standin/rules/alliance/Alliances.h"
#include "tools/standin/rules/alliance/Buildings.h"
#include "tools/standin/rules/world/Kingdom.h"
#include "world/MapScreen.h"
#include "world/scene/entry/StaticObjectInWorldController.h"
#include "world/screens/minimap/WorldSceneMiniMapCameraController.h"
#include "world/screens/minimap/WorldSceneMiniMapIcon.h"
#include "world/screens/minimap/WorldSceneMiniMapSceneObj.h"

namespace {

using Engine::Vector2;
using Engine::Vector3;

class Minimap : public MapScreen {
protected:
    static constexpr UIName Name = UIName::WorldSceneMiniMapUI;

    // The assertion leaves only this method, so callers wrap it in ASSERT_NO_FATAL_FAILURE to stop
    // the test as well.
    void Open() {
        Tap("Map");
        PlayFor(1);
        ASSERT_TRUE(IsShown(Name));
    }
    WorldSceneMiniMapCameraController& Eye() {
        return *world.GetScenes().FindFirst<WorldSceneMiniMapCameraController>();
    }
    /// Those of this kind that can be seen.
    std::vector<WorldSceneMiniMapIcon*> Icons(std::string_view kind) {
        // The kind is the name of the icon's object, compared in full.
        auto icons = world.GetScenes().FindAll<WorldSceneMiniMapIcon>();
        std::erase_if(icons, [kind](const auto* icon) { return icon->GetObject().Name() != kind; });
        return icons;
    }
    Vector2 OnScreen(const Vector3& place) {
        const Vector3 point = Eye().mainCamera->WorldToScreenPoint(place);
        return {point.x, point.y};
    }
};

TEST_F(Minimap, TakesThePlaceOfTheMapUntilATapLeadsBack) {
    ASSERT_NO_FATAL_FAILURE(EnterMap());
    // Five answers fall together in a set: {true} if all hold, {false} if none does. A mixture
    // gives both values and matches neither check, so a half-made exchange is noticed.
    const auto isMapSeen = [] {
        return std::set{
            RenderSystem::GetTargetCamera() == Camera().mainCamera,
            GlobalEnvironment::Instance()->NowSceneType() == EnvionmentSceneType::BigMap,
            WorldSceneSharedResourceManager::Instance()->staticObjectInWorldController->GetObject().IsActive(),
            IsHudShown(), !IsShown(Name)};
    };
    ASSERT_EQ(isMapSeen(), std::set{true});
    ASSERT_NO_FATAL_FAILURE(Open());
    EXPECT_EQ(isMapSeen(), std::set{false});
    for (const char* const icon : {"Here", "Port"}) {
        // An icon at x = 8.5 stands for tile 8.5 * 60 = 510, and 1.5 tiles of deviation are
        // allowed.
        const Vector3 place = Icons(icon).front()->GetTransform().Position();
        EXPECT_NEAR(place.x * 60, Home().x, 1.5) << icon;
        EXPECT_NEAR(place.z * 60, Home().y, 1.5) << icon;
    }

    Tap(Icons("Throne").front()->GetObject());
    PlayFor(1);
    EXPECT_EQ(isMapSeen(), std::set{true});
    EXPECT_TRUE(LooksAt({600, 600}, 1));

    ASSERT_NO_FATAL_FAILURE(Open());
    // Aims a little past the edge of a tile: 8.505 * 60 = 510.3 and 8.005 * 60 = 480.3, which give
    // 510 and 480.
    TapScreen(OnScreen({8.505f, 0, 8.005f}));
    EXPECT_EQ(isMapSeen(), std::set{true});
    EXPECT_TRUE(LooksAt({510, 480}, 1));

    ASSERT_NO_FATAL_FAILURE(Open());
    // Going back chooses no new place, so the map still shows the one tapped before.
    PressBack();
    EXPECT_EQ(isMapSeen(), std::set{true});
    EXPECT_TRUE(LooksAt({510, 480}, 1));
    EXPECT_THAT(world.complaints, testing::IsEmpty());
}

TEST_F(Minimap, WhoeverLeavesTheMapLeavesItToo) {
    ASSERT_NO_FATAL_FAILURE(EnterMap());
    ASSERT_NO_FATAL_FAILURE(Open());
    // Taken before the change of scene, so the same object is asked after leaving and again after
    // the return.
    const auto& islands = WorldSceneSharedResourceManager::Instance()->staticObjectInWorldController->GetObject();
    GoTo(SceneType::MainScene);
    PlayFor(2);
    EXPECT_FALSE(islands.IsActive());
    EXPECT_EQ(GlobalEnvironment::Instance()->NowSceneType(), EnvionmentSceneType::MainScene);
    EXPECT_FALSE(Camera().mainCamera->GetObject().IsActive());
    EXPECT_TRUE(IsHudShown());
    GoTo(SceneType::WorldScene);
    EXPECT_TRUE(islands.IsActive());
    // Coming back from another scene shows the player's home, and the map's camera is the one
    // being rendered again.
    EXPECT_TRUE(LooksAt(Home(), 2));
    EXPECT_EQ(RenderSystem::GetTargetCamera(), Camera().mainCamera);
}

TEST_F(Minimap, ItsSeaGoesWithItAfterAMomentOfAnotherScene) {
    ASSERT_NO_FATAL_FAILURE(EnterMap());
    ASSERT_NO_FATAL_FAILURE(Open());
    auto& scene = world.GetScenes().FindFirst<WorldSceneMiniMapSceneObj>()->GetObject();
    // Off and on again with no frame between; going back afterwards must still restore the
    // surroundings of the map.
    for (const bool isSeen : {false, true}) scene.SetActive(isSeen);
    PlayFor(1);
    PressBack();
    PlayFor(1);
    EXPECT_EQ(GlobalEnvironment::Instance()->NowSceneType(), EnvionmentSceneType::BigMap);
}

TEST_F(Minimap, PointsBecomeTilesInSinglePrecision) {
    ASSERT_NO_FATAL_FAILURE(EnterMap());
    // The product for 10 would be 600, but the conversion ends just below it and drops the
    // fraction, which leaves 599. 10.01 is far enough above to reach 600.
    for (const auto& [point, tile] : {std::pair(10.0f, 599), {10.01f, 600}, {0.0f, 0}}) {
        WorldSceneMiniMapSceneObj::OnPlaneClick({point, 0, point});
        PlayFor(0.2);
        EXPECT_TRUE(LooksAt({tile, tile}, 1)) << point;
    }
}

TEST_F(Minimap, OneFingerDragsItAndLeavesTheMapAlone) {
    ASSERT_NO_FATAL_FAILURE(EnterMap());
    ASSERT_NO_FATAL_FAILURE(Open());
    const Vector2 start{640, 300}, way{-60, -90};
    // The spot of sea under the finger at the start; projecting it again later tells how far the
    // minimap has moved on the screen.
    const Vector3 place = Eye().ScreenPositionToSeaLevelPosition(start);
    auto& input = world.Service<Engine::Input>();
    const auto drag = [&](bool withTwo) {
        Vector2 finger = start;
        // The second finger only rests on the screen and does not move.
        if (withTwo) input.TouchDown(1, {700, 200});
        input.TouchDown(0, finger);
        world.Step();
        for (int part = 0; part < 10; ++part) {
            // Each of the ten parts moves the finger by (-6, -9), and the sum is what the touch
            // reports.
            input.TouchMove(0, finger += way / 10);
            world.Step();
        }
        input.TouchUp(0, finger);
        input.TouchUp(1, {700, 200});
        PlayFor(1);
    };
    drag(true);
    // With two fingers down nothing is dragged, so the spot is still where it was, to within one
    // pixel.
    EXPECT_LT(Distance(OnScreen(place), start), 1);
    drag(false);
    // With one finger the spot follows to (580, 210), to within 20 pixels.
    EXPECT_LT(Distance(OnScreen(place), start + way), 20) << "it stays under the finger";
    EXPECT_TRUE(LooksAt(Home(), 2));
}

TEST_F(Minimap, ShowsTheAllianceToThoseWhoMaySeeIt) {
    ASSERT_NO_FATAL_FAILURE(EnterMap());
    ASSERT_NO_FATAL_FAILURE(Open());
    EXPECT_FALSE(Named(Name, "memberToggle").IsActive());
    PressBack();

    GuildInfo gulls;
    gulls.Name = "Gulls";
    gulls.ShortName = "GULL";
    Get<GuildSystem>().RequestCreateGuild(gulls);
    ASSERT_TRUE(PlayUntil([this] { return Standin::AllianceOf(OnServer()); }));
    for (const std::uint64_t account : {901, 902})
        Standin::AdmitToAlliance(*Standin::AllianceOf(OnServer()), server.PlayerOf(account));
    // Waits for the client's own list, which follows the server's: the founder and the two
    // admitted make three.
    ASSERT_TRUE(PlayUntil([] {
        const auto* const guild = Get<GuildSystem>().GuildInfo();
        return guild && guild->MembersInfo().MemberList.size() == 3;
    }));
    ASSERT_NO_FATAL_FAILURE(Open());
    EXPECT_EQ(Icons("Member").size(), 2) << "without the player himself, who leads it";
    EXPECT_EQ(Icons("Leader").size(), 0);
    // The first tap on the switch hides the icons and the second brings them back.
    for (const int shown : {0, 2}) {
        Tap("Your alliance");
        EXPECT_EQ(Icons("Member").size(), shown);
    }
    const auto& fort = *TableManager::WorldBuildingSettings::Get(100001);
    // Six tiles from home and with room for the fort's size, so that it can be erected there.
    const auto place = Standin::Kingdom::Of(server).FreePlaceNear({Home().x + 6, Home().y, fort.Size});
    Standin::Territory::Mend(
        server, Standin::Territory::Erect(*Standin::AllianceOf(OnServer()), fort, place.x, place.y), fort.HP);
    // The minimap has been open since before the fort was erected, so the icon has to come without
    // reopening.
    EXPECT_TRUE(PlayUntil([this] { return Icons("Fort").size() == 1; })) << "it comes while the player looks";
    Tap("Rich fields");
    EXPECT_FALSE(
        world.GetScenes().FindFirst<WorldSceneMiniMapSceneObj>()->GetTransform().Find("Food")->GetObject().IsActive());
}

}  // namespace

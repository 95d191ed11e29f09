// A player of an alliance places a depot on the shared map and moves his port, with a finger. `scripts/tour` takes
// pictures of it.

#include "alliance/buildings/GuildBuildingSystem.h"
#include "items/ItemSystem.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/Alliance.h"
#include "startup/TakePicture.h"
#include "tables/items/ItemSettings.h"
#include "tools/standin/rules/items/Stock.h"
#include "tools/standin/rules/world/Troops.h"
#include "ui/loading/MaskHolders.h"
#include "world/scene/placing/PlacingScreen.h"

namespace {

// Places things on the world map with a simulated finger and compares where they end up with where
// the finger left them. DragTo finds the screen points of two tiles through OnScreen and moves the
// square from one to the other, after which a tap on OK confirms. The build mode shows the
// outcome: it stays on when OK is tapped over an occupied place, and ends once a free place is
// confirmed, even if the server then refuses. The tests do this with a depot, with a fort and a
// tower from the alliance's window, and with the port itself.
class PlacingTourTest : public PlacingScreen {
protected:
    // The third component of the seen point is its depth, which a touch has no use for.
    static Engine::Vector2 OnScreen(const Engine::Vector3& place) {
        const Engine::Vector3 seen = Camera().mainCamera->WorldToScreenPoint(place);
        return {seen.x, seen.y};
    }
    /// Holds the square and moves it until the middle of its lowest tile lies on this one.
    void DragTo(int x, int y) {
        // A size of 1 asks for the middle of this one tile, whatever the size of the thing being
        // placed.
        const auto middleOf = [](int column, int row) {
            return OnScreen(WorldSceneUtility::WorldMapIndexToVector3(column, row, 1, 0));
        };
        // The finger has to come down where the square is now. Both points are taken before the
        // touch, so they hold as long as the camera keeps still.
        const Engine::Vector2 from = middleOf(Panel().IndexX(), Panel().IndexY()), to = middleOf(x, y);
        auto& input = world.Service<Engine::Input>();
        input.TouchDown(0, from);
        world.Step();
        // The way is split over several frames, so that the game sees a movement and not a jump.
        // From 100 to 200 the finger passes 130 and 160.
        for (const float part : {0.3f, 0.6f, 1.f}) {
            input.TouchMove(0, from + (to - from) * part);
            world.Step();
        }
        input.TouchUp(0, to);
        PlayFor(0.5);
        EXPECT_EQ(Panel().IndexX(), x);
        EXPECT_EQ(Panel().IndexY(), y);
    }
};

TEST_F(PlacingTourTest, ADepotStandsWhereTheGroundAllowsIt) {
    ASSERT_NO_FATAL_FAILURE(EnterMap());
    CreateAllianceWithFort();
    // Entering and founding may have left complaints, and the check at the end is about the
    // placing alone.
    world.complaints.clear();
    const WorldMapPosition fort = Get<GuildBuildingSystem>().GetGuildBuildingInfo(Fort)->Position;
    // Placing starts with the fort in the middle of the view, so the square lies over it and the
    // first OK has to fail.
    Camera().MoveWorldPositionToCenter(fort, 3);
    StartPlacing(Depot);
    PlayFor(0.5);
    TakePicture(world, "placing-refused");
    Tap("OK");
    EXPECT_TRUE(Labels().IsBuildMode()) << "the fort stands there";

    // The server refuses it the first time.
    server.Spoil(Wire::MSG_CL2GS_CONSTRUCT_GUILD_BUILDING_REQUEST::Schema.messageId, Standin::Fault::Refuse);
    // Runs once for the refusal and once for the success, since the HUD and the mask must be
    // released in both cases. The answer is the depot as the client knows it, or null.
    const auto build = [&] {
        DragTo(fort.x - 3, fort.y);
        TakePicture(world, "placing-allowed");
        Tap("OK");
        EXPECT_FALSE(Labels().IsBuildMode());
        EXPECT_TRUE(IsHudShown());
        EXPECT_THAT(WhoHoldsTheMask(), testing::IsEmpty());
        return Get<GuildBuildingSystem>().GetGuildBuildingInfo(Depot);
    };
    EXPECT_FALSE(build());
    // The refused attempt has ended the build mode, so placing must start anew before there is a
    // square to drag.
    StartPlacing(Depot);
    const auto depot = build();
    ASSERT_TRUE(depot);
    EXPECT_EQ(depot->Position, WorldMapPosition(fort.k, fort.x - 3, fort.y));
    EXPECT_THAT(world.complaints, testing::IsEmpty());
}

TEST_F(PlacingTourTest, TheAlliancesWindowLeadsToAFortATowerAndAMine) {
    using namespace Standin;
    constexpr int FoodMine = 2101, MineSize = 3;
    ASSERT_NO_FATAL_FAILURE(Enter());
    CreateAlliance();
    Alliance& gulls = *AllianceOf(OnServer());
    Kingdom& kingdom = Kingdom::Of(server);
    ChangeAllianceFunds(gulls, 100'000);
    PlayFor(1);
    Agree();  // to the good wishes

    // An ASSERT in here leaves just the lambda, which is why the callers wrap it in
    // ASSERT_NO_FATAL_FAILURE.
    const auto build = [&](const char* tab, int kind) {
        LeaveWindows();
        Tap("Alliance");
        Tap("Buildings");
        Tap(tab);
        Tap("Build");
        PlayFor(0.5);
        TakePicture(world, Core::Format("alliance-build-{0}", tab));
        Tap(UIName::GuildBuildingListUI, "pointBtn");
        ASSERT_TRUE(PlayUntil([] { return IsIn(SceneType::WorldScene); }));
        ASSERT_TRUE(PlayUntil([this] { return Labels().IsBuildMode(); }));
        PlayFor(2);
        TakePicture(world, Core::Format("alliance-place-{0}", tab));
        const auto& row = Row(kind);
        const Square place =
            kingdom.FreePlaceNear({Panel().IndexX(), Panel().IndexY(), row.Size}, [&](const Square& site) {
                // The area extends equally far on both sides of the building. With a Size of 3 and
                // an Area of 9 the reach is 3, so a site at 100 claims the tiles 97 to 105.
                const int reach = (row.Area - row.Size) / 2;
                return !kingdom.IsOnForeignGround({site.x - reach, site.y - reach, row.Area}, gulls.Id()) &&
                       (kind == Fort || kingdom.IsInTerritory(site, gulls.Id()));
            });
        // A drag of no length would be a mere tap on the map.
        if (place.x != Panel().IndexX() || place.y != Panel().IndexY()) DragTo(place.x, place.y);
        Tap("OK");
        PlayFor(1);
        MapBuilding* const building = Territory::FindBuilding(gulls, kind);
        ASSERT_TRUE(building) << LastHint();
        // The building gets the full HP of its row from the server's rules directly, so the tour
        // need not wait for fleets to do the work.
        Territory::Mend(server, *building, row.HP);
        PlayFor(1);
        EXPECT_TRUE(Get<GuildBuildingSystem>().GetGuildBuildingInfo(kind));
        TakePicture(world, Core::Format("alliance-built-{0}", tab));
    };
    ASSERT_NO_FATAL_FAILURE(build("Basics", Fort));
    const MapBuilding& fort = *Territory::FindBuilding(gulls, Fort);
    MapField mine;
    mine.isSuper = 1;
    mine.tileId = FoodMine;
    mine.amount = 50'000;
    // Two opposite corners must lie in the territory: for a mine at 50, 60 these are 50, 60 and
    // 52, 62. The fort has to stand by now, as the search starts from it.
    const Square place = kingdom.FreePlaceNear({fort.positionX, fort.positionY, MineSize}, [&](const Square& site) {
        return kingdom.IsInTerritory({site.x, site.y, 1}, gulls.Id()) &&
               kingdom.IsInTerritory({site.x + MineSize - 1, site.y + MineSize - 1, 1}, gulls.Id());
    });
    mine.positionX = place.x;
    mine.positionY = place.y;
    kingdom.Add(mine);
    ASSERT_NO_FATAL_FAILURE(build("Towers", Tower));

    Camera().MoveWorldPositionToCenter({Kingdom::Id, place.x, place.y}, MineSize);
    PlayFor(2);
    // Taken after the camera has come to rest, because the screen point depends on where it looks.
    // The full size gives the middle of the mine, not of its first tile.
    const Engine::Vector2 middle = OnScreen(WorldSceneUtility::WorldMapIndexToVector3(place.x, place.y, MineSize, 0));
    TapScreen(middle);
    TakePicture(world, "alliance-mine");
    EXPECT_THAT(TextsOf(Window(UIName::SuperMineInfoUI)), testing::Contains(testing::HasSubstr("Gulls")));
    Tap(UIName::SuperMineInfoUI, "gatherBtnRoot");
    PlayFor(1);
    Tap(UIName::FleetUI, "ShipButtonText");
    TakePicture(world, "alliance-mine-fleet");
    Tap(UIName::FleetUI, "ConfirmButton");
    PlayFor(1);
    ASSERT_EQ(TroopsOf(OnServer()).size(), 1u);
    EXPECT_EQ(TroopsOf(OnServer()).front()->type, ETroopType::eGATHER_RESOURCE);
    PlayFor(2);
    EXPECT_FALSE(IsShown(UIName::SuperMineInfoUI)) << "the map is free to watch the fleet";
}

TEST_F(PlacingTourTest, ThePortMovesByAnItem) {
    constexpr int Relocation = 27301;
    ASSERT_NO_FATAL_FAILURE(EnterMap());
    // Exactly one, so that the first move uses it up and the second attempt finds none.
    Standin::Give(OnServer(), {{Relocation, 1}});
    PlayFor(0.5);
    const WorldMapPosition home = Get<PlayerSystem>().PlayerPosition().Value();
    WorldSceneUtility::TeleportCapitalTo(home.x, home.y, TableManager::ItemSettings::Get(Relocation), false);
    PlayFor(0.5);
    Tap("OK");
    EXPECT_TRUE(Labels().IsBuildMode()) << "it stands there already";
    DragTo(home.x + 1, home.y);
    TakePicture(world, "placing-port");
    Tap("OK");
    EXPECT_EQ(Get<PlayerSystem>().PlayerPosition().Value(), WorldMapPosition(home.k, home.x + 1, home.y));
    EXPECT_EQ(Get<ItemSystem>().GetItemAmount(Relocation), 0);

    // The port has moved on by one tile, so this is no longer its own position. What is lacking
    // now is the item, and OK ends the build mode with a hint instead of waiting for a better
    // place.
    WorldSceneUtility::TeleportCapitalTo(home.x, home.y, TableManager::ItemSettings::Get(Relocation), false);
    PlayFor(0.5);
    Tap("OK");
    EXPECT_EQ(LastHint(), "This item cannot be used now.");
    EXPECT_FALSE(Labels().IsBuildMode());
}

}  // namespace

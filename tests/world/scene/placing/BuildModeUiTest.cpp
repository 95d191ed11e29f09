/*
 * Choosing a place for a building or a port is tested in two settings. The first fixture drives a
 * bare panel over a made-up sea: it sets a building or an item on a tile and reads the verdict
 * from the colour of the square. The second plays on the real map, where the panel comes with a
 * model, labels, buttons and a camera that follows the finger. Most rules concern the ground that
 * buildings claim around them, so many of the numbers are tiles at the edge of such ground.
 */
#include "world/scene/placing/BuildModeUi.h"

#include "alliance/buildings/GuildBuildingSystem.h"
#include "alliance/system/GuildSystem.h"
#include "core/config/ConstantDefine.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "protocol/messages/Alliance.h"
#include "resources/loading/LoadManager.h"
#include "tables/Formula.h"
#include "tables/base/ResourcePathSettings.h"
#include "tables/items/ItemSettings.h"
#include "tables/world/WorldBuildingSettings.h"
#include "tools/standin/rules/alliance/Alliances.h"
#include "world/scene/placing/MadeUpSea.h"
#include "world/scene/placing/PlacingScreen.h"
#include "world/scene/tiles/DynamicObjectInWorldController.h"
#include "world/scene/tiles/WorldMapObject.h"
#include "world/sync/MapClient.h"

namespace Standin {
namespace {

namespace Say = MapNotices;
using TableManager::WorldBuildingSettings;
using testing::IsEmpty;
using testing::UnorderedElementsAre;

/// A panel without a scene, over a sea with nothing on it but what a test puts there.
class BuildModeChecks : public MapClient {
protected:
    static constexpr int Facility = 100011, Strangers = 901;

    BuildModeChecks() {
        const Engine::SceneObject::Assembly made("Panel");
        _panel = made.Root().Add<BuildModeUi>();
        // The panel is not made from a template, so its image has to be supplied by hand; without
        // it there would be no colour to read.
        _panel->rangeImage = Engine::SceneObject::Create("Square", &made.Root()).Add<Engine::Image>();
    }
    BuildModeUi& Panel() { return *_panel; }
    /// By the colour of the square.
    bool MayConfirm() { return Panel().rangeImage->GetColor().g == 1; }
    // The verdict is read right after the call, with no step between, so the panel has to judge a
    // new place at once.
    bool MayBuild(int buildingId, int x, int y) {
        Panel().SetBuildingSetting(x, y, WorldBuildingSettings::Get(buildingId), nullptr, false, 0);
        return MayConfirm();
    }
    void LogInAsMember() {
        LogIn();
        _guildId = FoundAlliance(OnServer(), "Gulls", "GUL").Id();
        // The alliance is founded on the server while the player is online; after reconnecting,
        // the client knows him as a member.
        Reconnect();
        LookAt({1, 600, 600});
    }
    int OwnGuild() const { return _guildId; }
    // A second notice with the same id and another state changes the building that is already
    // known, which is how a test takes a fort out of service.
    void HearOfBuilding(int buildingId, int x, int y, std::uint64_t id, EWorldBuildingState state) {
        Wire::MSG_GS2CL_GUILD_BUILDING_CHANGE_NOTIFY notice;
        notice.building = std::make_shared<Wire::GuildBuildingPacket>();
        notice.building->constructId = int(id);
        notice.building->areaObjectId = id;
        notice.building->buildingId = buildingId;
        notice.building->level = 1;
        notice.building->state = int(state);
        notice.building->positionX = x;
        notice.building->positionY = y;
        Hear(notice);
        // Lets the news take effect without any time passing.
        world.Step(0);
    }
    std::vector<std::uint64_t> Joined() { return {Panel().TempActiveSet().begin(), Panel().TempActiveSet().end()}; }

private:
    Engine::Ref<BuildModeUi> _panel;
    int _guildId = 0;
};

TEST_F(BuildModeChecks, ABuildingTouchesOwnGroundAndLeavesThatOfOthersAlone) {
    LogInAsMember();
    // A fort at (600, 600) claims the tiles from 596 to 606.
    enum There { Nothing, OwnFort, IdleFort, ForeignFort };
    struct Case {
        const char* name;
        There there;
        int buildingId, x, y;
        bool expected;
    };
    // By these cases a tower claims from 2 tiles below its position to 4 above. At 609 its ground
    // starts at 607, right beside the fort's last tile 606; at 610 there is a gap. At (609, 609)
    // the two meet only at a corner, while (609, 608) shares the row 606. A second fort claims
    // from 4 below its position, so 611 starts at 607 and 610 runs into foreign ground.
    for (const auto& [name, there, buildingId, x, y, expected] : {
             Case{"beside it", OwnFort, Say::Tower, 609, 600, true},
             Case{"a tile further", OwnFort, Say::Tower, 610, 600, false},
             Case{"at its corner", OwnFort, Say::Tower, 609, 609, false},
             Case{"just below the corner", OwnFort, Say::Tower, 609, 608, true},
             Case{"on the fort", OwnFort, Say::Tower, 602, 602, false},
             Case{"beside ground that does not work", IdleFort, Say::Tower, 609, 600, false},
             Case{"a fort needs no ground", Nothing, Say::Fort, 600, 600, true},
             Case{"a fort beside foreign ground", ForeignFort, Say::Fort, 611, 600, true},
             Case{"a fort that reaches into it", ForeignFort, Say::Fort, 610, 600, false},
             Case{"what claims nothing", ForeignFort, Facility, 603, 600, true},
             Case{"what claims nothing, on the fort", ForeignFort, Facility, 602, 600, false},
             Case{"on an island", Nothing, Say::Fort, MadeUpSea::Island.x - 2, MadeUpSea::Island.y, false},
         }) {
        // Each case gets a sea of its own, so what one puts there does not count in the next.
        const MadeUpSea sea(World());
        if (there != Nothing)
            sea.Put(Say::Fort, 600, 600, there == ForeignFort ? Strangers : OwnGuild(), there != IdleFort);
        EXPECT_EQ(MayBuild(buildingId, x, y), expected) << name;
    }

    const MadeUpSea sea(World());
    EXPECT_TRUE(MayBuild(Say::Fort, 600, 600));
    sea.Put(Say::Fort, 600, 600, Strangers);
    // The panel is neither moved nor set again. It has to notice by itself, as time passes, that
    // its place is taken.
    world.Step(0.1);
    EXPECT_FALSE(MayConfirm()) << "others came first, while the square lay still";
}

TEST_F(BuildModeChecks, GoldPaysThePriceThatWasShown) {
    LogInAsMember();
    constexpr int DepotId = 100002;
    const auto &fort = *WorldBuildingSettings::Get(Say::Fort), &depot = *WorldBuildingSettings::Get(DepotId);
    MadeUpSea{World()};
    const Square site = Realm().FreePlaceNear({600, 600, fort.Size});
    // The fort is built on the server and then given its whole HP, so that the depot has ground of
    // its own alliance to stand beside.
    Territory::Mend(server, Territory::Erect(*AllianceOf(OnServer()), fort, site.x, site.y), fort.HP);
    // Sought from the fort's left edge, less the depot's own size, so that both stand side by side
    // if the sea is free there.
    const Square place = Realm().FreePlaceNear({site.x - depot.Size, site.y, depot.Size});
    const int price = Formula::GuildPointToGold(depot.GuildPoint);
    // The player gets exactly the price that the panel is told, so any higher charge would leave
    // him short and nothing would be built.
    Grant({{GoldItem, price}});
    Settle();
    Panel().SetBuildingSetting(place.x, place.y, &depot, nullptr, true, price);
    Panel().OnConfirmClick();
    Settle();
    const auto built = Get<GuildBuildingSystem>().GetGuildBuildingInfo(DepotId);
    ASSERT_TRUE(built) << LastHint();
    EXPECT_EQ(built->Position, WorldMapPosition(Kingdom::Id, place.x, place.y));
}

// A fort needs no ground of its own, so it is only the alliance that is lacking, once before login
// and once after. Confirming must then do nothing and leave the panel open.
TEST_F(BuildModeChecks, WhoHasNoAllianceBuildsNothing) {
    EXPECT_FALSE(MayBuild(Say::Fort, 600, 600)) << "before the game has begun";
    LogIn();
    LookAt({1, 600, 600});
    MadeUpSea{World()};
    EXPECT_FALSE(MayBuild(Say::Fort, 600, 600));
    Panel().OnConfirmClick();
    EXPECT_TRUE(Panel().GetObject().IsActive());
}

TEST_F(BuildModeChecks, APortMayOverlapItsPlaceButNotStay) {
    LogInAsMember();
    LookAt(Home());
    const MadeUpSea sea(World());
    const auto [kingdom, x, y] = Home();
    // The name marks this port as the player's. His own port may be overlapped, unlike the one
    // four tiles to the right.
    sea.PutPort(1, x, y, Get<PlayerSystem>().PlayerName().Value());
    sea.PutPort(2, x + 4, y, "Somebody");
    const auto mayMove = [&](int itemId, int column) {
        Panel().SetTeleportItemSeting(column, y, TableManager::ItemSettings::Get(itemId), false);
        return MayConfirm();
    };
    constexpr int Anywhere = ConstantDefine::TeleportItemId, OnOwnGround = ConstantDefine::TeleportInTerritoryItemId;
    EXPECT_FALSE(mayMove(Anywhere, x));
    EXPECT_TRUE(mayMove(Anywhere, x + 1));
    EXPECT_TRUE(mayMove(Anywhere, x + 2));
    // A port is two tiles wide: at x + 2 it ends on x + 3, just beside the other port, but at x +
    // 3 it would cover x + 4.
    EXPECT_FALSE(mayMove(Anywhere, x + 3));

    EXPECT_FALSE(mayMove(OnOwnGround, x - 2));
    sea.Put(Say::Fort, x - 9, y, OwnGuild());  // claims the tiles up to x - 3
    // The ground ends at x - 3, so a port at x - 2 is just outside. At x - 4 it covers x - 4 and x
    // - 3 and lies wholly within.
    EXPECT_FALSE(mayMove(OnOwnGround, x - 2));
    EXPECT_TRUE(mayMove(OnOwnGround, x - 4));

    const Square place = Realm().FreePlaceNear({x + 10, y, 2});
    const auto& relocation = *TableManager::ItemSettings::Get(Anywhere);
    // He gets gold but not the item, so the move has to be paid for on confirming, after a
    // question that he agrees to.
    Grant({{GoldItem, 1000}});
    Settle();
    Panel().SetTeleportItemSeting(place.x, place.y, &relocation, true);
    Panel().OnConfirmClick();
    Settle();
    Agree();
    EXPECT_EQ(Home(), WorldMapPosition(kingdom, place.x, place.y)) << "he bought it for gold";
}

TEST_F(BuildModeChecks, ABuildingMayJoinOthersToTheFort) {
    LogInAsMember();
    MadeUpSea{World()};
    HearOfBuilding(Say::Fort, 600, 600, 1, EWorldBuildingState::eCOMPLETED);
    HearOfBuilding(Say::Tower, 609, 600, 2, EWorldBuildingState::eCOMPLETED);
    // The first tower claims up to 613 and this one from 621, so a gap parts it from the fort's
    // group.
    HearOfBuilding(Say::Tower, 623, 600, 3, EWorldBuildingState::eCOMPLETED);
    // Far from everything, so what is joined is what already hangs together with the fort: the
    // fort and the tower beside it.
    MayBuild(Say::Tower, 700, 700);
    EXPECT_THAT(Joined(), UnorderedElementsAre(1, 2));
    // At 616 the new tower claims 614 to 620 and closes the gap on both sides, which brings in the
    // third building.
    Panel().OnMove(616, 600);  // between the towers
    EXPECT_THAT(Joined(), UnorderedElementsAre(1, 2, 3));
    // Seven tiles up, its ground starts at 605 while that of the others ends at 604. Touching at a
    // corner joins nothing, just as it allows no building.
    Panel().OnMove(616, 607);  // where they meet at corners only
    EXPECT_THAT(Joined(), UnorderedElementsAre(1, 2));

    // What claims less does not reach, though it is placed on the same tile.
    Panel().OnMove(616, 600);
    MayBuild(100002, 616, 600);
    EXPECT_THAT(Joined(), UnorderedElementsAre(1, 2));
    // Everything hung on this fort. Once it is being rebuilt no tower counts as joined, and the
    // panel must see that without being moved.
    HearOfBuilding(Say::Fort, 600, 600, 1, EWorldBuildingState::eREBUILDING);
    EXPECT_THAT(Joined(), IsEmpty());
}

}  // namespace
}  // namespace Standin

namespace {

// Runs the whole client on the map, where choosing a building also puts a model of it into the
// scene.
class BuildModeOnTheMap : public PlacingScreen {
protected:
    /// What stands on the map beside the server's things.
    std::vector<std::string> Models() {
        std::vector<std::string> names;
        // The server's things carry a WorldMapObject, so whatever is active without one is a model
        // that was put there for placing.
        for (const Engine::Transform* const thing : Map().dynamicObjectController->root->Children())
            if (thing->GetObject().IsActive() && !thing->Get<WorldMapObject>())
                names.push_back(thing->GetObject().Name());
        return names;
    }
};

TEST_F(BuildModeOnTheMap, OnlyTheLatestChoiceHasAModel) {
    ASSERT_NO_FATAL_FAILURE(EnterMap());
    // Now its model takes a while, and must not come after the tower's.
    Utility::Resource::LoadManager::Instance()->UnloadTemplates(FirstLevel(Depot)->ResourcesSetting()->Path);
    StartPlacing(Depot);
    EXPECT_THAT(Models(), testing::IsEmpty());
    // The choice changes while the first model is still loading. After a second both could have
    // arrived, but only the tower may stand there.
    StartPlacing(Tower);
    PlayFor(1);
    EXPECT_THAT(Models(), testing::ElementsAre("AttackTower1"));

    StartPlacing(Depot);
    PlayFor(1);
    EXPECT_THAT(Models(), testing::ElementsAre("AllianceWarehouse1"));
    const Engine::Vector3 place = Panel().GetTransform().Position();
    Labels().MoveBuildModeUiTo(Panel().IndexX() + 2, Panel().IndexY());
    // The newest model is the last child of the root. It has to follow the panel, and a tile is
    // one unit wide: two tiles give x + 2.
    EXPECT_EQ(Map().dynamicObjectController->root->Children().back()->Position().x, place.x + 2);
    Panel().OnCancelClick();
    PlayFor(0.1);
    EXPECT_THAT(Models(), testing::IsEmpty());
}

TEST_F(BuildModeOnTheMap, TheSquareGoesWhereAFingerTapsOrDragsItAndTakesTheMapAlong) {
    ASSERT_NO_FATAL_FAILURE(EnterMap());
    StartPlacing(Tower);
    PlayFor(0.5);
    // The kingdom is set to -1 on both sides of the comparison below, so only the tile counts.
    const WorldMapPosition tapped(-1, Panel().IndexX() + 3, Panel().IndexY() + 3);
    const Engine::Vector3 place = WorldSceneUtility::WorldMapIndexToVector3(tapped.x, tapped.y, 1, 0);
    const Engine::Vector3 seen = Camera().mainCamera->WorldToScreenPoint(place);
    TapScreen({seen.x, seen.y});
    EXPECT_EQ(WorldMapPosition(-1, Panel().IndexX(), Panel().IndexY()), tapped);
    // The tap belongs to the panel while something is being placed and must not also open the
    // window of an empty tile.
    EXPECT_FALSE(IsShown(UIName::EmptyTileTapUI));

    const Engine::Vector3 square = Camera().mainCamera->WorldToScreenPoint(Panel().GetTransform().Position());
    // Ten pixels from the left border, at the height of the square, so the drag goes straight to
    // the side.
    const Engine::Vector2 edge{10, square.y};
    // Taken before the drag, because the same point of the screen shows other water once the
    // camera moves.
    const Engine::Vector3 target = Camera().GetPositionOnOceanFromScreenPosition(edge);
    const auto distance = [&] { return Distance(Camera().CameraForwardHitSeaLevelPosition(), target); };
    const float before = distance();
    auto& input = world.Service<Engine::Input>();
    input.TouchDown(0, {square.x, square.y});
    world.Step();
    input.TouchMove(0, edge);
    // The finger rests at the border from here on. The camera has to go on moving by itself until
    // it is more than a tile nearer to that spot.
    EXPECT_TRUE(PlayUntil([&] { return distance() < before - 1; }));
    input.TouchUp(0, edge);
    // Worked out anew, since the map has moved under the finger. The square must be on the tile
    // that is there now, give or take one.
    const WorldMapPosition held =
        WorldSceneUtility::Vector3ToWorldMapIndex(Camera().GetPositionOnOceanFromScreenPosition(edge));
    EXPECT_NEAR(Panel().IndexX(), held.x, 1);
    EXPECT_NEAR(Panel().IndexY(), held.y, 1);
}

TEST_F(BuildModeOnTheMap, NoLabelLiesOverTheButtons) {
    ASSERT_NO_FATAL_FAILURE(EnterMap());
    StartPlacing(Tower);
    PlayFor(0.5);
    const auto buttons = Panel().GetObject().GetAllInChildren<Engine::Button>();
    ASSERT_EQ(buttons.size(), 2u);
    for (auto* const button : buttons)
        EXPECT_GT(Engine::Canvas::Of(button->GetRect())->GetOrder(), Labels().nameCanvas->GetOrder());
    // The point halfway between both buttons has to lie within five pixels of the square on the
    // screen.
    const Engine::Vector2 middle = (MiddleOf(buttons[0]->GetObject()) + MiddleOf(buttons[1]->GetObject())) / 2;
    const Engine::Vector3 square = Camera().mainCamera->WorldToScreenPoint(Panel().GetTransform().Position());
    EXPECT_LT(Distance(middle, {square.x, square.y}), 5) << "they stand around it";
    Tap(buttons[0]->GetObject());
    EXPECT_FALSE(Labels().IsBuildMode());
}

TEST_F(BuildModeOnTheMap, AWonderNeedsAFort) {
    constexpr int Wonder = 300001;
    ASSERT_NO_FATAL_FAILURE(EnterMap());
    CreateAlliance();
    const auto [kingdom, x, y] = WorldSceneUtility::Vector3ToWorldMapIndex(Camera().CameraForwardHitSeaLevelPosition());
    const MadeUpSea sea(Get<WorldMapSystem>());
    // A depot of his own alliance stands beside the place, so there is ground to build on and the
    // fort is what is lacking.
    sea.Put(Depot, x - 3, y, Get<GuildSystem>().GuildInfo()->GuildId);
    StartPlacing(Wonder, x, y);
    // Confirming is possible here but is answered with a hint, and placing then ends.
    Panel().OnConfirmClick();
    PlayFor(0.2);
    EXPECT_EQ(LastHint(), "Your alliance needs a fort first.");
    EXPECT_FALSE(Labels().IsBuildMode());
}

}  // namespace

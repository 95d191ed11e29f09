/*
 * Marches are fed to the manager as server notices, and the tests look at what it puts into the
 * scene: ships, line, collider and camera target. A notice with a known id must update the march
 * on the map, a new id adds one, and arrival, a removal notice or a general clearing takes it
 * away. The fixture loads the shared scene resources first, because the manager is given the
 * camera that comes with them. The last test plays the same through the whole client, with a real
 * touch on the screen.
 */
#include "world/scene/marches/MarchManager.h"

#include "base/screens/hud/PortScreen.h"
#include "core/types/EnumNames.h"
#include "engine/view/Collider.h"
#include "render/camera/LineRenderAnimatedArrow.h"
#include "ships/scene/models/SpriteShipController.h"
#include "world/fleets/FleetSystem.h"
#include "world/marches/MarchEvents.h"
#include "world/scene/entry/WorldMapCameraController.h"
#include "world/scene/entry/WorldSceneSharedResourceManager.h"
#include "world/scene/marches/MarchController.h"
#include "world/scene/marches/MeshRenderAnimatedArrow.h"
#include "world/sync/MapClient.h"

namespace {

using CommonUtility::EventSystem::EventSystem;
using Engine::Vector3;
using MapNotices::Point;
using testing::IsEmpty;

// The 0.01 holds for the distance over the three axes together. A NaN in the position fails too,
// since it compares false.
MATCHER_P(IsNear, place, "") {
    return Distance(arg, place) < 0.01f;
}

/// A player who looks at his port on the map, where nothing is seen but marches.
class MarchesOnMap : public Standin::MapClient {
protected:
    void SetUp() override {
        MapClient::SetUp();
        auto& shared = *WorldSceneSharedResourceManager::Instance();
        // The routine advances only while the world is pumped. A fatal failure here makes the test
        // framework skip the test body, so no test runs with half-loaded resources.
        const auto loading = shared.StartRoutine(shared.InitializeForNewbie());
        ASSERT_TRUE(world.PumpUntil([&] { return loading.IsDone(); }));
        Camera().cameraTranslateTransform->GetObject().SetActive(true);
        LookAt(Home());

        manager = Engine::SceneObject::Create("Marches").Add<MarchManager>();
        manager->MarchParent = manager->GetTransform();
        manager->CameraController = Camera();
        world.Step();
        Complaints();
    }
    static WorldMapCameraController& Camera() {
        return *WorldSceneSharedResourceManager::Instance()->worldMapCameraController;
    }

    /// Of the player's troop with the same id, with a stack of each of these ships, over a tile in each second.
    static March::Notice NoticeOf(int id, int tiles, const std::vector<int>& ships = {101}) {
        // Passing the absolute value keeps the duration positive when the target lies the other
        // way: -40 tiles also take 40 seconds. With 0 tiles the duration is 0 as well, so a test
        // that needs time under way must set its own.
        auto notice =
            MapNotices::Troop(std::uint64_t(id), Home(), {Home().k, Home().x, Home().y + tiles}, std::abs(tiles));
        auto& troop = *notice.subTroops.emplace_back(std::make_shared<Wire::AreaTroopInfo>());
        troop.playerName = Get<PlayerSystem>().PlayerName().Value();
        troop.troopId = id;
        troop.member = std::make_shared<Wire::TroopMemberInfo>();
        for (const int ship : ships) {
            auto& stack = *troop.member->fleet.emplace_back(std::make_shared<Wire::ShipInfo>());
            stack.nShipId = ship;
            stack.nCount = 1;
        }
        return notice;
    }
    // Only 0.04 seconds pass, so at one tile a second the march has hardly left its start when the
    // test looks at it.
    void Show(const March::Notice& notice) {
        Hear(notice);
        world.Step(0.02);
        world.Step(0.02);
    }
    // Tests rely on the order of the children: the march shown first is at the front, the newest
    // at the back.
    std::vector<MarchController*> Shown() const { return manager->GetObject().GetAllInChildren<MarchController>(); }
    static Vector3 HomeCentre() { return March::Get3DPosition(Home().x, Home().y, 0, 0, 1); }

    Engine::Ref<MarchManager> manager;
};

TEST_F(MarchesOnMap, AColumnUnfoldsBehindItsLeader) {
    Show(NoticeOf(7, 40, {101, 201, 301, 401}));
    ASSERT_EQ(Shown().size(), 1u);
    MarchController& march = *Shown().front();
    const auto& collider = *march.BoxCollider;
    // Four ships stand in three rows, 1.2 apart: the leader alone, then a pair to his left and
    // right, then the fourth on the left of the next row. The order is that of the ships in the
    // notice.
    const std::vector<Vector3> places{
        {0, 0.02f, 0}, {-0.2625f, 0.02f, -1.2f}, {0.2625f, 0.02f, -1.2f}, {-0.2625f, 0.02f, -2.4f}};
    // The way sailed decides how many rows are out, and a row comes as a whole: 1.7 still shows
    // the leader alone, 1.8 adds both ships of the pair. Each row adds 1.5 to the collider, so
    // three rows give 4.5. The last two cases go back towards the start, where the column must
    // fold up again.
    const struct {
        float way;
        std::size_t ships;
        float length;
    } cases[] = {{1.7f, 1, 1.5f}, {1.8f, 3, 3}, {3.5f, 4, 4.5f}, {30, 4, 4.5f}, {2, 3, 3}, {0, 1, 1.5f}};
    for (const auto& [way, ships, length] : cases) {
        SCOPED_TRACE(way);
        march.SetPosition(march.March()->Start3DPos() + Vector3{0, 0, way});
        // A step of no time lets the scene take up the new position without the march sailing on
        // from it.
        world.Step(0);
        std::vector<Vector3> seen;
        for (const auto* const ship : march.GetObject().GetAllInChildren<SpriteShipController>())
            seen.push_back(ship->GetTransform().LocalPosition());
        // This has to stop the test on a mismatch, because the loop below indexes the list up to
        // the expected count.
        ASSERT_EQ(seen.size(), ships);
        for (std::size_t place = 0; place < ships; ++place) EXPECT_THAT(seen[place], IsNear(places[place]));
        EXPECT_FLOAT_EQ(collider.size->z, length);
        // The front edge of the collider stays half a unit ahead of the leader, and it grows
        // backwards only. With a length of 4.5 the centre is at -1.75, so it reaches from 0.5 to
        // -4.
        EXPECT_FLOAT_EQ(collider.center->z + length / 2, 0.5f);
    }
    EXPECT_THAT(Complaints(), IsEmpty());
}

TEST_F(MarchesOnMap, ItSailsAlongItsLineAndTurnsWithNews) {
    Show(NoticeOf(7, 40));
    const MarchController& march = *Shown().front();
    const Engine::Transform& line = march.LineRender()->GetTransform();
    // Ten seconds at a tile a second bring it ten units along z, as the map's y is the scene's z.
    // The check below leaves one unit of slack.
    world.Step(10);
    EXPECT_THAT(march.GetTransform().Position(), IsNear(march.March()->NowPosition(March::s_zOffset)));
    EXPECT_GT(march.GetTransform().Position().z, HomeCentre().z + 9);
    // The line is placed by its middle, 20 units along a way of 40, and lies slightly above the
    // sea.
    EXPECT_THAT(line.Position(), IsNear(HomeCentre() + Vector3(0, 0.075f, 20)));
    // Its local x axis is both turned and stretched: one unit to the right becomes the whole way
    // of 40 along z.
    EXPECT_THAT(line.VectorToWorld(Vector3::Right()), IsNear(Vector3(0, 0, 40)));
    const auto& values = line.GetObject().Get<Engine::Renderer>()->values;
    EXPECT_EQ(values.Number("_Texture2Index"), float(LineRenderAnimatedArrow::ColorIndex::Green));
    EXPECT_NEAR(values.Number("Speed2"), 6, 0.01f);
    using Color = LineRenderAnimatedArrow::ColorIndex;
    // The first notice was for the player's own troop, hence green. Each update below keeps the id
    // and changes the relation, and the colour is read from the renderer found before the loop, so
    // the same line must be recoloured and not replaced.
    for (const auto& [relation, color] : {std::pair(March::MarchRelation::Guild, Color::Orange),
                                          {March::MarchRelation::Enemy, Color::Red},
                                          {March::MarchRelation::Other, Color::Gray}}) {
        manager->UpdateMarch(std::make_shared<March>(NoticeOf(7, 40), relation, 1));
        EXPECT_EQ(values.Number("_Texture2Index"), float(color)) << int(relation);
    }

    // The id is known, so no second march may appear. The references taken above are still used,
    // which proves that the old one turned round.
    Show(NoticeOf(7, -40));
    ASSERT_EQ(Shown().size(), 1u);
    EXPECT_THAT(march.GetTransform().Forward(), IsNear(Vector3(0, 0, -1)));
    EXPECT_THAT(line.VectorToWorld(Vector3::Right()), IsNear(Vector3(0, 0, -40)));
}

TEST_F(MarchesOnMap, OneThatStartsWhereItEndsStaysThere) {
    auto notice = NoticeOf(7, 0);
    // Start and end are the same tile, so the helper gave a duration of 0. With 100 seconds the
    // march is under way but has no direction and no length to divide by.
    notice.duration = 100;
    Show(notice);
    ASSERT_EQ(Shown().size(), 1u);
    EXPECT_THAT(Shown().front()->GetTransform().Position(), IsNear(HomeCentre()));
    const Engine::Transform& line = Shown().front()->LineRender()->GetTransform();
    EXPECT_THAT(line.Position(), IsNear(HomeCentre() + Vector3(0, 0.075f, 0)));
    // The line keeps its place at the start and shrinks to nothing.
    EXPECT_EQ(line.LocalScale().x, 0);
}

TEST_F(MarchesOnMap, ItGoesWhenItArrivesOrTheServerSaysSo) {
    std::vector<std::uint64_t> ended;
    for (const int id : {7, 8, 9}) {
        // The ways are 10, 20 and 30 tiles for 7, 8 and 9, and the same number of seconds, so they
        // would arrive one after another.
        Show(NoticeOf(id, 10 * (id - 6)));
        const auto& march = Shown().back()->March();
        // The id is copied into the callback, but the list is held by reference. All three marches
        // must therefore end before the test body does, which the clearing below sees to.
        march->OnMarchEnd = {manager.Get(), [&ended, id = march->ID] { ended.push_back(id); }};
    }
    manager->OnClickController(*Shown().front());
    ASSERT_EQ(Camera().FollowingTarget(), &Shown().front()->GetTransform());
    // Eleven seconds take 7 past its arrival at 10 and leave 8 and 9 under way. The camera was
    // following 7 and must let go of it.
    for (int second = 0; second < 11; ++second) world.Step(1);
    EXPECT_EQ(Shown().size(), 2u);
    EXPECT_EQ(Camera().FollowingTarget(), nullptr);

    Wire::MSG_GS2CL_AREA_OBJECT_SYNC_REMOVE_NOTIFY gone;
    gone.areaObjId = 9;
    Hear(gone);
    for (int frame = 0; frame < 3; ++frame) world.Step(0.02);
    EXPECT_EQ(Shown().size(), 1u);
    manager->DeleteAllMarch();
    world.Step();
    EXPECT_THAT(Shown(), IsEmpty());
    // Each end is reported once, whatever the cause: 7 arrived, 9 was removed by the server while
    // under way, and 8 went when everything was deleted.
    EXPECT_THAT(ended, testing::ElementsAre(7u, 9u, 8u));
}

TEST_F(MarchesOnMap, TheCameraFollowsATroopAsSoonAsItIsSeen) {
    const auto ask = [](int troop) {
        EventSystem::Instance().SendEvent(MarchFollowEvent::Allocate(troop, 0.5f), true);
    };
    // Nobody has seen troop 8 yet, so the wish is kept. The arrival of 7 must not fulfil it, but
    // that of 8 does.
    ask(8);
    Show(NoticeOf(7, 40));
    EXPECT_EQ(Camera().FollowingTarget(), nullptr);
    Show(NoticeOf(8, 40));
    EXPECT_EQ(Camera().FollowingTarget(), &Shown().back()->GetTransform());
    // This march is already on the map, so the camera turns to it within the event, without a
    // step.
    ask(7);
    EXPECT_EQ(Camera().FollowingTarget(), &Shown().front()->GetTransform());
}

TEST_F(MarchesOnMap, UntilThenItLooksWhereTheTroopMustBe) {
    const auto point = [](int tiles) { return Point(Home().x + tiles, Home().y, 1); };
    // The place is worked out from the share of the way in the event and rounded down to a tile:
    // 0.29 of 20 tiles is 5.8, hence 5. A troop that has arrived is sought at its destination,
    // whatever the share.
    const struct {
        ETroopStatus status;
        int tiles;
    } cases[] = {{ETroopStatus::eAPPROACHING, 5}, {ETroopStatus::eRETURNING, 5}, {ETroopStatus::eARRIVED, 20}};
    for (const auto& [status, tiles] : cases) {
        SCOPED_TRACE(Core::EnumText(status));
        Wire::TroopInfo troop;
        troop.id = 3;
        troop.status = int(status);
        troop.startPoint = point(0);
        troop.destination = point(20);
        // The fleet system alone knows this troop; no march is shown for it, so its status, start
        // and destination are what the camera can go by.
        Get<FleetSystem>().TroopGroupInst().UpdateTroop(3, troop);
        EventSystem::Instance().SendEvent(MarchFollowEvent::Allocate(3, 0.29f), true);
        EXPECT_THAT(Camera().CameraForwardHitSeaLevelPosition(), IsNear(HomeCentre() + Vector3(float(tiles), 0, 0)));
    }
}

/// The whole client.
using MarchesInPlay = PortScreen;

TEST_F(MarchesInPlay, ATapOnItsShipsLetsTheCameraFollow) {
    ASSERT_NO_FATAL_FAILURE(Enter());
    GoTo(SceneType::WorldScene);
    PlayFor(1);
    const WorldMapPosition home = Get<PlayerSystem>().PlayerPosition().Value();
    // Nine tiles in 300 seconds is 0.03 tiles a second, so the ships are still under the finger
    // when the tap is done.
    auto troop = MapNotices::Troop(9000, {home.k, home.x + 3, home.y}, {home.k, home.x + 3, home.y + 9}, 300);
    troop.subTroops.push_back(std::make_shared<Wire::AreaTroopInfo>());
    OnServer().Notify(troop);
    PlayFor(0.5);
    const auto shown = world.GetScenes().FindAll<MarchController>();
    ASSERT_EQ(shown.size(), 1u);
    const WorldMapCameraController& camera = *WorldSceneSharedResourceManager::Instance()->worldMapCameraController;
    const Vector3 seen = camera.mainCamera->WorldToScreenPoint(shown.front()->GetTransform().Position());
    world.Service<Engine::Input>().TouchDown(0, {seen.x, seen.y});
    // Press and release fall into different frames, as with a real finger.
    world.Step();
    world.Service<Engine::Input>().TouchUp(0, {seen.x, seen.y});
    PlayFor(1);
    EXPECT_EQ(camera.FollowingTarget(), &shown.front()->GetTransform());
    EXPECT_THAT(camera.CameraForwardHitSeaLevelPosition(), IsNear(shown.front()->GetTransform().Position()));
    EXPECT_TRUE(PlayUntil([] { return IsShown(UIName::TroopUI); }));
}

}  // namespace

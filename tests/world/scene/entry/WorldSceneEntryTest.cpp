/*
 * Runs the whole client and takes its player between port and map, to check what the map's entry
 * shows, plays, hides and answers. The fixture builds on the port's: EnterMap changes the scene,
 * Map finds the entry, and Shared gives the global manager that holds the map's camera and
 * scenery. Tests then send events through the global event system or change the scene again, and
 * where the answer takes time they let it pass with PlayFor or PlayUntil.
 */
#include "world/scene/entry/WorldSceneEntry.h"

#include "base/screens/hud/PortScreen.h"
#include "core/config/ConstantDefine.h"
#include "engine/device/Sound.h"
#include "engine/device/StoredSettings.h"
#include "events/catalogue/WindowEvents.h"
#include "player/system/PlayerSystem.h"
#include "player/system/PlayerSystemEvents.h"
#include "render/environment/GlobalEnvironment.h"
#include "render/post/RenderSystem.h"
#include "services/settings/GameConfig.h"
#include "tools/standin/rules/social/Mail.h"
#include "ui/messages/MessageBoxManager.h"
#include "world/WorldSceneUtility.h"
#include "world/marches/MarchEvents.h"
#include "world/scene/entry/StaticObjectInWorldController.h"
#include "world/scene/entry/WorldMapCameraController.h"
#include "world/scene/entry/WorldMapPreloadData.h"
#include "world/scene/entry/WorldSceneSharedResourceManager.h"
#include "world/scene/tiles/DynamicObjectInWorldController.h"
#include "world/sync/WorldMapSystem.h"
#include "world/sync/WorldMapSystemEvents.h"

namespace {

using CommonUtility::EventSystem::EventSystem;
using Engine::Vector3;
using testing::ElementsAre;
using testing::IsEmpty;

/// The whole client, whose player goes to the map.
class WorldSceneEntryTest : public PortScreen {
protected:
    void EnterMap() {
        // A fatal failure leaves only this function, so callers wrap EnterMap in the same macro;
        // otherwise they would go on without a map.
        ASSERT_NO_FATAL_FAILURE(Enter());
        GoTo(SceneType::WorldScene);
    }
    /// Also while the map is hidden.
    WorldSceneEntry* Map() {
        // After a visit the scene can stay loaded with its objects inactive, so the search
        // includes those. Null means that there is no such scene or no entry in it.
        if (const Engine::Scene* const scene = world.GetScenes().Find("WorldScene"))
            for (const Engine::Transform* const root : scene->Roots())
                if (auto* const entry = root->GetObject().GetInChildren<WorldSceneEntry>(Engine::Inactive::Include))
                    return entry;
        return nullptr;
    }
    static WorldSceneSharedResourceManager& Shared() { return *WorldSceneSharedResourceManager::Instance(); }
    static WorldMapPosition Home() { return Get<PlayerSystem>().PlayerPosition().Value(); }
    // The place is a corner: the middle of size x size tiles from there must lie within 0.01 of
    // the point on the sea that the camera looks at.
    static bool IsSeen(const WorldMapPosition& place, int size) {
        const Vector3 middle = WorldSceneUtility::WorldMapIndexToVector3(place.x, place.y, size, 0);
        return Distance(Shared().worldMapCameraController->CameraForwardHitSeaLevelPosition(), middle) < 0.01f;
    }
    // Looks through the whole journal, so a test that asks about one visit has to clear it first.
    bool HasMusicBegun() {
        return std::ranges::any_of(world.Service<Engine::SoundEngine>().Journal(), [](const auto& record) {
            return record.what == Engine::SoundRecord::What::Posted && record.name == "BM";
        });
    }
    template <class Event>
    static void Send(Event event) {
        EventSystem::Instance().SendEvent(std::move(event), true);
    }
    /// Answers whether a box was shown.
    bool ConfirmBox() {
        // A box needs some time to appear. If there is one, the tap also sets off what its OK
        // leads to, such as the return to the port.
        PlayFor(0.5);
        if (!Utility::MessageBoxManager::Instance()->IsShowing()) return false;
        Tap("OK");
        return true;
    }
};

TEST_F(WorldSceneEntryTest, ShowsTheOwnPortAndIsHiddenMeanwhile) {
    ASSERT_NO_FATAL_FAILURE(Enter());
    // Complaints from entering the client are dropped, so the last check speaks of the visits
    // alone.
    world.complaints.clear();
    // The second visit finds the map that the first left hidden, and has to bring back view,
    // music, environment and render camera in the same way.
    for (int visit = 0; visit < 2; ++visit) {
        world.Service<Engine::SoundEngine>().ClearJournal();
        GoTo(SceneType::WorldScene);
        EXPECT_TRUE(IsSeen(Home(), WorldSceneEntry::CapitalSize()));
        EXPECT_TRUE(PlayUntil([this] { return HasMusicBegun(); }));
        EXPECT_TRUE(Map()->Initialized());
        EXPECT_EQ(Map()->CurrentKingdomId(), Home().k);
        // Addresses are compared: the entry must refer to the system's own data, not to a copy.
        EXPECT_EQ(Map()->worldMapInfo, &Get<WorldMapSystem>().WorldMapInfo());
        EXPECT_TRUE(Map()->worldMapInfo->CanUseAt(0, 0)) << "it knows the islands";
        EXPECT_EQ(RenderSystem::GetTargetCamera(), Shared().worldMapCameraController->mainCamera.Get());
        EXPECT_EQ(GlobalEnvironment::Instance()->NowSceneType(), EnvionmentSceneType::BigMap);
        EXPECT_TRUE(Shared().staticObjectInWorldController->GetObject().IsActive());

        GoTo(SceneType::MainScene);
        EXPECT_FALSE(Map()->GetObject().IsActive());
        EXPECT_FALSE(Shared().worldMapCameraController->GetObject().IsActive());
        EXPECT_FALSE(Shared().staticObjectInWorldController->GetObject().IsActive());
        EXPECT_NE(RenderSystem::GetTargetCamera(), Shared().worldMapCameraController->mainCamera.Get());
    }
    EXPECT_THAT(world.complaints, IsEmpty());
}

TEST_F(WorldSceneEntryTest, CarriesOutTheErrandsOfTheChange) {
    ASSERT_NO_FATAL_FAILURE(Enter());
    std::vector<std::string> heard;
    EventSystem& bus = EventSystem::Instance();
    // The errands are noticed by the events they send, and the list keeps their order: the follow
    // comes before the teleport.
    bus.RegisterListener<MarchFollowEvent>(
        [&](const MarchFollowEvent& event) { heard.push_back("follow " + std::to_string(event.TroopID)); });
    bus.RegisterListener<TeleportCapitalEvent>(
        [&](const TeleportCapitalEvent& event) { heard.push_back("move to " + std::to_string(event.TargetX)); });
    const WorldMapPosition target(Home().k, 600, 610);
    using Engine::MakeData;
    GoTo(SceneType::WorldScene,
         Utility::Scene::MakeSceneBundle(
             {{std::string(ConstantDefine::EnterWorldSceneTargetPosition),
               MakeData(MoveWorldCameraToEvent::Allocate(target, 4, false))},
              {std::string(ConstantDefine::EnterWorldSceneFollowTroop), MakeData(MarchFollowEvent::Allocate(7, 0.5f))},
              {std::string(ConstantDefine::EnterWroldSceneBuildModeEvent), MakeData(3)},
              {std::string(ConstantDefine::EnterWorldSceneTeleport),
               MakeData(TeleportCapitalEvent::Allocate(9, 9, nullptr, false))}}));
    // The place from the bundle wins over the own port, which a visit without a bundle shows.
    EXPECT_TRUE(IsSeen(target, 4));
    EXPECT_THAT(heard, ElementsAre("follow 7", "move to 9"));
}

TEST_F(WorldSceneEntryTest, AReplayThatWasOpenedOnTheMapLeadsBackToItsReport) {
    ASSERT_NO_FATAL_FAILURE(Enter());
    Wire::BattleReport report;
    report.n64BattleId = 5;
    Standin::SendReport(OnServer(), report);
    // The report needs time to reach the client before the scene changes, since the bundle names
    // it only by its battle id.
    PlayFor(0.5);
    GoTo(SceneType::WorldScene, Utility::Scene::MakeSceneBundle({{"mailBattleID", Engine::MakeData(std::int64_t(5))}}));
    EXPECT_TRUE(PlayUntil([] { return Windows().IsShow(UIName::SystemMailUI); }));
}

TEST_F(WorldSceneEntryTest, AMapThatCannotBeLoadedLeadsBackToThePort) {
    ASSERT_NO_FATAL_FAILURE(Enter());
    // A camera prefab that does not exist makes the loading fail. The broken data has to be in
    // place before the scene changes.
    const auto broken = std::make_shared<WorldMapPreloadData>();
    broken->worldSceneCamera->SetPath("Assets/Nowhere.prefab");
    Shared().worldMapPreloadData = broken;
    GoTo(SceneType::WorldScene);
    ASSERT_TRUE(ConfirmBox());
    ASSERT_TRUE(PlayUntil([] { return IsIn(SceneType::MainScene); }));

    // With the broken data gone the next visit must work and show no box, so the failure may leave
    // nothing behind.
    Shared().worldMapPreloadData = nullptr;
    GoTo(SceneType::WorldScene);
    EXPECT_TRUE(IsSeen(Home(), WorldSceneEntry::CapitalSize()));
    EXPECT_FALSE(ConfirmBox());
}

TEST_F(WorldSceneEntryTest, ATimeOutIsToldOnceAndOnlyOnTheMap) {
    ASSERT_NO_FATAL_FAILURE(EnterMap());
    // Both are sent before the box is answered. The third, sent in the port, must show none.
    for (int time = 0; time < 2; ++time) Send(WorldMapTimeOutEvent::Allocate());
    ASSERT_TRUE(ConfirmBox());
    ASSERT_TRUE(PlayUntil([] { return IsIn(SceneType::MainScene); }));
    Send(WorldMapTimeOutEvent::Allocate());
    EXPECT_FALSE(ConfirmBox());
}

TEST_F(WorldSceneEntryTest, FollowsThePortThatMovesUnlessThePlayerIsElsewhere) {
    ASSERT_NO_FATAL_FAILURE(EnterMap());
    PlayFor(1);  // the view of the kingdom opens
    Get<WorldMapSystem>().RequestWorldMapData(Home());
    const WorldMapPosition target(Home().k, 500, 300);
    // The new place travels in the event, so the camera is compared with target and not with Home.
    const auto move = [&] {
        Send(PlayerWorldPositionChangedEvent::Allocate(target, ETeleportResaon::eTELEPORT_REASON_SPECIFIED));
        PlayFor(0.5);
    };
    Windows().Show(UIName::GoToWorldPositionUI);
    ASSERT_TRUE(PlayUntil([] { return IsShown(UIName::GoToWorldPositionUI); }));
    move();
    // The move closes the window that lay over the map, and the camera goes to the new place.
    EXPECT_FALSE(IsShown(UIName::GoToWorldPositionUI));
    EXPECT_TRUE(IsSeen(target, WorldSceneEntry::CapitalSize()));
    Send(PlayerSystemFlyEvent::Allocate(1, 1));
    EXPECT_TRUE(ConfirmBox());
    EXPECT_TRUE(IsIn(SceneType::WorldScene));

    GoTo(SceneType::MainScene);
    // In the port the same event must not take the player to the map.
    move();
    EXPECT_TRUE(IsIn(SceneType::MainScene));
}

TEST_F(WorldSceneEntryTest, AWindowThatCoversTheScreenHidesTheMap) {
    ASSERT_NO_FATAL_FAILURE(EnterMap());
    // Covered comes first, so the second round shows that both objects return. No time passes in
    // between, so the event must act at once.
    for (const bool isCovered : {true, false}) {
        Send(FullScreenEvent::Allocate(isCovered, false));
        EXPECT_EQ(GlobalEnvironment::Instance()->GetObject().IsActive(), !isCovered);
        EXPECT_EQ(Map()->dynamicObjectController->root->GetObject().IsActive(), !isCovered);
    }
}

TEST_F(WorldSceneEntryTest, WeakDevicesKeepNothing) {
    // The quality has to be set before the map is entered, since it decides whether the map is
    // kept after the visit.
    world.Service<Engine::StoredSettings>().Set(GameConfig::CurrentQualityKey,
                                                std::int32_t(GameConfig::QuilityLevel::Fast));
    ASSERT_NO_FATAL_FAILURE(EnterMap());
    const Engine::Ref<WorldMapCameraController> camera = Shared().worldMapCameraController;
    ASSERT_TRUE(camera);
    GoTo(SceneType::MainScene);
    // The reference empties when its object is destroyed, so the camera is gone and not just
    // hidden. The assertion above makes sure that it held one before.
    EXPECT_FALSE(camera);
    EXPECT_EQ(Map(), nullptr);
    GoTo(SceneType::WorldScene);
    EXPECT_TRUE(IsSeen(Home(), WorldSceneEntry::CapitalSize()));
}

}  // namespace

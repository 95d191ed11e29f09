/*
 * Drives the controller that owns the map's labels, the build panel and the panel of a march. The
 * tests follow the order in which returned labels are lent again, how build mode and the march
 * panel displace each other while windows load, and how the canvases give way to full screen
 * windows. Labels are handled by direct calls, while build mode is mostly opened by events.
 */
#include "world/scene/placing/WorldMapUiController.h"

#include "engine/ui/Canvas.h"
#include "events/catalogue/WindowEvents.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/WorldMap.h"
#include "world/map/MapNotices.h"
#include "world/marches/March.h"
#include "world/marches/MarchEvents.h"
#include "world/scene/marches/MarchController.h"
#include "world/scene/placing/PlacingScreen.h"
#include "world/screens/troops/TroopDetailUI.h"

namespace {

class WorldMapUiControllerTest : public PlacingScreen {};

TEST_F(WorldMapUiControllerTest, LabelsAreLentAgainInTurn) {
    ASSERT_NO_FATAL_FAILURE(EnterMap());
    Engine::Transform& place = Engine::SceneObject::Create("Place").GetTransform();
    const auto lend = [&](float x) {
        place.SetPosition({x, 0, 3});
        AlienInfoUi* const label = Labels().CreateAlienInfoUi(place);
        EXPECT_EQ(label->GetTransform().Position(), place.Position());
        EXPECT_TRUE(label->GetObject().IsActive());
        return label;
    };
    AlienInfoUi *const first = lend(1), *const second = lend(2), *const third = lend(3);
    EXPECT_NE(first, second);
    // Returned in another order than they were made, so that what follows shows that the order of
    // return decides.
    for (AlienInfoUi* const label : {third, first, second}) {
        label->keepHp = true;
        Labels().RecycelGuerrillasInfoUi(*label);
        EXPECT_FALSE(label->GetObject().IsActive());
    }
    // The label that waited longest is gone, so the next loan must pass over it and take first,
    // then second.
    third->GetObject().DestroyNow();
    EXPECT_EQ(lend(4), first);
    // A lent label must not keep the settings of its last use; keepHp was set to true above.
    EXPECT_FALSE(first->keepHp);
    EXPECT_EQ(lend(5), second);
}

TEST_F(WorldMapUiControllerTest, BuildModeOpensWhereItIsAskedForAndStaysOnTheMap) {
    ASSERT_NO_FATAL_FAILURE(EnterMap());
    // Recording has to begin before build mode opens, so that the last entry tells whether the HUD
    // is shown now.
    const auto& hud = RecordHud();
    StartPlacing(Fort, 1199, 700);
    EXPECT_TRUE(Labels().IsBuildMode());
    EXPECT_FALSE(hud.back());
    // The fort is three tiles wide: held on the map it covers 1197 to 1199, and its middle is 1197
    // + 1.5 = 1198.5.
    EXPECT_EQ(Panel().IndexX(), 1197);
    EXPECT_EQ(Panel().GetTransform().Position().x, 1198.5f);
    EXPECT_THAT(TextsOf(Panel().GetObject()), testing::Contains(testing::ContainsRegex("1197.*700")));

    // With y missing, the 5 is not used either and the middle of the view is taken.
    StartPlacing(Tower, 5);
    const WorldMapPosition middle =
        WorldSceneUtility::Vector3ToWorldMapIndex(Camera().CameraForwardHitSeaLevelPosition());
    EXPECT_EQ(Panel().IndexX(), middle.x);
    EXPECT_EQ(Panel().IndexY(), middle.y);
    Labels().MoveBuildModeUiTo(1199, 1199);
    // The tower is two tiles wide, so 1198 is the last row from which it still fits.
    EXPECT_EQ(Panel().IndexY(), 1198);
    Windows().OnEscape();
    EXPECT_FALSE(Labels().IsBuildMode());
    // Opened again so that the tap on a march below meets an open build mode.
    StartPlacing(Tower, 5);

    // A march that is tapped now does not call the player away.
    const WorldMapPosition home = Get<PlayerSystem>().PlayerPosition().Value();
    OnServer().Notify(MapNotices::Troop(9000, {home.k, home.x + 3, home.y}, {home.k, home.x + 3, home.y + 9}, 300));
    ASSERT_TRUE(PlayUntil([this] { return world.GetScenes().FindFirst<MarchController>(); }));
    world.GetScenes().FindFirst<MarchController>()->OnClick();
    EXPECT_TRUE(Labels().IsBuildMode());

    // The panel of a march takes its place, and a later visit begins without it.
    auto notice = MapNotices::Troop(9000, {1, 500, 700}, {1, 512, 718}, 60);
    notice.subTroops.push_back(std::make_shared<Wire::AreaTroopInfo>());
    const auto march = std::make_shared<March>(notice, March::MarchRelation::Enemy, 1);
    Labels().ShowTroopUI(march);
    EXPECT_FALSE(Labels().IsBuildMode());
    EXPECT_TRUE(hud.back());
    // Hidden before the window has finished loading; the second that follows would reveal a window
    // that still opened late.
    Labels().HideTroopUI();
    PlayFor(1);
    EXPECT_FALSE(IsShown(UIName::TroopUI)) << "it was closed while it was loaded";
    Labels().ShowTroopUI(march);
    Windows().Show(UIName::TroopDetailUI, std::make_shared<TroopDetailUI::TroopDetailInitData>(9000, march->TroopList));
    ASSERT_TRUE(PlayUntil([] { return IsShown(UIName::TroopUI) && IsShown(UIName::TroopDetailUI); }));
    // Closing the focus on a march must take the detail window with it, not just the panel.
    Send(TroopFocusUICloseEvent::Allocate());
    EXPECT_FALSE(IsShown(UIName::TroopUI));
    EXPECT_FALSE(IsShown(UIName::TroopDetailUI));
    Labels().ShowTroopUI(march);
    ASSERT_TRUE(PlayUntil([] { return IsShown(UIName::TroopUI); }));
    // The other direction: build mode closes the march panel. It is left open here, so that the
    // return to the map can show that it does not survive the scene.
    StartPlacing(Tower);
    EXPECT_FALSE(IsShown(UIName::TroopUI));
    GoTo(SceneType::MainScene);
    EXPECT_TRUE(PlayUntil([] { return IsHudShown(); }));
    GoTo(SceneType::WorldScene);
    EXPECT_FALSE(Labels().IsBuildMode());
}

TEST_F(WorldMapUiControllerTest, LabelsMakeWayForWindowsThatFillTheScreen) {
    ASSERT_NO_FATAL_FAILURE(EnterMap());
    // Covering comes first and uncovering second, so the second round proves that the canvases
    // come back.
    for (const bool isFull : {true, false}) {
        Send(FullScreenEvent::Allocate(isFull, false));
        for (const auto* const sheet :
             {&Labels().flagCanvas, &Labels().nameCanvas, &Labels().battleInfoCanvas, &Labels().uiCanvas})
            EXPECT_EQ((*sheet)->IsEnabled(), !isFull);
    }
}

}  // namespace

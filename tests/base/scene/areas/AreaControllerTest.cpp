/*
 * Checks how the second area is unlocked: a tap on its marker blocks input, hides the HUD and
 * plays a scene with a ship, and only after that is the server asked. The tests break into this
 * path with a second tap, a silent marker, a lost connection, a change of scene, a refusal and a
 * cutscene. Where they look at the HUD's log it must read false, true, which means hidden once and
 * shown once.
 */
#include "base/scene/areas/UnlockAreaAnimObj.h"
#include "base/scene/buildings/PortScene.h"
#include "engine/input/Fingers.h"
#include "engine/motion/Animator.h"
#include "events/catalogue/CutsceneEvents.h"
#include "protocol/messages/MessageIds.h"

namespace {

using testing::ElementsAre;

/// The second area can be unlocked.
class AreaControllerTest : public PortScene {
protected:
    void SetUp() override {
        Enter();
        SetLevel(1, 2);
        // Recording starts after the port has been entered, so the log holds only what the test
        // itself causes.
        hud = &RecordHud();
    }

    AreaController& Areas() { return *Entry().AreaController(); }
    AreaController::AreaSetting& Area() { return *Areas().areaSettings[0]; }
    bool TakesInput() { return world.Service<Engine::Fingers>().IsEnabled() && !Rig().ignoreUseInput; }
    int CountBases() {
        return int(std::ranges::count_if(Areas().GetTransform().Children(), [](const Engine::Transform* child) {
            return child->Get<BuildingStateController>() != nullptr;
        }));
    }
    static bool IsUnlocked() { return Get<BuildingSystem>().IsAreaUnlocked(2); }

    const std::vector<bool>* hud = nullptr;
};

TEST_F(AreaControllerTest, ATapOnTheMarkerUnlocksTheArea) {
    EXPECT_FALSE(Areas().areaSettings[1]->unlockAnim);
    TapAt(Area().unlockAnim->GetTransform().Position());
    EXPECT_FALSE(TakesInput());
    EXPECT_THAT(*hud, ElementsAre(false));
    const Engine::Transform& ship = Area().shipAnims[0]->GetTransform();
    const Engine::Vector3 berth = ship.Position();
    EXPECT_TRUE(PlayUntil([&] { return Distance(ship.Position(), berth) > 10; }));
    EXPECT_TRUE(IsCentred(ship.Position()));
    // The area is still locked while the ship sails, since the request may go out only at the end
    // of the scene.
    EXPECT_FALSE(IsUnlocked());

    ASSERT_TRUE(PlayUntil(IsUnlocked));
    PlayFor(0.7);
    EXPECT_TRUE(TakesInput());
    EXPECT_THAT(*hud, ElementsAre(false, true));
    EXPECT_FALSE(Area().unlockAnim->IsActive());
    EXPECT_FALSE(Area().Trees->IsActive());
    EXPECT_EQ(CountBases(), 1);
    EXPECT_EQ(Area().areaBase->Get<BuildingStateController>()->CurrentState(), BuildingState::LevelUp);
    EXPECT_TRUE(Space(41).spaceBase->IsActive());
}

TEST_F(AreaControllerTest, InputAndHudComeBackOnceAfterASecondTapAndASilentMarker) {
    // With its animator off the marker cannot play its animation to the end, so the scene has to
    // go on by itself after MarkerPatience.
    Area().unlockAnim->Get<Engine::Animator>()->SetEnabled(false);
    Areas().OnUnlockClick(2);
    PlayFor(1);
    Areas().OnUnlockClick(2);
    PlayFor(5 + AreaController::MarkerPatience);
    EXPECT_TRUE(IsUnlocked());
    EXPECT_TRUE(TakesInput());
    EXPECT_THAT(*hud, ElementsAre(false, true));
}

TEST_F(AreaControllerTest, ACutOrLeavingEndsTheSceneWithoutARequest) {
    Areas().OnUnlockClick(2);
    PlayFor(1);
    server.Cut(OnServer());
    PlayFor(6);
    EXPECT_TRUE(TakesInput());
    EXPECT_THAT(*hud, ElementsAre(false, true));

    Areas().OnUnlockClick(2);
    GoTo(SceneType::WorldScene);
    // Long enough for a scene that had gone on in the background to send its request, which would
    // unlock the area.
    PlayFor(6);
    EXPECT_TRUE(TakesInput());
    EXPECT_FALSE(IsUnlocked());
}

TEST_F(AreaControllerTest, ARefusalBringsTheMarkerBack) {
    server.Spoil(int(EMsgType::MSG_CL2GS_CITY_RECEIVE_AREA_REQUEST), Standin::Fault::Busy);
    Areas().OnUnlockClick(2);
    ASSERT_TRUE(PlayUntil([this] { return hud->size() == 2; })) << "it has been asked for";
    PlayFor(1);
    EXPECT_FALSE(IsUnlocked());
    EXPECT_TRUE(Area().unlockAnim->IsActive());
}

TEST_F(AreaControllerTest, ACutsceneHidesTheMarker) {
    for (const bool isShown : {true, false}) {
        CommonUtility::EventSystem::EventSystem::Instance().SendEvent(CutsceneShowEvent::Alloc(isShown), true);
        // The refresh names the area while the cutscene still runs, and may not bring the marker
        // up against it.
        Areas().RefreshArea({2}, false);
        EXPECT_EQ(Area().unlockAnim->IsActive(), !isShown);
    }
    EXPECT_EQ(world.GetScenes().FindAll<UnlockAreaAnimObj>().size(), 1u);
}

TEST_F(AreaControllerTest, ABaseThatIsQueuedIsNotMadeAgain) {
    Get<BuildingSystem>().SendUnlockArea(2);
    PlayFor(0.5);
    Area().areaBase->DestroyNow();
    // No frame runs between these calls, so after the first of them the base is queued but not yet
    // there. A refresh that took it for missing would order another, up to three in all.
    for (const bool playAreaEffect : {false, false, true}) Areas().RefreshArea({}, playAreaEffect);
    PlayFor(0.5);
    EXPECT_EQ(CountBases(), 1);
    EXPECT_EQ(Area().areaBase->Get<BuildingStateController>()->CurrentState(), BuildingState::Idle);
}

}  // namespace

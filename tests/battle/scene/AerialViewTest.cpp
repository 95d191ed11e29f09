/*
 * Plays through the aerial view as a client of a running game: a tap on an enemy ship shows the
 * search ring, a tap on nothing removes it, and once the battle runs a tap has no such effect. A
 * second test holds down a ship card while the connection is lost and renewed, and compares the
 * figures before and after.
 */
#include "battle/scene/BattleClient.h"
#include "battle/scene/views/buildings/BuildingUnitClient.h"
#include "battle/screens/hud/BattleShipView.h"
#include "battle/screens/setup/AerialViewController.h"
#include "events/catalogue/StageEvents.h"
#include "render/effects/ExplosionController.h"
#include "render/post/RenderSystem.h"
#include "startup/TakePicture.h"

namespace {

struct AerialView : BattleClient {};

TEST_F(AerialView, ThePlayerScoutsAnEnemyAndSetsSail) {
    Command("pm passpvestage 1");
    EnterStage(2);
    AerialViewController* view = nullptr;
    // The predicate stores what it finds, so view is set as soon as the wait succeeds.
    ASSERT_TRUE(PlayUntil([&] { return (view = world.GetScenes().FindFirst<AerialViewController>()) != nullptr; }));
    const auto tap = [&](BaseVisibleUnit* unit) {
        // The event goes straight to the listeners, so neither touches nor colliders take part
        // here.
        CommonUtility::EventSystem::EventSystem::Instance().SendEvent(OnAerialViewUnitClicked::Alloc(unit), true);
        world.Step(30);
    };
    for (const auto* const building : world.GetScenes().FindAll<BuildingUnitClient>()) {
        const auto* const model = building->GetObject().GetInChildren<ExplosionController>();
        ASSERT_TRUE(model);
        EXPECT_EQ(model->GetTransform().WorldScale(), building->GetTransform().WorldScale()) << "as large as its place";
    }
    const auto rings = [&] { return world.GetScenes().FindObject("SearchRing") != nullptr; };
    // 60 frames of 0.05 seconds make 3 seconds. Measured earlier, the units would still be moving
    // across the screen.
    for (int frame = 0; frame < 60; ++frame) world.Step(0.05);  // the camera glides there
    BaseVisibleUnit* enemy = nullptr;
    for (auto* const unit : world.GetScenes().FindAll<BaseVisibleUnit>()) {
        if (!unit->Unit() || !unit->Unit()->AsTarget()) continue;  // planes wait out of sight
        // Viewport coordinates run from 0 to 1 across the screen, and z is positive before the
        // camera. A unit at x = 0.8 is on the screen but still fails, because the report covers
        // that side.
        const auto seen = RenderSystem::GetTargetCamera()->WorldToViewportPoint(unit->GetTransform().Position());
        EXPECT_TRUE(seen.x > 0 && seen.x < 0.72f && seen.y > 0.2f && seen.y < 0.9f && seen.z > 0)
            << unit->Unit()->Name() << " is out of sight or behind the scout's report";
        if (unit->Unit()->AsShip()) enemy = unit;
    }
    ASSERT_TRUE(enemy);
    tap(enemy);
    EXPECT_TRUE(rings());
    TakePicture(world, "AerialView");
    tap(nullptr);
    EXPECT_FALSE(rings());

    view->StartBattle();
    EXPECT_TRUE(PlayUntil([this] { return Battle().IsBattling(); }));
    tap(enemy);
    EXPECT_FALSE(rings()) << "a tap in the battle does not scout";
}

TEST_F(AerialView, ACardThatIsHeldThroughALostConnectionStillTellsThePowerOfItsFleet) {
    EnterStage(1);
    const Engine::SceneObject& window = Await(UIName::BattleInputUI);
    PlayFor(1);
    const auto cards = RowsOf<BattleShipView>(window);
    const auto powers = TextsOf(cards, "figure");
    // Figures that are 0 from the start would pass the comparison at the end without proving
    // anything.
    EXPECT_THAT(powers, testing::Each(testing::Ne("0")));
    Engine::Hand mouse;
    mouse.Press(MiddleOf(*cards.front()));
    // The connection goes while the button is still down. The cards found before are read again
    // afterwards, so they have to outlive it.
    Reconnect();
    PlayFor(1);
    mouse.Lift(MiddleOf(*cards.front()));
    PlayFor(1);
    EXPECT_EQ(TextsOf(cards, "figure"), powers);
}

}  // namespace

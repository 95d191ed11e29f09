/*
 * Drives the views of ships through the units they are bound to and reads the outcome off the
 * scene: place, heading, colour, materials, guns and effects. A test shows a launched unit through
 * a model template, then changes the unit's transform or data and sends the logic event that makes
 * the view look at them, so the data has to be set before the event. Time passes in two ways:
 * calling OnUpdate by hand moves one view by an exact amount, while StepEngine and Skip run the
 * engine, which models and effects need before they can be found.
 */
#include "battle/scene/views/ships/ShipClient.h"

#include "battle/ai/BaseShipAI.h"
#include "battle/navigation/ShipCrowdAgent.h"
#include "battle/scene/BattleUnitEvents.h"
#include "battle/scene/views/ships/BattleShipClient.h"
#include "battle/scene/views/ships/ShipViews.h"
#include "battle/scene/views/ships/SubmarineClient.h"
#include "battle/units/ships/BaseShip.h"
#include "engine/view/Collider.h"
#include "engine/view/MeshRenderer.h"
#include "events/catalogue/BattleSceneEvents.h"

namespace {

using namespace GameLogic;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::UnorderedElementsAre;

// Seen from the escort the enemy lies at +20 in x and -10 in z, the direction the stage test
// expects a ship to face.
struct ShipClients : ShipViews {
    Handle<IUnit> escort = Launch(Escort, CampType::Attacker, {10, 0, 20});
    Handle<IUnit> enemy = Launch(Sub, CampType::Defender, {30, 0, 10});
};

TEST_F(ShipClients, TheyComeNearerToTheMiddleOfTheLastFivePlaces) {
    auto& view = ShowAs<ShipClient>("Ship/ds_Battle", *escort);
    const Engine::Transform& place = view.GetTransform();
    EXPECT_EQ(place.Position(), Engine::Vector3(10, 0, 20));
    struct Case {
        std::vector<float> steps;  // to the north
        float goal;
    };
    // From z = 20 the five steps have their middle at 23, so 0.2 s leads to 20 + 3 * 0.2 = 20.6.
    // Then 26 pushes 21 out, the middle of 22 to 26 is 24, and the view reaches 20.6 + 3.4 * 0.2 =
    // 21.28. The case without steps keeps the goal of 24.
    for (const Case& c : {Case{{21, 22, 23, 24, 25}, 23}, Case{{26}, 24}, Case{{}, 24}}) {
        const float before = place.Position().z;
        for (const float z : c.steps) {
            escort->Transform().SetPosition({10, 0, z});
            // An update of no time lets the view take in each place without moving, which the
            // expected value relies on as it starts from the place before the steps.
            view.OnUpdate(0);
        }
        view.OnUpdate(0.2f);
        EXPECT_NEAR(place.Position().z, before + (c.goal - before) * 0.2f, 1e-4f);
    }
    for (int frame = 0; frame < 100; ++frame) view.OnUpdate(0.2f);
    EXPECT_NEAR(place.Position().z, 24, 0.05f);
}

TEST_F(ShipClients, TheyTurnToTheirWayAndNeverPastIt) {
    auto& view = ShowAs<ShipClient>("Ship/ds_Battle", *escort);
    // The turns between these headings are 170, 90 and about 180 degrees; for the last one either
    // way round is as short, so the check below looks at the size of the angle alone.
    for (const float heading : {90.0f, 260.0f, 350.0f, 170.0f}) {
        const Engine::Vector3 way = Engine::Quaternion::Euler({0, heading, 0}) * Engine::Vector3::Forward() * 1000;
        const Engine::Vector3 from = view.GetTransform().Position();
        // Five places replace all that the view remembers of the last heading. They differ by at
        // most 4 units in 1000, which bends the way by less than a quarter of a degree.
        for (int step = 0; step < 5; ++step)
            escort->Transform().SetPosition({from.x + way.x + float(step), 0, from.z + way.z}), view.OnUpdate(0);
        float left = 360;
        for (int frame = 0; frame < 200; ++frame) {
            // At this step 200 frames are 0.02 s, in which the view covers about 20 of the 1000
            // units. It therefore has to turn almost on the spot, and its goal stays far ahead.
            view.OnUpdate(0.0001f);
            // The remainder folds the difference into -180 to 180: heading 350 seen from 10
            // degrees gives -20, not 340.
            const float angle = std::remainder(heading - view.GetTransform().EulerAngles().y, 360.0f);
            EXPECT_LE(std::abs(angle), left + 0.05f);
            left = std::abs(angle);
        }
        EXPECT_LT(left, 1) << heading;
    }
}

TEST_F(ShipClients, InAStageTheyTurnToTheirTargetWhileTheyStand) {
    auto& view = ShowAs<ShipClient>("Ship/ds_Battle", *escort);
    BaseShip& ship = *escort->AsShip();
    ship.SpeedDown();
    ship.RecastCrowdAgent()->isNotMove = true;
    // Lets ten seconds pass first, so that what is compared is the heading the view settles on and
    // not one in the middle of a turn.
    const auto heading = [&] {
        for (int frame = 0; frame < 200; ++frame) view.OnUpdate(0.05f);
        return view.GetTransform().Forward();
    };
    const Engine::Vector3 ahead = heading();
    // Outside PVE a target must not change the heading; the same target takes effect once the
    // module is switched to PVE below.
    ship.shipAI()->SetAttackTarget(enemy->AsTarget());
    EXPECT_LT(Length(heading() - ahead), 0.01f) << "players' battles leave that to the ships";
    module.SetIsPVE(true);
    EXPECT_LT(Length(heading() - Engine::Normalized(Engine::Vector3{20, 0, -10})), 0.05f);
}

TEST_F(ShipClients, EachCampHasItsColour) {
    for (IUnit* const unit : {escort.Get(), enemy.Get()}) {
        // Both units wear the same model, so a difference in colour can come from their camp
        // alone.
        const auto& view = ShowAs<ShipClient>("Ship/ds_Battle", *unit).GetObject();
        StepEngine(10);
        const Engine::Color color = view.GetInChildren<Engine::MeshRenderer>()->values.GetColor("_Color");
        EXPECT_EQ(color.r > color.b, unit == enemy.Get());
    }
}

TEST_F(ShipClients, ShotsLeaveFromTheSideOfTheTarget) {
    auto& view = ShowAs<ShipClient>("Ship/sub_Battle", *enemy);
    // Before the engine has run there is no model with guns, and the ship's own transform is the
    // answer.
    EXPECT_EQ(view.GetNextFireTransform({}), &view.GetTransform());
    StepEngine(10);
    for (const float side : {-5.0f, 5.0f}) {
        const Engine::Vector3 target = view.GetTransform().ToWorld({side, 0, 3});
        const Engine::Transform* const tube = view.GetNextFireTransform(target);
        // The product is positive when tube and target are on the same side: a target at -5 needs
        // a tube with a negative local x.
        EXPECT_GT(view.GetTransform().ToLocal(tube->Position()).x * side, 0);
    }
    EXPECT_THAT(complaints, IsEmpty());
}

TEST_F(ShipClients, AShipBurnsFromFortyPercentOnAndIsSeenToSink) {
    // Held by a Ref because the view is destroyed within the test, and the Ref then tests as
    // false.
    const Engine::Ref<ShipClient> view = ShowAs<ShipClient>("Ship/worker_Battle", *escort);
    StepEngine(10);
    const auto hit = [&](double hitPoints) {
        escort->AsShip()->UnitInfo()->NowHp = hitPoints;
        escort->OnLogicEvent(LogicEventType::BeAttacked, static_cast<BaseUnit*>(enemy.Get()));
        Skip(0.2);
    };
    // 41 is still above the limit and 40 is on it. The hit at 30 must not light a second fire, as
    // the list would then hold two names.
    hit(41);
    EXPECT_THAT(Effects(), IsEmpty());
    hit(40);
    hit(30);
    EXPECT_THAT(Effects(), ElementsAre("Burning"));

    escort->OnLogicEvent(LogicEventType::IsDead);
    // The unit lets go of its view at once, but after the IsDead event the object stays to be seen
    // sinking: it is still there after 4.2 s and gone after 6.2 s.
    escort->Destroy(false);
    Skip(0.2);
    EXPECT_THAT(Effects(), ElementsAre("Flood"));  // the last hit was a submarine's
    EXPECT_EQ(escort->VisibleUnit(), nullptr);
    Skip(4);
    EXPECT_TRUE(view);
    Skip(2);
    EXPECT_FALSE(view);
}

TEST_F(ShipClients, AShipThatIsTakenAwayGoesAtOnceAndItsViewBeginsAnew) {
    // Counts the events raised when the view takes on a ship, one for each of the two bindings.
    int bars = 0;
    CommonUtility::EventSystem::EventSystem::Instance().RegisterListener<AddPositionSyncEvent>([&] { ++bars; });
    const Engine::Ref<ShipClient> view = ShowAs<ShipClient>("Ship/ds_Battle", *escort);
    StepEngine(4);
    EXPECT_EQ(bars, 1);
    escort->OnLogicEvent(LogicEventType::BeAttacked, static_cast<BaseUnit*>(enemy.Get()));
    escort->Destroy(false);
    const auto next = Launch(Escort, CampType::Attacker, {1, 0, 2});
    // Bound before the engine runs again, so the same view passes from a ship that has been hit
    // and destroyed straight to the next one.
    Bind(*next, *view);
    StepEngine(4);
    EXPECT_EQ(view->baseShip(), next->AsShip());
    EXPECT_EQ(bars, 2);
    // With true the view has no time to sink and is gone within two frames.
    next->Destroy(true);
    StepEngine(2);
    EXPECT_FALSE(view);
}

TEST_F(ShipClients, AShipIsNeitherSeenNorTappedUntilItAppears) {
    escort->UnitInfo()->IsAppear = false;
    escort->SetEnabled(false);
    const auto& view = ShowAs<ShipClient>("Ship/ds_Battle", *escort).GetObject();
    const auto isThere = [&] {
        StepEngine(10);
        const auto* const hull = view.GetInChildren<Engine::Renderer>();
        // A ship counts as unseen when it has no renderer or when its hull is on another layer
        // than the view; the collider must agree in either case.
        const bool isSeen = hull && hull->GetObject().layer == view.layer;
        EXPECT_EQ(view.Get<Engine::Collider>()->IsEnabled(), isSeen);
        return isSeen;
    };
    EXPECT_FALSE(isThere());
    // Moved while unseen, the view must appear exactly here instead of gliding over from where the
    // escort was launched.
    escort->Transform().SetPosition({-7, 0, 3});
    escort->OnLogicEvent(LogicEventType::Appear);
    EXPECT_TRUE(isThere());
    EXPECT_EQ(view.GetTransform().Position(), Engine::Vector3(-7, 0, 3));
}

TEST_F(ShipClients, AStackOfAnotherLevelShowsItsModelAndFiresFromIt) {
    auto& view = ShowAs<ShipClient>("Ship/ds_Battle", *escort);
    const auto shown = [&] {
        StepEngine(10);
        std::vector<const Engine::Mesh*> meshes;
        for (const auto* const piece : view.GetObject().GetAllInChildren<Engine::MeshRenderer>())
            meshes.push_back(piece->mesh.Get().get());
        return meshes;
    };
    // Runs the engine as well, so the model is there when the gun is asked for in the next line.
    const auto before = shown();
    const Engine::Ref<Engine::Transform> gun = view.GetNextFireTransform({});
    // Launch gave the ship level 3. The Update event makes the view read the new level, and the
    // gun of the old model goes with that model.
    escort->AsShip()->UnitInfo()->ShipLevel = 5;
    escort->OnLogicEvent(LogicEventType::Update);
    EXPECT_NE(shown(), before);
    EXPECT_FALSE(gun);
    EXPECT_NE(view.GetNextFireTransform({}), &view.GetTransform());
}

TEST_F(ShipClients, AFinishingBlowIsTold) {
    std::vector<int> told;
    CommonUtility::EventSystem::EventSystem::Instance().RegisterListener<BattleUnitEvent>([&](BattleUnitEvent& event) {
        told = event.Data.PassiveTarget;
        // The attacker is added for each event, so an empty list proves that no event was raised
        // at all.
        told.push_back(event.Data.ActiveTargetID);
    });
    ShowAs<ShipClient>("Ship/ds_Battle", *escort);
    const auto attack = [&] {
        escort->OnLogicEvent(LogicEventType::Attack, static_cast<BaseUnit*>(enemy.Get()));
        StepEngine(2);
    };
    attack();
    EXPECT_THAT(told, IsEmpty());
    // With this damage predicted the next attack counts as the finishing one, and the event names
    // first the target, then the attacker.
    enemy->AsShip()->PredictAttack(escort->AsAttacker(), 1000);
    attack();
    EXPECT_THAT(told, ElementsAre(enemy->Index(), escort->Index()));
}

TEST_F(ShipClients, AShieldLightsOnceAndFadesAfterTheLastHit) {
    const auto dreadnought = Launch(Dreadnought, CampType::Attacker);
    ShowAs<BattleShipClient>("Ship/bt_Battle", *dreadnought);
    StepEngine(10);
    const auto hit = [&](double shield) {
        dreadnought->AsShip()->UnitInfo()->LastShield = shield;
        dreadnought->OnLogicEvent(LogicEventType::BeAttacked, static_cast<BaseUnit*>(enemy.Get()));
        StepEngine(4);
    };
    hit(0);
    EXPECT_THAT(Effects(), IsEmpty());
    // The second hit comes a good second after the first and prolongs the one shield. It is still
    // lit 1.3 s after that hit, fading after 1.6 s and gone 2 s later.
    hit(5);
    Skip(1);
    hit(5);
    Skip(1.3);
    EXPECT_THAT(Effects(), ElementsAre("Shield"));
    Skip(0.3);
    EXPECT_THAT(Effects(), ElementsAre("ShieldEnd"));
    Skip(2);
    EXPECT_THAT(Effects(), IsEmpty());
}

TEST_F(ShipClients, ASubmarineWearsAnotherMaterialWhileItIsUnseen) {
    auto& view = ShowAs<SubmarineClient>("Ship/sub_Battle", *enemy);
    const auto materials = [&] {
        std::set<std::string> names;
        // Collects the names in a set, so a single name means that all renderers wear that
        // material.
        for (const auto* const renderer : view.GetObject().GetAllInChildren<Engine::Renderer>())
            names.insert(renderer->SharedMaterial()->name);
        return names;
    };
    StepEngine(10);
    EXPECT_THAT(materials(), ElementsAre("Dived"));
    // Both changes arrive without a frame between them; the last one has to win, with a single
    // splash.
    for (const bool isSeen : {false, true}) enemy->OnLogicEvent(LogicEventType::ShipStateChanged, BoxingBool{isSeen});
    Skip(0.2);
    EXPECT_THAT(materials(), ElementsAre("Ship"));
    EXPECT_THAT(Effects(), ElementsAre("Splash"));
    EXPECT_THAT(complaints, IsEmpty());
}

}  // namespace

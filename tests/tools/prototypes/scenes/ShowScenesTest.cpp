/*
 * Opens one developer scene per test, lets its time run in chosen portions and checks what the
 * scene's main component then shows. The Step or Pass after opening comes before the component is
 * used. Where time matters, the samples are taken well between two expected changes, so that a
 * frame more or less does not decide the result. Counts are often asserted first, because the
 * loops after them would pass on an empty scene.
 */
#include <map>
#include <set>

#include "engine/view/LineRenderer.h"
#include "tools/prototypes/movement/ShipAITester.h"
#include "tools/prototypes/scenes/effects/OverDrawEffectTest.h"
#include "tools/prototypes/scenes/fight/BattleSceneProcessor.h"
#include "tools/prototypes/scenes/ships/TestMain.h"
#include "tools/prototypes/scenes/ships/TestRotateShip.h"
#include "tools/prototypes/scenes/weapons/Weapon_Laser.h"
#include "tools/workshop/DeveloperScene.h"

namespace {

TEST(ShowScenes, FleetsBeginInTheirPlacesAndFreeze) {
    DeveloperScene world("BattleSceneProcessor");
    world.Step();
    auto& fight = world.The<BattleSceneProcessor>();
    ASSERT_EQ(fight.Units().size(), 100u);
    // Looks the ship up anew on each call and returns a copy of its position, so a value kept from
    // before does not follow the ship.
    const auto placeOf = [&](int ship) { return fight.Units().at(ship).DestSceneObject()->GetTransform().Position(); };
    EXPECT_EQ(placeOf(39).y, 0);
    EXPECT_EQ(placeOf(40).y, -50);
    EXPECT_FALSE(fight.Units().at(49).DestShipAI()->IsEnemy());
    EXPECT_TRUE(fight.Units().at(50).DestShipAI()->IsEnemy());

    fight.ChangeEnableAIState(false);
    const Engine::Vector3 before = placeOf(10);
    world.Pass(1);
    EXPECT_EQ(placeOf(10), before);
    // Moving again shows that the ship stood still because of the switch and not because it had
    // nowhere to go.
    fight.ChangeEnableAIState(true);
    world.Pass(1);
    EXPECT_NE(placeOf(10), before);
}

TEST(ShowScenes, BeamsAreSeenForAPartOfTheirInterval) {
    DeveloperScene world("Weapon_Laser");
    world.Step();
    const auto countBeams = [&] {
        return std::ranges::count_if(world.GetScenes().FindAll<Engine::LineRenderer>(),
                                     [](const Engine::LineRenderer* beam) { return beam->IsEnabled(); });
    };
    world.Pass(3);
    EXPECT_EQ(countBeams(), 0) << "nothing fires by itself";
    world.The<Weapon_Laser>().EnterSimulate();
    world.Pass(0.7);
    world.The<Weapon_Laser>().EnterSimulate();  // the beams of the earlier weapons end
    // Counted from the second EnterSimulate, the samples fall at 0.7, 1.7, 2.7 and 3.7 seconds.
    // With beams lit from 0 to 1.2 and from 2 to 3.2, the first and third see five beams and the
    // others none.
    for (const int beams : {5, 0, 5, 0}) {      // every 2 seconds, for 1.2
        world.Pass(0.7);
        EXPECT_EQ(countBeams(), beams);
        world.Pass(0.3);
    }
}

TEST(ShowScenes, AnEffectIsPlacedEveryHalfSecondAndEnds) {
    DeveloperScene world("OverDrawEffectTest");
    world.Pass(1.7);
    const auto& test = world.The<OverDrawEffectTest>();
    // Placed at 0.5, 1.0 and 1.5 seconds.
    EXPECT_EQ(test.GetObjectCount(), 3);
    world.Pass(10);
    // By 11.7 seconds 23 effects would have been placed, so at most six means that the old ones
    // go.
    EXPECT_LE(test.GetObjectCount(), 6);
}

TEST(ShowScenes, OnlyTheExchangedPartOfAShipShines) {
    DeveloperScene world("TestMain");
    world.Pass(0.2);
    auto& yard = world.The<TestMain>();
    // Collects the names of pieces, not of renderers, so a piece with several shining renderers
    // counts once, and ElementsAre with one matcher below demands exactly one shining name.
    const auto shining = [&] {
        std::set<std::string> names;
        for (const Engine::SceneObject* const piece : yard.getCurrentFullShipList())
            for (const auto* const renderer : piece->GetAllInChildren<Engine::Renderer>())
                if (renderer->SharedMaterial()->Number("_IsFocus") == 1) names.insert(piece->Name());
        names.erase(yard.getCurrentFullShipList().front()->Name());  // the parts are below the body
        return names;
    };
    EXPECT_THAT(shining(), testing::IsEmpty());
    yard.SwitchArmors();
    EXPECT_THAT(shining(), testing::ElementsAre(testing::HasSubstr("ArmourPart")));
    yard.SwitchEngines();
    EXPECT_THAT(shining(), testing::ElementsAre(testing::HasSubstr("EnginePart")));
    yard.SwitchWeapons();
    EXPECT_THAT(shining(), testing::ElementsAre(testing::HasSubstr("MissilesPart")));
    // A second switch goes on to the other kind of weapon, and the missiles must stop shining.
    yard.SwitchWeapons();
    EXPECT_THAT(shining(), testing::ElementsAre(testing::HasSubstr("WeaponPart")));
    yard.ChangePart(4, true);
    EXPECT_THAT(shining(), testing::ElementsAre(testing::HasSubstr("WeaponPart")));
}

TEST(ShowScenes, TheLaidOutShipsStayInSight) {
    DeveloperScene world("ShipsSpawner");
    world.Step();
    std::map<const ShipAITester*, Engine::Vector3> starts;
    for (const auto* const ship : world.GetScenes().FindAll<ShipAITester>())
        starts[ship] = ship->GetTransform().Position();
    ASSERT_EQ(starts.size(), 35u);
    for (int second = 0; second < 8; ++second) {
        world.Pass(1);
        // Measured from each ship's own start, once a second. The ASSERT ends the test at the
        // first ship that strays.
        for (const auto& [ship, start] : starts) ASSERT_LT(Distance(ship->GetTransform().Position(), start), 70);
    }
}

TEST(ShowScenes, TheShipReachesOneMarkerAfterTheOther) {
    DeveloperScene world("TestRotateShip");
    world.Step();
    const auto& ship = world.The<TestRotateShip>();
    int reached = 0;
    // 3000 frames of a sixtieth are 50 seconds.
    for (int frame = 0; frame < 3000; ++frame) {
        const Engine::Vector2 target = ship.TargetPosition();
        world.Step(1.0 / 60);  // it moves by frames, but turns by time
        // A changed target is taken as a marker reached. The target is read before the step, so
        // each change adds one.
        reached += ship.TargetPosition() != target;
    }
    EXPECT_GE(reached, 5);
}

}  // namespace

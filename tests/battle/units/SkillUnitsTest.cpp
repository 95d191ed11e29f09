/*
 * Covers what skills leave on the sea: casts that last for a time and draw ships to them, auras
 * that hang on a cast, and tripwires that send an order when a ship comes near. A cast steps and
 * destroys the auras added to it, so several tests drive OnUpdate() by hand to control the time to
 * the fraction. The lure tests first make the cast the ship's target and then ask for the
 * distance, because arriving changes that target.
 */
#include "battle/ai/BaseShipAI.h"
#include "battle/units/Skirmish.h"
#include "battle/units/records/UnitEvents.h"
#include "battle/units/stage/AuraUnit.h"
#include "battle/units/stage/EventUnit.h"

namespace GameLogic {
namespace {

using testing::ElementsAre;

struct SkillUnits : testing::Test, Skirmish {
    // Casts of 3 seconds, for nobody in particular and for the enemy. Effect 9 costs 1 hit point.
    static constexpr int ForAll = 1, ForEnemies = 2;
    SkillUnits() {
        LoadEffects({"101|13|0|0|0|3|9|0", "9|9|0|0|0|0|0|0"});
        tables.Load<TableManager::SkillSettings>("SkillID|BattleEffectID|Target|Radius", {"1|1|8|8", "2|1|6|8"});
    }

    Handle<EventUnit> Lure(const Vector3& position, IUnit* followed = nullptr) {
        return As<EventUnit>(Create(Cast(ForAll, position, followed)));
    }
    /// Stepped by its parent alone.
    Handle<IUnit> Aura(int skill, IUnit& parent) {
        // Goes through the factories instead of Create(), then hangs on its parent.
        const auto info = module.Context().Make<AuraInfo>();
        info->TableId = skill;
        info->auraEffectId = 9;
        Handle<IUnit> aura(module.UnitFactory().CreateUnit(info, module.SettingFactory().CreateSetting(*info)));
        parent.Add(aura.Get());
        return aura;
    }
    bool HasArrived(EventUnit& lure) {
        Vector3 distance;
        // Arrival is judged for a ship that is heading for the lure, so the target is set first.
        // The range given below is squared.
        ship->OnReceieveEvent(UnitChangeTargetEvent(&lure));
        return lure.CheckDistance(*ship, 20 * 20, distance);
    }

    const Handle<BaseShip> ship = Ship(Dreadnought, CampType::Attacker);
    const Handle<BaseShip> enemy = Ship(Dreadnought, CampType::Defender, {0, 0, 6});
};

TEST_F(SkillUnits, ACastEndsWithItsTimeAndTakesItsAurasAlong) {
    const auto cast = Lure({-30, 0, -30});
    const auto aura = Aura(ForAll, *cast);
    // 30 steps of 0.05 are half of the 3 seconds.
    for (int step = 0; step < 30; ++step) cast->OnUpdate(0.05f);
    EXPECT_NEAR(cast->UnitInfo()->RemainingTimeRate, 0.5f, 1e-5f);
    for (int step = 0; step < 30; ++step) cast->OnUpdate(0.05f);
    // Sixty steps add up to the full time, and the cast still stands. The step after them ends it.
    EXPECT_FALSE(cast->IsDead());
    cast->OnUpdate(0.05f);
    EXPECT_TRUE(cast->IsDead() && cast->IsDestroyed() && aura->IsDestroyed());
}

TEST_F(SkillUnits, ACastRidesOnItsUnitAndEndsWithIt) {
    const auto cast = Lure({}, enemy.Get());
    // Created at the origin, the cast is carried to its unit by the first step.
    Step();
    EXPECT_EQ(cast->unitPosition(), enemy->unitPosition());
    enemy->Destroy(false);
    Step();
    EXPECT_TRUE(cast->IsDestroyed());
}

TEST_F(SkillUnits, AShipThatReachesALureSearchesAnewOrIsHandedOn) {
    // The places lie 2 from the lure.
    const auto far = Lure({3.5f, 0, 0});
    // The nearest place is 1.5 from the ship here and 1.2 for the second lure, so the bound of
    // arrival lies between them.
    EXPECT_FALSE(HasArrived(*far));
    EXPECT_EQ(ship->shipTargetUnit(), far.Get());
    EXPECT_TRUE(HasArrived(*Lure({3.2f, 0, 0})));
    // A lure that follows nobody has nothing to hand on, so the ship is released to search again.
    EXPECT_EQ(ship->shipTargetUnit(), nullptr);
    EXPECT_FALSE(ship->shipAI()->LockTarget);

    const auto marker = Lure({}, enemy.Get());
    EXPECT_TRUE(HasArrived(*marker));
    // A lure on a unit passes the ship on to that unit and locks it.
    EXPECT_EQ(ship->shipTargetUnit(), enemy.Get());
    EXPECT_TRUE(ship->shipAI()->LockTarget);

    // The marker takes no hit, and being fired at only loosens the lock. The target itself stays.
    EXPECT_FALSE(marker->PredictAttack(ship.Get(), 0));
    EXPECT_EQ(ship->shipTargetUnit(), enemy.Get());
    EXPECT_FALSE(ship->shipAI()->LockTarget);
}

TEST_F(SkillUnits, ALureOnLandIsReachedAtTheShore) {
    // Lies 5 inside the island, whose shore is at x = 20, so no ship can come within 2 of it.
    const auto lure = Lure({25, 0, 30});
    ship->Transform().SetPosition({10, 0, 30});
    EXPECT_FALSE(HasArrived(*lure));
    // Half a unit off the shore, though still 5.5 from the lure.
    ship->Transform().SetPosition({19.5f, 0, 30});
    EXPECT_TRUE(HasArrived(*lure));
}

TEST_F(SkillUnits, AnAuraActsOnceInEachPeriodOnItsCamp) {
    // At 9 it is beyond the radius of 8 round the cast, while the enemy at 6 is within.
    const auto outside = Ship(Dreadnought, CampType::Defender, {0, 0, 9});
    const auto hitPoints = [&] {
        return std::array{ship->UnitInfo()->NowHp, enemy->UnitInfo()->NowHp, outside->UnitInfo()->NowHp};
    };
    const auto cast = Lure({});
    const auto both = Aura(ForAll, *cast), hostile = Aura(ForEnemies, *cast);
    // The first 0.05 is not yet a period, and the second completes it.
    both->OnUpdate(0.05f);
    EXPECT_THAT(hitPoints(), ElementsAre(100, 100, 100));
    both->OnUpdate(0.05f);
    EXPECT_THAT(hitPoints(), ElementsAre(99, 99, 100));

    // A long step holds two whole periods but acts once. The other is made up in the next update,
    // even one of no length, and the third finds nothing left.
    hostile->OnUpdate(0.25f);
    EXPECT_THAT(hitPoints(), ElementsAre(99, 98, 100));
    hostile->OnUpdate(0);
    hostile->OnUpdate(0);
    EXPECT_THAT(hitPoints(), ElementsAre(99, 97, 100));
}

TEST_F(SkillUnits, ATripwireFiresOnceAndOnlyForEnemies) {
    std::vector<int> groups;
    module.EventSystem().RegisterListenerWithObject<UnitActionEvent>(
        [&](const UnitActionEvent& order) { groups.push_back(order.GroupId); }, &module);
    const auto tripwire = [&](int group, const Vector3& position) {
        const auto info = Site(Depot, UnitType::OnceUnit, position);
        info->EventInfo.push_back({EventListenerInfo{InvokeEvent::UnitApproach, 0, EventAction::UnitAction, group}});
        return Create(info);
    };
    // Both belong to the defenders. The first has the attacker's ship 3 away and the second has
    // only a ship of its own camp so near.
    const auto nearEnemy = tripwire(1, {0, 0, -3}), nearFriend = tripwire(2, {0, 0, 9});
    // Tripwires look for ships only once minds are awake.
    Think();
    Step(8);
    EXPECT_THAT(groups, ElementsAre(1));
    EXPECT_TRUE(nearEnemy->IsDestroyed());
    EXPECT_FALSE(nearFriend->IsDestroyed());
}

}  // namespace
}  // namespace GameLogic

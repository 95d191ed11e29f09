/*
 * Checks how the buildings of a stage fire, take damage, block the water, shield the main target
 * and fall. The fixture is itself a Skirmish, so each test gets a fresh battle with one attacking
 * ship, puts up the buildings it needs and moves time on with Step. An attack shows at once in
 * PredictedHp and in the list of projectiles, while NowHp changes when the shot arrives. That is
 * why some tests look before a Step and others after it.
 */
#include "battle/ai/IFSMModule.h"
#include "battle/units/Skirmish.h"
#include "battle/units/records/UnitEvents.h"
#include "battle/units/stage/BattleBuilding.h"
#include "battle/units/stage/MainTargetBuilding.h"
#include "battle/units/stage/TargetableBuilding.h"

namespace GameLogic {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;

struct Buildings : testing::Test, Skirmish {
    Buildings() { module.SetIsPVE(true); }

    Handle<TargetableBuilding> Plain(int tower, const Vector3& position = {}) {
        return Build<TargetableBuilding>(tower, tower == Wall ? UnitType::WallUnit : UnitType::TargetableBuilding,
                                         position);
    }
    // The keep has to be registered with the module, and before any Generator is built: a shield
    // looks for its main target and only warns when there is none.
    Handle<MainTargetBuilding> MainTarget() {
        const auto keep = Build<MainTargetBuilding>(Keep, UnitType::MainTarget, {-20, 0, -20});
        module.SetMainTarget(keep.Get());
        return keep;
    }
    // 1000 is far more than the 100 hit points and the shields used in these tests. CheckDead then
    // notices the death, and the Step lets the battle act on it.
    void Raze(ITargetableUnit& building) {
        building.ApplyDamage(1000, nullptr, false, false);
        building.CheckDead();
        Step();
    }

    // As a member it is built before the body of the constructor runs, so the ship exists before
    // SetIsPVE(true) is called.
    const Handle<BaseShip> ship = Ship(Dreadnought, CampType::Attacker, {0, 0, 15});
};

TEST_F(Buildings, ATowerFiresUntilItsAmmunitionIsGoneAndThenNeverAgain) {
    const auto tower = Build<AttackableBuilding>(Turret, UnitType::AttackableBuilding);
    BaseBuildingInfo& info = *tower->UnitInfo();
    std::vector<std::pair<int, float>> used;
    // One round is left. The replaced UseAmmo has to count it down itself, or the second attack
    // would find the store still full.
    info.selfAmmoCount = 1;
    info.UseAmmo = [&](int damage, float amount) {
        used.emplace_back(damage, amount);
        --info.selfAmmoCount;
    };
    tower->Attack(*ship);
    EXPECT_EQ(tower->AttackCoolDown(), 2 - module.cooldownDelay());
    EXPECT_THAT(used, ElementsAre(std::pair(30, 10.0f)));
    Step();
    EXPECT_EQ(ship->UnitInfo()->NowHp, 70);

    // With the store at 0 the attack uses nothing and sets the cooldown to 2^31, which the 100
    // steps do not shorten.
    tower->Attack(*ship);
    Step(100);
    EXPECT_THAT(used, SizeIs(1));
    EXPECT_EQ(tower->AttackCoolDown(), 0x1p31f);
}

// As floats, the store and what must remain in it were the same.
TEST(LargeStores, AreUsedToTheLastRound) {
    // A float has 24 bits of mantissa, so 16777217 would round to 16777216, equal to what must
    // remain, and the last round would never be fired. The constant goes in through the
    // constructor, so this test makes its own Skirmish instead of using the fixture.
    Skirmish battle(TableManager::ConstantValues{{"GateAmmoResult_Base", "16777216"}});
    const auto ship = battle.Ship(Skirmish::Dreadnought, CampType::Attacker, {0, 0, 15});
    const auto tower = battle.Build<AttackableBuilding>(Skirmish::Turret, UnitType::AttackableBuilding);
    tower->UnitInfo()->selfAmmoCount = 16777217;
    tower->Attack(*ship);
    EXPECT_LT(ship->PredictedHp(), 100);
}

TEST_F(Buildings, ATowerWithoutAWeaponHoldsItsFire) {
    Build<AttackableBuilding>(Wall, UnitType::AttackableBuilding)->Attack(*ship);
    EXPECT_EQ(ship->PredictedHp(), 100);
}

TEST_F(Buildings, TheOrbOfATowerActsWhenItsShotArrives) {
    LoadEffects({"101|2|12|-1|0|9|0|10"});
    tables.Load<TableManager::SkillSettings>("SkillID|BattleEffectID", {"1|1"});
    tables.Load<TableManager::TowerSettings>("TowerID|WeaponIndex|Ultorb|Count", {"1|1|1|1"});
    Build<AttackableBuilding>(Turret, UnitType::AttackableBuilding)->Attack(*ship);
    // The shot is still under way after 7 steps and has arrived after 9, when the effect halves
    // the speed.
    Step(7);
    EXPECT_EQ(ship->MoveSpeed(), 2);
    Step(2);
    EXPECT_EQ(ship->MoveSpeed(), 1);
}

TEST_F(Buildings, AFortHoldsItsFireWhileDoomedOrDisabled) {
    LoadEffects({"1|1|13|0|0|0.15|0|0", "2|1|12|0|0|0.15|0|0", "3|1|15|0|0|0.15|0|0"});
    const auto fort = Build<BattleBuilding>(Fort, UnitType::BattleBuilding);
    const auto depot = Plain(Depot, {10, 0, 0});
    for (const int effect : {1, 2, 3}) {
        fort->AttatchBattleEffect(effect);
        depot->AttatchBattleEffect(effect);
    }
    // After one Step the three effects are in force, and the next Step ends them. Attacking before
    // and after shows that the fort is only held back for that time.
    Step();
    fort->Attack(*ship);
    EXPECT_THAT(Projectiles(), IsEmpty());
    EXPECT_FALSE(fort->PredictAttack(nullptr, 0) || depot->PredictAttack(nullptr, 0) || fort->FSMModule()->canUpdate);
    EXPECT_TRUE(fort->IsSeen() && !depot->IsSeen());

    Step();
    fort->Attack(*ship);
    EXPECT_THAT(Projectiles(), SizeIs(1));
    EXPECT_TRUE(depot->IsSeen() && fort->FSMModule()->canUpdate);

    // Each call books damage in advance and tells whether the building was still expected to live:
    // 100 - 60 leaves 40, and 40 - 40 leaves 0. From then on even a hit of 0 is refused and the
    // fort stops firing, though nothing has struck it yet.
    EXPECT_TRUE(fort->PredictAttack(nullptr, 60));
    EXPECT_TRUE(fort->PredictAttack(nullptr, 40));
    EXPECT_FALSE(fort->PredictAttack(nullptr, 0));
    fort->Attack(*ship);
    EXPECT_THAT(Projectiles(), SizeIs(1));
}

TEST_F(Buildings, EachKindTakesTheDamageOfSkillsAtItsOwnRate) {
    LoadEffects({"1|9|0|9|0|0|0|0"});
    // The rate follows the class and not the table row: Wall loses 20 as a wall unit but 10 as a
    // BattleBuilding.
    const std::pair<Handle<BuildingTarget>, double> cases[] = {
        {Plain(Depot), 90},
        {Plain(Wall), 80},
        {Build<BattleBuilding>(Wall, UnitType::BattleBuilding), 90},
        {MainTarget(), 70}};
    for (const auto& [building, hitPoints] : cases) {
        building->AttatchBattleEffect(1);
        EXPECT_EQ(building->UnitInfo()->NowHp, hitPoints) << building->ProfilerTag();
    }
}

TEST_F(Buildings, AreObstaclesWhileAnyShipIsNear) {
    const auto depot = Plain(Depot), wall = Plain(Wall, {0, 0, 6});
    const auto near = Ship(Dreadnought, CampType::Attacker, {11, 0, 0});
    const auto far = Ship(Dreadnought, CampType::Attacker, {-20, 0, 0});
    // Without their state machines the ships stay where they are, so the distances below hold.
    for (const auto& stopped : {ship, near, far}) stopped->FSMModule()->Clear();
    Think();
    Step();
    EXPECT_FALSE(IsWater(depot->unitPosition()));
    EXPECT_TRUE(IsWater(wall->unitPosition())) << "it has no size";

    // The ships left are 15 and 20 away, too far to keep the depot an obstacle; the one at 11 was
    // near enough.
    near->Destroy(false);
    Step();
    EXPECT_TRUE(IsWater(depot->unitPosition()));
}

TEST_F(Buildings, TheirFallGivesPointsOrCastsASkill) {
    std::vector<int> skills;
    module.EventSystem().RegisterListenerWithObject<IssueUseSkill>(
        [&](const IssueUseSkill& cast) {
            skills.push_back(cast.SkillId);
            EXPECT_EQ(cast.Position, Vector3(3, 0, 4));
        },
        &module);
    const auto depot = Plain(Depot), magazine = Plain(Magazine, {3, 0, 4});
    Lookout view(*depot);
    KeepLog();
    // The log carries the raw value 7.9, but the points are cut to 7.
    Raze(*depot);
    EXPECT_EQ(module.TacticsPoint(), 7);
    EXPECT_THAT(view.Take(), ElementsAre(LogicEventType::IsDead, LogicEventType::IsDead));
    EXPECT_THAT(Logged("DeadEvent"), ElementsAre(HasSubstr("DeadEventType:AddTacticsPoint,DeadEventValue:7.9")));

    Raze(*magazine);
    Step();
    EXPECT_THAT(skills, ElementsAre(3001));
}

TEST_F(Buildings, ShieldsAbsorbInTheirOrder) {
    const auto keep = MainTarget();
    const auto first = Plain(Generator), second = Plain(Generator);
    Build<BattleBuilding>(Fort, UnitType::BattleBuilding);  // Its row promises a shield too.
    const BaseBuildingInfo& info = *keep->UnitInfo();
    EXPECT_EQ(info.MaxShield, 100);

    // Two generators give 50 each. The 60 empties the first and takes 10 from the second.
    // PredictedHp rises by what the shields absorb: 100 + 60, and then 160 + 40 below.
    keep->ApplyDamage(60, nullptr, true, false);
    EXPECT_EQ(std::tuple(info.NowShield, info.NowHp, keep->PredictedHp()), std::tuple(40, 100, 160));
    // The shield stops its last 40 and the other 20 reach the hit points.
    keep->ApplyDamage(60, nullptr, false, false);
    EXPECT_EQ(std::tuple(info.NowShield, info.NowHp, keep->PredictedHp()), std::tuple(0, 80, 200));
}

TEST_F(Buildings, AShieldFallsWithItsProvider) {
    const auto keep = MainTarget();
    const auto first = Plain(Generator), second = Plain(Generator);
    const BaseBuildingInfo& info = *keep->UnitInfo();
    keep->ApplyDamage(10, nullptr, false, false);

    // The fall itself costs a fifth of the hit points, which the second shield takes.
    Raze(*first);
    // The first shield is down to 40 from the 10 above, and the second pays 20 for the fall. The
    // first still counts until the next Step removes it, while MaxShield stays at 100.
    EXPECT_EQ(info.NowShield, 40 + 30);
    Step();
    EXPECT_EQ(std::tuple(info.NowShield, info.MaxShield, info.NowHp), std::tuple(30, 100, 100));

    EXPECT_FALSE(IsWater(keep->unitPosition()));
    Raze(*keep);
    EXPECT_TRUE(keep->IsDead());
    EXPECT_TRUE(IsWater(keep->unitPosition()));
}

TEST_F(Buildings, AShieldWithoutAMainTargetIsOnlyAWarning) {
    EXPECT_THAT(LoggedBy([&] { Plain(Generator); }), HasSubstr("no main target"));
}

}  // namespace
}  // namespace GameLogic

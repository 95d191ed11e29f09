/*
 * Loads army messages into a battle driver and checks which units come out: their values, places,
 * teams and number. Most tests start from Duel(), change the message, load it and look at the
 * ships or towers; Load returns the step it reached, which equals driver->Loaded when all went
 * well. Fleets without a seat or a unit wait in the driver, and later requests, updates and rounds
 * bring them in, so those tests depend on the order of their calls. The last test lays out
 * formations without any driver.
 */
#include <cmath>

#include "battle/driver/DrivenBattle.h"
#include "battle/driver/armies/BattlePartInfo.h"
#include "battle/units/records/UnitEvents.h"

namespace GameLogic {
namespace {

using testing::ElementsAre;
using testing::FieldsAre;
using testing::HasSubstr;

class DriverArmiesTest : public DrivenBattle {
protected:
    /// Against one fleet, in pieces of ten.
    void LoadDefender(std::initializer_list<int> fleetSizes) {
        Wire::AllArmy armies;
        armies.army = ArmyOf(CampType::Defender, 0);
        int id = 0;
        // Ids run from 1 in the order of the sizes. The attacker gets 99 to stay clear of them,
        // because two fleets with the same id make the load fail.
        for (const int size : fleetSizes) AddFleet(*armies.army, size).id = ++id;
        armies.attacker = {ArmyOf(CampType::Attacker, 1)};
        armies.attacker[0]->fleets[0]->id = 99;
        armies.maxFleetSize = 10;
        ASSERT_EQ(Load(armies), driver->Loaded);
    }
    // Leaves out the first pieces, so that a test can look at the last ones only. first must not
    // exceed the number of defending ships; if it equals that number, the list is empty.
    std::vector<int> DefenderSizesFrom(std::size_t first) {
        std::vector<int> sizes;
        for (const ShipInfo* const ship : Ships([](ShipInfo& ship) { return ship.CampType == CampType::Defender; }))
            sizes.push_back(ship->FleetSize);
        return {sizes.begin() + std::ptrdiff_t(first), sizes.end()};
    }
    // The tests look at the new ships straight after this, with no step of the battle in between.
    void Request(int count) {
        driver->ModuleUsedEventSystem().SendEvent(RequestNextDefenderUnit::Allocate(driver->Module().Context(), count),
                                                  true);
    }
    static void AddTower(Wire::AllArmy& armies, int towerId) {
        // The first tower of a message also creates the list that holds the towers.
        if (!armies.tower) armies.tower = std::make_shared<Wire::AllTower>();
        Wire::Fortress& tower = *armies.tower->towers.emplace_back(std::make_shared<Wire::Fortress>());
        tower.towerId = towerId;
        tower.hp = 10;
        // Above 1 on purpose: the unit is expected to end up with exactly 1.
        tower.damageReduceRate = 1.4f;
    }
    // Holds only for armies built on Duel(), whose two ships are units 0 and 1; tower 0 is then
    // unit 2.
    BaseBuildingInfo& Tower(std::size_t index) {
        // They come after the two ships.
        return *driver->Module().Container()[2 + int(index)].GetUnitInfo<BaseBuildingInfo>();
    }
};

TEST_F(DriverArmiesTest, AFleetBecomesAShipWithItsPartsShieldAndSkills) {
    Wire::AllArmy armies = Duel();
    Wire::Army& army = *armies.attacker[0];
    army.fleets[0]->id = 0;
    army.fleets[0]->fleetSize = 16;
    auto& equipment = *army.armyEquipmentUnits.emplace_back(std::make_shared<Wire::ArmyEquipmentUnit>());
    equipment.shipType = EShipType::EBattleShip;
    auto& armour = *equipment.equipmentLists.emplace_back(std::make_shared<Wire::PartInfo>());
    armour.id = 142;
    armour.quality = 3;
    // An army whose player id is 0 is put in front. It yields no ship, so the count below stays at
    // the two of the duel, and ship 0 is still the one with the armour.
    armies.attacker.insert(armies.attacker.begin(), ArmyOf(CampType::Attacker, 1));
    armies.attacker[0]->u64PlayerId = 0;
    ASSERT_EQ(Load(armies), driver->Loaded);

    ASSERT_EQ(Ships().size(), 2u);
    // At 900 * 0.4 = 360 points a ship, 16 ships have 5760 points now, and the maximum of 7200
    // answers to 20 ships. The shield is 900 * 0.2 * 12.13, rounded to 2183.
    const ShipInfo& ship = *Ships()[0];
    EXPECT_EQ(ship.SerialIdx, 1001);
    // 900 hit points a ship, of which 0.4 count; the shield is 0.2 of those of 16^0.9 = 12.13 ships.
    EXPECT_EQ(std::tuple(ship.NowHp, ship.MaxHp, ship.NowShield), std::tuple(5760, 7200, 2183));
    EXPECT_EQ(ship.UseWeaponId, 90014) << "that of the basic weapon";
    int part = 0, quality = 0;
    ship.PartModule->GetPartData(PartType::Armor, part, quality);
    EXPECT_EQ(std::pair(part, quality), std::pair(142, 3));
    EXPECT_THAT(ship.ShipBattleAbility->usedSkills, ElementsAre(305));
}

TEST_F(DriverArmiesTest, AFailedLoadTellsItsStepAndItsReason) {
    struct Case {
        const char* reason;
        int step;
        std::function<void(Wire::AllArmy&)> spoil;
    };
    // Values that are wrong in themselves, such as a speed that is no number or an unknown camp,
    // stop the load at step 2. What shows only against the tables or the other fleets stops it at
    // step 5.
    for (const Case& c : {
             Case{"battleSpeed is not a finite", 2, [](auto& all) { all.army->fleets[0]->battleSpeed = NAN; }},
             Case{"no camp 2", 2, [](auto& all) { all.army->campType = 2; }},
             Case{"no ship 7", 5, [](auto& all) { all.army->fleets[0]->shipId = 7; }},
             Case{"Two fleets have the id", 5,
                  [](auto& all) { all.army->fleets[0]->id = all.attacker[0]->fleets[0]->id; }},
             Case{"never reaches the time limit", 5, [](auto& all) { all.elapsedTime = 2'000'000'000; }},
         }) {
        // A new duel for each case, so that just one thing is wrong at a time. The driver stays
        // the same, so each case also loads after a failed one.
        Wire::AllArmy armies = Duel();
        c.spoil(armies);
        const std::string log = LoggedBy([&] { EXPECT_EQ(Load(armies), c.step) << c.reason; });
        EXPECT_THAT(log, HasSubstr("[ERROR] InitBattleInfo Stop At Step " + std::to_string(c.step)));
        EXPECT_THAT(log, HasSubstr(c.reason));
    }
}

TEST_F(DriverArmiesTest, TheSeatsOfTheDefendersAreSharedByQuota) {
    // The quotas are 50 alone, 30 beside one other role, 20 beside both, and 25 for allies among themselves.
    struct Case {
        int most;
        std::array<int, 3> fleets, onField;  // defenders, garrisons, late joiners
    };
    // Defenders are seated first, up to their quota or the given maximum, and the others share
    // what is left of 50. With a maximum of 9, 41 seats remain and are split into 20 and 21. Seats
    // that garrisons don't need pass to late joiners, so 10 garrisons leave 40. The defenders get
    // none back: 40 fleets beside 5 garrisons still seat only 30.
    for (const Case& c :
         {Case{50, {60, 0, 0}, {50, 0, 0}}, Case{12, {60, 0, 0}, {12, 0, 0}}, Case{50, {20, 40, 0}, {20, 30, 0}},
          Case{50, {40, 5, 0}, {30, 5, 0}}, Case{50, {40, 0, 40}, {30, 0, 20}}, Case{50, {40, 40, 40}, {20, 15, 15}},
          Case{9, {40, 40, 40}, {9, 20, 21}}, Case{50, {0, 40, 40}, {0, 25, 25}}, Case{50, {0, 10, 60}, {0, 10, 40}},
          Case{50, {0, 0, 60}, {0, 0, 50}}}) {
        Wire::AllArmy armies;
        armies.maxDefenderFleetCount = c.most;
        armies.attacker = {ArmyOf(CampType::Attacker, 60)};
        armies.army = ArmyOf(CampType::Defender, c.fleets[0]);
        armies.garrison = {ArmyOf(CampType::Defender, c.fleets[1])};
        armies.defender = {ArmyOf(CampType::Defender, c.fleets[2])};
        ASSERT_EQ(Load(armies), driver->Loaded);
        EXPECT_EQ((std::array{CountOnField(UnitInvolveType::Defender), CountOnField(UnitInvolveType::Reinforce),
                              CountOnField(UnitInvolveType::RuntimeInvolve)}),
                  c.onField);
        // The attackers have 50 seats of their own, whatever maximum is set for the defenders.
        EXPECT_EQ(CountOnField(UnitInvolveType::Attacker), 50);
    }
    // Looks at the last case, which is still loaded. Its 51st ship has no seat, so it is parked
    // far outside the field, and its last event carries its own serial number as the group.
    const ShipInfo& waiting = *Ships()[50];
    EXPECT_EQ(waiting.PlacementPosition, Vector3(1000, 0, 1000));
    EXPECT_EQ(waiting.EventInfo.back().EventHandler->GroupId, waiting.SerialIdx);
}

TEST_F(DriverArmiesTest, TheBestShipOfAKindTakesItsFirstPlace) {
    Wire::AllArmy armies = Duel();
    Wire::Army& army = *(armies.attacker[0] = ArmyOf(CampType::Attacker, 0));
    // The ship's id outweighs the size: 99 ships of Battleships + 1 stand behind fleets of 12, 10
    // and 10 Battleships. Among equal ids the larger fleet goes first, and the two fleets of 10
    // keep the order of the message. The destroyers share the battleships' row, after all four of
    // them.
    for (const auto& [size, shipId] : {std::pair(5, Carriers),
                                       {10, Battleships},
                                       {99, Battleships + 1},
                                       {12, Battleships},
                                       {10, Battleships},
                                       {5, Destroyers}})
        AddFleet(army, size, shipId);
    Load(armies);

    const auto& rows = driver->StaticData()->GetBattleUnitTable().at(int(CampType::Attacker));
    const std::vector<ShipInfo*> ships = Ships();
    // The expected pairs follow the order in which the fleets were added. Since i has already
    // moved on when the message is written, it counts the ships from 1.
    for (std::size_t i = 0; const auto& [row, place] : {std::pair(2, 0u), {1, 1}, {1, 3}, {1, 0}, {1, 2}, {1, 4}})
        EXPECT_EQ(ships[i++]->PlacementPosition, rows.at(row)[place].position) << i;
}

TEST_F(DriverArmiesTest, TheDefendersFleetsAreCutIntoPieces) {
    struct Case {
        const char* name;
        int firstFleet, secondFleet;
        // How many pieces at the front to skip: 990 ships in tens make 99 pieces, so 99 leaves
        // just those of the second fleet.
        std::size_t from;
        std::vector<int> pieces;
        int waiting;
    };
    // The field holds 100 pieces. After 990 ships one is free: of the next 35 ships 10 enter and
    // 25 wait. After 1000 ships none is free, so a fleet of 11 waits as a whole, but a fleet that
    // fits into one piece is still placed as the 101st.
    for (const Case& c :
         {Case{"an odd piece last", 25, 7, 0, {10, 10, 5, 7}, 0}, Case{"the rest waits", 990, 35, 99, {10}, 25},
          Case{"an even rest is lost", 990, 30, 99, {10}, 0}, Case{"a large fleet waits whole", 1000, 11, 100, {}, 11},
          Case{"a small one never waits", 1000, 10, 100, {10}, 0}}) {
        LoadDefender({c.firstFleet, c.secondFleet});
        EXPECT_EQ(DefenderSizesFrom(c.from), c.pieces) << c.name;
        EXPECT_EQ(driver->Module().notJoinDefenderHP, c.waiting) << c.name;
    }
}

TEST_F(DriverArmiesTest, WaitingFleetsGetUnitsOnRequestAndAreReportedAsTheyCame) {
    // The first fleet takes all 100 pieces, so 45 and 20 ships wait.
    LoadDefender({1000, 45, 20});
    const auto reported = [&] { return driver->DumpCurrentBattleInfo().allArmys.at(1).Fleets; };
    // The report names each fleet at its full size, however many of its ships have units so far.
    // The same matcher is therefore used before, between and after the requests.
    const auto whole = ElementsAre(FieldsAre(1, 1000, 1000, Battleships), FieldsAre(2, 45, 45, Battleships),
                                   FieldsAre(3, 20, 20, Battleships));
    EXPECT_THAT(reported(), whole);

    Request(3);
    EXPECT_THAT(DefenderSizesFrom(100), ElementsAre(10, 10, 10));
    // Three pieces of ten came from the fleet of 45, which leaves 15 of it and the untouched 20.
    EXPECT_EQ(driver->Module().notJoinDefenderMaxHP, 15 + 20);
    EXPECT_EQ(Ships().back()->SerialIdx, 100103);
    EXPECT_EQ(driver->nextDefenderMapping.size(), 3u);
    EXPECT_THAT(reported(), whole);

    // Only four pieces are left: 10 and 5 of the second fleet, 10 and 10 of the third. The fifth
    // request still makes a ship, of size 0, and logs that no hit points were found for it.
    EXPECT_THAT(LoggedBy([&] { Request(5); }), HasSubstr("get MaxHp fail ID"));
    EXPECT_THAT(DefenderSizesFrom(103), ElementsAre(10, 5, 10, 10, 0));
    EXPECT_EQ(driver->Module().notJoinDefenderHP, 0);
    // The 3 ships of the first request and the 5 of the second, the empty one included.
    EXPECT_EQ(driver->nextDefenderPool.size(), 8u);
    EXPECT_THAT(reported(), whole);
}

TEST_F(DriverArmiesTest, AnUpdateAddsEachFleetOnceAndNotBeforeItsRound) {
    Wire::AllArmy armies = Duel();
    for (const auto& army : {armies.army, armies.attacker[0]}) army->fleets[0]->hp = 500000;
    Load(armies);
    // The copy shares its army objects with the first message, so the fleet added below appears in
    // both. The first message has been loaded by then.
    Wire::AllArmy update = armies;
    update.nRound = 1;
    AddFleet(*update.attacker[0], 10);
    update.defender = {ArmyOf(CampType::Defender, 2)};
    update.garrison = {ArmyOf(CampType::Defender, 1)};
    // Given twice on purpose: fleets that are already known must not become ships again.
    for (int time = 0; time < 2; ++time) driver->UpdateBattleInfo(update, true);

    // Two ships of the duel, one new attacker and two late joiners. The garrison's fleet in the
    // update adds none.
    EXPECT_EQ(Ships().size(), 5u);
    const auto teamOf = [this](int slot) { return driver->StaticData()->GetFakePlayerId(CampType::Defender, slot); };
    const auto late =
        Ships([](ShipInfo& ship) { return ship.ShipBattleAbility->type == UnitInvolveType::RuntimeInvolve; });
    ASSERT_EQ(late.size(), 2u);
    // The two fleets come from one army, yet each gets a team of its own, numbered by slots 1 and
    // 2.
    EXPECT_EQ(std::pair(late[0]->TeamId, late[1]->TeamId), std::pair(teamOf(1), teamOf(2)));
    // Starting the round does not put the new attacker on the field by itself; the next step does.
    driver->UpdateToNextRound();
    EXPECT_EQ(CountOnField(UnitInvolveType::Attacker), 1);
    Step();
    EXPECT_EQ(CountOnField(UnitInvolveType::Attacker), 2);

    const auto result = driver->DumpCurrentBattleInfoToResult();
    EXPECT_EQ(std::tuple(result->elapsedTime.Value(), result->maxRound.Value(), result->remainingFleetCount.Value()),
              std::tuple(31, 1, 2));
    ASSERT_EQ(result->armies.size(), 3u);
    // Late joiners are reported as a third army, whose campType holds how they joined instead of a
    // camp.
    EXPECT_EQ(result->armies[2]->campType, UnitInvolveType::RuntimeInvolve);
    EXPECT_EQ(result->armies[2]->fleets.size(), 2u);
}

TEST_F(DriverArmiesTest, TowersBeyondTheLastPlaceShareIt) {
    Wire::AllArmy armies = Duel();
    driver->InitFormationAndNavData(0, 0);
    // Read before the load because the number of towers depends on it; the formation must be
    // initialised first for the list to be filled.
    const auto places = driver->StaticData()->buildSettings;
    // Tower 0 takes place 1, so n places hold only n - 1 towers. With four places, towers 0 to 2
    // get places 1 to 3, and tower 3 falls back to place 3 as well.
    for (std::size_t i = 0; i < places.size(); ++i) AddTower(armies, 101);
    EXPECT_THAT(LoggedBy([&] { EXPECT_EQ(Load(armies), driver->Loaded); }), HasSubstr("buildSettings.Count < serial"));

    EXPECT_EQ(Tower(0).PlacementPosition, places[1].position);
    EXPECT_EQ(Tower(0).Id, places[1].sequence);
    EXPECT_EQ(Tower(0).MaxHp, 10 * 20);
    EXPECT_EQ(Tower(0).BuildingBattleAbility->DamageReduceRate, 1);
    EXPECT_EQ(Tower(places.size() - 1).PlacementPosition, places.back().position);
    // The tower that shares a place does not take over the sequence of that place as its id.
    EXPECT_GT(Tower(places.size() - 1).Id, 1002);
}

TEST_F(DriverArmiesTest, TowersShareTheirAmmunition) {
    Wire::AllArmy armies = Duel();
    AddTower(armies, 101);
    AddTower(armies, 201);
    armies.tower->ammoCount = 100;
    Load(armies);
    struct Shot {
        int damage;
        float target;
        int left;
    };
    // A shot costs one round however large its damage, and nothing if its damage or its target is
    // 0. A damage of 1 on a target of 1 uses up the 98 that are left, and the stock then stays at
    // 0.
    for (const Shot& shot : {Shot{200, 1000, 99}, Shot{0, 1000, 99}, Shot{2000, 1000, 98}, Shot{1, 0, 98},
                             Shot{1, 1, 0}, Shot{200, 1000, 0}}) {
        Tower(0).UseAmmo(shot.damage, shot.target);
        // Tower 0 fires and tower 1 is asked, so a count kept by each tower would fail here.
        EXPECT_EQ(Tower(1).AmmoCount(), shot.left) << shot.damage;
        EXPECT_EQ(driver->DumpCurrentBattleInfoToResult()->ammoCount, shot.left);
    }
}

TEST_F(DriverArmiesTest, AStagePlacesItsShipsInTeamsAndItsBuildingsByKind) {
    LoadStage(1, 7, 1);
    const std::vector<ShipInfo*> ships = Ships();
    EXPECT_EQ(driver->GetBattleTimeLimit(), 600);
    EXPECT_EQ(std::tuple(ships[1]->Id, ships[1]->TeamId, ships[2]->TeamId), std::tuple(2, 1, 2));
    EXPECT_EQ(ships[0]->patrolRefPoint, Vector3::zero());
    EXPECT_EQ(ships[1]->patrolRefPoint, Vector3(12, 0, 0));

    BattleModuleDriver::UnitList units;
    driver->GetAllUnits(units);
    std::vector<UnitType> types;
    for (const Handle<IUnit>& unit : units) types.push_back(unit->UnitInfo()->UnitType);
    using enum UnitType;
    // The buildings come before the ships, with the main target second; this is why units[1] can
    // be compared with it below.
    EXPECT_THAT(types, ElementsAre(BattleBuilding, MainTarget, WallUnit, WallUnit, AircraftCarrier, AircraftCarrier,
                                   Battleship, Battleship));
    // Compares the object itself, not just its kind.
    EXPECT_EQ(driver->GetMainTarget(), units[1]->AsMainTarget());
}

TEST(FormationTest, KindsArePackedByRowsAndDestroyersFillTheFlanks) {
    struct Case {
        std::array<int, 4> counts;  // battleships, destroyers, carriers, submarines
        const char* rows;
    };
    // Rows take eight ships of a kind, and destroyers fill the flanks: 12 battleships and 3
    // destroyers give 8 + 2 and 4 + 1. With 50 battleships, eight a row would need seven rows, so
    // all five are widened to ten. With 33 battleships, 2 carriers and a submarine, separate rows
    // would number seven as well; the last battleship, the carriers and the submarine therefore
    // share the fifth.
    for (const Case& c : {Case{{3, 0, 2, 1}, "BBB|CC|S|||"}, Case{{12, 3, 0, 0}, "BBBBBBBBDD|BBBBD||||"},
                          Case{{0, 0, 0, 30}, "SSSSSSSS|SSSSSSSS|SSSSSSSS|SSSSSS||"},
                          Case{{0, 7, 0, 0}, "DD|DD|DD|D||"}, Case{{1, 12, 0, 0}, "BDDDDDDDDD|DD|D|||"},
                          Case{{50, 0, 0, 0}, "BBBBBBBBBB|BBBBBBBBBB|BBBBBBBBBB|BBBBBBBBBB|BBBBBBBBBB|"},
                          Case{{33, 0, 2, 1}, "BBBBBBBB|BBBBBBBB|BBBBBBBB|BBBBBBBB|SCCB|"}}) {
        std::vector<UnitType> ships;
        // The ships are passed grouped by kind, so the counts of a case must stand in the order of
        // FormationOrder.
        for (std::size_t kind = 0; kind < 4; ++kind) ships.insert(ships.end(), c.counts[kind], FormationOrder[kind]);
        FormationRows rows;
        LayOutFormation(ships, rows);
        std::string picture;
        for (const std::vector<UnitType>& row : rows) {
            // The value of the kind is the index into the letters, so battleships must be 1,
            // destroyers 2, carriers 3 and submarines 4. Each row ends with a bar, even an empty
            // one, so the picture also shows that there are five rows.
            for (const UnitType kind : row) picture += "?BDCS"[TypeToValue(kind)];
            picture += '|';
        }
        EXPECT_EQ(picture, c.rows);
    }
}

}  // namespace
}  // namespace GameLogic

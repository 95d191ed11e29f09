#include <gmock/gmock.h>

#include <set>

#include "battle/BattleData.h"
#include "battle/TestBattle.h"
#include "battle/driver/BattleModuleDriver.h"
#include "battle/samples/PVEAttackerShipConfig.h"
#include "battle/samples/PVEBattleArmyCreater.h"
#include "battle/samples/PVPBattleArmyCreater.h"
#include "protocol/codec/Codec.h"
#include "protocol/messages/Battles.h"
#include "tables/ships/BattleEffectSettings.h"
#include "tables/world/StageSettings.h"

namespace GameLogic {
namespace {

class SampleBattleTest : public testing::Test {
protected:
    static bool HasAWinner(const BattleOutcome& outcome) {
        return outcome.battleResult == 2 || outcome.battleResult == 3;
    }

    const BattleData data;
};

TEST_F(SampleBattleTest, EveryStageEndsWithAWinnerAndWithoutAComplaint) {
    ASSERT_EQ(TableManager::PVEStageSettings::GetInstance().Count(), 20);
    for (const TableManager::PVEStageSetting& stage : TableManager::PVEStageSettings::GetAll())
        EXPECT_EQ(LoggedBy([&] {
                      EXPECT_TRUE(HasAWinner(SampleBattle{1, stage.StageId}.Fight()));
                  }),
                  "")
            << stage.StageId;
}

TEST_F(SampleBattleTest, TheBattleOfPlayersEndsWithAWinnerAndShowsTheSkillsOfTheirParts) {
    std::set<BattleEffectType> seen;
    int arrivals = 0;
    BattleRunner runner(true);
    runner.onFrame = [&](BattleModuleDriver& driver) {
        if (driver.GetBattleModuleElapsedFrame() % 5 != 0) return;
        for (const IUnit* const unit : driver.Module().Container()) {
            for (const auto& effect : unit->Effects()) seen.insert(BattleEffectType(effect->data->Type));
            arrivals += unit->AsShip() && unit->Enabled() && unit->UnitInfo()->Id > 1100;
        }
    };
    EXPECT_EQ(LoggedBy([&] { EXPECT_TRUE(HasAWinner(SampleBattle().Fight(runner))); }), "");
    EXPECT_GT(arrivals, 0);
    using enum BattleEffectType;
    EXPECT_THAT(seen, testing::IsSupersetOf({Attatch, ValueChange, BounceDamage, ValueReachTrigger, IntervalDamage,
                                             AttatchTrigger, ContainTrigger, UnderAttackTrigger, DelayTrigger}));
}

TEST_F(SampleBattleTest, AKillCallsReservesAShieldFallsWithItsProviderAndTheMainTargetDies) {
    constexpr int flagship = 1, mainTarget = 4, generator = 5;
    std::vector<std::string> story;
    const auto tell = [&](bool happened, const char* what) {
        if (happened && std::ranges::count(story, what) == 0) story.emplace_back(what);
    };
    double shield = 0;
    BattleRunner runner(true);
    runner.onFrame = [&](BattleModuleDriver& driver) {
        const auto isGone = [&](int id) { return !driver.Module().GetTargetableUnitById(id); };
        const double shieldBefore = std::exchange(shield, driver.GetMainTarget()->UnitInfo()->HpInfo()->NowShield);
        tell(isGone(flagship), "the flagship sinks");
        for (const auto& ship : driver.Module().GetUnitsByType(UnitType::Destroyer))
            tell(ship->UnitInfo()->CampType == CampType::Defender && ship->UnitInfo()->Id > 1000, "reserves come");
        tell(isGone(generator), "the generator falls");
        tell(shield == 0 && shieldBefore > 30000, "the shield is gone at once");
        tell(isGone(mainTarget), "the main target dies");
    };
    EXPECT_EQ((SampleBattle{1, 5}.Fight(runner).battleResult), int(BattleUpdateResult::AttackerWin));
    EXPECT_THAT(story, testing::ElementsAre("the flagship sinks", "reserves come", "the generator falls",
                                            "the shield is gone at once", "the main target dies"));
}

TEST_F(SampleBattleTest, TheCreatorOfPlayersCountsItsIdsOnAndDrawsInOrder) {
    const std::vector<std::string> records = PVPBattleArmyCreater(7, true).result;
    ASSERT_EQ(records.size(), 5u);
    const auto start = Protocol::Decode<Wire::AllArmy>(records[0]),
               update = Protocol::Decode<Wire::AllArmy>(records[1]);
    EXPECT_EQ(
        std::tuple(start->garrison.size(), start->attacker.size(), update->defender.size(), update->attacker.size()),
        std::tuple(49u, 50u, 30u, 31u));
    EXPECT_EQ(update->defender.front()->u64PlayerId, 101u);
    EXPECT_EQ(update->attacker.back()->fleets[0]->id, 161);
    EXPECT_FALSE(update->elapsedTime.Specified());

    XorShiftRandom random(7);
    for (const auto& army : {start->army, start->garrison[0]}) {
        const int kind = random.Next(1, 5);
        EXPECT_EQ(army->fleets[0]->shipId, kind * 100 + random.Next(1, 6));
        for (int slot = 1; const auto& part : army->armyEquipmentUnits.at(0)->equipmentLists) {
            random.NextInt();
            EXPECT_EQ(part->id, 100 + kind * 10 + slot++) << "never the first part of a type";
            EXPECT_EQ(part->quality, random.Next(1, 6));
        }
    }
}

TEST_F(SampleBattleTest, TheCreatorOfStagesSpawnsOnlyWhatTheStageAllows) {
    constexpr int withoutSubmarines = 5;
    for (int seed = 0; seed < 20; ++seed) {
        const auto input =
            Protocol::Decode<Wire::AllUserInputData>(PVEBattleArmyCreater(seed, withoutSubmarines).inputResult);
        ASSERT_EQ(input->userInputData.size(), 3u);
        for (int i = 0, frame = 15; const auto& entry : input->userInputData) {
            EXPECT_THAT(entry->frame - std::exchange(frame, entry->frame) - i++, testing::AnyOf(1, 2, 3));
            EXPECT_THAT(entry->index.Value(), testing::AnyOf(0, 1, 3));
            EXPECT_NEAR(entry->triggerPoint->z, -28, 0.5);
        }
    }
    EXPECT_THROW(PVEBattleArmyCreater(1, 21), std::invalid_argument);
}

TEST_F(SampleBattleTest, ADescribedBattleshipIsTakenAsItIsAndLeavesTheInputToTheTester) {
    PVEAttackerShipConfig config;
    config.battleShip->ShipID = 403;
    config.battleShip->additionAbility->AdditionArmySize = 5;
    config.battleShip->additionAbility->Attack = 11;
    config.battleShip->parts.Add()->partID = 141;
    const PVEBattleArmyCreater creator(1, 1, &*config.battleShip, &*config.DestroyerShip);

    const auto army = Protocol::Decode<Wire::AllArmy>(creator.result)->army;
    EXPECT_EQ(std::tuple(army->fleets[0]->fleetSize.Value(), army->fleets[0]->attack.Value()), std::tuple(35, 111));
    EXPECT_EQ(army->fleets[1]->shipId, 201 + XorShiftRandom(1).NextInt() % 5);
    ASSERT_EQ(army->armyEquipmentUnits.size(), 1u);
    EXPECT_EQ(army->armyEquipmentUnits[0]->equipmentLists.at(0)->id, 141);
    EXPECT_TRUE(Protocol::Decode<Wire::AllUserInputData>(creator.inputResult)->userInputData.empty());
}

}  // namespace
}  // namespace GameLogic

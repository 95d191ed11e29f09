/*
 * Turns the simulator's saved set-ups into battle records and fights them. The save data holds two
 * camps of players and the towers of a door; ToAllAramyList makes one record for each wave from
 * it, with ids that run on from wave to wave. The tests use the game's own content tables and
 * check the layout of the records, what is refused, what strengthens a fleet and which ability
 * changes which value. The last one encodes the records as a battle takes them and plays every
 * stored set-up to a result.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <filesystem>
#include <functional>

#include "battle/BattleData.h"
#include "battle/driver/hosting/BattleRunner.h"
#include "battle/simulator/AllArmysScriptableObject.h"
#include "battle/simulator/SimulateSaveData.h"
#include "engine/TestWorld.h"
#include "engine/assets/Assets.h"
#include "protocol/codec/Codec.h"
#include "protocol/messages/Battles.h"
#include "tables/ContentTables.h"
#include "tables/ReadFile.h"
#include "tables/base/TowerSettings.h"
#include "tables/ships/ShipSettings.h"

namespace SimulateEditor {
namespace {

using GameLogic::CampType;
using testing::ElementsAre;
using testing::HasSubstr;

class ArmiesTest : public testing::Test {
protected:
    // Runs through the armies in order and does not check them, so none may be null.
    static std::vector<int> IdsOf(const std::vector<std::shared_ptr<Wire::Army>>& armies) {
        std::vector<int> ids;
        for (const auto& army : armies)
            for (const auto& fleet : army->fleets) ids.push_back(fleet->id);
        return ids;
    }

    // Declared before the data, so the tables are there first and go last.
    TableManager::ContentTables tables;
    SimulateSaveData data;
};

TEST_F(ArmiesTest, EachWaveHasARecordAndAllShareTheIds) {
    data.Defender.UpdateShipData(1, 1, 101, 20, 3);
    // Ship 0 stands for an empty slot and makes no fleet, whatever its size.
    data.Defender.UpdateShipData(1, 2, 0, 50, 1);
    data.Defender.UpdateShipData(1, 6, 101, 90, 1);  // beyond the player's five
    data.Defender.UpdateShipData(2, 1, 201, 10, 3);
    data.Defender.UpdateShipData(3, 1, 301, 10, 1);
    data.Defender.GetPlayerData(3)->Wave = 2;
    data.Attacker.UpdateShipData(1, 2, 402, 5, 1);
    // Entered after slot 2 on purpose: the fleets must come out by slot, with ship 401 first.
    data.Attacker.UpdateShipData(1, 1, 401, 5, 1);
    // Player 5 takes over the set-up stored under this code, so its two fleets appear twice, with
    // ids of their own.
    data.Attacker.PlayerCodeDict[5] = "Attacker01";
    data.Attacker.PlayerCodeDict[6] = "Attacker01";  // beyond the camp's five
    data.DoorPlayerCode = "Defender02";
    data.Defender.GetDoorData("Defender02")->SetTower(2, 101, 10);
    data.Defender.GetDoorData("Defender02")->SetTower(1, 102, 5);
    data.Defender.GetDoorData("Defender02")->SetTower(3, 999, 70);

    // The counter is shared by all save data; a leftover value shows that each conversion starts
    // again from 1.
    SimulateSaveData::ShipSerializeID = 77;
    const auto waves = data.ToAllAramyList(8, 80);
    ASSERT_EQ(waves.size(), 3u);
    // The 80 asked for comes out as 50, and the 0 further down as 5.
    EXPECT_EQ(waves[0]->maxDefenderFleetCount, 50);
    EXPECT_EQ(waves[0]->maxFleetSize, 20);
    EXPECT_EQ(waves[2]->nRandomSeed, 8);
    EXPECT_EQ(waves[2]->nRound, 2);

    // The ids of the first wave go to the main army (1), the attackers (2 to 5), the garrison (6)
    // and the towers (7 and 8). The second wave's towers take 9 and 10, so the fleet of the third
    // gets 11.
    EXPECT_THAT(IdsOf({waves[0]->army}), ElementsAre(1));
    // 20 ships times the 3 given as last argument; the garrison also has a 3 and stays at 10.
    EXPECT_EQ(waves[0]->army->fleets[0]->fleetSize, 60) << "only the main defender's fleets are multiplied";
    ASSERT_THAT(IdsOf(waves[0]->attacker), ElementsAre(2, 3, 4, 5));
    EXPECT_EQ(waves[0]->attacker[0]->fleets[0]->shipId, 401);
    EXPECT_EQ(waves[0]->attacker[1]->playerName, "Attacker 5");
    EXPECT_EQ(waves[0]->attacker[1]->u64PlayerId, 5u);
    EXPECT_THAT(IdsOf(waves[0]->garrison), ElementsAre(6));
    EXPECT_EQ(waves[0]->garrison[0]->fleets[0]->originalFleetSize, 10);
    // Defenders count from 100, so defender 2 is 102, while attacker 5 above is just 5.
    EXPECT_EQ(waves[0]->garrison[0]->u64PlayerId, 102u);
    ASSERT_EQ(waves[0]->tower->towers.size(), 2u);
    EXPECT_EQ(waves[0]->tower->towers[0]->towerId, 102) << "by slot";
    EXPECT_EQ(waves[0]->tower->towers[0]->defense, TableManager::TowerSettings::Get(102)->Defence);
    EXPECT_EQ(waves[0]->tower->towers[1]->id, 8);
    // 10 and 5 from the two known towers; the 70 in slot 3 does not count.
    EXPECT_EQ(waves[0]->tower->ammoCount, 15) << "none of an unknown tower";

    // No player comes in this wave, yet it has a record, which carries the towers alone.
    EXPECT_FALSE(waves[1]->army);
    EXPECT_THAT(waves[1]->attacker, testing::IsEmpty());
    EXPECT_EQ(waves[1]->tower->towers[0]->id, 9);
    EXPECT_THAT(IdsOf(waves[2]->defender), ElementsAre(11));

    data.Defender.GetDoorData("Defender02")->Mode = DoorMode::PVE;
    // In this mode one tower remains of the two.
    EXPECT_EQ(data.ToAllAramyList(8, 0)[0]->tower->towers.size(), 1u);
    EXPECT_EQ(data.ToAllAramyList(8, 0)[0]->maxDefenderFleetCount, 5);
    data.DoorPlayerCode = "";
    EXPECT_FALSE(data.ToAllAramyList(8, 0)[0]->tower);
}

TEST_F(ArmiesTest, RefusesWhatNoBattleCanBe) {
    // Gives the message of a refusal, or an empty text if the set-up is accepted; exceptions of
    // another kind pass through and fail the test.
    const auto errorOf = [&] {
        try {
            data.ToAllAramyList(1, 50);
        } catch (const std::invalid_argument& error) {
            return std::string(error.what());
        }
        return std::string();
    };
    data.Attacker.UpdateShipData(1, 1, 101, 20, 1);
    EXPECT_THAT(errorOf(), HasSubstr("no player for its first corp"));
    data.Defender.UpdateShipData(1, 1, 999, 20, 1);
    EXPECT_EQ(errorOf(), "") << "unknown ships stay out of the battle";
    // The player still counts as the first defender, so the army is there and merely has no
    // fleets.
    EXPECT_TRUE(data.ToAllAramyList(1, 50)[0]->army->fleets.empty());

    // Counts that only a broken text can have cost no time.
    data.Attacker.CorpCount = data.Attacker.GetPlayerData(1)->FleetCount = std::numeric_limits<int>::max();
    EXPECT_EQ(errorOf(), "");
    // Each wave up to the last gets a record, so a number like this must be refused and not worked
    // through.
    data.Attacker.GetPlayerData(1)->Wave = std::numeric_limits<int>::max();
    EXPECT_THAT(errorOf(), HasSubstr("No battle lasts until wave"));
}

TEST_F(ArmiesTest, PartsAndCaptainsMakeAFleetStronger) {
    data.Defender.UpdateShipData(1, 1, 101, 20, 1);
    SimulatePlayerData& player = *data.Defender.GetPlayerData(1);
    // Converts the set-up anew on each call, so every change to the parts and captains below
    // shows. The fleet is returned as a shared pointer and outlives the list.
    const auto fleet = [&] { return data.ToAllAramyList(1, 50)[0]->army->fleets[0]; };
    const auto* const row = TableManager::ShipSettings::Get(101);
    EXPECT_EQ(fleet()->attack, row->Attack);
    EXPECT_FLOAT_EQ(fleet()->battleSpeed, row->Speed);
    EXPECT_FLOAT_EQ(fleet()->detect, row->Detect);
    EXPECT_FLOAT_EQ(fleet()->antidetect, row->Antidetect);

    // Part 11 adds 12 to the attack at level 1 and 24 at level 3; a whole set from level 1 on 2 %.
    auto& slots = player.ShipEquipment.EquipmentDict.at(int(GameLogic::UnitType::Submarine));
    for (SimulateEquipment& slot : slots) slot = {.ItemID = 11, .Level = 3, .Quality = 1};
    // One part at level 1 lowers the whole set to that level, and adds 12 instead of 24 itself.
    slots[4].Level = 1;
    // 60 + 96 + 12 make 168; with 2 % more that is 171.36, of which 171 remains.
    EXPECT_EQ(fleet()->attack, int((60 + 4 * 24 + 12) * 1.02));
    EXPECT_EQ(fleet()->hp, row->MaxHP) << "these parts are weapons";

    // At rank 2 this captain has two skills, each of which adds 3 %, whatever his quality.
    player.CaptainGroup.UpdateCaptain(1, 2, 5, 3, 2);
    // A captain whom the tables lack takes a place and adds nothing.
    player.CaptainGroup.UpdateCaptain(2, 999, 5, 3, 2);
    // The shares are added before they multiply: 2 % of the set and twice 3 % make 1.08, so 168
    // becomes 181.
    EXPECT_EQ(fleet()->attack, int((60 + 4 * 24 + 12) * 1.08));
}

TEST_F(ArmiesTest, EachAbilityChangesItsOwnValue) {
    // A letter for each value that a fleet has with this ability and would not have without.
    const auto changedBy = [](int ability) {
        SimulatePlayerShipEquipment noParts;
        // The two ships differ in this one ability alone, so any difference between their values
        // comes from it.
        const SimulateShip plain(101, 1, noParts, {}), able(101, 1, noParts, {{ability, 100.0f}});
        const std::pair<char, std::function<double(const SimulateShip&)>> values[] = {
            {'a', &SimulateShip::FormulaAttack},          {'d', &SimulateShip::FormulaDefense},
            {'h', &SimulateShip::FormulaMaxHP},           {'y', &SimulateShip::FormulaAccuracy},
            {'o', &SimulateShip::FormulaDodge},           {'c', &SimulateShip::FormulaCritical},
            {'n', &SimulateShip::FormulaAntiCritical},    {'C', &SimulateShip::FormulaCriticalDamageRate},
            {'A', &SimulateShip::FormulaDARate},          {'R', &SimulateShip::FormulaDRRate},
            {'P', &SimulateShip::FormulaPenetrationRate}, {'s', &SimulateShip::FormulaBattleSpeed},
            {'t', &SimulateShip::FormulaDetect},          {'T', &SimulateShip::FormulaAntidetect}};
        std::string changed;
        for (const auto& [letter, value] : values)
            if (value(plain) != value(able)) changed += letter;
        return changed;
    };
    // Abilities 1, 2 and 10 have partners 1000 and 2000 higher that act on the same value, and 7
    // has one at 1007. Ability 11 changes none of the values listed.
    for (const auto& [ability, changed] :
         {std::pair{1, "a"}, {1001, "a"}, {2001, "a"}, {2, "d"}, {1002, "d"}, {2002, "d"}, {10, "h"}, {1010, "h"},
          {2010, "h"},       {3, "y"},    {4, "o"},    {5, "c"}, {13, "n"},   {14, "C"},   {12, "A"}, {6, "R"},
          {15, "P"},         {7, "s"},    {1007, "s"}, {8, "t"}, {9, "T"},    {11, ""}})
        EXPECT_EQ(changedBy(ability), changed) << ability;
}

TEST_F(ArmiesTest, EverySetUpOfTheContentIsFoughtToItsEnd) {
    const auto fight = [](SimulateSaveData& setUp) {
        std::vector<std::string> records;
        // The waves are encoded one by one, in order, since the battle takes its records as bytes.
        for (const auto& wave : setUp.ToAllAramyList(1, setUp.DefenderCount))
            records.push_back(Protocol::Encode(*wave));
        BattleRunner runner(true);
        runner.rootPath = GameLogic::ContentBattleData();
        // Either result will do; the test asks for an end, not for a certain winner.
        EXPECT_THAT(runner.RunPVP(records).battleResult, testing::AnyOf(2, 3));
    };
    // A relative path, so the test has to run from the directory that holds the content.
    const std::filesystem::path assets = "content/Assets/PublicAssets";
    int setUps = 0;
    for (const auto& file : std::filesystem::directory_iterator(assets / "SimulateEditorData")) {
        SCOPED_TRACE(file.path());
        // The same object takes one set-up after another.
        data.Load(Tavrin::ReadFile(file.path()));
        fight(data);
        ++setUps;
    }
    // Without the count, a folder with files missing would pass with fewer fights; a set-up added
    // to the content needs a new number here.
    EXPECT_EQ(setUps, 3);

    // The same kind of data is also stored as text inside an asset, which needs an engine world to
    // be loaded.
    Engine::TestWorld world;
    const auto stored =
        world.Service<Engine::Assets>().LoadNow<AllArmysScriptableObject>(AllArmysScriptableObject::AssetFileFullPath);
    ASSERT_TRUE(stored);
    SimulateSaveData imported;
    imported.Load(stored->battleInfoResult);
    fight(imported);
}

}  // namespace
}  // namespace SimulateEditor

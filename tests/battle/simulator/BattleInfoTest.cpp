/*
 * Checks how the simulator's save data passes into a BattleInfoResponse and back again. The first
 * test fills both sides by hand, saves them into an asset and loads the result into a second
 * object. The next two start from JSON that an asset reader turns into an asset, either to load
 * what fits or to see a bad text refused. What was left out of a load shows up in the complaints
 * of the fixture's world. The last test saves buildings on their own.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "battle/simulator/AllArmysScriptableObject.h"
#include "battle/simulator/SimulateSaveData.h"
#include "engine/TestWorld.h"
#include "engine/assets/AssetReaders.h"
#include "tables/ContentTables.h"

namespace SimulateEditor {
namespace {

using GameLogic::CampType;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;

class BattleInfoTest : public testing::Test {
protected:
    // Takes the first reader offered for the asset's kind. The callback resolves references to
    // null, so the content has to stand on its own.
    static std::shared_ptr<AllArmysScriptableObject> Read(std::string_view content) {
        const auto kind = Engine::AssetKind::Of<AllArmysScriptableObject>();
        const auto readers = Engine::AssetReaders::For("Info.asset", kind);
        return std::dynamic_pointer_cast<AllArmysScriptableObject>(
            readers.at(0)->read({"Info.asset", content, [](auto&&...) { return nullptr; }}));
    }

    TableManager::ContentTables tables;
    Engine::TestWorld world;
    SimulateSaveData data;
};

TEST_F(BattleInfoTest, ComesBackWithItsCorpsFleetsAndParts) {
    data.Attacker.CorpCount = 1;
    data.Attacker.UpdateShipData(1, 1, 101, 20, 3);
    data.Attacker.UpdateShipData(1, 7, 102, 5, 1);  // fleets beyond the player's count are written too
    data.Attacker.GetPlayerData(1)->ShipEquipment.EquipmentDict.at(3)[1] = {.ItemID = 12, .Level = 3, .Quality = 2};
    data.Attacker.GetPlayerData(1)->ShipEquipment.EquipmentDict.at(3)[3] = {.ItemID = 13, .Level = 5, .Quality = 1};
    data.Defender.CorpCount = 3;
    for (const int corp : {1, 2, 3}) data.Defender.UpdateShipData(corp, 1, 200 + corp, corp, 1);
    data.Defender.GetPlayerData(3)->Wave = 2;

    AllArmysScriptableObject asset;
    BattleInfoResponse& info = asset.battleInfoResult;
    // These four empty entries are gone after saving, which shows that the list is replaced and
    // not added to.
    info.attacker.resize(4);
    data.SaveShipData(asset);
    ASSERT_THAT(info.attacker, SizeIs(1));
    EXPECT_EQ(info.attacker[0]->playerName, " (Attacker 1)");
    EXPECT_THAT(info.attacker[0]->suppressRate, SizeIs(8));
    // The numbers run on from side to side: the attacker's second fleet has 3 and the defender's
    // first has 4.
    EXPECT_EQ(info.attacker[0]->Fleets[1]->serialIdx, 3);
    EXPECT_EQ(info.defender->Fleets[0]->serialIdx, 4);
    EXPECT_THAT(info.reinforce, SizeIs(1));
    ASSERT_THAT(info.runtimeInvolve, SizeIs(1));
    // Slots count from 0 and corps from 1, so slot 2 is corp 3.
    EXPECT_EQ(info.runtimeInvolve[0]->slotId, 2);

    SimulateSaveData loaded;
    loaded.Load(info);
    EXPECT_EQ(loaded.Attacker.CorpCount, 1);
    EXPECT_EQ(loaded.Defender.CorpCount, 3);
    const auto player = loaded.Attacker.GetPlayerData(1);
    EXPECT_EQ(player->ShipDataDict.at(2).ID, 102) << "fleets close up";
    // Fleet 1 went in with a FleetCount of 3; the battle info does not bring that number back.
    EXPECT_EQ(player->ShipDataDict.at(1).FleetCount, 1);
    EXPECT_EQ(player->ShipEquipment.EquipmentDict.at(3),
              data.Attacker.GetPlayerData(1)->ShipEquipment.EquipmentDict.at(3));
    EXPECT_EQ(loaded.Defender.GetPlayerData(3)->ShipDataDict.at(1).ID, 203);
}

TEST_F(BattleInfoTest, TakesWhatTheSimulatorCanHold) {
    data.Load(Read(R"({"battleInfoResult": {
        "attacker": [
            {"slotId": 0, "Fleets": [{"shipId": 101, "fleetSize": 4}]},
            {"slotId": 3, "Fleets": [{"shipId": 102, "fleetSize": 6}], "ArmyEquipmentUnits": [
                {"shipType": 4, "equipmentList": [41, 42, 43, 44, 45, 46], "randomAbilityId": [2]},
                {"shipType": 9, "equipmentList": [41]}]},
            {"slotId": 8, "CampType": 1, "Fleets": [{"shipId": 103, "fleetSize": 6}]}]}})")
                  ->battleInfoResult);
    EXPECT_EQ(data.Attacker.CorpCount, 4) << "the corp with the highest number takes part";
    EXPECT_EQ(data.Defender.CorpCount, 1);
    // Slot 8 would be corp 9. It is not taken over, and CorpCount stays at the 4 that slot 3
    // gives.
    EXPECT_FALSE(data.Attacker.GetPlayerData(9));
    const auto& slots = data.Attacker.GetPlayerData(4)->ShipEquipment.EquipmentDict.at(4);
    EXPECT_THAT(slots, SizeIs(5));
    // Levels come from randomAbilityId by position: 41 gets the 2, while 45 has no entry there and
    // gets 0.
    EXPECT_EQ(slots[0], (SimulateEquipment{41, 2, 1}));
    EXPECT_EQ(slots[4], (SimulateEquipment{45, 0, 1}));
    EXPECT_THAT(world.complaints, ElementsAre(HasSubstr("EquipmentDict"), HasSubstr("unit type 9")));
}

TEST_F(BattleInfoTest, AStoredRecordThatIsWrittenWronglyIsRefused) {
    // A wrong outer name, a field in the wrong case (shipID for shipId) and a text that breaks off
    // end in the same exception.
    for (const char* const content :
         {R"({"battleInfo": {}})", R"({"battleInfoResult": {"defender": {"Fleets": [{"shipID": 1}]}}})", "{"})
        EXPECT_THROW(Read(content), std::invalid_argument) << content;
}

TEST_F(BattleInfoTest, StandardTowersThatTheTableLacksAreLeftOut) {
    BattleInfoResponse info;
    info.allBuildings.push_back(BuildingBind::AllocateSelf());
    SimulateSaveData::SaveBuildingData(info);
    EXPECT_THAT(info.allBuildings, IsEmpty());
}

}  // namespace
}  // namespace SimulateEditor

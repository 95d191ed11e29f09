/*
 * Checks the JSON text that SimulateSaveData writes and reads. The tests go from a full round trip
 * over missing members, odd number forms and older layouts to texts that must be refused. A load
 * works on top of what the object already holds, so several tests load twice into the same data
 * and look at what stayed. A refused text raises std::invalid_argument and leaves the object as it
 * was, which the last test relies on when it loads damaged texts into one object over and over.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <nlohmann/json.hpp>

#include "battle/maths/XorShiftRandom.h"
#include "battle/simulator/SimulateSaveData.h"
#include "tables/ContentTables.h"
#include "tables/ReadFile.h"
#include "tables/ships/ShipSettings.h"

namespace SimulateEditor {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::Pair;

class SaveTextTest : public testing::Test {
protected:
    /// Reads a text with a single attacker whose members these are.
    SimulatePlayerData Player(const std::string& members) {
        // The members go in without braces of their own. The four closing braces end the player,
        // playerDataDict, Attacker and the whole text.
        data.Load(R"({"Attacker": {"playerCodeDict": {"1": "a"}, "playerDataDict": {"a": {)" + members + "}}}}");
        // Handed out as a copy, because the next call loads over the same data.
        return *data.Attacker.GetPlayerData(1);
    }

    TableManager::ContentTables tables;
    SimulateSaveData data;
};

TEST_F(SaveTextTest, ComesBackAsItWasWritten) {
    SimulatePlayerData& player = *data.Attacker.CreatePlayerData(12);
    player.Wave = 2;
    player.UpdateShipData(3, 101, 20, 1);
    player.UpdateShipData(1, 404, 7, 3);
    player.ShipEquipment.EquipmentDict.at(4)[2] = {.ItemID = 41, .Level = 6, .Quality = 5};
    player.CaptainGroup.UpdateCaptain(2, 1, 9, 4, 3);
    player.DoorTower.Mode = DoorMode::PVE;
    player.DoorTower.SetTower(4, 101, 30);
    data.Attacker.CreatePlayerData(2);
    // Corp 7 gets the code that corp 12 received when it was created, so both lead to one player.
    data.Attacker.PlayerCodeDict[7] = "Attacker12";
    data.Defender.CorpCount = 1;
    // A character beyond ASCII and a quotation mark, which has to be escaped in the text.
    data.DoorPlayerCode = "谁\"";
    data.BattleMode = 1;
    const std::string text = data.Save();

    SimulateSaveData loaded;
    loaded.Load(text);
    // Saving again compares whatever Save writes in one go; the checks below look at single values
    // in the loaded object itself.
    EXPECT_EQ(loaded.Save(), text);
    const auto read = loaded.Attacker.GetPlayerData(7);
    ASSERT_TRUE(read);
    EXPECT_EQ(read, loaded.Attacker.GetPlayerData(12)) << "two corps share the player";
    EXPECT_EQ(read->ShipDataDict.at(1).Setting(), TableManager::ShipSettings::Get(404));
    EXPECT_EQ(read->ShipDataDict.at(1).FleetCount, 3);
    EXPECT_EQ(read->ShipEquipment.EquipmentDict.at(4)[2], (SimulateEquipment{41, 6, 5}));
    EXPECT_THAT(read->DoorTower.TowerDict, ElementsAre(Pair(4, SimulateTower{101, 30})));

    // Corp 12 was created before corp 2 and stands before it; sorting by number would turn them
    // round. CorpCount is the default of 5, which a corp numbered 12 does not raise.
    EXPECT_THAT(text, testing::StartsWith(R"({"Attacker":{"CorpCount":5,"playerCodeDict":{"12":"Attacker12","2":)"))
        << "entries keep their order";
}

TEST_F(SaveTextTest, WhatIsLeftOut) {
    data.Attacker.CreatePlayerData(1);
    data.Attacker.CorpCount = 9;
    data.DoorPlayerCode = "x";
    // 7 differs from the defaults expected below, so a value that was merely left alone would be
    // noticed.
    data.BattleMode = data.BattleTime = data.BattleCount = data.DefenderCount = 7;
    data.Load("{}");
    // A side that is missing from the text is left alone, while missing single values at the top
    // go back to their defaults.
    EXPECT_TRUE(data.Attacker.GetPlayerData(1));
    EXPECT_EQ(data.Attacker.CorpCount, 9);
    EXPECT_EQ(data.DoorPlayerCode, "");
    EXPECT_EQ(data.BattleMode, 0);
    EXPECT_EQ(data.BattleTime, 60);
    EXPECT_EQ(data.BattleCount, 1);
    EXPECT_EQ(data.WaveTime, 30);
    EXPECT_EQ(data.DefenderCount, 50);

    data.Load(R"({"Attacker": {"playerDataDict": {"b": {}}}})");
    // Within a side that is given, a missing playerCodeDict keeps the old codes, but
    // playerDataDict is replaced. Attacker01 now leads to no data, since "b" is the one player
    // left, and the missing CorpCount falls from 9 back to 5.
    EXPECT_THAT(data.Attacker.PlayerCodeDict, ElementsAre(Pair(1, "Attacker01")));
    EXPECT_FALSE(data.Attacker.GetPlayerData(1));
    EXPECT_EQ(data.Attacker.CorpCount, 5);
}

TEST_F(SaveTextTest, PlayersOfEveryForm) {
    const SimulatePlayerData bare = Player(R"("shipDataDict": {"1": {"ID": 101, "Count": 5}}, "DoorTower": {})");
    EXPECT_EQ(bare.FleetCount, 0) << "unlike that of a new player";
    EXPECT_EQ(bare.ShipDataDict.size(), 1u);
    // Without shipEquipment in the text the four default entries stay; when it is given, as for
    // parts below, it replaces them.
    EXPECT_EQ(bare.ShipEquipment.EquipmentDict.size(), 4u);

    const SimulatePlayerData numbers =
        Player(R"("wave": 2.5, "fleetCount": " 12 ", "captainGroup": {"captainCount": null,
        "captainDict": {"1": {"id": true, "level": null, "rank": 3.5}}})");
    EXPECT_EQ(numbers.Wave, 2) << "halves go to the even neighbour";
    EXPECT_EQ(numbers.FleetCount, 12);
    EXPECT_EQ(numbers.CaptainGroup.CaptainCount, 0) << "null is not missing";
    // True counts as 1 and null as 0, the missing quality takes its default of 1, and 3.5 goes to
    // its even neighbour 4.
    EXPECT_EQ(*numbers.CaptainGroup.GetCaptain(1), (SimulateCaptain{.ID = 1, .Level = 0, .Quality = 1, .Rank = 4}));

    // The slot keys 4, 0 and 9 do not decide the place: the parts close up in the order of the
    // text, so item 11 comes first.
    const SimulatePlayerData parts = Player(
        R"("shipEquipment": {"3": {"4": {"ItemID": 11}, "0": {"ItemID": 12, "Level": 3}, "9": {"ItemID": 13}}})");
    EXPECT_THAT(parts.ShipEquipment.EquipmentDict,
                ElementsAre(Pair(3, ElementsAre(SimulateEquipment{11, 0, 1}, SimulateEquipment{12, 3, 1},
                                                SimulateEquipment{13, 0, 1}))));

    // Both keys read as the number 1, and among ships the later entry wins. In playerCodeDict the
    // same pair is refused.
    const SimulatePlayerData twice = Player(R"("shipDataDict": {"1": {"ID": 101}, "01": {"ID": 102}})");
    EXPECT_EQ(twice.ShipDataDict.at(1).ID, 102);
}

TEST_F(SaveTextTest, OlderTexts) {
    // Here playerDict is keyed by corp, so the code Defender12 is made up from the number. The
    // parts lie outside the side, by corp, type and slot. Those of corp 4 are dropped, because it
    // has no player.
    data.Load(R"({"Defender": {"playerDict": {"12": {"wave": 3}}},
                  "DefenderShipEquipment": {"12": {"3": {"0": {"ItemID": 11}}}, "4": {"3": {"0": {"ItemID": 12}}}}})");
    EXPECT_THAT(data.Defender.PlayerCodeDict, ElementsAre(Pair(12, "Defender12")));
    EXPECT_EQ(data.Defender.GetPlayerData(12)->Wave, 3);
    EXPECT_EQ(data.Defender.GetPlayerData(12)->ShipEquipment.EquipmentDict.at(3)[0].ItemID, 11);

    SimulateSaveData::EquipmentByCorp equipment;
    equipment[12].EquipmentDict.at(5)[1].ItemID = 13;
    // This text has no Defender, so the player of corp 12 from the load before is still there to
    // receive the parts.
    data.Load(R"({"DefenderShipEquipment": )" + SimulateSaveData::SerializeShipEquipmentSaveData(equipment).dump() +
              "}");
    EXPECT_EQ(data.Defender.GetPlayerData(12)->ShipEquipment.EquipmentDict.at(5)[1].ItemID, 13);
}

TEST_F(SaveTextTest, ABrokenTextChangesNothing) {
    data.Defender.UpdateShipData(1, 1, 101, 20, 1);
    data.BattleMode = 3;
    const std::string before = data.Save();
    struct Case {
        const char *text, *error;
    };
    // Some faults come after parts that can be read, such as the BattleTime beyond 32 bits that
    // follows a valid Defender. They show that nothing is taken over before the whole text has
    // been read. The playerDict case clashes with corp 1, which the first line of this test has
    // made, and not with another entry of its own text.
    for (const Case& c : {
             Case{R"({"Attacker": {"CorpCount")", "is no JSON"},
             {"[]", "the whole is no object"},
             {R"({"Attacker": 1})", "Attacker is no object"},
             {R"({"Defender": {"playerDataDict": {}}, "BattleTime": 3000000000})", "BattleTime is no whole number"},
             {R"({"Defender": {"playerCodeDict": {"one": "a"}}})", "playerCodeDict.one is no whole number"},
             {R"({"Defender": {"playerCodeDict": {"1": "a", "01": "b"}}})", "playerCodeDict.01 is given twice"},
             {R"({"Defender": {"playerDict": {"1": {}}}})", "playerDict.1 is given twice"},
             {R"({"DefenderShipEquipment": {"1": {"3": {"0": {"ItemID": 5}}, "4": {"0": {}}}}})", "ItemID is missing"},
         }) {
        try {
            data.Load(c.text);
            ADD_FAILURE() << c.text;
        } catch (const std::invalid_argument& error) {
            EXPECT_THAT(error.what(), HasSubstr(c.error));
        }
        EXPECT_EQ(data.Save(), before) << c.text;
    }
}

TEST_F(SaveTextTest, ADamagedTextIsReadOrRefused) {
    const std::string whole = Tavrin::ReadFile("content/Assets/PublicAssets/SimulateEditorData/Harbour.txt");
    // Some pieces keep the JSON valid but change a value or its type, others break the syntax.
    // 2147483647 is the largest 32-bit int, and 1e400 is too large for a double.
    constexpr std::string_view pieces[] = {"-1", "0", "99999", "2147483647", "null", "{}", "\"", ",", "1e400", "true"};
    // The fixed seed makes the rounds repeat exactly.
    XorShiftRandom random(1);
    int read = 0;
    for (int round = 0; round < 2000; ++round) {
        std::string text = whole;
        for (int damage = random.Next(1, 4); damage > 0; --damage) {
            // Mostly a number, and else any place.
            auto place = std::size_t(random.Next(0, int(text.size())));
            // In three of four cases the place moves on to the next digit. If none follows,
            // find_first_of gives npos, which is cut down to the end of the text.
            if (random.Next(0, 4) > 0) place = std::min(text.find_first_of("0123456789", place), text.size());
            // The digits from the place onwards are replaced: in "60", place 0 swaps the whole
            // number and place 1 just the 0. Where no digit stands, end equals place and the piece
            // is inserted.
            const std::size_t end = std::min(text.find_first_not_of("0123456789", place), text.size());
            text.replace(place, end - place, pieces[std::size_t(random.Next(0, int(std::size(pieces))))]);
        }
        try {
            data.Load(text);
            // Values that can be read must also do for building armies, or be refused with the
            // same exception. Anything else that is thrown fails the test.
            data.ToAllAramyList(1, 50);
            ++read;
        } catch (const std::invalid_argument&) {
        }
    }
    // Both outcomes have to be common among the 2000 rounds; otherwise the damage would be too
    // heavy or too light to try both paths.
    EXPECT_GT(read, 100);
    EXPECT_LT(read, 1900);
}

}  // namespace
}  // namespace SimulateEditor

/*
 * Digests battle reports and checks the sums, the plunder, the wording and the size that the
 * reader is shown. Digest builds each report for Ann from a few fields, so whatever a test leaves
 * out also shows how absent values are treated. The wording is asked for afterwards with a
 * reader's name, and one report can thus be told from either side or to someone who did not fight.
 */
#include "social/mail/MailExtraData.h"

#include "protocol/messages/Records.h"
#include "services/localisation/LocalizationManager.h"
#include "social/Records.h"

namespace Social {
namespace {

using MailExtraData::BattleReportData;
using testing::ElementsAre;
using testing::HasSubstr;

class BattleReportDataTest : public RecordTest {
protected:
    static BattleReportData Digest(const std::string& fields) {
        // The parsed record is held here only by a temporary, so the tests look at nothing but the
        // finished digest.
        return {"Ann", true, Parsed<Wire::BattleReport>(fields).get()};
    }
};

TEST_F(BattleReportDataTest, SumsEachPlayersShips) {
    // Camp 0, which is also the value when none is given, attacks; Cid with camp 2 is among the
    // defenders although he is listed first.
    const auto report = Digest(R"(battlePosition: 4 castleDefence: 70 castleDefence: 90 ammoCount: 8 ammoCount: 3
        battleReportDetail { playerName: "Cid" campType: 2 }
        battleReportDetail { playerName: "Ann" guildName: "GUL"
            fleetDetail { shipId: 23 lossFleet: 5 damagedFleet: 3 survivalFleet: 10 destroyFleet: 7 battleDamagedFleet: 1 }
            fleetDetail { shipId: 201 lossFleet: 1 survivalFleet: 2 destroyFleet: 4 battleDamagedFleet: 2 } })");
    // One of three position numbers is given, and the other two are 0.
    EXPECT_EQ(std::tie(report.KingdomID, report.PosX, report.PosY), std::tuple(4, 0, 0));
    EXPECT_EQ(std::tie(report.CastleDefence, report.CastleMaxDefence, report.AmmoCount, report.AmmoRemindCount),
              std::tuple(70, 90, 8, 3));
    EXPECT_EQ(report.DefenderMVP()->PlayerName, "Cid");
    EXPECT_EQ(report.AttackerGuildShortName, "GUL");
    const MailExtraData::PlayerFleet& ann = *report.AttackerMVP();
    // Both ships are added up: 5 + 1 dead, 3 hurt, 10 + 2 alive, together 21, with 7 + 4 kills and
    // 1 + 2 damaged in battle.
    EXPECT_EQ(
        std::tie(ann.DeadCount, ann.HurtCount, ann.AliveCount, ann.FleetCount, ann.KillCount, ann.BattleDamageCount),
        std::tuple(6, 3, 12, 21, 11, 3));
    // Dead and damaged ships both cost power: 5 + 3 of ship 23 at 18 each and one of ship 201 at 5
    // make 149.
    EXPECT_EQ(ann.ReducePower, 8 * 18 + 5);
    EXPECT_EQ(ann.KingdomID, 1);
    EXPECT_EQ(ann.FleetInformationList.at(1).KillCount, 4);
}

TEST_F(BattleReportDataTest, TheWholeSidesPlunderFallsBackOnTheOwners) {
    // The first four amounts are the owner's, the next four those of the whole side. Each missing
    // one falls back separately, so five amounts give 5, 2, 3, 4.
    for (const auto& [amounts, all] :
         {std::pair(2, std::tuple(1, 2, 0, 0)), {4, {1, 2, 3, 4}}, {5, {5, 2, 3, 4}}, {8, {5, 6, 7, 8}}}) {
        std::string fields;
        for (int amount = 1; amount <= amounts; ++amount) fields += Core::Format("resourceAmount: {0} ", amount);
        const auto report = Digest(fields);
        EXPECT_EQ(std::tie(report.AllFoodReduce, report.AllMetalReduce, report.AllOilReduce, report.AllUraniumReduce),
                  all);
        // The owner's own share is unaffected by the amounts that follow.
        EXPECT_EQ(report.FoodReduce, 1);
    }
}

TEST_F(BattleReportDataTest, IsToldFromTheReadersSide) {
    // Ann leads the attackers and Abe fights beside her; Bob defends.
    const std::string sides = R"(battleReportDetail { playerName: "Ann" guildName: "A" }
        battleReportDetail { playerName: "Abe" } battleReportDetail { playerName: "Bob" guildName: "B" campType: 1 } )";
    const std::string fort = "{WorldBuilding_100001}";
    // Tile 2102 is kind 21 at level 2.
    const std::string farm = Localization::LocalizationManager::LevelString("<{ResourceTile_21}>", 2);
    struct Case {
        const char *fields, *reader, *key;
        std::vector<std::string> parameters;
    };
    // The opponent's guild and leader come first. Abe, who is not the leader, is also told in a
    // defeat that Ann led his side. Names respect case, so "ann" is a stranger, and strangers see
    // the battle as defenders do. A campType in the report overrides the side found by name. A
    // world building goes before a resource tile if both are given, and the unknown building 5
    // appears as its number.
    for (const Case& c : {
             Case{"winCamp: 0", "Abe", "Attacker_Victory", {"B", "Bob"}},
             {"winCamp: 1", "Ann", "Attacker_Failure", {"B", "Bob"}},
             {"winCamp: 1", "Abe", "Attacker_Failure", {"B", "Bob", "Ann"}},
             {"winCamp: 1", "ann", "Defender_Victory", {"A", "Ann"}},
             {"winCamp: 0", "Bob", "Defender_Failure", {"A", "Ann"}},
             {"winCamp: 0 campType: 1", "Ann", "Defender_Failure2", {"A", "Ann", "Bob"}},
             {"winCamp: 0 campType: 0", "Bob", "Attacker_Victory", {"B", "Bob"}},
             {"winCamp: 0 worldBuildingId: 100001 resourceTileID: 2102", "Ann", "Attacker_Victory_Guild", {"B", fort}},
             {"winCamp: 0 worldBuildingId: 100001", "Cid", "Defender_Failure_Guild", {"A", "Ann", fort}},
             {"winCamp: 1 worldBuildingId: 5", "Bob", "Defender_Victory_Guild", {"A", "Ann", "5"}},
             {"winCamp: 1 resourceTileID: 2102", "Bob", "Defender_Victory_Resource", {"A", "Ann"}},
             {"winCamp: 0 resourceTileID: 2102", "Cid", "Defender_Failure_Resource", {"A", "Ann", farm}},
             {"winCamp: 0 resourceTileID: 2102", "Ann", "Attacker_Victory_Resource", {"B", "Bob", farm}},
         }) {
        const auto report = Digest(sides + c.fields);
        std::vector<std::string> parameters{"stale"};
        report.GetBattleDescriptionParamList(c.reader, &Looked, parameters);
        EXPECT_EQ(report.GetBattleDescription(c.reader), "{UI_Report_" + std::string(c.key) + "}") << c.fields;
        EXPECT_EQ(parameters, c.parameters) << c.key;
        // The heading must agree with the description: victory in the one exactly when the other
        // speaks of it.
        EXPECT_EQ(report.GetBattleResult(c.reader) == "{UI_Report_Victory}", strstr(c.key, "Victory") != nullptr);
    }

    std::vector<std::string> parameters;
    // With no defender to take it from, the guild comes from the report's own field and the name
    // stays empty.
    Digest(R"(campType: 0 defenderGuildShortName: "B")").GetBattleDescriptionParamList("Ann", &Looked, parameters);
    EXPECT_THAT(parameters, ElementsAre("B", "")) << "nobody defended";
}

TEST_F(BattleReportDataTest, KnowsTheSizeOfWhatWasFoughtOver) {
    // Without a target the size is 2. A super tile is larger than a plain one, and an unknown
    // building counts as 1.
    for (const auto& [fields, size] : {std::pair("", 2),
                                       {"worldBuildingId: 100001", 11},
                                       {"resourceTileID: 2101", 1},
                                       {"resourceTileID: 2101 isSuper: true", 3},
                                       {"worldBuildingId: 5", 1}})
        EXPECT_EQ(Digest(fields).AreaSize(), size) << fields;
}

TEST_F(BattleReportDataTest, ComplainsOfAnAddressThatLacksSomething) {
    EXPECT_FALSE(Digest("").remoteReport);
    // A day of 0 has been given and is not complained of; what counts is whether a field is
    // present. The report is still marked as remote, while a battle report without this part, as
    // above, causes no complaint.
    const auto report = Digest(R"(reportInfo { day: 0 version: "7" })");
    EXPECT_EQ(std::tie(report.remoteReport, report.version), std::tuple(true, "7"));
    EXPECT_THAT(world.complaints, ElementsAre(HasSubstr("no gameId"), HasSubstr("no timestamp")));
}

}  // namespace
}  // namespace Social

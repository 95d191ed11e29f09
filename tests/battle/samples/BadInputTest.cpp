#include <regex>

#include "battle/BattleData.h"
#include "battle/TestBattle.h"
#include "battle/driver/hosting/BattleFiles.h"
#include "battle/samples/PVEBattleArmyCreater.h"
#include "battle/samples/PVPBattleArmyCreater.h"
#include "protocol/codec/Codec.h"
#include "protocol/messages/Battles.h"

namespace GameLogic {
namespace {

/// All that a battle is fought from, to be spoilt in one place.
struct WholeInput {
    std::shared_ptr<Wire::AllArmy> armies;
    std::shared_ptr<Wire::AllUserInputData> player;  ///< only in a stage
    BattleFiles files;
    std::string armyTail, playerTail;  ///< appended to the encoded messages

    Wire::Fleet& Fleet() const { return *armies->army->fleets.front(); }
    void Describe(const char* pattern, const char* replacement) {
        const std::string changed = std::regex_replace(files.formationData, std::regex(pattern), replacement,
                                                       std::regex_constants::format_first_only);
        ASSERT_NE(changed, files.formationData) << pattern;
        files.formationData = changed;
    }
    /// A description that is known brings its own sea along, so this makes it an unknown one.
    std::string& Sea() {
        files.formationData += ' ';
        return files.navMeshData;
    }

    BattleOutcome Fight() const {
        const std::string records[] = {Protocol::Encode(*armies) + armyTail};
        const BattleRunner runner(true);
        if (!player) return runner.RunPVP(records, files.formationData, files.navMeshData);
        return runner.RunPVE(records[0], Protocol::Encode(*player) + playerTail, files.formationData, files.navMeshData,
                             10, 4);
    }
};

WholeInput InputOfPlayers() {
    WholeInput input{PVPBattleArmyCreater(1, false).CreateFakeAllArmy(1, 1), nullptr,
                     BattleFiles::OfPlayerBattles(ContentBattleData())};
    input.armies->elapsedTime = 30;
    return input;
}

WholeInput InputOfAStage() {
    const PVEBattleArmyCreater creator(1, 2);
    WholeInput input{Protocol::Decode<Wire::AllArmy>(creator.result),
                     Protocol::Decode<Wire::AllUserInputData>(creator.inputResult),
                     BattleFiles::OfStage(ContentBattleData(), RequireStage(2))};
    input.player->battleTime = 20;
    return input;
}

struct Spoiling {
    const char* complaint;
    void (*spoil)(WholeInput&);
};

/// Each is refused with its complaint, and the battle after it goes as if nothing had happened.
void ExpectRefused(WholeInput (*make)(), std::initializer_list<Spoiling> cases) {
    const BattleData data;
    const auto fightSound = [&] {
        BattleOutcome outcome;
        LoggedBy([&] { outcome = make().Fight(); });  // it runs out of time, and says so
        return outcome;
    };
    const BattleOutcome sound = fightSound();
    ASSERT_NE(sound.battleResult, BattleOutcome::Failed);
    for (const auto& [complaint, spoil] : cases) {
        WholeInput input = make();
        spoil(input);
        BattleOutcome outcome;
        EXPECT_THAT(LoggedBy([&] { outcome = input.Fight(); }), testing::HasSubstr(complaint));
        EXPECT_EQ(outcome, BattleOutcome()) << complaint;
        EXPECT_EQ(fightSound(), sound) << complaint;
    }
}

TEST(BadInput, ABattleOfPlayersIsRefusedWithItsReason) {
    ExpectRefused(
        InputOfPlayers,
        {
            {"AllArmy", [](WholeInput& input) { input.armyTail = "\x22\xFF\xFF\xFF\xFF\x07"; }},
            {"There is no ship 999", [](WholeInput& input) { input.Fleet().shipId = 999; }},
            {"Two fleets have the id",
             [](WholeInput& input) { input.Fleet().id = input.armies->attacker[0]->fleets[0]->id; }},
            {"detect is not a finite number", [](WholeInput& input) { input.Fleet().detect = INFINITY; }},
            {"never reaches the time limit", [](WholeInput& input) { input.armies->elapsedTime = INT_MAX; }},
            {"is no JSON", [](WholeInput& input) { input.files.formationData.resize(100); }},
            {"lacks places",
             [](WholeInput& input) {
                 input.files.formationData =
                     R"({"unitMapping": [{"sequence": 1, "force": 0, "slotId": 7, "position": {"x": 0, "y": 0, "z": 0}, "rotation": {"x": 0, "y": 0, "z": 0}}]})";
             }},
            {"bytes instead of", [](WholeInput& input) { input.Sea().pop_back(); }},
            {"bytes instead of", [](WholeInput& input) { input.Sea().resize(1 << 20); }},
            {"cells a side", [](WholeInput& input) { input.Sea().replace(20, 8, 8, '\x7F'); }},
            {"too short for its header", [](WholeInput& input) { input.Sea().clear(); }},
        });
}

TEST(BadInput, AStageIsRefusedWithItsReason) {
    ExpectRefused(
        InputOfAStage,
        {
            {"AllUserInputData", [](WholeInput& input) { input.playerTail = "\x0A\x7F"; }},
            {"Army", [](WholeInput& input) { input.armies->army = nullptr; }},
            {"There is no ship -1", [](WholeInput& input) { input.Fleet().shipId = -1; }},
            {"triggerPoint.x is not a finite number",
             [](WholeInput& input) { input.player->userInputData[0]->triggerPoint->x = NAN; }},
            {"never reaches the time limit", [](WholeInput& input) { input.player->battleTime = INT_MAX; }},
            {"Wroing ship group Id: 5",
             [](WholeInput& input) { input.Describe(R"("shipGroupId": ?\d+)", R"("shipGroupId":5)"); }},
            {"Two units have the id",
             [](WholeInput& input) { input.Describe(R"("sequence": ?3\b)", R"("sequence":1)"); }},
            {"x is no finite number",
             [](WholeInput& input) { input.Describe(R"("x": ?-?[\d.]+,"y": ?0[.0]*,"z")", R"("x":"inf","y":0,"z")"); }},
        });
}

// Nothing forbids these, so they are fought; they must neither stall a battle nor take it down.
TEST(BadInput, AbsurdButLawfulInputIsFoughtToItsEnd) {
    const BattleData data;
    for (WholeInput (*const make)() : {InputOfPlayers, InputOfAStage})
        for (const auto& [whole, real] : {std::pair{INT_MAX, 3e38f}, {INT_MIN, -3e38f}, {0, 0.0f}}) {
            const WholeInput input = make();
            for (const auto& fleet : input.armies->army->fleets) {
                fleet->attack = fleet->defense = fleet->hp = fleet->critical = fleet->fleetSize =
                    fleet->originalFleetSize = whole;
                fleet->battleSpeed = fleet->detect = fleet->antidetect = fleet->damageAddRate = fleet->penetrationRate =
                    real;
            }
            input.armies->maxFleetSize = 1;
            LoggedBy([&] { EXPECT_NE(input.Fight().battleResult, BattleOutcome::Failed) << whole; });
        }
}

TEST(BadInput, ADescriptionThatLacksPointsTakesNoBattleDown) {
    const BattleData data;
    WholeInput stage = InputOfAStage();
    stage.Describe(R"re(("dicSlotPath": ?\{"\d+": ?\[)[^\]]*)re", "$1");
    LoggedBy([&] { stage.Fight(); });

    WholeInput players = InputOfPlayers();
    players.Describe(R"re(("Defender": ?\[\{.*?\}\})[^\]]*)re", "$1");
    players.armies->maxFleetSize = 1000;
    players.armies->maxDefenderFleetCount = 1;
    EXPECT_THAT(LoggedBy([&] { players.Fight(); }), testing::HasSubstr("support points"));
}

}  // namespace
}  // namespace GameLogic

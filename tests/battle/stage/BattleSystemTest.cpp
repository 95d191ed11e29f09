#include "battle/stage/BattleSystem.h"

#include "base/model/PortClient.h"
#include "battle/samples/PVEBattleArmyCreater.h"
#include "battle/samples/SampleBattle.h"
#include "battle/stage/BattleSceneEvent.h"
#include "battle/stage/BattleType.h"
#include "battle/stage/SceneGuard.h"
#include "captains/Enlist.h"
#include "events/catalogue/StageEvents.h"
#include "protocol/codec/Codec.h"
#include "protocol/messages/Battles.h"
#include "protocol/messages/Session.h"
#include "protocol/messages/Store.h"
#include "ships/ShipSetInfo.h"
#include "tables/player/QuestSettings.h"
#include "tables/world/StageSettings.h"
#include "tools/standin/Rules.h"
#include "tools/standin/rules/battle/Stages.h"
#include "tools/standin/rules/world/Troops.h"
#include "tutorial/NewbieSystem.h"

namespace Standin {
namespace {

using namespace Utility::Scene;
using News = BattleSceneEvent::BattleEventType;
using testing::ElementsAre;

class BattleSystemTest : public PortClient {
protected:
    void SetUp() override {
        // A failed login ends SetUp here, so that the guard is not set up without a session.
        ASSERT_NO_FATAL_FAILURE(LogIn());
        guard.emplace();
    }
    void TearDown() override { guard.reset(); }

    static BattleSystem& Stages() { return Get<BattleSystem>(); }
    // Gives write access to the loaded table row itself, so a change counts for whatever reads
    // that row.
    static TableManager::PVEStageSetting& Row(int stageId) {
        return const_cast<TableManager::PVEStageSetting&>(*TableManager::PVEStageSettings::Get(stageId));
    }
    void Prepare(const std::vector<int>& captains = {}) {
        std::vector<std::shared_ptr<Wire::ShipInfo>> ships;
        // The order matters: the tests find the fleets in the answer at the same places, so index
        // 2 is ship 105, the submarine.
        for (const int shipId : {405, 205, 105, 305}) AddTo(ships).nShipId = shipId;
        Stages().RequestPrepareStage(ships, captains);
        Settle();
    }
    void BeginFirstStage(const std::vector<int>& captains = {}) {
        Stages().RequestScoutStage(1);
        Settle();
        Prepare(captains);
    }
    /// Without input no fleet is put on the water.
    void ClaimVictory(bool withInput) {
        // Has to be set before the sample battle below is built, since it names the place of the
        // battle data.
        PVEBattleArmyCreater::rootPath = GameLogic::ContentBattleData();
        const auto input = Protocol::Decode<Wire::AllUserInputData>(PVEBattleArmyCreater(1, 1).inputResult);
        if (!withInput) input->userInputData.clear();
        // The id and the seed come from the scene of the current run, so that the server can
        // repeat that very battle. Victory is claimed in both cases, and without input the claim
        // is false.
        Stages().RequestStageFinishResult(guard->Sent<std::int64_t>("BattleId"), guard->Sent<int>("RandomSeed"),
                                          withInput ? 600 : 5, GameLogic::BattleResult::Attacker, input->userInputData,
                                          nullptr);
        Settle();
    }

    // Tells whether scouting leads to a battle scene. The old bundle is cleared first, or an
    // earlier run would pass for a new one. Asking has an effect: when the answer is true, a run
    // of stage 1 has begun.
    bool CanSail() {
        guard->bundle = nullptr;
        Stages().RequestScoutStage(1);
        Settle();
        return guard->bundle != nullptr;
    }

    std::optional<SceneGuard> guard;
};

TEST_F(BattleSystemTest, AStageIsScoutedPreparedAndWon) {
    const auto& news = Record<BattleSceneEvent>([](auto& event) { return int(event.battleEventType); });
    const int stamina = Me().Stamina().Value();
    // Preparing without having scouted does nothing: it adds no event to the list below and costs
    // no stamina.
    Prepare();
    EXPECT_FALSE(Stages().IsStageUnlock(2));

    BeginFirstStage();
    EXPECT_EQ(guard->Sent<std::string>("NavMeshData"), "Assets/PublicAssets/Config/BattleUseData/Pve001_001.bytes");
    EXPECT_EQ(guard->Sent<BattleType>("BattleType"), BattleType::Stage);
    EXPECT_EQ(Me().Stamina().Value(), stamina - 6);
    ClaimVictory(true);
    EXPECT_THAT(news, ElementsAre(int(News::OnStageTeamResponse), int(News::OnStageFinishResponse),
                                  int(News::StageInfoUpdated)));
    EXPECT_TRUE(Stages().IsStageCanSweep(1));
    EXPECT_TRUE(Stages().IsStageUnlock(2));
    EXPECT_EQ(Stages().GetLatestStageId(), 2);
}

TEST_F(BattleSystemTest, PartsAndCaptainsCountAsTheyDoOnTheMap) {
    constexpr int Crane = 2, Torpedoes = 11, Submarines = 105;
    Enlist(OnServer(), Crane, 5, 2);  // 18 % for all ships and as much again for submarines
    Command("pm addpart " + std::to_string(Torpedoes));
    // Fits the part by writing into the answer that the server keeps, without a request from the
    // client.
    OnServer().Kept<Wire::MSG_GS2CL_EQUIPMENT_RESPONSE>().shipEquipmentInfo[0]->equipmentList[0] = Torpedoes;
    // The captain takes the second of five places, with 0 in the others. At sea below he is the
    // sole entry, and the attack is the same.
    BeginFirstStage({0, Crane, 0, 0, 0});
    const auto& fleets = OnServer().Kept<Wire::MSG_GS2CL_STAGE_PREPARE_RESPONSE>().army->fleets;
    ASSERT_THAT(fleets, testing::SizeIs(4));
    EXPECT_EQ(fleets[0]->attack, 216);
    EXPECT_EQ(fleets[2]->attack, 279);
    // In a stage the size follows from the stage's row, with 50 on top here; at sea it is the
    // number of ships sent. So the two fleets compare in attack but not in size.
    EXPECT_EQ(fleets[2]->fleetSize, Row(1).ArmySizeBase + 50);
    const auto atSea = ArmyOf(OnServer(), {{Submarines, 10}}, {Crane});
    EXPECT_EQ(atSea->fleets[0]->attack, fleets[2]->attack);
    EXPECT_EQ(atSea->fleets[0]->fleetSize, 10);
}

TEST_F(BattleSystemTest, ResearchAndTalentsCountInStagesAndOnTheMap) {
    constexpr int Submarines = 105;
    // 5 % attack for submarines, 2 % more health for all, both in each of three levels.
    OnServer().Kept<Wire::MSG_GS2CL_TECH_LOAD_RESPONSE>().techLevelId = {10042103, 10020103};
    OnServer().Kept<Wire::MSG_GS2CL_TALENT_INFO_RESPONSE>().talentLevelId = {101};  // 2 % attack for all
    // The levels above must be in place by now, since the server works out the fleets when the
    // stage is prepared.
    BeginFirstStage();
    const auto& fleets = OnServer().Kept<Wire::MSG_GS2CL_STAGE_PREPARE_RESPONSE>().army->fleets;
    ASSERT_THAT(fleets, testing::SizeIs(4));
    // This fleet gains from the talent alone, whereas the submarines at index 2 gain from the
    // research as well.
    EXPECT_EQ(fleets[0]->attack, 187);
    EXPECT_EQ(fleets[2]->attack, 233);
    EXPECT_EQ(fleets[2]->hp, 1056);
    EXPECT_EQ(ArmyOf(OnServer(), {{Submarines, 10}}, {})->fleets[0]->attack, fleets[2]->attack);
}

TEST_F(BattleSystemTest, AVictoryThatTheServerCannotRepeatDoesNotCount) {
    const auto& errors = Record<OnBattleResponseErrorEvent>();
    BeginFirstStage();
    // Without input no fleet sails, so the server's repetition does not end in the claimed
    // victory.
    ClaimVictory(false);
    EXPECT_EQ(errors.size(), 1u);
    EXPECT_FALSE(Stages().IsStageCompleted(1));
}

TEST_F(BattleSystemTest, AResultGoesOutAgainUntilItIsAcceptedAndCountsOnce) {
    const auto& verdicts = Record<BattleSceneEvent>([](auto& event) { return event.Stars; });
    BeginFirstStage();
    Spoil<Wire::MSG_CL2GS_STAGE_FINISH_REQUEST>(Fault::Cut);
    ClaimVictory(true);
    Reconnect();
    // The same events are recorded for other steps of the run, so just those with three stars are
    // counted.
    EXPECT_EQ(std::ranges::count(verdicts, 3), 1);
    // Here limit is the number of plays used up; 1 shows that sending the report twice did not
    // count twice.
    EXPECT_EQ(Stages().GetStageInfo(1)->limit, 1);
}

TEST_F(BattleSystemTest, AResultOutlastsABusyServer) {
    const auto& errors = Record<OnBattleResponseErrorEvent>();
    BeginFirstStage();
    server.Spoil(Wire::MSG_CL2GS_STAGE_FINISH_REQUEST::Schema.messageId, Fault::Busy, 5);
    ClaimVictory(true);
    // Gives the client time to repeat the report until the five busy answers are used up.
    Pass(60);
    EXPECT_EQ(errors.size(), 0u);
    EXPECT_TRUE(Stages().IsStageCompleted(1));
}

TEST_F(BattleSystemTest, AWinIsJudgedBeforeTheNextRunBegins) {
    BeginFirstStage();
    // The first busy answer meets the report itself and the second meets the first round below, so
    // the verdict arrives in the second round.
    server.Spoil(Wire::MSG_CL2GS_STAGE_FINISH_REQUEST::Schema.messageId, Fault::Busy, 2);
    ClaimVictory(true);
    guard->bundle = nullptr;
    for (const bool isJudged : {false, true}) {
        Stages().RequestScoutStage(1);  // he asks for the verdict in this way
        Settle();
        EXPECT_EQ(Stages().IsStageCompleted(1), isJudged);
        // Even the request that brings the verdict does not begin a run; the player has to scout
        // again afterwards.
        EXPECT_EQ(guard->bundle, nullptr);
    }
    Stages().RequestScoutStage(2);
    Settle();
    EXPECT_EQ(guard->Sent<int>("StageId"), 2);
}

TEST_F(BattleSystemTest, AWinThatIsNeverJudgedClosesTheStagesForSomeMinutesOnly) {
    const int Report = Wire::MSG_CL2GS_STAGE_FINISH_REQUEST::Schema.messageId;
    const auto& errors = Record<OnBattleResponseErrorEvent>();
    BeginFirstStage();
    // With 1000 silent answers, no report gets a reply for the length of this part.
    server.Spoil(Report, Fault::Silent, 1000);
    ClaimVictory(true);
    // The stages are still closed after 240 seconds, and also after 90 more and a new connection.
    // Another 60, which makes 390, open them.
    Pass(240);
    EXPECT_FALSE(CanSail());
    Pass(90);
    Reconnect();
    EXPECT_FALSE(CanSail()) << "the answer may have been lost with the connection";
    Pass(60);
    EXPECT_TRUE(CanSail());

    // A count of 0 ends the fault, so that the server answers reports again.
    server.Spoil(Report, Fault::Silent, 0);
    // No scouting is needed here, because the last CanSail has already begun a run of stage 1.
    Prepare();
    Pass(120);
    EXPECT_EQ(errors.size(), 0u) << "the server is still asked about a battle that it has forgotten";
    ClaimVictory(true);
    EXPECT_TRUE(Stages().IsStageCompleted(1));
    EXPECT_TRUE(CanSail());
}

TEST_F(BattleSystemTest, AConnectionThatBreaksAgainAndAgainDoesNotCloseTheStagesForGood) {
    BeginFirstStage();
    server.Spoil(Wire::MSG_CL2GS_STAGE_FINISH_REQUEST::Schema.messageId, Fault::Silent, 1000);
    ClaimVictory(true);
    int minutes = 0;
    // A round takes about a minute and ends with a new connection. If reconnecting started the
    // wait afresh each time, the loop would run to 20; the lower bound of 5 makes sure that the
    // stages do not open at once either.
    for (; minutes < 20 && !CanSail(); ++minutes) {
        Pass(59);
        Reconnect();
    }
    EXPECT_THAT(minutes, testing::AllOf(testing::Gt(5), testing::Lt(20)));
}

TEST_F(BattleSystemTest, AReportThatBreaksEachConnectionLeavesTimeToPlay) {
    BeginFirstStage();
    StayAWhile();
    server.Spoil(Wire::MSG_CL2GS_STAGE_FINISH_REQUEST::Schema.messageId, Fault::Cut, 1000);
    Stages().RequestStageFinishResult(guard->Sent<std::int64_t>("BattleId"), guard->Sent<int>("RandomSeed"), 5,
                                      GameLogic::BattleResult::Attacker, {}, nullptr);
    // Each round waits for a loss and then for the new connection. From the fourth loss on, time
    // moves by 8 and then by 4 before the next loss is awaited.
    for (int losses = 0; losses < 12; ++losses) {
        ASSERT_TRUE(world.PumpUntil([] { return !Manager().IsGameConnected(); })) << losses;
        ASSERT_TRUE(world.PumpUntil([] { return Manager().IsGameConnected(); })) << losses;
        if (losses >= 3) world.Step(8);
        if (losses >= 3) world.Step(4);
    }
}

TEST_F(BattleSystemTest, ARunThatTheServerDoesNotKnowEndsInAnError) {
    const auto& errors = Record<OnBattlePrepareErrorEvent>();
    // The client hears of a run that it never asked for and that the server has not begun, so
    // preparing it must fail without a scene.
    Wire::MSG_GS2CL_STAGE_SCOUT_RESPONSE unasked;
    unasked.nResult = EErrorCode::eEC_Success;
    unasked.n64BattleId = 99;
    Hear(unasked);
    Prepare();
    EXPECT_EQ(guard->bundle, nullptr);
    EXPECT_EQ(errors.size(), 1u);

    Wire::MSG_GS2CL_STAGE_PREPARE_RESPONSE unrepeated;
    unrepeated.nResult = EErrorCode::eEC_Stage_AlreadyPrepare;
    Hear(unrepeated);
    Settle();
    EXPECT_EQ(errors.size(), 2u);
}

TEST_F(BattleSystemTest, SweepsUseUpPlaysAndStaminaAndPlaysNeverTurnNegative) {
    const auto& runs = Record<BattleSceneEvent>([](auto& event) { return int(event.Rewards.size()); });
    Row(1).Limit = 5;
    Command("pm passpvestage 1");
    // Both sweeps are asked for before any answer is in. Of the 5 plays the first takes 3, and the
    // 2 left are too few for the second, so the events show one set of 3 rewards.
    Stages().RequestSweepStage(1, 3);
    Stages().RequestSweepStage(1, 3);
    Settle();
    EXPECT_THAT(runs, ElementsAre(0, 3));

    struct Case {
        int limit, stamina, left, playable;
    };
    const int stamina = Me().Stamina().Value();
    // Three plays are used by now. A limit of 5 leaves 2, a limit of 2 leaves 0 and not -1, and
    // 254 leaves 251, of which stamina pays for 2 at half the supply each. 255 stands for no
    // limit: nothing is taken off it, and a cost of 0 must not be divided by.
    for (const Case c : {Case{5, 1, 2, 2}, {2, 1, 0, 0}, {254, stamina / 2, 251, 2}, {255, 0, 255, 255}}) {
        Row(1).Limit = c.limit;
        Row(1).Stamina = c.stamina;
        EXPECT_EQ(Stages().GetStageLimitTime(1), c.left) << c.limit;
        EXPECT_EQ(Stages().GetMaxPlayTime(1), c.playable) << c.limit;
    }
    // A day in seconds, after which the used plays are back at 0.
    Jump(86'400);
    EXPECT_EQ(Stages().GetStageInfo(1)->limit, 0);
}

TEST_F(BattleSystemTest, StarsEarnTheRewardsOfAChapterAndOpenTheNext) {
    Command("pm passpvestage 7");
    // Seven stages with three stars each make 21.
    EXPECT_EQ(Stages().GetChapterProgress(1), 21);
    EXPECT_EQ(Stages().GetChapterRewardCount(1, 21), 2);
    EXPECT_FALSE(Stages().IsChapterUnlock(2));
    for (const int index : {2, 3}) Stages().RequestStarReward(1, index);
    Settle();
    EXPECT_TRUE(Stages().HasGotChapterReward(1, 2));
    // The count follows the number of stars handed in and not the chapter's own 21: 9 stars give 0
    // and 30 give 2.
    EXPECT_EQ(Stages().GetChapterRewardCount(1, 9), 0);
    EXPECT_EQ(Stages().GetChapterRewardCount(1, 30), 2);

    Command("pm passpvestage 20");
    EXPECT_TRUE(Stages().IsChapterUnlock(2));
    EXPECT_FALSE(Stages().IsChapterUnlock(3));
    // After stage 1 the latest stage was the next one, 2. Here it stays at 20, because chapter 3
    // is still closed.
    EXPECT_EQ(Stages().GetLatestStageId(), 20);
}

TEST_F(BattleSystemTest, AGameMasterSwitchesTheOverlays) {
    const auto& shown = Record<BattleSystem::BattleDebugInfoEvent>(
        [](auto& event) { return 10 * event.openShip + event.openShipPower; });
    for (const char* line : {"showshipcount 1", "showshippower 7", "showshippower x", "showshipcount"}) Command(line);
    EXPECT_THAT(shown, ElementsAre(10, 11, 1));
}

TEST_F(BattleSystemTest, ADuelIsWonWithThePowerThatItsQuestNamesAndLostWithAQuarter) {
    for (const int questId : {6000501, 6000904}) {
        const auto& quest = *TableManager::QuestSettings::Get(questId);
        for (const int shipId : {101, 201, 301, 401})
            for (const int share : {1, 4}) {
                auto& idle = OnServer().Kept<Wire::MSG_GS2CL_SHIP_INFO_RESPONSE>().shipData.at(0)->shipData;
                // Emptied first, so that the player owns just the one kind of ship under test.
                idle.clear();
                Wire::ShipInfo& ships = AddTo(idle);
                ships.nShipId = shipId;
                // As many ships as make up the power that the quest names, or a quarter of it.
                // Only the full share may win.
                ships.nCount = quest.BasePower / share / ShipSetInfo::GetShipPower(1, 1);
                const auto verdict = JudgeDuel(OnServer(), *quest.GetPVPStageSetting(), 1);
                ASSERT_TRUE(verdict);
                EXPECT_EQ(verdict->hasPlayerWon, share == 1) << questId << " with ships " << shipId;
            }
    }
}

TEST_F(BattleSystemTest, TheBattleOfAQuestTakesAFleetThatWinsIt) {
    constexpr int Quest = 6000501;
    for (const auto& chapter : OnServer().Kept<Wire::MSG_GS2CL_NEWBIE_QUEST_INFO_RESPONSE>().chapterQuestState)
        if (chapter->chapterQuestId < 5) chapter->state = int(ENewbieQuestFinishState::eAwarded);
    // The chapters were changed on the server's side, and the client learns of it by connecting
    // anew.
    Reconnect();
    NewbieSystem& tutorial = Get<NewbieSystem>();
    // The weak attempt has to come first, as the ships added for the second are not taken away
    // again.
    for (const bool isStrong : {false, true}) {
        if (isStrong) Command("pm addship 405 2000");
        tutorial.RequestNewbieQuestPVP(Quest);
        Settle();
        EXPECT_TRUE(tutorial.QuestBattleID()) << testing::PrintToString(Complaints());
        EXPECT_EQ(tutorial.NewbieQuests().IsComplete(Quest), isStrong);
    }
}

}  // namespace
}  // namespace Standin

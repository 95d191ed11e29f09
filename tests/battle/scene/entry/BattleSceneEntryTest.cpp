#include "battle/scene/entry/BattleSceneEntry.h"

#include <cmath>
#include <random>

#include "battle/scene/BattleClient.h"
#include "battle/scene/views/units/BaseVisibleUnit.h"
#include "battle/screens/setup/AerialViewController.h"
#include "battle/stage/BattleSceneEvent.h"
#include "battle/stage/BattleType.h"
#include "core/config/ConstantDefine.h"
#include "core/memory/PoolCensus.h"
#include "events/catalogue/BattleSceneEvents.h"
#include "events/catalogue/StageEvents.h"
#include "events/properties/PropertyManager.h"
#include "protocol/codec/Codec.h"
#include "protocol/messages/Battles.h"
#include "services/time/TimeManager.h"
#include "startup/TakePicture.h"
#include "tables/player/TutorialSettings.h"
#include "tables/ships/SkillSettings.h"
#include "tables/world/StageSettings.h"
#include "tutorial/perform/PerformController.h"

namespace {

class BattleSceneEntryTest : public BattleClient {
protected:
    /// From one battle to the next.
    void GoOnToStage(int stageId) {
        // The next battle has the same scene type as this one, so the type alone would be true at
        // once. The reference turns false when the old entry is gone.
        const Engine::Ref<BattleSceneEntry> last = Battle();
        Get<BattleSystem>().RequestScoutStage(stageId);
        ASSERT_TRUE(PlayUntil([&] { return !last && IsIn(SceneType::BattleScene); }));
    }
    /// Of a box without which the player could not go on.
    void PressTheOnlyButton() {
        ASSERT_TRUE(PlayUntil(&IsAsked, 5));
        PlayFor(1);
        // Neither a click beside the box nor the escape key may close it, because the button is
        // the only way on. That is why IsAsked is checked again after both.
        Engine::Operations::Call(*Windows().GetUI(UIName::MessageBox), "OnBackgroundClick");
        Utility::MessageBoxManager::Instance()->OnEscape();
        PlayFor(1);
        ASSERT_TRUE(IsAsked());
        // A brace in a text would mean that a value was not filled in.
        for (const auto* const text : Window(UIName::MessageBox).GetAllInChildren<Engine::TextGraphic>())
            EXPECT_EQ(text->GetText().find('{'), std::string::npos) << text->GetText();
        Press(Window(UIName::MessageBox), "_positiveButtonGo");
    }
};

TEST_F(BattleSceneEntryTest, AStageIsPlayedAndItsVictoryCounts) {
    EnterStage(1);
    PlayFor(1);
    TakePicture(world, "stage-aerial");
    PrepareStage();
    // Two orders within one frame of the simulation both count.
    PlaceFleets(3);
    FightFor(15);
    TakePicture(world, "stage-fight");
    FightUntil([this] { return !Battle().IsBattling(); });
    // The win counts once the server has answered, which comes after the battle has stopped.
    EXPECT_TRUE(PlayUntil([] { return Get<BattleSystem>().IsStageCompleted(1); }))
        << testing::PrintToString(world.complaints);
}

TEST_F(BattleSceneEntryTest, TheServerRepeatsEveryVictoryWhateverThePaceAndTheOrders) {
    // A fixed seed gives the same numbers in each run, so a failure can be repeated.
    std::mt19937 chance(7);
    // The limit is included: upTo(4) gives 0 to 4, which is why the remainder is taken of one
    // more.
    const auto upTo = [&chance](int most) { return int(chance() % unsigned(most + 1)); };
    // Spreads a place by up to 5 to either side in steps of 0.01: 1000 gives +5 and 0 gives -5.
    const auto near = [&upTo](float centre) { return centre + float(upTo(1000) - 500) / 100; };
    // What is left of both sides, as the client tells it and as the server finds it.
    std::vector<std::string> told, found;
    // Only the report of a finished stage is kept, in encoded form, so that two results can be
    // compared as a whole.
    server.onResult = [&told](const Protocol::Object& request, EErrorCode) {
        if (const auto* const report = dynamic_cast<const Wire::MSG_CL2GS_STAGE_FINISH_REQUEST*>(&request))
            told.push_back(Protocol::Encode(*report->battleResult));
    };
    // The registration is tied to this object. It is declared after the lists, so it goes before
    // the one that its listener writes to.
    Engine::Tracked listener;
    CommonUtility::EventSystem::EventSystem::Instance().RegisterListenerWithObject<BattleSceneEvent>(
        [&found](const BattleSceneEvent& event) {
            if (event.BattleResultInfo) found.push_back(Protocol::Encode(*event.BattleResultInfo));
        },
        &listener);
    for (int battle = 0; battle < 4; ++battle) {
        EnterStage(1);
        // A random wait before the fight, so that the battles do not start it at the same moment.
        FightFor(upTo(5));
        PrepareStage();
        const auto time =
            Utility::Time::TimeManager::Instance()->GetOrCreateTimeGroup(ConstantDefine::BattleFieldTimeGroup);
        while (Battle().IsBattling()) {
            // About one pass in 21 changes the pace to between 0 and 4. At 0 the fight stands
            // still until a later pass picks another value.
            if (upTo(20) == 0) time->SetTimeScale(float(upTo(4)));
            // Orders come just as rarely, up to three pairs at once, and may well be impossible.
            // Both sides then have to refuse them alike.
            for (int orders = upTo(20) == 0 ? upTo(3) : 0; orders > 0; --orders) {
                PlaceFleet(upTo(4), {near(0), 0, near(-28)});
                UseSkill(201 + upTo(6), {near(0), 0, near(0)});
            }
            // The length of a step runs from 1 second down to 0.001: a draw of 15 gives 10 to the
            // power of -1.5, about 0.03 seconds. The result must not depend on how time is cut up.
            Fight(std::pow(10, -float(upTo(30)) / 10));
        }
        PlayFor(1);
        GoTo(SceneType::MainScene);
    }
    // If no battle were won, two empty lists would agree as well.
    EXPECT_FALSE(told.empty());
    EXPECT_EQ(told, found);
    // The handler refers to a list of this test, while the server lives on after the body has
    // ended.
    server.onResult = nullptr;
}

TEST_F(BattleSceneEntryTest, ATacticThatWaitsForItsTurnIsNotOrderedAgain) {
    constexpr int Skill = 201;
    const auto points = [] {
        using CommonUtility::EventSystem::PropertyManager;
        return PropertyManager::Instance().GetProperty<int>(PropertyObserve::PropertyKey::TacticsPoint)->Value();
    };
    EnterStage(1);
    PrepareStage();
    const int before = points();
    PlaceFleet(0, {0, 0, -28});
    UseSkill(Skill, {0, 0, -20});
    // Both orders are given before the simulation moves, so the first is still waiting when the
    // second comes. Only one price may be taken.
    UseSkill(Skill, {1, 0, -20});
    FightFor(2);
    EXPECT_EQ(points(), before - TableManager::SkillSettings::Get(Skill)->Cost);
}

TEST_F(BattleSceneEntryTest, TheFightRestsUntilALostConnectionIsBack) {
    const auto time =
        Utility::Time::TimeManager::Instance()->GetOrCreateTimeGroup(ConstantDefine::BattleFieldTimeGroup);
    EnterStage(1);
    PrepareStage();
    // A pace other than 1 shows at the end that the rest gives back the player's own setting and
    // not the usual one.
    time->SetTimeScale(2);
    server.Cut(OnServer());
    ASSERT_TRUE(FightUntil([] { return !Manager().IsGameConnected(); }));
    // Lets the fight come to its halt before the frame is noted that must not change.
    FightFor(0.1);
    const int frame = Battle().GetBattleModuleElapsedFrame();
    // Each pass waits in real time for the network and also moves the simulated clock, so a fight
    // that did not rest would advance here.
    while (!Manager().IsGameConnected()) {
        server.Wait(std::chrono::milliseconds(5));
        world.Step(0.05);
        EXPECT_EQ(Battle().GetBattleModuleElapsedFrame(), frame);
    }
    EXPECT_TRUE(FightUntil([&] { return Battle().GetBattleModuleElapsedFrame() > frame; })) << "all is loaded anew";
    EXPECT_EQ(time->TimeScale(), 2);
}

TEST_F(BattleSceneEntryTest, AStageIsReportedOnlyByTheSceneThatWonIt) {
    // The event is passed for its type alone. The counter is shared with the listener, which
    // outlives this call.
    const auto heard = [](auto event) {
        const auto count = std::make_shared<int>(0);
        CommonUtility::EventSystem::EventSystem::Instance().RegisterListener<decltype(event)>(
            [count](const decltype(event)&) { ++*count; });
        return count;
    };
    const auto results = heard(OnShowVictoryEvent());
    const auto ends = heard(OnStageBattleEnd());
    // Looks for a complaint that names the request, the trace by which the test knows that a
    // report was tried.
    const auto hasReported = [this] {
        return std::ranges::any_of(world.complaints,
                                   [](const auto& line) { return line.find("RequestStageFinishResult") != line.npos; });
    };

    // The answers to the report of an earlier battle do not concern this one, which is lost by doing nothing.
    EnterStage(1);
    PrepareStage();
    // None of these three belongs to the battle that is running, so it must neither end nor count
    // as won.
    Send(BattleSceneEvent::Alloc(BattleSceneEvent::BattleEventType::OnStageFinishResponse));
    Send(OnBattleResponseErrorEvent::Allocate());
    Send(OnBattlePrepareErrorEvent::Allocate());
    FightFor(1);
    EXPECT_TRUE(Battle().IsBattling());
    // No fleet is placed, so the battle has to run its course, which needs a longer limit.
    EXPECT_TRUE(FightUntil([&] { return *results == 1; }, 400));
    EXPECT_EQ(*ends, 1);
    EXPECT_FALSE(hasReported());
    GoTo(SceneType::MainScene);

    // Nor does a stage begin whose time to choose a fleet is over.
    EnterStage(1);
    PlayFor(1);
    // Opens the choice of a fleet, so that its time can run out while the window is still up.
    world.GetScenes().FindFirst<AerialViewController>()->SetCaptain();
    PlayFor(1);
    EXPECT_TRUE(Windows().IsShow(UIName::StageFleetUI));
    // Fifty times the pace brings the end of that time quickly. The counters go on from the first
    // half, hence the two ends below.
    Utility::Time::TimeManager::Instance()
        ->GetOrCreateTimeGroup(ConstantDefine::BattleFieldTimeGroup)
        ->SetTimeScale(50);
    EXPECT_TRUE(FightUntil([&] { return *ends == 2; }));
    // Comes too late, when the stage has already ended. It may not start a fight, reopen the
    // window or bring a second result.
    Get<BattleSystem>().RequestPrepareStage({}, {});
    PlayFor(1);
    EXPECT_FALSE(Battle().IsBattling());
    EXPECT_FALSE(Windows().IsShow(UIName::StageFleetUI));
    EXPECT_EQ(*results, 1);
    EXPECT_FALSE(hasReported());
}

TEST_F(BattleSceneEntryTest, AWinThatIsCutOffCountsOnceAndLeadsToTheNextStage) {
    EnterStage(1);
    PrepareStage();
    PlaceFleets(2);
    // The fault is set before the win, because the report goes out as soon as the stage is won.
    // The connection breaks over it, and the client has to find out the result afterwards.
    server.Spoil(int(EMsgType::MSG_CL2GS_STAGE_FINISH_REQUEST), Standin::Fault::Cut);
    FightUntil([this] { return !Battle().IsBattling(); });
    // The window has to be complete before its handler can be called by name.
    const auto press = [this](UIName window, const char* handler) {
        Await(window);
        Engine::Operations::Call(*Windows().GetUI(window), handler);
    };
    ASSERT_TRUE(PlayUntil([] { return Windows().IsShow(UIName::BattleVictoryUI); }));
    press(UIName::BattleVictoryUI, "OnBackBtnClick");
    ASSERT_TRUE(PlayUntil([] { return Windows().IsShow(UIName::PVEResultUI); }));
    // A report that is sent again after the break must not count as a second win.
    EXPECT_EQ(Get<BattleSystem>().GetStageInfo(1)->limit, 1);
    TakePicture(world, "stage-result");
    press(UIName::PVEResultUI, "DoGotoNextStage");
    Await(UIName::StageMenuUI);
    PlayFor(2);
    TakePicture(world, "stage-next");

    GoOnToStage(2);
    PrepareStage();
    EXPECT_EQ(Battle().GetStageId(), 2);
}

TEST_F(BattleSceneEntryTest, AWinThatIsRefusedLateLeadsToTheStages) {
    EnterStage(1);
    PrepareStage();
    PlaceFleets(2);
    // The server stays silent, so the refusal that the test sends itself is the only answer there
    // is. It comes after the victory is already on show.
    server.Spoil(int(EMsgType::MSG_CL2GS_STAGE_FINISH_REQUEST), Standin::Fault::Silent);
    ASSERT_TRUE(FightUntil([] { return Windows().IsShow(UIName::BattleVictoryUI); }));
    Send(OnBattleResponseErrorEvent::Allocate());
    ASSERT_NO_FATAL_FAILURE(PressTheOnlyButton());
    Await(UIName::StageMenuUI);
    EXPECT_FALSE(Windows().IsShow(UIName::BattleVictoryUI));
}

TEST_F(BattleSceneEntryTest, AWinWithoutAnAnswerLeadsToTheStagesUnlessTheNextConnectionHasOne) {
    for (const bool isCut : {true, false}) {
        EnterStage(1);
        PrepareStage();
        PlaceFleets(2);
        // A count of 2 is used up after a new connection, which then brings the result. With 100
        // no answer comes while the player waits.
        server.Spoil(int(EMsgType::MSG_CL2GS_STAGE_FINISH_REQUEST), Standin::Fault::Silent, isCut ? 2 : 100);
        ASSERT_TRUE(FightUntil([] { return Windows().IsShow(UIName::BattleVictoryUI); }));
        PlayFor(1);
        Engine::Operations::Call(*Windows().GetUI(UIName::BattleVictoryUI), "OnBackBtnClick");
        FightFor(10);
        if (isCut) {
            ASSERT_NO_FATAL_FAILURE(Reconnect());
        }
        // With an answer the player sees his result, without one he is led to the stages.
        const UIName wayOn = isCut ? UIName::PVEResultUI : UIName::StageMenuUI;
        // Ten seconds have passed, too few to give up. The next line allows 40 more.
        EXPECT_FALSE(!isCut && Windows().IsShow(wayOn)) << "the answer may still come";
        EXPECT_TRUE(PlayUntil([wayOn] { return Windows().IsShow(wayOn); }, 40));
        EXPECT_FALSE(IsAsked());
        if (!isCut) {
            PlayFor(1);
            EXPECT_THAT(LastHint(), testing::HasSubstr("yet to arrive"));
            // Lifts the fault, so the next request to the server also brings the win that was held
            // back. The new battle has to begin all the same.
            server.Spoil(int(EMsgType::MSG_CL2GS_STAGE_FINISH_REQUEST), Standin::Fault::Silent, 0);
            Get<BattleSystem>().RequestScoutStage(1);
            PlayFor(1);
            EXPECT_THAT(LastHint(), testing::HasSubstr(" x ")) << "what he has won";
            EXPECT_TRUE(IsIn(SceneType::BattleScene));
            // One win from each round of this loop: the late one counts as well, and just once.
            EXPECT_EQ(Get<BattleSystem>().GetStageInfo(1)->limit, 2);
        }
        GoTo(SceneType::MainScene);
    }
}

TEST_F(BattleSceneEntryTest, AWinWithoutAnAnswerLeadsToTheStagesThoughTheConnectionBreaksAgainAndAgain) {
    EnterStage(1);
    PrepareStage();
    PlaceFleets(2);
    server.Spoil(int(EMsgType::MSG_CL2GS_STAGE_FINISH_REQUEST), Standin::Fault::Silent, 1000);
    ASSERT_TRUE(FightUntil([] { return Windows().IsShow(UIName::BattleVictoryUI); }));
    PlayFor(1);
    Engine::Operations::Call(*Windows().GetUI(UIName::BattleVictoryUI), "OnBackBtnClick");
    int losses = 0;
    // Each pass gives 20 seconds and then loses the connection again. If the wait for an answer
    // began anew each time, the stages would never show and the count would reach 60.
    for (; losses < 60 && !Windows().IsShow(UIName::StageMenuUI); ++losses) {
        FightFor(20);
        ASSERT_NO_FATAL_FAILURE(Reconnect());
    }
    EXPECT_LT(losses, 60);
}

TEST_F(BattleSceneEntryTest, AStageThatIsChosenAgainBeforeALateAnswerBeginsWithItsOwnRun) {
    // Only the answer to the first request is late. It belongs to another run than the one that
    // EnterStage asks for next.
    server.Spoil(Wire::MSG_CL2GS_STAGE_SCOUT_REQUEST::Schema.messageId, Standin::Fault::Late);
    Get<BattleSystem>().RequestScoutStage(1);
    EnterStage(1);
    // The battle must carry the id of the response that the server has kept, or its report would
    // concern the wrong run.
    EXPECT_EQ(Battle().GetBattleId(), OnServer().Kept<Wire::MSG_GS2CL_STAGE_SCOUT_RESPONSE>().n64BattleId);
    PrepareStage();
}

TEST_F(BattleSceneEntryTest, AStoryThatWaitedForAWindowLeavesTheFightAlone) {
    constexpr int OneSecond = 4;
    // The rows are changed in place before the stage is asked for, so that the battle finds them
    // like this. The id is 100 * 4 + 1 = 401, the first step of performance 4.
    auto& wait = const_cast<TableManager::PerformSetting&>(*TableManager::PerformSettings::Get(100 * OneSecond + 1));
    wait.Type = int(TableManager::ePerformType::Timer);
    wait.MainValue = 1;
    for (const int storyOfStage : {9, 10}) {
        auto& story = const_cast<TableManager::TeachSetting&>(*TableManager::TeachSettings::Get(storyOfStage));
        story.SubValue = int(BattleSceneEntry::StoryTiming::BeforeAerial);
        story.PerformId = OneSecond;
    }
    Get<BattleSystem>().RequestScoutStage(1);
    ASSERT_TRUE(PlayUntil([] { return Utility::Scene::SceneManager::Instance()->IsChangingScene(); }));
    ASSERT_TRUE(FightUntil([] { return IsIn(SceneType::BattleScene); }));
    NewbieManager::Instance()->lockShow = false;
    // Holds the place where the story would show. The fight begins in the meantime, and once this
    // window is destroyed the story starts in the middle of it.
    Windows().ShowSeqence(UIName::RatingUI);
    PrepareStage();
    Windows().DestroyUI(UIName::RatingUI);
    // Both waits are needed: without the first, the second would be true before the story had
    // begun.
    ASSERT_TRUE(PlayUntil([] { return NewbieManager::Instance()->PerformController().IsBusy(); }));
    ASSERT_TRUE(PlayUntil([] { return !NewbieManager::Instance()->PerformController().IsBusy(); }));
    PlayFor(1);
    EXPECT_TRUE(Battle().IsBattling());
}

TEST_F(BattleSceneEntryTest, AFleetThatIsAcceptedTwiceIsTheSame) {
    std::vector<int> ids;
    for (const bool isTwice : {false, true}) {
        EnterStage(1);
        // Only the second round hears the acceptance twice. The first gives the id to compare
        // with.
        if (isTwice) server.Spoil(int(EMsgType::MSG_CL2GS_STAGE_PREPARE_REQUEST), Standin::Fault::Twice);
        PrepareStage();
        PlaceFleet(0, {0, 0, -28});
        FightFor(1);
        BattleSceneEntry::Units units;
        Battle().GetAllUnits(units);
        for (const auto& unit : units)
            if (unit->UnitInfo()->CampType == GameLogic::CampType::Attacker) ids.push_back(unit->UnitInfo()->Id);
        units.clear();
        GoTo(SceneType::MainScene);
    }
    // One unit of the attacking side from each round. A third would mean that the repeated answer
    // had brought another fleet.
    ASSERT_EQ(ids.size(), 2u);
    EXPECT_EQ(ids[0], ids[1]);
}

TEST_F(BattleSceneEntryTest, AFleetWhoseAcceptanceWasLostSailsOnceHeAsksAgain) {
    EnterStage(1);
    const int stamina = Get<PlayerSystem>().Stamina().Value();
    server.Spoil(int(EMsgType::MSG_CL2GS_STAGE_PREPARE_REQUEST), Standin::Fault::Cut);
    Engine::SceneObject& window = Await(UIName::BattleInputUI);
    // The first try gets no acceptance, as the connection breaks over it, and no fight may begin.
    // The second goes through from the same window.
    for (const bool isAccepted : {false, true}) {
        window.GetInChildren<AerialViewController>()->StartBattle();
        PlayFor(15);
        EXPECT_EQ(Battle().IsBattling(), isAccepted);
    }
    PlaceFleets(2);
    EXPECT_TRUE(FightUntil([] { return Get<BattleSystem>().IsStageCompleted(1); }));
    // Asked twice but paid once: the difference is the price of a single start.
    EXPECT_EQ(stamina - Get<PlayerSystem>().Stamina().Value(), TableManager::PVEStageSettings::Get(1)->Stamina);
}

TEST_F(BattleSceneEntryTest, AnAcceptedFleetThatCannotFightLeadsToTheStages) {
    EnterStage(1);
    ASSERT_TRUE(PlayUntil([this] { return Battle().GetBattleModuleElapsedFrame() > 0; }));
    // Tells of an accepted fleet although none was sent, so there is nothing to fight with. The
    // battle runs by now, as its frames were waited for.
    Send(BattleSceneEvent::Alloc(BattleSceneEvent::BattleEventType::OnStageTeamResponse));
    ASSERT_NO_FATAL_FAILURE(PressTheOnlyButton());
    Await(UIName::StageMenuUI);
}

TEST_F(BattleSceneEntryTest, ABattleThatCannotBeLoadedLeadsBack) {
    using Engine::MakeData;
    const auto with = [](const char* key, Engine::DataPtr value) {
        return Utility::Scene::MakeSceneBundle({{key, std::move(value)}});
    };
    // An army with a player but with 9 as its camp, for the case of armies that cannot be read.
    const auto garbled = std::make_shared<Wire::AllArmy>();
    garbled->attacker.push_back(std::make_shared<Wire::Army>());
    garbled->attacker.front()->u64PlayerId = 7;
    garbled->attacker.front()->campType = 9;
    struct Case {
        const char* name;
        Utility::Scene::SceneBundle bundle;
    };
    // Each case gives the scene one thing that it cannot work with, or no bundle at all. The name
    // is printed with a failure, as the cases share the checks below.
    for (const Case& c :
         {Case{"no word of it", nullptr},
          Case{"no end", with("BattleTimeLimit", MakeData(std::numeric_limits<int>::max()))},
          Case{"no such stage", with("BattleType", MakeData(BattleType::Stage))},
          Case{"no such battlefield", with("StaticBattleInfo", MakeData("Nowhere.txt"))},
          Case{"no such sea", with("NavMeshData", MakeData("Nowhere.bytes"))},
          Case{"no description", with("StaticBattleInfo", MakeData("Battlefields/Stages.txt"))},
          Case{"unreadable armies", with("AllArmyList", MakeData(BattleSceneEntry::Armies{garbled}))}}) {
        // Returning to the main scene after the button also prepares the next case.
        GoTo(SceneType::BattleScene, c.bundle);
        ASSERT_NO_FATAL_FAILURE(PressTheOnlyButton()) << c.name;
        EXPECT_TRUE(PlayUntil([] { return IsIn(SceneType::MainScene); })) << c.name;
    }
}

TEST_F(BattleSceneEntryTest, NothingOfABattleRemainsWhicheverWayItEnds) {
    const auto leave = [this] { GoTo(SceneType::MainScene); };
    const auto fight = [this] {
        PrepareStage();
        PlaceFleets(2);
        FightFor(20);
    };
    const auto toTheEnd = [&] {
        // Twenty seconds pass as in the other cases, and then the fight goes on until it is
        // decided. The last seconds leave time for the result to show.
        fight();
        FightUntil([this] { return !Battle().IsBattling(); });
        PlayFor(5);
    };
    struct Exit {
        const char* name;
        std::function<void()> way;
    };
    const Exit exits[] = {{"before the fight", [] {}},
                          {"in the fight", fight},
                          {"given up", [&] { fight(), Send(GiveUpStageBattle::Create()); }},
                          {"challenged again", [&] { fight(), GoOnToStage(1); }},
                          {"won", toTheEnd}};
    // Two rounds of five exits start twelve stages, as one exit starts a second one, and each has
    // its price.
    Command("pm addattr stamina 2000");
    // The environment can ask for more rounds, to find what grows too slowly to show in two.
    const char* const rounds = std::getenv("BOWSPRIT_BATTLES");
    double objects = 0;
    std::map<std::string, int> inPort;
    for (int round = 0; round < (rounds ? std::atoi(rounds) : 2); ++round)
        for (const Exit& exit : exits) {
            EnterStage(1);
            BattleSceneEntry::Units units;
            Battle().GetAllUnits(units);
            // Belongs to the first battle, also where an exit goes on to another one. Holding it
            // lets its live objects be counted when the scene has gone.
            const GameLogic::Handle<GameLogic::BattleContext> context(&units.front()->Context());
            units.clear();
            exit.way();
            leave();
            EXPECT_EQ(context->LiveObjects(), 0) << exit.name;
            EXPECT_THAT(world.GetScenes().FindAll<BaseVisibleUnit>(), testing::IsEmpty()) << exit.name;
            PlayFor(2);  // until the port shows all its badges
            // The first exit sets the measure, and the pools must match it exactly after each of
            // the others.
            if (inPort.empty()) inPort = PoolCensus();
            EXPECT_EQ(PoolCensus(), inPort) << exit.name;
            // Boats and hints come and go.
            const auto now = double(world.GetScenes().FindAll<Engine::Transform>().size());
            // The first round only notes the number, so the comparison takes hold from the second
            // round on, against the count after the last exit of the first.
            if (round == 0) objects = now;
            EXPECT_NEAR(now, objects, 20) << exit.name;
        }
}

}  // namespace

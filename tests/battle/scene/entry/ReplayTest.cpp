/*
 * Plays battles from encoded army records in the battle scene and checks what comes of them. The
 * same records can also be fought without a scene, and a digest notes the frames of either run, so
 * the two courses can be compared value by value. Other tests look at the events, colors, camera
 * view, result window and log that a replay brings with it. The usual order is Enter, a wait until
 * the battle is fighting, then steps of a chosen length.
 */
#include <filesystem>
#include <fstream>

#include "app/settings/StaticGameSetting.h"
#include "base/screens/hud/MainUi.h"
#include "battle/driver/hosting/BattleFiles.h"
#include "battle/samples/BattleDigest.h"
#include "battle/samples/PVPBattleArmyCreater.h"
#include "battle/samples/SampleBattle.h"
#include "battle/scene/BattleClient.h"
#include "battle/scene/camera/BattleCameraModule.h"
#include "battle/scene/camera/CutsceneQueueData.h"
#include "battle/scene/views/ships/ShipClient.h"
#include "battle/screens/hud/BattleUI.h"
#include "core/config/ConstantDefine.h"
#include "engine/TestFolder.h"
#include "engine/view/Renderer.h"
#include "events/catalogue/BattleSceneEvents.h"
#include "protocol/codec/Codec.h"
#include "protocol/messages/Battles.h"
#include "render/post/RenderSystem.h"
#include "resources/loading/LoadManager.h"
#include "services/time/TimeManager.h"
#include "startup/TakePicture.h"

// A battle that the server has computed takes the same course on the screen, frame by frame.

namespace {

using GameLogic::BattleDigest;

/// Plays cutscenes for as long as the test wants.
struct CutsceneStandIn : Engine::Tracked, ICutsceneInterface {
    // Notes the name of the template's prototype, by which the closeup test tells which part is
    // being shown.
    void AddCutsceneSource(const std::string&, std::shared_ptr<Engine::Template> source) override {
        sources.push_back(source->Prototype().Name());
    }
    void SwitchBattleUnit(const std::string&, const std::string&, GameLogic::IUnit&, GameLogic::CampType) override {}
    // Keeps the handler instead of calling it, so a cutscene lasts until the test itself calls
    // finish().
    void Init(const std::string&, CutscenePlayerHandler onComplete) override { finish = onComplete; }
    bool Play(const std::string&) override { return canPlay; }
    void Pause(const std::string&) override {}
    void Stop(const std::string&) override {}

    bool canPlay = true;
    std::vector<std::string> sources;
    CutscenePlayerHandler finish;
};

/// Half of the templates are broken.
struct BrokenTemplates : Engine::Tracked, Utility::Resource::IFiterInterface {
    // The parity of the path's length decides, so the same paths fail in each run: a path of 10
    // characters throws, one of 11 is let through.
    bool IsFilter(std::string_view path) const override {
        if (path.size() % 2 == 0) throw std::runtime_error("broken");
        return false;
    }
    void OnAfterObject(const std::string&, Engine::SceneObject&) override {}
};

class ReplayTest : public BattleClient {
protected:
    // Copies the values out, because FightWithoutScene returns them after its own digest is gone.
    static std::vector<std::uint64_t> Frames(const BattleDigest& digest) {
        return {digest.Frames().begin(), digest.Frames().end()};
    }
    /// With so many fleets on each side at first, and more of them in the later rounds.
    static std::vector<std::string> Records(int rounds) {
        PVPBattleArmyCreater creator(3, false);
        std::vector<std::string> records{Protocol::Encode(*creator.CreateFakeAllArmy(12, 12))};
        // Later rounds are numbered from 1: Records(3) holds the opening with 12 fleets a side,
        // then rounds 1 and 2 with 4 a side.
        for (int round = 1; round < rounds; ++round)
            records.push_back(Protocol::Encode(*creator.CreateFakeAllArmyRound(round, 4, 4)));
        return records;
    }
    /// A server makes late fleets when their round comes, a device all at the start.
    static std::vector<std::uint64_t> FightWithoutScene(const std::vector<std::string>& records) {
        BattleDigest digest;
        BattleRunner runner(records.size() == 1);
        // Has to be set before RunPVP, or the frames would go unnoted. The captured reference
        // stays valid because the digest is declared before the runner and so outlives it.
        runner.onFrame = [&digest](auto& driver) { digest.AddFrame(driver.Module()); };
        const auto files = GameLogic::BattleFiles::OfPlayerBattles(GameLogic::ContentBattleData());
        // An EXPECT, since a fatal assertion cannot be used in a function that returns a value.
        EXPECT_NE(runner.RunPVP(records, files.formationData, files.navMeshData).battleResult, BattleOutcome::Failed);
        return Frames(digest);
    }
    // Decodes the records, puts them under "AllArmyList" beside the caller's own scene values and
    // changes to the battle scene. The battle need not be fighting yet on return, so the tests
    // wait for IsBattling() afterwards.
    void Enter(const std::vector<std::string>& records, Utility::Scene::SceneValues values = {}) {
        BattleSceneEntry::Armies armies;
        for (const std::string& record : records) armies.push_back(Protocol::Decode<Wire::AllArmy>(record));
        values["AllArmyList"] = Engine::MakeData(armies);
        GoTo(SceneType::BattleScene, Utility::Scene::MakeSceneBundle(std::move(values)));
    }
    /// Notes every frame of the battle from here on.
    void Watch(BattleDigest& digest) {
        BattleSceneEntry::Units units;
        Battle().GetAllUnits(units);
        // The module is reached through the first unit, so the battle must already have units when
        // Watch is called.
        auto& module = dynamic_cast<GameLogic::BattleModule&>(*units.front()->BattleModule());
        // The callback refers to the caller's digest, which therefore has to live as long as the
        // battle steps. The tests go back to the main scene before their digest leaves its scope.
        module.SetClientBeforeUpdate([&] { digest.AddFrame(module); });
    }
};

TEST_F(ReplayTest, TakesTheServersCourseAtAnySpeed) {
    const auto time =
        Utility::Time::TimeManager::Instance()->GetOrCreateTimeGroup(ConstantDefine::BattleFieldTimeGroup);
    // Stops early when the battle ends. The speed scales the time of the battle, while the last
    // argument is the length of one step, so speed and frame rate vary independently.
    const auto fightFor = [&](float speed, double seconds, double frame) {
        time->SetTimeScale(speed);
        FightUntil([this] { return !Battle().IsBattling(); }, seconds, frame);
    };
    // One record means that no fleets come late; three records bring in the later rounds as well.
    for (const int rounds : {1, 3}) {
        const std::vector<std::string> records = Records(rounds);
        const std::vector<std::uint64_t> expected = FightWithoutScene(records);
        Enter(records);
        BattleDigest digest;
        // Comes after Enter, which creates the units that Watch needs, and before the wait, during
        // which the first frames of the battle may already pass.
        Watch(digest);
        ASSERT_TRUE(PlayUntil([this] { return Battle().IsBattling(); }));
        EXPECT_FALSE(world.GetScenes().FindFirst<MainUi>()) << "the port's buttons lie over the battle";
        // A closeup makes IsBattling() false, which fightFor would take for the end of the battle.
        Send(SwitchCutsceneEvent::Allocate(false));
        fightFor(1, 5, 0.016);
        fightFor(0, 1, 0.05);
        fightFor(2, 5, 0.033);
        // Fifty steps of each length: 0.001 gives 0.05 seconds in all, 1.3 gives 65. Very short
        // and very long steps must both leave the course as it was.
        for (const double frame : {0.001, 0.4, 0.07, 1.3}) fightFor(1, 50 * frame, frame);
        TakePicture(world, "Replay");
        auto& hud = *world.GetScenes().FindFirst<BattleUI>();
        // Opens the big map for ten seconds of the fight; the second call closes it again.
        hud.OnSwitchMap();
        fightFor(4, 10, 0.15);
        TakePicture(world, "ReplayMap");
        hud.OnSwitchMap();
        fightFor(4, 600, 0.15);
        // The battle must have ended by now, otherwise the comparison below would cover just a
        // part of the course.
        EXPECT_FALSE(Battle().IsBattling()) << rounds;
        const auto frames = Frames(digest);
        // The digest of the scene holds one frame fewer than that of the run without a scene,
        // hence the 1.
        ASSERT_EQ(frames.size() + 1, expected.size()) << rounds;
        // Compares the position of the first difference with the number of frames. If frame 40
        // were the first to differ, the failure would print 40, which tells where the courses
        // part.
        EXPECT_EQ(std::ranges::mismatch(frames, expected).in1 - frames.begin(), std::ssize(frames)) << rounds;
        GoTo(SceneType::MainScene);
    }
}

TEST_F(ReplayTest, TellsOfAFallenSideOnlyWhileMoreOfItIsOnTheWay) {
    PVPBattleArmyCreater creator(3, false);
    // The later round has 4 fleets for one side and 0 for the other, so one side has nothing more
    // on the way when it falls.
    Enter({Protocol::Encode(*creator.CreateFakeAllArmy(2, 12)),
           Protocol::Encode(*creator.CreateFakeAllArmyRound(1, 4, 0))});
    ASSERT_TRUE(PlayUntil([this] { return Battle().IsBattling(); }));
    Send(SwitchCutsceneEvent::Allocate(false));
    std::vector<GameLogic::CampType> fallen;
    CommonUtility::EventSystem::EventSystem::Instance().RegisterListenerWithObject<ArmyDestroyEvent>(
        [&fallen](const ArmyDestroyEvent& event) { fallen.push_back(event.Camp); }, &Battle());
    EXPECT_TRUE(FightUntil([this] { return !Battle().IsBattling(); }, 600, 0.1));
    // Plays on for a second after the end, so that an event sent late would still be caught. The
    // matcher wants exactly one event, and a second one for either side fails the test.
    FightFor(1);
    EXPECT_THAT(fallen, testing::ElementsAre(GameLogic::CampType::Defender));
}

TEST_F(ReplayTest, RunsWithoutTheViewsThatCannotBeMade) {
    BrokenTemplates broken;
    // Set before Enter, so that loading the battle's views already runs into the exceptions.
    Utility::Resource::LoadManager::Instance()->FilterInterface = broken;
    Enter(Records(1));
    ASSERT_TRUE(PlayUntil([this] { return Battle().IsBattling(); }));
    FightFor(5);
    // More than 20 frames show that the battle itself goes on although some of its views failed to
    // load.
    EXPECT_GT(Battle().GetBattleModuleElapsedFrame(), 20);
}

TEST_F(ReplayTest, HisSideIsBlueAndHisShipsAreNearWhicheverSideHeIsOn) {
    using GameLogic::CampType;
    // The ways in which the player can belong to a side. With HasShips his id is on an army that
    // keeps its fleets, with OwnsThePort on the defending army after its fleets are removed, and
    // with HasTheReport no army gets his id and "ReaderCamp" alone names the side.
    enum Role { HasShips, OwnsThePort, HasTheReport };
    struct Case {
        const char* name;
        std::optional<CampType> camp;
        Role role = HasShips;
    };
    // The first case has no camp: the player takes no part, and the attackers are then expected to
    // be shown as his side.
    for (const auto& [name, camp, role] :
         {Case{"watched", {}}, Case{"attacker", CampType::Attacker}, Case{"defender", CampType::Defender},
          Case{"defended", CampType::Defender, OwnsThePort}, Case{"ally", CampType::Defender, HasTheReport}}) {
        SCOPED_TRACE(name);
        const auto armies = PVPBattleArmyCreater(3, false).CreateFakeAllArmy(12, 12);
        const std::uint64_t me = Get<PlayerSystem>().PlayerId().Value();
        Utility::Scene::SceneValues values;
        if (role == HasTheReport)
            values["ReaderCamp"] = Engine::MakeData(*camp);
        else if (camp)
            (camp == CampType::Attacker ? armies->attacker.front() : armies->army)->u64PlayerId = me;
        if (role == OwnsThePort) armies->army->fleets.clear();
        Enter({Protocol::Encode(*armies)}, values);
        ASSERT_TRUE(PlayUntil([this] { return Battle().IsBattling(); }));
        FightFor(0.5);
        TakePicture(world, "replay-" + std::string(name));
        std::map<CampType, std::vector<float>> heights;
        std::map<CampType, std::set<bool>> isBlue;
        for (const ShipClient* const ship : world.GetScenes().FindAll<ShipClient>()) {
            const GameLogic::IUnitInfo& info = *ship->Unit()->UnitInfo();
            const Engine::Vector3 place =
                RenderSystem::GetTargetCamera()->WorldToViewportPoint(ship->GetTransform().Position());
            // Viewport height runs from 0 at the bottom to 1 at the top. A ship behind the camera
            // counts as -1, so an enemy there becomes the minimum and fails the comparison of
            // heights below.
            heights[info.CampType].push_back(place.z > 0 ? place.y : -1);
            // Holds for the player's own ships alone: they must be in front of the camera and
            // between 5 and 50 percent of the picture's height.
            EXPECT_TRUE(info.PlayerId != me || (place.z > 0 && place.y > 0.05f && place.y < 0.5f)) << place.y;
            for (const auto* const renderer : ship->GetObject().GetAllInChildren<Engine::Renderer>())
                if (const Engine::Color color = renderer->values.GetColor("_Color"); color.a > 0)
                    isBlue[info.CampType].insert(color.b > color.r);
        }
        // The set must hold exactly one value, so a side with mixed colors fails, and so does one
        // without any colored renderer. For a defender, the attackers must give {false} and the
        // defenders {true}.
        for (const CampType side : {CampType::Attacker, CampType::Defender})
            EXPECT_THAT(isBlue[side], testing::ElementsAre(side == camp.value_or(CampType::Attacker)));
        // The highest ship of his side must still be lower than the lowest enemy. An empty camp is
        // unequal to Defender, so the defenders are then the enemy, in line with value_or on the
        // other side.
        EXPECT_LT(std::ranges::max(heights[camp.value_or(CampType::Attacker)]),
                  std::ranges::min(heights[camp == CampType::Defender ? CampType::Attacker : CampType::Defender]));
        // "RedForce" is the attackers' bar whatever its name says, so it is blue unless the player
        // defends.
        const auto& bar = Find<Engine::Image>(*Windows().GetUI(UIName::BattleUI), "RedForce").GetColor();
        EXPECT_EQ(bar.b > bar.r, camp != CampType::Defender);
        GoTo(SceneType::MainScene);
    }
}

TEST_F(ReplayTest, TellsTheReportsResultAndLeadsBack) {
    // Shared with the callback, so the counter lives as long as the callback that raises it.
    const auto ends = std::make_shared<int>(0);
    const auto count = Engine::Callback<void()>::Unowned([ends] { ++*ends; });
    const auto armies = PVPBattleArmyCreater(3, false).CreateFakeAllArmy(12, 12);
    armies->attacker.front()->u64PlayerId = Get<PlayerSystem>().PlayerId().Value();
    using GameLogic::CampType;
    // isReaderGlad and reader go into the scene as the report tells them, while isWon is the
    // verdict expected for the player, who attacks. A glad defender therefore means a defeat for
    // him: true and Defender give false.
    struct Case {
        const char* name;
        bool isReaderGlad;
        CampType reader;
        bool isWon, isPortEmpty = false;
    };
    for (const auto& [name, isReaderGlad, reader, isWon, isPortEmpty] :
         {Case{"won", true, CampType::Attacker, true}, Case{"lost", false, CampType::Attacker, false},
          Case{"told by the enemy", true, CampType::Defender, false},
          Case{"told by a friend who met nobody", true, CampType::Attacker, true, true}}) {
        SCOPED_TRACE(name);
        *ends = 0;
        // Takes away the player's own army, the garrison and the port's fleets. The armies are
        // shared by the cases and are not restored, so this case has to stay the last.
        if (isPortEmpty) {
            armies->attacker.erase(armies->attacker.begin());
            armies->garrison.clear();
            armies->army->fleets.clear();
        }
        Enter({Protocol::Encode(*armies)}, {{"WinOrLose", Engine::MakeData(isReaderGlad)},
                                            {"ReaderCamp", Engine::MakeData(reader)},
                                            {"AttackerName", Engine::MakeData("Ada")},
                                            {"Callback", Engine::MakeData(count)}});
        const auto isOver = [] { return Windows().IsShow(UIName::BattleVictoryUI); };
        // Without an enemy it may be over before the test looks.
        ASSERT_TRUE(PlayUntil([&] { return Battle().IsBattling() || isOver(); }));
        EXPECT_EQ(TextOf(Await(UIName::BattleUI), "AttackerNameText"), "Ada");
        BattleSceneEntry::Units units;
        Battle().GetAllUnits(units);
        // Keeps the context within reach after the scene is left, so that its live objects can be
        // counted then.
        const GameLogic::Handle<GameLogic::BattleContext> context(&units.front()->Context());
        // The test lets go of the units, so that what it holds itself cannot weigh on that count.
        units.clear();
        FightUntil(isOver, 600, 0.3);
        const Engine::SceneObject& verdict = Await(UIName::BattleVictoryUI);
        TakePicture(world, isWon ? "report-won" : "report-lost");
        EXPECT_EQ(IsSeen(verdict, "victory"), isWon);
        // The callback must wait until the player leaves the result window, and then run exactly
        // once.
        EXPECT_EQ(*ends, 0);
        Engine::Operations::Call(*Windows().GetUI(UIName::BattleVictoryUI), "OnBackBtnClick");
        ASSERT_TRUE(PlayUntil([] { return IsIn(SceneType::MainScene); }));
        EXPECT_EQ(*ends, 1);
        // Nothing of the battle may be left over once its scene is gone.
        EXPECT_EQ(context->LiveObjects(), 0);
    }
}

TEST_F(ReplayTest, ARunOfTheSimulatorWritesItsLog) {
    const auto tool = std::make_shared<Engine::Template>(Engine::SceneObject::Create("Tool"));
    Utility::StaticGameSetting::Instance()->DebugSetting().ShowDeveloperTools();
    Enter(Records(1), {{"SimulateEditor", Engine::MakeData(true)}, {"usedTemplate", tool}});
    ASSERT_TRUE(PlayUntil([this] { return Battle().IsBattling(); }));
    EXPECT_TRUE(world.GetScenes().FindObject("Tool"));

    const Engine::TestFolder folder;
    const auto home = std::filesystem::current_path();
    std::filesystem::create_directories(folder.path);
    // The log is written to the current directory, so an empty folder is made current while the
    // battle runs. This changes the whole process, and the old directory is restored before the
    // assertions, which may leave the test early.
    std::filesystem::current_path(folder.path);
    FightUntil([] { return Windows().IsShow(UIName::BattleVictoryUI); }, 600, 0.3);
    std::filesystem::current_path(home);
    ASSERT_FALSE(std::filesystem::is_empty(folder.path));
    // Reads the first entry of the folder; the assertion above makes sure that there is one.
    std::ifstream log(std::filesystem::directory_iterator(folder.path)->path());
    std::string line;
    std::getline(log, line);
    EXPECT_THAT(line, testing::StartsWith("frame:0,event:Info,"));
    // The first line has already been read, so this counts the line ends after it.
    EXPECT_GT(std::count(std::istreambuf_iterator(log), {}, '\n'), 100);
}

TEST_F(ReplayTest, ShowsKillingShotsInCloseupsWhileTheBattleStandsStill) {
    const std::vector<std::string> records = Records(1);
    const std::vector<std::uint64_t> expected = FightWithoutScene(records);
    // A static value that outlasts the test, which is why it is cleared at the end.
    BattleField::BattleCameraModule::TEST_CUTSCENE_NAME = "Closeup";
    world.Service<Utility::BattleField::GraphicsQuality>().getNowQualityLevel = [] { return 4; };
    Enter(records);
    BattleDigest digest;
    Watch(digest);
    ASSERT_TRUE(PlayUntil([this] { return Battle().IsBattling(); }));

    CutsceneStandIn player;
    Send(CutscenePlayerEvent::Allocate(player));
    const auto closeup = std::make_shared<CutsceneQueueData>();
    closeup->cutsceneName = "Closeup";
    for (const char* const name : {"Shot", "Flight", "Hit"})
        closeup->usedTemplates->push_back(std::make_shared<Engine::Template>(Engine::SceneObject::Create(name)));
    Battle().cameraModule->AddCutsceneData("Closeup", closeup);
    Battle().cameraModule->coolDownTime = 0;

    BattleSceneEntry::Units units;
    Battle().GetAllUnits(units);
    // Gives the index of the first enabled ship that meets the condition. There must be one,
    // because the result of the search is dereferenced at once.
    const auto indexOf = [&units](auto&& isMeant) {
        return (*std::ranges::find_if(
                    units,
                    [&](const auto& unit) { return unit->AsShip() && unit->Enabled() && isMeant(*unit->UnitInfo()); }))
            ->Index();
    };
    // The first player of such records counts as the one who watches.
    const GameLogic::IUnitInfo* own = nullptr;
    // The assignment inside the condition remembers the info of the ship found; it is reached for
    // player 1 alone and is true for a valid pointer. The next search reads own, so this one has
    // to come first.
    const int active = indexOf([&own](const auto& info) { return info.PlayerId == 1 && (own = &info); });
    const int passive = indexOf([&own](const auto& info) { return info.CampType != own->CampType; });
    // The shot names its ships by index, so the list of units can be dropped before it is sent.
    const BattleUnitEvent::BattleUnitAction shot{active, {passive}};
    units.clear();

    // While the big map is open there is none, and the shot is forgotten.
    Send(BlockCutsceneEvent::Allocate(true));
    Send(BattleUnitEvent::Allocate(shot));
    FightFor(0.2);
    Send(BlockCutsceneEvent::Allocate(false));
    FightFor(0.2);
    EXPECT_TRUE(Battle().IsBattling() && player.sources.empty());

    Send(BattleUnitEvent::Allocate(shot));
    FightFor(0.2);
    ASSERT_FALSE(Battle().IsBattling()) << testing::PrintToString(world.complaints);
    // The frame at which the battle stopped; it must stay the same through the three parts, though
    // two seconds pass in each.
    const int frame = Battle().GetBattleModuleElapsedFrame();
    for (const char* const source : {"Shot", "Flight", "Hit"}) {
        FightFor(2);
        EXPECT_EQ(player.sources.back(), source);
        EXPECT_EQ(Battle().GetBattleModuleElapsedFrame(), frame);
        // Ends the current part, upon which the next one starts. After the third the battle goes
        // on.
        player.finish();
    }
    FightFor(0.2);
    EXPECT_TRUE(Battle().IsBattling());
    FightUntil([this] { return !Battle().IsBattling(); }, 600, 0.15);
    // Leaves out the last expected frame, which the scene's digest does not have. The lengths must
    // match too, so a frame lost or added by the closeup would fail here.
    EXPECT_TRUE(std::ranges::equal(Frames(digest), std::span(expected).first(expected.size() - 1)));
    GoTo(SceneType::MainScene);
    BattleField::BattleCameraModule::TEST_CUTSCENE_NAME.clear();
}

}  // namespace

/*
 * Checks what surrounds a battle: loading armies and stages, running rounds, writing logs, and
 * using a driver again. A test mostly loads a battle through DrivenBattle, runs it and compares
 * the encoded results byte by byte. The logging switch, the module version and the external log
 * hooks are static, so what one test sets is still there for the next unless it is put back;
 * TearDown switches logging off. The last two tests build a BattleModuleLight without a driver.
 */
#include <filesystem>
#include <thread>

#include "battle/driver/DrivenBattle.h"
#include "battle/driver/core/BattleModuleClientDriver.h"
#include "battle/driver/core/BattleModuleFactory.h"
#include "battle/driver/core/BattleModuleLight.h"
#include "battle/units/records/UnitEvents.h"
#include "battle/units/settings/BattleBuildingSetting.h"
#include "battle/units/stage/BattleBuilding.h"
#include "engine/TestFolder.h"
#include "tables/ReadFile.h"
#include "tables/ships/BattleEffectSettings.h"
#include "tables/world/StageSettings.h"

namespace GameLogic {
namespace {

using testing::HasSubstr;
using BattleModuleDriverTest = DrivenBattle;

TEST_F(BattleModuleDriverTest, RoundsStopAtTheirLastFrameAndAnEndedBattleStands) {
    Wire::AllArmy armies = Duel();
    armies.army->fleets[0]->hp = 5000;
    ASSERT_EQ(Load(armies), driver->Loaded);
    EXPECT_EQ(driver->UpdateToNextRound(), BattleUpdateResult::NotFinish);
    // 150 frames are 30 times the 5 that Load passes. The 5000 hp keep the battle from ending
    // before that.
    EXPECT_EQ(driver->GetBattleModuleElapsedFrame(), 150);

    const BattleUpdateResult end = driver->UpdateToFinish();
    const int frames = driver->GetBattleModuleElapsedFrame();
    // A finished battle gives a value above ErrorNotInit. Asking for another round then returns
    // that value again and runs no further frame.
    EXPECT_GT(end, BattleUpdateResult::ErrorNotInit);
    EXPECT_EQ(driver->UpdateToNextRound(), end);
    EXPECT_EQ(driver->GetBattleModuleElapsedFrame(), frames);
}

TEST_F(BattleModuleDriverTest, NothingOfOneBattleReachesTheNext) {
    Wire::AllArmy plain = Duel();
    plain.army = ArmyOf(CampType::Defender, 3, 25);
    // Needs InitBattleModule to have been called before. plain is built once, so players and
    // fleets have the same ids in both fights and the encoded results can be compared.
    const auto fight = [&] {
        EXPECT_EQ(driver->InitBattleInfo(plain), driver->Loaded);
        EXPECT_EQ(driver->GetBattleTimeLimit(), 6000);
        EXPECT_EQ(Ships().front()->Id, 1001);
        driver->UpdateToFinish();
        return Result();
    };
    driver->InitBattleModule(30, 6000, 5, 1, 0, 0);
    const std::string fresh = fight();

    // Differs from plain in its seed, battle id, limits and tower, so that anything left behind by
    // this battle could show in the one after it.
    Wire::AllArmy limited = plain;
    limited.nRandomSeed = 9;
    limited.n64BattleId = 12;
    limited.elapsedTime = 20;
    limited.maxFleetSize = 4;
    limited.maxDefenderFleetCount = 1;
    limited.tower = std::make_shared<Wire::AllTower>();
    limited.tower->ammoCount = 300;
    Load(limited);
    driver->SetBattleName("Earlier");
    LoggedBy([&] { driver->UpdateToFinish(); });

    // It stays on its battlefield, with a new mesh.
    driver->InitBattleModule(30, 6000, 5, 1);
    EXPECT_EQ(driver->BattleName(), "");
    EXPECT_EQ(fight(), fresh);
}

TEST_F(BattleModuleDriverTest, RefusesATimeLimitThatItsClockCannotReach) {
    LoadStage(1, 1, 1);
    driver->SetBattleTimeLimit(1 << 21);
    EXPECT_THROW(driver->SetBattleTimeLimit((1 << 21) + 1), std::invalid_argument);
    EXPECT_EQ(driver->GetBattleTimeLimit(), 1 << 21);

    // A battle of players gets ten seconds more, which the clock must reach too.
    Wire::AllArmy armies = Duel();
    // (1 << 22) - 10 and the ten seconds make exactly 1 << 22, the last limit that this battle's
    // clock reaches. With - 9 it is one more, and loading returns 5.
    armies.elapsedTime = (1 << 22) - 10;
    EXPECT_EQ(Load(armies), driver->Loaded);
    armies.elapsedTime = (1 << 22) - 9;
    EXPECT_THAT(LoggedBy([&] { EXPECT_EQ(Load(armies), 5); }), HasSubstr("never reaches the time limit"));
}

TEST_F(BattleModuleDriverTest, TakesNoArmiesBeforeItsBattleWasBegun) {
    const BattleFiles files = BattleFiles::OfPlayerBattles(data.root);
    const Wire::AllArmy armies = Duel();
    // Loading reports the wrong order by its result and a log line, while SetSpawnUnits throws.
    const auto expectRefusal = [&](BattleModuleDriver& idle) {
        const auto load = [&] {
            EXPECT_EQ(idle.InitBattleInfo(Protocol::Encode(armies), files.formationData, files.navMeshData), 5);
        };
        EXPECT_THAT(LoggedBy(load), HasSubstr("InitBattleModule must come first"));
        EXPECT_THROW(idle.SetSpawnUnits(armies), std::logic_error);
    };

    // A used driver still has the module of its last battle, and a new one has not even factories.
    Load(armies);
    driver->Retain();
    driver->Dispose();
    expectRefusal(*driver);
    BattleModuleDriver unused;
    expectRefusal(unused);
    unused.Dispose();
}

TEST_F(BattleModuleDriverTest, NoStageIsTakenForAnotherWithTheSameSum) {
    driver->InitFormationAndNavData(1, 3);
    // With chapter * 1000 + unit as the sum, the first two equal the 1003 of stage (1, 3), which
    // is already loaded: 2000 - 997 = 1003. The other two give 0, the sum of (0, 0): 1000 - 1000,
    // and (1 << 29) * 1000, which wraps to 0 in 32 bits.
    for (const auto& stage : {std::pair{0, 1003}, {2, -997}, {1, -1000}, {1 << 29, 0}})
        LoggedBy([&] {
            EXPECT_THROW(driver->InitFormationAndNavData(stage.first, stage.second), std::invalid_argument)
                << stage.first << ", " << stage.second;
        });
}

TEST_F(BattleModuleDriverTest, DriversShareABattlefieldButNoMesh) {
    const auto other = BattleModuleDriver::Allocate();
    driver->InitFormationAndNavData(1, 3);
    other->InitFormationAndNavData(1, 3);
    EXPECT_EQ(driver->StaticData(), other->StaticData());
    EXPECT_NE(driver->NAVMeshID(), other->NAVMeshID());
    EXPECT_THAT(LoggedBy([&] { EXPECT_THROW(driver->InitFormationAndNavData(3, 12), std::system_error); }),
                HasSubstr("003_012.txt"));
}

TEST_F(BattleModuleDriverTest, ABattlefieldIsKnownWithItsSeaOnceThatCouldBeBuilt) {
    const BattleFiles files = BattleFiles::OfPlayerBattles(data.root);
    const std::string armies = Protocol::Encode(Duel());
    const auto load = [&](const std::string& description, std::string_view sea) {
        driver->InitBattleModule(30, 6000, 5, 1);
        return driver->InitBattleInfo(armies, description, sea);
    };

    // The added spaces make a description that no battle has loaded yet.
    const std::string unseen = files.formationData + "  ";
    // A sea cut to its first 40 bytes fails, but the failure must not stick to the description:
    // the whole sea loads next. After that an empty one is enough, because the battlefield is
    // known.
    EXPECT_THAT(LoggedBy([&] { EXPECT_EQ(load(unseen, files.navMeshData.substr(0, 40)), 5); }),
                HasSubstr("mapInfoMapping handle error : "));
    EXPECT_EQ(load(unseen, files.navMeshData), driver->Loaded);
    EXPECT_EQ(load(unseen, ""), driver->Loaded);

    const std::string warmedUp = files.formationData + "   ";
    // Makes the battlefield known before any battle uses it, so both loads succeed without a sea.
    BattleModuleDriver::PoolingStaticDataAndNavMesh(warmedUp, files.navMeshData, 1);
    for (int battle = 0; battle < 2; ++battle) EXPECT_EQ(load(warmedUp, ""), driver->Loaded);

    // Another sea is another battlefield. Those that nobody uses any more are forgotten, so that peers cannot fill the
    // memory.
    const auto* const first = driver->StaticData();
    const BattleFiles stage = BattleFiles::OfStage(data.root, *TableManager::PVEStageSettings::Get(1));
    EXPECT_EQ(load(warmedUp, stage.navMeshData), driver->Loaded);
    EXPECT_NE(driver->StaticData(), first);
    EXPECT_EQ(load(warmedUp, files.navMeshData), driver->Loaded);
    EXPECT_EQ(driver->StaticData(), first);
    // Twenty more descriptions, with 4 to 23 spaces, push out warmedUp, which has 3. Loading it
    // without a sea then fails, as its battlefield is no longer known.
    for (int sent = 4; sent < 24; ++sent)
        EXPECT_EQ(load(files.formationData + std::string(std::size_t(sent), ' '), files.navMeshData), driver->Loaded);
    LoggedBy([&] { EXPECT_NE(load(warmedUp, ""), driver->Loaded); });
}

TEST_F(BattleModuleDriverTest, TheVersionIsTheFirstLineOfItsFile) {
    const Engine::TestFolder folder;
    const auto versionOf = [&](const char* text) {
        folder.Write("BattleUseData/BattleModuleDataVersion.txt", text);
        // Appending an empty path gives the folder its trailing separator.
        BattleModuleFactory::LoadTable(folder.path / "");
        return BattleModuleFactory::MODULE_VERSION;
    };
    // The literal is split because a hex escape takes in every hex digit that follows, so the 7
    // would become part of the last one. The byte order mark, the carriage return and the second
    // line do not count towards the version.
    EXPECT_EQ(versionOf("\xEF\xBB\xBF"
                        "7\r\n8"),
              7);
    EXPECT_EQ(versionOf(""), 7) << "a folder of plain tables does not change it";
    // An empty file keeps a version that is already set, as with the 7 above. Only when there is
    // none does it become 1.
    BattleModuleFactory::MODULE_VERSION = 0;
    EXPECT_THAT(LoggedBy([&] { EXPECT_EQ(versionOf(""), 1); }), HasSubstr("No Version File, Set Version 1"));
}

TEST_F(BattleModuleDriverTest, TheTablesComeFromTheNamedFolderAlone) {
    using Tavrin::Modules::CustomLoadSetting;
    // Fails the test if a table is asked for through this loader instead of being read from the
    // folder.
    const CustomLoadSetting client([](const std::string& name, auto&&) { ADD_FAILURE() << name; });
    TableManager::TableBase& table = TableManager::BattleSuppressSettings::GetInstance();
    std::string names;
    for (const TableManager::Column& column : table.Columns()) names += std::string(column.name) + "\t";
    // The second round shows that loading again reads the new folder, since row 902 is in no
    // other.
    for (const char* const id : {"901", "902"}) {
        const Engine::TestFolder folder;
        // The column names take the first line, the second stays blank, and the row of data is the
        // third.
        folder.Write(table.FileName(), names + "\n\n" + id + "\t1\t1\t1\t1\t1\t1\t1\n");
        LoggedBy([&] { BattleModuleFactory::LoadTable(folder.path / ""); });
        EXPECT_TRUE(TableManager::BattleSuppressSettings::Has(std::stoi(id)));
    }
}

TEST_F(BattleModuleDriverTest, ARunnerKeepsTheLogOfItsOwnBattle) {
    const std::vector<std::string> armies{Protocol::Encode(Duel())};
    BattleRunner runner(true);
    runner.rootPath = data.root;
    const BattleOutcome unlogged = runner.RunPVP(armies);
    EXPECT_EQ(unlogged.log, "");
    runner.keepsLog = true;
    const BattleOutcome logged = runner.RunPVP(armies);
    EXPECT_EQ(logged.output, unlogged.output);
    EXPECT_THAT(logged.log, testing::StartsWith("frame:0,event:Info,cooldownDelay:"));
    EXPECT_THAT(logged.log, HasSubstr("event:Result,Result:Attacker\n"));
    // The logged run must leave the static switch off, or battles after it would be logged too.
    EXPECT_FALSE(Simulator::LOG_BATTLE);
}

TEST_F(BattleModuleDriverTest, LoggingAndWritingTheLogChangeNoResult) {
    const Wire::AllArmy armies = Duel();
    Load(armies);
    driver->UpdateToFinish();
    const std::string unlogged = Result();

    BattleModuleFactory::SetNeedLogBattle(true);
    Load(armies);
    // The slashes in the name become underscores, as the pattern below shows, so the file stays
    // inside the logs folder.
    driver->SetBattleName("../up/Boss1");
    driver->UpdateToFinish();
    const Engine::TestFolder folder;
    std::string text;
    // The hook is static and refers to a local, so it has to be cleared before that local goes out
    // of scope.
    BattleModuleDriver::OnExternalLogFile = [&](const std::string& heard) { text = heard; };
    LoggedBy([&] { driver->WriteLogFile(folder.path / "logs"); });
    BattleModuleDriver::OnExternalLogFile = nullptr;

    EXPECT_EQ(Result(), unlogged);
    const std::filesystem::path file = *std::filesystem::directory_iterator(folder.path / "logs");
    EXPECT_THAT(file.filename().string(),
                testing::MatchesRegex(R"(PVP_\.\._up_Boss1_[0-9]{8}_[0-9]{6}_[0-9]{18}_[0-9]\.log)"));
    EXPECT_EQ(Tavrin::ReadFile(file), text);
    EXPECT_THAT(text, testing::StartsWith("frame:0,event:Info,cooldownDelay:0.4\n"));
    EXPECT_THAT(text, HasSubstr("frame:0,event:Info,attackerForce:20\nframe:0,event:Info,defenderForce:10\n"));
    EXPECT_THAT(text, HasSubstr("event:Result,Result:Attacker\n"));
    EXPECT_THAT(text, testing::EndsWith("event:Info,defenderForce:0\n"));
}

TEST_F(BattleModuleDriverTest, WritesAMessageUnderTheBattlesName) {
    const Wire::AllArmy armies = LoadStage(1, 1, 1);
    const Engine::TestFolder folder;
    std::string heard;
    BattleModuleDriver::OnExternalLogProtocolData = [&](const auto& type, const auto& bytes) { heard = type + bytes; };
    LoggedBy([&] { driver->WriteProtocolDataToFile(armies, "AllArmy", folder.path); });
    BattleModuleDriver::OnExternalLogProtocolData = nullptr;

    const std::filesystem::path file = *std::filesystem::directory_iterator(folder.path);
    // The name starts with PVE because a stage was loaded, and 77 is the battle id that LoadStage
    // sets.
    EXPECT_THAT(file.filename().string(), testing::MatchesRegex(R"(PVE_[0-9]{8}_[0-9]{6}_77_0_AllArmy\.bytes)"));
    EXPECT_EQ(Tavrin::ReadFile(file), Protocol::Encode(armies));
    EXPECT_EQ(heard, "AllArmy" + Protocol::Encode(armies));
}

TEST_F(BattleModuleDriverTest, InputThatComesWhileARoundRunsWaitsForItsEnd) {
    Wire::AllArmy armies = Duel();
    armies.army->fleets[0]->hp = 50000;
    Load(armies);
    Wire::AllArmy update;
    update.attacker = {ArmyOf(CampType::Attacker, 1)};

    std::jthread loader;
    std::size_t mostShips = 0;
    driver->SetFrameWatcher([&] {
        // The round's first frame starts the other thread, which has the rest of the round to
        // bring in its fleet. The pause in each frame gives it time to try, so a count that stays
        // at 2 means that it was held back.
        if (!loader.joinable()) loader = std::jthread([&] { driver->UpdateBattleInfo(update, true); });
        std::this_thread::sleep_for(std::chrono::microseconds(200));
        mostShips = std::max(mostShips, Ships().size());
    });
    driver->UpdateToNextRound();
    // Joining first makes sure that the update has gone through and that no other thread touches
    // the ships while they are counted.
    loader.join();
    EXPECT_EQ(mostShips, 2u);
    EXPECT_EQ(Ships().size(), 3u);
}

TEST_F(BattleModuleDriverTest, AClientDriverHasItsOwnPoolAndForgetsItsScene) {
    auto client = BattleModuleClientDriver::Allocate();
    const BattleModuleClientDriver* const first = client.get();
    int logged = 0, frames = 0, heard = 0;
    const auto begin = [&] { client->InitBattleModule(30, 6000, 5, 1); };
    const auto run = [&] {
        client->SetTacticsPoint(3);
        client->ModuleUsedEventSystem().SendEvent(OnUnitKilledEvent::Allocate(client->Module().Context(), 1));
        client->OnBattleUpdate(0.5f);
    };
    Simulator::LOG_BATTLE = true;
    client->SetClientBeforeUpdate([&] { ++frames; });
    begin();
    client->ModuleUsedEventSystem().RegisterListener<OnUnitKilledEvent>([&](auto&) { ++heard; });
    client->SetConfiguration({}, FieldQuery::CAMethod::None);
    client->InitEvent(nullptr, [&](int, auto) { ++logged; });
    run();
    EXPECT_EQ(std::tuple(logged, frames, heard), std::tuple(1, 2, 1));

    // The client given back is the very object handed out next, while a plain driver is a
    // different one. Because it is the same object, the unchanged counters show that its
    // callbacks, listener and configuration were dropped in between.
    client.reset();
    EXPECT_NE(BattleModuleDriver::Allocate().get(), first);
    client = BattleModuleClientDriver::Allocate();
    ASSERT_EQ(client.get(), first);
    begin();
    run();
    EXPECT_EQ(std::tuple(logged, frames, heard), std::tuple(1, 2, 1));
    EXPECT_FALSE(client->Module().Configuration);
}

TEST(BattleModuleLightTest, AUnitCanLiveAndDieOnItButNotJoinIt) {
    BattleModuleLight module;
    module.s_Index = [] { return 0; };
    // Made from the module's context, so it is declared after the module and released before it.
    const Handle<Buoy> unit = module.Context().Make<Buoy>();
    unit->ReLocate("", module, module.Context().Make<BaseBuildingInfo>(), nullptr, true);
    unit->Initialize();
    // The refusal leaves the unit as it was: it got its module from ReLocate and can still be
    // destroyed.
    EXPECT_THROW(module.Add(unit.Get()), std::logic_error);
    unit->Destroy(false);
    EXPECT_TRUE(unit->IsDestroyed());
}

TEST(BattleModuleLightTest, ABuildingEndsOnIt) {
    const TableManager::TestTables tables;
    BattleModuleLight module;
    module.s_Index = [] { return 0; };
    const Handle<BattleBuilding> tower = module.Context().Make<BattleBuilding>();
    tower->ReLocate("", module, module.Context().Make<BaseBuildingInfo>(),
                    module.Context().Make<BattleBuildingSetting>(), true);
    // Destroying a building must not reach a part of the light module that only logs that it is
    // not implemented.
    EXPECT_THAT(LoggedBy([&] { tower->Destroy(false); }), testing::Not(HasSubstr("Not implemented")));
    EXPECT_TRUE(tower->IsDestroyed());
}

}  // namespace
}  // namespace GameLogic

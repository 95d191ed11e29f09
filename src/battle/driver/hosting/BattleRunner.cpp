/*
 * Fights a battle from its encoded records to an outcome. RunPVP and RunPVE settle the battlefield
 * data, read from the root folder or given by the caller, and pass it to RunPVPBattle or
 * RunPVEBattle. Those take a prepared driver from BeginBattle, load it and hand it to FightRounds,
 * which steps it until it no longer answers NotFinish. What throws before the first step leaves
 * the Battle methods and becomes a logged, failed outcome in the wrappers; what throws in a step
 * ends in FightRounds, which still reports the state reached.
 */
#include "battle/driver/hosting/BattleRunner.h"

#include "battle/driver/BattleModuleDriver.h"
#include "battle/driver/core/BattleModuleFactory.h"
#include "battle/driver/hosting/BattleFiles.h"
#include "battle/driver/hosting/LoadStage.h"
#include "core/log/Debug.h"
#include "engine/loop/Log.h"
#include "tables/world/StageSettings.h"

using GameLogic::BattleFiles;
using GameLogic::BattleModuleDriver;

namespace {

// Stops std::exception and what derives from it; anything else passes on to the caller.
BattleOutcome LoggingFailure(const auto& run) {
    try {
        return run();
    } catch (const std::exception&) {
        CommonUtility::Debug::LogError(Engine::ExceptionText());
        return {};
    }
}

}  // namespace

BattleOutcome BattleRunner::RunPVP(std::span<const std::string> usedBytes) const {
    return LoggingFailure([&] {
        // Read on the first call that succeeds and kept for the process, so a later runner with
        // another rootPath still gets these files. If reading throws, the static stays unset and
        // the next call tries again with its own rootPath.
        static const BattleFiles files = BattleFiles::OfPlayerBattles(rootPath);
        return RunPVPBattle(usedBytes, files.formationData, files.navMeshData);
    });
}

BattleOutcome BattleRunner::RunPVP(std::span<const std::string> usedBytes, std::string_view formationData,
                                   std::string_view navMeshData) const {
    return LoggingFailure([&] { return RunPVPBattle(usedBytes, formationData, navMeshData); });
}

BattleOutcome BattleRunner::RunPVE(std::string_view allarmyInput, std::string_view userInput, int stageID,
                                   int point) const {
    return LoggingFailure([&] {
        const TableManager::PVEStageSetting& stage = GameLogic::RequireStage(stageID);
        // Has to live until the battle is over, as RunPVEBattle takes the data as views.
        const BattleFiles files = BattleFiles::OfStage(rootPath, stage);
        return RunPVEBattle(allarmyInput, userInput, files.formationData, files.navMeshData, point,
                            stage.MaxFleetCount);
    });
}

BattleOutcome BattleRunner::RunPVE(std::string_view allarmyInput, std::string_view userInput,
                                   std::string_view formationData, std::string_view navMeshData, int point,
                                   int maxFleetCount) const {
    return LoggingFailure(
        [&] { return RunPVEBattle(allarmyInput, userInput, formationData, navMeshData, point, maxFleetCount); });
}

BattleOutcome BattleRunner::RunPVPBattle(std::span<const std::string> usedBytes, std::string_view formationData,
                                         std::string_view navMeshData, GameLogic::BattlePace pace) const {
    if (usedBytes.empty()) throw std::invalid_argument("A battle needs a record of its armies");
    const auto driver = BeginBattle(BattleModuleFactory::totalTime, pace);
    const std::span<const std::string> updates = usedBytes.subspan(1);
    if (_isServer) {
        GameLogic::RequireLoaded(driver->InitBattleInfo(usedBytes.front(), formationData, navMeshData));
        // With three records, the second goes in after round one and the third after round two, as
        // long as the battle is still on.
        return FightRounds(*driver, updates);
    }
    // The units wait until the last update is in. FightRounds then gets no updates, so that none
    // is applied twice.
    GameLogic::RequireLoaded(driver->InitBattleInfoWithoutCreateUnit(usedBytes.front(), formationData, navMeshData));
    for (const std::string& update : updates) driver->UpdateBattleInfo(update, false);
    driver->CreateBattleUnit();
    return FightRounds(*driver, {});
}

BattleOutcome BattleRunner::RunPVEBattle(std::string_view allarmyInput, std::string_view userInput,
                                         std::string_view formationData, std::string_view navMeshData, int point,
                                         int maxFleetCount) const {
    constexpr int timeLimit = 600;
    const auto driver = BeginBattle(timeLimit, GameLogic::PaceOfStages);
    driver->InitFormationAndNavData(formationData, navMeshData);
    // The plain int always fills the optional of the record, so a count of 0 is set too and not
    // skipped.
    LoadStage(*driver, {allarmyInput, userInput, point, maxFleetCount});
    return FightRounds(*driver, {});
}

GameLogic::Lent<BattleModuleDriver> BattleRunner::BeginBattle(int timeLimit, GameLogic::BattlePace pace) const {
    auto driver = createDriver ? createDriver() : BattleModuleDriver::Allocate();
    driver->InitBattleModule(WaveTime, timeLimit, pace.fps, pace.aiThinkFrames);
    // Switches the log on but never off; without keepsLog the driver's own setting stands.
    if (keepsLog) driver->Module().Context().switches.LOG_BATTLE = true;
    // The watcher holds plain pointers to the runner and the driver, so both must stay alive while
    // frames are run.
    if (onFrame) driver->SetFrameWatcher([this, watched = driver.get()] { onFrame(*watched); });
    return driver;
}

BattleOutcome BattleRunner::FightRounds(BattleModuleDriver& driver, std::span<const std::string> updates) const {
    BattleOutcome outcome;
    try {
        auto update = updates.begin();
        // Updates left over when the battle ends early are dropped, and rounds beyond the last
        // update go on without one.
        while (driver.UpdateToNextRound() == GameLogic::BattleUpdateResult::NotFinish)
            if (update != updates.end()) driver.UpdateBattleInfo(*update++, true);
        // If the watcher throws here, battleResult stays Failed, as the result is read after it.
        if (onFrame) onFrame(driver);
        outcome.battleResult = int(driver.Module().UpdateResult());
    } catch (const std::exception&) {
        CommonUtility::Debug::LogError(Engine::ExceptionText());
    }
    // Outside the try, so that a failed battle is described too; an exception from here on goes to
    // the caller.
    outcome.elapsedTime = driver.GetBattleModuleElapsedTime();
    driver.DumpCurrentBattleInfo(outcome.output.emplace());
    if (keepsLog) outcome.log = driver.LogText();
    return outcome;
}

std::vector<GameLogic::Vector3> BattleRunner::GetPVEEnemyPosition(std::string_view formulaDataString) {
    const StaticBattleInfo battlefield(formulaDataString);
    const auto& table = battlefield.GetBattleUnitTable();
    constexpr int defenders = int(GameLogic::CampType::Defender);
    std::vector<GameLogic::Vector3> positions;
    if (!table.contains(defenders)) return positions;
    for (const auto& [slotId, units] : table.at(defenders))
        for (const auto& placed : units) {
            // A unit without a static configuration is logged and left out, so there can be fewer
            // positions than placed units.
            if (battlefield.staticShipConfig.contains(placed))
                positions.push_back(placed.position);
            else
                CommonUtility::Debug::Log("if (_staticData.staticShipConfig.ContainsKey(cur)) false!!!");
        }
    return positions;
}

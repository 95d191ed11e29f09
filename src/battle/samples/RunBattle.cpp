/*
 * Runs player battles inside a scene in two ways: whole, when a frame finds doNext set, or one
 * phase per StepUpdate call on a module kept between the calls. OnStart has to come first, since
 * it loads the tables and fills the creator, the battlefield and the input of the stepped battle.
 * Both ways write to clientResult and clientElapsedTime, so each overwrites what the other left
 * there.
 */
#include "battle/samples/RunBattle.h"

#include <malloc.h>

#include "battle/driver/BattleModuleDriver.h"
#include "battle/driver/core/BattleModuleFactory.h"
#include "engine/loop/Runtime.h"
#include "engine/object/ComponentClass.h"
#include "tables/SettingModule.h"

ENGINE_COMPONENT(RunBattle);

namespace {

// Adds the mapped blocks to the arena blocks, because glibc serves large requests by mmap and does
// not count those in uordblks.
double MegabytesInUse() {
    const struct mallinfo2 heap = mallinfo2();
    return double(heap.uordblks + heap.hblkhd) / 1024 / 1024;
}

}  // namespace

void RunBattle::OnStart() {
    BattleModuleFactory::LoadTable("./RunScript/BattleModule/" +
                                   std::string(Tavrin::Modules::SettingModule::SubFolder));
    creator.emplace(randomSeed, true,
                    PVPBattleSize{.needRound = needRound,
                                  .roundAddArmyCount = roundAddArmyCount,
                                  .defenderCount = defenderCount,
                                  .attackerCount = attackerCount});
    // Kept in a static, so a later component reuses these files and its own rootPath has no effect
    // here.
    if (!s_battlefield) s_battlefield = GameLogic::BattleFiles::OfPlayerBattles(rootPath);
    // Taken at the start only: a later change of the inputs reaches RunInput but not the stepped
    // battle.
    if (!inputs.Empty() && inputs[0].Get()) allarmyInput = inputs[0].Get()->bytes;
}

void RunBattle::OnFrame() {
    // Clears the request while testing it, so that one request gives one battle and not one per
    // frame.
    if (!doNext.Change(false)) return;
    if (inputs.Empty())
        Run();
    else
        RunInput();
}

void RunBattle::Run() {
    const double before = MegabytesInUse();
    Fight(creator.value().result);
    // Fight has already destroyed its outcome here, so the figure shows what stays allocated and
    // can be negative.
    GetRuntime().GetLog().Write(Engine::LogLevel::Info, Core::Format("used Memory MB: {0}", MegabytesInUse() - before));
}

void RunBattle::RunInput() {
    std::vector<std::string> records;
    for (const auto& input : inputs) {
        // Thrown while the records are still being gathered, so no battle starts with a gap among
        // them.
        if (!input.Get()) throw std::invalid_argument("One of the inputs is missing");
        records.push_back(input.Get()->bytes);
    }
    Fight(records);
}

void RunBattle::Fight(std::span<const std::string> records) {
    const BattleOutcome outcome = client.RunPVP(records);
    clientResult = outcome.battleResult;
    clientElapsedTime = outcome.elapsedTime;
}

void RunBattle::StepUpdate() {
    switch (nowStep) {
        case ModuleStep::None:
            break;
        case ModuleStep::Create:
            logModule = BattleModuleFactory::Create();
            break;
        case ModuleStep::InitModule:
            SteppedDriver().InitBattleModule(BattleRunner::WaveTime, totalTime, fps, aiThinkFrames);
            break;
        case ModuleStep::InitInfo:
            // The value() calls throw std::bad_optional_access if OnStart has not filled the
            // battlefield.
            SteppedDriver().InitBattleInfoWithoutCreateUnit(allarmyInput, s_battlefield.value().formationData,
                                                            s_battlefield.value().navMeshData);
            clientResult = 0;
            break;
        case ModuleStep::Update:
            clientResult = int(SteppedDriver().UpdateOneFrame());
            break;
        case ModuleStep::Dump:
            clientElapsedTime = SteppedDriver().GetBattleModuleElapsedTime();
            SteppedDriver().DumpCurrentBattleInfoToResult();
            break;
        case ModuleStep::Dispose:
            logModule.reset();
            break;
    }
}

GameLogic::BattleModuleDriver& RunBattle::SteppedDriver() const {
    // Dispose empties logModule too, so the phases after it need a new Create. The cast below is
    // unchecked and relies on the factory making a BattleModuleDriver.
    if (!logModule) throw std::logic_error("The step Create comes first");
    return static_cast<GameLogic::BattleModuleDriver&>(*logModule);
}

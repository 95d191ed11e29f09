/*
 * Turns set-ups into encoded waves and fights many such battles in parallel. The constructor loads
 * the battlefield files and the tables, Compose encodes the waves of one battle, and Run shares
 * the battles out among threads. Compose is static but comes after construction, so that the
 * armies are made from the tables just loaded.
 */
#include "tools/simulator/launch/BattleRunner.h"

#include <atomic>
#include <thread>

#include "battle/driver/core/BattleModuleFactory.h"
#include "battle/simulator/SimulateSaveData.h"
#include "core/text/ParseInteger.h"
#include "engine/device/Files.h"
#include "engine/device/Folders.h"
#include "engine/loop/Runtime.h"
#include "protocol/codec/Codec.h"
#include "protocol/messages/Battles.h"

namespace SimulateEditor {

BattleRunner::BattleRunner() {
    const std::filesystem::path& content = Engine::Service<Engine::Folders>().content;
    const std::filesystem::path battlefields = content / BattleModuleFactory::VersionFilePlaceFolder;
    _formationData = Engine::ReadFile(battlefields / "PVP_FormulaData.txt");
    _navMeshData = Engine::ReadFile(battlefields / "PVP_NavData.bytes");
    // The version is read only while it is still 0; a file without a number leaves it 0.
    if (BattleModuleFactory::MODULE_VERSION == 0)
        BattleModuleFactory::MODULE_VERSION =
            Core::ParseInteger<int>(
                BattleModuleFactory::GetStaticContentFromFile(battlefields / BattleModuleFactory::DataVersionFileName))
                .value_or(0);
    const std::string missing = BattleModuleFactory::LoadTable(content / "Assets/PublicAssets/TableSetting/");
    if (!missing.empty()) throw std::runtime_error("The table " + missing + " cannot be read");
}

BattleRunner::Battle BattleRunner::Compose(SimulateSaveData& saveData, int randomSeed, int defenderCount) {
    Battle battle;
    for (const auto& wave : saveData.ToAllAramyList(randomSeed, defenderCount)) {
        wave->n64BattleId = 0;  // present, though it is 0
        battle.push_back(Protocol::Encode(*wave));
    }
    return battle;
}

std::vector<BattleOutcome> BattleRunner::Run(std::span<const Battle> battles) const {
    ::BattleRunner runner(false);
    runner.keepsLog = keepsLog;
    std::vector<BattleOutcome> outcomes(battles.size());
    // The shared counter hands each index to exactly one thread, and each thread writes only that
    // element of the presized outcomes. Hence the results keep their order without a lock.
    std::atomic<std::size_t> next = 0;
    const auto fight = [&] {
        for (std::size_t i; (i = next++) < battles.size();)
            outcomes[i] = runner.RunPVP(battles[i], _formationData, _navMeshData);
    };
    // hardware_concurrency may answer 0. No helper is started then, and the calling thread fights
    // everything.
    const std::size_t wanted = threads > 0 ? std::size_t(threads) : std::thread::hardware_concurrency();
    // The caller counts as one thread: with 8 wanted and 3 battles, 2 helpers start.
    std::vector<std::jthread> helpers;
    while (helpers.size() + 1 < std::min(wanted, battles.size())) helpers.emplace_back(fight);
    fight();
    // Destroying a jthread joins it, so every outcome is written before the return.
    helpers.clear();
    return outcomes;
}

}  // namespace SimulateEditor

/*
 * Fights one saved set-up once for each seed and shows the ships left in rows. OnStart fills the
 * list of saves and starts the reload of the tables; until that has called back, OnFrame does
 * nothing, so an early request waits in doNext. A batch then runs through HandleBattleResult,
 * which takes the seeds from SeedsIn, lets Fight add to allResult and asks AveragesOf for the two
 * means. These three helpers are static and work only on their arguments, so they need no
 * component.
 */
#include "tools/simulator/launch/SimulateMultiBattleResult.h"

#include "battle/samples/FileWriter.h"
#include "battle/simulator/SimulateSaveData.h"
#include "battle/units/records/Simulator.h"
#include "core/text/ParseInteger.h"
#include "core/types/Format.h"
#include "engine/loop/Log.h"
#include "engine/loop/Runtime.h"
#include "protocol/codec/Codec.h"
#include "protocol/messages/Battles.h"
#include "tables/SettingsManager.h"
#include "tools/simulator/launch/BattleRunner.h"

namespace SimulateEditor {

ENGINE_COMPONENT(SimulateMultiBattleResult);

using GameLogic::CampType;

namespace {

// Needs the outcome of a battle that did not fail; Fight sorts the others out before.
SimulateBattleResult ResultOf(int seed, const BattleOutcome& outcome) {
    SimulateBattleResult result{.randomSeed = seed, .result = GameLogic::BattleUpdateResult(outcome.battleResult)};
    const auto record = Protocol::Decode<Wire::BattleResult>(*outcome.output);
    // An army of any camp other than the attacker's counts for the defender.
    for (const auto& army : record->armies)
        for (const auto& fleet : army->fleets)
            (army->campType == int(CampType::Attacker) ? result.attackerFleets : result.defenderFleets) +=
                fleet->fleetSize;
    return result;
}

}  // namespace

void SimulateMultiBattleResult::OnStart() {
    _settings.LoadSaveSetting();
    const std::vector<std::string>& names = _settings.SaveKeyList();
    // The first key is not offered, so option 0 is the second key, and ChooseFile adds the one
    // back. There must be at least one key, since subspan(1) may not go past the end.
    fileList->AddOptions(std::span(names).subspan(1));
    fileList->onValueChanged.Add(this, &SimulateMultiBattleResult::ChooseFile);
    // A file that was set beforehand stays chosen, and without a save to offer there is nothing to
    // choose.
    if (!targetFile.Get() && names.size() > 1) ChooseFile(0);
    // The callback may run after this component has gone, so it holds a Ref that it can test
    // instead of a bare this.
    TableManager::SettingsManager::AllSettingsReload([self = Engine::Ref(this)] {
        if (self) self->_isReady = true;
    });
}

void SimulateMultiBattleResult::ChooseFile(int place) {
    auto file = std::make_shared<Engine::TextAsset>();
    file->bytes = _settings.SaveString(place + 1);
    targetFile = std::move(file);
}

void SimulateMultiBattleResult::OnFrame() {
    if (!_isReady || !doNext) return;
    // Taken back before the batch runs, so that one that throws is not started again in each
    // frame.
    doNext = false;
    try {
        HandleBattleResult();
    } catch (const std::exception&) {
        GetRuntime().GetLog().Write(Engine::LogLevel::Error, Engine::ExceptionText());
    }
    // Also reached after a failure. The rows then show what allResult holds: nothing if the save
    // could not be loaded, or still the last batch if no file was chosen.
    _rows.Show(*resultRow, allResult, &SimulateBattleRow::Show);
}

void SimulateMultiBattleResult::HandleBattleResult() {
    Engine::Log& log = GetRuntime().GetLog();
    if (!targetFile.Get()) return log.Write(Engine::LogLevel::Error, "if (targetFile == null)");
    GameLogic::Simulator::LOG_BATTLE = writeLog;
    allResult.clear();
    SimulateSaveData saveData;
    saveData.Load(targetFile.Get()->Text());
    BattleRunner runner;
    runner.keepsLog = writeLog;
    Fight(runner, saveData, SeedsIn(randomSeeds), defenderFleetCount, allResult);
    const auto averages = AveragesOf(allResult);
    if (!averages) return;
    log.Write(Engine::LogLevel::Error,
              Core::Format("defender:{0} ,attacker:{1}", averages->defender, averages->attacker));
    averageDefender = Core::Format("{0}", averages->defender);
    averageAttacker = Core::Format("{0}", averages->attacker);
}

// Cuts the list at the commas and trims each part: "7, x,,12" gives 7 and 12. A seed that stands
// there twice is kept twice and fought twice.
std::vector<int> SimulateMultiBattleResult::SeedsIn(const std::string& list) {
    std::vector<int> seeds;
    for (std::size_t begin = 0; begin <= list.size();) {
        // Without a further comma, find gives npos and the end of the text is taken; begin then
        // becomes size + 1, which ends the loop.
        const std::size_t end = std::min(list.find(',', begin), list.size());
        std::string_view part = std::string_view(list).substr(begin, end - begin);
        constexpr std::string_view blanks = " \t\r\n";
        part.remove_prefix(std::min(part.find_first_not_of(blanks), part.size()));
        // For a part of blanks only, find_last_not_of gives npos, and npos + 1 wraps to 0, so the
        // part becomes empty.
        part = part.substr(0, part.find_last_not_of(blanks) + 1);
        if (const auto seed = Core::ParseInteger<int>(part)) seeds.push_back(*seed);
        begin = end + 1;
    }
    return seeds;
}

void SimulateMultiBattleResult::Fight(const BattleRunner& runner, SimulateSaveData& saveData,
                                      const std::vector<int>& seeds, int defenderFleetCount,
                                      std::vector<SimulateBattleResult>& results) {
    std::vector<BattleRunner::Battle> battles;
    // The battles are put together before the first one is run, so if Compose throws, nothing has
    // been fought and the results are unchanged.
    for (const int seed : seeds) battles.push_back(BattleRunner::Compose(saveData, seed, defenderFleetCount));
    const std::vector<BattleOutcome> outcomes = runner.Run(battles);
    // Seeds and outcomes are matched by place, which relies on Run giving one outcome per battle
    // in the same order.
    for (std::size_t i = 0; i < seeds.size(); ++i) {
        // The log is written for a failed battle too. Equal seeds share one file name.
        if (runner.keepsLog)
            FileWriter::WriteFile(Core::Format("Battle_{0}.txt", seeds[i]), std::span(&outcomes[i].log, 1));
        if (outcomes[i].battleResult != BattleOutcome::Failed) results.push_back(ResultOf(seeds[i], outcomes[i]));
    }
}

std::optional<SimulateMultiBattleResult::Averages> SimulateMultiBattleResult::AveragesOf(
    const std::vector<SimulateBattleResult>& results) {
    // Only the first and the last result are compared, not those between. Failed battles are not
    // in the list and so do not count in the divisor: defenders left with 10 and 15 ships give
    // 12.5.
    if (results.size() < 2 || results.back().result != results.front().result) return {};
    Averages sums{};
    for (const SimulateBattleResult& battle : results) {
        sums.defender += battle.defenderFleets;
        sums.attacker += battle.attackerFleets;
    }
    return Averages{sums.defender / double(results.size()), sums.attacker / double(results.size())};
}

}  // namespace SimulateEditor

/*
 * Lets an operator listen for devices, pick a recorded battle and send it out for calculation.
 * Reloading fills the list of sources and the dropdown, a choice there sets the selected source,
 * and loading copies that source into the bundle data. The stage and point fields edit the same
 * bundle data, which a request then hands to the module. The buttons run inside Try, so their
 * errors appear as messages.
 */
#include "tools/battle_runner/screens/BattleServerRunner.h"

#include <algorithm>
#include <filesystem>

#include "core/text/ParseInteger.h"
#include "core/types/Format.h"
#include "engine/object/ComponentClass.h"
#include "engine/template/Operations.h"

ENGINE_COMPONENT(BattleServerRunner);
ENGINE_OPERATION(BattleServerRunner, StartServer);
ENGINE_OPERATION(BattleServerRunner, Shutdown);
ENGINE_OPERATION(BattleServerRunner, ReloadBattleData);
ENGINE_OPERATION(BattleServerRunner, OnLoadData);
ENGINE_OPERATION(BattleServerRunner, RequestBattleCalculation);
ENGINE_OPERATION(BattleServerRunner, SyncPVEStage);
ENGINE_OPERATION(BattleServerRunner, SyncPVEPoint);

using BattleRunnerModule::BattleDataSource;

namespace {

void TakeNumber(const std::string& text, int& number, Engine::InputField& field) {
    // A text that does not parse keeps the old number, and the field is rewritten with the result:
    // "abc" over 30 puts 30 back.
    number = Core::ParseInteger<int>(text).value_or(number);
    field.SetText(std::to_string(number));
}

}  // namespace

void BattleServerRunner::OnCreated() {
    runner.emplace(ThisDevice());
    // Both callbacks capture this screen; it owns the module and resets it in OnDestroyed, so they
    // are stored no longer than the screen lives.
    runner->onFailed = [this](const BattleRunnerModule::ExecuteBundleInput& battle) {
        messageText->SetText(Core::Format("The battle {0} cannot be fought", battle.battleName));
    };
    runner->onUnreported = [this](const Peer& device, const BattleRunnerModule::ExecuteBundleOutput& battle) {
        messageText->SetText(Core::Format("Device {0} has not reported {1}", device.ID, battle.battleName));
    };
}

void BattleServerRunner::OnStart() {
    runner->Init();
    pveStageID->SetText(std::to_string(bundleData.stageId));
    pvePoints->SetText(std::to_string(bundleData.point));
}

void BattleServerRunner::StartServer() {
    Try([this] { runner->StartListening(); });
}

void BattleServerRunner::Shutdown() {
    Try([this] { runner->ShutdownServer(); });
}

void BattleServerRunner::ReloadBattleData() {
    Try([this] {
        const std::filesystem::path folder = std::filesystem::current_path() / "BattleData";
        battleDataSources = BattleDataSource::In(folder);
        std::vector<std::string> names;
        // The names keep the order of the sources, because the dropdown's index is used directly
        // as an index into that vector.
        std::ranges::transform(battleDataSources, std::back_inserter(names), &BattleDataSource::FileName);
        dataDropdown->ClearOptions();
        dataDropdown->AddOptions(names);
        // Thrown after the dropdown has been emptied, so the message stands beside an empty list
        // and front() is not called on an empty vector.
        if (names.empty()) throw std::runtime_error("There are no battles in " + folder.string());
        // The selection is a copy and does not point into the vector, which the next reload
        // replaces.
        selectedSource = battleDataSources.front();
    });
}

void BattleServerRunner::OnSelectBattleDataIndex(int index) {
    // The cast turns a negative index into a huge one, so a single comparison refuses both -1 and
    // an index past the end.
    if (std::size_t(index) < battleDataSources.size()) selectedSource = battleDataSources[std::size_t(index)];
}

void BattleServerRunner::OnLoadData() {
    Try([this] {
        // Before a source has been selected the button does nothing, and reports no error.
        if (!selectedSource) return;
        selectedSource->LoadInto(bundleData);
        armyDataPath->SetText(selectedSource->allArmyPath);
        if (selectedSource->allInputPath) userInputDataPath->SetText(*selectedSource->allInputPath);
    });
}

void BattleServerRunner::SyncPVEStage(const std::string& value) {
    TakeNumber(value, bundleData.stageId, *pveStageID);
}

void BattleServerRunner::SyncPVEPoint(const std::string& value) {
    TakeNumber(value, bundleData.point, *pvePoints);
}

void BattleServerRunner::RequestBattleCalculation() {
    Try([this] { runner->ExecuteServerBattleRunnerAndRequestClientResult(bundleData); });
}

std::vector<std::string> BattleServerRunner::ConnectionStates() {
    const auto connections = runner->Connections();
    // The summary line is written here so that it is renewed together with the connection lines,
    // each second and after each click.
    serverState->SetText(
        Core::Format("Server Listening = {0}, Connections = {1}", runner->AcceptNewClient(), connections.size()));
    std::vector<std::string> lines;
    for (const auto& peer : connections)
        lines.push_back(StateOf(peer.get(), peer->deviceInfo ? peer->deviceInfo->DeviceTag : ""));
    return lines;
}

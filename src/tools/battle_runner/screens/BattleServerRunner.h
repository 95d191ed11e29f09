#pragma once

#include <optional>

#include "engine/ui/Dropdown.h"
#include "engine/ui/InputField.h"
#include "tools/battle_runner/link/BattleDataSource.h"
#include "tools/battle_runner/link/BattleRunnerServerModule.h"
#include "tools/battle_runner/screens/BattleRunnerScreen.h"

/// Has all connected devices compute a recorded battle. The records lie in the folder BattleData of the working folder.
class BattleServerRunner : public BattleRunnerScreen {
public:
    // The buttons.
    void StartServer();
    void Shutdown();
    void ReloadBattleData();
    void OnLoadData();
    void RequestBattleCalculation();
    // The fields. They show what the next request sends: a text that is no number gives way to it.
    void OnSelectBattleDataIndex(int index);
    void SyncPVEStage(const std::string& value);
    void SyncPVEPoint(const std::string& value);

    void OnCreated() override;
    void OnStart() override;
    void OnDestroyed() override { runner.reset(); }

    std::optional<BattleRunnerModule::BattleRunnerServerModule> runner;

private:
    BattleRunnerModule::BattleRunnerBaseModule& Runner() override { return *runner; }
    std::vector<std::string> ConnectionStates() override;

    BattleRunnerModule::ExecuteBundleInput bundleData{.stageId = 1, .point = 30};
    std::vector<BattleRunnerModule::BattleDataSource> battleDataSources;
    std::optional<BattleRunnerModule::BattleDataSource> selectedSource;

    Engine::Field<Engine::Dropdown> dataDropdown{this, "dataDropdown", &BattleServerRunner::OnSelectBattleDataIndex};
    Engine::Field<Engine::Text> serverState{this, "serverState"};
    Engine::Field<Engine::Text> armyDataPath{this, "armyDataPath"}, userInputDataPath{this, "userInputDataPath"};
    Engine::Field<Engine::InputField> pveStageID{this, "pveStageID"}, pvePoints{this, "pvePoints"};
};

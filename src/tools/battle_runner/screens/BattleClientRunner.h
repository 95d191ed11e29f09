#pragma once

#include <optional>

#include "engine/ui/InputField.h"
#include "tools/battle_runner/link/BattleRunnerClientModule.h"
#include "tools/battle_runner/screens/BattleRunnerScreen.h"

/// Lets a device compute the battles of a server. The screen stands still while it fights.
class BattleClientRunner : public BattleRunnerScreen {
public:
    // The buttons.
    void ConnectServer();
    void Disconnet();

    void OnCreated() override;
    void OnStart() override;
    void OnDestroyed() override { runner.reset(); }

private:
    BattleRunnerModule::BattleRunnerBaseModule& Runner() override { return *runner; }
    std::vector<std::string> ConnectionStates() override;

    std::optional<BattleRunnerModule::BattleRunnerClientModule> runner;
    Engine::Field<Engine::InputField> ipAddress{this, "ipAddress"};  ///< host:port
};

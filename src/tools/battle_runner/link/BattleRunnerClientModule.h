#pragma once

#include <optional>

#include "tools/battle_runner/link/BattleRunnerBaseModule.h"

namespace BattleRunnerModule {

/// A device that computes the battles of a server, one after another, within UpdateRunner. It takes everything that a
/// battle needs from the server.
class BattleRunnerClientModule : public BattleRunnerBaseModule {
public:
    explicit BattleRunnerClientModule(const RegisterDevice& machine)
        : BattleRunnerBaseModule(RunnerMode::Client, machine) {}
    ~BattleRunnerClientModule() override { Disconnect(); }

    /// Null while there is no connection, nor an attempt to get one.
    const BattleMessageTcpClientPeer* ClientPeer() const { return _peer.get(); }

    /// Takes effect with the next UpdateRunner; a connection that there is stays.
    void ConnectToServer();
    void Disconnect();
    void UpdateRunner() override;

private:
    void UpdateConnecting();
    void ProcessMessages();
    void OnProcessClientMessage(const BattleServerMessage& message);
    void OnRegister(const RegisterDevice& server);
    void OnRequestExecuteBattleRunner(const ExecuteBundleInput& bundle);
    void OnComparedResultAck(const MessageAck& ack);
    void OnTables(const TableSettingSync& tables);

    std::unique_ptr<BattleMessageTcpClientPeer> _peer;
    // Devices of one process share its tables.
    bool _hasServerTables = false;
    static inline int s_devicesWithServerTables = 0;
    static inline TableSettingSync s_ownTables;  ///< for the last of them to bring back
};

}  // namespace BattleRunnerModule

/*
 * Connects to a battle server, takes over its tables, computes the battles that it sends and
 * reports the results. UpdateRunner drives everything from the state of the peer: connecting,
 * handling messages, or tidying up after a loss. The server speaks first; the answer to its
 * greeting brings the tables, and battles follow. Since tables belong to the process, a shared
 * count of devices decides when the own ones are read and when they come back.
 */
#include "tools/battle_runner/link/BattleRunnerClientModule.h"

#include <utility>

#include "core/log/Debug.h"

namespace BattleRunnerModule {

using CommonUtility::Debug;
using State = TcpClientPeer::State;

void BattleRunnerClientModule::ConnectToServer() {
    // An attempt or connection under way is left alone; a peer still in state None is used again.
    if (_peer && _peer->state.Current() != State::None) return;
    if (!_peer) _peer = std::make_unique<BattleMessageTcpClientPeer>();
    _peer->state.Transit(State::Connecting);
}

void BattleRunnerClientModule::Disconnect() {
    _peer = nullptr;
    // The exchange makes a second call harmless, as when the destructor follows a lost connection:
    // each device is counted off once. With two devices the first takes the count from 2 to 1 and
    // stops here, and the second reaches 0 and goes on.
    if (!std::exchange(_hasServerTables, false) || --s_devicesWithServerTables > 0) return;
    const TableSettingSync own = std::exchange(s_ownTables, {});
    // Nothing comes back if there were no own tables, and an equal set spares the reload.
    if (!own.tableFiles.empty() && !HasTables(own)) ReloadAllTable(own, nullptr);
}

void BattleRunnerClientModule::UpdateRunner() {
    if (!_peer) return;
    switch (_peer->state.Tick()) {
        case State::None:
            break;
        case State::Connecting:
            UpdateConnecting();
            break;
        case State::Connected:
            ProcessMessages();
            break;
        case State::Disconnected:
            ProcessMessages();  // a server that is done tells the last comparison and goes
            Debug::LogFormat("Tcp Client {0} Closed", _peer->ID);
            // This destroys the peer, so nothing after it may use _peer.
            Disconnect();
            break;
        case State::Timeout:
            Debug::LogError("Timeout Occur! go to disconnect");
            _peer->state.Transit(State::Disconnected);
            break;
        case State::Error:
            Debug::LogError("Error Occur! go to disconnect");
            _peer->state.Transit(State::Disconnected);
            break;
    }
}

void BattleRunnerClientModule::UpdateConnecting() {
    constexpr int patience = 5000;
    // The attempt starts once, on entering the state; later calls only watch the time.
    if (_peer->state.Entering()) {
        Debug::LogFormat("Start Connect Server on {0}:{1}", serverHost, serverPort);
        _peer->BeginConnect(serverHost, serverPort);
    } else if (_peer->CurrentTimeStamp() > patience) {
        Debug::LogError("Connecting over 5 seconds, timeout!");
        _peer->Close();
        _peer->state.Transit(State::Timeout);
    }
}

void BattleRunnerClientModule::ProcessMessages() {
    // Those that wait now; what comes during a battle has its turn in the next frame.
    for (int waiting = _peer->MessageReceived(); waiting > 0; --waiting)
        OnProcessClientMessage(*_peer->ReceiveMessage());
}

void BattleRunnerClientModule::OnProcessClientMessage(const BattleServerMessage& message) {
    // The type of the payload picks the handler. An acknowledgement also needs the right ID, and
    // anything else is dropped.
    if (const auto* const server = message.Data<RegisterDevice>())
        OnRegister(*server);
    else if (const auto* const bundle = message.Data<ExecuteBundleInput>())
        OnRequestExecuteBattleRunner(*bundle);
    else if (const auto* const tables = message.Data<TableSettingSync>())
        OnTables(*tables);
    else if (const auto* const ack = message.Data<MessageAck>(); ack && message.Id() == MessageID::ComparedAck)
        OnComparedResultAck(*ack);
}

void BattleRunnerClientModule::OnRequestExecuteBattleRunner(const ExecuteBundleInput& bundle) {
    // Several battles may have been waiting when the connection broke, and each would take its
    // full time.
    if (!_peer->IsConnected()) return;  // nobody waits for it any more
    _peer->computeRequest = std::make_shared<ExecuteBundleInput>(bundle);
    _peer->computeResult = RequestExecuteBattleRunner(bundle, false);
    _peer->SendMessage(std::make_shared<BattleServerMessage>(MessageID::ReportResult, *_peer->computeResult));
}

void BattleRunnerClientModule::OnComparedResultAck(const MessageAck& ack) {
    _peer->matchState = ComparedResult(ack.ResultCode);
    Debug::LogFormat("Compared Result: {0}", _peer->matchState);
}

void BattleRunnerClientModule::OnRegister(const RegisterDevice& server) {
    _peer->ID = server.RegisterID;
    Debug::LogFormat("Made Connection to Server on {0}:{1}, Server Info: {2}, {3}", serverHost, serverPort,
                     server.IPAddressInfo, server.DeviceInfo);
    RegisterDevice& device = _peer->deviceInfo.emplace(_machine);
    device.IPAddressInfo = _peer->LocalEndPoint();
    device.RegisterID = server.RegisterID;
    device.MakeTag();
    // The server sends its tables, and later battles, only to a device that has registered with
    // this.
    _peer->SendMessage(std::make_shared<BattleServerMessage>(MessageID::RegisterClient, device));
}

void BattleRunnerClientModule::OnTables(const TableSettingSync& tables) {
    const bool areOther = !HasTables(tables);
    // A device counts once, and only if the server's tables replace others or some device already
    // counts. If the process had equal tables from the start, there is nothing to bring back. The
    // first to count reads the own tables from disk for the last one to restore.
    if (!_hasServerTables && (areOther || s_devicesWithServerTables > 0)) {
        if (s_devicesWithServerTables++ == 0) s_ownTables = ReadTables();
        _hasServerTables = true;
    }
    if (areOther) ReloadAllTable(tables, [] { Debug::Log("All Table Loaded Complete"); });
}

}  // namespace BattleRunnerModule
